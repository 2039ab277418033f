// What the rules tell the outside: sights, sounds and messages. The game shows them, a headless run ignores them.
// Places are points of the ground plane, heights are above it unless said otherwise.
import type { RpgHero } from "./hero-record";
import type { RpgArea, RpgProjectile, Unit } from "./world";

export interface SoundOptions {
  volume?: number;
  pitch?: number;
}

/** Particles thrown from one place. Missing fields: no rise, no spread, half a second, size 3, no gravity, no drag. */
export interface Burst {
  count: number;
  colour: string;
  /** Speed upwards. */
  rise?: number;
  /** Speed to all sides. */
  spread?: number;
  life?: number;
  /** In the mode's pixels; with two numbers it shrinks from the first to the second. */
  size?: number | readonly [from: number, to: number];
  gravity?: number;
  drag?: number;
  /** Random distance from the place at which each particle starts. */
  around?: number;
}

export interface Stage {
  /** `fallback` is the synthesised sound for a clip that doesn't exist. */
  sound(key: string, fallback: string, options?: SoundOptions): void;
  /** The whirl's own sound, which lasts. */
  whirling(on: boolean): void;
  burst(x: number, height: number, z: number, burst: Burst): void;
  /** A ring on the ground. With `grow` it opens from its middle. */
  ring(x: number, z: number, radius: number, colour: string, seconds: number, grow?: boolean): void;
  /** A translucent disc on the ground that fades. */
  disc(x: number, z: number, radius: number, colour: string, seconds: number): void;
  /** The sector of a blow round the unit. */
  swing(unit: Unit, dirX: number, dirZ: number, range: number): void;
  /** Lightning between two points; heights count from the ground plane's zero, as figures' heads do. */
  bolt(x1: number, y1: number, z1: number, x2: number, y2: number, z2: number, colour: string): void;
  /** Ring, sparks and bang. Hurts nobody: the rules did that. */
  explosion(x: number, z: number, radius: number, colour: string): void;
  /** The rock that falls onto the place within these seconds, with its mark on the ground. */
  meteor(x: number, z: number, radius: number, seconds: number): void;
  /** A shot ended: its sparks. */
  shotEnded(shot: RpgProjectile): void;
  /** A raining area dropped its streaks. */
  rained(area: RpgArea): void;
  shake(amount: number): void;
  /** A number or word that rises. Its height counts from the ground plane's zero. */
  popup(x: number, y: number, z: number, text: string, colour: string, big?: boolean): void;

  toast(text: string, colour: string): void;
  banner(title: string, line: string, colour: string): void;
  /** The orb of the resource blinks: there was too little. */
  flashResource(): void;
  /** Progress of a kill quest. */
  questTick(questId: string): void;
  /** A boss speaks. */
  bossShout(boss: Unit): void;
  /** Something that windows or the HUD show has changed. Called often: they draw at most once a frame. */
  changed(): void;
  open(window: RpgWindow, about?: string): void;
  /** The player is reading: a window is open, or large words stand or wait to stand over the valley. */
  telling(): boolean;

  /** The hero was put somewhere else: camera and map follow at once. */
  teleported(): void;
  /** Blocks of a level group vanish, or stand there again. The walk grid is the rules' own business. */
  gate(group: string, open: boolean): void;
  /** Behind a short fade. */
  faded(action: () => void): void;
  goToLevel(level: string): void;

  /** Keeps the hero. Not called in training. */
  save(hero: RpgHero): void;
  achieve(id: string, value: number, mode: "add" | "max"): void;
  /** The story has come to its end, and the valley goes on. */
  accomplished(): void;
}

/** What the rules ask the interface to open. `about` is a character, for dialogs and shops. */
export type RpgWindow = "dialog" | "death" | "intro" | "ending" | "nightmare" | "waypoints" | "stash";
