// Reads level files that people wrote. It understands what is meant, leaves out what is wrong, and warns of it by
// name.
import { type Check, listOf, type Report } from "../core/checks";
import { isRecord } from "../core/plain-record";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "./component-types";
import { isComponentType } from "./components";
import { COLOR_CHANNELS } from "./constants";
import type { DecorDef, LevelDef, Scene3dDef, WeatherDef } from "./level-def";

type Fields = Record<string, unknown>;
/** Reads one value, and gives undefined if it can't. */
type Read = Check<unknown>;
type Readers = Readonly<Record<string, Read>>;

const text: Read = (value) => (typeof value === "string" ? value : undefined);

/** Reads a number, also one that is written as a text. False counts as 0 and true as 1. */
const number: Read = (value) => {
  const written = typeof value === "boolean" || (typeof value === "string" && value.trim() !== "");
  const read = written ? Number(value) : value;
  return Number.isFinite(read) ? read : undefined;
};

/** Reads true or false, also written as 1 or 0. */
const flag: Read = (value, ...rest) => {
  const read = number(value, ...rest);
  return read === 0 || read === 1 ? read === 1 : undefined;
};

const choice =
  (...choices: unknown[]): Read =>
  (value) =>
    choices.includes(value) ? value : undefined;

const channel = choice(...COLOR_CHANNELS);
const anything: Read = (value) => value ?? null;

const isMissing = (value: unknown) => value === undefined || value === null;

/** Reads a list. One wrong entry makes the whole list wrong. */
const every =
  (read: Read, length?: number): Read =>
  (value, ...rest) => {
    if (!Array.isArray(value) || value.length !== (length ?? value.length)) return undefined;
    const list = value.map((each) => read(each, ...rest));
    return list.includes(undefined) ? undefined : list;
  };

const place = every(number, 3);
const cell: Read = (value, ...rest) => {
  const read = place(value, ...rest) as number[] | undefined;
  return read?.every(Number.isInteger) ? read : undefined;
};

/** Reads a record. It is wrong if one of the needed fields is missing, or if any field that it has is wrong. */
function entry(needed: Readers, others: Readers = {}): Read {
  const readers = Object.entries({ ...needed, ...others });
  return (value, report, at) => {
    if (!isRecord(value)) return undefined;
    const record: Fields = { ...value };
    for (const [key, read] of readers) {
      if (key in others && isMissing(value[key])) continue;
      record[key] = read(value[key], report, `${at}.${key}`);
      if (record[key] === undefined) return undefined;
    }
    return record;
  };
}

/** Reads a record and leaves out its wrong fields. */
const settings =
  (readers: Readers): Read =>
  (value, report, at) =>
    isRecord(value) ? readFields(value, readers, report, `${at}.`) : undefined;

function readFields(record: Fields, readers: Readers, report: Report, at = ""): Fields {
  const kept: Fields = { ...record };
  for (const [key, read] of Object.entries(readers)) {
    if (record[key] === undefined) continue;
    kept[key] = read(record[key], report, at + key);
    if (kept[key] !== undefined) continue;
    if (record[key] !== null) report(at + key);
    delete kept[key];
  }
  return kept;
}

/** Reads a block. One that has no position at all is let through, since the world warns of it. */
const block: Read = (value, ...rest) =>
  entry({ type: text, at: cell })(value, ...rest) ??
  entry({ type: text }, { at: cell, from: cell, to: cell })(value, ...rest);

const component: Read = (value, report) => {
  if (!isRecord(value) || typeof value.type !== "string") return undefined;
  if (!isComponentType(value.type)) {
    report(`components: ${value.type}`);
    return value;
  }
  const { fields }: ComponentTypeInfo = COMPONENT_TYPES[value.type];
  const readers = Object.entries(fields).map(([key, field]) => [key, readLike(field.default)]);
  return readFields(value, Object.fromEntries(readers), report, `${value.type}.`);
};

function readLike(value: number | boolean | string): Read {
  if (typeof value === "number") return number;
  if (typeof value === "boolean") return (written, ...rest) => flag(written ?? false, ...rest);
  return (written) => text(typeof written === "number" ? String(written) : written, () => {}, "");
}

/** Reads an entity. Its tag may be written as a number. */
const entity: Read = (value, ...rest) => {
  const read = entry({ type: text, pos: place })(value, ...rest);
  return read && settings({ tag: readLike("") })(read, ...rest);
};

const weather = settings({
  type: text,
  intensity: number,
  lightning: flag,
} satisfies { [K in keyof WeatherDef]-?: Read });

const scenery = settings({
  terrain: settings({ size: number, height: number, scale: number, seed: number, walls: flag }),
  bounds: entry({ min: place, max: place }),
  props: listOf(entry({ type: text, pos: place })),
  flocks: listOf(
    entry({
      center: place,
      spawnBounds: place,
      size: number,
      minSpeed: number,
      maxSpeed: number,
      radius: number,
    }),
  ),
  bubbles: listOf(place),
  spawnPoints: listOf(place),
} satisfies { [K in keyof Scene3dDef]?: Read });

const PARTS: { readonly [K in Exclude<keyof LevelDef, "id" | "start">]-?: Read } = {
  name: text,
  blocks: listOf(block),
  entities: listOf(entity),
  components: listOf(component),
  doubleJump: number,
  killY: number,
  weather,
  decor: settings({
    auto: flag,
    seed: number,
    density: number,
    trees: flag,
    underside: flag,
  } satisfies { [K in keyof DecorDef]-?: Read }),
  biome: choice("grass", "snow", "ash"),
  scene3d: (value, ...rest) =>
    isRecord(value) && isRecord(value.terrain) ? scenery(value, ...rest) : undefined,
  music: text,
  requiredCrystals: listOf(channel),
  requiredStars: number,
  requiredItems: listOf(entry({ item: text, n: number })),
  startColors: listOf(channel),
  intro: text,
  cutscene: listOf(entry({ t: number })),
  next: text,
  cinematic: listOf(entry({ t: number, sky: every(text) })),
  opening: text,
  unlocks: listOf(entry({ needLevels: every(text), group: text })),
  reward: number,
  piece: channel,
  regions: listOf(entry({ from: place, to: place }, { weather })),
  rules: listOf(
    entry(
      { when: entry({ type: text }, { target: text, key: text, seconds: number }) },
      { if: every(entry({ var: text })), do: every(entry({ type: text })) },
    ),
  ),
  items: listOf(entry({ id: text }, { start: number })),
  buttons: listOf(entry({ id: text })),
  mouthSpots: listOf(anything),
  testRoute: listOf(text),
};

/** Lists that a file may leave out, and that are then empty. */
export const FILLED_IN = ["entities", "requiredCrystals"] as const satisfies readonly (keyof LevelDef)[];

/** Gives null if the file has no blocks or no start, since no level can be made of it. */
export function readLevel(file: unknown, id: string): LevelDef | null {
  const start = isRecord(file) && isRecord(file.start) ? file.start : {};
  const ignore = () => {};
  const pos = place(start.pos, ignore, "");
  if (!isRecord(file) || !Array.isArray(file.blocks) || !pos) {
    console.warn(`[level] ${id}: fase ignorada, faltam blocos ou início`);
    return null;
  }
  const report = (at: string) => console.warn(`[level] ${id}: sem efeito: ${at}`);
  const view = number(start.view, ignore, "");
  const level: Fields = readFields({ ...file }, PARTS, report);
  for (const list of FILLED_IN) level[list] ??= [];
  level.id = id;
  level.start = { pos, view: [0, 1, 2, 3].includes(view as number) ? view : 0 };
  return level as unknown as LevelDef;
}
