// Shows a level's atmosphere: moves the shown settings slowly toward the wanted ones, and mist, motes and water
// along.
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

/** Colours are kept as display colours in full precision. Rounded ones would stop before they reach their goal. */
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
  /** The settings as they are shown at this moment. */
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

  /** The settings that are wanted, toward which the shown ones move. */
  get target(): AtmosphereSettings {
    return this.goal;
  }

  set(goal: Partial<AtmosphereSettings>, instant = false): void {
    this.goal = { ...ATMOSPHERE_DEFAULTS, ...goal };
    this.parsedGoal = parsed(this.goal);
    if (instant) this.ease(1);
  }

  /** `pixelsPerUnit` is the number of pixels that one world unit takes in the picture. */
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
