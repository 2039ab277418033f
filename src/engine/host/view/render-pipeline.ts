// The renderer, its canvas and the four ways of drawing the scene: in game pixels, through the post-processing chain,
// or straight to the screen, with the screen's pixels or with the page's.
import {
  BasicShadowMap,
  type Camera,
  type ColorSpace,
  NearestFilter,
  NoColorSpace,
  NoToneMapping,
  PCFShadowMap,
  Scene,
  SRGBColorSpace,
  WebGLRenderer,
  WebGLRenderTarget,
} from "three";
import type { ModeLook } from "../../contracts/mode";
import { slotComponent } from "../../level/components";
import { GAME_TUNING, PIXELS_PER_UNIT } from "../../level/constants";
import { isPageReachable } from "../../platform/page-reachable";
import { translate } from "../../texts/translate";
import { CHARACTER_LAYER } from "../../world/character-layer";
import { clearOrder, solidOrder } from "./draw-order";
import { blitUniforms, PIXEL_POST_SHADER, pictureUniforms, SCANLINE_BLIT_SHADER } from "./picture-shader";
import { pixelScaleFor } from "./pixel-grid";
import type { PostProcessor } from "./post-processor";
import { ProgramKeeper } from "./program-keeper";
import { ScreenPass } from "./screen-pass";
import type { ViewHost } from "./view-host";

const MAX_DEVICE_RATIO = 2;
/** If the graphics card takes the picture's memory back for longer than this many seconds, it is lost for good.
 * Mostly it returns within one. */
const LONGEST_LOSS = 5;

export class RenderPipeline {
  readonly renderer: WebGLRenderer;
  readonly programs: ProgramKeeper;
  readonly scene = new Scene();
  /** The scene in game pixels, before the effects. Storing display colours makes eight bits enough. */
  readonly rt = pixelTarget(SRGBColorSpace);
  /** The same picture after the effects. */
  readonly rtFx = pixelTarget(NoColorSpace, false);
  /** A mask that shows where characters are. Their outline is drawn from it. */
  readonly rtMask = pixelTarget(NoColorSpace, false);
  readonly picture = new ScreenPass(pictureUniforms(this.rt.texture, this.rtMask.texture), PIXEL_POST_SHADER);
  readonly blit = new ScreenPass(blitUniforms(this.rtFx.texture), SCANLINE_BLIT_SHADER);
  /** How many pixels of the drawing buffer one game pixel takes. */
  pixelScale = 2;
  /** The visible height in world units when one unit takes its full number of game pixels. */
  gameViewH: number = GAME_TUNING.viewHeight;
  /** The height in pixels of the picture that the scene was last drawn into. */
  sceneRows = 1;
  /** The post-processing chain, or null in levels without the `postfx` component. */
  post: PostProcessor | null = null;

  /** The window's size in the page's pixels, and in those of the buffer that shows game pixels. */
  width = 1;
  height = 1;
  private bufferWidth = 1;
  private bufferHeight = 1;
  /** How many screen pixels one pixel of the page takes. 0 means that it must be measured anew. */
  private density = 0;
  /** For how many seconds pictures have had no graphics context. */
  private lostFor = 0;

  constructor(private readonly host: Pick<ViewHost, "container" | "clock" | "level" | "ui">) {
    // Smooth edges are for what is drawn straight to the screen. Game pixels are drawn into targets without them and
    // stay crisp.
    this.renderer = new WebGLRenderer({ antialias: true });
    // In a built game, shaders aren't checked: asking for their log makes the page wait for the graphics card each
    // time.
    this.renderer.debug.checkShaderErrors = import.meta.env.DEV;
    this.programs = new ProgramKeeper(this.renderer);
    this.renderer.shadowMap.enabled = true;
    this.renderer.shadowMap.type = BasicShadowMap;
    this.renderer.setOpaqueSort(solidOrder);
    this.renderer.setTransparentSort(clearOrder);
    host.container.prepend(this.renderer.domElement);
    // The size is read only when it changes. Asking in every frame would make the page compute its layout each time.
    new ResizeObserver(() => {
      this.density = 0;
      host.clock.requestFrame();
    }).observe(host.container);
    // When a lost graphics context returns, the renderer rebuilds what it needs with the next picture, so one is
    // asked for.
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
    // Browsers enlarge a picture evenly by whole factors only. For any other factor the buffer has as many pixels as
    // the screen.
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

  /** Runs with every picture, and loads the page anew once its graphics context is lost for good. Browsers with too many
   * pages open, or a card that failed too often, never give one back. */
  renewIfLost(dt: number): void {
    this.lostFor = this.renderer.getContext().isContextLost() ? this.lostFor + dt : 0;
    if (this.lostFor < LONGEST_LOSS) return;
    this.lostFor = 0;
    void this.renewPage();
  }

  /** Without the network the page stays, and is asked for again while no picture comes. */
  private async renewPage(): Promise<void> {
    if (await isPageReachable()) location.reload();
    else this.host.ui.toast(translate("A imagem se perdeu. Ela volta quando houver internet."));
  }

  /** Applies a mode's tones and shadows, or without a mode the engine's own, whose shadows can be soft. */
  useLook(look: ModeLook | null, softShadows: boolean): void {
    const { renderer } = this;
    renderer.toneMapping = look?.toneMapping ?? NoToneMapping;
    renderer.toneMappingExposure = look?.exposure ?? 1;
    renderer.shadowMap.type = look?.shadowMap ?? (softShadows ? PCFShadowMap : BasicShadowMap);
  }

  /** Makes the graphics card prepare everything that the scene can show, hidden things too. */
  async prepare(camera: Camera, straight: boolean): Promise<void> {
    const { renderer, scene } = this;
    // Things that share a draw call find each other by their positions, so these must be known first.
    scene.updateMatrixWorld();
    renderer.setRenderTarget(straight ? null : this.rt);
    if (renderer.extensions.has("KHR_parallel_shader_compile")) await renderer.compileAsync(scene, camera);
    else renderer.compile(scene, camera);
    this.programs.keepNew();
  }

  /** Draws the scene in game pixels, adds the effects and enlarges the picture. */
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

  /** Draws the scene straight to the screen, with the screen's pixels or with the page's. */
  drawStraight(camera: Camera, deviceResolution: boolean): void {
    const { bufferHeight, bufferWidth, density, height, width } = this;
    // Each pixel takes a whole number of the screen's, as near to the page's pixel as can be. Otherwise thin lines would
    // be uneven.
    const size = Number.isInteger(density) ? 1 : Math.max(1, Math.ceil(density - 0.5));
    if (deviceResolution) this.useBuffer(width, height, Math.min(density, MAX_DEVICE_RATIO), "auto");
    else this.useBuffer(Math.ceil(bufferWidth / size), Math.ceil(bufferHeight / size), 1, "pixelated");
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

  /** Draws the characters alone into the mask. The outline reads only where they are, so neither light nor fog
   * matters. */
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

  /** Sizes the drawing buffer. The post-processing chain gives it other sizes, so each way of drawing sets its own. */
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
