// The renderer, its canvas and the four ways of bringing the scene to the screen: through the pixel pipeline,
// through the post-processing chain, or straight, at device or at window resolution.
import {
  BasicShadowMap,
  type Camera,
  type ColorSpace,
  NearestFilter,
  NoColorSpace,
  NoToneMapping,
  Scene,
  SRGBColorSpace,
  WebGLRenderer,
  WebGLRenderTarget,
} from "three";
import type { ModeLook } from "../../contracts/mode";
import { slotComponent } from "../../level/components";
import { GAME_TUNING, PIXELS_PER_UNIT } from "../../level/constants";
import { CHARACTER_LAYER } from "../../world/character-mark";
import { clearOrder, solidOrder } from "./draw-order";
import { blitUniforms, PIXEL_POST_SHADER, pictureUniforms, SCANLINE_BLIT_SHADER } from "./picture-shader";
import { pixelScaleFor } from "./pixel-grid";
import type { PostProcessor } from "./post-processor";
import { ScreenPass } from "./screen-pass";
import type { ViewHost } from "./view-host";

const MAX_DEVICE_RATIO = 2;
/** Seconds until a lost graphics context is given up; most are back within one. */
const LONGEST_LOSS = 5;

export class RenderPipeline {
  readonly renderer: WebGLRenderer;
  readonly scene = new Scene();
  /** The scene in game pixels. The card stores light as display colours, so that eight bits are enough. */
  readonly rt = pixelTarget(SRGBColorSpace);
  /** The same after the effects, in display colours. */
  readonly rtFx = pixelTarget(NoColorSpace, false);
  /** Where characters cover the picture, for their outline. */
  readonly rtMask = pixelTarget(NoColorSpace, false);
  readonly picture = new ScreenPass(pictureUniforms(this.rt.texture, this.rtMask.texture), PIXEL_POST_SHADER);
  readonly blit = new ScreenPass(blitUniforms(this.rtFx.texture), SCANLINE_BLIT_SHADER);
  /** Buffer pixels per game pixel. */
  pixelScale = 2;
  /** World units visible in height when one unit takes its full number of game pixels. */
  gameViewH: number = GAME_TUNING.viewHeight;
  /** Pixels in height of what the scene was last drawn into. */
  sceneRows = 1;
  /** There while the level has the `postfx` component. */
  post: PostProcessor | null = null;

  /** The window, in the page's pixels and in those of the buffer that shows game pixels. */
  width = 1;
  height = 1;
  private bufferWidth = 1;
  private bufferHeight = 1;
  /** The screen's pixels per pixel of the page; 0 asks for a new measure. */
  private density = 0;
  /** Seconds of pictures without a graphics context. */
  private lostFor = 0;

  constructor(private readonly host: Pick<ViewHost, "container" | "clock" | "level">) {
    // For what is drawn straight to the screen. Game pixels come from targets of their own and stay crisp.
    this.renderer = new WebGLRenderer({ antialias: true });
    // Asking for a shader's log makes the page wait for the graphics card each time.
    this.renderer.debug.checkShaderErrors = import.meta.env.DEV;
    this.renderer.shadowMap.enabled = true;
    this.renderer.shadowMap.type = BasicShadowMap;
    this.renderer.setOpaqueSort(solidOrder);
    this.renderer.setTransparentSort(clearOrder);
    host.container.prepend(this.renderer.domElement);
    // The size is read when it changes: asking the page in every frame would make it lay itself out anew.
    new ResizeObserver(() => {
      this.density = 0;
      host.clock.requestFrame();
    }).observe(host.container);
    // The renderer rebuilds what a lost graphics context took with it as soon as it draws again.
    this.renderer.domElement.addEventListener("webglcontextrestored", () => {
      host.clock.requestFrame();
    });
  }

  /** Measures the container and gives the targets the size that the level's camera asks for. */
  resize(): void {
    const { clientWidth, clientHeight } = this.host.container;
    this.width = clientWidth || window.innerWidth;
    this.height = clientHeight || window.innerHeight;
    this.density = window.devicePixelRatio;
    // Browsers enlarge a picture evenly by whole factors only. Else the buffer has a pixel for each of the screen's.
    const ratio = Number.isInteger(this.density) ? 1 : this.density;
    this.bufferWidth = Math.ceil(this.width * ratio);
    this.bufferHeight = Math.ceil(this.height * ratio);
    const canvas = this.renderer.domElement;
    canvas.style.width = `${this.bufferWidth / ratio}px`;
    canvas.style.height = `${this.bufferHeight / ratio}px`;

    const { pixelSize } = slotComponent(this.host.level.comps, "camera");
    this.pixelScale = pixelScaleFor(this.bufferHeight, pixelSize * ratio);
    const columns = Math.max(1, Math.ceil(this.bufferWidth / this.pixelScale));
    const rows = Math.max(1, Math.ceil(this.bufferHeight / this.pixelScale));
    for (const target of [this.rt, this.rtFx, this.rtMask]) target.setSize(columns, rows);
    this.gameViewH = rows / PIXELS_PER_UNIT;
    this.picture.uniforms.texel.value.set(1 / columns, 1 / rows);
    this.blit.uniforms.pixelScale.value = this.pixelScale;
    this.post?.invalidate();
  }

  resizeIfNeeded(): void {
    if (this.density !== window.devicePixelRatio) this.resize();
  }

  /** Every picture. Browsers with too many pages open, or a card that failed too often, never give a lost context back:
   * only a new page has a picture then, or a word on why there is none. */
  renewIfLost(dt: number): void {
    this.lostFor = this.renderer.getContext().isContextLost() ? this.lostFor + dt : 0;
    if (this.lostFor < LONGEST_LOSS) return;
    this.lostFor = 0;
    location.reload();
  }

  /** A mode may want other tones and shadows; without one the engine's own hold again. */
  useLook(look: ModeLook | null): void {
    const { renderer } = this;
    renderer.toneMapping = look?.toneMapping ?? NoToneMapping;
    renderer.toneMappingExposure = look?.exposure ?? 1;
    renderer.shadowMap.type = look?.shadowMap ?? BasicShadowMap;
  }

  /** Has the graphics card prepare all that the scene can show, also what is hidden yet. */
  async prepare(camera: Camera, straight: boolean): Promise<void> {
    const { renderer, scene } = this;
    // What is drawn together comes together when places are told.
    scene.updateMatrixWorld();
    renderer.setRenderTarget(straight ? null : this.rt);
    if (renderer.extensions.has("KHR_parallel_shader_compile")) await renderer.compileAsync(scene, camera);
    else renderer.compile(scene, camera);
    // A program goes with the last material that uses it. "Play" builds the title's level anew, which would compile them
    // all again, and what is hidden yet in the middle of a fight.
    for (const program of renderer.info.programs ?? []) program.usedTimes++;
  }

  /** The pixel pipeline: scene, effects and enlargement. */
  drawPixels(camera: Camera): void {
    const { renderer } = this;
    this.useBuffer(this.bufferWidth, this.bufferHeight, 1, "pixelated");
    this.sceneRows = this.rt.height;
    renderer.setRenderTarget(this.rt);
    renderer.render(this.scene, camera);
    if (this.picture.uniforms.outline.value > 0.001) this.renderMask(camera);
    this.picture.draw(renderer, this.rtFx);
    this.blit.draw(renderer, null);
  }

  /** Straight to the screen, at device resolution or with one pixel for each of the window's. */
  drawStraight(camera: Camera, deviceResolution: boolean): void {
    const { width, height } = this;
    if (deviceResolution) this.useBuffer(width, height, Math.min(this.density, MAX_DEVICE_RATIO), "auto");
    else this.useBuffer(width, height, 1, "pixelated");
    this.sceneRows = this.renderer.domElement.height;
    this.renderer.setRenderTarget(null);
    this.renderer.render(this.scene, camera);
  }

  drawPost(post: PostProcessor, camera: Camera, dt: number): void {
    post.camera = camera;
    post.resize(this.renderer, this.width, this.height);
    this.sceneRows = this.renderer.domElement.height;
    post.render(dt);
  }

  /** Draws the characters alone; the outline reads where they are, so neither light nor fog matters. */
  renderMask(camera: Camera): void {
    const { renderer, scene } = this;
    const { background } = scene;
    const layers = camera.layers.mask;
    const clearAlpha = renderer.getClearAlpha();
    scene.background = null;
    camera.layers.set(CHARACTER_LAYER);
    renderer.setClearAlpha(0);
    renderer.shadowMap.autoUpdate = false;
    renderer.setRenderTarget(this.rtMask);
    renderer.render(scene, camera);
    renderer.shadowMap.autoUpdate = true;
    renderer.setClearAlpha(clearAlpha);
    camera.layers.mask = layers;
    scene.background = background;
  }

  /** The post-processing chain sizes the buffer as it likes; whoever draws next takes it back here. */
  private useBuffer(width: number, height: number, ratio: number, rendering: "pixelated" | "auto"): void {
    const { renderer } = this;
    const canvas = renderer.domElement;
    if (
      renderer.getPixelRatio() === ratio &&
      canvas.width === Math.floor(width * ratio) &&
      canvas.height === Math.floor(height * ratio) &&
      canvas.style.imageRendering === rendering
    ) {
      return;
    }
    renderer.setDrawingBufferSize(width, height, ratio);
    canvas.style.imageRendering = rendering;
    this.post?.invalidate();
  }
}

function pixelTarget(colorSpace: ColorSpace, depthBuffer = true): WebGLRenderTarget {
  return new WebGLRenderTarget(4, 4, {
    minFilter: NearestFilter,
    magFilter: NearestFilter,
    colorSpace,
    depthBuffer,
  });
}
