// The poses of people: 6 frames of standing, 8 of running, 6 of a blow and 9 of a fall. Heads and bodies move by
// whole pixels; only limbs, tails and weapons turn.
import type { JointPose, Look } from "./figure";
import type { Fleck, Pose, PoseMaker, View } from "./pose";

type Joints = Record<string, JointPose>;

const FULL_TURN = Math.PI * 2;
const QUARTER = 1.571;
/** How far the body sinks in each frame of breathing, in pixels. Head and arms follow one frame later. */
export const BREATH = [0, 0, -1, -1, -1, 0];
export const LATER = [0, 0, 0, -1, -1, -1];

/** The poses of a figure with two legs, two arms and a head. */
export const person: PoseMaker = (anim, frame, look, view) => {
  if (anim === "idle") return stand(frame, look);
  if (anim === "run") return run(frame, look);
  if (anim === "death")
    return look.gesture === "athlete" ? dive(frame, look, view) : knockedDown(frame, look);
  if (look.gesture === "cheer") return dance(frame);
  if (look.gesture === "athlete") return reachUp(frame);
  return look.weapon === "bow" ? shoot(frame, look, view) : strike(frame, look, view);
};

/** Turns the hand so that the weapon points in the wanted direction, however the arm hangs. */
function carried(aim: number, arm: JointPose): JointPose {
  return { rx: aim - (arm.rx ?? 0) };
}

function upright({ weapon }: Look): boolean {
  return weapon === "staff" || weapon === "thrust";
}

function stand(frame: number, look: Look): Pose {
  const breath = BREATH[frame];
  const follow = LATER[frame] - breath;
  const armR = { y: follow, rz: 0.08, rx: look.weapon ? -0.5 : 0 };
  const joints: Joints = {
    torso: { y: breath },
    head: { y: look.still ? 0 : follow },
    armL: { y: follow, rz: -0.08 },
    armR,
    tail: { ry: [0.3, 0.5, 0.3, -0.1, -0.4, -0.1][frame] },
  };
  if (look.weapon) joints.hand = carried(upright(look) ? 0 : (look.aim ?? 0.35), armR);
  return { joints };
}

/** The feet pass each other at 0 and 4 and land at 2 and 6; the body is highest when they pass. */
function run(frame: number, look: Look): Pose {
  const turn = (frame / 8) * FULL_TURN;
  const swing = Math.sin(turn);
  const lift = (from: number) => Math.max(0, Math.round(2.4 * Math.cos(turn + from)));
  const rise = look.hop ? [2, 1, 0, 1, 2, 1, 0, 1] : [1, 0, -1, 0, 1, 0, -1, 0];
  const sway = look.hop ? [0, 1, 1, 1, 0, -1, -1, -1][frame] : 0;
  const armR = { rx: look.weapon ? -0.7 + swing * 0.2 : -swing * 0.9, rz: 0.15 };
  const joints: Joints = {
    hipL: { rx: -swing * 0.85, y: lift(Math.PI) },
    hipR: { rx: swing * 0.85, y: lift(0) },
    torso: { y: rise[frame], z: 1, x: sway },
    head: look.still ? {} : { z: 1, y: [0, 0, 0, -1, 0, 0, 0, -1][frame] },
    armL: { rx: swing * 0.9, rz: -0.15 },
    armR,
    tail: { rx: 0.3 + 0.1 * Math.cos(2 * turn), ry: 0.4 * swing },
    cape: { rx: 0.45 + 0.12 * Math.cos(2 * turn) },
  };
  if (look.weapon) joints.hand = carried(upright(look) ? 0.25 : (look.aim ?? 0.6) + 0.1, armR);
  return { joints };
}

/** A dance: both arms up, and a hop on each leg. */
function dance(frame: number): Pose {
  const y = [0, 2, 3, 0, 2, 3][frame];
  return {
    joints: {
      torso: { y },
      hipL: { y, rx: y ? -0.4 : 0 },
      hipR: { y, rx: y ? -0.2 : 0 },
      armL: { rz: [-2.2, -2.7, -2.9, -2.2, -2.7, -2.9][frame] },
      armR: { rz: [2.9, 2.7, 2.2, 2.9, 2.7, 2.2][frame] },
      tail: { ry: [0.5, 0.2, -0.3, -0.5, -0.2, 0.3][frame] },
    },
  };
}

/** A stroke, a throw or a cheer. In all of them, both arms are over the head by the second frame. */
function reachUp(frame: number): Pose {
  const arm = [0.9, -2.5, -2.9, -1.9, -1.2, -0.4][frame];
  const y = [-1, 1, 2, 1, 0, 0][frame];
  const foot = Math.max(0, y);
  return {
    joints: {
      torso: { y, z: [-1, 0, 2, 2, 1, 0][frame] },
      hipL: { rx: [0, -0.4, -0.6, -0.3, 0, 0][frame], y: foot },
      hipR: { rx: [0.2, 0.5, 0.6, 0.3, 0, 0][frame], y: foot },
      armL: { rx: arm, rz: -0.25 },
      armR: { rx: arm, rz: 0.25 },
      tail: { ry: [0.5, 0.2, -0.4, -0.4, -0.2, 0][frame] },
    },
    face: frame < 4 ? "angry" : "open",
  };
}

/** A shot with a bow: the figure draws, holds, and lets the arrow go. */
function shoot(frame: number, look: Look, view: View): Pose {
  const pull = [0.5, 1, 1, 0, 0, 0.3][frame];
  const armL = { rx: -1.55, rz: 0.1 };
  return {
    joints: {
      armL,
      armR: { rx: [-1.2, -1.5, -1.5, -1.7, -1.3, -0.6][frame], rz: -0.2, z: -2 * pull },
      torso: { z: [0, -1, -1, 1, 1, 0][frame] },
      handL: carried(0, armL),
    },
    face: "angry",
    flecks: view >= 2 && (frame === 3 || frame === 4) ? arrow(frame - 3, look) : [],
  };
}

/** A blow: two frames of lifting the weapon, one fast stroke, two frames of holding it, one back to rest. */
function strike(frame: number, look: Look, view: View): Pose {
  const thrust = look.weapon === "thrust";
  const step = [0, 0, 2, 3, 2, 0][frame];
  const ahead = look.weapon ? [-1, -2, 0, 1, 0, 0] : [-1, -2, 3, 4, 3, 1];
  const arm = thrust ? [0.3, 0.7, -1.2, -1.5, -1.4, -0.7] : [-2.2, -2.9, -1.6, -0.9, -0.8, -0.5];
  const weapon = thrust ? [1.2, 1.35, 1.57, 1.57, 1.57, 0.6] : [-0.5, -1, 0.9, 1.9, 2, 0.8];
  const armR = { rx: arm[frame], rz: [0.2, 0.3, 0, -0.1, -0.1, 0.05][frame] };
  const joints: Joints = {
    torso: { z: ahead[frame] + (look.lunge ?? 0), y: [0, 1, 0, -1, -1, 0][frame] },
    head: look.still ? {} : { z: [0, -1, 1, 1, 1, 0][frame], y: [0, 0, -1, 0, 0, 0][frame] },
    armL: { rx: [0.4, 0.6, -0.4, 0.7, 0.6, 0.2][frame], rz: -0.25 },
    armR,
    hipL: { rx: [0, 0, -0.5, -0.4, -0.3, 0][frame], z: step },
    hipR: { rx: [0.1, 0.2, 0.4, 0.5, 0.4, 0.1][frame] },
    tail: { ry: [0.5, 0.7, -0.4, -0.6, -0.4, 0][frame] },
    cape: { rx: [0, 0, 0.5, 0.5, 0.3, 0.1][frame] },
  };
  if (look.weapon) joints.hand = carried(weapon[frame], armR);
  return { joints, face: frame < 5 ? "angry" : "open", flecks: frame === 2 ? blowTrail(view, look) : [] };
}

function knockedDown(frame: number, look: Look): Pose {
  const arm = [-0.6, -1.5, -2.2, -0.8, -0.4, -0.5, -0.3, -0.3, -0.3][frame];
  const joints: Joints = {
    armL: { rx: arm, rz: -0.3 },
    armR: { rx: arm, rz: 0.3 },
    tail: frame < 3 ? { rx: 0.3 } : (look.fallenTail ?? {}),
    hipL: { rx: [0.2, -0.5, -0.8, -0.3, 0, 0, 0, 0, 0][frame] },
    hipR: { rx: [-0.2, -0.7, -0.5, 0.1, 0, 0, 0, 0, 0][frame] },
  };
  if (look.weapon) joints.hand = { rx: frame < 3 ? 0.5 : 0 };
  const room = Math.max(0, 33 - look.height) + (frame > 1 ? 3 : 0);
  return {
    joints,
    // The figure is thrown off its feet, turns by a quarter, bounces once and lies still.
    turn: [0.12, 0.5, 1, ...Array<number>(6).fill(QUARTER)][frame],
    pivot: look.height / 2,
    rest: Math.min([1, 5, 4, 0, 0, 1, 0, 0, 0][frame], room),
    centre: [0, 0.3, 0.6, 1, 1, 1, 1, 1, 1][frame],
    face: frame === 0 ? "hurt" : "dead",
    flecks: dust(frame - 3, look),
  };
}

/** An athlete's fall: head first along the ground, flat by the third frame. */
function dive(frame: number, look: Look, view: View): Pose {
  const phase = Math.min(frame, 2);
  const flat = [0.3, 0.75, 1][phase];
  const face = frame > 2 ? "hurt" : "angry";
  const flecks = dust(frame - 2, look);
  const joints: Joints = {
    armL: { rx: -2.9, rz: 0.1 },
    armR: { rx: -2.9, rz: -0.1 },
    tail: { rx: frame > 1 ? 1.2 : 0.4 },
  };
  if (view >= 2) {
    joints.hipL = { rx: [0.5, 0.3, 0.1][phase] };
    joints.hipR = { rx: [-0.2, 0.2, 0][phase] };
    const rest = [1, 3, 0, 0, 0, 0, 0, 0, 0][frame];
    return { joints, turn: (-Math.PI / 2) * flat, pivot: look.height / 2, rest, centre: flat, face, flecks };
  }
  // Seen from the front or the back, a falling body looks shorter and shorter.
  const drop = Math.round((look.leg + 5) * flat);
  joints.hipL = joints.hipR = { hide: frame > 1, y: frame ? 1 : 0 };
  joints.torso = { y: -Math.min(look.leg, drop) };
  joints.head = { y: -Math.max(0, drop - look.leg) };
  return { joints, face, flecks };
}

/** A cloud of dust that spreads along the ground, in steps from 0 to 3. */
export function dust(step: number, { height }: Look): Fleck[] {
  if (step < 0 || step > 3) return [];
  const size = [3, 3, 2, 1][step];
  const small = Math.max(1, size - 1);
  return [-1, 1].flatMap((side): Fleck[] => {
    const x = side * (height / 2 - 2 + step) - (side < 0 ? size : 0);
    return [
      { x, y: step, tone: "sail1", width: size, height: size, behind: true },
      { x: x + side * 3, y: step + 1, tone: "sail2", width: small, height: small, behind: true },
    ];
  });
}

/** The trail of a blow: a crescent ahead of the figure, or across its front. Seen from behind, the figure hides it. */
function blowTrail(view: View, { height, reach = 12 }: Look): Fleck[] {
  if (view === 1) return [];
  const middle = height * 0.42;
  const steps = reach * 3;
  return Array.from({ length: steps + 1 }, (_, step) => step / steps).flatMap((share) => {
    const angle = 1.3 - share * 2.3;
    const thickness = Math.round(0.6 + (reach / 6) * Math.sin(share * Math.PI));
    return Array.from({ length: thickness }, (_, inward): Fleck => {
      const radius = reach - inward;
      const tone = inward === 0 ? "sea5" : "sail2";
      if (view >= 2) {
        const x = Math.round(Math.cos(angle) * radius * 0.8) + 6;
        return { x, y: Math.round(middle + Math.sin(angle) * radius), tone };
      }
      const x = Math.round(Math.cos(angle + 0.3) * radius) - 1;
      return { x, y: Math.round(middle - 2 + Math.sin(angle + 0.3) * radius * 0.9), tone };
    });
  });
}

function arrow(step: number, { height }: Look): Fleck[] {
  const y = Math.round(height * 0.42);
  const x = 9 + step * 5;
  return [
    { x, y, tone: "wood3", width: 6 },
    { x: x + 6, y, tone: "stone4", width: 2 },
    { x: x - 1, y: y + 1, tone: "sea5", width: 2 },
    { x: x - 1, y: y - 1, tone: "sea5", width: 2 },
  ];
}
