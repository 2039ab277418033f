// The objects of a level besides its blocks, as plain records, and how they are made from the level's entities.
import type { EntityDef, Vec3 } from "../../../level/level-def";

interface Solid {
  readonly min: Vec3;
  readonly max: Vec3;
}

export interface Plat3dCrate extends Solid {
  readonly kind: "caixa";
  readonly cell: Readonly<Vec3>;
  /** How many coins are left in the crate, or 1 for a heart. */
  left: number;
  readonly life: boolean;
  /** Seconds left of the crate's hop. */
  bumpT: number;
}

/** A platform that moves from `origin` to `origin` + `delta` and back, and carries whoever stands on it. */
export interface Plat3dMover extends Solid {
  readonly kind: "plataforma";
  readonly pos: Vec3;
  readonly origin: Readonly<Vec3>;
  readonly delta: Readonly<Vec3>;
  readonly period: number;
  /** The platform's place before this step. */
  readonly prev: Vec3;
}

export type Plat3dBox = Plat3dCrate | Plat3dMover;

export interface Plat3dPickup {
  readonly pos: Readonly<Vec3>;
  taken: boolean;
}

export interface Plat3dCoin extends Plat3dPickup {
  /** Seconds since the coin jumped out of a crate. Such a coin is counted already. */
  pop?: number;
}

export interface Plat3dSpring {
  readonly pos: Readonly<Vec3>;
  squash: number;
}

export interface Plat3dCheck {
  readonly pos: Readonly<Vec3>;
  on: boolean;
}

export interface Plat3dSign {
  readonly pos: Readonly<Vec3>;
  readonly text: string;
}

export interface Plat3dFoe {
  readonly sheet: string;
  /** The place of the feet. */
  readonly pos: Vec3;
  readonly origin: Readonly<Vec3>;
  readonly axis: 0 | 2;
  readonly range: number;
  dir: 1 | -1;
  vy: number;
  yaw: number;
  /** Whether the cat is chasing the hero. */
  alert: boolean;
  /** Seconds for which the cat has seen the hero but couldn't get nearer. */
  stillT: number;
  /** Seconds since the cat was beaten; 0 while it lives. */
  dead: number;
}

export interface Plat3dObjects {
  readonly coins: Plat3dCoin[];
  readonly hearts: Plat3dPickup[];
  readonly cheeses: Plat3dPickup[];
  readonly crates: Plat3dCrate[];
  readonly movers: Plat3dMover[];
  readonly springs: Plat3dSpring[];
  readonly foes: Plat3dFoe[];
  readonly checks: Plat3dCheck[];
  readonly signs: Plat3dSign[];
  /** Crates and platforms, which are solid like blocks. */
  readonly boxes: Plat3dBox[];
  /** The places of the masts' feet. The last mast is the goal. */
  readonly flags: Readonly<Vec3>[];
}

type ObjectKind = Exclude<keyof Plat3dObjects, "boxes">;

/** The kinds of objects by the first word of a `thing`'s tag. */
const THINGS = new Map<string, ObjectKind>([
  ["moeda", "coins"],
  ["queijo", "cheeses"],
  ["caixa", "crates"],
  ["mola", "springs"],
  ["bandeira", "flags"],
  ["inimigo", "foes"],
  ["plataforma", "movers"],
]);
const TYPES = new Map<string, ObjectKind>([
  ["star", "cheeses"],
  ["portal", "flags"],
  ["checkpoint", "checks"],
  ["heart", "hearts"],
  ["sign", "signs"],
]);

const SLAB: Readonly<Vec3> = [1.5, 0.25, 1.5];
const BUMP_SECONDS = 0.2;
const POP_SECONDS = 0.55;

/** The kind of object that an entity becomes. Undefined for entities that stay as they are. */
export function objectKind({ type, tag }: EntityDef): ObjectKind | undefined {
  return type === "thing" ? THINGS.get(tag?.split(":")[0] ?? "") : TYPES.get(type);
}

export function buildObjects(entities: readonly EntityDef[]): Plat3dObjects {
  const objects: Plat3dObjects = {
    coins: [],
    hearts: [],
    cheeses: [],
    crates: [],
    movers: [],
    springs: [],
    foes: [],
    checks: [],
    signs: [],
    boxes: [],
    flags: [],
  };
  for (const entity of entities) {
    const kind = objectKind(entity);
    if (kind) ADD[kind](objects, entity.pos, entity.tag?.split(":").slice(1) ?? [], entity.text ?? "");
  }
  return objects;
}

type Add = (objects: Plat3dObjects, pos: Readonly<Vec3>, words: readonly string[], text: string) => void;

const ADD: Readonly<Record<ObjectKind, Add>> = {
  coins: ({ coins }, pos) => coins.push({ pos, taken: false }),
  hearts: ({ hearts }, pos) => hearts.push({ pos, taken: false }),
  cheeses: ({ cheeses }, pos) => cheeses.push({ pos, taken: false }),
  crates: (objects, cell, [content = ""]) => {
    const [x, y, z] = cell;
    const crate: Plat3dCrate = {
      kind: "caixa",
      cell,
      left: Math.max(1, Math.floor(numberOr(1, content))),
      life: content === "vida",
      bumpT: 0,
      min: [x - 0.5, y - 0.5, z - 0.5],
      max: [x + 0.5, y + 0.5, z + 0.5],
    };
    objects.crates.push(crate);
    objects.boxes.push(crate);
  },
  movers: (objects, origin, [way = "4,0,0", period = ""]) => {
    const [dx = 0, dy = 0, dz = 0] = (way || "4,0,0").split(",").map((part) => numberOr(0, part));
    const mover: Plat3dMover = {
      kind: "plataforma",
      pos: [...origin],
      origin,
      delta: [dx, dy, dz],
      period: numberOr(4, period),
      prev: [...origin],
      min: [0, 0, 0],
      max: [0, 0, 0],
    };
    setMoverBox(mover);
    objects.movers.push(mover);
    objects.boxes.push(mover);
  },
  springs: ({ springs }, pos) => springs.push({ pos, squash: 0 }),
  flags: ({ flags }, pos) => flags.push(pos),
  checks: ({ checks }, pos) => checks.push({ pos, on: false }),
  signs: ({ signs }, pos, _words, text) => signs.push({ pos, text }),
  foes: ({ foes }, [x, y, z], [sheet, range = "", axis]) => {
    foes.push({
      sheet: sheet || "gato_vira_lata",
      pos: [x, y - 0.5, z],
      origin: [x, y - 0.5, z],
      axis: axis === "z" ? 2 : 0,
      range: Math.abs(numberOr(3, range)),
      dir: 1,
      vy: 0,
      yaw: 0,
      alert: false,
      stillT: 0,
      dead: 0,
    });
  },
};

/** The number in a word. Zero and other texts give `fallback`. */
function numberOr(fallback: number, word: string): number {
  const value = Number(word);
  return Number.isFinite(value) && value !== 0 ? value : fallback;
}

function setMoverBox({ pos, min, max }: Plat3dMover): void {
  for (let axis = 0; axis < 3; axis++) {
    min[axis] = pos[axis] - SLAB[axis];
    max[axis] = pos[axis] + SLAB[axis];
  }
}

export function updateMovers(movers: readonly Plat3dMover[], time: number): void {
  for (const mover of movers) {
    const { delta, origin, period, pos, prev } = mover;
    const share = 0.5 - 0.5 * Math.cos((2 * Math.PI * time) / period);
    for (let axis = 0; axis < 3; axis++) {
      prev[axis] = pos[axis];
      pos[axis] = origin[axis] + delta[axis] * share;
    }
    setMoverBox(mover);
  }
}

export function startBump(crate: Plat3dCrate): void {
  crate.bumpT = BUMP_SECONDS;
}

/** How far a crate is lifted by its hop after it was hit. */
export function bumpHeight({ bumpT }: Plat3dCrate): number {
  return 0.25 * Math.sin((bumpT / BUMP_SECONDS) * Math.PI);
}

/** Moves what goes on by itself once it was touched. */
export function ageObjects({ coins, crates, springs }: Plat3dObjects, dt: number): void {
  for (const crate of crates) crate.bumpT = Math.max(0, crate.bumpT - dt);
  for (const spring of springs) spring.squash = Math.max(0, spring.squash - 4 * dt);
  for (const coin of coins) {
    if (coin.taken || coin.pop === undefined) continue;
    coin.pop += dt;
    coin.taken = coin.pop > POP_SECONDS;
  }
}
