// The hub, whose doors lead to the levels. What the player owns, has done and has brought back is stored here.
import { Vector3 } from "three";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { COLOR_CHANNELS, COLOR_STYLES, type ColorChannel } from "../../level/constants";
import type { LevelDef, Vec3 } from "../../level/level-def";
import type { LevelId } from "../../level/names";
import { regionAt } from "../../level/regions";
import { translate } from "../../texts/translate";
import type { Achievement } from "../../ui/achievements";
import type { Door } from "../../world/entities/door";
import type { Entity } from "../../world/entities/entity";
import { Dirt } from "../../world/entities/markers";
import { Npc } from "../../world/entities/npc";
import { Star } from "../../world/entities/pickups";
import { Well } from "../../world/entities/well";
import { cellOf } from "../../world/views";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import type { Switches } from "../switches";
import type { Chores } from "../tools/chores";
import { COIN, POWERS } from "../tools/shop";
import type { ToolBelt } from "../tools/tool-belt";
import { Doors, frontOf } from "./doors";
import { Friends } from "./friends";
import { canGo, type Friend, HUB, type HubSave, ofLayout, signatureOf, withChanges } from "./hub-record";
import { Ways } from "./ways";

const PIECES = 3;
const REWARD = 10;
const SAVE_EVERY = 3;
const DOOR_PAUSE = 2.5;
/** Seconds for which the player must be out of a door in which he came home, before it answers again. */
const ANSWERS_AFTER = 0.1;
const SEAL_PAUSE = 2;
const HIGHEST_FALL = 10;

/** A visit to a level behind a door. It ends when the player is back in the hub. */
interface Visit {
  /** The level directly behind the door. */
  readonly door: string;
  /** The level where the player is now. It can be a later one than the first. */
  level: string;
  readonly pos: Vec3;
  /** The powers that the player takes into each try. */
  readonly carry: Record<string, number>;
  readonly colors: readonly ColorChannel[];
  /** True once the results of the current level are stored. */
  finished: boolean;
  /** How many coins of the current level are stored already. */
  kept: number;
}

interface HubPlay {
  readonly explore: { save(): string; restore(seen: string): void };
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly rules: Rules;
  readonly belt: ToolBelt;
  readonly chores: Chores;
  readonly switches: Switches;
}

export class Hub {
  visit: Visit | null = null;
  /** The last place where the player stood safely. */
  safePos: Vec3 | null = null;
  readonly doors: Doors;
  private readonly friends: Friends;
  private readonly ways: Ways;
  /** Entities that are hidden until something shows them. They are missing, but they don't count as taken. */
  private readonly absent = new Set<Entity>();
  private readonly news = { coins: 0, pieces: [] as ColorChannel[] };
  /** The hub's record as this window has last read or written it. */
  private known: Readonly<HubSave> = HUB.get();
  private nextSave = 0;
  private nextWord = 0;
  /** The second of the level until which the player has stood in the door where he came home or woke. He must leave it
   * first. */
  private inDoorUntil = -1;
  private readonly spot = new Vector3();

  constructor(private readonly play: HubPlay) {
    this.doors = new Doors(play);
    this.ways = new Ways(play);
    this.friends = new Friends({ host: play.host, doors: this.doors, save: () => this.save() });
  }

  get here(): boolean {
    const { hubId, level } = this.play.host;
    return hubId !== null && level.def.id === hubId;
  }

  /** Must be called last, when everything else of the level is ready. */
  load(): void {
    const { host } = this.play;
    this.safePos = null;
    this.nextSave = SAVE_EVERY;
    this.nextWord = 0;
    this.inDoorUntil = -1;
    this.absent.clear();
    if (this.here) this.restore();
    else if (this.visit?.level === host.level.def.id) this.equip(this.visit);
    else this.visit = null;
    this.doors.refresh();
  }

  update(dt: number): void {
    if (!this.here) {
      this.storeFound(dt);
      return;
    }
    if (this.isTurnedBack()) return;
    for (const entity of this.absent) if (entity.alive) this.absent.delete(entity);
    this.ways.update();
    this.noteSafePlace();
    this.nextSave -= dt;
    if (this.nextSave > 0) return;
    this.nextSave = SAVE_EVERY;
    this.doors.refresh();
    this.save();
  }

  /** If the player now stands in a door, it opens only when he comes again. */
  waitInDoor(): void {
    this.inDoorUntil = this.play.attempt.stats.time;
  }

  save(pos = this.safePos): void {
    if (!this.here) return;
    const now = this.state(pos);
    const { known } = this;
    const { level, progress } = this.play.host;
    const stars = progress.level(level.def.id).stars.length;
    HUB.change((stored) => ({ ...withChanges(ofLayout(stored, now.sig), known, now), stars }));
    this.known = now;
  }

  touchDoor(door: Door): void {
    const { attempt, host, rules } = this.play;
    const behind = this.doors.levelBehind(door);
    if (!behind) return;
    const { time } = attempt.stats;
    if (time < this.inDoorUntil + ANSWERS_AFTER) {
      this.inDoorUntil = time;
      return;
    }
    const missing = this.doors.missing(door);
    if (missing.length > 0) {
      this.refuse(
        translate("Porta trancada — falta: {o}", { o: missing.join(" + ") }),
        "#ffb0a0",
        DOOR_PAUSE,
      );
      return;
    }
    const pos = frontOf(door.pos, host.level.world) ?? host.level.def.start.pos;
    if (this.here) {
      this.save(pos);
      const carry = Object.fromEntries(POWERS.map((id) => [id, rules.count(id)]));
      this.visit = {
        door: behind.id,
        level: behind.id,
        pos,
        carry,
        colors: [...attempt.unlocked],
        finished: false,
        kept: 0,
      };
    } else if (this.visit) {
      // This door leads to the next part of a level. The player keeps what was found in the first part.
      this.bringHome(0, [], []);
      this.visit.finished = true;
      this.visit.level = behind.id;
    }
    // The player still touches the door in the last steps of this frame.
    this.waitInDoor();
    host.sfx.play("portal");
    host.burst(this.spot.fromArray(door.pos), "#ffffff", 40, 5);
    host.openLevel(behind);
  }

  /** Must be called before the level counts as completed, since its reward is larger the first time. */
  finishLevel(): void {
    const { host } = this.play;
    const { visit } = this;
    if (!visit) return;
    const { def, entities } = host.level;
    const first = !host.progress.level(def.id).done;
    const friends = entities.flatMap(({ def: { friend, look = "", name = "", thanks = [] } }): Friend[] =>
      friend ? [{ id: friend, name, look, level: visit.door, thanks, met: false }] : [],
    );
    this.bringHome(first ? (def.reward ?? REWARD) : 0, first && def.piece ? [def.piece] : [], friends);
    visit.finished = true;
  }

  /** Completes the level directly behind the door, even if the player has won in a later one. */
  finishDoor(): Achievement[] {
    const { progress } = this.play.host;
    const { door = "" } = this.visit ?? {};
    return door && !progress.level(door).done ? progress.complete(door) : [];
  }

  /** Takes the player back to the hub, if the level was entered by a door. */
  leaveLevel(): void {
    const { host } = this.play;
    const home = host.hubId === null ? undefined : host.levels.get(host.hubId);
    if (!this.visit || !home) return;
    this.bringHome(0, [], []);
    host.openLevel(home);
  }

  /** Stores what the player has found, since the page may be closed now. */
  keep(): void {
    if (this.here) this.save();
    else if (this.visit) this.bringHome(0, [], []);
  }

  forgetVisit(): void {
    this.visit = null;
    this.news.coins = this.news.pieces.length = 0;
  }

  get following(): LevelDef | undefined {
    const { level, levels } = this.play.host;
    return levels.get(level.def.next ?? "");
  }

  goOn(): void {
    const { following } = this;
    if (!following) return;
    this.movesOn(following.id);
    this.play.host.openLevel(following);
  }

  movesOn(level: string): void {
    if (this.visit) this.visit.level = level;
  }

  /** Reads the coins and powers again before the player buys something. Another window may have changed them. */
  meetPurse(): void {
    if (!this.here) return;
    const { rules } = this.play;
    this.save();
    const { items } = HUB.get();
    for (const [item, n] of Object.entries(items)) rules.items.set(item, n);
    rules.changes++;
    this.known = { ...this.known, items };
  }

  /** Stores a power that the player has bought in a level. Powers that a level only lends aren't kept. */
  noteBought(power: string): void {
    if (!this.visit) return;
    const n = this.play.rules.count(power);
    this.visit.carry[power] = n;
    HUB.change((save) => {
      save.items[power] = Math.max(save.items[power] ?? 0, n);
      return save;
    });
    this.keep();
  }

  useWell(well: Well): void {
    const { attempt, belt, host, hud } = this.play;
    const { entities, world } = host.level;
    for (const other of entities) if (other instanceof Well) other.setSaved(other === well);
    const [x, y, z] = well.pos;
    attempt.checkpoint = { pos: frontOf(well.pos, world) ?? [x, y + 1, z], view: host.view };
    attempt.hp = attempt.maxHp;
    if (belt.count("mochila") > 0) belt.water = 100;
    host.sfx.play("checkpoint");
    host.burst(this.spot.set(x, y + 1, z), "#8fd0ff", 30, 4);
    const text = this.here ? "Jogo salvo! Da próxima vez que jogar, você começa aqui." : "Checkpoint!";
    host.ui.toast(translate(text), "#8fd0ff");
    hud.refresh();
    if (!this.here) return;
    const index = entities.indexOf(well);
    HUB.change((stored) => {
      // Before the first save the record has no layout, and indexes in it would be dropped.
      const save = ofLayout(stored, signatureOf(host.level.def));
      return { ...save, well: index, wellsOn: [...new Set([...save.wellsOn, index])] };
    });
    this.save();
  }

  /** Tells whether the player has used this well. Only then can the map take the player there. */
  wasUsed(well: Well): boolean {
    if (!this.here) return well.used;
    return ofLayout(HUB.get(), signatureOf(this.play.host.level.def)).wellsOn.includes(
      this.play.host.level.entities.indexOf(well),
    );
  }

  talkedTo(npc: Npc): void {
    this.friends.talkedTo(npc);
  }

  private state(pos: Vec3 | null): HubSave {
    const { attempt, explore, host, rules } = this.play;
    const { def, entities, world } = host.level;
    const indexes = (test: (entity: Entity) => boolean) =>
      entities.slice(0, def.entities.length).flatMap((entity, i) => (test(entity) ? i : []));
    const groups: Record<string, boolean> = {};
    for (const group of new Set(world.blocks.map((block) => block.group ?? ""))) {
      const hidden = world.groupHidden(group);
      if (hidden !== null) groups[group] = hidden;
    }
    return {
      ...this.known,
      sig: signatureOf(def),
      items: Object.fromEntries(rules.items),
      gone: indexes((entity) => !entity.alive && canGo(entity.def) && !this.absent.has(entity)),
      shown: indexes((entity) => entity instanceof Npc && entity.alive && entity.def.hidden === true),
      traded: indexes((entity) => entity instanceof Npc && entity.traded),
      colors: [...attempt.unlocked],
      groups,
      pos: pos ?? this.known.pos,
      seen: explore.save(),
    };
  }

  /** Stores the coins of a level behind a door some seconds after they have changed, since a page that crashes can't
   * store anything. */
  private storeFound(dt: number): void {
    if (!this.visit || this.visit.kept === this.play.rules.count(COIN)) return;
    this.nextSave -= dt;
    if (this.nextSave > 0) return;
    this.nextSave = SAVE_EVERY;
    this.keep();
  }

  /** Stores at once what the player has earned, so that it isn't lost if the page is closed. The news is told in the
   * hub. */
  private bringHome(reward: number, pieces: readonly ColorChannel[], friends: readonly Friend[]): void {
    const { rules } = this.play;
    const found = rules.count(COIN);
    const coins = found - (this.visit?.kept ?? 0) + reward;
    if (this.visit) this.visit.kept = found;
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
  private equip(visit: Visit): void {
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

  private restore(): void {
    const { attempt, belt, host, hud, rules } = this.play;
    this.doors.countOldWins();
    const save = this.withWonStars(ofLayout(HUB.get(), signatureOf(host.level.def)));
    this.known = save;
    for (const [item, n] of Object.entries(save.items)) rules.items.set(item, n);
    rules.changes++;
    for (const colour of COLOR_CHANNELS) {
      if (save.colors.includes(colour) || rules.count(pieceOf(colour)) >= PIECES)
        attempt.unlocked.add(colour);
    }
    this.restoreThings(save);
    this.play.explore.restore(save.seen);
    this.ways.open(save.groups);
    this.play.switches.fitLevers();
    // This comes first, since friends tell the player which door is open.
    this.doors.refresh();
    this.friends.place(save.friends);
    this.noteAbsent(save);
    belt.applyUpgrades();
    attempt.hp = attempt.maxHp;
    this.standAt(save);
    this.visit = null;
    this.tellNews();
    hud.refresh();
  }

  /** Takes away exactly those stars that the player's progress counts. A record for a new layout has forgotten them. */
  private withWonStars(save: HubSave): HubSave {
    const { attempt, host } = this.play;
    const { def, entities } = host.level;
    const gone = save.gone.filter((i) => !(entities[i] instanceof Star));
    const won = host.progress.level(def.id).stars;
    entities.forEach((entity, i) => {
      if (!(entity instanceof Star) || !won.includes(entity.index)) return;
      attempt.starsGot.add(entity.index);
      gone.push(i);
    });
    return { ...save, gone };
  }

  private restoreThings({ gone, groups, shown, traded, well }: HubSave): void {
    const { chores, host } = this.play;
    const { entities, world } = host.level;
    const isDone = (ids: LevelId | readonly LevelId[]) =>
      [ids].flat().every((id) => host.progress.level(id).done);
    for (const [group, hidden] of Object.entries(groups)) world.setGroupHidden(group, hidden);
    for (const i of shown) if (entities[i]) entities[i].alive = entities[i].obj.visible = true;
    entities.forEach((entity, i) => {
      const { hideWhenLevel, showWhenLevel } = entity.def;
      const isDue = (!showWhenLevel || isDone(showWhenLevel)) && !(hideWhenLevel && isDone(hideWhenLevel));
      if (!isDue) entity.alive = entity.obj.visible = false;
      if (entity instanceof Npc) entity.traded = traded.includes(i);
      if (entity instanceof Well) entity.setSaved(i === well);
    });
    const goneEntities = gone.flatMap((i) => entities[i] ?? []).filter(({ def }) => canGo(def));
    for (const entity of goneEntities) if (entity instanceof Dirt) chores.revealUnder(entity, false);
    for (const entity of goneEntities) entity.alive = entity.obj.visible = false;
  }

  private noteAbsent({ gone }: HubSave): void {
    this.play.host.level.entities.forEach((entity, i) => {
      if (!entity.alive && !(gone.includes(i) && canGo(entity.def))) this.absent.add(entity);
    });
  }

  private standAt({ pos, well }: HubSave): void {
    const { attempt, host, rig } = this.play;
    const { entities, world } = host.level;
    const saved = entities[well];
    const place = this.visit?.pos ?? (saved instanceof Well ? frontOf(saved.pos, world) : null) ?? pos;
    if (!place) return;
    const [x, y, z] = place;
    const floor = world.floorBelow(cellOf(x), cellOf(z), y);
    // A damaged record may name a place in the air, from which the player would fall again and again.
    if (floor === null || y - floor > HIGHEST_FALL) return;
    rig.spawn(place);
    // An update of the level may have put blocks where the player stood.
    if (!rig.fitsIn(host.view)) {
      rig.spawn(host.level.def.start.pos);
      return;
    }
    attempt.checkpoint = { pos: place, view: host.view };
    this.waitInDoor();
  }

  private tellNews(): void {
    const { attempt, host, rules } = this.play;
    const { coins, pieces } = this.news;
    if (coins > 0) host.ui.toast(translate("+{n} moedas da fase", { n: coins }), "#ffd21f");
    for (const colour of pieces) {
      const { main, name } = COLOR_STYLES[colour];
      const c = translate(name).toLowerCase();
      const n = rules.count(pieceOf(colour));
      const whole = n === PIECES;
      const text = whole
        ? translate("Cristal {c} completo! O {c} agora vai com você por todas as portas.", { c })
        : translate("Pedaço do cristal {c}: {n}/{m}", { c, n, m: PIECES });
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

  /** Sends the player back from a region whose required levels aren't completed. Gives true if that was necessary. */
  private isTurnedBack(): boolean {
    const { host, rig } = this.play;
    const { def } = host.level;
    const { x, y, z } = rig.player;
    const region = def.regions?.[regionAt(def.regions, x, y, z)];
    const missing = (region?.needLevels ?? []).filter((id) => !host.progress.level(id).done);
    if (!region || missing.length === 0) return false;
    rig.spawn(this.safePos ?? def.start.pos);
    host.showPlayer();
    host.burst(this.spot.copy(rig.player).setY(rig.player.y + 0.6), "#b46bff", 24, 4);
    const f = missing.map((id) => translate(host.levels.get(id)?.name ?? id)).join(", ");
    const r = translate(region.name ?? "Esta região");
    this.refuse(translate("{r} ainda está selada! Conclua: {f}", { r, f }), "#d8b0ff", SEAL_PAUSE);
    return true;
  }

  private refuse(text: string, colour: string, pause: number): void {
    const { attempt, host } = this.play;
    if (attempt.stats.time < this.nextWord) return;
    this.nextWord = attempt.stats.time + pause;
    host.ui.toast(text, colour);
    host.sfx.play("deny");
  }

  private noteSafePlace(): void {
    const { host, rig } = this.play;
    if (!rig.isoFree || !rig.runner.grounded) return;
    const { world } = host.level;
    const x = cellOf(rig.runner.x);
    const y = cellOf(rig.runner.feet - 0.5);
    const z = cellOf(rig.runner.z);
    const floor = world.get(x, y, z);
    if (!floor || floor.type === "color" || world.hazard3(x, y + 1, z)) return;
    const { safePos } = this;
    if (safePos?.[0] !== x || safePos[1] !== y + 1 || safePos[2] !== z) this.safePos = [x, y + 1, z];
  }
}

function pieceOf(colour: ColorChannel): string {
  return `peca_${colour}`;
}
