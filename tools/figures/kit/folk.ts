// Builds mice, cats, frogs and similar animals from a few sizes. The wardrobe has what they wear and hold.
import type { Tone } from "../../lib/palette";
import { type BoxStyle, Figure, type JointPose, type Look, type Row, type Triple } from "./figure";
import { addEars, type Ears } from "./folk-ears";
import { addEyes, addTopEyes, type BigEyes, type SmallEyes } from "./folk-eyes";
import { addTail, type Tail } from "./folk-tails";
import { person } from "./poses";
import type { RampName } from "./ramps";

/**
 * Builds a jointed animal out of boxes. makeFolk fills the gaps in a plan, fixes the sizes in a
 * FolkSize and creates a Folk, from which the helpers below read those sizes and to which they add
 * joints and boxes. Joints come first, then limbs, trunk, head, snout, eyes, ears and tail.
 * Positions count from the joint a box hangs on: x and z give the middle of the box, y its lower
 * edge.
 */
export interface FolkSize {
  readonly leg: number;
  readonly torso: Triple;
  readonly head: Triple;
  readonly arm: number;
  readonly armWidth: number;
}

/** Sizes in pixels; what is left out is a mouse's. */
export interface FolkPlan {
  readonly fur?: RampName;
  readonly belly?: RampName;
  readonly paw?: RampName;
  readonly shirt?: RampName;
  readonly sleeve?: RampName;
  readonly glove?: RampName;
  readonly trousers?: RampName;
  readonly boots?: RampName;

  readonly leg?: number;
  /**
   * The stance does not follow this width. At the default stance of 2.5, legs 4 wide leave a gap
   * of 1 pixel, while legs 6 wide would overlap by 1.
   */
  readonly legWidth?: number;
  readonly legs?: false;
  /** Distance of each leg from the middle. */
  readonly stance?: number;
  readonly torso?: Triple;
  readonly shoulders?: readonly number[];
  readonly hips?: readonly number[];
  /** False when the caller draws the body. */
  readonly trunk?: false;
  /** Rows of a gown that hides the legs, and below, how far its lower edge is above the ground. */
  readonly gown?: readonly Row[];
  readonly arm?: number;
  readonly armWidth?: number;

  readonly head?: Triple;
  /** How much narrower the head's upper and lower rows are. */
  readonly skull?: readonly number[];
  readonly jaw?: readonly number[];
  readonly cheeks?: true;
  readonly snout?: Snout;
  readonly snoutUp?: number;
  readonly nose?: RampName;
  readonly beak?: RampName;
  readonly beakWidth?: number;
  readonly teeth?: true;

  readonly eyes?: SmallEyes | "top";
  readonly bigEyes?: BigEyes;
  readonly eyesUp?: number;
  readonly eye?: Tone;
  readonly glint?: Tone;
  readonly iris?: Tone;

  readonly ears?: Ears;
  readonly inner?: RampName;
  readonly earSize?: readonly [width: number, height: number];
  readonly earOut?: number;
  readonly earDown?: number;
  readonly tail?: Tail;
  readonly tailTip?: RampName;

  readonly look?: Partial<Look>;
}

type Snout = "short" | "flat" | "long" | "wide" | "beak" | "none";

const SNOUTS: Readonly<Record<Exclude<Snout, "beak" | "none">, Triple>> = {
  short: [4, 3, 2],
  flat: [6, 3, 1],
  long: [4, 3, 4],
  wide: [8, 4, 2],
};

/** The pose of a tail when the animal lies on its back: along the legs, not below the body. */
const OVER_LEGS: JointPose = { rx: Math.PI, z: 3, sy: 0.7 };
/**
 * A tail without an entry gives an undefined fallenTail, and the fall then uses an empty pose for
 * it from its fourth frame on.
 */
const FALLEN_TAILS: Readonly<Partial<Record<Tail, JointPose>>> = {
  thin: { rx: Math.PI, z: 1 },
  bone: { rx: Math.PI, z: 1 },
  cat: { rx: Math.PI, z: -1 },
  bushy: { rx: Math.PI, z: -1, sy: 0.6 },
  fox: OVER_LEGS,
  ring: OVER_LEGS,
  paddle: { rx: -1.571, z: 2 },
  wedge: { rx: -1.571, z: 2 },
};

/** An animal for which clothes can be made. */
export class Folk extends Figure {
  constructor(
    readonly size: FolkSize,
    look: Partial<Look>,
  ) {
    // The look is spread last, so a plan can override the height and leg that the poses use
    // without resizing any box. The default sizes give 4 + 8 + 10 = 22, and a fall then turns
    // about a point 11 above the feet.
    super({ height: size.leg + size.torso[1] + size.head[1], leg: size.leg, ...look }, person);
  }
}

export function makeFolk(plan: FolkPlan): Folk {
  const { fur = "cream", tail = "thin" } = plan;
  const size: FolkSize = {
    leg: plan.leg ?? 4,
    torso: plan.torso ?? [10, 8, 7],
    head: plan.head ?? [14, 10, 11],
    arm: plan.arm ?? 6,
    armWidth: plan.armWidth ?? 3,
  };
  const folk = new Folk(size, { fallenTail: FALLEN_TAILS[tail], ...plan.look });
  // By default the outer side of a leg 4 wide stays half a pixel inside the body: 10 / 2 - 2.5 =
  // 2.5, plus 2 is 4.5 of 5.
  addJoints(folk, plan.stance ?? size.torso[0] / 2 - 2.5);
  addLimbs(folk, plan);
  addTrunk(folk, plan);
  folk.round("head", "head", fur, size.head, [0, 0, 0], plan.skull ?? [2, 1], plan.jaw ?? [1]);
  addSnout(folk, plan);
  if (plan.cheeks) {
    const [width, , depth] = size.head;
    // The cheeks stick out by 1 pixel on each side. They share the part name "head", so the
    // painter draws no dark line between them and the skull.
    folk.box("head", "head", fur, [width + 2, 3, depth - 4], [0, 1, 1]);
  }
  // Eyes on top receive only the fur; the other kinds receive the whole plan.
  if (plan.eyes === "top") addTopEyes(folk, fur);
  else addEyes(folk, plan.eyes ?? "dot", plan);
  addEars(folk, plan.ears ?? "round", fur, plan);
  addTail(folk, tail, fur, plan);
  return folk;
}

function addJoints(folk: Folk, stance: number): void {
  const { leg, torso, arm, armWidth } = folk.size;
  const [width, height, depth] = torso;
  // Arms overlap the body by half a pixel: for a torso 10 wide and arms 3 wide this is 6, so the
  // arm runs from 4.5 to 7.5 and the body ends at 5.
  const shoulder = (width + armWidth) / 2 - 0.5;
  // The hips hang on the root and not on the torso, so the feet stay put when a pose lets the
  // torso breathe. Head, arms, tail and cape move with the torso.
  folk
    .joint("torso", "root", 0, leg)
    .joint("hipL", "root", -stance, leg + 1)
    .joint("hipR", "root", stance, leg + 1)
    .joint("head", "torso", 0, height)
    .joint("armL", "torso", -shoulder, height - 1)
    .joint("armR", "torso", shoulder, height - 1)
    .joint("hand", "armR", 1, -arm + 1, 1)
    .joint("handL", "armL", -1, -arm + 1, 1)
    .joint("tail", "torso", 0, 1, -depth / 2)
    .joint("cape", "torso", 0, height, -depth / 2);
}

function addLimbs(folk: Folk, plan: FolkPlan): void {
  const { leg, arm, armWidth } = folk.size;
  // The order matters, because each default may only use names to its left. A plan with just a red
  // shirt gets red sleeves and trousers, but boots and paws in rose.
  const { fur = "cream", paw = "rose", shirt = fur, trousers = shirt, boots = paw, legWidth = 4 } = plan;
  for (const [side, far] of [
    ["L", -1],
    ["R", 1],
  ] as const) {
    // The sign tells the painter which limb is on the far side in a side view: it darkens 1 in
    // view 2 and -1 in view 3.
    const style: BoxStyle = { far };
    // The hip joints exist even without legs, so poses can still name them.
    if (plan.legs !== false) {
      folk.box(`hip${side}`, `leg${side}`, trousers, [legWidth, leg, 4], [0, -leg, 0], style);
      // The hip is at leg + 1, so the foot's lower edge lies exactly on the ground and the leg
      // ends 1 above it, inside the foot.
      folk.box(`hip${side}`, `foot${side}`, boots, [legWidth, 2, 6], [0, -leg - 1, 1], style);
    }
    folk.box(
      `arm${side}`,
      `arm${side}`,
      plan.sleeve ?? shirt,
      [armWidth, arm - 2, 4],
      [0, -arm + 2, 0],
      style,
    );
    // The paw takes the lowest 2 pixels of the arm's length, and the sleeve ends where it begins.
    // With an arm of 6, the hand joint at -5 is halfway up the paw.
    folk.box(`arm${side}`, `paw${side}`, plan.glove ?? paw, [armWidth, 2, 4], [0, -arm, 0], style);
  }
}

function addTrunk(folk: Folk, plan: FolkPlan): void {
  const { leg, torso } = folk.size;
  const { fur = "cream", shirt = fur } = plan;
  // A gown wins over `trunk`. The torso joint is at height leg, so 1 - leg puts the lowest row 1
  // above the ground.
  if (plan.gown) folk.stack("torso", "torso", shirt, plan.gown, [0, 1 - leg, 0]);
  else if (plan.trunk !== false) {
    folk.round("torso", "torso", shirt, torso, [0, 0, 0], plan.shoulders ?? [1], plan.hips ?? [0]);
  }
}

function addSnout(folk: Folk, plan: FolkPlan): void {
  const { snout = "short", snoutUp = 1, belly = "bone", nose = "nose" } = plan;
  const front = folk.size.head[2] / 2;
  // Without a snout there is no nose and there are no teeth; a beak leaves them out too.
  if (snout === "none") return;
  if (snout === "beak") {
    const { beak = "gold", beakWidth = 4 } = plan;
    folk.box("head", "beak", beak, [beakWidth, 3, 4], [0, snoutUp + 1, front + 2]);
    return;
  }
  const [width, height, depth] = SNOUTS[snout];
  // The nose sits on the snout's top row, just ahead of it. For a long snout on a head 11 deep,
  // the snout ends at 5.5 + 4 = 9.5 and the nose is centred on 10.
  const tip: Triple = [0, snoutUp + height - 1, front + depth + 0.5];
  // Being soft, the snout casts a shade on the face behind it instead of a dark line.
  folk.box("head", "snout", belly, [width, height, depth], [0, snoutUp, front + depth / 2], { soft: true });
  folk.box("head", "nose", nose, [2, 1, 1], tip, { soft: true, flat: true });
  if (plan.teeth) folk.box("head", "teeth", "white", [2, 2, 1], [0, snoutUp - 2, front + 1], { flat: true });
}
