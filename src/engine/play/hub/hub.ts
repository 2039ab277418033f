// The hub, whose doors lead to the levels. What the player owns and has done here is stored.
import { Vector3 } from "three";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { COLOR_CHANNELS } from "../../level/constants";
import type { Vec3 } from "../../level/level-def";
import type { LevelId } from "../../level/names";
import { regionAt } from "../../level/regions";
import { translate } from "../../texts/translate";
import type { Door } from "../../world/entities/door";
import type { Entity } from "../../world/entities/entity";
import { Dirt } from "../../world/entities/fixtures";
import { Npc } from "../../world/entities/npc";
import { Star } from "../../world/entities/pickups";
import { Well } from "../../world/entities/well";
import { cellOf } from "../../world/views";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import type { Switches } from "../switches";
import type { Chores } from "../tools/chores";
import type { ToolBelt } from "../tools/tool-belt";
import { Doors, frontOf } from "./doors";
import { Friends } from "./friends";
import { canGo, HUB, type HubSave, ofLayout, signatureOf, withChanges } from "./hub-record";
import type { Visits } from "./visits";
import { Ways } from "./ways";

const SAVE_EVERY = 3;
const DOOR_PAUSE = 2.5;
/** Seconds for which the player must be out of a door in which he came home, before it answers again. */
const ANSWERS_AFTER = 0.1;
const SEAL_PAUSE = 2;
const HIGHEST_FALL = 10;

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
  readonly visits: Visits;
}

export class Hub {
  /** The last place where the player stood safely. */
  safePos: Vec3 | null = null;
  readonly doors: Doors;
  private readonly friends: Friends;
  private readonly ways: Ways;
  /** Entities that are hidden until something shows them. They are missing, but they don't count as taken. */
  private readonly absent = new Set<Entity>();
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
    this.safePos = null;
    this.nextSave = SAVE_EVERY;
    this.nextWord = 0;
    this.inDoorUntil = -1;
    this.absent.clear();
    if (this.here) this.restore();
    else this.play.visits.load();
    this.doors.refresh();
  }

  update(dt: number): void {
    if (!this.here) {
      this.play.visits.update(dt);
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
    if (!this.here || this.play.host.level.incomplete) return;
    const now = this.state(pos);
    const { known } = this;
    const { level, progress } = this.play.host;
    const stars = progress.level(level.def.id).stars.length;
    HUB.change((stored) => ({ ...withChanges(ofLayout(stored, now.sig), known, now), stars }));
    this.known = now;
  }

  touchDoor(door: Door): void {
    const { attempt, host, visits } = this.play;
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
      visits.begin(behind.id, pos);
    } else {
      visits.goDeeper(behind.id);
    }
    // The player still touches the door in the last steps of this frame.
    this.waitInDoor();
    host.openLevel(behind);
    // These come last, so that the door opens even if one fails.
    host.sfx.play("portal");
    host.burst(this.spot.fromArray(door.pos), "#ffffff", 40, 5);
  }

  /** Stores what the player has found, since the page may be closed now. */
  keep(): void {
    if (this.here) this.save();
    else this.play.visits.keep();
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

  private restore(): void {
    const { attempt, belt, host, hud, rules, visits } = this.play;
    this.doors.countOldWins();
    const save = this.withWonStars(ofLayout(HUB.get(), signatureOf(host.level.def)));
    this.known = save;
    for (const [item, n] of Object.entries(save.items)) rules.items.set(item, n);
    rules.changes++;
    for (const colour of COLOR_CHANNELS) {
      if (save.colors.includes(colour) || visits.hasCrystal(colour)) attempt.unlocked.add(colour);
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
    visits.end();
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
    const { attempt, host, rig, visits } = this.play;
    const { entities, world } = host.level;
    const saved = entities[well];
    const place = visits.current?.pos ?? (saved instanceof Well ? frontOf(saved.pos, world) : null) ?? pos;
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
