// Light, fog, sky and weather of the level.
import {
  AmbientLight,
  Color,
  DirectionalLight,
  Fog,
  FogExp2,
  HemisphereLight,
  type Light,
  PerspectiveCamera,
  type Scene,
  Vector3,
} from "three";
import { type ComponentOf, isModeType } from "../../level/components";
import { VISUAL_CONFIG } from "../../level/constants";
import type { WeatherDef } from "../../level/level-def";
import { CHARACTER_LAYER } from "../../world/character-layer";
import { Horizon } from "../../world/horizon";
import { SKY_DISTANCE, Sky } from "../../world/sky";
import { Weather } from "../../world/weather";
import type { CameraRig } from "./camera-rig";
import type { PictureUniforms } from "./picture-shader";
import { SeenShadows } from "./seen-shadows";
import type { ViewHost } from "./view-host";

const SUN_DISTANCE = 50;
/** Half the width of the square that the sun's shadows cover, and the side of its shadow map. */
const SHADOW_REACH = 24;
const SHADOW_MAP = 2048;
const SHADOW_TEXEL = (2 * SHADOW_REACH) / SHADOW_MAP;
const UP = new Vector3(0, 1, 0);
const SUN_BY_VIEW = new Vector3(-0.55, 1, 0.75).normalize();
const SUN_CUSTOM = new Vector3(-0.3, 1, -0.4).normalize();

export class Environment {
  readonly hemi = new HemisphereLight();
  readonly amb = new AmbientLight(VISUAL_CONFIG.light.ambient);
  readonly sun = new DirectionalLight();
  private readonly shadow = new SeenShadows();
  /** A plain colour that covers the sky and the far islands, or null. */
  solidSky: string | null = null;
  bg: Sky | null = null;
  /** What lies behind a level that is seen from the side. */
  private horizon: Horizon | null = null;
  /** The level's own weather. */
  weather = new Weather();

  /** All weathers in the scene: the level's own and those of the regions that were visited. */
  private readonly weathers: Weather[] = [];
  private settings: ComponentOf<"environment"> | null = null;
  private readonly nearer = new Vector3();
  private readonly fog = new Fog(VISUAL_CONFIG.sky.fog);
  private readonly denseFog = new FogExp2(VISUAL_CONFIG.sky.fog);
  private readonly fogColor = new Color();
  private readonly skyColor = new Color();
  private readonly sunDirection = new Vector3();
  private readonly shadowRight = new Vector3();
  private readonly shadowUp = new Vector3();

  constructor(
    private readonly host: Pick<ViewHost, "clock" | "level" | "cam" | "sfx">,
    private readonly scene: Scene,
    private readonly rig: CameraRig,
    private readonly picture: PictureUniforms,
  ) {
    const { shadow } = this;
    this.sun.shadow = shadow;
    shadow.mapSize.set(SHADOW_MAP, SHADOW_MAP);
    shadow.camera.left = shadow.camera.bottom = -SHADOW_REACH;
    shadow.camera.right = shadow.camera.top = SHADOW_REACH;
    shadow.camera.near = 1;
    shadow.camera.far = 120;
    // The shadow map has no normal bias. Shadows are cast by faces that look away from the sun, and a bias would
    // speckle them.
    shadow.bias = -0.0008;
    scene.add(this.hemi, this.amb, this.sun, this.sun.target);
    // The lights also shine while the mask of the characters' outline is drawn. Without them every material would be
    // set up twice a frame.
    for (const light of [this.hemi, this.amb, this.sun]) light.layers.enable(CHARACTER_LAYER);
    scene.fog = this.fog;
  }

  /** True while the level itself is seen, and neither the title nor the map. */
  get inLevel(): boolean {
    const { state } = this.host.clock;
    return state !== "title" && state !== "map";
  }

  load(): void {
    const { level } = this.host;
    this.settings = level.comp("environment");
    // A sea floor lies deeper than any block.
    this.shadow.lowest = level.def.scene3d ? Number.NEGATIVE_INFINITY : level.world.bounds.min[1] - 1;
    this.applyEnvironment(this.settings);
    this.loadSky();
    for (const weather of this.weathers.splice(0)) weather.dispose();
    this.weather = this.addWeather(level.def.weather, 1);
  }

  /** Sets lights and fog as the level's environment component asks. */
  applyEnvironment(env: ComponentOf<"environment"> | null): void {
    const { light, sky } = VISUAL_CONFIG;
    const factor = env?.light ?? 1;
    if (env?.customLight) {
      this.hemi.color.set(env.ambientSky);
      this.hemi.groundColor.set(env.ambientGround);
      this.sun.color.set(env.sunColor);
      setIntensity(this.hemi, env.ambientIntensity * factor);
      setIntensity(this.sun, env.sunIntensity * factor);
      setIntensity(this.amb, 0);
    } else {
      this.hemi.color.set(light.hemiSky);
      this.hemi.groundColor.set(light.hemiGround);
      this.sun.color.set(light.sun);
      setIntensity(this.hemi, light.hemiIntensity * factor);
      setIntensity(this.sun, light.sunIntensity * factor);
      setIntensity(this.amb, light.ambientIntensity * factor);
    }
    this.sun.castShadow = this.sun.visible && env?.shadows !== false;

    // Under the open sky, far things fade into the sky's colour.
    const ownFog = env && (env.sky === "color" || env.fogType === "exp");
    this.fogColor.set(ownFog ? env.fogColor : sky.fog);
    this.denseFog.density = env?.fogDensity ?? 0;
    this.scene.fog = env?.fogType === "exp" ? this.denseFog : this.fog;
  }

  /** Adds a weather to the level. At strength 0 it is hidden. */
  addWeather(def: WeatherDef | undefined, strength: number): Weather {
    const weather = new Weather(def);
    weather.strength = strength;
    weather.onLightning = () => {
      this.host.sfx.play("thunder");
      this.rig.addShake(0.12);
    };
    this.host.level.levelRoot.add(weather.root);
    this.weathers.push(weather);
    return weather;
  }

  /** Runs after the cameras were placed. */
  update(dt: number): void {
    this.updateFog();
    this.placeSun();
    this.updateSky();
    this.updateWeather(dt);
  }

  private loadSky(): void {
    const { level } = this.host;
    const { camKind } = this.rig;
    if (this.settings?.sky === "color") this.solidSky = this.settings.skyColor;
    else this.solidSky = camKind === "cameraFollow" ? VISUAL_CONFIG.sky.fog : null;
    if (this.solidSky !== null) this.skyColor.set(this.solidSky);

    this.bg?.dispose();
    const { min, max } = level.world.bounds;
    const radius = Math.max(max[0] - min[0], max[2] - min[2]) / 2;
    const open = VISUAL_CONFIG.background.enabled && camKind !== "cameraIso" && this.solidSky === null;
    // Modes have cameras of their own.
    const fromSide = camKind === "cameraSide" && !level.comps.some(({ type }) => isModeType(type));
    const center = level.levelCenter();
    this.bg = new Sky(center, radius, open && !fromSide);
    this.horizon = open && fromSide ? new Horizon(center, radius, level.def.biome ?? "grass") : null;
    if (this.horizon) level.levelRoot.add(this.horizon.root);
    // The sky follows the camera that draws, even if that camera isn't part of the scene.
    this.bg.sky.matrixAutoUpdate = false;
    this.scene.add(this.bg.sky);
    level.levelRoot.add(this.bg.world);
  }

  /** Sets the colour and the distances of the fog. A mode may bring a sky of its own, and then the fog has that sky's colour. */
  private updateFog(): void {
    const { fog, settings } = this;
    const { sky } = VISUAL_CONFIG;
    const { fogBase, modeShown } = this.rig;
    const look = modeShown?.look;
    const modeSky = look?.sky;
    this.scene.background = modeSky ?? (this.solidSky === null ? null : this.skyColor);
    fog.color.copy(modeSky ?? this.fogColor);
    this.denseFog.color.copy(fog.color);
    fog.near = settings ? fogBase + settings.fogNear : (look?.fog?.near ?? sky.fogNear);
    fog.far = settings ? fogBase + settings.fogFar : (look?.fog?.far ?? sky.fogFar);
  }

  /** Keeps the sun over the point that the camera looks at. It moves in whole pixels of its shadow map, so that
   * shadows don't flicker. */
  private placeSun(): void {
    const { sun, sunDirection, shadowRight, shadowUp } = this;
    if (!sun.visible) return;
    if (this.settings?.customLight) sunDirection.copy(SUN_CUSTOM);
    else sunDirection.copy(SUN_BY_VIEW).applyAxisAngle(UP, this.host.cam.yaw);
    shadowRight.crossVectors(UP, sunDirection).normalize();
    shadowUp.crossVectors(sunDirection, shadowRight);
    const middle = sun.target.position.copy(this.host.cam.target);
    snapToTexel(middle, shadowRight);
    snapToTexel(middle, shadowUp);
    sun.position.copy(middle).addScaledVector(sunDirection, SUN_DISTANCE);
  }

  private updateSky(): void {
    const { bg, rig } = this;
    if (!bg) return;
    const { activeCam, focus } = rig;
    bg.world.visible = this.solidSky === null;
    bg.sky.visible = this.solidSky === null && !rig.following && !rig.hasTitleCamera;
    if (this.solidSky !== null) return;
    bg.update(focus, rig.viewWidth, this.host.cam.viewH);
    for (const layer of bg.world.children) rig.grid.snap(layer.position);
    if (this.horizon) {
      this.horizon.update(focus, this.host.cam.yaw, this.host.cam.pitch);
      for (const layer of this.horizon.root.children) rig.grid.snap(layer.position);
    }
    if (activeCam instanceof PerspectiveCamera)
      bg.fitPerspective(activeCam.getEffectiveFOV(), activeCam.aspect);
    bg.sky.matrix.copy(activeCam.matrixWorld);
    const mode = rig.modeCamera;
    // A mode's camera may see less far than the sky is away. Nearer and smaller by the same factor, the sky looks the
    // same.
    if (mode) bg.sky.matrix.scale(this.nearer.setScalar(Math.min(1, (0.95 * mode.far) / SKY_DISTANCE)));
  }

  private updateWeather(dt: number): void {
    const { picture, inLevel } = this;
    const { cam } = this.host;
    let amount = 0;
    let flash = 0;
    for (const weather of this.weathers) {
      weather.root.visible = inLevel;
      if (!inLevel) continue;
      weather.update(dt, cam.target, this.rig.viewWidth, cam.viewH, cam.yaw);
      flash = Math.max(flash, weather.lightning * weather.strength);
      const tint = weather.tint();
      if (tint.amount <= amount) continue;
      amount = tint.amount;
      picture.tint.value.copyLinearToSRGB(tint.color);
    }
    picture.tintAmt.value = amount;
    picture.flash.value = 0.6 * flash;
  }
}

function snapToTexel(point: Vector3, axis: Vector3): void {
  const place = point.dot(axis);
  point.addScaledVector(axis, Math.round(place / SHADOW_TEXEL) * SHADOW_TEXEL - place);
}

/** A light without strength is switched off: then it needs no shadows, and materials are cheaper to draw. */
function setIntensity(light: Light, intensity: number): void {
  light.intensity = intensity;
  light.visible = intensity > 0;
}
