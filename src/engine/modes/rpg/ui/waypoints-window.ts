// The window of the waypoints that the hero has found. He can travel to each.
import { html } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { RpgHero } from "../rules/hero-record";
import type { Valley } from "../rules/valley-record";
import type { Waypoint } from "../rules/world";
import { rpgIconHtml, type WindowView } from "./pieces";

export function waypointsWindow({ places }: Valley, { wps }: RpgHero, here: Waypoint | null): WindowView {
  const entries = places.waypoints.flatMap((wp, i) => {
    if (!wps.includes(wp.name)) return [];
    const current = wp === here;
    return [
      html`<button type="button" class="${current ? "here" : ""}" data-act="travel:${i}">${current ? "◉" : "○"} ${translate(wp.name)}</button>`,
    ];
  });
  return {
    title: html`${rpgIconHtml("rpg_portal")} ${translate("Pontos de viagem")}`,
    body: html`
      <nav class="rpg-list">${entries}</nav>
      ${entries.length < places.waypoints.length && html`<p class="rpg-note">${translate("Ache novos pontos explorando o vale")}</p>`}`,
  };
}
