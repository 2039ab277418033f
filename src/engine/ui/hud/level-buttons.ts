// The buttons that a level's rules add. Each corner has a row for those that name it.
import { html, type Markup } from "../../core/markup";
import { isGiven } from "../../input/bindings";
import { keyLabel } from "../../input/key-names";
import type { HudButtonDef } from "../../level/rule-def";
import { translate } from "../../texts/translate";
import { glyphMode } from "../glyphs";
import { makeDiv, picture } from "../pieces";

const CORNERS = ["tl", "tr", "bl", "br"] as const;

const cornerOf = ({ corner }: HudButtonDef) => CORNERS.find((name) => name === corner) ?? "br";

export class LevelButtons {
  readonly el = makeDiv("hud-buttons");
  private defs: readonly HudButtonDef[] = [];
  private onPress: (id: string) => void = () => {};

  constructor() {
    this.el.addEventListener("pointerdown", (event) => {
      const button = (event.target as Element).closest<HTMLElement>("[data-index]");
      if (!button) return;
      event.preventDefault();
      event.stopPropagation();
      this.onPress(this.defs[Number(button.dataset.index)].id);
    });
  }

  set(defs: readonly HudButtonDef[], onPress: (id: string) => void): void {
    this.defs = defs;
    this.onPress = onPress;
    this.draw();
  }

  /** Must be called after a change of language or keys, too. */
  draw(): void {
    const rows = CORNERS.map((corner) => {
      const buttons = this.defs.map((def, i) => (cornerOf(def) === corner ? levelButton(def, i) : ""));
      return html`<div class="hud-row ${corner}">${buttons}</div>`;
    });
    this.el.innerHTML = this.defs.length > 0 ? html`${rows}`.text : "";
  }
}

function levelButton({ icon, label, key, color }: HudButtonDef, index: number): Markup {
  const name = label && translate(label);
  const sign = key && glyphMode !== "touch" && !isGiven(key) && keyLabel(key);
  return html`
    <button type="button" tabindex="-1" class="hud-btn" data-index="${index}" title="${name}"${color ? html` style="--c:${color}"` : ""}>
      ${picture(icon)}${name ? html`<span>${name}</span>` : ""}${sign ? html`<small>${sign}</small>` : ""}
    </button>`;
}
