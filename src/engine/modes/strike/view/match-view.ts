// What the two ways of showing a match have in common: over the shoulder, and from above.
import type { PerspectiveCamera, Vector3 } from "three";
import type { CodeInput } from "../../../contracts/mode";
import type { ComponentOf } from "../../../level/components";
import type { AimPointer } from "../pointer";
import type { StrikeAgent, StrikeCommand } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import type { AgentPlaces } from "./agent-places";

export interface MatchView {
  /** Direction of the view round the vertical axis, in radians. */
  readonly yaw: number;
  /** Whether the player looks through a scope. */
  readonly scoped: boolean;
  /** Whether something beside the player stops a shot before it reaches what the crosshair shows. */
  readonly blocked: boolean;
  /** Whether the player's own figure must be hidden, since it would fill the picture. */
  readonly hidesHuman: boolean;
  /** Call it when a match begins. */
  start(human: StrikeAgent): void;
  /** Whether the agent's place is in the picture. A view without this method can be turned to everybody. */
  shows?(agent: StrikeAgent): boolean;
  /** Call it when the player is back at his start. */
  faceAs(human: StrikeAgent): void;
  /** Turns the view. Call it once a frame, before the steps. */
  turn(dt: number, keys: CodeInput): void;
  /** Writes into the command where the player moves and aims in this step. `right` and `forward` are directions on the
   * screen, from -1 to 1. */
  steer(command: StrikeCommand, right: number, forward: number): void;
  place(dt: number): void;
}

/** What a view needs for its picture. */
export interface MatchSight {
  readonly cfg: ComponentOf<"strike">;
  readonly cam3d: PerspectiveCamera;
  readonly focus: Vector3;
  readonly pointer: AimPointer;
  readonly places: AgentPlaces;
  readonly sensitivity: () => number;
  /** The player's habits, which stay from match to match. */
  readonly habits: { firstPerson: boolean };
  readonly match: StrikeMatch;
  readonly human: StrikeAgent;
}

/** Whether the player sees the agent: always if it is in his own team, otherwise while somebody of his team sees
 * it. */
export function isRevealed({ phase }: StrikeMatch, human: StrikeAgent, agent: StrikeAgent): boolean {
  return agent.team === human.team || agent.seenT > 0 || phase === "end";
}

/** The agent whose view the player has. When he is out for the round, it is a friend's. */
export function followed({ match, human }: Pick<MatchSight, "match" | "human">): StrikeAgent {
  if (human.alive || !match.bombMode) return human;
  return match.agents.find(({ alive, team }) => alive && team === human.team) ?? human;
}
