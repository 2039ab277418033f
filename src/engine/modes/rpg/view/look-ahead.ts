// Shifts the camera from the hero to where there is more to see. For players with a touch screen, whose thumbs and
// buttons cover the lower part of the picture, it looks ahead of him. On a phone held sideways it looks a little above
// him, where the tall things stand, and to his right. On an upright one it looks above him in dungeons, whose walls are
// dark in front and dressed behind. Near a level's edge it looks away from the emptiness behind.
import { clamp, damp } from "../../../core/maths";
import type { Valley } from "../rules/valley-record";
import { CELL } from "../rules/walk-grid";

/** How far the camera looks ahead of the hero, in world units. */
const AHEAD = 1.7;
/** How far above the hero it looks on a phone held sideways, and in a dungeon on an upright one. */
const ABOVE = { sideways: 1, dungeon: 2.2 };
/** How much ground the thumbs' buttons cover on an upright phone, from the picture's lower edge. On short phones the
 * camera looks less far above the hero, so that they don't cover him. */
const COVERED = 8.5;
/** How far to the right of him it looks on a phone held sideways, where the buttons under the right thumb cover more than
 * the stick. */
const BESIDE = 1;
/** The most that an edge moves the camera, as a share of the way from the middle of the picture to its border. */
const MOST = 0.3;
/** The walls behind a floor fill the picture this much farther up. */
const WALL = 2.5;
const RATE = 1.6;

/** Joins two shifts along one line. Two in the same direction would together push the hero out of the picture, so only
 * the larger one counts. */
function join(a: number, b: number): number {
  if (a * b <= 0) return a + b;
  return Math.abs(a) > Math.abs(b) ? a : b;
}

function isSideways(): boolean {
  return window.innerWidth > window.innerHeight;
}

export class LookAhead {
  /** The camera's distance from the hero on the ground. */
  x = 0;
  z = 0;
  private aheadX = 0;
  private aheadZ = 0;
  /** The direction on the ground that leads down in the picture. The one that leads right is (downZ, -downX). */
  private readonly downX: number;
  private readonly downZ: number;

  /** `yaw` is the camera's direction, in radians. */
  constructor(
    private readonly valley: Valley,
    yaw: number,
  ) {
    this.downX = Math.sin(yaw);
    this.downZ = Math.cos(yaw);
  }

  /** `height` and `width` tell how much ground the picture shows, in world units. While the hero stands, the camera
   * stays where it looks. */
  update(dt: number, thumbs: boolean, height: number, width: number): void {
    const { downX, downZ } = this;
    const { moveX, moveZ } = this.valley.commands;
    if (!thumbs) {
      this.aheadX = 0;
      this.aheadZ = 0;
    } else if (moveX !== 0 || moveZ !== 0) {
      this.aheadX = moveX * AHEAD;
      this.aheadZ = moveZ * AHEAD;
    }
    const up = this.empty(-downX, -downZ, height / 2 - WALL);
    const down = this.empty(downX, downZ, height / 2);
    const across = this.empty(-downZ, downX, width / 2) - this.empty(downZ, -downX, width / 2);
    const below = thumbs ? Math.max(0, up - down) - this.above(height) : up - down;
    const toDown = join(this.aheadX * downX + this.aheadZ * downZ, below);
    const right = join(this.aheadX * downZ - this.aheadZ * downX, across);
    const toRight = thumbs && isSideways() ? join(right, BESIDE) : right;
    this.x = damp(this.x, toDown * downX + toRight * downZ, RATE, dt);
    this.z = damp(this.z, toDown * downZ - toRight * downX, RATE, dt);
  }

  private above(height: number): number {
    if (isSideways()) return ABOVE.sideways;
    return this.valley.dungeon ? clamp(height / 2 - COVERED, 0, ABOVE.dungeon) : 0;
  }

  /** Gives how far the camera should move away from this direction, since the level ends there before the picture
   * does. */
  private empty(dirX: number, dirZ: number, reach: number): number {
    const { grid, heroUnit } = this.valley;
    if (!heroUnit) return 0;
    let empty = 0;
    for (let way = 1; way < reach; way++) {
      const cell = grid.cell(heroUnit.x + way * dirX, heroUnit.z + way * dirZ);
      empty = cell === CELL.void ? empty + 1 : 0;
    }
    return Math.min(empty, MOST * reach);
  }
}
