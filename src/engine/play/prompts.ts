// What the player can read, pull or talk to from where they stand: signs, messages, levers, characters and wells.
import type { PlayHost } from "../contracts/play";
import { findComponent } from "../level/components";
import { translate } from "../texts/translate";
import { uiConfig } from "../ui/screens-config";
import type { Entity } from "../world/entities/entity";
import { Lever, Sign } from "../world/entities/fixtures";
import { Npc } from "../world/entities/npc";
import { Well } from "../world/entities/well";
import type { Hub } from "./hub/hub";
import type { Switches } from "./switches";
import type { Conversations } from "./talk/conversations";
import type { Touches } from "./touches";

/** A negative margin: the player can talk to a character from some distance. */
const EARSHOT = -0.7;
const WELL_REACH = -0.4;

interface PromptsPlay {
  readonly host: PlayHost;
  readonly touches: Touches;
  readonly switches: Switches;
  readonly conversations: Conversations;
  readonly hub: Hub;
  /** `fill` translates a text and fills in the numbers of the player's items. */
  readonly rules: { fill(text: string): string };
}

export class Prompts {
  /** True while the player stands at a sign whose text shows. */
  reading = false;

  constructor(private readonly play: PromptsPlay) {}

  /** Forgets what the player last stood beside. */
  reset(): void {
    this.reading = false;
    this.play.host.ui.setPrompt(null);
  }

  /** Must be called once a frame, after its fixed steps. */
  update(): void {
    const { conversations, host, hub, rules, switches, touches } = this.play;
    const { input, level, ui } = host;
    let hint: string | null = null;
    let lever: Lever | null = null;
    let npc: Npc | null = null;
    let well: Well | null = null;
    for (const entity of level.entities) {
      if (!entity.alive) continue;
      if (entity instanceof Npc && touches.touching(entity, EARSHOT)) npc = entity;
      if (entity instanceof Well && touches.touching(entity, WELL_REACH)) well = entity;
      if (!touches.touching(entity, 0)) continue;
      hint = textOf(entity) ?? hint;
      if (entity instanceof Lever) lever = entity;
    }
    // Hints of the host stay until a sign replaces them.
    if (hint !== null || this.reading) ui.setHint(hint && rules.fill(hint));
    this.reading = hint !== null;
    if (lever) ui.setPrompt(translate(uiConfig.hud.leverPrompt));
    else if (npc) ui.setPrompt(talkPrompt(npc));
    else ui.setPrompt(well && this.wellPrompt(well));
    if (!input.hit("interact")) return;
    if (lever) switches.pullLever(lever);
    else if (npc) conversations.talkTo(npc);
    else if (well) hub.useWell(well);
  }

  /** Gives the words for using a well. Only the hub's wells save the game; the others are only checkpoints. */
  private wellPrompt({ saved }: Well): string {
    if (!this.play.hub.here) return translate("Checkpoint · beber água [@interact]");
    return translate(saved ? "Salvo aqui · beber água [@interact]" : "Salvar o jogo [@interact]");
  }
}

function talkPrompt({ name }: Npc): string {
  const talk = translate("Falar [@interact]");
  return name ? `${talk} — ${translate(name)}` : talk;
}

function textOf(entity: Entity): string | undefined {
  if (entity instanceof Sign) return entity.text;
  return entity.def.components && findComponent(entity.def.components, "message")?.text;
}
