// The atmosphere of levels seen from the isometric camera: decides whose settings count and applies them to the
// picture.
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

/** These effects are off (0) in levels without an atmosphere. */
const OFF_AT_0 = ["grain", "tilt", "bloom", "chroma", "letterbox", "warmth", "outline"] as const;
const OFF_AT_1 = ["contrast", "satX", "bright"] as const;

export class Atmosphere {
  /** The mist, motes and water in the scene. They are made for the first level that has an atmosphere. */
  atmo: AtmosphereRenderer | null = null;
  /** The level's own settings, before a region changes them. */
  atmoBase: AtmosphereSettings = ATMOSPHERE_DEFAULTS;

  /** The index of the preset chosen by key, or -1. */
  private preset = -1;
  private ground = 0;
  private panel: AtmospherePanel | null = null;
  /** The settings that the player's region asks for, or null. */
  private region: AtmosphereDef | null = null;
  /** True while the level has an atmosphere. */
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

  /** Moves the picture slowly to the settings of a region, or with null back to the level's own. */
  enterRegion(atmo: AtmosphereDef | null): void {
    this.region = atmo;
    this.aim(atmo);
  }

  /** Moves the picture slowly to the level's settings with these laid over them. They hold until the next call. */
  aim(atmo: AtmosphereDef | null): void {
    this.atmo?.set(overlayAtmosphere(this.atmoBase, atmo));
  }

  /** Reads the keys and shows the panel with which a designer tunes a level's atmosphere. */
  updateAtmoDebug(): void {
    const { input } = this.host;
    if (!this.on) return;
    if (input.key("F4")) this.nextPreset();
    if (input.key("F9")) this.openPanel();
  }

  /** Runs after the fog of the environment was set, since the atmosphere has the last word on it. */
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

  /** Turns the effects off, for a level without an atmosphere. */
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
