// Shows a match from above, at a slant. The player's figure looks at the mouse, and the view turns by quarters.
import { Vector3 } from "three";
import type { CodeInput } from "../../../contracts/mode";
import { damp } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent, StrikeCommand } from "../rules/agent";
import { rayBoxEntry } from "../rules/arena";
import type { Side } from "../rules/arena-things";
import { STRIKE_WEAPONS } from "../rules/weapons";
import { followed, isRevealed, type MatchSight, type MatchView } from "./match-view";
import { stretchBelow } from "./stretch";

const QUARTER = Math.PI / 2;
const DIAGONAL = Math.PI / 4;
const TURN_RATE = 10;
const FOLLOW_RATE = 8;
/** Height of the chest, at which agents aim. */
const CHEST = 0.8;
const SCOPE_DISTANCE = 1.35;
/** How far the picture moves towards the mouse: at most, as a share of the mouse's distance, and that share while
 * aiming. */
const AHEAD = { most: 8, share: 0.22, aiming: 0.45 };
/** How far beside an enemy the mouse still points at it. */
const CATCH = 0.15;
/** Distance of the mouse from the figure below which it gives no direction. */
const TURNS_FROM = 0.2;

const ahead = new Vector3();
const target = new Vector3();
const way = new Vector3();
const chest = new Vector3();
const low: Vec3 = [0, 0, 0];
const high: Vec3 = [0, 0, 0];

export class IsoView implements MatchView {
  readonly hidesHuman = false;
  readonly scoped = false;
  readonly blocked = false;
  yaw = DIAGONAL;
  private yawTarget = DIAGONAL;
  private side: Side | null = null;
  private readonly aim = new Vector3();
  private readonly origin: Vec3 = [0, 0, 0];
  private readonly ray: Vec3 = [0, 0, 0];
  private readonly aimDir: Vec3 = [0, 0, 0];
  /** Height of the figures as they are drawn. */
  private readonly figureHeight: number;

  constructor(private readonly sight: MatchSight) {
    const { charHeight, isoElevation } = sight.cfg;
    this.figureHeight = charHeight * stretchBelow(isoElevation)[1];
  }

  start(human: StrikeAgent): void {
    // Without this the picture would glide here from the lobby, across the whole market.
    this.sight.focus.set(0, 0, 0);
    this.faceAs(human);
  }

  /** After the teams have changed sides, the enemies would come from below, where the picture shows less of the way. As
   * long as the side is the same, the player's own turns stay. */
  faceAs({ side, yaw }: StrikeAgent): void {
    if (side === this.side) return;
    this.side = side;
    this.yaw = this.yawTarget = Math.round((yaw - DIAGONAL) / QUARTER) * QUARTER + DIAGONAL;
  }

  shows({ pos: [x, y, z] }: StrikeAgent): boolean {
    chest.set(x, y + CHEST, z).project(this.sight.cam3d);
    return Math.abs(chest.x) < 1 && Math.abs(chest.y) < 1;
  }

  turn(_dt: number, { hit }: CodeInput): void {
    if (hit("KeyQ")) this.yawTarget -= QUARTER;
    if (hit("KeyE")) this.yawTarget += QUARTER;
  }

  steer(command: StrikeCommand, right: number, forward: number): void {
    const { human } = this.sight;
    const [x, y, z] = human.pos;
    way.copy(this.aimPoint(human)).sub(target.set(x, y + human.eyeH, z));
    command.yaw = Math.hypot(way.x, way.z) > TURNS_FROM ? Math.atan2(-way.x, -way.z) : human.yaw;
    command.pitch = 0;
    command.aimDir = way.normalize().toArray(this.aimDir);
    // Changes a direction on the screen into one in the world, and that into one relative to the figure's view.
    const turned = this.yaw - command.yaw;
    command.mx = Math.cos(turned) * right - Math.sin(turned) * forward;
    command.my = Math.sin(turned) * right + Math.cos(turned) * forward;
  }

  place(dt: number): void {
    const { cam3d, cfg, focus, human, places } = this.sight;
    const who = followed(this.sight);
    const gun = human.gun && STRIKE_WEAPONS[human.gun.id];
    this.yaw = damp(this.yaw, this.yawTarget, TURN_RATE, dt);
    places.find(who, target, CHEST);
    if (who === human && human.alive) {
      ahead.copy(this.aimPoint(human)).sub(target).setY(0);
      const far = Math.min(AHEAD.most, ahead.length());
      target.addScaledVector(ahead.normalize(), far * (human.aiming ? AHEAD.aiming : AHEAD.share));
    }
    if (focus.lengthSq() === 0) focus.copy(target);
    else focus.lerp(target, damp(0, 1, FOLLOW_RATE, dt));
    const elevation = (cfg.isoElevation * Math.PI) / 180;
    const distance = cfg.isoDistance * (human.aiming && gun?.scope ? SCOPE_DISTANCE : 1);
    cam3d.position
      .set(
        Math.sin(this.yaw) * Math.cos(elevation),
        Math.sin(elevation),
        Math.cos(this.yaw) * Math.cos(elevation),
      )
      .multiplyScalar(distance)
      .add(focus);
    cam3d.fov = cfg.isoFov;
    cam3d.lookAt(focus);
    cam3d.updateProjectionMatrix();
    cam3d.updateMatrixWorld();
  }

  /** The point at which the mouse aims: an enemy's chest, or the air at that height over the floor. */
  private aimPoint(agent: StrikeAgent): Vector3 {
    const { cam3d, pointer } = this.sight;
    const { aim } = this;
    aim.set((2 * pointer.x) / pointer.width - 1, 1 - (2 * pointer.y) / pointer.height, 0.5);
    aim.unproject(cam3d).sub(cam3d.position).normalize();
    cam3d.position.toArray(this.origin);
    aim.toArray(this.ray);
    const enemy = this.pointedEnemy(agent);
    const [x, y, z] = (enemy ?? agent).pos;
    if (enemy) return aim.set(x, y + CHEST, z);
    if (Math.abs(aim.y) < 1e-4) {
      return aim.set(x - Math.sin(agent.yaw), y + agent.eyeH, z - Math.cos(agent.yaw));
    }
    const far = Math.max(0, (y + CHEST - cam3d.position.y) / aim.y);
    return aim.multiplyScalar(far).add(cam3d.position);
  }

  private pointedEnemy(agent: StrikeAgent): StrikeAgent | null {
    const { match } = this.sight;
    let nearest: StrikeAgent | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const other of match.agents) {
      if (!other.alive || other.team === agent.team || !isRevealed(match, agent, other)) continue;
      const { body, head } = other.hitBoxes();
      for (let axis = 0; axis < 3; axis++) {
        low[axis] = body.min[axis] - CATCH;
        high[axis] = head.max[axis] + CATCH;
      }
      // The figures are higher than the bodies that shots can hit, and players point at what they see.
      high[1] = Math.max(high[1], other.pos[1] + this.figureHeight);
      const entry = rayBoxEntry(this.origin, this.ray, low, high);
      if (entry === null || entry >= least) continue;
      nearest = other;
      least = entry;
    }
    return nearest;
  }
}
