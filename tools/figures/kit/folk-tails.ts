// Tails. Big ones can also be seen beside the body from the front.
import type { Row } from "./figure";
import type { Folk, FolkPlan } from "./folk";
import type { RampName } from "./ramps";

type AddTail = (folk: Folk, fur: RampName, plan: FolkPlan) => void;

const TAILS = {
  thin: (folk, _fur, { paw = "rose" }) => {
    folk.box("tail", "tail", paw, [2, 2, 4], [0, 0, -2]);
    folk.box("tail", "tail", paw, [2, 4, 2], [0, 1, -5]);
  },
  cat: (folk, fur, { tailTip = fur }) => {
    folk.box("tail", "tail", fur, [2, 2, 5], [0, 0, -2]);
    folk.box("tail", "tail", fur, [6, 2, 2], [2, 0, -5]);
    folk.box("tail", "tail", fur, [2, 8, 2], [5, 1, -5]);
    folk.box("tail", "tailTip", tailTip, [2, 3, 2], [6, 8, -5]);
  },
  bushy: (folk, fur) => {
    folk.stack("tail", "tail", fur, BUSHY, [0, 0, -4]);
  },
  fox: (folk, fur) => brush(folk, fur, "white"),
  ring: (folk, fur) => {
    brush(folk, fur, "black");
    folk.box("tail", "tailRing", "black", [6.4, 2, 5.4], [0, 2, -4]);
  },
  paddle: (folk) => {
    folk.box("tail", "tail", "black", [6, 2, 3], [0, 0, -1]);
    folk.box("tail", "tail", "black", [8, 3, 6], [0, 1, -5]);
  },
  wedge: (folk, fur) => {
    folk.box("tail", "tail", fur, [6, 2, 6], [0, 1, -3]);
    folk.box("tail", "tail", fur, [8, 2, 4], [0, 0, -7]);
  },
  stub: (folk, _fur, { belly = "bone" }) => {
    folk.round("tail", "tail", belly, [4, 4, 3], [0, 0, -1], [1], [1]);
  },
  bone: (folk) => {
    folk.box("tail", "tail", "bone", [2, 2, 3], [0, 0, -2]);
    folk.box("tail", "tail", "bone", [2, 3, 2], [0, 2, -5]);
    folk.box("tail", "tail", "bone", [2, 3, 2], [0, 6, -5]);
  },
  none: () => {},
} as const satisfies Readonly<Record<string, AddTail>>;

export type Tail = keyof typeof TAILS;

export function addTail(folk: Folk, kind: Tail, fur: RampName, plan: FolkPlan): void {
  TAILS[kind](folk, fur, plan);
}

/** A tail that goes up the back, to one side, and curls at its end. */
const BUSHY: readonly Row[] = [
  [4, 4, 0, -1],
  [6, 5, 0, -1],
  [7, 6, 1, -1],
  ...Array<Row>(10).fill([8, 7, 2, -1]),
  ...Array<Row>(3).fill([8, 8, 7, -1]),
  [7, 8, 7, 1],
  [6, 7, 7, 1],
  [4, 5, 7, 1],
];

function brush(folk: Folk, fur: RampName, tip: RampName): void {
  const rows: Row[] = [[4, 4], [5, 5, 0, -1], ...Array<Row>(4).fill([6, 5, 0, -2])];
  const ends: Row[] = [
    [6, 5],
    [5, 4],
    [4, 3],
  ];
  folk.stack("tail", "tail", fur, rows, [0, 0, -2]);
  folk.stack("tail", "tailTip", tip, ends, [0, 6, -5]);
}
