// Everything of the host that is seen. It builds the parts of the view, loads them for a level, and draws one
// picture.
import { withinMs } from "../../core/time-limit";
import { slotComponent } from "../../level/components";
import { Atmosphere } from "./atmosphere";
import { CameraRig } from "./camera-rig";
import { CornerMap } from "./corner-map";
import { Effects } from "./effects";
import { Environment } from "./environment";
import { PostProcessor } from "./post-processor";
import { Regions } from "./regions";
import { RenderPipeline } from "./render-pipeline";
import { Scenery } from "./scenery";
import type { ViewHost } from "./view-host";

const STREAM_BUDGET_MS = 4;
const LONGEST_PREPARING_MS = 3000;

export class View {
  readonly pipeline: RenderPipeline;
  readonly rig: CameraRig;
  readonly environment: Environment;
  readonly atmosphere: Atmosphere;
  readonly regions: Regions;
  readonly effects: Effects;
  readonly scenery: Scenery;
  readonly cornerMap: CornerMap;

  private readonly pressDash = (down: boolean) => this.host.input.touch("dash", down);

  constructor(private readonly host: ViewHost) {
    this.pipeline = new RenderPipeline(host);
    const { renderer, scene } = this.pipeline;
    this.rig = new CameraRig(host, this.pipeline);
    this.environment = new Environment(host, scene, this.rig, this.pipeline.picture.uniforms);
    this.atmosphere = new Atmosphere(host, scene, this.rig, this.pipeline);
    this.regions = new Regions(host, this.environment, this.atmosphere);
    this.effects = new Effects(host, this.rig, scene);
    this.scenery = new Scenery(host, scene, this.rig);
    this.cornerMap = new CornerMap(host, renderer, scene);
    scene.add(host.level.levelRoot);
  }

  /** Runs before the level's world is built, since the world needs to know the camera. */
  loadCamera(): void {
    this.rig.load();
    this.pipeline.resize();
  }

  /** Runs when the level's world and entities exist. */
  load(): void {
    this.environment.load();
    this.scenery.load();
    this.loadPost();
    this.effects.load();
    this.cornerMap.load();
    this.atmosphere.load();
    this.regions.load();
  }

  /** `dt` is the frame's time, and `slowDt` the same time under slow motion. */
  update(dt: number, slowDt: number): void {
    this.atmosphere.updateAtmoDebug();
    if (this.playerRoams) this.regions.updateRegions(dt);
    this.cornerMap.updateMinimap();
    this.updateDash();
    this.scenery.update(slowDt);
    this.effects.update(dt, slowDt);
  }

  render(dt: number): void {
    const { pipeline, rig } = this;
    if (rig.modeShown?.hidesWorld) return;
    pipeline.renewIfLost(dt);
    pipeline.resizeIfNeeded();
    rig.place(dt);
    this.environment.update(dt);
    this.atmosphere.update(dt);
    pipeline.useLook(rig.modeShown?.look ?? null, rig.softShadows);
    this.streamWorld();
    this.effects.setScale(rig.pixelsPerUnit);
    this.draw(dt);
    pipeline.programs.keepNew();
  }

  /** Runs before the first frame is drawn. */
  async prepare(): Promise<void> {
    const { pipeline, rig } = this;
    rig.place(0);
    pipeline.useLook(rig.modeShown?.look ?? null, rig.softShadows);
    const straight = rig.modeShown?.directRender || rig.smooth;
    await withinMs(LONGEST_PREPARING_MS, pipeline.prepare(rig.activeCam, Boolean(straight))).catch(() => {});
  }

  /** True while the player walks freely, led neither by a mode nor by a story. */
  private get playerRoams(): boolean {
    const { clock, cutscenes, slot } = this.host;
    return clock.state === "playing" && !slot.controller() && !cutscenes.running;
  }

  private draw(dt: number): void {
    const { pipeline, rig } = this;
    const { post } = pipeline;
    if (post && (this.environment.inLevel || rig.hasTitleCamera)) pipeline.drawPost(post, rig.activeCam, dt);
    else if (rig.modeShown?.directRender) pipeline.drawStraight(rig.activeCam, true);
    else if (rig.smooth) pipeline.drawStraight(rig.activeCam, false);
    else pipeline.drawPixels(rig.activeCam);
  }

  /** Builds the parts of a large level that come near the camera, and hides those that are far from it. */
  private streamWorld(): void {
    const { worldR } = this.host.level;
    if (!this.environment.inLevel || !worldR.streamed) return;
    const { target, viewH } = this.host.cam;
    const reach = Math.max(44, 2.6 * viewH);
    if (worldR.pendingChunks > 0) worldR.stream(target.x, target.z, reach + 16, STREAM_BUDGET_MS);
    worldR.setFocus(target.x, target.z, reach);
  }

  /** Makes the post-processing chain once and keeps it for later levels. */
  private loadPost(): void {
    const { pipeline } = this;
    const { level } = this.host;
    const config = level.comp("postfx");
    if (!config) {
      pipeline.post?.dispose();
      pipeline.post = null;
      return;
    }
    pipeline.post ??= new PostProcessor(pipeline.renderer, pipeline.scene, this.rig.persp);
    const camera = slotComponent(level.comps, "camera");
    const coarse = camera.pixelSize > 0 && (camera.type !== "cameraFollow" || camera.pixel);
    pipeline.post.apply(coarse ? { ...config, pixel: true, pixelScale: camera.pixelSize } : config);
    pipeline.post.setDarkness(0);
  }

  /** Shows the button of the swimmer's dash. */
  private updateDash(): void {
    const { clock, ui } = this.host;
    const ready = clock.state === "playing" ? this.host.player().dashReady : null;
    ui.setDash(ready === null ? null : 1 - ready, this.pressDash);
  }
}
