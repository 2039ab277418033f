// The mode's pictures, by their file names.
import { PictureSet } from "../../../assets/picture-set";
import { BUBBLE_COLOR_CODES } from "../rules/animals";
import type { BubbleAmmo } from "../rules/board";
import { BOMB, type Bubble, STONE } from "../rules/field";
import { worldOf } from "../rules/levels";

export const BUBBLE_PICTURES = new PictureSet(
  import.meta.glob<string>("../assets/pictures/*.png", { eager: true, query: "?inline", import: "default" }),
);

/** Gives the names of the six kinds' pictures. They are put together only once, since every frame needs them. */
const byColour = (name: string) => BUBBLE_COLOR_CODES.map((code) => `${name}_${code}`);
const BALLS = byColour("ball");
const PETS = byColour("pet");
const MONKEYS = byColour("monkey");
const RATS = byColour("rat");
const HEADS = byColour("head");

export const ballPicture = (colour: number) => BALLS[colour];
export const monkeyPicture = (colour: number) => MONKEYS[colour];
export const petPicture = (colour: number) => PETS[colour];
export const ratPicture = (colour: number) => RATS[colour];
export const headPicture = (colour: number) => HEADS[colour];

export function bubblePicture({ k, pet }: Bubble): string {
  if (k === STONE) return "stone";
  if (k === BOMB) return "bomb";
  return (pet ? PETS : BALLS)[k];
}

export function ammoPicture(ammo: BubbleAmmo): string {
  if (ammo.t === "c") return monkeyPicture(ammo.k);
  return ammo.t === "bomb" ? "monkey_bomb" : "monkey_rainbow";
}

/** Gives the picture of the boss at the end of a level's world. */
export function bossPicture(level: number): string {
  return worldOf(level) % 2 === 1 ? "boss_castor" : "boss_sapo";
}
