// The screens on which a hero is chosen, made and erased.

import { html, type Markup } from "../../../core/markup";
import { CROSS } from "../../../core/signs";
import { colon, translate } from "../../../texts/translate";
import { menuName } from "../../../ui/menu-name";
import { ATTRIBUTES, type ClassDef, type RpgData } from "../rules/data";
import type { RpgHero } from "../rules/hero-record";
import { ATTR_NAMES } from "../rules/heroes";
import { faceHtml, livingFace, rpgIconHtml } from "./pieces";

/** The attribute's value at which its bar is full. */
const FULL = 16;
export const LONGEST_NAME = 16;

export function selectScreen(data: RpgData, heroes: readonly RpgHero[], chosen: RpgHero): Markup {
  return html`
    <h2>${translate("Escolha seu herói")}</h2>
    <div class="rpg-heroes k-list">${heroes.map((hero) => heroButton(data, hero, hero === chosen))}</div>
    <div class="rpg-go">
      <button type="button" class="main k-main" data-act="play">${rpgIconHtml("it_espada")} ${translate("Jogar")}</button>
      <button type="button" data-act="new">✚ ${translate("Novo herói")}</button>
      <button type="button" data-act="del">${CROSS} ${translate("Apagar")}</button>
      <button type="button" data-act="menu">${translate(menuName())}</button>
    </div>`;
}

/** Asks before a hero is erased. The button that keeps him lies where the player has just pressed, and the other one
 * far away. */
export function eraseScreen(data: RpgData, hero: RpgHero): Markup {
  return html`
    <h2>${translate("Escolha seu herói")}</h2>
    <div class="rpg-heroes rpg-erase">
      ${heroButton(data, hero, true)}
      <button type="button" data-act="erase" data-final>${CROSS} ${translate("Clique de novo para apagar")}</button>
    </div>
    <div class="rpg-go rpg-keep">
      <button type="button" class="k-main" data-act="keep">${translate("Voltar")}</button>
    </div>`;
}

function heroButton(data: RpgData, { cls, diff, id, level, name, quests }: RpgHero, on: boolean): Markup {
  const known = data.classes.get(cls);
  const done = Object.values(quests).filter(({ s }) => s === "done").length;
  const difficulty = translate(data.difficulties[diff]?.name ?? "Normal");
  return html`
    <button type="button" class="${on ? "on" : ""}" data-act="hero:${id}" data-class="${cls}">
      ${faceHtml(known?.sheet ?? "", 64)}
      <span>
        <b>${name}</b>
        <small>${translate("Nível {n}", { n: level })} · ${translate(known?.name ?? cls)}</small>
        <small>${difficulty} · ${translate("{n} missões", { n: done })}</small>
      </span>
    </button>`;
}

/** `way` is the button that leaves the screen. */
export function createScreen(
  data: RpgData,
  chosen: string,
  name: string,
  way: readonly [act: string, label: string],
): Markup {
  return html`
    <h2>${translate("Novo herói")}</h2>
    <div class="rpg-classes">${[...data.classes].map(
      ([id, known]) => html`
        <button type="button" class="${id === chosen ? "on" : ""}" data-act="class:${id}">
          ${livingFace(known.sheet)}<b>${translate(known.name)}</b><small>${translate(known.role)}</small>
        </button>`,
    )}</div>
    ${about(data, data.classes.get(chosen)!)}
    <label class="rpg-name">${translate("Nome")} <input type="text" value="${name}" maxlength="${LONGEST_NAME}" autocomplete="off"></label>
    <div class="rpg-go">
      <button type="button" class="main k-main" data-act="create">✚ ${translate("Criar e entrar no vale")}</button>
      <button type="button" data-act="${way[0]}">${translate(way[1])}</button>
    </div>`;
}

function about(data: RpgData, { base, desc, resource, skills }: ClassDef): Markup {
  return html`
    <div class="rpg-about">
      <p>${translate(desc)}</p>
      <div class="rpg-stats">${ATTRIBUTES.map(
        (id) =>
          html`<div>${translate(ATTR_NAMES[id])}<i><s style="width:${Math.min(100, (100 * base[id]) / FULL)}%"></s></i></div>`,
      )}</div>
      <p>${translate("Recurso")}${colon()}<b style="color:${resource.color}">${translate(resource.name)}</b></p>
      <div class="rpg-known">${skills.map((id) => {
        const skill = data.skills.get(id);
        return (
          skill &&
          html`<span data-tip="skill:${id}">${rpgIconHtml(skill.icon)}<small>${skill.unlock}</small></span>`
        );
      })}</div>
    </div>`;
}
