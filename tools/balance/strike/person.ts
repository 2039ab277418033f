// A simulated player with mouse and keys who looks over the hero's shoulder. He turns only to enemies that he has
// seen for a while, aims with an unsteady hand, and stands still to shoot. His ways, purchases and grenades are a
// bot's.
import { PerspectiveCamera, Vector3 } from "three";
import type { Rng } from "../../../src/engine/core/random";
import type { Vec3 } from "../../../src/engine/level/level-def";
import type { StrikeAgent, StrikeCommand } from "../../../src/engine/modes/strike/rules/agent";
import { angleDiff } from "../../../src/engine/modes/strike/rules/bot-brain";
import type { StrikeMatch } from "../../../src/engine/modes/strike/rules/match";
import { AgentPlaces } from "../../../src/engine/modes/strike/view/agent-places";
import type { MatchSight } from "../../../src/engine/modes/strike/view/match-view";
import { ThirdView } from "../../../src/engine/modes/strike/view/third-view";

const REACTION = 0.3;
/** Half the angle that the screen shows, in radians. */
const HALF_VIEW = 0.7;
/** Share of the way to the target that the hand moves in a second. */
const HAND = 9;
const TREMBLES = 0.022;
const GOOD_ENOUGH = 0.05;
const BURST = { shots: 5, pause: 0.3 };
const NO_KEYS = { held: () => false, hit: () => false };
/** At this sensitivity, one pixel of the mouse turns the view by one radian. */
const RADIANS = 1 / 0.0022;

export class Person {
  private target: StrikeAgent | null = null;
  private seen = 0;
  private burst = 0;
  private pause = 0;
  private steadyT = 0;
  private offX = 0;
  private offY = 0;
  private readonly eye: Vec3 = [0, 0, 0];
  private readonly head: Vec3 = [0, 0, 0];
  private readonly chest: Vec3 = [0, 0, 0];
  private readonly cam3d = new PerspectiveCamera(60, 1.6, 0.05, 400);
  private readonly mouse = { dx: 0, dy: 0, right: false };
  private readonly view: ThirdView;

  constructor(
    private readonly match: StrikeMatch,
    readonly agent: StrikeAgent,
    private readonly random: Rng,
  ) {
    this.view = new ThirdView({
      cfg: { camDistance: 3, camFov: 60 },
      match,
      human: agent,
      cam3d: this.cam3d,
      focus: new Vector3(),
      places: new AgentPlaces(),
      habits: { firstPerson: false },
      pointer: this.mouse,
      sensitivity: () => RADIANS,
    } as unknown as MatchSight);
  }

  /** Changes the command that a bot would give in the player's place. */
  act(command: StrikeCommand, dt: number): void {
    const { agent, match } = this;
    const target = agent.alive && match.phase !== "buy" ? this.nearestInSight() : null;
    if (target !== this.target) {
      this.target = target;
      this.seen = 0;
    }
    this.pause -= dt;
    if (command.slot === 0 && agent.slot === 3) return;
    command.fire = command.firePress = false;
    command.aimDir = undefined;
    this.seen += dt;
    const engaged = target !== null && this.seen >= REACTION;
    if (engaged) {
      command.mx = command.my = 0;
      command.use = command.jump = false;
      this.shootAt(target, command, dt);
    } else {
      this.turn(angleDiff(command.yaw, this.view.yaw), command.pitch - agent.pitch);
    }
    const { mx, my } = command;
    this.view.steer(command, mx, my);
  }

  private turn(yaw: number, pitch: number): void {
    this.mouse.dx = -yaw;
    this.mouse.dy = -pitch;
    this.view.turn(0, NO_KEYS);
    this.view.place(1);
  }

  private nearestInSight(): StrikeAgent | null {
    const { agent, chest, eye, head, match } = this;
    let best: StrikeAgent | null = null;
    let nearest = 60;
    agent.eye(eye);
    for (const other of match.agents) {
      if (!other.alive || other.team === agent.team) continue;
      const [dx, dz] = [other.pos[0] - eye[0], other.pos[2] - eye[2]];
      const away = Math.hypot(dx, dz) - (other === this.target ? 5 : 0);
      const off = Math.abs(angleDiff(Math.atan2(-dx, -dz), agent.yaw));
      if (away >= nearest || (off > HALF_VIEW && !agent.dmgBy.has(other))) continue;
      chest[0] = other.pos[0];
      chest[1] = other.pos[1] + 0.55 * other.height;
      chest[2] = other.pos[2];
      if (!match.arena.see(eye, other.eye(head)) && !match.arena.see(eye, chest)) continue;
      best = other;
      nearest = away;
    }
    return best;
  }

  private shootAt(target: StrikeAgent, command: StrikeCommand, dt: number): void {
    const { agent, random } = this;
    this.steadyT -= dt;
    if (this.steadyT <= 0) {
      this.steadyT = 0.25;
      this.offX = TREMBLES * (random() + random() - 1);
      this.offY = TREMBLES * (random() + random() - 1);
    }
    const { x, y, z } = this.cam3d.position;
    const [dx, dz] = [target.pos[0] - x, target.pos[2] - z];
    const away = Math.hypot(dx, dz);
    const yaw = Math.atan2(-dx, -dz) + this.offX;
    const pitch = Math.atan2(target.pos[1] + 0.65 * target.height - y, away) + this.offY;
    const share = Math.min(1, HAND * dt);
    const left = angleDiff(yaw, this.view.yaw);
    this.turn(left * share, (pitch - agent.pitch) * share);
    const width = Math.max(GOOD_ENOUGH, 0.35 / away);
    if (this.pause > 0 || Math.abs(left) > width) return;
    command.fire = true;
    command.firePress = agent.cooldown <= 0;
    if (agent.shotT > 0 || ++this.burst < BURST.shots) return;
    this.burst = 0;
    this.pause = BURST.pause;
  }
}
