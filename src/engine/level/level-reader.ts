// Reads level files that people wrote: what is wrong is left out with a warning that names it, the rest plays.
import { COMPONENT_TYPES, type ComponentTypeInfo } from "./component-types";
import { type ComponentRecord, isComponentType } from "./components";
import { COLOR_CHANNELS, type ColorChannel } from "./constants";
import type { BlockEntry, EntityDef, LevelDef, Vec3 } from "./level-def";

type Check = (value: unknown) => boolean;
type Fields = Record<string, unknown>;

const isText: Check = (value) => typeof value === "string";
const isNumber: Check = (value) => Number.isFinite(value);
const isList: Check = Array.isArray;
const isTextList: Check = (value) => Array.isArray(value) && value.every(isText);
const isRecord = (value: unknown): value is Fields =>
  typeof value === "object" && value !== null && !Array.isArray(value);
const isPlace = (value: unknown): value is Vec3 =>
  Array.isArray(value) && value.length === 3 && value.every(isNumber);
const isCell: Check = (value) => isPlace(value) && value.every(Number.isInteger);
const isChannel = (value: unknown): value is ColorChannel => COLOR_CHANNELS.includes(value as ColorChannel);

type RequiredKey = "id" | "blocks" | "entities" | "start" | "requiredCrystals" | "components";

/** What the optional parts of a level must be. */
const CHECKS: Record<Exclude<keyof LevelDef, RequiredKey>, Check> = {
  name: isText,
  doubleJump: (value) => typeof value === "boolean" || isNumber(value),
  killY: isNumber,
  weather: isRecord,
  decor: isRecord,
  biome: (value) => value === "grass" || value === "snow" || value === "ash",
  scene3d: (value) => isRecord(value) && isRecord(value.terrain) && isRecord(value.bounds),
  music: isText,
  requiredStars: isNumber,
  requiredItems: isList,
  startColors: (value) => Array.isArray(value) && value.every(isChannel),
  intro: isText,
  cutscene: isList,
  next: isText,
  cinematic: isList,
  opening: isText,
  unlocks: isList,
  reward: isNumber,
  piece: isChannel,
  regions: (value) =>
    Array.isArray(value) &&
    value.every((region) => isRecord(region) && isPlace(region.from) && isPlace(region.to)),
  rules: isList,
  items: isList,
  buttons: isList,
  mouthSpots: isList,
  testRoute: isTextList,
};

const isBlock: Check = (value) =>
  isRecord(value) &&
  isText(value.type) &&
  (isCell(value.at) || (isCell(value.from) && (value.to === undefined || isCell(value.to))));

const isEntity: Check = (value) => isRecord(value) && isText(value.type) && isPlace(value.pos);

/** Null for a file that no level can be made of. */
export function readLevel(file: unknown, id: string): LevelDef | null {
  const warn = (place: string) => console.warn(`[level] ${id}: valor inválido em ${place}`);
  if (!isRecord(file) || !Array.isArray(file.blocks) || !isRecord(file.start) || !isPlace(file.start.pos)) {
    console.warn(`[level] ${id}: fase ignorada, faltam blocos ou início`);
    return null;
  }
  const kept = <T>(key: string, check: Check): T[] => {
    const list = file[key];
    if (!Array.isArray(list)) {
      warn(key);
      return [];
    }
    return list.filter((entry, i) => {
      const sound = check(entry);
      if (!sound) warn(`${key}[${i}]`);
      return sound;
    });
  };
  const level: LevelDef = {
    ...file,
    id,
    blocks: kept<BlockEntry>("blocks", isBlock),
    entities: kept<EntityDef>("entities", isEntity),
    start: {
      pos: file.start.pos,
      view: [0, 1, 2, 3].find((view) => view === (file.start as Fields).view) ?? 0,
    },
    requiredCrystals: kept<ColorChannel>("requiredCrystals", isChannel),
  };
  for (const [key, check] of Object.entries(CHECKS)) {
    if (file[key] === undefined || check(file[key])) continue;
    warn(key);
    delete (level as unknown as Fields)[key];
  }
  if (file.components !== undefined && file.components !== null) {
    level.components = kept<ComponentRecord>(
      "components",
      (entry) => isRecord(entry) && isText(entry.type),
    ).map((entry) => readComponent(entry, warn));
  }
  return level;
}

/** Fields of the wrong kind fall back to the defaults of the catalogue. */
function readComponent(entry: ComponentRecord, warn: (place: string) => void): ComponentRecord {
  if (!isComponentType(entry.type)) {
    warn(`components: ${entry.type}`);
    return entry;
  }
  const { fields }: ComponentTypeInfo = COMPONENT_TYPES[entry.type];
  const sound = Object.entries(entry).filter(([key, value]) => {
    const field = fields[key];
    if (!field || typeof value === typeof field.default) return true;
    warn(`${entry.type}.${key}`);
    return false;
  });
  return Object.fromEntries(sound) as ComponentRecord;
}
