// Checks how a level's parts fit together: the names that hold within it, and parts that need or hinder one another.
import { isRecord } from "../../src/engine/core/plain-record";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "../../src/engine/level/component-types";
import {
  type ComponentDef,
  componentDefaults,
  isComponentType,
  isModeType,
  slotComponent,
} from "../../src/engine/level/components";
import type { LevelDef, Vec3 } from "../../src/engine/level/level-def";
import { regionAt } from "../../src/engine/level/regions";
import { textsOfLevel } from "../../src/engine/texts/shown-texts";
import { viewU } from "../../src/engine/world/views";
import { type Block, World } from "../../src/engine/world/world";
import type { NamesByType } from "./game-names";
import { nearest } from "./nearest";
import { ShapeCheck, type Tell } from "./shape-check";
import type { Shape } from "./shapes";

type Data = Readonly<Record<string, unknown>>;

type Numbered = readonly [place: number, entry: Data];

const entriesOf = (list: unknown): Numbered[] =>
  Array.isArray(list) ? list.flatMap((each, i): Numbered[] => (isRecord(each) ? [[i, each]] : [])) : [];

const textsOf = (list: unknown, field: string) =>
  entriesOf(list).flatMap(([, each]) => (typeof each[field] === "string" ? each[field] : []));

/** Collects the names that hold within this level only. */
export function levelNames({ blocks, buttons, entities }: Data, items: ReadonlySet<string>): NamesByType {
  const foes = entriesOf(entities).flatMap(([, each]) =>
    each.type === "foe" || each.type === "enemy" ? each : [],
  );
  const tags = textsOf(entities, "tag");
  return {
    ButtonId: new Set(textsOf(buttons, "id")),
    FoeName: new Set([...tags, ...textsOf(foes, "kind"), ...textsOf(foes, "type")]),
    GroupName: new Set(textsOf(blocks, "group")),
    ItemId: items,
    TagName: new Set(tags),
  };
}

/** Collects the items that the level lists, and the engine's own. An item that isn't listed counts, too, when several parts
 * of the level name it and it can't be a mistyped one. */
export function levelItems(level: Data, shape: Shape, own: Iterable<string>): ReadonlySet<string> {
  const listed = [...own, ...textsOf(level.items, "id")];
  const spoken = new Set<string>();
  const known = new Set(listed);
  const hear = (type: string, name: string) => {
    if (type !== "ItemId") return;
    if (spoken.has(name) && nearest(name, listed) === undefined) known.add(name);
    spoken.add(name);
  };
  new ShapeCheck({}, () => {}, hear).check(level, shape, "", "");
  return known;
}

/** Tells of every entry that has the same name as an earlier one. */
export function checkNames(list: unknown, noun: string, path: string, tell: Tell): void {
  const seen = new Set<unknown>();
  for (const [i, { id }] of entriesOf(list)) {
    if (id !== undefined && seen.has(id)) tell(`${path}[${i}].id`, `there are two ${noun}s \`${id}\``);
    seen.add(id);
  }
}

/** Tells what the portal asks for although the level hasn't got it. */
function checkPortal({ entities, requiredCrystals, requiredStars, startColors }: Data, tell: Tell): void {
  const all = entriesOf(entities).map(([, each]) => each);
  const stars = all.filter(({ type }) => type === "star").length;
  if (typeof requiredStars === "number" && requiredStars > stars) {
    tell(".requiredStars", "the portal asks for more stars than the level has");
  }
  const colors = all.flatMap(({ color, type }) => (type === "crystal" ? color : []));
  const own = new Set(Array.isArray(startColors) ? [...startColors, ...colors] : colors);
  if (!Array.isArray(requiredCrystals)) return;
  for (const [i, color] of requiredCrystals.entries()) {
    if (!own.has(color)) {
      tell(`.requiredCrystals[${i}]`, `the portal asks for the ${color} crystal, but the level has none`);
    }
  }
}

/** The controllers that need ground below the player. Those with `true` show the level from the side. */
const STANDING: Readonly<Record<string, boolean>> = { platformer: true, isoFree: false, grid: false };

/** The entities that may stick in the ground. */
const SUNK = ["deco", "model", "thing"];

/** Tells when the player would fall from the start or be stuck there, and which entities the ground hides. The level
 * must have no other mistakes. */
export function checkPlaces(level: LevelDef, tell: Tell): void {
  const { entities, scene3d, start } = level;
  // Files may write null for nothing.
  const components = level.components ?? [{ type: "platformer" }];
  const mover = components.find(({ type }) => type in STANDING);
  if (!mover || scene3d || components.some(({ type }) => isModeType(type))) return;
  const world = new World(level);
  // Gates and blocks of a group may open, and barriers hide nothing.
  const isGround = (block?: Block) =>
    block && world.isSolid(block) && !block.group && block.type !== "gate" && block.type !== "barrier";
  const hint = "what stands on a block at height 0 is at height 1";
  for (const [i, { pos, type }] of (entities ?? []).entries()) {
    const [x, y, z] = pos.map(Math.round) as Vec3;
    // A wall goes on above, and may well hold a door.
    if (SUNK.includes(type) || !isGround(world.get(x, y, z)) || isGround(world.get(x, y + 1, z))) continue;
    tell(`.entities[${i}].pos`, `this ${type} is inside the ground: ${hint}`);
  }
  const [x, y, z] = start.pos.map(Math.round) as Vec3;
  const view = start.view ?? 0;
  const isSide = STANDING[mover.type];
  const column = (at: number) => world.column(viewU(x, z, view), at, view);
  // Seen from above, the player gets out of a block.
  const cause = isGround(world.get(x, y, z))
    ? hint
    : "seen from the side, blocks before and behind him count, too";
  if (isSide && column(y).some(isGround)) tell(".start.pos", `the player is stuck in the ground: ${cause}`);
  const isFloor = (at: number) => (isSide ? column(at).length > 0 : world.get(x, at, z));
  for (let at = y; at >= world.bounds.min[1]; at--) if (isFloor(at)) return;
  tell(".start", "there is no ground below the start, so the player falls");
}

/** Tells which levers and rules do nothing because a game mode replaces the built-in play, to which they belong. */
function checkMode({ buttons, components, entities, rules }: Data, tell: Tell): void {
  const mode = textsOf(components, "type").find(isModeType);
  if (!mode) return;
  for (const [i, { type }] of entriesOf(entities)) {
    if (type === "lever") tell(`.entities[${i}]`, `this lever does nothing, since ${mode} knows no levers`);
  }
  // The level's buttons are there in some modes. A press starts a rule, and what that changes may start another.
  const pressed = entriesOf(buttons).length > 0 ? ["button", "change"] : [];
  for (const [i, { when }] of entriesOf(rules)) {
    if (isRecord(when) && pressed.includes(String(when.type))) continue;
    tell(`.rules[${i}]`, `this rule does nothing, since ${mode} knows no rules`);
  }
}

/** These modes show nothing without their file. The others say on the screen what they lack. */
const DESIGN: Readonly<Record<string, string>> = { comic: "design/book.json", rpg: "design/rpg.json" };

/** Tells which file a game mode misses. */
export function checkDesign({ components }: Data, hasFile: (name: string) => boolean, tell: Tell): void {
  for (const [i, { type }] of entriesOf(components)) {
    const file = DESIGN[String(type)];
    if (file && !hasFile(file)) tell(`.components[${i}]`, `${type} needs ${file}: copy the playground's`);
  }
}

/** What each look of the player is drawn from. Without a name here, `key` names it. */
const AVATARS: Readonly<Record<string, readonly [type: string, name?: string]>> = {
  sprite: ["PictureKey"],
  sheet: ["SheetKey"],
  lumo: ["PictureKey", "lumo_basic_idle"],
  fish: ["ModelKey", "fish"],
  thimba: ["SheetKey", "thimba"],
};

/** Tells of a figure of the player whose picture, sheet or model isn't there. */
function checkAvatar({ components }: Data, names: NamesByType, tell: Tell): void {
  for (const [i, { key, model = "sprite", type }] of entriesOf(components)) {
    const [drawnFrom, name = key] = AVATARS[String(model)] ?? [];
    if (type !== "avatar" || !drawnFrom || typeof name !== "string") continue;
    const shape: Shape = { is: "text", names: drawnFrom };
    const field = name === key ? "key" : "model";
    new ShapeCheck(names, tell).check(name, shape, `.components[${i}].${field}`, "avatar");
  }
}

/** Tells of texts that count an item which isn't there, as "{coin}" does. They would say 0 for ever. */
function checkCounts(level: Data, names: NamesByType, tell: Tell): void {
  for (const { path, text } of textsOfLevel(level)) {
    // Other parts of a level have marks of their own, such as "{fase}".
    if (!/^\.(entities|rules)/.test(path)) continue;
    for (const [, item] of text.matchAll(/\{([^{|}]+)/g)) {
      // The shop counts the names of its offers, as in "{n|Basket|Baskets}".
      if (item === "n" && /\.shop\[\d+\]\.name$/.test(path)) continue;
      new ShapeCheck(names, tell).check(item, { is: "text", names: "ItemId" }, path, "");
    }
  }
}

/** The ways to move with which the player can do what each tutorial asks for. */
const TAUGHT: Readonly<Record<string, readonly string[]>> = {
  swim: ["swim"],
  platformer: ["platformer", "isoFree"],
  grid: ["grid", "isoFree"],
};

/** Tells of a tutorial that the player can't do, since the level is played in another way. */
function checkTutorial({ components }: Data, tell: Tell): void {
  const all = entriesOf(components);
  const { type: mover } = slotComponent(all.map(([, each]) => each) as ComponentDef[], "controller");
  for (const [i, { style = componentDefaults("tutorial").style, type }] of all) {
    if (type !== "tutorial" || TAUGHT[String(style)]?.includes(mover) !== false) continue;
    const fitting = Object.keys(TAUGHT).find((each) => TAUGHT[each]?.includes(mover));
    const hint = fitting ? `; give it \`"style": "${fitting}"\`` : "";
    tell(`.components[${i}]`, `the tutorial \`${style}\` can't be done with ${mover}${hint}`);
  }
}

/** Tells what would keep the player from ever walking about in the square. The level must have no other mistakes. */
export function checkHub({ cutscene, regions, start }: LevelDef, tell: Tell): void {
  if (cutscene?.length) {
    const ways = "tell it as `cinematic`, or in a level that `opening` names";
    tell(".cutscene", `in the square, a story of this kind begins again whenever it ends: ${ways}`);
  }
  const at = regionAt(regions, ...start.pos);
  if (!regions?.[at]?.needLevels?.length) return;
  tell(
    `.regions[${at}].needLevels`,
    "the start lies in this region, which is closed until these levels are completed",
  );
}

/** Tells of fights for which the level has neither a weapon nor a tool. */
export function checkWeapon(level: LevelDef, tell: Tell): void {
  const place = level.components?.findIndex(({ type }) => type === "combat") ?? -1;
  if (place < 0 || /"(graveto|arma|vassoura|mochila|tiro)"/.test(JSON.stringify(level))) return;
  const weapon = '`{ "id": "graveto", "name": "Stick", "start": 1 }`';
  tell(`.components[${place}]`, `combat needs a weapon: put ${weapon} into the level's \`items\``);
}

/** Finds mistakes that the level's types allow. */
export function checkLevel(level: Data, names: NamesByType, tell: Tell): void {
  const { blocks, buttons, components, items, killY } = level;
  checkAvatar(level, names, tell);
  checkCounts(level, names, tell);
  checkTutorial(level, tell);
  checkNames(items, "item", ".items", tell);
  checkNames(buttons, "button", ".buttons", tell);
  checkPortal(level, tell);
  checkMode(level, tell);
  for (const [i, { at, color, from, type }] of entriesOf(blocks)) {
    if (!at && !from) tell(`.blocks[${i}]`, "this block lacks its place: `at`, or `from` and `to`");
    if ((type === "color" || type === "gate") && !color) {
      tell(`.blocks[${i}]`, `a block of the type \`${type}\` lacks its \`color\``);
    }
  }
  const inRole = new Map<string, string>();
  for (const [i, { type }] of entriesOf(components)) {
    if (typeof type !== "string" || !isComponentType(type)) continue;
    if (type === "plat3d" && typeof killY !== "number") {
      tell(`.components[${i}]`, "plat3d needs the level's `killY`: without it, who falls off falls for ever");
    }
    const { slot }: ComponentTypeInfo = COMPONENT_TYPES[type];
    const role = slot ?? type;
    const first = inRole.get(role);
    if (first) tell(`.components[${i}]`, `${type} does nothing here, since ${first} stands before it`);
    else inRole.set(role, type);
  }
}
