// The scripture reader as a game mode. Its page covers the window and reacts to events of the browser, so it also
// works while the game's frame loop stands still.
import { Object3D, Vector3 } from "three";
import type { ModeController } from "../../contracts/mode";
import { PagePad } from "../../kit/page-pad";
import type { ComponentOf } from "../../level/components";
import { ReaderApp } from "./reader-app";
import type { ReaderHost } from "./ui/desk";

export class BibleReader implements ModeController {
  readonly root = new Object3D();
  readonly focus = new Vector3();
  readonly viewH = 10;
  readonly settings = { actions: { confirm: null } };
  /** A book can't be restarted. */
  readonly pauseWay = null;
  private readonly app: ReaderApp;
  private readonly pad: PagePad;

  constructor(
    component: ComponentOf<"bible">,
    private readonly host: ReaderHost,
  ) {
    this.app = new ReaderApp(component, host);
    const { app } = this;
    const { frame } = app;
    this.pad = new PagePad(
      frame.el,
      host.keys,
      () => app.leave(),
      () => (frame.sheetHidden ? frame.scroller : frame.panel),
    );
  }

  /** When there is no step left to go back, the pause action opens the host's pause screen, which leads out of the
   * reader. */
  get ownsBack(): boolean {
    return this.app.canGoBack;
  }

  get hidesWorld(): boolean {
    return this.app.frame.shown;
  }

  begin(): void {
    this.app.hasKeys = true;
    this.app.frame.show(true);
  }

  /** While a title screen shows, the reader hides, so that the level's world is seen behind it. */
  idle(): void {
    this.app.hasKeys = false;
    this.app.frame.show(false);
  }

  update(): void {}

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    // The frame loop runs, so the reader is one level of a larger game. A game that is nothing but the reader freezes
    // it.
    if (dt > 0) this.app.inGame = true;
    const { app } = this;
    const hadKeys = app.hasKeys;
    app.hasKeys = active && !menuOpen;
    if (!app.hasKeys || !app.frame.shown) return;
    // A menu of the host had the focus.
    if (!hadKeys) app.frame.takeKeys();
    // Only a gamepad's button arrives here, since the app hears the keys by itself.
    if (this.ownsBack && this.host.input.hit("pause")) app.leave();
    else this.pad.update();
  }

  dispose(): void {
    this.app.dispose();
  }
}
