// A bar of the player's tools, with their keys and the water that is left.
import type { PlayHost } from "../../contracts/play";
import { html, type Markup } from "../../core/markup";
import { translate } from "../../texts/translate";
import { fixedGlyph, glyphChanges, nameGlyph } from "../../ui/glyphs";
import { artUrl, makeDiv, picture, setMarkup } from "../../ui/pieces";
import { NEXT_TOOL, POWERS_KEYS } from "../fixed-keys";
import { type Count, type Tool, weaponOf } from "./blows";
import type { ToolBelt } from "./tool-belt";
import "./powers.css";

nameGlyph("broom", NEXT_TOOL, "poder_vassoura");
nameGlyph("water", NEXT_TOOL, "poder_mochila");

const SHOWN_STATES = new Set(["playing", "rotating", "paused"]);

interface BarPlay {
  readonly host: PlayHost;
  readonly belt: ToolBelt;
  readonly windows: { openPowers(): void };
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
    const facts = `${belt.owned} ${belt.kit} ${belt.count("arma")} ${water} ${glyphChanges()}`;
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
    const next = fixedGlyph(NEXT_TOOL);
    const change = slots.length > 1 && next && html` · ${translate("{k} troca", { k: next })}`;
    const key = fixedGlyph(POWERS_KEYS);
    const list = html`<button type="button" tabindex="-1" class="pw-slot pw-all" aria-label="${translate("Poderes")}" title="${translate("Poderes")}">${picture("icon_bag")}${key && html`<b>${key}</b>`}</button>`;
    return html`${slots}${gauge}${list}<span class="pw-tip">${translate(name)}${change}</span>`;
  }

  private make(): HTMLElement {
    const { belt, host } = this.play;
    const bar = makeDiv("pw-bar");
    bar.addEventListener("pointerdown", (event) => {
      const slot = (event.target as Element).closest<HTMLElement>(".pw-slot");
      if (!slot) return;
      event.preventDefault();
      event.stopPropagation();
      const { tool } = slot.dataset;
      if (tool) belt.select(tool as Tool);
      else if (host.clock.state === "playing" && !this.play.dialogOpen) this.play.windows.openPowers();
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
