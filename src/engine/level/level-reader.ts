// Reads level files that people wrote: what is wrong is left out with a warning that names it, the rest plays.
import { isRecord } from "../core/plain-record";
import { COMPONENT_TYPES, type ComponentTypeInfo } from "./component-types";
import { type ComponentRecord, isComponentType } from "./components";
import { COLOR_CHANNELS, type ColorChannel } from "./constants";
import type { LevelDef, Scene3dDef } from "./level-def";

type Check = (value: unknown) => boolean;
type Fields = Record<string, unknown>;

const isText = (value: unknown): value is string => typeof value === "string";
const isNumber: Check = (value) => Number.isFinite(value);
const isTextList: Check = (value) => Array.isArray(value) && value.every(isText);
const isPlace: Check = (value) => Array.isArray(value) && value.length === 3 && value.every(isNumber);
const isCell: Check = (value) => isPlace(value) && (value as number[]).every(Number.isInteger);
const isChannel: Check = (value) => COLOR_CHANNELS.includes(value as ColorChannel);
const isMissing: Check = (value) => value === undefined || value === null;

/** A record whose fields pass their checks. */
function has(checks: Record<string, Check>): Check {
  return (value) => isRecord(value) && Object.entries(checks).every(([key, check]) => check(value[key]));
}

/** A block without any position passes: the world tells of it. */
const isBlock: Check = (value) =>
  isRecord(value) &&
  isText(value.type) &&
  (isCell(value.at) ||
    [value.at, value.from, value.to].every((corner) => isMissing(corner) || isCell(corner)));

/** What the entries of a level's lists must be. */
const ENTRY_CHECKS = {
  blocks: isBlock,
  entities: has({ type: isText, pos: isPlace }),
  requiredCrystals: isChannel,
  components: has({ type: isText }),
  startColors: isChannel,
  requiredItems: has({ item: isText, n: isNumber }),
  cutscene: has({ t: isNumber }),
  cinematic: has({ t: isNumber, sky: isTextList }),
  unlocks: has({ needLevels: isTextList, group: isText }),
  regions: has({ from: isPlace, to: isPlace }),
  rules: has({ when: has({ type: isText }) }),
  items: has({ id: isText }),
  buttons: has({ id: isText }),
  mouthSpots: () => true,
  testRoute: isText,
} satisfies { [K in keyof LevelDef]?: Check };

/** The same for the lists of its scenery. */
const SCENERY_ENTRY_CHECKS = {
  props: has({ type: isText, pos: isPlace }),
  flocks: has({
    center: isPlace,
    spawnBounds: isPlace,
    size: isNumber,
    minSpeed: isNumber,
    maxSpeed: isNumber,
    radius: isNumber,
  }),
  bubbles: isPlace,
  spawnPoints: isPlace,
} satisfies { [K in keyof Scene3dDef]?: Check };

const isBox = has({ min: isPlace, max: isPlace });

const REQUIRED_LISTS = new Set(["blocks", "entities", "requiredCrystals"]);

/** What the other optional parts must be. */
const CHECKS: Record<Exclude<keyof LevelDef, keyof typeof ENTRY_CHECKS | "id" | "start">, Check> = {
  name: isText,
  doubleJump: (value) => Number.isFinite(Number(value)),
  killY: isNumber,
  weather: isRecord,
  decor: isRecord,
  biome: (value) => value === "grass" || value === "snow" || value === "ash",
  scene3d: has({ terrain: isRecord }),
  music: isText,
  requiredStars: isNumber,
  intro: isText,
  next: isText,
  opening: isText,
  reward: isNumber,
  piece: isChannel,
};

/** Null for a file that no level can be made of. */
export function readLevel(file: unknown, id: string): LevelDef | null {
  if (!isRecord(file) || !Array.isArray(file.blocks) || !isRecord(file.start) || !isPlace(file.start.pos)) {
    console.warn(`[level] ${id}: fase ignorada, faltam blocos ou início`);
    return null;
  }
  const warn = (place: string) => console.warn(`[level] ${id}: valor inválido em ${place}`);
  const { pos, view } = file.start;
  const level: Fields = {
    ...file,
    id,
    start: { pos, view: [0, 1, 2, 3].includes(view as number) ? view : 0 },
  };
  readLists(level, ENTRY_CHECKS, warn);
  for (const [key, check] of Object.entries(CHECKS)) {
    if (file[key] === undefined || check(file[key])) continue;
    if (file[key] !== null) warn(key);
    delete level[key];
  }
  const components = level.components as ComponentRecord[] | undefined;
  if (components) level.components = components.map((entry) => readComponent(entry, warn));
  if (level.scene3d) level.scene3d = readScenery(level.scene3d as Fields, warn);
  return level as unknown as LevelDef;
}

/** Leaves the sound entries in the lists that `checks` names. */
function readLists(record: Fields, checks: Record<string, Check>, warn: (place: string) => void): void {
  for (const [key, check] of Object.entries(checks)) {
    const list = readList(record[key], key, check, warn);
    if (list) record[key] = list;
    else delete record[key];
  }
}

/** The sound entries; an optional list that is none counts as absent. */
function readList(
  list: unknown,
  key: string,
  check: Check,
  warn: (place: string) => void,
): unknown[] | undefined {
  const required = REQUIRED_LISTS.has(key);
  if (!required && isMissing(list)) return undefined;
  if (!Array.isArray(list)) {
    warn(key);
    return required ? [] : undefined;
  }
  return list.filter((entry, i) => {
    const sound = check(entry);
    if (!sound) warn(`${key}[${i}]`);
    return sound;
  });
}

function readScenery(scenery: Fields, warn: (place: string) => void): Fields {
  const read = { ...scenery };
  const warnInside = (place: string) => warn(`scene3d.${place}`);
  readLists(read, SCENERY_ENTRY_CHECKS, warnInside);
  if (!isBox(read.bounds)) {
    if (!isMissing(read.bounds)) warnInside("bounds");
    delete read.bounds;
  }
  return read;
}

function readComponent(entry: ComponentRecord, warn: (place: string) => void): ComponentRecord {
  if (!isComponentType(entry.type)) {
    warn(`components: ${entry.type}`);
    return entry;
  }
  const { fields }: ComponentTypeInfo = COMPONENT_TYPES[entry.type];
  const read: ComponentRecord = { ...entry };
  for (const [key, field] of Object.entries(fields)) {
    if (!(key in entry)) continue;
    read[key] = asKindOf(field.default, entry[key]);
    if (read[key] !== undefined) continue;
    warn(`${entry.type}.${key}`);
    delete read[key];
  }
  return read;
}

/** A number written as a text counts, and the other way round; nothing else changes its kind. */
function asKindOf(like: unknown, value: unknown): unknown {
  if (typeof value === typeof like) return value;
  if (typeof like === "string" && isNumber(value)) return String(value);
  const number = isText(value) && value.trim() ? Number(value) : Number.NaN;
  return typeof like === "number" && Number.isFinite(number) ? number : undefined;
}
