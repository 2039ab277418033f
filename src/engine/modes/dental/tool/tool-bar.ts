// The buttons of a level's tools.
import { html } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { toolPicture } from "./tool-picture";
import type { ToolDef } from "./tools";

/** Up to so many tools have room beside a mouth on a phone held sideways. */
const FEW = 5;

export class ToolBar {
  private readonly element = document.createElement("div");
  private shown = false;

  constructor(parent: HTMLElement, choose: (index: number) => void) {
    this.element.className = "tool-bar hidden";
    this.element.addEventListener("pointerdown", (event) => {
      event.stopPropagation();
      const button = (event.target as Element).closest<HTMLElement>("[data-i]");
      if (button) choose(Number(button.dataset.i));
    });
    parent.append(this.element);
  }

  /** Whether the tools stand beside the mouth where it fills a low window's height. */
  get aside(): boolean {
    return this.element.classList.contains("few");
  }

  /** Shows the tools of a level. A lesson has a place of its own for them. */
  load(tools: readonly ToolDef[], forMouth: boolean, forLesson: boolean): void {
    this.element.classList.toggle("mouth", forMouth);
    this.element.classList.toggle("few", forMouth && !forLesson && tools.length <= FEW);
    this.render(tools, 0);
  }

  render(tools: readonly ToolDef[], current: number): void {
    this.element.style.setProperty("--n", String(tools.length));
    this.element.innerHTML = html`${tools.map(
      ({ model, name }, i) => html`<button class="tool-btn${i === current ? " on" : ""}" data-i="${i}">
        <img class="tool-ico" src="${toolPicture(model)}" alt="" /><span class="tool-name">${translate(name)}</span
        ><b>${i + 1}</b>
      </button>`,
    )}`.text;
  }

  setVisible(show: boolean): void {
    if (show === this.shown) return;
    this.shown = show;
    this.element.classList.toggle("hidden", !show);
  }

  dispose(): void {
    this.element.remove();
  }
}
