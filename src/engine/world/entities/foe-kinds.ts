// The monsters of the adventure play, and what they are drawn with while their sheets are missing.

export interface FoeSpec {
  /** Key of the sprite sheet. */
  sheet: string;
  height: number;
  hp: number;
  /** Units a second. */
  speed: number;
  /** How near the player must come to be chased. */
  chase: number;
  /** It hovers and ignores the floor. */
  fly: boolean;
}

export const FOE_KINDS = {
  slime: { sheet: "slime", height: 0.68, hp: 10, speed: 2.2, chase: 4, fly: false },
  zombie: { sheet: "zombie", height: 1.55, hp: 20, speed: 1.05, chase: 6, fly: false },
  skeleton: { sheet: "skeleton", height: 1.55, hp: 30, speed: 1.45, chase: 7, fly: false },
  bat: { sheet: "bat", height: 0.55, hp: 10, speed: 2.6, chase: 9, fly: true },
  firebat: { sheet: "firebat", height: 0.55, hp: 10, speed: 2.9, chase: 10, fly: true },
  eye: { sheet: "eye", height: 0.75, hp: 20, speed: 1.4, chase: 11, fly: true },
} as const satisfies Record<string, FoeSpec>;

export type FoeKind = keyof typeof FOE_KINDS;

/** Any other kind is a slime of another name. */
export function foeKind(kind: string | undefined): FoeKind {
  return kind !== undefined && Object.hasOwn(FOE_KINDS, kind) ? (kind as FoeKind) : "slime";
}

interface FlatFrames {
  idle: readonly string[];
  walk: readonly string[];
}

const frames = (enemy: string, ...numbers: number[]) => numbers.map((n) => `enemy_${enemy}_${n}`);
const WINGED: FlatFrames = { idle: frames("ghost", 0, 3), walk: frames("ghost", 0, 1, 2, 3) };

export const FOE_FLAT_FRAMES: Readonly<Record<FoeKind, FlatFrames>> = {
  slime: { idle: frames("slime", 4, 5), walk: frames("slime", 4, 5, 6, 7) },
  zombie: { idle: frames("blob", 0, 1), walk: frames("blob", 0, 1, 2, 3, 4, 5) },
  skeleton: { idle: frames("brute", 0, 1), walk: frames("brute", 0, 1, 2, 3, 4, 5) },
  bat: WINGED,
  firebat: WINGED,
  eye: { idle: frames("ghost", 2, 3), walk: frames("ghost", 0, 1, 2, 3) },
};

/** Hue of the flat frames; the others keep the colours of their pictures. */
export const FOE_HUES: Partial<Record<FoeKind, number>> = { firebat: 0.06 };
