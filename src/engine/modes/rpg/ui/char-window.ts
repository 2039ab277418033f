// The window of the hero's attributes, which the player can raise, and of the stats that follow from them.
import { html, type Markup } from "../../../core/markup";
import { colon, translate } from "../../../texts/translate";
import { ATTRIBUTES, type Attribute } from "../rules/data";
import type { HeroStats, RpgHero } from "../rules/hero-record";
import { ATTR_HELP, ATTR_NAMES, heroStats, xpToLevel } from "../rules/heroes";
import { difficulty, heroClass } from "../rules/state";
import type { Valley } from "../rules/valley-record";
import { faceHtml, percent, type WindowView } from "./pieces";

export function charWindow(v: Valley, hero: RpgHero): WindowView {
  const { name, sheet } = heroClass(v);
  const st = heroStats(v.data, hero, v.buff.t > 0 ? v.buff : undefined);
  const level = translate("Nível {n}", { n: hero.level });
  return {
    title: html`${faceHtml(sheet, 40)} ${hero.name}`,
    body: html`
      <p>${level} · ${translate(name)} · ${translate(difficulty(v).name)}</p>
      <p class="rpg-xp-line">${translate("Experiência")}${colon()}${hero.xp} / ${xpToLevel(hero.level)}</p>
      ${hero.statPts > 0 && html`<p class="rpg-lead">${translate("{n} pontos para distribuir", { n: hero.statPts })}</p>`}
      ${ATTRIBUTES.map((id) => attributeRow(v, id, st[id], hero.statPts > 0))}
      <dl class="rpg-values">${values(v, hero, st).map(([label, value]) => html`<dt>${translate(label)}</dt><dd>${value}</dd>`)}</dl>`,
  };
}

function attributeRow(v: Valley, id: Attribute, value: number, open: boolean): Markup {
  const strongBy = [...v.data.classes.values()].filter(({ main }) => main === id);
  // Energy doesn't raise a resource that fills by fighting.
  const fights = id === "ene" && heroClass(v).resource.regen <= 0;
  const help = translate(fights ? "Dano das magias ({c})" : ATTR_HELP[id], {
    c: strongBy.map(({ name }) => translate(name)).join(", "),
  });
  return html`
    <div class="rpg-attr" title="${help}">
      <b>${translate(ATTR_NAMES[id])}</b><em>${value}</em>
      ${open ? html`<button type="button" class="plus" data-act="add:${id}">+</button>` : html`<i></i>`}
      <small>${help}</small>
    </div>`;
}

function values(v: Valley, hero: RpgHero, st: HeroStats): [label: string, value: string | number][] {
  const hours = Math.floor(hero.time / 3600);
  const minutes = Math.floor((hero.time % 3600) / 60);
  return [
    ["Dano da arma", `${st.dmg[0]}–${st.dmg[1]}`],
    ["Bônus de dano", `+${percent(st.dmgPct)}`],
    ["Vida", st.maxHp],
    [heroClass(v).resource.name, st.maxRes],
    ["Armadura", st.armor],
    ["Crítico", percent(st.crit)],
    ["Velocidade de ataque", `+${percent(st.ias)}`],
    ["Roubo de vida", percent(st.leech)],
    ["Velocidade de corrida", `+${percent(st.ms)}`],
    ["Ouro achado", `+${percent(st.gold)}`],
    ["Ouro", hero.gold],
    ["Monstros derrotados", hero.kills],
    ["Quedas (vale)", hero.deaths],
    ["Tempo de jogo", `${hours}h ${minutes}min`],
  ];
}
