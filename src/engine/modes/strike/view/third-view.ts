// Shows a match over the player's shoulder, out of his eyes, or through his scope. The mouse turns the view.
import { Vector3 } from "three";
import type { CodeInput } from "../../../contracts/mode";
import { clamp, damp } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent, StrikeCommand } from "../rules/agent";
import { rayBoxEntry } from "../rules/arena";
import { STRIKE_WEAPONS } from "../rules/weapons";
import { followed, type MatchSight, type MatchView } from "./match-view";

/** Radians for each pixel that the mouse moves. */
const MOUSE_TURN = 0.0022;
const AIM_TURN = 0.7;
const SCOPE_TURN = 0.35;
/** Radians a second while a key turns the view. */
const KEY_TURN = 2.4;
const KEY_TILT = 1.6;
const STEEPEST = 1.2;
const START_PITCH = -0.05;

/** Height above the eyes of the point round which the camera turns. */
const PIVOT = 0.18;
const SHOULDER = 0.7;
const AIM_SHOULDER = 0.9;
const AIM_DISTANCE = 0.55;
const WALL_GAP = 0.25;
const NEAREST = 0.2;
/** Distance at which the player's figure would fill the picture. */
const CLOSE = 1.1;
const ZOOM_RATE = 18;
const FARTHEST_AIM = 120;
const NEAREST_AIM = 2;
/** A shot that ends this much before its aim hits something else. */
const ASTRAY = 0.3;
/** Seconds for which something must stop the shot before the crosshair shows it. Otherwise the crosshair would flicker
 * along walls. */
const STEADY = 0.25;

const pivot = new Vector3();
const aside = new Vector3();
const forward = new Vector3();
const aim = new Vector3();
const eyes = new Vector3();

/** Writes the direction of a view. */
function lookAlong(yaw: number, pitch: number, into: Vector3): Vector3 {
  const flat = Math.cos(pitch);
  return into.set(-Math.sin(yaw) * flat, Math.sin(pitch), -Math.cos(yaw) * flat);
}

export class ThirdView implements MatchView {
  yaw = 0;
  scoped = false;
  private stopped = false;
  private stoppedT = 0;
  private pitch = START_PITCH;
  /** Whether a wall has pushed the camera into the figure's back. */
  private close = false;
  private readonly origin: Vec3 = [0, 0, 0];
  private readonly way: Vec3 = [0, 0, 0];

  constructor(private readonly sight: MatchSight) {}

  get hidesHuman(): boolean {
    return this.sight.habits.firstPerson || this.scoped || this.close;
  }

  get blocked(): boolean {
    return this.stoppedT > STEADY;
  }

  start(human: StrikeAgent): void {
    this.faceAs(human);
  }

  /** After the teams have changed sides, the player would look at the wall behind his start otherwise. */
  faceAs({ yaw }: StrikeAgent): void {
    this.yaw = yaw;
    this.pitch = START_PITCH;
  }

  turn(dt: number, { held, hit }: CodeInput): void {
    const { habits, pointer, sensitivity } = this.sight;
    if (hit("KeyV")) habits.firstPerson = !habits.firstPerson;
    const finer = this.scoped ? SCOPE_TURN : pointer.right ? AIM_TURN : 1;
    const share = MOUSE_TURN * sensitivity() * finer;
    const across = Number(held("ArrowLeft")) - Number(held("ArrowRight"));
    const up = Number(held("ArrowUp")) - Number(held("ArrowDown"));
    this.yaw += across * KEY_TURN * dt - pointer.dx * share;
    const pitch = this.pitch + up * KEY_TILT * dt - pointer.dy * share;
    this.pitch = clamp(pitch, -STEEPEST, STEEPEST);
    pointer.dx = pointer.dy = 0;
  }

  steer(command: StrikeCommand, right: number, ahead: number): void {
    command.yaw = this.yaw;
    command.pitch = this.pitch;
    command.mx = right;
    command.my = ahead;
    command.aimDir = this.aimDir(this.sight.human).toArray(this.way);
  }

  place(dt: number): void {
    const { cam3d, cfg, focus, human, places } = this.sight;
    this.stoppedT = this.stopped ? this.stoppedT + dt : 0;
    const who = followed(this.sight);
    const own = who === human;
    const aiming = own && human.aiming && human.alive;
    const gun = aiming && human.gun ? STRIKE_WEAPONS[human.gun.id] : null;
    this.scoped = gun?.scope ?? false;
    if (!own) {
      this.yaw = who.yaw;
      this.pitch = who.pitch;
    }
    places.find(who, focus, who.eyeH);
    lookAlong(this.yaw, this.pitch, forward);
    cam3d.fov = damp(cam3d.fov, gun?.zoomFov ?? cfg.camFov, ZOOM_RATE, dt);
    if (this.sight.habits.firstPerson || this.scoped) cam3d.position.copy(focus);
    else this.hang(aiming);
    cam3d.lookAt(aim.copy(cam3d.position).add(forward));
    cam3d.updateProjectionMatrix();
  }

  /** Puts the camera behind the shoulder, or nearer when a wall is there. */
  private hang(aiming: boolean): void {
    const { cam3d, cfg, focus, match } = this.sight;
    pivot.copy(focus).y += PIVOT;
    aside
      .set(Math.cos(this.yaw), 0, -Math.sin(this.yaw))
      .multiplyScalar(SHOULDER * (aiming ? AIM_SHOULDER : 1))
      .addScaledVector(forward, -cfg.camDistance * (aiming ? AIM_DISTANCE : 1));
    const length = aside.length();
    aside.divideScalar(length);
    const reach = length + WALL_GAP;
    pivot.toArray(this.origin);
    aside.toArray(this.way);
    let wall = match.arena.rayWorld(this.origin, this.way, reach);
    wall = match.arena.rayBreak(this.origin, this.way, wall, true)?.t ?? wall;
    const free = Math.max(NEAREST, wall - WALL_GAP);
    this.close = free < CLOSE;
    cam3d.position.copy(pivot).addScaledVector(aside, Math.min(length, free));
  }

  /** The direction from the eyes to what is in the middle of the picture. The search begins beside the player, since
   * things between him and the camera aren't meant. Friends aren't meant either, since bullets pass them. */
  private aimDir(agent: StrikeAgent): Vector3 {
    const { cam3d, match } = this.sight;
    const { agents, arena } = match;
    const [x, y, z] = agent.pos;
    eyes.set(x, y + agent.eyeH, z);
    lookAlong(this.yaw, this.pitch, forward);
    const depth = aim.copy(eyes).sub(cam3d.position).dot(forward);
    aim.copy(cam3d.position).addScaledVector(forward, Math.max(0, depth));
    aim.toArray(this.origin);
    forward.toArray(this.way);
    let far = arena.rayWorld(this.origin, this.way, FARTHEST_AIM);
    far = arena.rayBreak(this.origin, this.way, far, true)?.t ?? far;
    for (const other of agents) {
      if (!other.alive || other.team === agent.team) continue;
      const { body, head } = other.hitBoxes();
      far = Math.min(far, rayBoxEntry(this.origin, this.way, body.min, body.max) ?? far);
      far = Math.min(far, rayBoxEntry(this.origin, this.way, head.min, head.max) ?? far);
    }
    aim.addScaledVector(forward, Math.max(NEAREST_AIM, far)).sub(eyes);
    const reach = aim.length() - ASTRAY;
    aim.normalize();
    this.stopped = far > NEAREST_AIM && this.freeWay(reach) < reach;
    return aim;
  }

  /** How far a shot from the eyes flies towards its aim. A corner beside the player may stop it. */
  private freeWay(reach: number): number {
    const { arena } = this.sight.match;
    eyes.toArray(this.origin);
    aim.toArray(this.way);
    const wall = arena.rayWorld(this.origin, this.way, reach);
    return arena.rayBreak(this.origin, this.way, wall, true)?.t ?? wall;
  }
}
