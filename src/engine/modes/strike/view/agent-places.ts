// Where agents stand between two steps of the rules, so that they move evenly at any frame rate.
import type { Vector3 } from "three";
import type { StrikeAgent } from "../rules/agent";

/** Nobody runs so far in one step: he was put there. */
const JUMP = 1;

export class AgentPlaces {
  private readonly before = new Map<StrikeAgent, Float64Array>();
  /** How far the next step has come. */
  share = 1;

  /** Before each step. */
  remember(agents: readonly StrikeAgent[]): void {
    for (const agent of agents) {
      let before = this.before.get(agent);
      if (!before) {
        before = new Float64Array(3);
        this.before.set(agent, before);
      }
      before.set(agent.pos);
    }
  }

  /** His feet, or so far above them. */
  find(agent: StrikeAgent, into: Vector3, above = 0): Vector3 {
    const { pos } = agent;
    into.set(pos[0], pos[1] + above, pos[2]);
    const before = this.before.get(agent);
    if (!before) return into;
    const back = 1 - this.share;
    const dx = before[0] - pos[0];
    const dy = before[1] - pos[1];
    const dz = before[2] - pos[2];
    if (Math.abs(dx) + Math.abs(dy) + Math.abs(dz) > JUMP) return into;
    into.x += dx * back;
    into.y += dy * back;
    into.z += dz * back;
    return into;
  }

  clear(): void {
    this.before.clear();
  }
}
