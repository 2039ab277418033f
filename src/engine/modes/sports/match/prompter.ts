// Tells the players of a match what their keys, buttons or thumbs do, by the devices that they use.
import type { ModeHost } from "../../../contracts/mode";
import { bindings } from "../../../input/bindings";
import type { Device } from "../../../input/input";
import { type Hint, HintLine } from "../../../kit/hint-line";
import type { SportDef } from "../rules/catalogue";
import type { HudWords } from "../screens/hud";
import { controlsHelp } from "./controls-help";
import { hintsOf, hitName, type PlayerInputs } from "./player-inputs";

export class Prompter implements HudWords {
  private readonly line: HintLine;
  /** The hints about keys, as they were true for `hintedKeys`. */
  private hints: readonly Hint[] = [];
  private hintedKeys: typeof bindings.keys | null = null;
  /** Whether somebody has used a gamepad in this match. */
  private padPlays = false;
  private inputs: PlayerInputs | null = null;
  private alone = false;

  constructor(
    private readonly host: Pick<ModeHost, "device" | "uiEl">,
    private readonly info: SportDef,
  ) {
    this.line = new HintLine(host.uiEl, "k-beside");
  }

  /** Must be called when a match begins. `alone` is true for players without mates. */
  begin(inputs: PlayerInputs, alone: boolean): void {
    this.inputs = inputs;
    this.alone = alone;
    this.hintedKeys = null;
    this.padPlays = false;
  }

  device(): Device {
    return this.host.device();
  }

  keys(): string {
    const byKeys = this.inputs?.two && !this.padPlays && this.device() === "keys";
    return byKeys ? controlsHelp(this.info, true, this.alone) : "";
  }

  /** A key pressed on a phone doesn't change the name, since the thumb buttons stay. */
  hit(player: number): string | null {
    const { inputs } = this;
    const device = this.device();
    if (!inputs?.two)
      return device === "touch" || (inputs?.touch && device === "keys") ? null : hitName(null, device);
    if (inputs.touch && player !== 1) return null;
    return hitName(player, inputs.gamepadOf(player) ? "pad" : "keys");
  }

  /** Must be called in every frame. `playing` is true while the hints may show. Two players at one keyboard don't need
   * them, since the HUD names their keys. Thumb buttons tell what they do, and a card of keys would lie over them. */
  update(dt: number, playing: boolean): void {
    const { two = false, touch = null } = this.inputs ?? {};
    this.padPlays ||= this.device() === "pad";
    const device = two && this.padPlays ? "pad" : this.device();
    const told = playing && !touch && (!two || device === "pad");
    const { keys } = bindings;
    if (told && keys !== this.hintedKeys) {
      this.hintedKeys = keys;
      this.hints = hintsOf(this.info, this.alone, two);
    }
    this.line.update(dt, device, told ? this.hints : null);
  }

  dispose(): void {
    this.line.dispose();
  }
}
