// Plays a level of the 3D platformer by a list of places: runs to the next one, jumps at edges and walls, waits for
// platforms and jumps on cats. It never hesitates, so no player can be faster.
import type { Plat3dMover } from "../../../src/engine/modes/plat3d/rules/level-objects";
import { PLAT3D_PHYSICS } from "../../../src/engine/modes/plat3d/rules/physics";
import { feetOf, type Plat3dInput, type Plat3dRun } from "../../../src/engine/modes/plat3d/rules/run";
import { cellOf } from "../../../src/engine/world/views";

/** The next place on the way, or a platform to ride until the next place is near. */
export type Leg =
  | {
      /** The place on the ground. */
      readonly to: readonly [x: number, z: number];
      /** How many jumps in a row lead to the place. The third one is the highest. */
      readonly chain?: number;
      readonly long?: boolean;
      /** Whether to jump onto the spring that stands there. */
      readonly spring?: boolean;
    }
  | { readonly ride: number };

const REST: Plat3dInput = {
  x: 0,
  y: 0,
  jump: false,
  jumpHit: false,
  pound: false,
  poundHit: false,
  run: false,
};
const JUMP = { jump: true, jumpHit: true };

const between = (x: number, z: number, [px, , pz]: readonly number[]) => Math.hypot(px - x, pz - z);

/** Plays one part of the way. */
export class Pilot {
  done = false;
  private jumping = false;
  private jumps = 0;
  private crouched = 0;
  private aboard = false;
  /** The place where a cat was hit, which has ground below it. Null before. */
  private refuge: readonly [x: number, z: number] | null = null;
  private stomps: number;

  constructor(
    run: Plat3dRun,
    private readonly leg: Leg,
    private readonly after: Leg | undefined,
    /** Time of the run at which the hero sets out. He waits until then. */
    private readonly from: number,
  ) {
    this.stomps = run.stomps;
  }

  /** The input for the next step. The camera must look along -z. */
  steer(run: Plat3dRun): Plat3dInput {
    const { leg } = this;
    const { hero } = run;
    if (hero.grounded) this.refuge = null;
    const fight = this.fight(run);
    if (fight) return fight;
    if (this.refuge) return hover(hero, this.refuge);
    if (run.time < this.from && hero.grounded) return REST;
    if ("ride" in leg) return this.board(run, run.objects.movers[leg.ride]);
    const [x, z] = leg.to;
    const there = leg.spring ? hero.boost : hero.grounded && between(x, z, hero.pos) < 0.35;
    return there ? this.end() : this.toward(run, x, z, leg);
  }

  private end(): Plat3dInput {
    this.done = true;
    return REST;
  }

  private jump(input: Plat3dInput): Plat3dInput {
    this.jumping = true;
    return { ...input, ...JUMP };
  }

  /** Jumps when a cat comes close, and lands on it. Null when none is near. */
  private fight({ hero, objects, stomps }: Plat3dRun): Plat3dInput | null {
    const [x, y, z] = hero.pos;
    const feet = feetOf(hero);
    if (stomps > this.stomps) this.refuge = [x, z];
    this.stomps = stomps;
    const foe = objects.foes.find(
      ({ dead, pos }) => dead === 0 && between(x, z, pos) < 2.5 && Math.abs(pos[1] - feet) < 2.3,
    );
    if (!foe || hero.longJump) return null;
    if (hero.grounded) return this.jump(REST);
    const rising = hero.vel[1] > 0;
    const ahead = rising ? 0.1 : 0.06;
    const dx = foe.pos[0] - x - hero.vel[0] * ahead;
    const dz = foe.pos[2] - z - hero.vel[2] * ahead;
    // While the hero still rises he keeps a distance, so that he doesn't touch the cat from the side.
    const pull = rising && Math.hypot(dx, dz) < 1.2 && y < foe.pos[1] + 1.45 ? -3 : 3;
    return within({ ...REST, x: dx * pull, y: -dz * pull, run: true, jump: rising });
  }

  /** Waits until the platform is near, and jumps onto it. */
  private board(run: Plat3dRun, mover: Plat3dMover): Plat3dInput {
    const { hero } = run;
    if (hero.groundRef === mover) this.aboard = true;
    if (this.aboard) return this.rideOn(run, mover);
    const [x, y, z] = mover.pos;
    const far = between(x, z, hero.pos);
    const step = y + 0.25 - feetOf(hero);
    const reach = hero.groundRef?.kind === "plataforma" ? 5.4 : 4.6;
    if (hero.grounded && (far > reach || step > 1.4 || step < -2.5)) return REST;
    return this.toward(run, x, z, {});
  }

  /** Stays in the middle of the platform until the next place comes near. */
  private rideOn({ hero, objects }: Plat3dRun, mover: Plat3dMover): Plat3dInput {
    const { delta, origin, pos } = mover;
    const other = this.after && "ride" in this.after ? objects.movers[this.after.ride] : null;
    const arrived = pos.every((place, axis) => Math.abs(place - origin[axis] - delta[axis]) < 0.4);
    if (other ? between(pos[0], pos[2], other.pos) < 5.2 : arrived) return this.end();
    const dx = pos[0] - hero.pos[0];
    const dz = pos[2] - hero.pos[2];
    return Math.hypot(dx, dz) > 0.4 ? within({ ...REST, x: dx, y: -dz }) : REST;
  }

  private toward(
    run: Plat3dRun,
    x: number,
    z: number,
    leg: { chain?: number; long?: boolean; spring?: boolean },
  ): Plat3dInput {
    const { hero } = run;
    const dx = x - hero.pos[0];
    const dz = z - hero.pos[2];
    const far = Math.hypot(dx, dz) || 1;
    const [ux, uz] = [dx / far, dz / far];
    if (!hero.grounded) return this.fly(run, ux, uz, far);
    this.jumping = false;
    const slow = far < 0.6 ? 0.5 : 1;
    const input = { ...REST, x: ux * slow, y: -uz * slow, run: far >= 1.2 };
    const feet = feetOf(hero);
    const edgeWithin = (reach: number) => floorAt(run, ux * reach, uz * reach) < feet - 0.6;
    if (leg.long) {
      if (!edgeWithin(0.8)) return input;
      if (++this.crouched <= 2) return { ...input, pound: true };
      this.crouched = 0;
      return { ...input, pound: true, ...JUMP };
    }
    const wall = wallAhead(run, ux * 0.75, uz * 0.75);
    if (leg.chain && this.jumps < leg.chain) {
      this.jumps++;
      return this.jump(input);
    }
    const blocked = far > 0.5 && (wall || edgeWithin(0.42));
    return hotAhead(run, ux * 0.9, uz * 0.9) || (leg.spring && far < 1.6) || blocked
      ? this.jump(input)
      : input;
  }

  /** Steers in the air, and brakes early, since the hero loses speed slowly there. */
  private fly({ hero }: Plat3dRun, ux: number, uz: number, far: number): Plat3dInput {
    const along = hero.vel[0] * ux + hero.vel[2] * uz;
    const brakes = !hero.longJump && (along * along) / (2 * PLAT3D_PHYSICS.accA) > far - 0.1;
    const way = brakes ? -1 : 1;
    return { ...REST, x: way * ux, y: -way * uz, run: true, jump: this.jumping && hero.vel[1] > 0 };
  }
}

/** Steers so that the hero lands at this place. */
function hover({ pos, vel }: Plat3dRun["hero"], [x, z]: readonly [number, number]): Plat3dInput {
  return within({ ...REST, x: 3 * (x - pos[0]) - vel[0], y: vel[2] - 3 * (z - pos[2]) });
}

/** Limits the stick to its full length, as the game's controls do. */
function within(input: Plat3dInput): Plat3dInput {
  const length = Math.max(1, Math.hypot(input.x, input.y));
  return { ...input, x: input.x / length, y: input.y / length };
}

function wallAhead(run: Plat3dRun, dx: number, dz: number): boolean {
  const [x, , z] = run.hero.pos;
  const feet = feetOf(run.hero);
  const [ax, az] = [x + dx, z + dz];
  return (
    run.world.solid3(cellOf(ax), cellOf(feet + 0.5), cellOf(az)) ||
    run.objects.boxes.some(
      (box) => covers(box, ax, az) && box.min[1] < feet + 0.9 && box.max[1] > feet + 0.05,
    )
  );
}

function hotAhead({ hero, world }: Plat3dRun, dx: number, dz: number): boolean {
  const [x, , z] = hero.pos;
  const y = cellOf(feetOf(hero) + 0.5);
  const aside = PLAT3D_PHYSICS.hw;
  return [-aside, aside].some((by) =>
    world.hazard3(cellOf(x + dx + by * Math.sign(dz)), y, cellOf(z + dz + by * Math.sign(dx))),
  );
}

function floorAt(run: Plat3dRun, dx: number, dz: number): number {
  const [x, , z] = run.hero.pos;
  const from = feetOf(run.hero) + 2.2;
  let floor = run.world.floorBelow(cellOf(x + dx), cellOf(z + dz), from) ?? Number.NEGATIVE_INFINITY;
  for (const box of run.objects.boxes) {
    if (covers(box, x + dx, z + dz) && box.max[1] <= from) floor = Math.max(floor, box.max[1]);
  }
  return floor;
}

function covers({ max, min }: Plat3dRun["objects"]["boxes"][number], x: number, z: number): boolean {
  return x > min[0] && x < max[0] && z > min[2] && z < max[2];
}
