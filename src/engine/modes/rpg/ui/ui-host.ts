// What the interface needs besides the valley's record and its rules.
import type { ModeHost } from "../../../contracts/mode";
import type { ScreenPlace } from "../../../kit/screen-places";
import type { Hover } from "../picking";
import type { RpgHero } from "../rules/hero-record";

type Services = Pick<
  ModeHost,
  "uiEl" | "cam" | "sfx" | "touch" | "device" | "input" | "menuKeys" | "keys" | "pause" | "toMenu"
>;

export interface UiHost extends Services {
  /** What lies under the pointer. It is the same record in every frame. */
  readonly hover: Readonly<Hover>;
  /** Puts the hero into the valley and opens the HUD. */
  startHero(hero: RpgHero): void;
  /** Lets the figure of that class at the campfire stand out. */
  highlightClass(id: string): void;
  /** Gives where a point of the world appears, in window pixels. */
  screenOf(x: number, y: number, z: number, into: ScreenPlace): ScreenPlace;
}
