// Ears, which have the same shape from every side.
import type { Row } from "./figure";
import type { Folk, FolkPlan } from "./folk";
import type { RampName } from "./ramps";

const PAINTED = { flat: true, soft: true } as const;

type AddEar = (folk: Folk, fur: RampName, far: -1 | 1, plan: FolkPlan) => void;

const EARS = {
  round: roundEar,
  point: pointedEar,
  long: longEar,
  tuft: tuftedEar,
  small: smallEar,
  none: () => {},
} as const satisfies Readonly<Record<string, AddEar>>;

export type Ears = keyof typeof EARS;

export function addEars(folk: Folk, kind: Ears, fur: RampName, plan: FolkPlan): void {
  for (const far of [-1, 1] as const) EARS[kind](folk, fur, far, plan);
}

function roundEar(folk: Folk, fur: RampName, far: -1 | 1, plan: FolkPlan): void {
  const { earSize = [7, 7], earOut = 0, earDown = 4, inner = "rose" } = plan;
  const [width, height] = earSize;
  const cut = height > 5 ? [2, 1] : [1];
  const x = far * (folk.size.head[0] / 2 + earOut);
  const y = folk.size.head[1] - earDown;
  const top = height > 6 ? [1] : [0];
  folk.round("head", `ear${far}`, fur, [width, height, 4], [x, y, -3], cut, cut, { far });
  folk.round("head", `ear${far}in`, inner, [width - 4, height - 3, 1], [x, y + 1, -1], top, [0], PAINTED);
}

function pointedEar(folk: Folk, fur: RampName, far: -1 | 1, { inner = "rose" }: FolkPlan): void {
  const [width, height] = folk.size.head;
  const x = far * (width / 2 - 3);
  const rows: Row[] = [
    [5, 4],
    [5, 4],
    [4, 3, far * 0.5],
    [3, 2, far],
    [2, 2, far * 1.5],
  ];
  folk.stack("head", `ear${far}`, fur, rows, [x, height - 1, -1.5], { far });
  folk.box("head", `ear${far}in`, inner, [2, 2, 1], [x, height, 0.6], PAINTED);
}

function longEar(folk: Folk, fur: RampName, far: -1 | 1, { inner = "rose" }: FolkPlan): void {
  const [width, height] = folk.size.head;
  const x = far * (width / 2 - 4);
  folk.round("head", `ear${far}`, fur, [4, 11, 3], [x, height - 1, -1.5], [1], [0], { far });
  folk.box("head", `ear${far}in`, inner, [2, 7, 1], [x, height + 1, 0.2], PAINTED);
}

function tuftedEar(folk: Folk, fur: RampName, far: -1 | 1): void {
  const [width, height] = folk.size.head;
  const x = far * (width / 2 - 3);
  const rows: Row[] = [
    [4, 4],
    [4, 4],
    [3, 3],
    [2, 2],
  ];
  folk.stack("head", `ear${far}`, fur, rows, [x, height - 1, -1], { far });
  folk.box("head", `ear${far}tip`, "brown", [2, 2, 2], [x, height + 3, -1]);
}

function smallEar(folk: Folk, fur: RampName, far: -1 | 1): void {
  const [width, height] = folk.size.head;
  const x = far * (width / 2 - 1);
  folk.round("head", `ear${far}`, fur, [4, 4, 3], [x, height - 3, -2], [1], [1], { far });
}
