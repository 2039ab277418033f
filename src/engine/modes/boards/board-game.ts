// What all board games have in common for the host: a scene over a board, the time of the match, tools, and ways out.
import type { Object3D, Vector3 } from "three";
import type { ModeController, PauseWay } from "../../contracts/mode";
import type { Markup } from "../../core/markup";
import type { BoardView } from "../../kit/board/board-camera";
import { type BoardCards, type CardHandlers, wayTo } from "../../kit/board/board-cards";
import type { BoardPointing } from "../../kit/board/board-pointing";
import { type BoardPrefs, boardPrefs } from "../../kit/board/board-prefs";
import { BoardScene } from "../../kit/board/board-scene";
import type { StoredRecord } from "../../platform/stored-record";
import { hostHandlesEnter } from "../../ui/pieces";
import type { ModeSettings } from "../../ui/settings-hook";
import { windowBox } from "../../ui/window-box";
import type { BoardsConfig, BoardsHost } from "./boards-host";
import { freeSpace, scaleOf } from "./free-space";
import type { MatchResult } from "./match-sides";
import { boardSettings } from "./settings/board-settings";
import { formatDuration } from "./times";

export const BOARD_ACTIONS = {
  left: null,
  right: null,
  forward: null,
  back: null,
  rotateLeft: null,
  rotateRight: null,
  confirm: null,
};

/** The panels that cover parts of the board during a match. */
const PANELS = ".chess-player, .chess-status, .chess-tools, .bg-lplayer, .bg-dicebox, .jr-bar, .jr-tricks";

/** Room between a panel and the board, in pixels. */
const GAP = 8;
/** Room between the board and the window's sides, in pixels. */
const EDGE = 5;

const RESULT_LOOKS: Readonly<Record<MatchResult, string>> = { won: "k-rays", lost: "k-lost", drawn: "" };

export abstract class BoardGame implements ModeController {
  readonly settings: ModeSettings;
  readonly scene: BoardScene;
  protected readonly cards: BoardCards;
  protected readonly hud: HTMLElement;
  /** Finds out what a press on the board means; null in games whose board can't be pressed. */
  protected pointing: BoardPointing | null = null;
  /** Seconds of play. */
  protected matchTime = 0;
  private shownTime = 0;
  /** Whether the camera knows which part of the window the HUD leaves free. */
  private measured = false;
  /** The player's preferences as the match last read them. */
  private obeyed = boardPrefs();
  /** The settings behind the open setup card, and what of them the card shows. */
  private setup: { readonly record: StoredRecord<never>; shown: unknown } | null = null;

  constructor(
    readonly cfg: BoardsConfig,
    protected readonly host: BoardsHost,
    /** Whether the player wants another match with the same settings. */
    private again = false,
  ) {
    this.settings = { page: boardSettings(cfg.game), actions: BOARD_ACTIONS };
    this.scene = new BoardScene(cfg, host, {
      fitView: () => {
        this.fitView();
        this.measure();
      },
      press: () => this.pointing?.press(),
      pointed: () => this.pointing?.byPointer(),
    });
    this.cards = this.scene.cards;
    this.hud = this.scene.hud;
    this.hud.addEventListener("click", ({ target }) => {
      const name = (target as Element).closest<HTMLElement>("[data-a]")?.dataset.a;
      if (name) this.pressTool(name);
    });
    // Tab selects a tool as the arrow keys do, or Enter would press the tool and the board.
    hostHandlesEnter(this.hud);
    this.hud.addEventListener("focusin", ({ target }) => {
      const tool = target as HTMLElement;
      if (tool.matches("button:focus-visible")) this.scene.tools.enter(tool);
    });
  }

  /** Shows the first card. */
  protected abstract showStart(): void;
  /** Draws the game's own things in every frame. */
  protected abstract visual(dt: number): void;
  /** Takes over what the player has changed in the pause menu. */
  protected obey(_before: Readonly<BoardPrefs>): void {}
  /** Whether the match is decided. Its time stands still then, though the last move may still be on its way. */
  protected get decided(): boolean {
    return false;
  }
  /** Whether a piece is on its way. */
  protected get moving(): boolean {
    return false;
  }
  /** Called when the player has pressed one of the game's own tools. */
  protected useTool(_name: string): void {}

  /** Begins a match. A game without settings shows its first card instead. */
  protected startMatch(): void {
    this.showStart();
  }

  // Called by the host.

  get root(): Object3D {
    return this.scene.root;
  }

  get focus(): Vector3 {
    return this.scene.camera.focus;
  }

  get viewH(): number {
    return this.scene.camera.viewH;
  }

  /** What the pause menu offers: to begin the match again as the player has set it up. While a card is open there is
   * no match. */
  get pauseWay(): PauseWay | null {
    if (this.scene.phase !== "play") return null;
    const restart = () => {
      this.showStart();
      this.startMatch();
    };
    return { label: "Recomeçar partida (tabuleiro)", run: () => this.afterAd(restart) };
  }

  get celebrates(): boolean {
    return this.scene.phase === "play" && this.moving;
  }

  begin(): void {
    this.scene.begin();
    const { again } = this;
    this.again = false;
    if (again) this.startMatch();
    else this.showStart();
  }

  idle(): void {
    this.scene.idle();
  }

  /** Once the player leaves, pieces that are still moving decide nothing any more. */
  leave(): void {
    this.scene.leave();
    if (this.scene.phase === "play") this.scene.phase = "over";
  }

  update(dt: number): void {
    // A press that closes a card mustn't reach the board.
    const { overlay } = this.cards;
    const { tools } = this.scene;
    this.scene.update();
    if (overlay) tools.leave();
    else if (tools.open) tools.steer(this.host.menuKeys);
    else this.pointing?.steer();
    this.tick(dt);
  }

  updateVisual(dt: number, active: boolean, uiOpen: boolean): void {
    if (!this.measured) this.measure();
    // Tab must not reach the tools under a card: they would close it, and Enter would also press the card's button.
    const covered = this.cards.overlay !== null;
    if (this.hud.inert !== covered) this.hud.inert = covered;
    this.scene.updateVisual(dt, active, uiOpen);
    this.visual(dt);
    if (this.scene.phase !== "idle") this.scene.settleOn(this.focus);
    this.pointing?.update();
  }

  dispose(): void {
    this.scene.dispose();
    this.pointing?.dispose();
  }

  // For the games.

  /** What the camera must show. */
  protected get framing(): BoardView {
    const { elevation, pieceHeight, zoom } = this.cfg;
    const { phase } = this.scene;
    // Behind a setup card the board turns all the time. The figures' height would let its size change with each turn.
    const figures = phase === "play" || phase === "over" ? pieceHeight : undefined;
    return { height: zoom, width: 8, elevation, figures };
  }

  /** Opens a card that shows the match's stored settings and stores each change at once. The pause menu may change
   * them, too. `values` is the record into which pickers and fields write. */
  protected openSetup<T>(
    content: Markup,
    values: object,
    record: StoredRecord<T>,
    changed: (card: HTMLElement) => void,
  ): HTMLElement {
    const card = this.cards.open("chess-setup", content);
    const setup = { record: record as unknown as StoredRecord<never>, shown: record.get() as unknown };
    this.setup = setup;
    const store = () => {
      changed(card);
      setup.shown = record.get();
    };
    this.cards.bindSegs(card, values, store);
    card.addEventListener("input", store);
    return card;
  }

  /** Opens the card that tells how the match has ended. */
  protected openResult(content: Markup, result: MatchResult): HTMLElement {
    return this.cards.open(`chess-result ${RESULT_LOOKS[result]}`, content);
  }

  /** What the buttons do that lead out of the game. */
  protected get ways(): CardHandlers {
    return { games: wayTo(this.host, "jogos"), menu: () => this.host.toMenu() };
  }

  protected afterAd(then: () => void): void {
    const { current } = this.scene;
    current.renew();
    void current.wait(this.host.adBreak(), then);
  }

  /** Forgets whatever the last match still had to do. */
  protected beginAnew(): void {
    this.cards.close();
    this.scene.current.renew();
    this.scene.waits.clear();
  }

  protected hideHud(): void {
    this.scene.phase = "setup";
    this.fitView();
    this.hud.classList.add("hidden");
  }

  protected showHud(): void {
    this.setup = null;
    this.scene.phase = "play";
    this.fitView();
    this.pointing?.begin();
    this.hud.classList.remove("hidden");
  }

  /** Runs in every frame of play. */
  protected tick(dt: number): void {
    const before = this.obeyed;
    this.obeyed = boardPrefs();
    if (before !== this.obeyed) this.obey(before);
    const { setup } = this;
    // Before the first match, the card shows the strength that the player likes for all boards.
    const outdated = setup && (before.level !== this.obeyed.level || setup.record.get() !== setup.shown);
    if (outdated && this.cards.overlay?.matches(".chess-setup")) this.showStart();
    if (this.scene.phase !== "play" || this.decided || this.cards.overlay) return;
    this.matchTime += dt;
    const seconds = Math.round(this.matchTime);
    if (seconds === this.shownTime) return;
    this.shownTime = seconds;
    const clock = this.hud.querySelector(".chess-time");
    if (clock) clock.textContent = formatDuration(seconds);
  }

  protected fitView(): void {
    this.scene.camera.show(this.framing);
    this.measured = false;
  }

  /** Tells the camera which part of the window the HUD's panels leave free at the beginning of the match. */
  private measure(): void {
    const { hud, scene } = this;
    if (scene.phase !== "play" || hud.childElementCount === 0) return;
    this.measured = true;
    const whole = windowBox(this.host.dom);
    const panels = Array.from(hud.querySelectorAll(PANELS), (panel) => {
      const { bottom, left, right, top } = windowBox(panel);
      return { left: left - GAP, top, right: right + GAP, bottom };
    });
    const { figures = 0, height, width } = this.framing;
    const depth = width * Math.sin(scene.camera.pitchWant) + figures;
    const scale = scaleOf(whole, width, depth, whole.height / height);
    const sides = {
      left: whole.left + EDGE,
      right: whole.right - EDGE,
      top: whole.top,
      bottom: whole.bottom,
    };
    const { bottom, left, right, top } = freeSpace(sides, panels, scale);
    const [x, y] = [whole.left + whole.width / 2, whole.top + whole.height / 2];
    scene.camera.keepWithin({
      left: (left - x) / whole.height,
      right: (right - x) / whole.height,
      bottom: (y - bottom) / whole.height,
      top: (y - top) / whole.height,
    });
  }

  private pressTool(name: string): void {
    this.scene.snd("ui_select");
    if (name === "left") this.scene.camera.step(-1);
    else if (name === "right") this.scene.camera.step(1);
    else if (name === "pause") this.host.pause();
    else this.useTool(name);
  }
}
