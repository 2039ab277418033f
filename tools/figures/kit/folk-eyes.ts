// Eyes, which show what a figure feels: open, angry, hurt, or crossed out.
import type { Face, Side } from "./figure";
import type { Folk, FolkPlan } from "./folk";
import type { RampName } from "./ramps";

type EyeGrids = readonly [front: string, left: string, right: string];

const EYES = {
  dot: ["wk....wk\nkk....kk\nkk....kk", "wk\nkk\nkk", "wk\nkk\nkk"],
  cat: ["ek....ke\nek....ke\nek....ke", "ke\nke\nke", "ek\nek\nek"],
  bead: [".k....k.\n.k....k.", "k\nk", ".k\n.k"],
  ring: ["www..www\nwkw..wkw\nwww..www", "ww\nkw\nww", "ww\nwk\nww"],
  hollow: ["kk....kk\nke....ek\nkk....kk", "kk\nek\nkk", "kk\nke\nkk"],
} as const satisfies Readonly<Record<string, EyeGrids>>;

/** Eyes for heads of 16 pixels and more. */
const BIG_EYES = {
  cat: [
    ".eee....eee.\neekk....kkee\neekk....kkee\n.eek....kee.",
    ".eee\neekk\neekk\n.eek",
    "eee.\nkkee\nkkee\nkee.",
  ],
  skull: [
    ".kkk....kkk.\nkkkkk..kkkkk\nkkekk..kkekk\nkkkkk..kkkkk\n.kkk....kkk.\n.....kk.....",
    "kkkk\nkkek\nkkkk",
    "kkkk\nkekk\nkkkk",
  ],
  man: [
    "bbbb....bbbb\n.wkk....kkw.\n.wkk....kkw.\n..........\n.....nn.....\n.....nn.....",
    "bbb\nwkk\nwkk",
    "bbb\nkkw\nkkw",
  ],
  sack: ["kkkk....kkkk\nkeek....keek\nkeek....keek\nkkkk....kkkk", "kkkk\nkeek\nkkkk", "kkkk\nkeek\nkkkk"],
} as const satisfies Readonly<Record<string, EyeGrids>>;

const ANGRY: EyeGrids = ["k......k\nkk....kk\nkk....kk", ".k\nkk\nkk", "k.\nkk\nkk"];
const HURT: EyeGrids = ["kk......kk", "kk", "kk"];
const DEAD: EyeGrids = ["k.k....k.k\n.k......k.\nk.k....k.k", "k.k\n.k.\nk.k", "k.k\n.k.\nk.k"];
const BIG_DEAD: EyeGrids = [
  "k..k....k..k\n.kk......kk.\n.kk......kk.\nk..k....k..k",
  "k..k\n.kk.\n.kk.\nk..k",
  "k..k\n.kk.\n.kk.\nk..k",
];
const SIDES = ["front", "left", "right"] as const satisfies readonly Side[];

export type SmallEyes = keyof typeof EYES;
export type BigEyes = keyof typeof BIG_EYES;

export function addEyes(folk: Folk, kind: SmallEyes, plan: FolkPlan): void {
  const depth = folk.size.head[2] / 2;
  const y = (plan.snoutUp ?? 1) + (plan.eyesUp ?? 5);
  const legend = {
    k: plan.eye ?? "night0",
    w: plan.glint ?? "sea5",
    e: plan.iris ?? "gold2",
    b: "wood0",
    n: "skin0",
  } as const;
  const put = (
    grids: EyeGrids,
    xs: readonly [number, number, number],
    top: number,
    when: readonly Face[],
  ) => {
    for (const [i, side] of SIDES.entries())
      folk.mark("head", "head", side, xs[i], top, grids[i], legend, when);
  };
  if (plan.bigEyes) {
    const xs = [-6, depth - 5, 1 - depth] as const;
    put(BIG_EYES[plan.bigEyes], xs, y, ["open", "angry", "hurt"]);
    put(BIG_DEAD, xs, y, ["dead"]);
    return;
  }
  const xs = [-4, depth - 3, 1 - depth] as const;
  put(EYES[kind], xs, y, ["open"]);
  // From the front these eyes never change. From the side, they become narrower.
  if (kind === "ring" || kind === "hollow") {
    folk.mark("head", "head", "front", -4, y, EYES[kind][0], legend, ["angry", "hurt"]);
  }
  put(ANGRY, xs, y, ["angry"]);
  put(HURT, [-5, depth - 3, 1 - depth], y - 1, ["hurt"]);
  put(DEAD, [-5, depth - 4, 1 - depth], y, ["dead"]);
}

/** A frog's eyes are on top of its head, over a wide mouth. */
export function addTopEyes(folk: Folk, fur: RampName): void {
  const [width, height, depth] = folk.size.head;
  const legend = { k: "night0", w: "sea5", m: "grass0" } as const;
  for (const far of [-1, 1]) {
    const part = `eye${far}`;
    const x = far * (width / 2 - 3);
    folk.round("head", part, fur, [6, 5, 6], [x, height - 1, 0], [1], [0], { far });
    const outer = far < 0 ? "left" : "right";
    for (const [side, at] of [
      ["front", x - 2],
      [outer, far < 0 ? -1 : -3],
    ] as const) {
      folk.mark("head", part, side, at, height + 3, "wwww\nwkkw\nwkkw", legend, ["open"]);
      folk.mark("head", part, side, at, height + 2, "kkkk\nwkkw", legend, ["angry"]);
      folk.mark("head", part, side, at, height + 3, "k..k\n.kk.\nk..k", legend, ["hurt", "dead"]);
    }
  }
  const half = "m".repeat(Math.floor(depth / 2));
  folk.mark("head", "head", "front", 1 - width / 2, height / 2, "m".repeat(width - 2), legend);
  folk.mark("head", "head", "left", 0, height / 2, half, legend);
  folk.mark("head", "head", "right", -depth / 2, height / 2, half, legend);
}
