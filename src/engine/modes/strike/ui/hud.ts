// Everything that shows over the match: the HUD, and one card at a time (lobby, shop, result).
import { html } from "../../../core/markup";
import { CardLayer } from "../../../kit/cards/card-layer";
import { icon } from "../../../kit/cards/pieces";
import type { ScreenPlaces } from "../../../kit/screen-places";
import { translate } from "../../../texts/translate";
import { makeDiv } from "../../../ui/pieces";
import type { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import { Signature, whenChanged } from "./changes";
import { KillFeed } from "./kill-feed";
import { MiniMap } from "./mini-map";
import { NameLabels } from "./name-labels";
import { OwnPanel } from "./own-panel";
import { boardHtml } from "./scoreboard";
import { TopBar } from "./top-bar";
import "./hud.css";
import "./cards.css";

/** What the picture knows and the match doesn't. */
export interface StrikeHudFrame {
  /** Half the angle within which shots scatter. */
  spread: number;
  scoped: boolean;
  /** Whether something stops the shot before it reaches what the crosshair shows. */
  blocked: boolean;
  showCross: boolean;
  hint: string;
}

const BANNER_SECONDS = 2.6;
const HIT_SECONDS = 0.25;
/** The red stays for a third of a second before it fades, so that hits in quick succession don't make it flicker. */
const HURT_SECONDS = 0.75;
const GOLD = "#ffe27a";

type Vars = Readonly<Record<string, string | number>>;

const PARTS = [
  "top",
  "feed",
  "labels",
  "scope",
  "hurt",
  "cross",
  "hit",
  "banner",
  "bar",
  "hint",
  "bottom",
  "board",
] as const;
type Part = (typeof PARTS)[number];

export class StrikeHud {
  readonly cards: CardLayer;
  readonly feed: KillFeed;
  readonly labels: NameLabels;
  readonly map: MiniMap;

  private readonly root = makeDiv("rf-hud");
  private readonly parts: Readonly<Record<Part, HTMLDivElement>>;
  private readonly top: TopBar;
  private readonly own: OwnPanel;
  private boardOpen = false;
  private readonly boardShown = new Signature();
  private bannerT = 0;
  private hitT = 0;
  private hurtT = 0;

  constructor(parent: HTMLElement, places: ScreenPlaces, sound: (name: string) => void, pause: () => void) {
    const parts = PARTS.map((name) => [name, makeDiv(`rf-${name}`)] as const);
    this.parts = Object.fromEntries(parts) as Record<Part, HTMLDivElement>;
    const canvas = document.createElement("canvas");
    canvas.className = "rf-mini";
    const { bar, board, bottom, cross, feed, labels, top } = this.parts;
    cross.innerHTML = "<i></i><i></i><i></i><i></i><b></b>";
    bar.innerHTML = "<span></span><i><u></u></i>";
    board.classList.add("k-panel");
    const pauseButton = document.createElement("button");
    pauseButton.type = "button";
    pauseButton.className = "k-pause rf-pause";
    pauseButton.innerHTML = icon("❚❚").text;
    pauseButton.ariaLabel = translate("Pausa");
    pauseButton.addEventListener("click", pause);
    this.root.append(...Object.values(this.parts), canvas, pauseButton);
    this.top = new TopBar(top);
    this.own = new OwnPanel(bottom);
    this.feed = new KillFeed(feed);
    this.labels = new NameLabels(labels, places);
    this.map = new MiniMap(canvas);
    this.cards = new CardLayer(this.root, sound);
    parent.append(this.root);
  }

  setPlaying(on: boolean): void {
    this.root.classList.toggle("play", on);
  }

  /** Shows only this line over the picture. An empty line brings the HUD back. */
  lookOn(line: string): void {
    this.root.classList.toggle("looks-on", line !== "");
    this.setHint(line);
  }

  /** Removes what is left of the last match. */
  clear(): void {
    this.feed.clear();
    this.bannerT = this.hitT = this.hurtT = 0;
    this.boardOpen = false;
    this.parts.board.classList.remove("on");
    // Other agents play now, perhaps with the same scores, so the table must be written again.
    this.boardShown.forget();
  }

  setBoard(match: StrikeMatch, human: StrikeAgent, open: boolean): void {
    if (open === this.boardOpen) return;
    this.boardOpen = open;
    this.parts.board.classList.toggle("on", open);
    if (open) this.drawBoard(match, human);
  }

  banner(title: string, colour = GOLD, sub = "", vars?: Vars): void {
    this.bannerT = BANNER_SECONDS;
    this.parts.banner.innerHTML = html`
      <b style="color:${colour}">${translate(title, vars)}</b><span>${sub && translate(sub, vars)}</span>`.text;
  }

  hitMarker(head: boolean): void {
    this.hitT = HIT_SECONDS;
    this.parts.hit.classList.toggle("head", head);
  }

  hurt(): void {
    this.hurtT = HURT_SECONDS;
  }

  setCrossColour(colour: string): void {
    this.root.style.setProperty("--rf-cross", colour);
  }

  /** Puts crosshair and hit mark at this place, given as shares of the picture. */
  aimAt(x: number, y: number): void {
    this.setAimX(x);
    this.setAimY(y);
  }

  update(match: StrikeMatch, human: StrikeAgent, dt: number, frame: StrikeHudFrame): void {
    this.top.update(match, human);
    this.own.update(human, match.bombMode);
    this.feed.update(dt);
    this.fade(dt);
    this.aim(human, frame);
    this.showUse(match, human);
    this.setHint(frame.hint);
    if (this.boardOpen) this.drawBoard(match, human);
  }

  dispose(): void {
    this.cards.dispose();
    this.root.remove();
  }

  private drawBoard(match: StrikeMatch, human: StrikeAgent): void {
    const { boardShown } = this;
    for (const { alive, assists, deaths, kills, money } of match.agents)
      boardShown.add(alive).add(assists).add(deaths).add(kills).add(money);
    boardShown.add(match.score[0]).add(match.score[1]).add(match.sides[0]);
    if (boardShown.changed) this.parts.board.innerHTML = boardHtml(match, human).text;
  }

  private fade(dt: number): void {
    this.bannerT = Math.max(0, this.bannerT - dt);
    this.hitT = Math.max(0, this.hitT - dt);
    this.hurtT = Math.max(0, this.hurtT - dt);
    this.setBannerOpacity(Math.min(1, this.bannerT));
    this.setNews(this.bannerT > 0);
    this.setHitOpacity(Math.min(1, 5 * this.hitT));
    this.setHurtOpacity(Math.min(0.8, 2 * this.hurtT));
  }

  private aim({ alive }: StrikeAgent, { blocked, scoped, showCross, spread }: StrikeHudFrame): void {
    this.setCross(showCross && alive && !scoped);
    this.setBlocked(blocked);
    this.setScope(scoped && alive);
    this.setGap(Math.round(Math.min(60, 5 + 420 * spread)));
  }

  private showUse({ cfg }: StrikeMatch, { hasBomb, useT }: StrikeAgent): void {
    this.setBar(useT > 0);
    if (useT <= 0) return;
    this.setBarText(translate(hasBomb ? "Plantando a cheesebomb…" : "Desarmando…"));
    this.setBarFill(Math.min(100, Math.round((100 * useT) / (hasBomb ? cfg.plantTime : cfg.defuseTime))));
  }

  private readonly setBannerOpacity = opacityOf(() => this.parts.banner);
  private readonly setNews = whenChanged<boolean>((on) => this.root.classList.toggle("news", on));
  private readonly setHitOpacity = opacityOf(() => this.parts.hit);
  private readonly setHurtOpacity = opacityOf(() => this.parts.hurt);
  private readonly setCross = whenChanged<boolean>((on) => this.parts.cross.classList.toggle("on", on));
  private readonly setBlocked = whenChanged<boolean>((on) =>
    this.parts.cross.classList.toggle("blocked", on),
  );
  private readonly setScope = whenChanged<boolean>((on) => this.parts.scope.classList.toggle("on", on));
  private readonly setBar = whenChanged<boolean>((on) => this.parts.bar.classList.toggle("on", on));
  private readonly setGap = whenChanged<number>((gap) =>
    this.parts.cross.style.setProperty("--gap", `calc(${gap}px / var(--z, 1))`),
  );
  private readonly setAimX = whenChanged<number>((x) =>
    this.root.style.setProperty("--aim-x", `${100 * x}%`),
  );
  private readonly setAimY = whenChanged<number>((y) =>
    this.root.style.setProperty("--aim-y", `${100 * y}%`),
  );
  private readonly setHint = whenChanged<string>((text) => {
    this.parts.hint.textContent = text;
  });
  private readonly setBarText = whenChanged<string>((text) => {
    this.parts.bar.firstElementChild!.textContent = text;
  });
  private readonly setBarFill = whenChanged<number>((percent) => {
    this.parts.bar.querySelector("u")!.style.width = `${percent}%`;
  });
}

/** Writes an opacity only when it has changed visibly. */
function opacityOf(element: () => HTMLElement): (opacity: number) => void {
  const write = whenChanged<number>((steps) => {
    element().style.opacity = String(steps / 20);
  });
  return (opacity) => write(Math.round(20 * opacity));
}
