// The things that tags add to a level: "filhote:cinza", "gato:gato_preto", "croco:4", "item:vaso", "toca".
import type { Rng } from "../../../core/random";
import type { EntityDef } from "../../../level/level-def";
import { makeBody } from "./body";
import {
  type LevelThings,
  type RescueBaby,
  type RescueFoe,
  type RescueItem,
  randomSide,
  type Spot,
} from "./state";

const CROC_RANGE = 3;
/** Seconds before foes appear, so that the player can look round first. */
const FIRST_SPAWN = 2;

export function noThings(): LevelThings {
  return { babies: [], foes: [], items: [], door: null };
}

/** Adds the thing that an entity stands for. False for an entity of another kind. */
export function addThing(things: LevelThings, { pos, tag = "", type }: EntityDef, random: Rng): boolean {
  const home: Spot = { x: pos[0], y: pos[1] - 0.5 };
  const [name, argument = ""] = type === "thing" ? tag.split(":") : [];
  if (type === "portal" || name === "toca") things.door = home;
  else if (name === "filhote") things.babies.push(makeBaby(home, argument || "bege", random));
  else if (name === "gato") things.foes.push(makeCat(home, argument || "gato_vira_lata", random));
  else if (name === "croco") things.foes.push(makeCroc(home, Number(argument), random));
  else if (name === "item") things.items.push(makeItem(home, argument === "vaso" ? "vaso" : "xicara"));
  else return false;
  return true;
}

function makeBaby(home: Spot, colour: string, random: Rng): RescueBaby {
  return {
    body: makeBody(home.x, home.y, 0.2, 0.35),
    home,
    colour,
    state: "wait",
    face: randomSide(random),
    t: 2 * random(),
    cool: 0,
    delay: 0,
    from: home,
    hop: 0,
  };
}

function makeFoe(home: Spot, random: Rng) {
  return {
    home,
    state: "walk",
    dir: randomSide(random),
    t: 0,
    cd: 1 + random(),
    jumpCd: 1,
    anim: 3 * random(),
    spawn: FIRST_SPAWN,
  } as const;
}

function makeCat(home: Spot, sheet: string, random: Rng): RescueFoe {
  return { ...makeFoe(home, random), kind: "cat", sheet, range: 0, body: makeBody(home.x, home.y, 0.3, 0.8) };
}

function makeCroc(home: Spot, range: number, random: Rng): RescueFoe {
  return {
    ...makeFoe(home, random),
    kind: "croc",
    sheet: "",
    range: range > 0 ? range : CROC_RANGE,
    body: makeBody(home.x, home.y, 0.5, 0.5),
  };
}

function makeItem(home: Spot, kind: RescueItem["kind"]): RescueItem {
  return {
    body: makeBody(home.x, home.y, 0.22, 0.4),
    home,
    kind,
    state: "idle",
    t: 0,
    bounces: 0,
    hit: new Set(),
  };
}
