// Conversations with the characters of a level, and the trades that follow them.
import { Vector3 } from "three";
import type { PlayHost } from "../../contracts/play";
import { warnOnce } from "../../core/warn-once";
import type { EntityDef } from "../../level/level-def";
import type { NpcTrade } from "../../level/rule-def";
import { translate } from "../../texts/translate";
import { Npc } from "../../world/entities/npc";
import type { Goal } from "../goal";
import type { Hub } from "../hub/hub";
import type { Rules } from "../rules/rules";
import type { Switches } from "../switches";
import type { PowerWindows } from "../tools/power-windows";
import { besidesGifts } from "../tools/shop";
import type { Talk } from "./talk";

const DUST_STEP_MS = 60;
const LEAVES_AFTER_MS = 400;

interface ConversationsPlay {
  readonly host: PlayHost;
  readonly goal: Pick<Goal, "celebrates">;
  readonly rules: Rules;
  readonly switches: Switches;
  readonly talk: Talk;
  readonly windows: PowerWindows;
  readonly hub: Hub;
}

export class Conversations {
  private readonly spot = new Vector3();

  constructor(private readonly play: ConversationsPlay) {}

  talkTo(npc: Npc): void {
    const { goal, host, hub, rules, talk, windows } = this.play;
    const { shop } = npc.def;
    const { deal, lines } = answerOf(this.soundDef(npc), npc.traded, (item) => rules.count(item));
    talk.say(lines, npc.name, npc, () => {
      if (deal) this.trade(npc, deal);
      // The trade may have won the level.
      if (shop?.length && !goal.celebrates) {
        const characters = host.level.entities.filter((entity) => entity instanceof Npc);
        const offers = shop.map((offer) => besidesGifts(offer, characters));
        talk.whenDone(() => windows.openShop(npc.name || "Loja", offers));
      }
      rules.fire("talk", npc.def.tag ?? "");
      hub.talkedTo(npc);
    });
  }

  /** Gives what the level says of a character, without its trade if that has mistakes. The character can still
   * talk. */
  private soundDef({ def }: Npc): EntityDef {
    const { trade, ...others } = def;
    if (!trade || isSound(trade)) return def;
    warnOnce(`[conversa] ${this.play.host.level.def.id}: troca inválida de ${def.name ?? def.type}`);
    return others;
  }

  private trade(npc: Npc, { give, giveN = 1, leave, need, needN = 1, opens }: NpcTrade): void {
    const { host, rules, switches } = this.play;
    npc.traded = true;
    // This comes first, since a change of the items saves the square.
    const opened = opens !== undefined && switches.showGroup(opens, false, DUST_STEP_MS);
    if (need) rules.add(need, -needN);
    if (give) {
      rules.add(give, giveN);
      host.ui.toast(`+${giveN} ${translate(rules.nameOf(give), { n: giveN })}`, "#7fff9a");
    }
    host.sfx.play("heart");
    if (opened) {
      host.shake(0.2);
      host.sfx.play("lever");
    }
    if (leave) host.later(LEAVES_AFTER_MS, () => this.leave(npc));
  }

  private leave(npc: Npc): void {
    npc.alive = npc.obj.visible = false;
    this.play.host.burst(this.spot.fromArray(npc.pos), "#ffffff", 30, 4);
  }
}

/** Tells whether a trade can be made. With wrong numbers, for example, its goods would cost nothing. */
function isSound({ give = "", giveN = 1, need = "", needN = 1 }: NpcTrade): boolean {
  const isCount = (n: unknown) => typeof n === "number" && Number.isFinite(n) && n >= 0;
  return typeof give === "string" && typeof need === "string" && isCount(giveN) && isCount(needN);
}

/** Gives the lines that a character says now, and the trade that follows them. */
export function answerOf(
  { lines, trade }: Pick<EntityDef, "lines" | "trade">,
  traded: boolean,
  count: (item: string) => number,
): { lines: readonly string[]; deal?: NpcTrade } {
  const usual = lines?.length ? lines : ["…"];
  const or = (special: readonly string[] | undefined) => (special?.length ? special : usual);
  if (!trade || !(trade.need || trade.give)) return { lines: usual };
  if (traded && trade.once !== false) return { lines: or(trade.doneLines) };
  if (trade.need && count(trade.need) < (trade.needN ?? 1)) return { lines: or(trade.missLines) };
  return { lines: or(trade.okLines), deal: trade };
}
