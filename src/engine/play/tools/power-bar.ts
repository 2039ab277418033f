// A bar of the player's tools, with their keys and the water that is left.
import type { PlayHost } from "../../contracts/play";
import { html, type Markup } from "../../core/markup";
import { translate } from "../../texts/translate";
import { nameGlyph } from "../../ui/glyphs";
import { artUrl, makeDiv, picture, setMarkup } from "../../ui/pieces";
import { type Count, type Tool, weaponOf } from "./blows";
import type { ToolBelt } from "./tool-belt";
import "./powers.css";

const NEXT_TOOL = { keys: "Tab", pad: "B" };
nameGlyph("broom", NEXT_TOOL, "poder_vassoura");
nameGlyph("water", NEXT_TOOL, "poder_mochila");

const SHOWN_STATES = new Set(["playing", "rotating", "paused"]);

interface BarPlay {
  readonly host: PlayHost;
  readonly belt: ToolBelt;
  readonly dialogOpen: boolean;
}

export class PowerBar {
  private el: HTMLElement | null = null;
  private shown = "";

  constructor(private readonly play: BarPlay) {}

  update(): void {
    const { belt, host } = this.play;
    const { clock, input, level, ui } = host;
    const fights = level.has("combat") && belt.owned.length > 0;
    const visible = fights && SHOWN_STATES.has(clock.state) && ui.current === null;
    if (!visible && !this.el) return;
    this.takeTab(visible && !this.play.dialogOpen);
    this.el ??= this.make();
    this.el.classList.toggle("hidden", !visible);
    if (!visible) return;
    this.el.classList.toggle("pw-touch", input.device === "touch");
    const water = belt.count("mochila") > 0 ? Math.round(belt.water / 5) * 5 : null;
    const facts = `${belt.owned} ${belt.kit} ${belt.count("arma")} ${water} ${translate("Vassoura")}`;
    if (facts === this.shown) return;
    this.shown = facts;
    setMarkup(this.el, this.content(water));
  }

  /** The Tab key changes the tool while the bar is shown. Without this, the browser would move the focus out of the
   * page. */
  private takeTab(wanted: boolean): void {
    const { takenKeys } = this.play.host.input;
    if (wanted) takenKeys.add("Tab");
    else takenKeys.delete("Tab");
  }

  private content(water: number | null): Markup {
    const { belt } = this.play;
    const slots = belt.owned.map((tool, i) => {
      const { icon, name } = lookOf(tool, belt.count);
      return html`<button type="button" tabindex="-1" class="pw-slot${tool === belt.kit ? " on" : ""}" data-tool="${tool}" aria-label="${translate(name)}">${picture(artUrl(icon) ? icon : "icon_gear")}<b>${5 + i}</b></button>`;
    });
    const gauge = water === null ? "" : html`<span class="pw-water"><i style="height:${water}%"></i></span>`;
    const { name } = lookOf(belt.kit, belt.count);
    const change = slots.length > 1 && html` · ${translate("Tab / B troca")}`;
    return html`${slots}${gauge}<span class="pw-tip">${translate(name)}${change}</span>`;
  }

  private make(): HTMLElement {
    const { belt, host } = this.play;
    const bar = makeDiv("pw-bar");
    bar.addEventListener("pointerdown", (event) => {
      const slot = (event.target as Element).closest<HTMLElement>("[data-tool]");
      if (!slot) return;
      event.preventDefault();
      event.stopPropagation();
      belt.select(slot.dataset.tool as Tool);
    });
    host.ui.el.append(bar);
    return bar;
  }
}

export function lookOf(tool: Tool, count: Count): { readonly name: string; readonly icon: string } {
  if (tool === "weapon") return weaponOf(count);
  return {
    broom: { name: "Vassoura", icon: "poder_vassoura" },
    water: { name: "Mochila de água", icon: "poder_mochila" },
    shot: { name: "Tiro mágico", icon: "poder_tiro" },
  }[tool];
}
