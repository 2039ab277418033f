// What the rules ask to show: sights, sounds and messages. The game shows them, and a run without a page ignores
// them. Heights count from the ground unless a comment says otherwise.
import type { RpgHero } from "./hero-record";
import type { RpgArea, RpgProjectile, RpgUnit } from "./world";

export interface SoundOptions {
  volume?: number;
  pitch?: number;
}

/** Particles thrown from one place. Without the optional fields they neither rise nor spread, live for half a second,
 * have size 3, and feel no gravity or drag. */
export interface Burst {
  count: number;
  colour: string;
  /** The speed upwards. */
  rise?: number;
  /** The speed to all sides. */
  spread?: number;
  life?: number;
  /** The size in the mode's pixels. With two numbers it shrinks from the first to the second. */
  size?: number | readonly [from: number, to: number];
  gravity?: number;
  drag?: number;
  /** The random distance from the place at which each particle starts. */
  around?: number;
}

/** The width of the rings on the ground. */
export const RING_WIDTH = 0.15;

export interface Stage {
  /** `fallback` is the synthesised sound for a key that has no clip. */
  sound(key: string, fallback: string, options?: SoundOptions): void;
  /** Starts or ends the sound of a whirl. */
  whirling(on: boolean): void;
  burst(x: number, height: number, z: number, burst: Burst): void;
  /** Shows a ring on the ground. With `grow` it opens from its middle. */
  ring(x: number, z: number, radius: number, colour: string, seconds: number, grow?: boolean): void;
  /** Shows a translucent disc on the ground that fades. */
  disc(x: number, z: number, radius: number, colour: string, seconds: number): void;
  /** Shows the sector round a unit that its blow covers. */
  swing(unit: RpgUnit, dirX: number, dirZ: number, range: number): void;
  /** Shows lightning between two points. Its heights are world coordinates. */
  bolt(x1: number, y1: number, z1: number, x2: number, y2: number, z2: number, colour: string): void;
  /** Shows a ring and sparks, with a bang. The rules deal the damage themselves. */
  explosion(x: number, z: number, radius: number, colour: string): void;
  /** Shows a rock that hits the place after this many seconds, and its mark on the ground. */
  meteor(x: number, z: number, radius: number, seconds: number): void;
  /** Shows the sparks of a shot that has ended. */
  shotEnded(shot: RpgProjectile): void;
  /** Shows arrows that fall onto a raining area. */
  rained(area: RpgArea): void;
  shake(amount: number): void;
  /** Shows a number or word that rises. Its height is a world coordinate. */
  popup(x: number, y: number, z: number, text: string, colour: string, big?: boolean): void;

  toast(text: string, colour: string): void;
  banner(title: string, line: string, colour: string): void;
  /** Lets the orb of the resource blink, because there was too little of it. */
  flashResource(): void;
  /** Shows the progress of a kill quest. */
  questTick(questId: string): void;
  /** Lets a boss speak. */
  bossShout(boss: RpgUnit): void;
  /** Tells that something has changed which windows or the HUD show. It is called often, so they draw at most once a
   * frame. */
  changed(): void;
  open(window: RpgWindow, about?: string): void;
  /** Answers whether the player is reading: a window is open, or a banner shows or waits to show. */
  isReading(): boolean;

  /** Tells that the hero was put somewhere else, so that camera and map follow at once. */
  teleported(): void;
  /** Hides the blocks of a gate, or shows them again. The rules update the walk grid themselves. */
  gate(group: string, open: boolean): void;
  /** Runs an action behind a short fade. */
  fade(action: () => void): void;
  goToLevel(level: string): void;

  /** Saves the hero. It isn't called in training. */
  save(hero: RpgHero): void;
  achieve(id: string, value: number, mode: "add" | "max"): void;
  /** Tells that the hero has completed the story. The valley goes on. */
  storyCompleted(): void;
}

/** The windows that the rules can open. "nightmare" offers the next difficulty. For a dialog, `about` is the id of the
 * character. */
export type RpgWindow = "dialog" | "death" | "intro" | "ending" | "nightmare" | "waypoints" | "stash";
