// Numbers and words that rise from a hit or a find, and fade.
import { GOLD } from "../rules/colours";
import type { Valley } from "../rules/valley-record";
import type { UiHost } from "./ui-host";
import { FONTS, type WorldPen } from "./world-pen";

const MOST = 60;
const SECONDS = 1;
/** How many world units a number rises in a second. */
const RISE = 0.9;
/** Numbers that appear this near to each other stand one above the other, this far apart, in world units. */
const BESIDE = 0.8;
const NUMBER_HEIGHT = 0.4;
/** Over somebody whose name shows, numbers begin this much higher. */
const NAME_HEIGHT = 0.9;

interface Rising {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly text: string;
  readonly colour: string;
  readonly big: boolean;
  /** Seconds since it appeared. */
  age: number;
}

function isBeside(thing: { readonly x: number; readonly z: number } | null, x: number, z: number): boolean {
  return thing !== null && Math.abs(thing.x - x) + Math.abs(thing.z - z) < BESIDE;
}

export class RisingNumbers {
  private readonly popups: Rising[] = [];

  constructor(
    private readonly v: Valley,
    private readonly hover: UiHost["hover"],
    private readonly pen: WorldPen,
  ) {}

  add(x: number, y: number, z: number, text: string, colour: string, big = false): void {
    const { popups, v } = this;
    if (!v.prefs.numbers && colour !== GOLD) return;
    const named = isBeside(this.hover.unit, x, z) || isBeside(v.bossNear, x, z);
    let height = named ? y + NAME_HEIGHT : y;
    for (const other of popups) {
      if (!isBeside(other, x, z)) continue;
      const now = other.y + RISE * other.age;
      if (Math.abs(now - height) < NUMBER_HEIGHT) height = now + NUMBER_HEIGHT;
    }
    popups.push({ x: x + (Math.random() - 0.5) * 0.4, y: height, z, text, colour, big, age: 0 });
    if (popups.length > MOST) popups.shift();
  }

  clear(): void {
    this.popups.length = 0;
  }

  draw(dt: number): void {
    const { popups, pen } = this;
    let kept = 0;
    for (const each of popups) {
      each.age += dt;
      if (each.age > SECONDS) continue;
      popups[kept++] = each;
      pen.context.globalAlpha = Math.min(1, 2 * (SECONDS - each.age));
      const font = each.big ? FONTS.bigNumber : FONTS.number;
      pen.atFree(each.x, each.y + RISE * each.age, each.z, pen.widthOf(each.text, font));
      pen.writeAtSpot(each.text, 0, each.colour, font);
    }
    popups.length = kept;
    pen.context.globalAlpha = 1;
  }
}
