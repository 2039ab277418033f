// What both ways of looking at a match have in common: over the shoulder, and from above.
import type { PerspectiveCamera, Vector3 } from "three";
import type { CodeInput } from "../../../contracts/mode";
import type { ComponentOf } from "../../../level/components";
import type { AimPointer } from "../pointer";
import type { AgentCommand, StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import type { AgentPlaces } from "./agent-places";

export interface MatchView {
  /** Which way the picture looks, about the vertical axis. */
  readonly yaw: number;
  /** The player looks through a scope. */
  readonly scoped: boolean;
  /** Something beside the player stops the shot before it gets to what the crosshair shows. */
  readonly blocked: boolean;
  /** The player's own figure would stand in the picture. */
  readonly hidesHuman: boolean;
  /** Of a match. */
  start(human: StrikeAgent): void;
  /** The player stands at his start again. A view without it stays as he has turned it. */
  faceAs?(human: StrikeAgent): void;
  /** Once a frame, before the steps. */
  turn(dt: number, keys: CodeInput): void;
  /** Where one steers and aims in this step: `right` and `forward` are -1 to 1 on the screen. */
  steer(command: AgentCommand, right: number, forward: number): void;
  place(dt: number): void;
}

/** What a view looks with, and at. */
export interface MatchSight {
  readonly cfg: ComponentOf<"strike">;
  readonly camera: PerspectiveCamera;
  readonly focus: Vector3;
  readonly pointer: AimPointer;
  readonly places: AgentPlaces;
  readonly sensitivity: () => number;
  /** Stay from match to match. */
  readonly habits: { firstPerson: boolean };
  readonly match: StrikeMatch;
  readonly human: StrikeAgent;
}

/** The player sees his own team always, and enemies while somebody of his spots them. */
export function isRevealed({ phase }: StrikeMatch, human: StrikeAgent, agent: StrikeAgent): boolean {
  return agent.team === human.team || agent.seenT > 0 || phase === "end";
}

/** Whose eyes the player has: a friend's, when he is out for the round. */
export function followed({ match, human }: Pick<MatchSight, "match" | "human">): StrikeAgent {
  if (human.alive || !match.bombMode) return human;
  return match.agents.find(({ alive, team }) => alive && team === human.team) ?? human;
}
