// The shots of foes while they fly. Records of old shots are used again, so that a fight makes no garbage.
import { lengthOf } from "../../core/maths";

export interface FoeBullet {
  x: number;
  y: number;
  z: number;
  vx: number;
  vz: number;
  /** Seconds left until the shot vanishes. */
  life: number;
  colour: string;
}

export interface Spot {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

/** The most shots that fly at the same time. While there are this many, no other is fired. */
export const MOST_BULLETS = 261;
const LIFE = 4.5;
/** A shot moves by at most this at once, so that a long frame doesn't carry it through the player or a wall. */
const LONGEST_MOVE = 0.3;

export class Bullets {
  readonly list: FoeBullet[] = [];
  /** How many shots were fired since the game began. */
  fired = 0;
  private readonly spent: FoeBullet[] = [];

  spawn(x: number, y: number, z: number, vx: number, vz: number, colour: string): void {
    if (this.list.length >= MOST_BULLETS) return;
    this.fired++;
    const bullet = this.spent.pop() ?? { x, y, z, vx, vz, life: LIFE, colour };
    this.list.push(Object.assign(bullet, { x, y, z, vx, vz, life: LIFE, colour }));
  }

  /** Moves all shots. `onHit` is given the speed along x and tells whether the play goes on. If it doesn't, the other
   * shots stay where they are. `onWall` is given the shot that met a wall. */
  step(
    dt: number,
    player: Spot,
    isSolid: (x: number, y: number, z: number) => boolean,
    onHit: (vx: number) => boolean,
    onWall: (bullet: FoeBullet) => void,
  ): void {
    for (let i = this.list.length - 1; i >= 0; i--) {
      const bullet = this.list[i];
      const end = fly(bullet, dt, player, isSolid);
      if (end === null) continue;
      this.remove(i);
      if (end === "wall") onWall(bullet);
      else if (end === "hit" && !onHit(bullet.vx)) return;
    }
  }

  /** Removes all shots, or those within this distance of a place. */
  clear(x = 0, z = 0, radius = Number.POSITIVE_INFINITY): void {
    for (let i = this.list.length - 1; i >= 0; i--) {
      if (lengthOf(this.list[i].x - x, this.list[i].z - z) < radius) this.remove(i);
    }
  }

  private remove(i: number): void {
    this.spent.push(this.list[i]);
    this.list[i] = this.list.at(-1)!;
    this.list.pop();
  }
}

function fly(
  bullet: FoeBullet,
  dt: number,
  player: Spot,
  isSolid: (x: number, y: number, z: number) => boolean,
): "hit" | "wall" | "old" | null {
  bullet.life -= dt;
  if (bullet.life <= 0) return "old";
  const moves = Math.ceil((lengthOf(bullet.vx, bullet.vz) * dt) / LONGEST_MOVE) || 1;
  for (let move = 0; move < moves; move++) {
    bullet.x += (bullet.vx * dt) / moves;
    bullet.z += (bullet.vz * dt) / moves;
    const distance = lengthOf(bullet.x - player.x, bullet.z - player.z);
    if (distance < 0.42 && Math.abs(bullet.y - player.y) < 0.75) return "hit";
    if (isSolid(bullet.x, bullet.y, bullet.z)) return "wall";
  }
  return null;
}
