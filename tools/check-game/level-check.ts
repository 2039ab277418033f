// What a level's parts mean to each other: the names that hold within it, and parts that need or hinder one another.
import { isRecord } from "../../src/engine/core/plain-record";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "../../src/engine/level/component-types";
import { isComponentType } from "../../src/engine/level/components";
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

/** Names that hold within one level only. */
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

/** Those that the level lists and the engine's own. Others may be counted, too: they are meant when several parts speak of
 * them and no listed one is called nearly so. */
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

/** What no type can say. */
export function checkLevel({ blocks, components }: Data, tell: Tell): void {
  for (const [i, { at, color, from, type }] of entriesOf(blocks)) {
    if (!at && !from) tell(`.blocks[${i}]`, "this block lacks its place: `at`, or `from` and `to`");
    if ((type === "color" || type === "gate") && !color) {
      tell(`.blocks[${i}]`, `a block of the type \`${type}\` lacks its \`color\``);
    }
  }
  const inRole = new Map<string, string>();
  for (const [i, { type }] of entriesOf(components)) {
    if (typeof type !== "string" || !isComponentType(type)) continue;
    const { slot }: ComponentTypeInfo = COMPONENT_TYPES[type];
    const role = slot ?? type;
    const first = inRole.get(role);
    if (first) tell(`.components[${i}]`, `${type} does nothing here, since ${first} stands before it`);
    else inRole.set(role, type);
  }
}
