// What checkers, ludo and the puzzles share as games: the time of the match, tools, and ways out.
import type { CardHandlers } from "../../kit/board/board-cards";
import { BoardScene } from "../../kit/board/board-scene";
import type { BoardsConfig, BoardsHost } from "./boards-host";
import { formatDuration } from "./times";

/** Machines move no sooner, or their moves would come out of nowhere. */
export const SOONEST_ANSWER = 500;

export abstract class BoardGame extends BoardScene<BoardsConfig, BoardsHost> {
  /** Seconds of play. */
  protected matchTime = 0;
  private shownTime = 0;

  constructor(
    cfg: BoardsConfig,
    host: BoardsHost,
    /** The player wants another match with the same settings. */
    private again = false,
  ) {
    super(cfg, host);
    this.hud.addEventListener("click", ({ target }) => {
      const name = (target as Element).closest<HTMLElement>("[data-a]")?.dataset.a;
      if (name) this.pressTool(name);
    });
  }

  /** The first card. */
  protected abstract showStart(): void;

  /** A game without settings starts at its first card. */
  protected startMatch(): void {
    this.showStart();
  }

  override begin(): void {
    super.begin();
    const { again } = this;
    this.again = false;
    if (again) this.startMatch();
    else this.showStart();
  }

  /** The game's own tools. */
  protected abstract useTool(name: string): void;

  /** For the buttons that lead out of the game. */
  protected get ways(): CardHandlers {
    return { games: () => this.host.goto("jogos"), menu: () => this.host.toMenu() };
  }

  protected afterAd(then: () => void): void {
    this.current.renew();
    void this.current.wait(this.host.adBreak(), then);
  }

  /** Whatever the last match still had to do comes to nothing. */
  protected beginAnew(): void {
    this.closeOverlay();
    this.current.renew();
    this.waits.clear();
  }

  protected hideHud(): void {
    this.phase = "setup";
    this.hud.classList.add("hidden");
  }

  protected showHud(): void {
    this.phase = "play";
    this.fitView();
    this.hud.classList.remove("hidden");
  }

  protected override tick(dt: number): void {
    if (this.phase !== "play" || this.overlay) return;
    this.matchTime += dt;
    const seconds = Math.round(this.matchTime);
    if (seconds === this.shownTime) return;
    this.shownTime = seconds;
    const clock = this.hud.querySelector(".chess-time");
    if (clock) clock.textContent = formatDuration(seconds);
  }

  /** What is still on its way to its square decides nothing any more. */
  override leave(): void {
    super.leave();
    if (this.phase === "play") this.phase = "over";
  }

  private pressTool(name: string): void {
    this.snd("ui_select");
    if (name === "left") this.yawWant -= Math.PI / 4;
    else if (name === "right") this.yawWant += Math.PI / 4;
    else if (name === "pause") this.host.pause();
    else this.useTool(name);
  }
}
