// The match-3 controller. It leads the player from card to card, hands moves to the level, and passes its events on
// to picture, sounds and host.
import { Vector3 } from "three";
import { Delays } from "../../core/delays";
import { CanvasGame } from "../../kit/canvas-game";
import { grouped, starRow } from "../../kit/cards/pieces";
import type { ComponentOf } from "../../level/components";
import { translate } from "../../texts/translate";
import { starText } from "../../ui/pieces";
import type { CompleteStats } from "../../ui/screen-data";
import { bannerCard, introCard, offerCard } from "./cards/card-content";
import { Match3Hud } from "./cards/hud";
import { countEvent } from "./counters";
import { KeptWin } from "./kept-win";
import { type ControlledGame, HINTS, Match3Controls } from "./match3-controls";
import type { Match3Host } from "./match3-host";
import { PRAISED_CASCADE, playEvent } from "./match3-sounds";
import { Match3Board } from "./rules/board";
import { SPECIAL } from "./rules/board-state";
import { boardSetup, type Match3Config, readConfig, starCount } from "./rules/config";
import { type Match3Event, Match3Round } from "./rules/round";
import { anyStripe } from "./rules/swaps";
import { animalsInPlay } from "./view/animals";
import { Match3View } from "./view/match3-view";
import "./match3.css";

const MATCH3_EXTRA_MOVES = 5;
/** The words for a cascade of three steps, of four and so on. The last word is for all longer ones. */
const MATCH3_COMBO_WORDS = ["Ótimo!", "Incrível!", "Espetacular!", "Bicharada!"];
const BANNER_MS = 1400;
/** A player who has reached this share of each goal is told that it was close. */
const CLOSE = 0.8;
const HIGHEST_RATIO = 2;

export class Match3Game extends CanvasGame<Match3Host> implements ControlledGame {
  override readonly settings = {
    actions: { left: null, right: null, forward: null, back: null, confirm: null },
  };

  /** The level that is played, or null on the title. */
  round: Match3Round | null = null;
  readonly view: Match3View;

  private readonly cfg: Match3Config;
  private readonly pieces: readonly string[];
  protected readonly controls: Match3Controls;
  private readonly hud: Match3Hud;
  private readonly delays = new Delays();
  private readonly listeners = new AbortController();

  /** What is stored of the level that is played. */
  private win!: KeptWin;
  private extraUsed = false;
  private hudChanged = false;
  /** False while the rest of a bonus is played for a player who leaves. */
  private shows = true;

  constructor(component: ComponentOf<"match3">, host: Match3Host) {
    // Closing the intro card has a sound of its own.
    super(host, "m3", HIGHEST_RATIO, (name, act) => act !== "go" && host.sfx(name));
    this.cfg = readConfig(component, this.report);
    this.pieces = animalsInPlay(this.cfg.pieces);
    this.controls = new Match3Controls(this);
    this.layer.el.classList.add("m3-cover");
    this.hud = new Match3Hud(this.cfg, this.pieces, host.levelNo, () => host.pause());
    this.layer.hud.append(this.hud.el);
    this.view = new Match3View(this.layer, this.pieces, this.cfg.theme, this.hud.el);
    const { signal } = this.listeners;
    window.addEventListener("pagehide", () => this.keepBonus(), { signal });
    // Phones may close a hidden page without notice.
    document.addEventListener("visibilitychange", () => document.hidden && this.keepBonus(), { signal });
  }

  get takesMoves(): boolean {
    return this.active && this.round?.phase === "idle";
  }

  begin(): void {
    this.current.renew();
    this.delays.clear();
    this.extraUsed = false;
    this.win = new KeptWin(this.host, this.cfg);
    const board = new Match3Board(boardSetup(this.cfg, Date.now(), this.report));
    this.round = new Match3Round(board, this.cfg, (event) => this.hear(event), Math.random);
    this.layer.el.classList.remove("m3-cover");
    this.hud.update(this.round);
    this.view.show(this.round);
    this.showIntro();
  }

  idle(): void {
    this.current.renew();
    this.delays.clear();
    this.round = null;
    this.layer.cards.hide();
    this.layer.el.classList.add("m3-cover");
    this.view.show(null);
  }

  update(dt: number): void {
    const { round, host } = this;
    if (!round) return;
    if (round.phase === "intro" || round.phase === "lost") this.layer.cards.navigate(host.menuKeys);
    else if (this.takesMoves) this.controls.readKeys(host.input);
    round.update(dt);
  }

  override leave(): void {
    super.leave();
    this.keepBonus();
  }

  override dispose(): void {
    this.listeners.abort();
    super.dispose();
  }

  protected get onTitle(): boolean {
    return this.round === null;
  }

  protected get hints() {
    return this.round && !this.layer.cards.open ? HINTS : null;
  }

  protected show(dt: number): void {
    this.delays.update(dt);
    // The bar over the board is measured one frame after its texts have changed, when the page has laid it out.
    if (this.hudChanged) this.view.place();
    this.hudChanged = this.round !== null && this.hud.update(this.round);
    this.view.update(dt);
  }

  completeStats(): Partial<CompleteStats> {
    const { round } = this;
    if (!round) return {};
    return {
      time: grouped(round.board.score),
      crystals: String(round.movesMade),
      hits: `x${Math.max(1, round.bestCascade)}`,
      falls: String(round.specialsMade),
      stars: "",
      percent: starText(starCount(round.board, this.cfg), 3),
      labels: {
        time: "Pontos",
        crystals: "Jogadas",
        hits: "Maior cascata",
        falls: "Especiais",
        percent: "Estrelas",
      },
    };
  }

  onAction(command: string): void {
    if (command === "hint") this.round?.showHint();
  }

  picked(): void {
    this.host.sfx("m3_select", { vol: 0.5 });
  }

  closeIntro(): void {
    if (this.round?.phase !== "intro") return;
    this.current.renew();
    this.host.sfx("m3_select");
    this.layer.cards.hide();
    this.round.nextTurn();
  }

  private readonly report = (place: string): void => {
    console.warn(`[match3] ${this.host.def.id}: valor impossível em ${place}`);
  };

  private showIntro(): void {
    const { host, layer, round } = this;
    const intro = {
      level: host.levelNo(),
      name: host.levelName(),
      tip: this.cfg.tip,
      canBoost: host.rewardReady(),
    };
    layer.cards.show(() => introCard(round!.board, this.pieces, intro), {
      go: () => this.closeIntro(),
      boost: () =>
        this.watch(host.rewarded, (earned) => {
          if (earned) this.boost();
          this.closeIntro();
        }),
    });
  }

  private offerExtraMoves(): void {
    const { board } = this.round!;
    this.layer.cards.show(() => offerCard(board, this.pieces, MATCH3_EXTRA_MOVES), {
      moves: () => this.watch(this.host.rewarded, (earned) => (earned ? this.addMoves() : this.giveUp())),
      giveUp: () => this.giveUp(),
    });
  }

  /** Turns two animals into specials before the first move. */
  private boost(): void {
    const { board } = this.round!;
    const plain = board.cells.flatMap((cell, i) => (board.isPlain(cell) ? [i] : []));
    for (const sp of [SPECIAL.bomb, anyStripe(Math.random)]) {
      const [cell] = plain.splice(Math.floor(plain.length * Math.random()), 1);
      if (cell === undefined) break;
      board.cells[cell].tile!.sp = sp;
      this.view.sparkle(cell, 1.6, 14);
    }
    this.host.sfx("m3_make");
    this.host.achieve("m3_ads");
  }

  private addMoves(): void {
    this.extraUsed = true;
    this.layer.cards.hide();
    this.host.sfx("m3_goal");
    this.host.achieve("m3_ads");
    this.view.shout(translate("+{n} jogadas!", { n: MATCH3_EXTRA_MOVES }), "#9cff8a");
    this.round!.addMoves(MATCH3_EXTRA_MOVES);
  }

  private giveUp(): void {
    if (this.round?.phase !== "lost") return;
    this.current.renew();
    this.round.giveUp();
    this.layer.cards.hide();
    this.host.gameover();
  }

  /** A player who leaves during the bonus keeps all stars that it would have brought. */
  private keepBonus(): void {
    const { round, view } = this;
    if (!round) return;
    this.shows = false;
    round.finishBonus();
    this.shows = true;
    // The player may come back to the page.
    if (round.phase === "won") view.show(round);
  }

  private hear(event: Match3Event): void {
    const { host, round } = this;
    countEvent(event, round!.board.score, host);
    if (event.type === "cleared" || event.type === "cheese") this.win.update(round!);
    if (!this.shows) return;
    playEvent(event, host.sfx);
    this.view.tell(event);
    this.answer(event);
  }

  /** Shows the cards and words that belong to an event. */
  private answer(event: Match3Event): void {
    const { host } = this;
    switch (event.type) {
      case "settled":
        if (!event.bonus) this.praise(event.cascade);
        break;
      case "fewMoves":
        host.toast(translate("Só mais {n} jogadas!", { n: event.left }), "#ffd84a");
        break;
      case "shuffled":
        this.view.shout(translate("Embaralhando…"), "#fff");
        break;
      case "goals":
        this.showBanner(
          "Objetivo cumprido!",
          this.round!.board.moves > 0 && "Jogadas que sobraram viram especiais",
        );
        break;
      case "won":
        this.showWon();
        break;
      case "complete":
        host.complete(new Vector3(), this.round!.playTime);
        break;
      case "lost":
        this.showBanner(
          event.stuck ? "Nada mais combina!" : "Acabaram as jogadas!",
          this.round!.board.goalsDone(CLOSE) && "Faltou pouco…",
        );
        break;
      case "over":
        if (!event.stuck && !this.extraUsed && host.rewardReady()) this.offerExtraMoves();
        else this.giveUp();
        break;
    }
  }

  private praise(cascade: number): void {
    if (cascade < PRAISED_CASCADE) return;
    const word = Math.min(cascade - PRAISED_CASCADE, MATCH3_COMBO_WORDS.length - 1);
    this.view.shout(translate(MATCH3_COMBO_WORDS[word]), "#fff");
  }

  private showWon(): void {
    const won = starRow(starCount(this.round!.board, this.cfg));
    this.delays.clear();
    this.layer.cards.show(() => bannerCard(translate("Fase completa!"), won), {}, "m3-banner");
  }

  /** Shows a banner over the board, which goes on moving. The banner of a lost level stays. */
  private showBanner(title: string, below: string | false): void {
    this.delays.clear();
    this.layer.cards.show(() => bannerCard(translate(title), below && translate(below)), {}, "m3-banner");
    if (this.round?.phase !== "lost") this.delays.later(BANNER_MS, () => this.layer.cards.hide());
  }
}
