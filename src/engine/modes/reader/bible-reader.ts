// The scripture reader in the mode slot. It covers the window and lives on events of the page, so a loop that rests
// behind it takes nothing from it.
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
  readonly settings = { actions: {} };
  private readonly app: ReaderApp;
  private readonly pad: PagePad;

  constructor(component: ComponentOf<"bible">, host: ReaderHost) {
    this.app = new ReaderApp(component, host);
    const { app } = this;
    const { frame } = app;
    this.pad = new PagePad(
      frame.el,
      host.keys,
      () => (app.canGoBack ? app.trail.back() : host.pause()),
      () => (frame.sheetHidden ? frame.scroller : frame.panel),
    );
  }

  /** Where nothing is left to go back from, the host's pause screen leads out, if its loop runs. */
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

  /** A title screen shows over the level's world, not over a page of text. */
  idle(): void {
    this.app.hasKeys = false;
    this.app.frame.show(false);
  }

  update(): void {}

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    // A game that is nothing but the reader stands still.
    if (dt > 0) this.app.inGame = true;
    this.app.hasKeys = active && !menuOpen;
    if (this.app.hasKeys && this.app.frame.shown) this.pad.update();
  }

  dispose(): void {
    this.app.dispose();
  }
}
