// The shapes of all files of a game, as the engine's types and its catalogue of components have them.
import { join } from "node:path";
import { isRecord } from "../../src/engine/core/plain-record";
import type { ComponentField } from "../../src/engine/level/component-fields";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "../../src/engine/level/component-types";
import type { ComponentOf, ComponentType } from "../../src/engine/level/components";
import { VISUAL_CONFIG } from "../../src/engine/level/constants";
import { FILLED_IN } from "../../src/engine/level/level-reader";
import type { NamesByType } from "./game-names";
import { type Field, type KindsShape, type RecordShape, recordOf, type Shape, TypeShapes } from "./shapes";

const SOURCES = [
  "level/constants.ts",
  "level/level-def.ts",
  "level/names.ts",
  "level/rule-def.ts",
  "platform/config.ts",
  "host/flow/campaign.ts",
  "input/bindings.ts",
  "texts/text-table.ts",
  "ui/achievements.ts",
  "ui/screens-types.ts",
];

/** The components' texts that name something, each with the type of that name. "[]" stands after the type if the text can
 * hold several names, with commas between. */
const NAMING: { readonly [T in ComponentType]?: { readonly [K in keyof ComponentOf<T>]?: string } } = {
  chess: { ambience: "SoundKey" },
  cleaning: { sensitive: "PictureKey[]" },
  collect: { item: "ItemId" },
  flock: { model: "ModelKey" },
  match3: { layout: "BoardLayout", pieces: "AnimalKey[]" },
  rescue: { wallpaper: "PictureKey" },
  roundBlocks: { only: "PictureKey[]" },
  rpg: { ambience: "SoundKey" },
  sports: { ambience: "SoundKey" },
  thinBlocks: { onto: "PictureKey[]", skins: "PictureKey[]" },
  tutorial: { next: "LevelId" },
};

/** The tools that texts can name beside the bindable actions, as in "[@broom]". */
const TOOL_KEYS = ["broom", "water"];

function fieldShape(field: ComponentField, names: string | undefined): Shape {
  if (field.type === "number") return { is: "number", ...range(field) };
  if (field.type === "bool") return { is: "switch" };
  if (field.type === "select") return { is: "text", choices: field.options };
  const named = field.type === "color" ? "Colour" : names;
  if (!named) return { is: "text" };
  return named.endsWith("[]")
    ? { is: "text", names: named.slice(0, -2), isList: true }
    : { is: "text", names: named };
}

const range = ({ max, min }: { max?: number; min?: number }) => ({
  ...(min !== undefined && { min }),
  ...(max !== undefined && { max }),
});

function componentShape(type: string, { fields }: ComponentTypeInfo): RecordShape {
  const naming: Readonly<Record<string, string | undefined>> = NAMING[type as ComponentType] ?? {};
  const own = Object.entries(fields).map(([name, field]): [string, Field] => [
    name,
    { needed: false, shape: fieldShape(field, naming[name]) },
  ]);
  return { is: "record", fields: new Map([["type", { needed: true, shape: { is: "text" } }], ...own]) };
}

export interface GameShapes {
  readonly level: Shape;
  readonly config: Shape;
  readonly campaign: Shape;
  readonly screens: Shape;
  readonly texts: Shape;
  readonly look: Shape;
  readonly achievements: Shape;
  /** The names that the engine itself brings. */
  readonly names: NamesByType;
}

function componentKinds(scope: ComponentTypeInfo["scope"]): KindsShape {
  const types: [string, ComponentTypeInfo][] = Object.entries(COMPONENT_TYPES);
  const kinds = types.flatMap(([type, info]): [string, RecordShape][] =>
    info.scope === scope ? [[type, componentShape(type, info)]] : [],
  );
  return {
    is: "kinds",
    noun: scope === "level" ? "component" : "component for entities",
    kinds: new Map(kinds),
  };
}

/** Makes the shape of data that is built like this sample. Its texts must be colours. */
function like(sample: unknown): Shape {
  if (typeof sample === "string") return { is: "text", names: "Colour" };
  if (typeof sample === "number") return { is: "number" };
  if (Array.isArray(sample)) return { is: "list", of: like(sample[0]) };
  if (!isRecord(sample)) return { is: "switch" };
  const fields = Object.entries(sample).map(([name, each]): [string, Field] => [
    name,
    { needed: true, shape: like(each) },
  ]);
  return { is: "record", fields: new Map(fields) };
}

/** Makes the same shape, but these fields may be missing. */
function without(names: readonly string[], shape: Shape): RecordShape {
  const fields = [...recordOf(shape).fields].map(([name, field]): [string, Field] => [
    name,
    { ...field, needed: field.needed && !names.includes(name) },
  ]);
  return { is: "record", fields: new Map(fields) };
}

/** Makes the shape of a level's file. What the engine fills in when it reads the level may be missing there. */
function levelFile(shape: Shape): RecordShape {
  const level = without(["id", ...FILLED_IN], shape);
  const start = level.fields.get("start");
  const fields = new Map(level.fields);
  if (start) fields.set("start", { ...start, shape: without(["view"], start.shape) });
  return { is: "record", fields };
}

export function gameShapes(root: string): GameShapes {
  const ofLevels = componentKinds("level");
  const atmosphere = new Map(ofLevels.kinds.get("atmosphere")?.fields);
  atmosphere.delete("type");
  const known: Record<string, Shape> = {
    AtmosphereDef: { is: "record", fields: atmosphere },
    Side: { is: "number", min: 0, max: 3, whole: true },
  };
  const types = new TypeShapes(
    SOURCES.map((file) => join(root, "src/engine", file)),
    known,
  );
  known.ComponentDef = componentKinds("entity");
  known.EntityDef = types.kinds("EntityTypes", "entity", types.of("AnyEntity"));
  known.ComponentDef = ofLevels;
  const typed: RecordShape = {
    is: "record",
    fields: new Map([["type", { needed: true, shape: { is: "text" } }]]),
  };
  known.RuleAction = types.kinds("RuleActions", "action", typed);
  known.RuleEvent = types.kinds("RuleEvents", "event", typed);
  const choicesOf = (name: string) => {
    const shape = types.of(name);
    return new Set(shape.is === "text" ? shape.choices : []);
  };
  return {
    level: levelFile(types.of("LevelDef")),
    config: types.of("GameConfig"),
    campaign: types.of("Campaign"),
    screens: types.of("ScreensConfig"),
    texts: types.of("TextTable"),
    // A group that a game names replaces the engine's, so it must be whole.
    look: without(Object.keys(VISUAL_CONFIG), like(VISUAL_CONFIG)),
    achievements: { is: "list", of: types.of("Achievement") },
    names: {
      Action: new Set([...choicesOf("Action"), ...TOOL_KEYS]),
      ButtonAction: choicesOf("ButtonCommand"),
      ItemId: new Set(recordOf(types.of("EngineItems")).fields.keys()),
    },
  };
}
