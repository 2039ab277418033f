// A visit to the levels behind a door of the hub: where the player came from, what he takes along, and what he brings
// home.
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { COLOR_STYLES, type ColorChannel } from "../../level/constants";
import type { LevelDef, Vec3 } from "../../level/level-def";
import { translate } from "../../texts/translate";
import type { Achievement } from "../../ui/achievements";
import type { PlayHud } from "../play-hud";
import type { Rules } from "../rules/rules";
import { COIN, POWER_ITEMS } from "../tools/shop";
import type { ToolBelt } from "../tools/tool-belt";
import { type FriendRecord, HUB } from "./hub-record";

/** How many pieces make a whole crystal. */
const CRYSTAL_PIECES = 3;
const REWARD = 10;
const SAVE_EVERY = 3;

/** A visit to what lies behind a door of the hub. It ends when the player is back there. */
interface HubReturn {
  /** The level directly behind the door. */
  readonly door: string;
  /** The level where the player is now. It can be a later one than the first. */
  level: string;
  /** The place in front of the door, where the player comes home. */
  readonly pos: Vec3;
  /** The powers that the player takes into each try. */
  readonly carry: Record<string, number>;
  readonly colors: readonly ColorChannel[];
  /** True once the results of the current level are stored. */
  finished: boolean;
  /** How many coins of the current level are stored already. */
  kept: number;
}

interface VisitsPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly hud: PlayHud;
  readonly rules: Rules;
  readonly belt: ToolBelt;
}

export class Visits {
  current: HubReturn | null = null;
  /** What the player has earned since he was last told so in the hub. */
  private readonly news = { coins: 0, pieces: [] as ColorChannel[] };
  private nextSave = 0;

  constructor(private readonly play: VisitsPlay) {}

  /** Must be called when a level other than the hub is ready. One that no door has led to ends the visit. */
  load(): void {
    this.nextSave = SAVE_EVERY;
    if (this.current?.level === this.play.host.level.def.id) this.equip(this.current);
    else this.current = null;
  }

  /** Stores the coins of a level behind a door some seconds after they have changed, since a page that crashes can't
   * store anything. */
  update(dt: number): void {
    if (!this.current || this.current.kept === this.play.rules.count(COIN)) return;
    this.nextSave -= dt;
    if (this.nextSave > 0) return;
    this.nextSave = SAVE_EVERY;
    this.keep();
  }

  begin(level: string, pos: Vec3): void {
    const { attempt, rules } = this.play;
    const carry = Object.fromEntries(POWER_ITEMS.map((id) => [id, rules.count(id)]));
    const colors = [...attempt.unlocked];
    this.current = { door: level, level, pos, carry, colors, finished: false, kept: 0 };
  }

  /** Follows a door that leads to the next part of a level. The player keeps what was found in the first part. */
  goDeeper(level: string): void {
    if (!this.current) return;
    this.keep();
    this.current.finished = true;
    this.current.level = level;
  }

  /** Must be called before the level counts as completed, since its reward is larger the first time. */
  finishLevel(): void {
    const { host } = this.play;
    const { current } = this;
    if (!current) return;
    const { def, entities } = host.level;
    const first = !host.progress.level(def.id).done;
    const friends = entities.flatMap(
      ({ def: { friend, look = "", name = "", thanks = [] } }): FriendRecord[] =>
        friend ? [{ id: friend, name, look, level: current.door, thanks, met: false }] : [],
    );
    const pieces = first && def.piece ? [def.piece] : [];
    this.bringHome(current, first ? (def.reward ?? REWARD) : 0, pieces, friends);
    current.finished = true;
  }

  /** Completes the level directly behind the door, even if the player has won in a later one. */
  finishDoor(): Achievement[] {
    const { progress } = this.play.host;
    const { door = "" } = this.current ?? {};
    return door && !progress.level(door).done ? progress.complete(door) : [];
  }

  /** Takes the player back to the hub, if the level was entered by a door. */
  leaveLevel(): void {
    const { host } = this.play;
    const home = host.hubId === null ? undefined : host.levels.get(host.hubId);
    if (!this.current || !home) return;
    this.keep();
    host.openLevel(home);
  }

  /** Stores the coins that the player has found. */
  keep(): void {
    if (this.current && !this.play.host.level.incomplete) this.bringHome(this.current, 0, [], []);
  }

  /** Tells whether the player has brought home a whole crystal of this colour. */
  hasCrystal(colour: ColorChannel): boolean {
    return this.play.rules.count(pieceOf(colour)) >= CRYSTAL_PIECES;
  }

  /** Must be called when the player is back in the hub. */
  end(): void {
    this.current = null;
    this.tellNews();
  }

  forget(): void {
    this.current = null;
    this.news.coins = this.news.pieces.length = 0;
  }

  get following(): LevelDef | undefined {
    const { level, levels } = this.play.host;
    return levels.get(level.def.next ?? "");
  }

  /** Starts the level that this one names as the next. */
  goOn(): void {
    const { following } = this;
    if (!following) return;
    this.movesOn(following.id);
    this.play.host.openLevel(following);
  }

  /** Lets the visit go on in a level that a mode or a story starts. The coins of this level are kept only if it is
   * completed. */
  movesOn(level: string): void {
    if (this.current) this.current.level = level;
  }

  /** Stores a power that the player has bought in a level. Powers that a level only lends aren't kept. */
  noteBought(power: string): void {
    if (!this.current) return;
    const n = this.play.rules.count(power);
    this.current.carry[power] = n;
    HUB.change((save) => {
      save.items[power] = Math.max(save.items[power] ?? 0, n);
      return save;
    });
    this.keep();
  }

  /** Stores at once what the player has earned, so that it isn't lost if the page is closed. The news is told in the
   * hub. */
  private bringHome(
    visit: HubReturn,
    reward: number,
    pieces: readonly ColorChannel[],
    friends: readonly FriendRecord[],
  ): void {
    const found = this.play.rules.count(COIN);
    const coins = found - visit.kept + reward;
    visit.kept = found;
    this.news.coins += coins;
    this.news.pieces.push(...pieces);
    HUB.change((save) => {
      const add = (item: string, n: number) => {
        save.items[item] = Math.max(0, (save.items[item] ?? 0) + n);
      };
      add(COIN, coins);
      for (const colour of pieces) add(pieceOf(colour), 1);
      for (const friend of friends) save.friends[friend.id] ??= friend;
      return save;
    });
  }

  /** Gives the player's powers and colours to a level that is entered or tried again. */
  private equip(visit: HubReturn): void {
    const { carry, colors } = visit;
    // Coins from a failed try are lost, but those of a completed level are kept.
    if (visit.finished) visit.kept = 0;
    visit.finished = false;
    const { attempt, belt, hud, rules } = this.play;
    for (const [item, n] of Object.entries(carry)) if (n > 0) rules.items.set(item, n);
    for (const colour of colors) attempt.unlocked.add(colour);
    rules.changes++;
    belt.applyUpgrades();
    attempt.hp = attempt.maxHp;
    hud.refresh();
  }

  private tellNews(): void {
    const { attempt, host, rules } = this.play;
    const { coins, pieces } = this.news;
    if (coins > 0) host.ui.toast(translate("+{n} moedas da fase", { n: coins }), "#ffd21f");
    for (const colour of pieces) {
      const { main, name } = COLOR_STYLES[colour];
      const c = translate(name).toLowerCase();
      const n = rules.count(pieceOf(colour));
      const whole = n === CRYSTAL_PIECES;
      const text = whole
        ? translate("Cristal {c} completo! O {c} agora vai com você por todas as portas.", { c })
        : translate("Pedaço do cristal {c}: {n}/{m}", { c, n, m: CRYSTAL_PIECES });
      if (whole) attempt.unlocked.add(colour);
      host.later(whole ? 700 : 500, () => {
        host.ui.toast(text, main);
        if (!whole) return;
        host.ui.flashScreen(main, 0.6);
        host.sfx.play("crystal", { pitch: 0.8 });
      });
    }
    this.news.coins = 0;
    this.news.pieces.length = 0;
  }
}

function pieceOf(colour: ColorChannel): string {
  return `peca_${colour}`;
}
