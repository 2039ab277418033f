// What a player does in each adventure level, in order.
import type { Vec3 } from "../../../src/engine/level/level-def";
import type { Adventure } from "./adventure";

export type Step =
  | { readonly go: Vec3 }
  /** Talks with the person of this name. */
  | { readonly talk: string }
  /** Sweeps the patch with this tag. */
  | { readonly sweep: string }
  | { readonly spray: Vec3 }
  /** Fights round a place. Some foes can't be reached, so the player may leave after some seconds. */
  | { readonly until: (level: Adventure) => boolean; readonly near: Vec3; readonly atMost?: number };

const has =
  (item: string, n = 1) =>
  (level: Adventure) =>
    level.rules.count(item) >= n;
const isQuiet = (x: number, z: number) => (level: Adventure) =>
  !level.foes.some(({ alive, at }) => alive && Math.hypot(at.x - x, at.z - z) < 12);

/** The queen stays hidden until all lanterns burn. */
const LANTERNS: readonly Step[] = [
  { go: [-17, 3, -5] },
  { go: [-22, 3, -13] },
  { go: [-28, 3, -7] },
  { go: [-22, 3, 0] },
];

export const ROUTES: Readonly<Record<string, readonly Step[]>> = {
  "lantern-garden": [
    { talk: "Toupeira" },
    { until: has("semente", 3), near: [0, 1, 3] },
    { talk: "Avelã" },
    { sweep: "lamp1" },
    { go: [-24, 1, 6] },
    { talk: "Tartaruga" },
    { sweep: "lamp2" },
    { go: [0, 2, -10] },
    { sweep: "lamp3" },
    { until: has("chave"), near: [-19, 2, -13] },
    { go: [-26, 2, -19] },
  ],
  "dark-mine": [
    { go: [0, 1, 5] },
    { go: [-24, 1, 4] },
    { go: [0, 1, -3] },
    { go: [0, 1, -12] },
    { until: isQuiet(7, -14), near: [2, 1, -12], atMost: 40 },
    { go: [7, 1, -18] },
    { go: [-18, 1, -15] },
    { until: isQuiet(-19, -15), near: [-18, 1, -14], atMost: 40 },
    { go: [-18, 1, -19] },
    { go: [-25, 1, -20] },
  ],
  "moth-tower": [
    { talk: "Coruja" },
    { go: [0, 1, 6] },
    { spray: [0, 1, 5] },
    { go: [0, 2, -3] },
    { go: [-8, 2, -8] },
    { go: [-18, 3, -8] },
  ],
  "moth-queen": [
    { go: [-18, 3, -8] },
    ...LANTERNS,
    { until: has("fase", 2), near: [-22, 3, -7] },
    ...LANTERNS,
    { until: has("fase", 4), near: [-22, 3, -7] },
    ...LANTERNS,
    { until: has("coroa"), near: [-22, 3, -7] },
    { go: [-29, 3, -14] },
  ],
};
