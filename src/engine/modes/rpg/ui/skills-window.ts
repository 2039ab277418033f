// The window of the hero's skills: what they do, their ranks, and the keys on which they are.
import { html, type Markup } from "../../../core/markup";
import type { Device } from "../../../input/input";
import { colon, translate } from "../../../texts/translate";
import type { Range, RpgSkill } from "../rules/data";
import type { RpgHero } from "../rules/hero-record";
import { skillBar } from "../rules/heroes";
import { firstHit } from "../rules/hits";
import { canLearn } from "../rules/points";
import { cooldown } from "../rules/skills";
import { heroClass } from "../rules/state";
import type { Valley } from "../rules/valley-record";
import { rpgIconHtml, type WindowView, withMouse } from "./pieces";
import { skillKeys, skillPlaces } from "./skill-bar";

const KEYS_HINT = "Botões {n}: escolha que habilidade vai em cada tecla · 🖱R: botão direito do mouse";
const BUTTONS_HINT = "Escolha que habilidade vai em cada botão";

export function skillsWindow(v: Valley, hero: RpgHero, device: Device): WindowView {
  const places = skillPlaces(device);
  const lead =
    hero.skillPts > 0
      ? translate("{n} pontos de habilidade", { n: hero.skillPts })
      : hero.level < v.data.rules.maxLevel && translate("Ganhe pontos subindo de nível");
  return {
    title: html`${rpgIconHtml("ui_brilho")} ${translate("Habilidades")}`,
    body: html`
      ${lead && html`<p class="rpg-lead">${lead}</p>`}
      ${heroClass(v).skills.map((id) => skillRow(v, hero, id, places))}
      <p class="rpg-note">${withMouse(device === "keys" ? translate(KEYS_HINT, { n: skillKeys() }) : translate(BUTTONS_HINT))}</p>`,
  };
}

function skillRow(v: Valley, hero: RpgHero, id: string, places: readonly Markup[]): Markup | false {
  const { data, st } = v;
  const skill = data.skills.get(id);
  if (!skill) return false;
  const rank = hero.ranks[id] ?? 0;
  const state = [hero.level < skill.unlock && "locked", hero.rmb === id && "rmb"].filter(Boolean).join(" ");
  return html`
    <div class="rpg-skill ${state}">
      ${rpgIconHtml(skill.icon, "big")}
      <div>
        <b>${translate(skill.name)} <em>${rank}/${data.rules.maxRank}${rank > 0 && st.skill > 0 && ` (+${st.skill})`}</em></b>
        <p>${translate(skill.desc)}</p>
        <small>${details(v, hero, id, skill)}</small>
      </div>
      <nav>
        ${canLearn(v, id) && html`<button type="button" class="plus" data-act="learn:${id}">+</button>`}
        ${rank > 0 && id !== heroClass(v).skills[0] && keyButtons(v, hero, id, places)}
      </nav>
    </div>`;
}

function details(v: Valley, { level }: RpgHero, id: string, skill: RpgSkill): string {
  if (level < skill.unlock) return translate("Libera no nível {n}", { n: skill.unlock });
  const parts: string[] = [];
  if (skill.cost > 0) {
    parts.push(`${translate("Custo")}${colon()}${skill.cost} ${translate(heroClass(v).resource.name)}`);
  }
  parts.push(`${translate("Recarga")}${colon()}${Number(cooldown(v, id, skill).toFixed(2))}s`);
  if (skill.dmg) {
    const { own, weapon } = firstHit(v, id, skill);
    const share = skill.weapon ? ` + ${span(weapon, 100)}% ${translate("da arma")}` : "";
    parts.push(`${translate("Dano")}${colon()}${span(own)}${share}`);
  }
  return parts.join(" · ");
}

function keyButtons({ data }: Valley, hero: RpgHero, id: string, places: readonly Markup[]): Markup {
  const bar = skillBar(data, hero);
  const on = (is: boolean) => (is ? "on" : "");
  return html`
    <button type="button" class="${on(hero.rmb === id)}" data-act="right:${id}" title="${translate("Usar no botão direito")}">${places[4]}</button>
    ${[1, 2, 3, 4].map(
      (key) =>
        html`<button type="button" class="${on(bar[key - 1] === id)}" data-act="key:${key}:${id}" title="${translate("Pôr na tecla {n}", { n: key })}">${places[key - 1]}</button>`,
    )}`;
}

/** Writes a range in whole numbers. A range of one number is written as that number. */
function span(range: Range, unit = 1): string {
  // The word joiner keeps both numbers on one line.
  return [...new Set(range.map((value) => Math.round(value * unit)))].join("–\u2060");
}
