// The quest log: first the open quests, act by act, then those that are done.

import { html, type Markup } from "../../../core/markup";
import { TICK } from "../../../core/signs";
import { translate } from "../../../texts/translate";
import type { DifficultyDef, RpgQuest } from "../rules/data";
import type { RpgHero } from "../rules/hero-record";
import { canGoOn, isOpen, type QuestState, qs } from "../rules/quests";
import type { Valley } from "../rules/valley-record";
import { rpgIconHtml, type WindowView } from "./pieces";
import { goalText, npcName, returnText } from "./quest-words";
import { beginText, waitingText } from "./story-screens";

const MARKS: Readonly<Record<Exclude<QuestState, "locked">, string>> = {
  done: TICK,
  ready: "★",
  active: "•",
  available: "!",
};

export function questsWindow(v: Valley, hero: RpgHero): WindowView {
  const { difficulties, quests } = v.data;
  const open = quests.filter((quest) => isOpen(v, quest));
  const done = quests.filter(({ id }) => hero.quests[id]?.s === "done");
  const acts = [...new Set(open.map(({ act }) => act))].map((act) => {
    const entries = open.filter((quest) => quest.act === act).map((quest) => entry(v, hero, quest));
    return html`<h3>${translate("Ato {n}", { n: act })}</h3>${entries}`;
  });
  if (done.length > 0) {
    acts.push(html`<h3>${translate("Concluídas")}</h3>${done.map((quest) => entry(v, hero, quest))}`);
  }
  const next = hero.ended && difficulties[hero.diff + 1];
  const waiting = next && waitingText(next, open.length);
  if (waiting) acts.unshift(html`<p class="rpg-note">${waiting}</p>`);
  else if (next && canGoOn(v)) acts.unshift(offer(next));
  return {
    title: html`${rpgIconHtml("ui_missao")} ${translate("Missões")}`,
    body: html`${acts.length > 0 ? acts : html`<p>${translate("Nenhuma missão ainda.")}</p>`}`,
  };
}

/** The button for the next difficulty. A player who has declined the offer finds it here again. */
function offer(next: DifficultyDef): Markup {
  return html`<nav class="rpg-list"><button type="button" data-act="offer:">${beginText(next)}</button></nav>`;
}

function entry(v: Valley, hero: RpgHero, quest: RpgQuest): Markup {
  const state = qs(v, quest.id) as Exclude<QuestState, "locked">;
  const text =
    state === "available" ? translate("Fale com {n}", { n: npcName(v, quest.giver) }) : translate(quest.desc);
  const next =
    state === "active"
      ? goalText(v, quest, hero.quests[quest.id]?.n ?? 0)
      : state === "ready" && returnText(v, quest);
  return html`
    <div class="rpg-quest ${state}">
      <b>${MARKS[state]} ${translate(quest.name)}</b>
      <p>${text}</p>
      ${next && html`<small>${next}</small>`}
    </div>`;
}
