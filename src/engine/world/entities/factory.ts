// Builds the entities of a level. A new type needs a line in the table below, and one in `EntityTypes` that lists its
// fields.
import type { EntityDef, EntityTypes } from "../../level/level-def";
import { Door } from "./door";
import { Enemy } from "./enemy";
import type { Entity } from "./entity";
import { Checkpoint, Dirt, Lever, Sign } from "./fixtures";
import { Foe } from "./foe";
import { Lanternfish } from "./lanternfish";
import { LightOrb } from "./light-orb";
import { Npc } from "./npc";
import { Crystal, GoalBook, HeartPickup, ManaGem, Star } from "./pickups";
import { Portal } from "./portal";
import { Decoration, MapNode, ModelProp, Thing } from "./props";
import { Well } from "./well";

interface EntityOptions {
  /** The level's type of weather, which changes the colours of enemies. */
  weather?: string;
}

type EntityBuilder = (def: EntityDef, options: EntityOptions) => Entity;

const BUILDERS: Readonly<Record<keyof EntityTypes, EntityBuilder>> = {
  enemy: (def, options) => new Enemy(def, options.weather),
  foe: (def) => new Foe(def),
  crystal: (def) => new Crystal(def),
  heart: (def) => new HeartPickup(def),
  star: (def) => new Star(def),
  mana: (def) => new ManaGem(def),
  book: (def) => new GoalBook(def),
  checkpoint: (def) => new Checkpoint(def),
  lever: (def) => new Lever(def),
  sign: (def) => new Sign(def),
  dirt: (def) => new Dirt(def),
  thing: (def) => new Thing(def),
  model: (def) => new ModelProp(def),
  deco: (def) => new Decoration(def),
  node: (def) => new MapNode(def),
  portal: (def) => new Portal(def),
  door: (def) => new Door(def),
  well: (def) => new Well(def),
  npc: (def) => new Npc(def),
  light: (def) => new LightOrb(def),
  lanternfish: (def) => new Lanternfish(def),
};

/** Gives undefined for an unknown type and for an entity that can't be built. */
export function createEntity(def: EntityDef, options: EntityOptions = {}): Entity | undefined {
  const build = Object.hasOwn(BUILDERS, def.type) && BUILDERS[def.type as keyof EntityTypes];
  if (!build) {
    console.warn("[entidades] tipo desconhecido:", def.type);
    return undefined;
  }
  try {
    return build(def, options);
  } catch (error) {
    // One broken entity must not stop the whole level.
    console.warn("[entidades] ignorada:", def, error);
    return undefined;
  }
}

/** Builds the entities in their order, without those that can't be built. */
export function createEntities(defs: readonly EntityDef[], options: EntityOptions = {}): Entity[] {
  return defs.flatMap((def) => createEntity(def, options) ?? []);
}
