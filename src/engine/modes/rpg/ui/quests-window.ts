// The quest log, act by act.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { QuestDef } from "../rules/data";
import type { RpgHero } from "../rules/hero-record";
import { type QuestState, qs } from "../rules/quests";
import type { Valley } from "../rules/valley-record";
import { rpgIcon, type WindowView } from "./pieces";
import { goalText, npcName, returnText } from "./quest-words";

const MARKS: Readonly<Record<Exclude<QuestState, "locked">, string>> = {
  done: "✔",
  ready: "★",
  active: "•",
  available: "!",
};

export function questsWindow(v: Valley, hero: RpgHero): WindowView {
  const { quests } = v.data;
  const acts = [...new Set(quests.map(({ act }) => act))].flatMap((act) => {
    const entries = quests.filter((quest) => quest.act === act).flatMap((quest) => entry(v, hero, quest));
    return entries.length > 0 ? [html`<h3>${translate("Ato {n}", { n: act })}</h3>${entries}`] : [];
  });
  return {
    title: html`${rpgIcon("ui_missao")} ${translate("Missões")}`,
    body: html`${acts.length > 0 ? acts : html`<p>${translate("Nenhuma missão ainda.")}</p>`}`,
  };
}

/** Nothing for what nobody has heard of. A dungeon's quest comes with entering it. */
function entry(v: Valley, hero: RpgHero, quest: QuestDef): Markup[] {
  const state = qs(v, quest.id);
  if (state === "locked" || (state === "available" && quest.dungeon)) return [];
  const text =
    state === "available" ? translate("Fale com {n}", { n: npcName(v, quest.giver) }) : translate(quest.desc);
  const next =
    state === "active"
      ? goalText(v, quest, hero.quests[quest.id]?.n ?? 0)
      : state === "ready" && returnText(v, quest);
  return [
    html`
      <div class="rpg-quest ${state}">
        <b>${MARKS[state]} ${translate(quest.name)}</b>
        <p>${text}</p>
        ${next && html`<small>${next}</small>`}
      </div>`,
  ];
}
