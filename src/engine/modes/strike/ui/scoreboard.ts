// The table of both teams, which shows during the match and on its result.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { rosterColour, STRIKE_TEAM_COLOURS } from "../roster";
import type { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import "./scoreboard.css";

/** The headings of the columns. In every language they have one or two letters. */
const COUNTS = ["Abates (placar)", "Mortes (placar)", "Assistências (placar)"] as const;

function rank(agent: StrikeAgent, human: StrikeAgent, paid: boolean): Markup {
  const { alive, assists, deaths, kills, money, name, sheet } = agent;
  return html`
    <tr class="${agent === human && "me"} ${!alive && "dead"}">
      <th scope="row"><i style="--c:${rosterColour(sheet)}"></i>${name}</th>
      <td>${kills}</td><td>${deaths}</td><td>${assists}</td><td>${paid && `¢ ${money}`}</td>
    </tr>`;
}

function table(match: StrikeMatch, team: 0 | 1, human: StrikeAgent): Markup {
  const { agents, bombMode, score, sides } = match;
  const own = team === human.team;
  const side = bombMode && ` · ${translate(sides[team] === "atk" ? "Ataque" : "Defesa")}`;
  const ranked = agents.filter((agent) => agent.team === team).sort((a, b) => b.kills - a.kills);
  return html`
    <table>
      <caption style="color:${STRIKE_TEAM_COLOURS[own ? 0 : 1]}">
        ${translate(own ? "Seu time" : "Inimigos")}${side} — ${score[team]}
      </caption>
      <tr><td></td>${COUNTS.map((name) => html`<td>${translate(name)}</td>`)}<td></td></tr>
      ${ranked.map((agent) => rank(agent, human, bombMode && own))}
    </table>`;
}

export function boardHtml(match: StrikeMatch, human: StrikeAgent): Markup {
  return html`<div class="rf-tables">${table(match, 0, human)}${table(match, 1, human)}</div>`;
}
