// Which button of the shown screen is selected, and how keys and gamepad move the selection over the others.
import { ButtonWay, showRest, wayOf } from "../button-way";
import { pressSelected } from "../fresh-view";
import { showInList } from "../page-around";
import type { ElementUiHost } from "./element-host";

const FOCUSABLE = "button:not(:disabled), input, a[href], [tabindex='0']";

export class ButtonSelection {
  private readonly way = new ButtonWay(true);

  constructor(
    private readonly root: HTMLElement,
    /** Gives the screen that shows. It is a new element after every change of the config. */
    private readonly layer: () => HTMLElement | undefined,
    private readonly host: Pick<ElementUiHost, "sound">,
  ) {}

  selectMain(): void {
    this.select(this.main());
  }

  select(control: HTMLElement | null): void {
    for (const old of this.root.querySelectorAll(".padfocus")) old.classList.remove("padfocus");
    control?.classList.add("padfocus");
    // While the player uses the page around the game, the game doesn't take the focus.
    if (!document.hasFocus()) return;
    control?.focus({ preventScroll: true });
    if (control) showInList(control);
  }

  /** Moves the selection by 1 (down, or right when sideways) or -1 (up or left). */
  move(delta: number, sideways = false): void {
    const controls = this.controls();
    const chosen = this.chosenOf(controls);
    const way = wayOf(delta, sideways);
    const main = this.main();
    const layer = this.layer();
    if (layer && chosen && showRest(layer, chosen, this.way.ahead(chosen, controls, way, main), way)) return;
    const next = chosen ? this.way.go(chosen, controls, way, main) : controls.at(delta - 1);
    if (!next) return;
    this.select(next);
    this.host.sound("hover");
  }

  press(): void {
    const chosen = this.chosenOf(this.controls());
    if (chosen) pressSelected(chosen);
    else this.move(1);
  }

  private main(): HTMLElement | null {
    const controls = this.controls();
    return controls.find((control) => control.closest(".primary")) ?? controls[0] ?? null;
  }

  private controls(): HTMLElement[] {
    return [...(this.layer()?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? [])].filter(
      (control) => control.getClientRects().length > 0,
    );
  }

  private chosenOf(controls: readonly HTMLElement[]): HTMLElement | undefined {
    return (
      controls.find((control) => control.classList.contains("padfocus")) ??
      controls.find((control) => control === document.activeElement)
    );
  }
}
