// Chooses which agents have a name or a health bar in the picture, and which badges have a name.
import { type PerspectiveCamera, Vector3 } from "three";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import type { NameLabels } from "../ui/name-labels";
import type { AgentFigure } from "./agent-figure";
import { isRevealed } from "./match-view";
import { BADGE_FOOT } from "./tombstone";

/** Height of a name above the head of a figure that is as high as its agent's body. */
const OVER_HEAD = 0.35;
/** Distance up to which enemies and badges have labels, when the camera is behind the shoulder. */
const FARTHEST = 25;
/** Places up to this far from the picture's middle count as visible, in halves of its width and height. */
const MARGIN = 1.1;
/** Added to the rank of beaten agents, so that all living ones come before them. */
const BEATEN = 1000;
/** An agent with a label keeps it until another one is nearer by this much. Otherwise labels would flicker. */
const KEPT = 2;
/** Distance from the middle of a figure to its side, and to the outside of the ring round the player's. */
const SIDE = { other: 0.45, player: 0.8 };
const NONE = Number.POSITIVE_INFINITY;

interface Ranked {
  readonly figure: AgentFigure;
  readonly at: Vector3;
  rank: number;
}

const screen = new Vector3();
const up = new Vector3();
const right = new Vector3();
const corner = new Vector3();
const middle = new Vector3();

export class AgentLabels {
  /** All agents by rank. The list is sorted again in each frame and changes little. */
  private ranked: Ranked[] = [];
  private readonly from = [0, 0, 0] as Vec3;
  private readonly to = [0, 0, 0] as Vec3;

  constructor(
    private readonly cam3d: PerspectiveCamera,
    private readonly third: boolean,
    /** How much higher the figures are than the bodies that shots can hit. */
    private readonly taller: number,
  ) {}

  start(figures: readonly AgentFigure[]): void {
    this.ranked = figures.map((figure) => ({ figure, at: new Vector3(), rank: NONE }));
  }

  draw(match: StrikeMatch, human: StrikeAgent, labels: NameLabels): void {
    const { ranked } = this;
    if (!this.third) this.markFigures(human, labels);
    for (const each of ranked) {
      each.rank = this.rank(each, match, human);
      if (labels.shows(each.figure.agent.id)) each.rank -= KEPT;
    }
    sort(ranked);
    for (const { at, figure, rank } of ranked) {
      if (rank === NONE) break;
      const { agent, teamColour } = figure;
      const { alive, hasBomb, hp, id, name, team } = agent;
      if (!alive) labels.addBeaten(id, at, name, teamColour);
      else if (team === human.team) labels.addFriend(id, at, name, teamColour, hasBomb);
      else labels.addEnemy(id, at, teamColour, hp);
    }
    labels.finish();
  }

  /** From above, a name could lie on another agent's figure, which would be hard to recognise then. */
  private markFigures(human: StrikeAgent, labels: NameLabels): void {
    right.setFromMatrixColumn(this.cam3d.matrixWorld, 0);
    for (const { figure } of this.ranked) {
      const { agent, shown } = figure;
      if (!shown) continue;
      const height = agent.height + this.taller;
      figure.findOver(middle, height / 2);
      figure.findOver(corner, height).addScaledVector(right, agent === human ? SIDE.player : SIDE.other);
      labels.keepOff(agent.id, middle, corner);
    }
  }

  /** Finds the label's place and returns its rank. The lowest rank comes first. `NONE` means no label. */
  private rank({ at, figure }: Ranked, match: StrikeMatch, human: StrikeAgent): number {
    const { agent } = figure;
    const { cam3d } = this;
    if (!agent.alive) {
      // In Mayhem many agents fall. Names on the ground would hide those who stand behind them.
      if ((this.third && !match.bombMode) || !figure.findBadge(at)) return NONE;
    } else if (agent === human || !isRevealed(match, human, agent)) return NONE;
    else figure.findOver(at, agent.height + this.taller + OVER_HEAD);
    const far = at.distanceTo(cam3d.position);
    const friend = agent.alive && agent.team === human.team;
    if (this.third && !friend && far > FARTHEST) return NONE;
    const { x, y, z } = screen.copy(at).project(cam3d);
    if (z > 1 || Math.abs(x) > MARGIN || Math.abs(y) > MARGIN) return NONE;
    // The team must see who carries the bomb.
    if (agent.alive) return agent.hasBomb ? 0 : far;
    // What hides the badge also hides its name.
    if (!match.arena.see(cam3d.position.toArray(this.from), at.toArray(this.to))) return NONE;
    at.addScaledVector(up.setFromMatrixColumn(cam3d.matrixWorld, 1), -BADGE_FOOT * far);
    return BEATEN + far;
  }
}

/** Sorts the list itself, since the built-in sorting makes garbage. */
function sort(ranked: Ranked[]): void {
  for (let i = 1; i < ranked.length; i++) {
    const each = ranked[i];
    let at = i;
    for (; at > 0 && ranked[at - 1].rank > each.rank; at--) ranked[at] = ranked[at - 1];
    ranked[at] = each;
  }
}
