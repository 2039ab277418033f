// The cards before and after a match. Each function builds one from what it shows.
import "./cards.css";
import "./result.css";
import { html, type Markup } from "../../../core/markup";
import { cardHtml } from "../../../kit/board/board-cards";
import { icon } from "../../../kit/cards/pieces";
import { colon, quoted, translate } from "../../../texts/translate";
import { artUrl, picture } from "../../../ui/pieces";
import { SPORTS_ROSTER } from "../athletes";
import type { LiveMatch } from "../match/live-match";
import type { CupNews } from "../match/results";
import type { CupRival } from "../match/sides";
import { loadCup, sportStats, sportsPrefs } from "../records";
import { SPORT_IDS, SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";
import { otherTeam, type Team } from "../rules/match-host";
import type { RivalDef } from "../rules/roster";
import { setWord } from "../set-words";
import type { PlayMode } from "../setup";
import { actButton, faces, labelled, menuButton, sportPicture, sportTitle } from "./pieces";

/** Tells how far the player is in a cup: the current run, and how often the cup was won. After a win, the next run is
 * shown only when its first rival is beaten. */
function cupState(sport: SportId, run: string): string {
  const { beaten, titles } = loadCup(sport);
  if (titles === 0) return run;
  return beaten > 0 ? `${run} · ×${titles}` : `×${titles}`;
}

/** Gives the sports whose cup the player hasn't won yet. It begins with the one after `sport`. */
function openCups(sport: SportId): SportId[] {
  const from = SPORT_IDS.indexOf(sport) + 1;
  const others = [...SPORT_IDS.slice(from), ...SPORT_IDS.slice(0, from)];
  return others.filter((id) => loadCup(id).titles === 0 && SPORTS_ROSTER.cups[id].rivals.length > 0);
}

/** The card on which the player chooses a sport. The action of each button is the id of its level. */
export function hubCard(): Markup {
  const sport = (id: SportId) => {
    const { level, name } = SPORTS_CATALOGUE[id];
    const { played, wins, losses } = sportStats(id);
    const total = SPORTS_ROSTER.cups[id].rivals.length;
    return html`<button type="button" class="k-paper sp-sport" data-a="${level}">${sportPicture(id)}
      <b>${translate(name)}</b>
      <small><span>${icon("🏆")} ${cupState(id, `${loadCup(id).beaten}/${total}`)}</span>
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

/** The first card of a sport. Buttons to other sports have the id of their level as action. `points` is the length of
 * a set that the player has chosen, and `lacksPad` is true when a second player has nothing to play with. */
export function homeCard(sport: SportId, points: number, lacksPad: boolean): Markup {
  const { rules, sizes } = SPORTS_CATALOGUE[sport];
  const cup = SPORTS_ROSTER.cups[sport];
  const { beaten, titles } = loadCup(sport);
  const state =
    titles > 0 && beaten === 0
      ? translate("A copa é sua! Jogue de novo quando quiser.")
      : cupState(sport, beatenText(beaten, cup.rivals.length));
  const mode = (act: string, sign: string, title: string, line: string, look = "k-paper") =>
    html`<button type="button" class="${look} sp-mode" data-a="${act}">${icon(sign)}
      <span><b>${title}</b><small>${line}</small></span></button>`;
  const others = SPORT_IDS.filter((id) => id !== sport).map((id) => {
    const { level, name } = SPORTS_CATALOGUE[id];
    const label = translate(name);
    return html`<button type="button" class="k-paper" data-a="${level}" title="${label}" aria-label="${label}">${sportPicture(id)}</button>`;
  });
  return cardHtml(
    sportTitle(sport),
    html`<div class="chess-told"><p>${translate(rules, { n: points })}</p>
        ${mode("cup", "🏆", translate(cup.name), state, "k-main")}
        ${mode("quick", "⚡", translate("Partida rápida"), translate("Contra a máquina, do seu jeito"))}
        ${mode(
          "2p",
          "👥",
          translate("2 jogadores"),
          translate(lacksPad ? NEEDS_PAD : "Um contra o outro (mesmo teclado ou 2 controles)"),
        )}
        ${
          Math.max(...sizes) > 1 &&
          mode(
            "coop",
            "🤝",
            translate("Dupla com amigo"),
            translate(lacksPad ? NEEDS_PAD : "2 jogadores no mesmo time contra a máquina"),
          )
        }
      </div>
      <div class="chess-acts"><div class="sp-others">${others}</div>
        <div class="chess-row">${actButton("hub", labelled("🏅", translate("Esportes")))}${menuButton()}</div>
      </div>`,
    "sp-card sp-home",
  );
}

function beatenText(n: number, total: number): string {
  return translate("{n} de {total} rivais vencidos", { n, total });
}

/** Gives a rival's strength as stars, such as "★★★". */
function strength({ level }: RivalDef): string {
  return "★".repeat(Math.max(1, Math.round(level * 5)));
}

const OWN_TEAM = ["", "Seu atleta", "Sua dupla", "Seu time"];

export function ladderCard(sport: SportId, team: readonly string[]): Markup {
  const { name, desc, rivals } = SPORTS_ROSTER.cups[sport];
  const { cupSize } = SPORTS_CATALOGUE[sport];
  const { beaten, titles: won } = loadCup(sport);
  /** After a win, the cup begins again. */
  const champion =
    won > 0 &&
    beaten === 0 &&
    html`<p class="sp-news">${icon("🏆")} ${translate("A copa é sua! Jogue de novo quando quiser.")}</p>`;
  const rung = (rival: RivalDef, i: number) => {
    // After a won cup, all rivals are known.
    const state = i === beaten ? "next" : i < beaten || won > 0 ? "done" : "locked";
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

/** The card after a match. `news` is what the match has changed in the cup. */
export function resultCard(
  live: LiveMatch,
  winner: Team,
  rival: CupRival | null,
  news: CupNews | null,
): Markup {
  const { sport, setup, sides } = live.plan;
  const won = sides[winner].humans.length > 0;
  const line = rival && (won ? rival.def.lose : rival.def.win);
  const told = news?.champion ? championLines(sport, news) : news?.joined ? [news.joined] : [];
  return cardHtml(
    news?.champion
      ? html`${icon("🏆")} ${translate("Campeão da {copa}!", { copa: translate(SPORTS_ROSTER.cups[sport].name) })}`
      : resultTitle(live, winner),
    html`<div class="chess-told">
        <div class="sp-podium">${faces(sides[winner].chars, 104, "cheer")}
          ${news?.champion && artUrl(TROPHY) && picture(TROPHY, "sp-trophy")}</div>
        ${line && html`<div class="sp-quote">${faces(sides[otherTeam(0)].chars, 34)}<q>${translate(line)}</q></div>`}
        ${told.map((text) => html`<p class="sp-news">${text}</p>`)}
        ${scoreTable(live)}
      </div>
      <div class="chess-acts">${news?.champion ? afterTitle(sport) : again(setup.mode, won)}
        ${!won && sportsPrefs().level !== "easy" && actButton("settings", translate("Mudar a dificuldade"))}
        <div class="chess-row">${actButton("home", sportTitle(sport))}${menuButton()}</div>
      </div>`,
    news?.champion ? "sp-card wide" : "sp-card",
  );
}

const TROPHY = "queijo_copa";

function resultTitle({ plan }: LiveMatch, winner: Team): string {
  const { name, humans } = plan.sides[winner];
  if (plan.setup.mode === "2p") return translate("{nome} venceu!", { nome: name });
  return translate(humans.length > 0 ? "Vitória!" : "Derrota…");
}

function again(mode: PlayMode, won: boolean): Markup {
  if (mode === "cup") {
    return actButton("cup", labelled("🏆", translate(won ? "Próximo rival" : "Tentar de novo")), "k-main");
  }
  return html`${actButton("rematch", labelled("🔁", translate("Revanche")), "k-main")}
    ${actButton("change", translate("Trocar atletas"))}`;
}

/** Gives the lines for a won cup: new athletes, the number of beaten rivals, and how many cups are won. */
function championLines(sport: SportId, { joined }: CupNews): string[] {
  const { length } = SPORTS_ROSTER.cups[sport].rivals;
  const open = openCups(sport).length;
  const cups =
    open === 0
      ? translate("Todas as copas são suas!")
      : `${translate("Copas ganhas")}${colon()}${SPORT_IDS.length - open}/${SPORT_IDS.length}`;
  return [joined, `${beatenText(length, length)} · ${cups}`].filter((text) => text !== "");
}

/** The buttons after a won cup: to the next cup that isn't won yet, and to this one again. */
function afterTitle(sport: SportId): Markup {
  const replay = (classes: string) =>
    actButton("cup", labelled("🔁", translate("Jogar esta copa de novo")), classes);
  const next = openCups(sport)[0];
  if (!next) return replay("k-main");
  const { level, name } = SPORTS_CATALOGUE[next];
  const label = translate("Próxima copa: {esporte}", { esporte: translate(name) });
  return html`${actButton(level, html`${sportPicture(next)} ${label}`, "k-main")}${replay("")}`;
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
