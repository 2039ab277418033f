// What a level's tagged things mean for a match: where the teams start, what they fight for, and what breaks.
import type { EntityDef, Vec3 } from "../../../level/level-def";

export type Side = "atk" | "def";

/** A rectangle in whole cells. Both corners belong to it. */
export interface ArenaRect {
  readonly x0: number;
  readonly z0: number;
  readonly x1: number;
  readonly z1: number;
}

export interface ArenaSite extends ArenaRect {
  readonly name: string;
  readonly center: Vec3;
}

export interface Breakable {
  readonly kind: "caixa" | "vidro" | "porta";
  readonly cell: readonly [x: number, z: number];
  readonly min: Vec3;
  readonly max: Vec3;
  readonly maxHp: number;
  hp: number;
  broken: boolean;
}

export interface ArenaThings {
  readonly spawns: Readonly<Record<Side, Vec3[]>>;
  readonly zones: Record<Side, ArenaRect | null>;
  readonly sites: ArenaSite[];
  readonly breakables: Breakable[];
}

/** Height at which agents stand. */
export const FLOOR_Y = 0.5;
/** Health of breakable things for each block of their height. */
const BREAKABLE_HP = { caixa: 70, vidro: 1, porta: 140 } as const;
const SITE_REACH = 4;

/** Reads a rectangle from two corners in any order. Null for any other text. */
export function parseRect(text: string | undefined): ArenaRect | null {
  const numbers = text?.split(",").map(Number) ?? [];
  if (numbers.length < 4 || !numbers.slice(0, 4).every(Number.isFinite)) return null;
  const [a, b, c, d] = numbers;
  return { x0: Math.min(a, c), z0: Math.min(b, d), x1: Math.max(a, c), z1: Math.max(b, d) };
}

export function holds({ x0, x1, z0, z1 }: ArenaRect, x: number, z: number): boolean {
  return x >= x0 - 0.5 && x <= x1 + 0.5 && z >= z0 - 0.5 && z <= z1 + 0.5;
}

/** Whether this thing only marks a part of the arena. */
export function isArenaMark({ tag = "", type }: EntityDef): boolean {
  return type === "thing" && /^(spawn|zona|site|quebra)(:|$)/.test(tag);
}

export function readThings(entities: readonly EntityDef[]): ArenaThings {
  const things: ArenaThings = {
    spawns: { atk: [], def: [] },
    zones: { atk: null, def: null },
    sites: [],
    breakables: [],
  };
  for (const { pos, tag, type } of entities) {
    if (type !== "thing" || !tag) continue;
    const [name, first, second] = tag.split(":");
    const side: Side = first === "def" ? "def" : "atk";
    if (name === "spawn") things.spawns[side].push([pos[0], FLOOR_Y, pos[2]]);
    else if (name === "zona") things.zones[side] = parseRect(second);
    else if (name === "site") things.sites.push(makeSite(first || "A", parseRect(second) ?? around(pos)));
    else if (name === "quebra") things.breakables.push(makeBreakable(first || "caixa", second, pos));
  }
  things.sites.sort((a, b) => a.name.localeCompare(b.name));
  return things;
}

function around([x, , z]: Vec3): ArenaRect {
  return { x0: x - SITE_REACH, z0: z - SITE_REACH, x1: x + SITE_REACH, z1: z + SITE_REACH };
}

function makeSite(name: string, rect: ArenaRect): ArenaSite {
  return { ...rect, name, center: [(rect.x0 + rect.x1) / 2, FLOOR_Y, (rect.z0 + rect.z1) / 2] };
}

/** An unknown kind becomes a crate that breaks at the first hit. */
function makeBreakable(kind: string, tall: string | undefined, pos: Vec3): Breakable {
  const [x, z] = [Math.round(pos[0]), Math.round(pos[2])];
  const height = Math.max(1, Number(tall) || 1);
  const known = Object.hasOwn(BREAKABLE_HP, kind) ? (kind as Breakable["kind"]) : null;
  const maxHp = known ? BREAKABLE_HP[known] * height : 0;
  return {
    kind: known ?? "caixa",
    cell: [x, z],
    min: [x - 0.5, FLOOR_Y, z - 0.5],
    max: [x + 0.5, FLOOR_Y + height, z + 0.5],
    maxHp,
    hp: maxHp,
    broken: false,
  };
}
