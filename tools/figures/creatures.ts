// Figures of beetles, spiders, wasps and ghosts, which aren't built like the other animals.
import type { FigureAnim } from "../../src/engine/kit/figures/sheet-frames";
import type { Tone } from "../lib/palette";
import { Figure, type JointPose, type Row } from "./kit/figure";
import type { Pose, PoseMaker } from "./kit/pose";
import { dust } from "./kit/poses";
import type { RampName } from "./kit/ramps";
import { PLAIN, rows } from "./wardrobe/piece";

const FULL_TURN = Math.PI * 2;

interface CrawlerPlan {
  readonly shell: RampName;
  readonly body: RampName;
  /** Legs on each side. */
  readonly pairs: number;
  /** Height of the body on bent legs. Without it the legs are short and straight. */
  readonly high?: number;
  /** Height at which the creature flies. */
  readonly hover?: number;
  readonly horn?: RampName;
  readonly spots?: Tone;
  readonly stripes?: Tone;
  readonly wings?: true;
  readonly sting?: true;
  readonly shawl?: true;
  /** Size as a factor. Larger creatures have more eyes. */
  readonly scale?: number;
}

export function crawler(plan: CrawlerPlan): Figure {
  const { scale = 1, hover = 0 } = plan;
  const size = (length: number) => Math.round(length * scale);
  const height = (plan.high ?? 3) + hover;
  const figure = new Figure({ height: height + size(12), leg: height }, crawl(plan.pairs, hover > 0));
  figure.joint("body", "root", 0, height).joint("head", "body", 0, size(1), size(9));
  addShell(figure, plan, size);
  addHead(figure, plan, size);
  if (plan.sting) figure.box("body", "sting", "black", [2, 2, 5], [0, 3, -size(12)]);
  if (plan.shawl) {
    figure.round(
      "body",
      "shawl",
      "lilac",
      [size(19), size(5), size(12)],
      [0, size(6), size(2)],
      [3, 2, 1],
      [0],
    );
  }
  for (const far of [-1, 1]) {
    if (!plan.wings) break;
    const wing = `wing${far}`;
    figure.joint(wing, "body", far * 3, size(11), -1).box(wing, wing, "sky", [9, 2, 6], [far * 5, 0, -2]);
  }
  addLegs(figure, plan, height, size);
  return figure;
}

type Sizes = (length: number) => number;

function addShell(figure: Figure, plan: CrawlerPlan, size: Sizes): void {
  const { shell, spots, stripes } = plan;
  const body = [size(18), size(12), size(18)] as const;
  figure.round("body", "shell", shell, body, [0, 0, -size(2)], [4, 2, 1, 1].map(size), [2, 1]);
  if (stripes) {
    const rings = rows(size(12), "..kkk...kkk...kkk...kk");
    for (const side of ["left", "right"] as const) {
      figure.mark("body", "shell", side, -size(11), size(12), rings, { k: stripes });
    }
  } else {
    const seam = rows(size(10), "kk");
    for (const side of ["front", "back"] as const) {
      figure.mark("body", "shell", side, -1, size(12), seam, { k: "night0" });
    }
  }
  if (!spots) return;
  const grid = "ss....ss\nss....ss\n........\n...ss...\n...ss...";
  for (const side of ["left", "right", "back"] as const) {
    figure.mark("body", "shell", side, -size(6), size(10), grid, { s: spots });
  }
}

function addHead(figure: Figure, { body, horn, scale }: CrawlerPlan, size: Sizes): void {
  const legend = { w: "sea5", k: "night0", e: "heart1" } as const;
  const y = size(6);
  const eyes = scale
    ? "ww.ww.ww.ww\nwk.wk.kw.kw\n...........\n..e.....e..\n...e...e..."
    : "ww....ww\nwk....kw\nww....ww";
  figure
    .round("head", "head", body, [size(10), size(8), size(7)], [0, 0, 0], [2, 1], [1])
    .mark("head", "head", "front", -4, y, eyes, legend, ["open", "angry"])
    .mark("head", "head", "left", 0, y, "ww.\nwk.\nww.", legend, ["open", "angry"])
    .mark("head", "head", "right", -3, y, "ww.\nwk.\nww.", legend, ["open", "angry"])
    .mark("head", "head", "front", -4, y, "k.k..k.k\n.k....k.\nk.k..k.k", { k: "sea5" }, ["dead", "hurt"]);
  if (!horn) return;
  figure.box("head", "horn", horn, [2, 6, 2], [0, y, 3]).box("head", "horn", horn, [2, 2, 4], [0, y + 5, 4]);
}

function addLegs(figure: Figure, plan: CrawlerPlan, height: number, size: Sizes): void {
  const { body, pairs, high, hover } = plan;
  const apart = size(13 / Math.max(1, pairs - 1)) * 0.9;
  for (const far of [-1, 1]) {
    for (let pair = 0; pair < pairs; pair++) {
      const leg = `leg${far}${pair}`;
      figure.joint(leg, "body", far * size(8), 2, Math.round(size(6) - pair * apart));
      if (high) {
        const out = size(5);
        const knee = height > 5 ? 3 : 2;
        figure
          .box(leg, leg, body, [out + 2, 2, 2], [far * (out / 2), knee, 0], { far })
          .box(leg, leg, body, [2, height + 3, 2], [far * (out + 1), -height - 1, 0], { far });
      } else {
        const length = (hover ? 4 : height) + 1;
        figure.box(leg, leg, body, [3, length, 2], [far, -length, 0], { far });
      }
    }
  }
}

function crawl(pairs: number, flies: boolean): PoseMaker {
  return (anim, frame, look) => {
    if (anim === "death") return onItsBack(frame, pairs, look.height, dust(frame - 3, look));
    const cycle = (frame / (anim === "idle" ? 6 : 8)) * FULL_TURN;
    const float = flies ? Math.round(1.4 * Math.sin(cycle)) : 0;
    const flap = frame % 2 ? 0.7 : -0.2;
    const wings: Record<string, JointPose> = flies ? { "wing-1": { rz: -flap }, wing1: { rz: flap } } : {};
    const face = anim === "fight" ? "angry" : "open";
    return { joints: { ...wings, ...bodyOf(anim, frame, float, pairs, flies) }, face };
  };
}

function bodyOf(
  anim: FigureAnim,
  frame: number,
  float: number,
  pairs: number,
  flies: boolean,
): Record<string, JointPose> {
  if (anim === "idle") {
    const breath = flies ? 0 : [0, 0, -1, -1, -1, 0][frame];
    return { body: { y: float + breath }, head: { y: [0, 0, 0, 1, 1, 0][frame] } };
  }
  if (anim === "run") {
    return { ...steps(pairs, 2, frame / 8), body: { y: float + [0, 1, 0, 0, 0, 1, 0, 0][frame] } };
  }
  return {
    body: {
      z: [-2, -3, 0, 1, 0, 0][frame],
      y: [0, 1, 1, 0, 0, 0][frame],
      rx: [-0.15, -0.3, 0.12, 0.1, 0, 0][frame],
    },
    head: { z: [0, -1, 1, 1, 1, 0][frame] },
  };
}

/** Poses of the legs in a step. Neighbouring and opposite legs take turns. */
function steps(pairs: number, reach: number, share: number): Record<string, JointPose> {
  const legs: Record<string, JointPose> = {};
  for (const far of [-1, 1]) {
    for (let pair = 0; pair < pairs; pair++) {
      const turn = share * FULL_TURN + (pair % 2 ? Math.PI : 0) + (far > 0 ? Math.PI : 0);
      const lift = Math.max(0, Math.round(reach * 0.7 * Math.cos(turn)));
      legs[`leg${far}${pair}`] = { z: Math.round(reach * Math.sin(turn)), y: lift };
    }
  }
  return legs;
}

/** A creature that has fallen on its back, with its legs in the air. */
function onItsBack(frame: number, pairs: number, height: number, flecks: Pose["flecks"]): Pose {
  return {
    joints: frame > 3 && frame < 7 ? steps(pairs, 1, frame / 3) : {},
    turn: [0.2, 0.9, 1.9, ...Array<number>(6).fill(Math.PI)][frame],
    pivot: height / 2,
    rest: [2, 7, 6, 0, 0, 1, 0, 0, 0][frame],
    centre: 1,
    face: "dead",
    flecks,
  };
}

/** A ghost: a sheet with ears and a candle. */
export function ghost(): Figure {
  const figure = new Figure({ height: 26, leg: 5 }, haunt);
  const sheet: Row[] = [
    [3, 3, -4],
    [4, 4, -4],
    [13, 10],
    [14, 11],
    ...Array<Row>(11).fill([14, 12]),
    [13, 11],
    [12, 10],
    [10, 8],
    [7, 6],
  ];
  const legend = { k: "night1", m: "night2" } as const;
  figure
    .joint("body", "root", 0, 5)
    .stack("body", "sheet", "ghost", sheet)
    .box("body", "sheet", "ghost", [4, 2, 4], [2, 0, 0])
    .box("body", "sheet", "ghost", [2, 1, 3], [6, 1, 0]);
  for (const far of [-1, 1]) {
    figure.round("body", `ear${far}`, "ghost", [7, 7, 4], [far * 7, 16, -2], [2, 1], [2, 1], { far });
  }
  return figure
    .mark(
      "body",
      "sheet",
      "front",
      -4,
      14,
      "kk....kk\nkk....kk\nkk....kk\n........\n...mm...\n...mm...",
      legend,
    )
    .mark("body", "sheet", "left", 2, 14, "kk\nkk\nkk", legend)
    .mark("body", "sheet", "right", -4, 14, "kk\nkk\nkk", legend)
    .joint("armR", "body", 7, 8, 2)
    .box("armR", "armR", "ghost", [5, 4, 6], [1, -2, 2])
    .box("armR", "candle", "bone", [2, 5, 2], [2, 2, 4])
    .box("armR", "flame", "gold", [2, 3, 2], [2, 7, 4], PLAIN);
}

const haunt: PoseMaker = (anim, frame, look) => {
  if (anim === "death") {
    // A beaten ghost sinks into its own sheet.
    const share = Math.max(0.25, 1 - frame * 0.13);
    const y = [0, 2, 0, -2, -4, -5, -5, -5, -5][frame];
    return {
      joints: { body: { y, sy: share, sx: 1 + (1 - share) * 0.5 }, armR: { hide: frame > 2 } },
      flecks: dust(frame - 5, look),
    };
  }
  if (anim === "fight") {
    const z = [-2, -3, 2, 3, 2, 0][frame];
    return { joints: { body: { y: 1, z }, armR: { y: [2, 4, 0, -1, 0, 0][frame] } } };
  }
  const y = Math.round(1.6 * Math.sin((frame / (anim === "run" ? 8 : 6)) * FULL_TURN));
  return { joints: { body: { y, z: anim === "run" ? 1 : 0 }, armR: { y: frame % 2 } } };
};
