// Shows the events of a battle one after the other, each with its own time, effects and sounds. The rules have
// decided all of them at once.
import type { ModeHost } from "../../contracts/mode";
import { clamp } from "../../core/maths";
import { translate } from "../../texts/translate";
import type { DominoSiegeBattle } from "./rules/battle";
import type { PlacedSlab, RoundReason, SiegeEvent } from "./rules/events";
import { BOSS, PLAYER, type Side } from "./rules/field";
import { HIT_LIFE, SiegeEffects } from "./view/effects";
import { bossPos, cellX, cellY, SIEGE_TILE, SIEGE_VIEW_W, type SiegeLayout } from "./view/layout";
import { Walkers } from "./view/walkers";

const GOLD = "#ffe27a";
const ORANGE = "#ffb070";
const RED = "#ff8a70";
const PURPLE = "#d39bff";
const BLOOD = "#ff6a50";

const MIDDLE = SIEGE_VIEW_W / 2;
const TILE_MIDDLE = SIEGE_TILE / 2;
/** Damage is written large from this number on. */
const HARD_HIT = 8;
/** How many seconds a slab falls until it lies on the board. */
export const SLIDE_TIME = 0.25;
const BRIEF = 0.12;
/** How far beside a road the middle of a text is, and how far from the scene's edge at least. Over the road it would
 * cover the figures. */
const TEXT = { aside: 40, margin: 32 };
/** A figure that stands higher or lower than a text by less than this could be covered by it. */
const NEAR = 28;

const SIEGE_ROUND_BANNERS: Readonly<Record<Exclude<RoundReason, "ko">, string>> = {
  gate: "PORTÃO!",
  camp: "ACAMPAMENTO INVADIDO!",
  batida: "BATIDA!",
  trancado: "TRANCADO!",
};

/** Shows an event, and returns for how many seconds the next one has to wait. */
type Show<Type extends SiegeEvent["type"]> = (event: Extract<SiegeEvent, { type: Type }>) => number;

export class BattlePlayback {
  readonly effects = new SiegeEffects();
  readonly walkers = new Walkers();
  /** The health of player and boss as the bars show it. The rules may already know of more damage. */
  readonly dispHp: [number, number] = [0, 0];
  /** How many of the placed slabs the player sees already. */
  shown = 0;
  /** When each slab appeared. Slabs that aren't listed here lie still. */
  readonly bornAt = new Map<PlacedSlab, number>();
  towersStand: boolean[] = [];
  time = 0;

  private battle: DominoSiegeBattle | null = null;
  private readonly queue: SiegeEvent[] = [];
  private evT = 0;
  /** How many seconds the current event takes; 0 while there is none. */
  private evDur = 0;

  constructor(
    private readonly host: Pick<ModeHost, "sfx">,
    private readonly layout: SiegeLayout,
  ) {}

  get idle(): boolean {
    return this.queue.length === 0 && this.evDur === 0;
  }

  start(battle: DominoSiegeBattle): void {
    this.battle = battle;
    this.queue.length = 0;
    this.evDur = 0;
    this.effects.clear();
    [this.dispHp[PLAYER], this.dispHp[BOSS]] = battle.hp;
    this.towersStand = [...battle.towersAlive];
    this.newRound();
    this.host.sfx("kp_boss");
  }

  newRound(): void {
    const { battle } = this;
    if (!battle) return;
    this.shown = battle.placed.length;
    this.bornAt.clear();
    this.walkers.sync(battle, true);
    this.effects.announce(translate("Rodada {n}", { n: battle.round }), GOLD);
  }

  push(events: readonly SiegeEvent[]): void {
    this.queue.push(...events);
  }

  /** Plays the waiting events. Gives true while there is something to show. */
  play(dt: number): boolean {
    if (this.evDur > 0) {
      this.evT += dt;
      if (this.evT < this.evDur) return true;
      this.evDur = 0;
    }
    const event = this.queue.shift();
    if (!event) return false;
    this.evT = 0;
    this.evDur = (this.shows[event.type] as Show<SiegeEvent["type"]>)(event);
    return true;
  }

  /** Moves texts, dust and walkers, also while the battle waits for the player. */
  updateFx(dt: number): void {
    this.time += dt;
    this.effects.update(dt);
    this.walkers.update(dt);
  }

  private readonly shows: { readonly [Type in SiegeEvent["type"]]: Show<Type> } = {
    place: ({ owner, p, branch }) => {
      const { battle } = this;
      if (!battle) return 0;
      this.shown = battle.placed.indexOf(p) + 1;
      this.bornAt.set(p, this.time);
      this.walkers.sync(battle);
      this.host.sfx("kp_place", { pitch: owner === BOSS ? 0.85 : 1 });
      const { x, y } = this.at(...p.cells.at(-1)!);
      this.effects.dust(x, y + TILE_MIDDLE, undefined, SLIDE_TIME);
      if (branch) this.effects.float(this.beside(x, y), y - 4, translate("CRUZAMENTO!"), GOLD);
      return 0.38;
    },
    dmg: ({ to, n, why }) => {
      this.dispHp[to] = Math.max(0, this.dispHp[to] - n);
      const hard = n >= HARD_HIT;
      if (to === BOSS) {
        const { x, y } = this.bossPlace;
        this.effects.bossHit = HIT_LIFE;
        this.effects.float(x - 22, y - 30, `-${n}`, BLOOD, hard);
        this.host.sfx("kp_hit", { pitch: 0.9 + Math.random() * 0.2 });
      } else {
        this.effects.float(MIDDLE, 296, `-${n}`, BLOOD, hard);
        this.effects.shake(hard ? 0.4 : 0.15);
        this.host.sfx(why === "veneno" ? "kp_poison" : "kp_hurt");
      }
      return 0.22;
    },
    block: ({ end }) => {
      this.walkers.show(end);
      return this.strike(end.c, end.r, translate("TRANCADO!"), ORANGE, "#8a6a4a", "kp_block");
    },
    curse: ({ end }) => {
      this.walkers.show(end);
      return this.strike(end.c, end.r, translate("MALDIÇÃO!"), PURPLE, "#b070e0", "kp_curse");
    },
    dam: ({ c, r }) => {
      this.strike(c, r, translate("REPRESA!"), "#9fd0ff", "#8a8a8a", "kp_block");
      return 0.5;
    },
    steal: () => {
      this.overHand(translate("O BANDIDO ROUBOU UMA LAJE!"), ORANGE);
      this.host.sfx("kp_steal");
      return 0.6;
    },
    draw: ({ owner }) => {
      if (owner === BOSS) return BRIEF;
      this.host.sfx("kp_draw");
      return 0.22;
    },
    pass: ({ owner }) => {
      if (owner === BOSS) this.effects.float(this.bossPlace.x, 70, translate("PASSOU"), "#fff");
      else this.overHand(translate("PASSOU"), "#fff");
      return 0.5;
    },
    shield: () => BRIEF,
    chest: ({ c, r, gold }) => {
      const { x, y } = this.at(c, r);
      this.effects.float(x, y, `+${gold}`, GOLD);
      this.host.sfx("kp_coin");
      return 0.25;
    },
    tower: ({ i }) => {
      const x = i === 0 ? 18 : 198;
      this.towersStand[i] = false;
      this.effects.float(x, 40, translate("TORRE CAIU!"), GOLD);
      this.effects.dust(x, 40, "#9a948c");
      this.effects.shake(0.35);
      this.host.sfx("kp_gate");
      return 0.7;
    },
    arrows: () => {
      this.effects.float(MIDDLE, 286, translate("FLECHAS!"), ORANGE);
      this.host.sfx("kp_arrow");
      return 0.45;
    },
    revive: ({ hp }) => {
      this.dispHp[BOSS] = hp;
      this.effects.announce(translate("O ESQUELETO VOLTOU!"), "#e8e0ff");
      this.host.sfx("kp_revive");
      return 1.1;
    },
    extra: () => {
      this.effects.float(this.bossPlace.x, 60, translate("JOGA DE NOVO!"), PURPLE);
      return 0.4;
    },
    round: ({ reason, winner }) => {
      const crossed = this.battle?.spec.mode === "ponte" && (reason === "gate" || reason === "camp");
      if (crossed) this.announce("PONTE TOMADA!", winner);
      else if (reason !== "ko") this.announce(SIEGE_ROUND_BANNERS[reason], winner);
      if (reason === "gate") {
        this.effects.gateBroken = true;
        this.effects.shake(0.6);
        this.host.sfx("kp_gate");
      } else this.host.sfx(winner === PLAYER ? "kp_round" : "kp_hurt");
      return 1.1;
    },
    end: ({ winner }) => {
      const won = winner === PLAYER;
      if (won) this.effects.bossDead = 0.001;
      this.announce(won ? "VITÓRIA!" : "DERROTA...", winner);
      this.host.sfx(won ? "kp_win" : "kp_lose");
      return 1.6;
    },
  };

  private announce(text: string, winner: Side): void {
    this.effects.announce(translate(text), winner === PLAYER ? GOLD : RED);
  }

  /** Shows that something has hit a single cell. Gives the seconds that this takes. */
  private strike(
    c: number,
    r: number,
    text: string,
    colour: string,
    dustColour: string,
    sound: string,
  ): number {
    const { x, y } = this.at(c, r);
    this.effects.float(this.beside(x, y), y - 2, text, colour);
    this.effects.dust(x, y + TILE_MIDDLE, dustColour);
    this.host.sfx(sound);
    return 0.55;
  }

  private overHand(text: string, colour: string): void {
    const { handTop, landscape, shelf } = this.layout;
    // Beside the battle, the status line stands right over the hand, so the text begins lower.
    if (landscape) this.effects.float(shelf.x + shelf.w / 2, handTop + 12, text, colour);
    else this.effects.float(MIDDLE, handTop - 6, text, colour);
  }

  private get bossPlace() {
    return bossPos(this.battle?.spec.mode ?? "cerco");
  }

  /** Gives the middle of a text beside the road at this place, away from the figures of other roads. */
  private beside(x: number, y: number): number {
    let others = 0;
    for (const { tx, ty } of this.walkers.list) if (Math.abs(ty - y) < NEAR) others += Math.sign(tx - x);
    const side = others > 0 || (others === 0 && x > MIDDLE) ? -1 : 1;
    return clamp(x + side * TEXT.aside, TEXT.margin, SIEGE_VIEW_W - TEXT.margin);
  }

  /** Gives the middle of a cell's upper edge. */
  private at(column: number, row: number) {
    return { x: cellX(column) + TILE_MIDDLE, y: cellY(this.battle?.spec.mode ?? "cerco", row) };
  }
}
