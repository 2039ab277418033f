// What the windows need of the game beside the valley's state and its rules.
import type { ModeHost } from "../../../contracts/mode";
import type { ScreenPlace } from "../../../kit/screen-places";
import type { Hover } from "../pointer";
import type { RpgHero } from "../rules/hero-record";

type Services = Pick<
  ModeHost,
  "uiEl" | "cam" | "sfx" | "touch" | "device" | "input" | "keys" | "pause" | "toMenu"
>;

export interface UiDoor extends Services {
  /** What the pointer is on: the same record in every frame. */
  readonly hover: Readonly<Hover>;
  /** Puts the hero into the valley and opens the HUD. */
  startHero(hero: RpgHero): void;
  /** The figure of that class at the campfire steps forward. */
  highlightClass(id: string): void;
  /** In window pixels, from the window's corner. */
  screenOf(x: number, y: number, z: number, into: ScreenPlace): ScreenPlace;
}
