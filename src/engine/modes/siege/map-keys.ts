// Controls the map by keys and gamepad. Up and down lead from castle to castle, left and right along the bar below.
import type { ActionInput, CodeInput } from "../../contracts/mode";
import { clamp } from "../../core/maths";
import { CardSelection } from "../../kit/cards/card-selection";
import type { SiegeChoices } from "./siege-controls";
import type { SiegeState } from "./siege-state";
import { mapYAt } from "./view/layout";

export class MapKeys {
  private readonly selection: CardSelection;

  constructor(
    private readonly state: SiegeState,
    private readonly bar: HTMLElement,
    private readonly input: ActionInput,
    private readonly keys: CodeInput,
    private readonly choices: Pick<SiegeChoices, "openSiege" | "pause" | "sound">,
  ) {
    this.selection = new CardSelection(bar, () => choices.sound("kp_select"));
  }

  /** Must be called in every frame while the map is open. */
  read(): void {
    const { choices, input, state } = this;
    const up = Number(input.hit("forward")) - Number(input.hit("back"));
    const along = input.hit("left") || input.hit("right");
    const selected = this.bar.querySelector(".sel");
    if (this.keys.hit("Pad1")) choices.pause();
    else if (up !== 0) {
      selected?.classList.remove("sel");
      this.choose(clamp((state.chosen || state.unlocked) + up, 1, state.unlocked));
    } else if (selected) this.selection.navigate(input);
    else if (along) this.selection.open("shop");
    else if (input.hit("confirm")) choices.openSiege(state.chosen || state.unlocked);
  }

  private choose(siege: number): void {
    this.state.chosen = siege;
    this.state.mapY = mapYAt(siege);
    this.choices.sound("kp_select");
  }
}
