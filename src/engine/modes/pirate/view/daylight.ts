// The light and the colours of sea and sky, by day and in the sunset of a boss fight.
import { Color, DirectionalLight, Group, HemisphereLight } from "three";
import { lerp } from "../../../core/maths";

const SEA_PALETTES = {
  normal: { bg: "#7fd3e8", hemi: "#fff6e0", sun: "#fff3d6", deep: "#1b8fb0", light: "#4fd0d8" },
  boss: { bg: "#f3a77e", hemi: "#ffe2c8", sun: "#ffd0a0", deep: "#2b6f95", light: "#e79b7a" },
} as const;
type Part = keyof typeof SEA_PALETTES.normal;

/** Distances at which things begin to fade into the haze, and at which they are invisible. */
const FOG = { normal: { near: 40, far: 95 }, boss: { near: 30, far: 80 } } as const;

function colours(palette: Record<Part, string>): Record<Part, Color> {
  const { bg, hemi, sun, deep, light } = palette;
  return {
    bg: new Color(bg),
    hemi: new Color(hemi),
    sun: new Color(sun),
    deep: new Color(deep),
    light: new Color(light),
  };
}

export class Daylight {
  readonly root = new Group();
  readonly colours = colours(SEA_PALETTES.normal);
  readonly fog: { near: number; far: number } = { ...FOG.normal };
  private readonly day = colours(SEA_PALETTES.normal);
  private readonly sunset = colours(SEA_PALETTES.boss);
  private readonly hemi = new HemisphereLight(this.day.hemi, "#2a6a80", 1.4);
  private readonly sun = new DirectionalLight(this.day.sun, 2.4);
  private shown = 0;

  constructor() {
    const { sun } = this;
    sun.position.set(-12, 25, 8);
    sun.castShadow = true;
    sun.shadow.mapSize.set(2048, 2048);
    sun.shadow.bias = -0.0008;
    const { camera } = sun.shadow;
    camera.left = -30;
    camera.right = 30;
    camera.bottom = -40;
    camera.top = 40;
    camera.far = 80;
    this.root.add(this.hemi, sun, sun.target);
  }

  /** Mixes the two lights: 0 is day, 1 the boss fight. */
  blend(amount: number): void {
    if (amount === this.shown) return;
    this.shown = amount;
    for (const part of Object.keys(this.colours) as Part[]) {
      this.colours[part].lerpColors(this.day[part], this.sunset[part], amount);
    }
    this.fog.near = lerp(FOG.normal.near, FOG.boss.near, amount);
    this.fog.far = lerp(FOG.normal.far, FOG.boss.far, amount);
    this.hemi.color.copy(this.colours.hemi);
    this.sun.color.copy(this.colours.sun);
  }

  dispose(): void {
    this.sun.dispose();
    this.hemi.dispose();
  }
}
