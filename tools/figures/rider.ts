// The poses of a horse with its rider.
import type { JointPose } from "./kit/figure";
import type { Pose, PoseMaker } from "./kit/pose";
import { BREATH, dust, LATER } from "./kit/poses";

export const rider: PoseMaker = (anim, frame, look) => {
  if (anim === "idle") return stand(frame);
  if (anim === "run") return gallop(frame);
  return anim === "fight" ? rear(frame) : sink(frame, dust(frame - 3, look));
};

function legs(front: number, back: number): Record<string, JointPose> {
  return { legFL: { rx: front }, legFR: { rx: front }, legBL: { rx: back }, legBR: { rx: back } };
}

function stand(frame: number): Pose {
  return {
    joints: {
      torso: { y: BREATH[frame] },
      neck: { y: LATER[frame] },
      ponytail: { rx: [0.1, 0.2, 0.3, 0.2, 0.1, 0][frame] },
    },
  };
}

/** The three moments of a gallop: the legs gather, reach out, and land. */
function gallop(frame: number): Pose {
  const turn = (frame / 8) * Math.PI * 2;
  return {
    joints: {
      horse: { y: [0, 1, 2, 3, 2, 1, 0, 0][frame] },
      legFL: { rx: -Math.sin(turn) * 0.9 },
      legFR: { rx: -Math.sin(turn - 0.5) * 0.9 },
      legBL: { rx: -Math.sin(turn + 2.2) * 0.9 },
      legBR: { rx: -Math.sin(turn + 1.7) * 0.9 },
      neck: { y: [0, 0, -1, -1, 0, 0, 1, 1][frame], z: [0, 1, 1, 1, 0, 0, 0, 0][frame] },
      torso: { y: [1, 0, -1, 0, 1, 1, 0, 0][frame], z: 1 },
      ponytail: { rx: 0.9 + 0.2 * Math.sin(turn) },
      hand: { rx: 0.3 },
    },
  };
}

/** The horse rears, then comes down with the lance. */
function rear(frame: number): Pose {
  const arm = [0, 0.3, -0.8, -1, -0.8, -0.2][frame];
  return {
    joints: {
      ...legs([-0.9, -1.3, 0.3, 0.2, 0.1, 0][frame], [0.3, 0.5, -0.2, -0.2, 0, 0][frame]),
      horse: {
        rx: [-0.2, -0.35, 0.05, 0, 0, 0][frame],
        y: [1, 1, 0, 0, 0, 0][frame],
        z: [0, 0, 1, 2, 1, 0][frame],
      },
      armR: { rx: arm },
      hand: { rx: [0.8, 1, 1.57, 1.57, 1.4, 0.4][frame] - arm },
    },
    face: "angry",
  };
}

/** The horse goes down on its knees, the rider sinks onto its neck. */
function sink(frame: number, flecks: Pose["flecks"]): Pose {
  const down = [0, 0.3, 0.7, 1, 1, 1, 1, 1, 1][frame];
  const drop = -Math.round(4 * down);
  const lean = [0, -0.4, 0.75, 0.75, 0.75, 0.75, 0.75, 0.75, 0.75][frame];
  return {
    joints: {
      ...legs(-1.5 * down, 1.5 * down),
      horse: { y: drop },
      neck: { y: drop, z: Math.round(down) },
      torso: { y: [1, 4, 2, 0, 0, 1, 0, 0, 0][frame], z: -Math.round(2 * down), rx: lean },
      hand: { hide: frame > 2 },
    },
    face: frame === 0 ? "hurt" : "dead",
    flecks,
  };
}
