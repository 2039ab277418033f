// Eases the mood that is shown toward the mood that is wanted, and moves mist, motes and water along.
import { Color, Group, LinearSRGBColorSpace, type Vector3Like } from "three";
import { lerp } from "../../core/maths";
import { Mist, Motes, Water } from "./atmosphere-parts";
import {
  ATMOSPHERE_COLOR_KEYS,
  ATMOSPHERE_DEFAULTS,
  ATMOSPHERE_NUMERIC_KEYS,
  type AtmosphereSettings,
  type ColorKey,
  type NumericKey,
} from "./atmosphere-settings";

/** Colours as the eye sees them, at full precision: rounded ones would stop short of their goal. */
type ShownAtmosphere = Record<NumericKey, number> & Record<ColorKey, Color>;

const EASE = 0.8;

function parsed(settings: AtmosphereSettings): ShownAtmosphere {
  const colors = ATMOSPHERE_COLOR_KEYS.map((key) => [
    key,
    new Color().setStyle(settings[key], LinearSRGBColorSpace),
  ]);
  return { ...settings, ...Object.fromEntries(colors) };
}

export class AtmosphereRenderer {
  readonly root = new Group();
  /** What is shown now. */
  readonly cur = parsed(ATMOSPHERE_DEFAULTS);

  private goal: AtmosphereSettings = ATMOSPHERE_DEFAULTS;
  private parsedGoal = parsed(ATMOSPHERE_DEFAULTS);
  private readonly mist = new Mist();
  private readonly motes = new Motes();
  private readonly water = new Water();
  private t = 0;

  constructor() {
    this.root.add(this.mist.mesh, this.motes.points, this.water.mesh);
  }

  /** The settings eased toward. */
  get target(): AtmosphereSettings {
    return this.goal;
  }

  set(goal: Partial<AtmosphereSettings>, instant = false): void {
    this.goal = { ...ATMOSPHERE_DEFAULTS, ...goal };
    this.parsedGoal = parsed(this.goal);
    if (instant) this.ease(1);
  }

  /** `pixelsPerUnit` is how large the picture shows one world unit. */
  update(dt: number, centre: Vector3Like, player: Vector3Like, groundY: number, pixelsPerUnit: number): void {
    this.t += dt;
    this.ease(Math.min(1, EASE * dt));
    const { cur, t } = this;
    this.mist.update(dt, t, cur.mist, cur.mistColor, centre, player, groundY);
    this.motes.update(t, cur.motes, cur.moteColor, centre, groundY, pixelsPerUnit);
    this.water.update(t, cur.water, cur.waterColor, centre, cur.waterY);
  }

  private ease(share: number): void {
    const { cur, parsedGoal } = this;
    for (const key of ATMOSPHERE_NUMERIC_KEYS) cur[key] = lerp(cur[key], parsedGoal[key], share);
    for (const key of ATMOSPHERE_COLOR_KEYS) cur[key].lerp(parsedGoal[key], share);
  }
}
