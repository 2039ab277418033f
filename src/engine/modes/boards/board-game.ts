// What all board games are to the host: a scene over a board, the time of the match, tools, and ways out.
import type { Object3D, Vector3 } from "three";
import type { ModeController } from "../../contracts/mode";
import type { BoardView } from "../../kit/board/board-camera";
import type { BoardCards, CardHandlers } from "../../kit/board/board-cards";
import type { BoardPointing } from "../../kit/board/board-pointing";
import { BoardScene } from "../../kit/board/board-scene";
import type { BoardsConfig, BoardsHost } from "./boards-host";
import { BOARD_SETTINGS } from "./settings/board-settings";
import { formatDuration } from "./times";

export abstract class BoardGame implements ModeController {
  readonly settings = { page: BOARD_SETTINGS };
  readonly scene: BoardScene;
  protected readonly cards: BoardCards;
  protected readonly hud: HTMLElement;
  /** Of a game whose board can be pressed. */
  protected pointing: BoardPointing | null = null;
  /** Seconds of play. */
  protected matchTime = 0;
  private shownTime = 0;

  constructor(
    readonly cfg: BoardsConfig,
    protected readonly host: BoardsHost,
    /** The player wants another match with the same settings. */
    private again = false,
  ) {
    this.scene = new BoardScene(cfg, host, {
      fitView: () => this.fitView(),
      press: () => this.pointing?.press(),
      pointed: () => this.pointing?.byPointer(),
    });
    this.cards = this.scene.cards;
    this.hud = this.scene.hud;
    this.hud.addEventListener("click", ({ target }) => {
      const name = (target as Element).closest<HTMLElement>("[data-a]")?.dataset.a;
      if (name) this.pressTool(name);
    });
  }

  /** The first card. */
  protected abstract showStart(): void;
  /** Every frame. */
  protected abstract visual(dt: number): void;
  /** The game's own tools. */
  protected useTool(_name: string): void {}

  /** A game without settings starts at its first card. */
  protected startMatch(): void {
    this.showStart();
  }

  // Called by the host.

  get root(): Object3D {
    return this.scene.root;
  }

  get focus(): Vector3 {
    return this.scene.camera.lookAt;
  }

  get viewH(): number {
    return this.scene.camera.viewH;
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

  /** What is still on its way to its square decides nothing any more. */
  leave(): void {
    this.scene.leave();
    if (this.scene.phase === "play") this.scene.phase = "over";
  }

  update(dt: number): void {
    // A press that closes a card is none for the board.
    const { overlay } = this.cards;
    this.scene.update();
    if (!overlay) this.pointing?.steer();
    this.tick(dt);
  }

  updateVisual(dt: number, active: boolean, uiOpen: boolean): void {
    this.scene.updateVisual(dt, active, uiOpen);
    this.visual(dt);
    this.pointing?.update();
  }

  dispose(): void {
    this.scene.dispose();
    this.pointing?.dispose();
  }

  // For the games.

  /** What the window has to show. */
  protected get framing(): BoardView {
    const { elevation, zoom } = this.cfg;
    return { height: zoom, width: 8, elevation };
  }

  /** For the buttons that lead out of the game. */
  protected get ways(): CardHandlers {
    return { games: () => this.host.goto("jogos"), menu: () => this.host.toMenu() };
  }

  protected afterAd(then: () => void): void {
    const { current } = this.scene;
    current.renew();
    void current.wait(this.host.adBreak(), then);
  }

  /** Whatever the last match still had to do comes to nothing. */
  protected beginAnew(): void {
    this.cards.close();
    this.scene.current.renew();
    this.scene.waits.clear();
  }

  protected hideHud(): void {
    this.scene.phase = "setup";
    this.hud.classList.add("hidden");
  }

  protected showHud(): void {
    this.scene.phase = "play";
    this.fitView();
    this.hud.classList.remove("hidden");
  }

  /** Every frame of play. */
  protected tick(dt: number): void {
    if (this.scene.phase !== "play" || this.cards.overlay) return;
    this.matchTime += dt;
    const seconds = Math.round(this.matchTime);
    if (seconds === this.shownTime) return;
    this.shownTime = seconds;
    const clock = this.hud.querySelector(".chess-time");
    if (clock) clock.textContent = formatDuration(seconds);
  }

  private fitView(): void {
    this.scene.camera.show(this.framing);
  }

  private pressTool(name: string): void {
    this.scene.snd("ui_select");
    if (name === "left") this.scene.camera.step(-1);
    else if (name === "right") this.scene.camera.step(1);
    else if (name === "pause") this.host.pause();
    else this.useTool(name);
  }
}
