// The post-processing chain of levels with the `postfx` component. It draws the scene in its full range of
// brightness, adds the glow of bright parts, and runs the final pass.
import { type Camera, type Scene, ShaderMaterial, Vector2, type WebGLRenderer } from "three";
import { EffectComposer } from "three/addons/postprocessing/EffectComposer.js";
import { RenderPass } from "three/addons/postprocessing/RenderPass.js";
import { ShaderPass } from "three/addons/postprocessing/ShaderPass.js";
import { UnrealBloomPass } from "three/addons/postprocessing/UnrealBloomPass.js";
import { drawsBrightLight, lightTarget } from "../../assets/light-target";
import { type ComponentOf, componentDefaults } from "../../level/components";
import { FINAL_PASS_SHADER, FINAL_PASS_VERTEX, finalPassUniforms } from "./final-pass-shader";
import { whiteBalance } from "./white-balance";

type PostFxConfig = Omit<ComponentOf<"postfx">, "type">;

const MAX_LENS_ANGLE = 160;

/** Gives the lens values of the final pass for a strength from -1 (pincushion) to 1 (barrel). */
export function lensValues(lens: number): [number, number, number, number] {
  const strength = lens * 100;
  const angle = (Math.min(MAX_LENS_ANGLE, 1.6 * Math.max(Math.abs(strength), 1)) * Math.PI) / 180;
  return [lens >= 0 ? angle : 1 / angle, 2 * Math.tan(angle / 2), 1, strength];
}

export class PostProcessor {
  cfg: PostFxConfig = componentDefaults("postfx");
  /** How deep below the light the player is, from 0 to 1. */
  darkness = 0;

  private readonly uniforms = finalPassUniforms();
  private readonly composer: EffectComposer;
  private readonly scenePass: RenderPass;
  /** Whether bright parts can glow. */
  private readonly glows: boolean;
  private readonly bloomPass = new UnrealBloomPass(new Vector2(1, 1), 0, 0, 0);
  private readonly finalPass: ShaderPass;
  private width = 1;
  private height = 1;

  constructor(renderer: WebGLRenderer, scene: Scene, camera: Camera) {
    this.glows = drawsBrightLight(renderer);
    this.composer = new EffectComposer(renderer, lightTarget(renderer));
    this.scenePass = new RenderPass(scene, camera);
    this.finalPass = new ShaderPass(
      new ShaderMaterial({
        uniforms: this.uniforms,
        vertexShader: FINAL_PASS_VERTEX,
        fragmentShader: FINAL_PASS_SHADER,
        toneMapped: false,
      }),
    );
    // No pass follows the final one, so the chain needs no second buffer for it.
    this.finalPass.needsSwap = false;
    for (const pass of [this.scenePass, this.bloomPass, this.finalPass]) this.composer.addPass(pass);
  }

  set camera(camera: Camera) {
    this.scenePass.camera = camera;
  }

  apply(cfg: PostFxConfig): void {
    this.cfg = cfg;
    this.bloomPass.enabled = cfg.bloom && this.glows;
    this.bloomPass.threshold = cfg.bloomThreshold;
    this.bloomPass.strength = cfg.bloomStrength;
    this.bloomPass.radius = cfg.bloomRadius;
    const { uniforms } = this;
    uniforms.uBalance.value.set(...whiteBalance(cfg.temperature, cfg.tint));
    uniforms.uVignette.value.set(cfg.vignette, cfg.vignetteSmooth);
    uniforms.uDist.value.set(...lensValues(cfg.lens));
    uniforms.uPixel.value = cfg.pixel ? 1 : 0;
    uniforms.uLevels.value = cfg.levels;
    uniforms.uDither.value = cfg.dither;
    this.expose();
    this.invalidate();
  }

  setDarkness(darkness: number): void {
    if (Math.abs(darkness - this.darkness) < 0.002) return;
    this.darkness = darkness;
    this.expose();
  }

  /** Gives the drawing buffer and the chain a new size. Answers whether it differs from the last one. */
  resize(renderer: WebGLRenderer, width: number, height: number): boolean {
    if (width === this.width && height === this.height) return false;
    this.width = width;
    this.height = height;
    const scale = this.cfg.pixel ? Math.max(1, this.cfg.pixelScale) : 1;
    const ratio = scale > 1 ? 1 : Math.min(window.devicePixelRatio, this.cfg.maxPixelRatio);
    const columns = Math.max(1, Math.round(width / scale));
    const rows = Math.max(1, Math.round(height / scale));
    renderer.setDrawingBufferSize(columns, rows, ratio);
    renderer.domElement.style.imageRendering = scale > 1 ? "pixelated" : "auto";
    this.composer.setPixelRatio(ratio);
    this.composer.setSize(columns, rows);
    return true;
  }

  /** The drawing buffer was sized for something else, so the next picture must size it again. */
  invalidate(): void {
    this.width = -1;
  }

  render(dt: number): void {
    this.composer.render(dt);
  }

  dispose(): void {
    this.bloomPass.dispose();
    this.finalPass.dispose();
    this.composer.dispose();
  }

  private expose(): void {
    this.uniforms.uExposure.value = this.cfg.exposure * (1 - 0.55 * this.darkness);
  }
}
