// The player's tools and which of them is in hand, the water in the backpack, and the shield that grows back.
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import { cellOf } from "../../world/views";
import type { Block } from "../../world/world";
import { hitsFixed, NEXT_TOOL } from "../fixed-keys";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import type { Run } from "../run/arcade-state";
import { type Count, ownedTools, type Tool, weaponOf } from "./blows";

const FULL = 100;
/** Seconds until a spent shield is back. */
export const SHIELD_AFTER = 10;
const DEFAULT_HEARTS = 3;
/** The most hearts that the HUD draws. A player can't buy this many. */
const MOST_HEARTS = 20;

const isWater = ({ type }: Block) => type === "water";

interface BeltPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly rules: Rules;
  readonly run: Run;
}

export class ToolBelt {
  /** How full the backpack is, from 0 to 100. */
  water = 0;
  readonly count: Count = (item) => this.play.rules.count(item);
  /** The tool that the player chose last. It is kept in levels where the player doesn't have it. */
  private selected: Tool = "weapon";
  private shieldT = 0;
  private ownedNow: readonly Tool[] = [];
  /** The value of `rules.changes` when the tools were listed last. */
  private ownedSince = -1;

  constructor(private readonly play: BeltPlay) {}

  get owned(): readonly Tool[] {
    const { changes } = this.play.rules;
    if (changes !== this.ownedSince) this.ownedNow = ownedTools(this.count);
    this.ownedSince = changes;
    return this.ownedNow;
  }

  /** The tool in hand. */
  get kit(): Tool {
    const { owned, selected } = this;
    return owned.includes(selected) ? selected : (owned[0] ?? "weapon");
  }

  select(tool: Tool | undefined): void {
    if (!tool || tool === this.kit || !this.owned.includes(tool)) return;
    this.selected = tool;
    this.play.host.sfx.play("ui_move");
  }

  /** Changes the tool by keyboard or gamepad: to the next one, or to one with a number. */
  readKeys(): void {
    const { input } = this.play.host;
    const { owned } = this;
    if (hitsFixed(input, NEXT_TOOL)) this.select(owned[(owned.indexOf(this.kit) + 1) % owned.length]);
    for (let i = 0; i < owned.length; i++) if (input.key(`Digit${5 + i}`)) this.select(owned[i]);
  }

  /** Gives the player the extra hearts that were bought. Strength needs nothing here, since each hit reads it. */
  applyUpgrades(): void {
    const { attempt, host, hud } = this.play;
    const health = host.level.comp("health");
    if (!health) return;
    const most = Math.min(MOST_HEARTS, (health.max || DEFAULT_HEARTS) + Math.floor(this.count("vida")));
    if (most === attempt.maxHp) return;
    attempt.hp = Math.min(most, attempt.hp + Math.max(0, most - attempt.maxHp));
    attempt.maxHp = most;
    hud.refresh();
  }

  /** Must be called once a frame, in levels where the player fights. */
  update(dt: number): void {
    this.regrowShield(dt);
    if (this.count("mochila") > 0 && this.water < FULL && this.isAtWater()) this.refill();
  }

  refill(): void {
    const { host } = this.play;
    this.water = FULL;
    host.sfx.play("bounce", { pitch: 1.6, vol: 0.4 });
    host.ui.toast(translate("Mochila cheia de água!"), "#8fd0ff");
  }

  /** Puts the current tool into the figure's hand. */
  updateVisual(): void {
    const { host, rig } = this.play;
    const holds = host.level.has("combat") && rig.ctrl !== "platformer" && this.owned.length > 0;
    rig.lumo.setTool(holds ? this.sprite : null);
  }

  private get sprite(): string {
    return this.kit === "broom" || this.kit === "water" ? this.kit : weaponOf(this.count).sprite;
  }

  private regrowShield(dt: number): void {
    const { eng } = this.play.run;
    if (eng.shield || this.count("escudo") === 0) return;
    this.shieldT += dt;
    if (this.shieldT <= SHIELD_AFTER) return;
    this.shieldT = 0;
    eng.shield = true;
  }

  private isAtWater(): boolean {
    const { rig } = this.play;
    const x = cellOf(rig.player.x);
    const y = cellOf(rig.player.y);
    const z = cellOf(rig.player.z);
    for (let i = x - 1; i <= x + 1; i++) {
      for (let k = z - 1; k <= z + 1; k++) {
        for (let j = y - 2; j <= y; j++) if (rig.blockAt(i, j, k, isWater)) return true;
      }
    }
    return false;
  }
}
