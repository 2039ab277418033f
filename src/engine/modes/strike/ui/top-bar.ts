// The score, the clock and who is still standing, at the top of the picture.
import { html, type Markup } from "../../../core/markup";
import { formatMinSec } from "../../../core/time-text";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import { STRIKE_TEAM_COLOURS } from "../roster";
import type { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import { Signature } from "./changes";
import "./top-bar.css";

/** The clock's text. It shows zero only when the time is really over. */
function formatRoundClock(seconds: number): string {
  return formatMinSec(Math.ceil(seconds));
}

function clock({ bomb, bombMode, phase, phaseT }: StrikeMatch): Markup {
  if (bombMode && bomb.state === "planted" && phase === "live") {
    return html`<strong class="hot">${icon("🧀")} ${formatRoundClock(bomb.timer)}</strong>`;
  }
  return html`<strong>${phase === "buy" && icon("🛒")} ${formatRoundClock(phaseT)}</strong>`;
}

function team({ agents, score }: StrikeMatch, of: number, colour: string): Markup {
  const marks = agents
    .filter((agent) => agent.team === of)
    .map(({ alive }) => html`<i class="${!alive && "off"}"></i>`);
  return html`<span class="rf-team" style="--c:${colour}"><span class="rf-marks">${marks}</span><b>${score[of]}</b></span>`;
}

function goal({ bombMode, cfg, round }: StrikeMatch, { side }: StrikeAgent): Markup {
  if (!bombMode) return html`${translate("Mayhem · {n} abates", { n: cfg.mayhemKills })}`;
  return html`
    ${translate("Rodada {n}", { n: round })} · ${translate("primeiro a {n}", { n: cfg.roundsToWin })}
    <em>${translate(side === "atk" ? "ATAQUE" : "DEFESA")}</em>`;
}

export class TopBar {
  private readonly shown = new Signature();

  constructor(private readonly el: HTMLElement) {}

  update(match: StrikeMatch, human: StrikeAgent): void {
    const { agents, bomb, phase, phaseT, round, score } = match;
    const { shown } = this;
    shown.add(score[0]).add(score[1]).add(Math.ceil(phaseT)).add(phase).add(round);
    shown.add(human.side).add(bomb.state).add(Math.ceil(bomb.timer));
    for (const agent of agents) shown.add(agent.alive);
    if (!shown.changed) return;
    const { team: own } = human;
    const [ours, theirs] = STRIKE_TEAM_COLOURS;
    this.el.innerHTML = html`
      <div>${team(match, own, ours)}${clock(match)}${team(match, 1 - own, theirs)}</div>
      <small>${goal(match, human)}</small>`.text;
  }
}
