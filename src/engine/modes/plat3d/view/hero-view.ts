// Draws the hero: his pose, somersaults, squashing and stretching, the blinking after he was hurt, and his shadow.
import { CircleGeometry, Group, Mesh, MeshBasicMaterial, type Vector3 } from "three";
import { BlockChar } from "../../../kit/figures/block-char";
import { cellOf } from "../../../world/views";
import { PLAT3D_PHYSICS, PLAT3D_STEP } from "../rules/physics";
import { feetOf, type Plat3dHero, type Plat3dRun } from "../rules/run";
import type { Parts } from "./parts";

const CHEER_AT = 1.2;
const BLINKS = 14;

/** Writes where the hero is when `share` of a step has passed since the last one, since pictures and steps come at
 * different rates. */
export function placeBetweenSteps(into: Vector3, { groundRef, pos, vel }: Plat3dHero, share: number): void {
  const ahead = share * PLAT3D_STEP;
  into.set(pos[0] + vel[0] * ahead, pos[1] + vel[1] * ahead, pos[2] + vel[2] * ahead);
  if (groundRef?.kind !== "plataforma") return;
  const { pos: now, prev } = groundRef;
  into.x += (now[0] - prev[0]) * share;
  into.y += (now[1] - prev[1]) * share;
  into.z += (now[2] - prev[2]) * share;
}

export class HeroView {
  readonly root = new Group();
  private readonly figure: BlockChar;
  private readonly shadow: Mesh;

  constructor(
    private readonly run: Plat3dRun,
    parts: Parts,
    sheet: string,
    height: number,
  ) {
    this.figure = new BlockChar(sheet, height);
    this.figure.drawOutline();
    this.shadow = new Mesh(
      parts.own(new CircleGeometry(0.34, 16).rotateX(-Math.PI / 2)),
      parts.own(
        new MeshBasicMaterial({ color: "#000000", transparent: true, opacity: 0.35, depthWrite: false }),
      ),
    );
    this.shadow.renderOrder = 5;
    this.root.add(this.figure.root, this.shadow);
  }

  /** Updates the figure. `at` is the middle of the hero's box; `playing` is false on the title and in menus. */
  syncHero(at: Vector3, dt: number, playing: boolean, ducks: boolean): void {
    const { figure, run } = this;
    const { hero } = run;
    const speed = Math.hypot(hero.vel[0], hero.vel[2]);
    figure.root.position.set(at.x, at.y - PLAT3D_PHYSICS.hh, at.z);
    figure.face(hero.yaw);
    this.pose(hero, speed, playing);
    figure.update(dt, hero.grounded ? Math.max(0.6, speed / PLAT3D_PHYSICS.walk) : 1);
    figure.spin(spinOf(hero));
    const height = shapeOf(hero, ducks);
    const width = 1 / Math.sqrt(height);
    figure.body.scale.set(width, height, width);
    figure.root.visible = hero.invuln <= 0 || Math.floor(run.time * BLINKS) % 2 === 1;
    figure.tint(hero.hurtT > 0 ? "#ff8080" : "#ffffff");
    this.placeShadow(at);
  }

  dispose(): void {
    this.figure.dispose();
  }

  private pose(hero: Plat3dHero, speed: number, playing: boolean): void {
    const { figure } = this;
    if (hero.dead > 0) figure.play("death");
    else if (hero.goal > CHEER_AT) figure.play("fight");
    else if (hero.goal > 0) figure.pose("run", 3);
    else if (!playing) figure.play("idle");
    else if (hero.pound !== "none") figure.pose("run", 1);
    else if (!hero.grounded) figure.pose("run", hero.vel[1] > 0 ? 2 : 5);
    else figure.play(speed > 0.4 ? "run" : "idle");
  }

  private placeShadow(at: Vector3): void {
    const { hero } = this.run;
    const floor = this.floorUnder();
    this.shadow.visible = floor !== null && hero.dead === 0;
    if (floor === null) return;
    this.shadow.position.set(at.x, floor + 0.02, at.z);
    this.shadow.scale.setScalar(Math.max(0.35, 1 - (feetOf(hero) - floor) / 8));
  }

  private floorUnder(): number | null {
    const { hero, objects, world } = this.run;
    const [x, y, z] = hero.pos;
    let floor = world.floorBelow(cellOf(x), cellOf(z), y);
    for (const { max, min } of objects.boxes) {
      const over = x > min[0] && x < max[0] && z > min[2] && z < max[2] && max[1] <= y;
      if (over && (floor === null || max[1] > floor)) floor = max[1];
    }
    return floor;
  }
}

function spinOf({ flip, longJump, pound, poundT }: Plat3dHero): number {
  if (longJump) return 0.9;
  if (pound === "spin") return (poundT / PLAT3D_PHYSICS.poundFreeze) * 2 * Math.PI;
  return flip > 0 ? (1 - flip) * 2 * Math.PI : 0;
}

/** The figure's height as a factor, from flat to long. */
function shapeOf({ grounded, pound, squash }: Plat3dHero, ducks: boolean): number {
  const height = 1 - (squash > 0 ? 0.35 : 0.25) * squash;
  return ducks && grounded && pound === "none" ? Math.min(0.7, height) : height;
}
