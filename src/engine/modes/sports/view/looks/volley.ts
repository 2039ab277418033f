// The looks of beach volleyball: sand between palms and sea.
import { BoxGeometry, ConeGeometry } from "three";
import { COURT, NET } from "../../rules/beach-sport";
import type { VolleySport } from "../../rules/volley";
import type { Court } from "../court";
import type { SportLook } from "../sport-look";

const LINE = 0.09;
/** Blue tape on both sides of the white lines, which can hardly be seen on sand. */
const TAPE = { wide: 0.25, colour: "#2458b8" };

interface Palm {
  readonly x: number;
  readonly z: number;
  readonly high: number;
  /** How far its top leans along x. */
  readonly lean: number;
}

const PALMS: readonly Palm[] = [
  { x: -9, z: -6, high: 3.4, lean: 0.7 },
  { x: 7.4, z: -6.2, high: 3.8, lean: -0.8 },
  { x: 9.6, z: -5, high: 2.9, lean: 0.5 },
];
const TRUNK = ["#a8743e", "#8f5f32"] as const;
const LEAVES = ["#3f9a3c", "#5cb84a"] as const;
const LEAF = { count: 8, parts: 5 };

interface Parasol {
  readonly x: number;
  readonly z: number;
  readonly colour: string;
}

const PARASOLS: readonly Parasol[] = [
  { x: 8.8, z: -2.4, colour: "#f0563c" },
  { x: 9, z: 2.2, colour: "#2f8fd0" },
];
const WEDGES = 8;

export const VOLLEY_LOOK: SportLook<VolleySport> = {
  viewH: 10.5,
  sheetKey: "bola_volei",
  markColour: "#7a3a1a",
  ballSize: 0.5,
  ballFrames: 4,
  court(court) {
    const { colour, wide } = TAPE;
    court.frame(COURT.length, COURT.width, wide, colour);
    court.mark(0, 0, wide, 2 * COURT.width, { colour });
    court.frame(COURT.length, COURT.width, LINE);
    court.mark(0, 0, LINE, 2 * COURT.width);
    for (const palm of PALMS) addPalm(court, palm);
    for (const parasol of PARASOLS) addParasol(court, parasol);
    court.net({
      reach: NET.reach,
      low: NET.bottom,
      high: NET.top + 0.01,
      tape: 0.1,
      post: "#b9783f",
      thick: 0.14,
    });
  },
};

/** Gives the height of a part of a leaf above the trunk. Each leaf rises a little and then hangs down. */
const leafHeight = (part: number) => 0.1 + 0.16 * part - 0.09 * part ** 2;

function addPalm(court: Court, { x, z, high, lean }: Palm): void {
  const rings = Math.round(high / 0.3);
  const leanAt = (ring: number) => x + lean * (ring / rings) ** 2;
  for (let i = 0; i < rings; i++) {
    const thick = 0.4 - (0.16 * i) / rings;
    court.box(leanAt(i), 0.3 * i + 0.15, z, [thick, 0.3, thick], TRUNK[i % 2]);
  }
  const top = leanAt(rings);
  for (let leaf = 0; leaf < LEAF.count; leaf++) {
    for (let part = 0; part < LEAF.parts; part++) {
      // Each part reaches up to the one before it, so that no leaf has gaps where it hangs steeply.
      const drop = part > 0 ? Math.max(0, leafHeight(part - 1) - leafHeight(part)) : 0;
      const shape = new BoxGeometry(0.44, 0.14 + drop, 0.4 - 0.06 * part);
      shape.translate(0.2 + 0.36 * part, leafHeight(part) + drop / 2, 0);
      shape.rotateY((2 * Math.PI * leaf) / LEAF.count);
      court.solid(shape.translate(top, 0.3 * rings, z), LEAVES[(leaf + part) % 2]);
    }
  }
}

/** Adds a parasol with a towel in its shade. */
function addParasol(court: Court, { x, z, colour }: Parasol): void {
  court.mark(x, z + 0.9, 1.5, 0.7, { colour, opacity: 1 });
  court.mark(x, z + 0.9, 1.5, 0.24, { opacity: 1 });
  court.box(x, 0.85, z, [0.08, 1.7, 0.08], "#fffaf0");
  const sweep = (2 * Math.PI) / WEDGES;
  for (let i = 0; i < WEDGES; i++) {
    const wedge = new ConeGeometry(1.15, 0.5, 1, 1, true, i * sweep, sweep);
    court.solid(wedge.translate(x, 1.75, z), i % 2 ? colour : "#fffaf0");
  }
}
