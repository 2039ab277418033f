// Finds where agents are between two steps of the rules, so that they move evenly at any frame rate.
import type { Vector3 } from "three";
import type { StrikeAgent } from "../rules/agent";

/** Blocks. An agent that has moved farther than this in one step was put at another place. */
const JUMP = 1;

export class AgentPlaces {
  private readonly before = new Map<StrikeAgent, Float64Array>();
  /** How much of the next step has passed, from 0 to 1. */
  share = 1;

  /** Stores where all agents are. Call it before each step. */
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

  /** Writes the place of the agent's feet, or of a point this far above them. */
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
