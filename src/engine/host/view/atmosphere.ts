// The mood of levels seen from the isometric camera: whose settings hold, and what they do to the picture.
import { Fog, type Scene } from "three";
import { VISUAL_CONFIG } from "../../level/constants";
import type { AtmosphereDef } from "../../level/level-def";
import { settingsHook } from "../../ui/settings-hook";
import { AtmospherePanel } from "./atmosphere-panel";
import { AtmosphereRenderer } from "./atmosphere-renderer";
import {
  ATMOSPHERE_DEFAULTS,
  ATMOSPHERE_PRESET_NAMES,
  ATMOSPHERE_PRESETS,
  type AtmosphereSettings,
  overlayAtmosphere,
  resolveAtmosphere,
} from "./atmosphere-settings";
import type { CameraRig } from "./camera-rig";
import type { RenderPipeline } from "./render-pipeline";
import type { ViewHost } from "./view-host";

const CINEMA_BARS = 0.1;

/** What the picture's effects are at where there is no mood. */
const OFF_AT_0 = ["grain", "tilt", "bloom", "chroma", "letterbox", "warmth", "outline"] as const;
const OFF_AT_1 = ["contrast", "satX", "bright"] as const;

export class Atmosphere {
  /** The layer in the scene, made at the first level that has an atmosphere. */
  atmo: AtmosphereRenderer | null = null;
  /** The level's own settings, before a region changes them. */
  atmoBase: AtmosphereSettings = ATMOSPHERE_DEFAULTS;

  /** Place among the presets, -1 for none of them. */
  private preset = -1;
  private ground = 0;
  private panel: AtmospherePanel | null = null;
  /** What the region that the player is in asks for. */
  private region: AtmosphereDef | null = null;
  /** The level has an atmosphere. */
  private on = false;

  constructor(
    private readonly host: Pick<
      ViewHost,
      "clock" | "level" | "cam" | "player" | "input" | "ui" | "cinemaPref" | "cinemaRender"
    >,
    private readonly scene: Scene,
    private readonly rig: CameraRig,
    private readonly pipeline: RenderPipeline,
  ) {}

  load(): void {
    const { level, cinemaRender } = this.host;
    const component = level.comp("atmosphere");
    this.on = component !== null;
    this.region = null;
    if (!component) {
      this.atmo?.root.removeFromParent();
      if (settingsHook.render === cinemaRender) settingsHook.render = undefined;
      return;
    }
    settingsHook.render ??= cinemaRender;
    this.atmo ??= new AtmosphereRenderer();
    this.scene.add(this.atmo.root);
    this.atmoBase = resolveAtmosphere(component);
    this.atmo.set(this.atmoBase, true);
    this.preset = (ATMOSPHERE_PRESET_NAMES as readonly string[]).indexOf(component.preset);
    this.ground = level.def.start.pos[1] - 0.5;
  }

  /** Eases toward the settings of a region, or back to the level's own. */
  enterRegion(atmo: AtmosphereDef | null): void {
    this.region = atmo;
    this.aim(atmo);
  }

  /** Eases toward settings laid over the level's own, until somebody aims anew. */
  aim(atmo: AtmosphereDef | null): void {
    this.atmo?.set(overlayAtmosphere(this.atmoBase, atmo));
  }

  /** The keys and the panel with which a level's mood is tuned. */
  updateAtmoDebug(): void {
    const { input } = this.host;
    if (!this.on) return;
    if (input.key("F4")) this.nextPreset();
    if (input.key("F9")) this.openPanel();
  }

  /** After the fog of the environment: where there is an atmosphere, it has the last word. */
  update(dt: number): void {
    const { atmo } = this;
    const { state } = this.host.clock;
    const active = this.on && this.rig.camKind === "cameraIso" && state !== "title" && state !== "map";
    if (atmo) atmo.root.visible = active;
    if (atmo && active) this.drive(atmo, dt);
    else this.rest();
  }

  private drive(atmo: AtmosphereRenderer, dt: number): void {
    const { player } = this.host.player();
    const { cur } = atmo;
    const { uniforms } = this.pipeline.picture;
    this.ground += (player.y - 0.6 - this.ground) * Math.min(1, 2 * dt);
    atmo.update(dt, this.host.cam.target, player, this.ground, this.rig.pixelsPerUnit);

    uniforms.vig.value = cur.vignette;
    uniforms.vigCol.value.copy(cur.vignetteColor);
    uniforms.grain.value = cur.grain;
    uniforms.time.value = (uniforms.time.value + dt) % 100;
    uniforms.tilt.value = cur.tilt;
    uniforms.bloom.value = cur.bloom;
    uniforms.chroma.value = cur.chroma;
    uniforms.contrast.value = cur.contrast;
    uniforms.satX.value = cur.saturation;
    uniforms.warmth.value = cur.warmth;
    uniforms.bright.value = cur.brightness;
    uniforms.outline.value = cur.outline;
    uniforms.outlineCol.value.copy(cur.outlineColor);
    uniforms.letterbox.value = this.cinemaBars(cur.letterbox);
    this.pipeline.blit.uniforms.scan.value = cur.scanlines;

    const { fog } = this.scene;
    if (!(fog instanceof Fog)) return;
    fog.color.copySRGBToLinear(cur.hazeColor);
    fog.near = this.rig.camDist + 44 - 38 * cur.haze;
    fog.far = this.rig.camDist + 150 - 112 * cur.haze;
  }

  /** The picture without a mood. */
  private rest(): void {
    const { uniforms } = this.pipeline.picture;
    uniforms.vig.value = VISUAL_CONFIG.pixel.vignette;
    uniforms.vigCol.value.setRGB(0, 0, 0);
    for (const name of OFF_AT_0) uniforms[name].value = 0;
    for (const name of OFF_AT_1) uniforms[name].value = 1;
    this.pipeline.blit.uniforms.scan.value = 0;
  }

  private cinemaBars(letterbox: number): number {
    const choice = this.host.cinemaPref();
    if (choice === "on") return Math.max(CINEMA_BARS, letterbox);
    return choice === "off" ? 0 : letterbox;
  }

  private nextPreset(): void {
    this.preset = (this.preset + 1) % ATMOSPHERE_PRESET_NAMES.length;
    const name = ATMOSPHERE_PRESET_NAMES[this.preset];
    this.atmoBase = resolveAtmosphere({ preset: name });
    this.aim(this.region);
    this.panel?.refresh();
    this.host.ui.toast(`🎥 ${ATMOSPHERE_PRESETS[name].label} (F4 próximo · F9 ajustar)`, "#c9e6ff");
  }

  private openPanel(): void {
    const { atmo } = this;
    if (!atmo) return;
    this.panel ??= new AtmospherePanel(
      this.host.ui.el,
      () => atmo.target,
      (settings) => {
        this.atmoBase = settings;
        atmo.set(settings, true);
      },
    );
    this.panel.toggle();
  }
}
