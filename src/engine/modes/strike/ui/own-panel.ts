// What the player has: health, shield, money, and the weapons that he can take in hand.
import { html, type Markup } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import { translate } from "../../../texts/translate";
import type { StrikeAgent } from "../rules/agent";
import { STRIKE_WEAPONS } from "../rules/weapons";
import { Signature } from "./changes";
import { keyText } from "./key-text";
import "./own-panel.css";

const GRENADE_SLOT = 3;

function vitals({ armor, hp, money }: StrikeAgent, paid: boolean): Markup {
  const health = Math.max(0, Math.round(hp));
  return html`
    <div class="rf-vitals">
      <b>${health}</b><i class="rf-life"><u style="width:${Math.min(100, health)}%"></u></i>
      <span class="${armor === 0 && "dim"}">${icon("🛡️")} ${armor}</span>
      ${paid && html`<span class="rf-money">¢ ${money}</span>`}
    </div>`;
}

function held({ gun, nades, reloading, slot }: StrikeAgent): Markup {
  if (slot === GRENADE_SLOT || !gun)
    return html`<b>${translate("Granada de queijo")}</b><strong>${nades}</strong>`;
  return html`
    <b>${translate(STRIKE_WEAPONS[gun.id].name)}</b>
    <strong>${reloading > 0 ? "…" : gun.mag}</strong><small>/ ${gun.reserve}</small>`;
}

function slots({ hasBomb, nades, primary, slot }: StrikeAgent): Markup {
  const look = (n: number, there: boolean) => (n === slot ? "on" : !there && "dim");
  return html`
    ${hasBomb && html`<p><span class="rf-carried">${icon("🧀")} ${keyText("CHEESEBOMB (F no site)")}</span></p>`}
    <p>
      <span class="${look(1, primary !== null)}">1 ${primary ? translate(STRIKE_WEAPONS[primary.id].name) : "—"}</span>
      <span class="${look(2, true)}">2 ${translate("Pistola")}</span>
      <span class="${look(3, nades > 0)}">3 ${icon("🧀")}×${nades}</span>
    </p>`;
}

export class OwnPanel {
  private readonly shown = new Signature();

  constructor(private readonly el: HTMLElement) {}

  /** Call it in every frame. `paid` is false in matches without buying, which show no money. */
  update(human: StrikeAgent, paid: boolean): void {
    const { alive, armor, gun, hasBomb, hp, money, nades, primary, reloading, slot } = human;
    const { shown } = this;
    shown.add(Math.round(hp)).add(armor).add(slot).add(gun?.id).add(gun?.mag).add(gun?.reserve).add(nades);
    shown
      .add(reloading > 0)
      .add(hasBomb)
      .add(alive)
      .add(primary?.id)
      .add(paid && money);
    if (!shown.changed) return;
    this.el.innerHTML = html`
      ${vitals(human, paid)}
      <div class="rf-gun"><div>${held(human)}</div>${slots(human)}</div>`.text;
  }
}
