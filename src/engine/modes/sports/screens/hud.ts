// What lies over a match: score, bowling card, who serves, the keys in the first seconds, and the panel with both
// sides before the start.
import "./hud.css";
// This sheet must come after the other one.
import "./bowling.css";
import { html, type Markup, raw } from "../../../core/markup";
import type { Device } from "../../../input/input";
import { icon } from "../../../kit/cards/pieces";
import { pressNames } from "../../../kit/hint-line";
import { colon, translate } from "../../../texts/translate";
import { glyphChanges } from "../../../ui/glyphs";
import { makeDiv, setMarkup } from "../../../ui/pieces";
import type { LiveMatch } from "../match/live-match";
import type { ScoreCard } from "../rules/ball-sport";
import type { Scoring } from "../rules/catalogue";
import type { Team } from "../rules/match-host";
import { setWord } from "../set-words";
import { face, faces, sportPicture } from "./pieces";

const TEAMS: readonly Team[] = [0, 1];
/** The kinds of scoring in which the HUD shows who serves. */
const SERVED: ReadonlySet<Scoring> = new Set(["rally", "pingpong", "tennis", "bowling"]);
const STATES = ["serve", "rally", "dead"] as const;
const DEVICES: readonly Device[] = ["keys", "pad", "touch"];

/** The words that depend on the devices of the players. */
export interface HudWords {
  device(): Device;
  /** Gives the keys of two players, or an empty text. */
  keys(): string;
  /** Gives the name of the key or button with which a player strikes, or null for a touch button. */
  hit(player: number): string | null;
}

export class MatchHud {
  private readonly score = makeDiv("sp-hud");
  private readonly versus = makeDiv("sp-vs hidden");
  private readonly pause: HTMLElement;
  /** The content that the page shows now. */
  private written = "";
  private live: LiveMatch | null = null;
  private seen = [0, 0, 0, 0];

  constructor(
    parent: HTMLElement,
    pause: () => void,
    private readonly words: HudWords,
  ) {
    const tools = makeDiv("chess-tools sp-tools");
    tools.innerHTML =
      html`<button type="button" aria-label="${translate("Pausa")}">${icon("⏸")}</button>`.text;
    this.pause = tools.querySelector("button")!;
    this.pause.addEventListener("click", pause);
    parent.append(this.score, tools, this.versus);
  }

  /** Must be called in every frame. It changes the page only when something new must be shown. While large words are
   * there, as `spoken` tells, nobody is asked to serve. */
  update(live: LiveMatch, spoken: boolean): void {
    const card = live.match.scoreCard;
    const flags =
      Number(live.hinting) +
      2 * Number(live.awaitsServe) +
      4 * Number(live.over) +
      8 * STATES.indexOf(live.match.state) +
      32 * DEVICES.indexOf(this.words.device()) +
      128 * Number(spoken);
    const frame = card ? 2 * card.frameNo() + card.turn : 0;
    const signs = glyphChanges();
    const { seen } = this;
    const same = seen[0] === live.changes && seen[1] === flags && seen[2] === frame && seen[3] === signs;
    if (live === this.live && same) return;
    this.live = live;
    seen[0] = live.changes;
    seen[1] = flags;
    seen[2] = frame;
    seen[3] = signs;
    this.score.classList.toggle("spoken", spoken);
    this.render(live);
  }

  private render(live: LiveMatch): void {
    [this.pause.title] = pressNames(["pause"], "keys");
    const markup = html`<div class="sp-bar">${side(live, 0)}<div class="sp-mid">${middle(live)}</div>${side(live, 1)}</div>
      ${live.match.scoreCard && bowlCard(live, live.match.scoreCard)}
      <p class="sp-prompt">${live.awaitsServe && live.info.serve && servePrompt(live, this.words)}</p>
      ${live.hinting && html`<p class="sp-hint">${this.words.keys()}</p>`}`;
    if (markup.text !== this.written) {
      this.written = markup.text;
      const next = document.createElement("template");
      next.innerHTML = markup.text;
      renew(this.score, next.content);
    }
    this.versus.classList.toggle("hidden", !live.versus);
    setMarkup(this.versus, live.versus ? versusPanel(live) : raw(""));
  }
}

/** Gives an element the content of another one, but keeps the elements that it has. For new ones, browsers calculate the
 * styles of the whole page again, which players would feel in the moment of a point. */
function renew(element: Element, next: ParentNode): void {
  const old = [...element.childNodes];
  const nodes = [...next.childNodes];
  nodes.forEach((node, i) => {
    const kept = old[i];
    if (kept?.isEqualNode(node)) return;
    if (kept instanceof Text && node instanceof Text) kept.data = node.data;
    else if (kept instanceof Element && node instanceof Element && kept.tagName === node.tagName) {
      for (const name of kept.getAttributeNames()) if (!node.hasAttribute(name)) kept.removeAttribute(name);
      for (const { name, value } of node.attributes) {
        if (kept.getAttribute(name) !== value) kept.setAttribute(name, value);
      }
      renew(kept, node);
    } else if (kept) kept.replaceWith(node);
    else element.append(node);
  });
  for (const node of old.slice(nodes.length)) node.remove();
}

function side(live: LiveMatch, team: Team): Markup {
  const { referee, info, plan, match } = live;
  const card = match.scoreCard;
  const serving = (card ? card.turn : referee.serveTeam) === team;
  const won = referee.sets[team];
  const pips = "●".repeat(won) + "○".repeat(Math.max(0, referee.setsToWin - won));
  const { chars, name } = plan.sides[team];
  return html`<div class="sp-side t${team}">
    <span class="sp-faces">${chars.map((id) => face(id, 42))}</span>
    <span class="sp-name"><span>${name}</span>${referee.setsToWin > 1 && html`<small>${pips}</small>`}</span>
    <b>${card ? card.totals()[team] : referee.score[team]}</b>
    ${SERVED.has(info.scoring) && html`<span class="sp-serve ${!serving && "off"}">${sportPicture(plan.sport)}</span>`}
  </div>`;
}

function middle(live: LiveMatch): string | Markup {
  const { referee, info, plan, match } = live;
  const card = match.scoreCard;
  const sign = sportPicture(plan.sport);
  if (card) return html`${sign} ${translate("Frame {n} de {m}", { n: card.frameNo(), m: card.frames })}`;
  if (info.scoring === "tennis") return live.tennisCall();
  if (referee.setsToWin > 1) return setWord(plan.sport, "number", referee.setNo);
  if (info.scoring === "goals" || info.scoring === "basket") {
    return html`${sign} ${translate("até {n}", { n: referee.target })}`;
  }
  return sign;
}

/** Tells the server which button to press. With two players, it also tells who serves. */
function servePrompt({ plan, info, match }: LiveMatch, words: HudWords): Markup {
  const player = match.server?.human ?? 0;
  const thumb = translate(info.touch.hit).toUpperCase();
  const name = words.hit(player);
  const parts = name === null ? [translate(info.serve)] : translate(info.serve).split(thumb);
  const text = parts.map((part, i) => html`${i > 0 && html`<kbd>${name}</kbd>`}${part}`);
  const { mode } = plan.setup;
  if (mode !== "2p" && mode !== "coop") return html`${text}`;
  return html`${translate(player === 1 ? "Jogador 2" : "Jogador 1")}${colon()}${text}`;
}

function bowlCard({ plan }: LiveMatch, card: ScoreCard): Markup {
  const totals = card.totals();
  const row = (team: Team) => {
    const marks = card.marks(team);
    const sums = card.card(team);
    const frames = Array.from({ length: card.frames }, (_, i) => {
      const balls = (marks[i] ?? "").split(" ").map((mark) => html`<i>${mark}</i>`);
      return html`<td><small>${balls}</small><b>${sums[i] ?? ""}</b></td>`;
    });
    return html`<tr class="t${team} ${card.turn === team && "on"}">
      <th>${face(plan.sides[team].chars[0], 24)}</th>${frames}<td class="sum"><b>${totals[team]}</b></td></tr>`;
  };
  return html`<table class="sp-bowling ${card.frames > 5 && "long"}">${TEAMS.map(row)}</table>`;
}

/** The panel with both sides before the first serve. */
function versusPanel({ plan }: LiveMatch): Markup {
  const side = (team: Team) =>
    html`<div class="t${team}">${faces(plan.sides[team].chars, 130)}<b>${plan.sides[team].name}</b></div>`;
  return html`${side(0)}<em>VS</em>${side(1)}`;
}
