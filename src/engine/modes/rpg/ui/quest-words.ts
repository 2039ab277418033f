// Texts about the goal of a quest and its people.
import { colon, translate } from "../../../texts/translate";
import { bringCount } from "../rules/bag";
import type { RpgQuest } from "../rules/data";
import type { Valley } from "../rules/valley-record";

export function npcName({ data }: Valley, id: string): string {
  return translate(data.npcs.get(id)?.name ?? "");
}

/** Tells to whom the hero returns with a finished quest. */
export function returnText(v: Valley, { giver, turnin }: RpgQuest): string {
  return translate("Volte para {n}", { n: npcName(v, turnin ?? giver) });
}

/** Tells what is still to do. `done` is how much of it has happened. */
export function goalText(v: Valley, { giver, goal }: RpgQuest, done: number): string {
  const { consumables, monsters, questItems } = v.data;
  const { n, target, type } = goal;
  const monster = () => translate(monsters.get(target)?.name ?? target);
  const thing = () => translate((consumables.get(target) ?? questItems.get(target))?.name ?? target);
  switch (type) {
    case "kill":
      return `${monster()}${colon()}${done}/${n}`;
    case "boss":
      return translate("Derrote {n}", { n: monster() });
    case "collect":
      return `${thing()}${colon()}${done}/${n}`;
    case "talk":
      return translate("Fale com {n}", { n: npcName(v, target) });
    case "bring": {
      const carried = bringCount(v, target);
      const back = carried >= n ? ` · ${translate("Volte para {n}", { n: npcName(v, giver) })}` : "";
      return `${thing()}${colon()}${Math.min(carried, n)}/${n}${back}`;
    }
    case "reach":
      return translate("Chegue a {n}", { n: translate(target) });
  }
}
