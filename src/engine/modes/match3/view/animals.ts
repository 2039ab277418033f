// The animals on the tiles: their pictures and colours, by name.
import { PictureSet } from "../../../assets/picture-set";

export const ANIMAL_PICTURES = new PictureSet(
  import.meta.glob("../assets/pictures/*.png", { eager: true, query: "?url", import: "default" }),
);

/** The most kinds of animals that a level can have. */
const MOST_KINDS = 7;

/** The colour of each animal. Sparks have it when a tile bursts, and a disc of it replaces a picture that isn't loaded
 * yet. */
const ANIMAL_COLORS: Readonly<Record<string, string>> = {
  frog: "#5cc94a",
  chick: "#ffd23f",
  pig: "#ff9ec7",
  hippo: "#5b8de6",
  parrot: "#e8403a",
  panda: "#f2f2f2",
  monkey: "#b0703c",
  rabbit: "#dcdcee",
  penguin: "#3a4a66",
  giraffe: "#f5c542",
  cow: "#ffffff",
  owl: "#a0704a",
  elephant: "#b8b8c8",
  bear: "#8a5a34",
  chicken: "#ffffff",
  duck: "#ffd84a",
  gorilla: "#555566",
  horse: "#9a6436",
  moose: "#8a5a34",
  narwhal: "#6fa0e0",
  rhino: "#c0c0cc",
  sloth: "#a0784e",
  snake: "#4fc06a",
  walrus: "#a06a4a",
  whale: "#4a90d8",
  zebra: "#eeeeee",
  crocodile: "#4fb05a",
  dog: "#c08850",
  buffalo: "#7a5030",
  goat: "#e8e0d0",
};

export function animalColor(name: string | undefined): string {
  return (name !== undefined && ANIMAL_COLORS[name]) || "#fff";
}

/** Gives the animals in play, by kind: first those that the level names, then others until there are enough. */
export function animalsInPlay(asked: string): string[] {
  const named = asked
    .split(",")
    .map((name) => name.trim())
    .filter((name) => ANIMAL_PICTURES.has(name));
  const others = ANIMAL_PICTURES.keys.filter((name) => !named.includes(name));
  return [...named, ...others.slice(0, Math.max(0, MOST_KINDS - named.length))];
}
