// How a voxel figure holds itself: the angles of its joints for each animation, by time. A pose is one list of
// numbers that is overwritten in each frame, so that moving makes no garbage.
import type { CharKind } from "./char-palettes";

/** The place of each value in a pose. All are angles in radians but `bob`, which lifts the body by this many model
 * units. */
export const POSE = {
  hipL: 0,
  hipR: 1,
  armLx: 2,
  armRx: 3,
  armLz: 4,
  armRz: 5,
  neck: 6,
  neckY: 7,
  earL: 8,
  earR: 9,
  tail0: 10,
  tail1: 11,
  tail2: 12,
  tail3: 13,
  tailY: 14,
  lean: 15,
  bob: 16,
  legSpread: 17,
  tailTurn: 18,
} as const;

export type Pose = Float64Array;
type PoseTable = Partial<Record<keyof typeof POSE, number>>;

const NEUTRAL: PoseTable = { armLz: 0.08, armRz: -0.08, tail0: -0.5, tail1: 0.25, tail2: 0.3, tail3: 0.2 };

/** Tails at rest. A positive angle lifts the tail. A squirrel's is turned to one side, so that it shows from behind, from
 * the front and from the side. */
const TAILS: Readonly<Record<CharKind, PoseTable>> = {
  rat: {},
  cat: { tail0: 1, tail1: 0.4, tail2: 0.2, tail3: -0.3 },
  squirrel: { tail0: 0.4, tail1: 0.7, tail2: 0.5, tail3: -1.2, tailY: -0.2, tailTurn: -0.8 },
  beaver: { tail0: 0.35, tail1: 0, tail2: 0, tail3: 0 },
  monkey: { tail0: 0.9, tail1: 0.6, tail2: 0.9, tail3: 1.2 },
  lumo: {},
};

type PoseByKind = Readonly<Record<CharKind, Pose>>;

function byKind(table: PoseTable): PoseByKind {
  const poses = Object.entries(TAILS).map(([kind, tail]) => {
    const pose = makePose();
    for (const [key, value] of Object.entries({ ...NEUTRAL, ...tail, ...table })) {
      pose[POSE[key as keyof typeof POSE]] = value;
    }
    return [kind, pose] as const;
  });
  return Object.fromEntries(poses) as PoseByKind;
}

const REST = byKind({});
const KNOCKED_OUT = byKind({
  armLx: -2.9,
  armRx: -2.9,
  armLz: 0.5,
  armRz: -0.5,
  hipL: -0.4,
  hipR: 0.3,
  legSpread: 0.3,
  neck: -0.2,
  earL: -0.6,
  earR: -0.6,
});
/** The poses that a figure can hold, by number. */
const FLAILING = 5;
const HELD: Readonly<Record<number, PoseByKind>> = {
  /** Tucked into a ball, or busy with something. */
  1: byKind({
    hipL: -1.6,
    hipR: -1.6,
    armLx: -1.4,
    armRx: -1.4,
    neck: 0.35,
    earL: 0.6,
    earR: 0.6,
    tail0: 0.2,
  }),
  /** Leaping. */
  2: byKind({
    hipL: -0.9,
    hipR: 0.5,
    armLx: -2.6,
    armRx: -0.6,
    armLz: 0.3,
    armRz: -0.3,
    earL: 0.5,
    earR: 0.5,
    neck: -0.15,
    tail0: -1.1,
    tail1: -0.3,
  }),
  /** Both arms up, at a pole. */
  3: byKind({ hipL: -0.3, hipR: -0.1, armLx: -2.9, armRx: -2.7, armLz: -0.2, armRz: 0.2, neck: -0.25 }),
  [FLAILING]: byKind({
    hipL: 0.3,
    hipR: -0.4,
    armLx: -1.2,
    armRx: -1.2,
    earL: -0.5,
    earR: -0.5,
    neck: 0.15,
    tail0: 0.3,
    tail1: 0.4,
    legSpread: 0.25,
  }),
};

export function makePose(): Pose {
  return new Float64Array(Object.keys(POSE).length);
}

/** Fills `pose` with a held pose. `seconds` is the time since it began. An unknown number gives a figure that stands
 * still. */
export function hold(pose: Pose, kind: CharKind, number: number, seconds: number): void {
  pose.set((HELD[number] ?? REST)[kind]);
  if (number !== FLAILING) return;
  const wave = 0.25 * Math.sin(22 * seconds);
  pose[POSE.armLz] = 1.3 + wave;
  pose[POSE.armRz] = -1.3 - wave;
}

export function idle(pose: Pose, kind: CharKind, seconds: number): void {
  const breath = Math.sin(2.4 * seconds);
  pose.set(REST[kind]);
  pose[POSE.bob] = 0.12 * breath;
  pose[POSE.armLz] = 0.1 + 0.04 * breath;
  pose[POSE.armRz] = -0.1 - 0.04 * breath;
  pose[POSE.neck] = 0.06 * Math.sin(0.7 * seconds);
  pose[POSE.neckY] = 0.25 * Math.sin(0.43 * seconds);
  wag(pose, kind, 0.5 * Math.sin(1.7 * seconds));
  // An ear twitches now and then.
  pose[POSE.earL] = Math.sin(0.9 * seconds) > 0.97 ? 0.5 : 0;
}

/** Fills `pose` with a moment of running. `phase` is in radians; a step is half a turn. */
export function run(pose: Pose, kind: CharKind, phase: number, speed: number): void {
  const swing = Math.sin(phase);
  const reach = Math.min(1.1, 0.55 + 0.4 * speed);
  pose.set(REST[kind]);
  pose[POSE.hipL] = swing * reach;
  pose[POSE.hipR] = -swing * reach;
  pose[POSE.armLx] = -0.9 * swing * reach;
  pose[POSE.armRx] = 0.9 * swing * reach;
  pose[POSE.armLz] = 0.15;
  pose[POSE.armRz] = -0.15;
  pose[POSE.bob] = 0.7 * Math.abs(Math.cos(phase));
  pose[POSE.lean] = 0.12 + 0.08 * speed;
  pose[POSE.neck] = -0.1;
  pose[POSE.earL] = pose[POSE.earR] = 0.35 + 0.2 * Math.abs(swing);
  wag(pose, kind, 0.35 * swing);
  if (kind === "cat" || kind === "rat") {
    pose[POSE.tail0] = kind === "cat" ? 0.6 : -0.15;
    pose[POSE.tail1] = 0.1;
  }
  pose[POSE.tail0] += 0.1 * Math.sin(2 * phase);
}

/** Fills `pose` with a moment of a dance with both arms up. */
export function cheer(pose: Pose, kind: CharKind, seconds: number): void {
  const sway = Math.sin(10 * seconds);
  const hop = Math.abs(Math.sin(6 * seconds));
  pose.set(REST[kind]);
  pose[POSE.armLx] = pose[POSE.armRx] = -2.8;
  pose[POSE.armLz] = 0.3 + 0.3 * sway;
  pose[POSE.armRz] = -0.3 + 0.3 * sway;
  pose[POSE.bob] = 1.6 * hop;
  pose[POSE.hipL] = pose[POSE.hipR] = -0.4 * hop;
  pose[POSE.neckY] = 0.2 * sway;
  wag(pose, kind, 0.6 * sway);
}

/** Swings the tail sideways. A squirrel's is heavy and swings little, so that it stays beside the body. */
function wag(pose: Pose, kind: CharKind, angle: number): void {
  pose[POSE.tailY] += kind === "squirrel" ? 0.2 * angle : angle;
}

export function knockedOut(pose: Pose, kind: CharKind): void {
  pose.set(KNOCKED_OUT[kind]);
}

export function stand(pose: Pose, kind: CharKind): void {
  pose.set(REST[kind]);
}

/** Where a pose keeps how its arms are turned. */
const ARMS = {
  L: { x: POSE.armLx, z: POSE.armLz },
  R: { x: POSE.armRx, z: POSE.armRz },
} as const;
export type ArmSide = keyof typeof ARMS;

/** Lets both arms point forward at this pitch. The one without the item reaches across the chest. */
export function aimArms(pose: Pose, pitch: number, itemArm: ArmSide): void {
  const sign = itemArm === "R" ? 1 : -1;
  const item = ARMS[itemArm];
  const other = ARMS[itemArm === "R" ? "L" : "R"];
  pose[item.x] = -1.5 - pitch;
  pose[item.z] = -0.05 * sign;
  pose[other.x] = -1.35 - pitch;
  pose[other.z] = -0.55 * sign;
}
