// The cards before and after a match, as functions of what they show.
import { html, type Markup } from "../../../core/markup";
import { cardHtml } from "../../../kit/board/board-cards";
import { icon } from "../../../kit/cards/pieces";
import { quoted, translate } from "../../../texts/translate";
import { SPORTS_ROSTER } from "../athletes";
import type { LiveMatch } from "../match/live-match";
import type { CupRival } from "../match/sides";
import { loadCup, sportStats, sportsPrefs } from "../records";
import { SPORT_IDS, SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";
import { otherTeam, type Team } from "../rules/match-host";
import type { RivalDef } from "../rules/roster";
import { setWord } from "../set-words";
import { actButton, faces, labelled, menuButton, sportPicture, sportTitle } from "./pieces";

/** " · ×2" once the cup has been won. */
function titles(sport: SportId, sign: string): string {
  const won = loadCup(sport).titles;
  return won > 0 ? ` · ${sign}×${won}` : "";
}

/** Each sport's `data-a` is its level. */
export function hubCard(): Markup {
  const sport = (id: SportId) => {
    const { level, name } = SPORTS_CATALOGUE[id];
    const { played, wins, losses } = sportStats(id);
    const total = SPORTS_ROSTER.cups[id].rivals.length;
    return html`<button type="button" class="sp-sport" data-a="${level}">${sportPicture(id)}
      <b>${translate(name)}</b>
      <small><span>${icon("🏆")} ${loadCup(id).beaten}/${total}${titles(id, "")}</span>
        ${played > 0 && html`<span>${wins}✓ ${losses}✗</span>`}</small>
    </button>`;
  };
  return cardHtml(
    translate("Esportes"),
    html`<p>${translate("Escolha um esporte. Cada um tem a sua Copa do Queijo, partida rápida e 2 jogadores.")}</p>
      <div class="sp-hub">${SPORT_IDS.map(sport)}${menuButton()}</div>`,
    "sp-card wide",
  );
}

export const NEEDS_PAD = "Conecte antes um controle: o jogador 2 joga com ele";

/** The other sports' `data-a` are their levels. `lone`: nothing here could steer a second player. */
export function homeCard(sport: SportId, lone: boolean): Markup {
  const { rules, sizes } = SPORTS_CATALOGUE[sport];
  const cup = SPORTS_ROSTER.cups[sport];
  const beaten = translate("{n} de {total} rivais vencidos", {
    n: loadCup(sport).beaten,
    total: cup.rivals.length,
  });
  const mode = (act: string, sign: string, title: string, line: string, classes = "") =>
    html`<button type="button" class="sp-mode ${classes}" data-a="${act}">${icon(sign)}
      <span><b>${title}</b><small>${line}</small></span></button>`;
  const others = SPORT_IDS.filter((id) => id !== sport).map((id) => {
    const { level, name } = SPORTS_CATALOGUE[id];
    const label = translate(name);
    return html`<button type="button" data-a="${level}" title="${label}" aria-label="${label}">${sportPicture(id)}</button>`;
  });
  return cardHtml(
    sportTitle(sport),
    html`<div class="chess-told"><p>${translate(rules)}</p>
        ${mode("cup", "🏆", translate(cup.name), `${beaten}${titles(sport, "🏆")}`, "k-main")}
        ${mode("quick", "⚡", translate("Partida rápida"), translate("Contra a máquina, do seu jeito"))}
        ${mode(
          "2p",
          "👥",
          translate("2 jogadores"),
          translate(lone ? NEEDS_PAD : "Um contra o outro (mesmo teclado ou 2 controles)"),
        )}
        ${
          Math.max(...sizes) > 1 &&
          mode(
            "coop",
            "🤝",
            translate("Dupla com amigo"),
            translate(lone ? NEEDS_PAD : "2 jogadores no mesmo time contra a máquina"),
          )
        }
      </div>
      <div class="chess-acts"><div class="sp-others">${others}</div>
        <div class="chess-row">${actButton("hub", labelled("🏅", translate("Esportes")))}${menuButton()}</div>
      </div>`,
    "sp-card sp-home",
  );
}

/** "★★★" */
function strength({ level }: RivalDef): string {
  return "★".repeat(Math.max(1, Math.round(level * 5)));
}

const OWN_TEAM = ["", "Seu atleta", "Sua dupla", "Seu time"];

export function ladderCard(sport: SportId, team: readonly string[]): Markup {
  const { name, desc, rivals } = SPORTS_ROSTER.cups[sport];
  const { cupSize } = SPORTS_CATALOGUE[sport];
  const { beaten, titles: won } = loadCup(sport);
  /** A cup that was won begins again, and the ladder looks as it did before the first match. */
  const champion =
    won > 0 &&
    beaten === 0 &&
    html`<p class="sp-news">${icon("🏆")} ${translate("A copa é sua! Jogue de novo quando quiser.")}</p>`;
  const rung = (rival: RivalDef, i: number) => {
    const state = i < beaten ? "done" : i === beaten ? "next" : "locked";
    const lines = {
      done: `✓ ${translate("Vencido")}`,
      next: quoted(translate(rival.intro)),
      locked: icon("🔒"),
    };
    return html`<li class="${state}"><u>${i + 1}</u>
      ${faces(rival.chars.slice(0, cupSize), 40, state === "locked" ? "dark" : "")}
      <span><b>${translate(rival.name)}</b><small>${lines[state]}</small></span><em>${strength(rival)}</em></li>`;
  };
  const next = rivals[beaten]?.name ?? "";
  return cardHtml(
    translate(name),
    html`<div class="chess-fields">${champion || (desc && html`<p>${translate(desc)}</p>`)}
        <ol class="sp-ladder">${rivals.map(rung)}</ol></div>
      <div class="chess-acts"><div class="sp-mine">${faces(team, 40)}<span>${translate(OWN_TEAM[cupSize])}</span>
        ${actButton("change", translate("Trocar"))}</div>
        ${actButton("play", labelled("▶", translate("Jogar contra {nome}", { nome: next && translate(next) })), "k-main")}
        ${actButton("back", `← ${translate("Voltar")}`)}
      </div>`,
    "sp-card wide",
  );
}

/** `news` is what the cup says about it. */
export function resultCard(live: LiveMatch, winner: Team, rival: CupRival | null, news: string): Markup {
  const { sport, setup, sides } = live.plan;
  const two = setup.mode === "2p";
  const won = sides[winner].humans.length > 0;
  const title = two
    ? translate("{nome} venceu!", { nome: sides[winner].name })
    : translate(won ? "Vitória!" : "Derrota…");
  const line = rival && (won ? rival.def.lose : rival.def.win);
  const again =
    setup.mode === "cup"
      ? actButton("cup", labelled("🏆", translate(won ? "Próximo rival" : "Tentar de novo")), "k-main")
      : html`${actButton("rematch", labelled("🔁", translate("Revanche")), "k-main")}
          ${actButton("change", translate("Trocar atletas"))}`;
  return cardHtml(
    title,
    html`<div class="chess-told">
        <div class="sp-podium">${faces(sides[winner].chars, 104, "cheer")}</div>
        ${line && html`<div class="sp-quote">${faces(sides[otherTeam(0)].chars, 34)}<q>${translate(line)}</q></div>`}
        ${news && html`<p class="sp-news">${news}</p>`}
        ${scoreTable(live)}
      </div>
      <div class="chess-acts">${again}
        ${!won && sportsPrefs().level !== "easy" && actButton("settings", translate("Mudar a dificuldade"))}
        <div class="chess-row">${actButton("home", sportTitle(sport))}${menuButton()}</div>
      </div>`,
    "sp-card",
  );
}

function scoreTable({ info, plan, referee, stats }: LiveMatch): Markup {
  const row = (label: string, a: number, b: number | string, strong = false) => {
    const cell = (mine: number | string, other: number | string) =>
      html`<td>${strong && mine > other ? html`<b>${mine}</b>` : mine}</td>`;
    return html`<tr><th>${label}</th>${cell(a, b)}${cell(b, a)}</tr>`;
  };
  const single = info.sets.length === 0;
  const sets = referee.setLog.map(([a, b], i) =>
    row(single ? translate("Placar") : setWord(plan.sport, "number", i + 1), a, b, true),
  );
  const events = info.stats.map(([label, kind]) =>
    row(translate(label), ...(stats.c[kind] ?? ([0, 0] as const))),
  );
  return html`<table class="sp-table">
    <tr><th></th><th class="t0">${plan.sides[0].name}</th><th class="t1">${plan.sides[1].name}</th></tr>
    ${sets}${events}${info.rally && row(translate("Maior troca de bola"), stats.best, "")}
  </table>`;
}

/** Both sides before the first serve. */
export function versusPanel({ plan }: LiveMatch): Markup {
  const side = (team: Team) =>
    html`<div class="t${team}">${faces(plan.sides[team].chars, 130)}<b>${plan.sides[team].name}</b></div>`;
  return html`${side(0)}<em>VS</em>${side(1)}`;
}
