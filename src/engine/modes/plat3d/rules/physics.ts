// How the hero moves, in blocks and seconds. The levels are built for these numbers.

export const PLAT3D_PHYSICS = {
  walk: 5,
  run: 7.8,
  crouch: 1.5,
  /** Acceleration on the ground: towards the speed that the player wants, and below, until the hero stands. */
  accG: 45,
  decG: 32,
  /** Acceleration in the air. */
  accA: 22,
  /** Gravity while the hero rises in a held jump, in a long jump or off a spring, and below, in all other cases. */
  gUp: 34,
  gDown: 64,
  maxFall: 26,
  /** Speeds at the start of the first, second and third jump in a row. */
  jumps: [12, 13.8, 16.5],
  /** Seconds after a landing in which the next jump still counts as one of the row. */
  chain: 0.2,
  /** Seconds in which a jump still works after the ground is gone, and for which a press before the landing is
   * remembered. */
  coyote: 0.1,
  buffer: 0.14,
  longVy: 9.5,
  longV: 12,
  stomp: 11,
  stompHeld: 14,
  spring: 21,
  /** Seconds for which the hero hangs in the air before he pounds down. */
  poundFreeze: 0.28,
  poundV: 26,
  poundReach: 1.8,
  /** Half the width and half the height of the hero's box. */
  hw: 0.3,
  hh: 0.45,
} as const;

export const PLAT3D_STEP = 1 / 120;

/** Boxes that overlap by no more than this only touch. */
export const PLAT3D_EPSILON = 0.0001;
