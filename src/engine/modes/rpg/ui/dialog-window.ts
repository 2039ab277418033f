// The window of a talk: what a character says, and what the player can answer.
import { html, type Markup, raw } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { healAll } from "../rules/consumables";
import type { NpcDef, RpgQuest } from "../rules/data";
import { acceptQuest, completeQuest, npcQuests, qs } from "../rules/quests";
import type { ShopKind } from "../rules/trade";
import type { Valley } from "../rules/valley-record";
import type { RpgUnit } from "../rules/world";
import { faceHtml, rpgIconHtml, type WindowView } from "./pieces";
import { pixelSign } from "./pixel-signs";
import { goalText } from "./quest-words";

/** What an answer can do outside the talk. */
export interface DialogEvents {
  sound(key: string, fallback?: string): void;
  openShop(npcId: string, kind: ShopKind): void;
  openStash(): void;
  close(): void;
}

type Answer = readonly [act: string, icon: string, text: string];

/** What characters offer besides talking, by their role. */
const SERVICES: Readonly<Record<NonNullable<NpcDef["role"]>, readonly Answer[]>> = {
  shop: [["shop:shop", "it_ouro", "Comprar e vender"]],
  smith: [["shop:smith", "ui_forja", "Armas e armaduras"]],
  baker: [["shop:food", "it_queijo", "Comprar comida"]],
  healer: [
    ["heal", "it_erva", "Curar"],
    ["shop:shop", "it_pocao_vida", "Comprar poções"],
  ],
  stash: [["stash", "rpg_bau", "Baú"]],
};
const QUEST_MARKS = { ready: "★", available: "!", active: "…" } as const;

export class Dialog {
  /** The character to whom the hero talks. */
  npc: RpgUnit | null = null;
  private lines: readonly string[] = [];
  /** The quest about which they talk. */
  private quest: RpgQuest | null = null;

  constructor(
    private readonly v: Valley,
    private readonly events: DialogEvents,
  ) {}

  open(npc: RpgUnit): void {
    this.npc = npc;
    this.greet();
  }

  view(npc: RpgUnit): WindowView {
    return {
      title: html`${faceHtml(npc.sheet, 44)} ${translate(npc.name)}`,
      body: html`
        ${this.said()}
        ${this.questLine()}
        <nav class="rpg-list">${this.quest ? this.questAnswers(this.quest) : this.answers(npc)}</nav>`,
    };
  }

  /** Gives the spoken lines. When there is nothing to choose, a tap on them moves on. */
  private said(): Markup {
    const lines = this.lines.map((line) => html`<p class="rpg-line">${translate(line)}</p>`);
    const moves = this.quest !== null && qs(this.v, this.quest.id) !== "available";
    return moves ? html`<div data-act="talk:on">${lines}</div>` : html`${lines}`;
  }

  /** Carries out an answer. `act` is what its `data-act` has after "talk:". */
  choose(act: string): void {
    const { events, npc, v } = this;
    if (!npc) return;
    const [what, about = ""] = act.split(":");
    const quest = v.data.quests.find(({ id }) => id === about);
    if (what === "quest" && quest) {
      events.sound("rpg_page", "ui_move");
      this.talkAbout(quest);
      return;
    }
    events.sound("ui_select");
    if (what === "accept" && quest) acceptQuest(v, quest);
    if (what === "accept" || what === "back" || what === "on") this.greet();
    else if (what === "chat") this.lines = this.sayings;
    else if (what === "heal") {
      healAll(v);
      this.lines = ["Pronto, novinho em folha!"];
    } else if (what === "shop") events.openShop(npc.npc, about as ShopKind);
    else if (what === "stash") events.openStash();
    else if (what === "bye") events.close();
  }

  private get known(): NpcDef | undefined {
    return this.v.data.npcs.get(this.npc?.npc ?? "");
  }

  private get sayings(): readonly string[] {
    const { afterwards, lines = [] } = this.known ?? {};
    return (this.v.hero?.ended && afterwards) || lines;
  }

  private greet(): void {
    const lines = this.sayings;
    this.quest = null;
    this.lines = [lines[Math.floor(this.v.random() * lines.length)] ?? "…"];
  }

  private talkAbout(quest: RpgQuest): void {
    if (qs(this.v, quest.id) === "ready") completeQuest(this.v, quest);
    const state = qs(this.v, quest.id);
    this.quest = quest;
    this.lines = state === "available" ? quest.offer : state === "done" ? quest.done : quest.progress;
  }

  private questLine(): Markup | false {
    const { quest, v } = this;
    const state = quest && qs(v, quest.id);
    if (state === "available") return html`<p class="rpg-note">${translate(quest!.desc)}</p>`;
    if (state !== "active") return false;
    return html`<p class="rpg-lead">${goalText(v, quest!, v.hero?.quests[quest!.id]?.n ?? 0)}</p>`;
  }

  private questAnswers(quest: RpgQuest): Markup[] {
    if (qs(this.v, quest.id) !== "available") return [answer("back", raw(""), translate("Voltar"))];
    return [
      answer(`accept:${quest.id}`, pixelSign("done"), translate("Aceitar"), "main"),
      answer("back", raw(""), translate("Agora não")),
    ];
  }

  private answers({ npc }: RpgUnit): Markup[] {
    const { known, v } = this;
    const quests = npcQuests(v, npc).map(({ quest, state }) => {
      const mark = QUEST_MARKS[state as keyof typeof QUEST_MARKS];
      const note = state === "active" ? ` (${translate("em andamento")})` : "";
      return answer(`quest:${quest.id}`, raw(mark), translate(quest.name) + note, `quest ${state}`);
    });
    const services = known?.role ? SERVICES[known.role] : [];
    return [
      ...quests,
      ...services.map(([act, icon, text]) => answer(act, rpgIconHtml(icon), translate(text))),
      ...(this.sayings.length > 1 ? [answer("chat", rpgIconHtml("it_carta"), translate("Conversar"))] : []),
      answer("bye", raw(""), translate("Tchau")),
    ];
  }
}

function answer(act: string, mark: Markup, text: string, classes = ""): Markup {
  return html`<button type="button" class="${classes}" data-act="talk:${act}"><i>${mark}</i>${text}</button>`;
}
