// The kinds of foes, and the pictures for those whose sprite sheet is missing. How they walk stands in
// play/foes/foe-moves.ts.
import type { EntityDef } from "../../level/level-def";

export interface FoeSpec {
  /** The key of the sprite sheet. */
  sheet: string;
  height: number;
  hp: number;
  /** World units a second. */
  speed: number;
  /** How near the player must be for the foe to come. */
  chase: number;
  /** True for a foe that flies and ignores the floor. */
  fly: boolean;
  /** True for a foe that charges at the player when it is near. */
  charges?: boolean;
}

const FOE_KINDS = {
  slime: { sheet: "slime", height: 0.68, hp: 10, speed: 2.2, chase: 4, fly: false },
  zombie: { sheet: "zombie", height: 1.55, hp: 20, speed: 1.05, chase: 6, fly: false, charges: true },
  skeleton: { sheet: "skeleton", height: 1.55, hp: 30, speed: 1.45, chase: 7, fly: false },
  bat: { sheet: "bat", height: 0.55, hp: 10, speed: 2.6, chase: 9, fly: true },
  firebat: { sheet: "firebat", height: 0.55, hp: 10, speed: 2.9, chase: 10, fly: true },
  eye: { sheet: "eye", height: 0.75, hp: 20, speed: 1.4, chase: 11, fly: true },
} as const satisfies Record<string, FoeSpec>;

export type FoeKind = keyof typeof FOE_KINDS;

/** Gives the kind of that name. Any other name is a slime. */
export function foeKind(kind: string | undefined): FoeKind {
  return kind !== undefined && Object.hasOwn(FOE_KINDS, kind) ? (kind as FoeKind) : "slime";
}

type ShotPattern = "ring" | "spiral" | "aimed" | "burst";

/** Shots a second. */
const FIRE_RATES: Readonly<Record<string, number>> = { spiral: 9, aimed: 0.8, burst: 0.5 };

/** What is known of one foe: what its level says, or else what is usual for its kind. */
export interface FoeTraits {
  readonly kind: string;
  readonly boss: boolean;
  readonly cfg: FoeSpec;
  readonly maxHp: number;
  readonly shot: ShotPattern | null;
  readonly fireRate: number;
  readonly shootRange: number;
  readonly speedMul: number;
}

export function foeTraits(def: EntityDef): FoeTraits {
  const boss = Boolean(def.boss);
  const row = FOE_KINDS[foeKind(def.kind)];
  const plainHeight = (def.sheet ? 1.1 : row.height) * (boss ? 2.6 : 1);
  const shot = (def.shoot as ShotPattern | undefined) ?? (boss ? "ring" : null);
  return {
    kind: def.kind ?? "slime",
    boss,
    cfg: {
      ...row,
      sheet: def.sheet ?? row.sheet,
      height: def.height ?? plainHeight,
      chase: boss ? Math.max(12, row.chase) : row.chase,
    },
    maxHp: def.hp ?? (boss ? 250 : row.hp),
    shot,
    fireRate: def.fireRate ?? FIRE_RATES[shot ?? ""] ?? 0.55,
    shootRange: def.shootRange ?? (boss ? 13 : 8),
    speedMul: def.speed ?? 1,
  };
}

interface FlatFrames {
  idle: readonly string[];
  walk: readonly string[];
  /** True for pictures that look to the left. */
  looksLeft?: boolean;
}

const frames = (enemy: string, ...numbers: number[]) => numbers.map((n) => `enemy_${enemy}_${n}`);
// Pictures that are missing here show a foe that rises, strikes or dies, or a ghost that looks to the left.
const WINGED: FlatFrames = { idle: frames("ghost", 0), walk: frames("ghost", 0, 1) };

export const FOE_FLAT_FRAMES: Readonly<Record<FoeKind, FlatFrames>> = {
  slime: { idle: frames("slime", 4, 5), walk: frames("slime", 4, 5) },
  zombie: { idle: frames("blob", 0, 1), walk: frames("blob", 0, 1, 2, 3) },
  skeleton: { idle: frames("brute", 0, 1), walk: frames("brute", 0, 1, 2, 3, 4, 5), looksLeft: true },
  bat: WINGED,
  firebat: WINGED,
  eye: WINGED,
};

/** The hue of the flat pictures. Kinds that aren't listed keep the colours of their pictures. */
export const FOE_HUES: Partial<Record<FoeKind, number>> = { firebat: 0.06 };
