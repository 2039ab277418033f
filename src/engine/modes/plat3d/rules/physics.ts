// How the hero moves: blocks and seconds. The levels are built to these measures.

export const PLAT3D_PHYSICS = {
  walk: 5,
  run: 7.8,
  crouch: 1.5,
  /** On the ground, toward what the player wants, and to rest. */
  accG: 45,
  decG: 32,
  /** In the air. */
  accA: 22,
  /** While rising with the jump held, in a long jump, off a spring; and always else. */
  gUp: 34,
  gDown: 64,
  maxFall: 26,
  /** Take-off speeds of the first, second and third jump in a row. */
  jumps: [12, 13.8, 16.5],
  /** How long after a landing the next jump still belongs to the row. */
  chain: 0.2,
  /** How long a jump is still allowed after the ground is gone, and remembered before it comes. */
  coyote: 0.1,
  buffer: 0.14,
  longVy: 9.5,
  longV: 12,
  stomp: 11,
  stompHeld: 14,
  spring: 21,
  /** The pound hangs in the air before it falls. */
  poundFreeze: 0.28,
  poundV: 26,
  poundReach: 1.8,
  /** Half the width and height of the hero's box. */
  hw: 0.3,
  hh: 0.45,
} as const;

export const PLAT3D_STEP = 1 / 120;

/** What touches by no more than this doesn't overlap. */
export const PLAT3D_EPSILON = 0.0001;
