// What every game on a canvas of its own has in common: the picture over the whole window, the line of hints, the ad
// banner, and the ways in which a player leaves.
import { Group, Vector3 } from "three";
import type { ModeController, ModeHost } from "../contracts/mode";
import { getLanguage } from "../texts/translate";
import type { ModeSettings } from "../ui/settings-hook";
import { CanvasLayer, type CanvasPointer } from "./canvas-layer";
import { Current } from "./current";
import { type Hint, HintLine } from "./hint-line";

type CanvasHost = Pick<ModeHost, "uiEl" | "device" | "banner">;

export abstract class CanvasGame<Host extends CanvasHost = CanvasHost> implements ModeController {
  readonly root = new Group();
  readonly focus = new Vector3();
  readonly viewH = 10;
  readonly hidesWorld = true;
  readonly settings: ModeSettings = { actions: { confirm: null } };

  protected readonly layer: CanvasLayer;
  /** Drops what an ad would lead to if the game has gone on meanwhile. */
  protected readonly current = new Current();
  /** Whether the game is played at this moment, with none of the host's menus open. */
  protected active = false;

  private readonly hintLine: HintLine;
  private language = getLanguage();
  private watching = false;

  /** The class names of the page, the layer and the dimmed layer begin with `prefix`. */
  constructor(
    protected readonly host: Host,
    private readonly prefix: string,
    highestRatio: number,
    cardSound: (name: string, act?: string) => void,
  ) {
    const pointer: CanvasPointer = {
      down: (x, y) => this.controls.down(x, y),
      move: (x, y) => this.controls.move(x, y),
      up: (x, y) => this.controls.up(x, y),
      cancel: () => this.controls.cancel(),
    };
    this.layer = new CanvasLayer(host.uiEl, `${prefix}-ui`, highestRatio, pointer, cardSound);
    this.hintLine = new HintLine(this.layer.hud, "k-beside");
    document.body.classList.add(`${prefix}-game`);
    host.banner(true);
    this.layer.show(true);
  }

  protected abstract readonly controls: CanvasPointer;
  /** Whether the host's title lies over the picture. */
  protected abstract readonly onTitle: boolean;
  /** What the player can press now; null while there is nothing to tell. */
  protected abstract readonly hints: readonly Hint[] | null;

  abstract begin(): void;
  abstract idle(): void;
  abstract update(dt: number): void;
  /** Draws a frame. */
  protected abstract show(dt: number): void;

  /** Called when the language has changed. Cards are written again by themselves. */
  protected translated(): void {}

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    this.active = active && !menuOpen;
    this.layer.el.classList.toggle(`${this.prefix}-dim`, menuOpen && !this.onTitle);
    if (this.language !== getLanguage()) {
      this.language = getLanguage();
      this.translated();
      this.layer.cards.redraw();
    }
    this.hintLine.update(dt, this.host.device(), this.active ? this.hints : null);
    this.show(dt);
  }

  leave(): void {
    this.current.renew();
    this.controls.cancel();
  }

  dispose(): void {
    this.current.renew();
    this.host.banner(false);
    document.body.classList.remove(`${this.prefix}-game`);
    this.layer.dispose();
  }

  /** Closes the card, shows the ad if there is one, and goes on. */
  protected after(ad: () => Promise<void>, then: () => void): void {
    this.layer.cards.hide();
    void this.current.wait(ad(), then);
  }

  /** Shows a rewarded ad, one at a time. If the player has gone on meanwhile, the reward is dropped. */
  protected watch(rewarded: () => Promise<boolean>, then: (paid: boolean) => void): void {
    if (this.watching) return;
    this.watching = true;
    const ad = rewarded().finally(() => {
      this.watching = false;
    });
    void this.current.wait(ad, (paid) => then(paid === true));
  }
}
