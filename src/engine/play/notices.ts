// What the things beside the player say: signs, messages, and the lever at hand.
import type { PlayHost } from "../contracts/play";
import { findComponent } from "../level/components";
import { translate } from "../texts/translate";
import { uiConfig } from "../ui/screens-config";
import type { Entity } from "../world/entities/entity";
import { Lever, Sign } from "../world/entities/markers";
import type { Switches } from "./switches";
import type { Touches } from "./touches";

interface NoticesPlay {
  readonly host: PlayHost;
  readonly touches: Touches;
  readonly switches: Switches;
}

export class Notices {
  private reading = false;

  constructor(private readonly play: NoticesPlay) {}

  /** Forgets what stood beside the player before. */
  reset(): void {
    this.reading = false;
    this.play.host.ui.setPrompt(null);
  }

  /** Once a frame, after its steps. */
  update(): void {
    const { host, switches, touches } = this.play;
    const { input, level, ui } = host;
    let hint: string | null = null;
    let lever: Lever | null = null;
    for (const entity of level.entities) {
      if (!entity.alive || !touches.touching(entity, 0)) continue;
      hint = textOf(entity) ?? hint;
      if (entity instanceof Lever) lever = entity;
    }
    // The host's own hints stay until a sign takes their place.
    if (hint !== null || this.reading) ui.setHint(hint && translate(hint));
    this.reading = hint !== null;
    ui.setPrompt(lever && translate(uiConfig.hud.leverPrompt));
    if (lever && input.hit("interact")) switches.pullLever(lever);
  }
}

function textOf(entity: Entity): string | undefined {
  if (entity instanceof Sign) return entity.text;
  return entity.def.components && findComponent(entity.def.components, "message")?.text;
}
