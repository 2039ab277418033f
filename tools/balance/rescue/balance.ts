// Each baby of the rescue levels can be fetched, and brought home.
import { readFileSync } from "node:fs";
import { findComponent, levelComponents } from "../../../src/engine/level/components";
import type { LevelDef } from "../../../src/engine/level/level-def";
import { addThing, noThings } from "../../../src/engine/modes/rescue/rules/level-things";
import { JumpMap } from "./jump-map";

const LEVELS = ["midnight-pantry", "roof-gardens"];

function readLevel(id: string): LevelDef {
  const file = new URL(`../../../games/playground/levels/${id}.json`, import.meta.url);
  return JSON.parse(readFileSync(file, "utf8")) as LevelDef;
}

export async function balance(): Promise<boolean> {
  const rows: Record<string, Record<string, string | boolean>> = {};
  let good = true;
  for (const id of LEVELS) {
    const def = readLevel(id);
    const things = noThings();
    for (const entity of def.entities) addThing(things, entity, () => 0.5);
    const [x, y] = def.start.pos;
    const start = { x, y: y - 0.5 };
    const map = new JumpMap(def, findComponent(levelComponents(def), "rescue")?.wrap === true, start);
    console.log(`${id}: ${map.places} places to stand`);
    for (const { colour, home } of things.babies) {
      const fetched = map.reaches(start, home);
      const broughtHome = things.door !== null && map.reaches(home, things.door);
      rows[`${id}, ${colour} at ${home.x}, ${home.y + 0.5}`] = { fetched, broughtHome };
      good &&= fetched && broughtHome;
    }
  }
  console.table(rows);
  return good;
}
