// The clock, the score and the mana of a level without a game mode, and the order in which the parts of the play are
// updated in a frame.
import { Vector3 } from "three";
import type { Attempt } from "../../contracts/attempt";
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import { Foe } from "../../world/entities/foe";
import { Lanternfish } from "../../world/entities/lanternfish";
import { LightOrb } from "../../world/entities/light-orb";
import type { Explore } from "../explore/explore";
import { hitsFixed, POWERS_KEYS } from "../fixed-keys";
import type { Foes } from "../foes/foes";
import type { Goal } from "../goal";
import type { Hardships } from "../hardships";
import type { Hub } from "../hub/hub";
import type { PlayHud } from "../play-hud";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import type { Fighting } from "../tools/fighting";
import type { Magic } from "../tools/magic";
import type { PowerWindows } from "../tools/power-windows";
import type { Spells } from "../tools/spells";
import type { ToolBelt } from "../tools/tool-belt";
import type { Touches } from "../touches";
import {
  type ArcadeState,
  freshRun,
  passTime,
  type Run,
  type RunComponents,
  type Zone,
} from "./arcade-state";
import { EntityComponents } from "./entity-components";
import { LanternfishMoves } from "./lanternfish-moves";
import { Lights } from "./lights";
import { RunHud } from "./run-hud";
import { Spawner } from "./spawner";
import type { Tutorial } from "./tutorial";
import { Zones } from "./zones";

const DANGER_COLOUR = "rgba(200,0,30,0.9)";

interface RunPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly goal: Goal;
  readonly hardships: Hardships;
  readonly touches: Touches;
  readonly rules: Rules;
  readonly foes: Foes;
  readonly belt: ToolBelt;
  readonly windows: PowerWindows;
  readonly fighting: Fighting;
  readonly spells: Spells;
  readonly magic: Magic;
  readonly hub: Hub;
  readonly explore: Explore;
  readonly tutorial: Tutorial;
  readonly run: Run;
}

export class ArcadeRun implements Run {
  eng: ArcadeState = freshRun({ timer: null, spells: null });
  comps: RunComponents = { timer: null, score: null, spells: null, combat: null, zones: null, spawner: null };
  private readonly zones: Zones;
  private readonly spawner: Spawner;
  private readonly entityComponents: EntityComponents;
  private readonly lights: Lights;
  private readonly fish: LanternfishMoves;
  private readonly hud: RunHud;
  private readonly spot = new Vector3();
  private lastSecond = -1;

  constructor(private readonly play: RunPlay) {
    this.zones = new Zones(play);
    this.spawner = new Spawner(play);
    this.entityComponents = new EntityComponents(play);
    this.lights = new Lights(play);
    this.fish = new LanternfishMoves(play);
    this.hud = new RunHud(play);
  }

  get zone(): Zone {
    return this.zones.current;
  }

  load(): void {
    this.readComponents();
    this.eng = freshRun(this.comps);
    this.lastSecond = -1;
    this.play.rig.swimmer.speedBonus = 0;
    this.zones.load();
    this.spawner.load();
    this.entityComponents.load();
  }

  refreshStats(): void {
    this.hud.refresh();
  }

  /** Must be called after the level's components have changed. */
  readComponents(): void {
    const { level } = this.play.host;
    this.comps = {
      timer: level.comp("timer"),
      score: level.comp("score"),
      spells: level.comp("spells"),
      combat: level.comp("combat"),
      zones: level.comp("zones"),
      spawner: level.comp("spawner"),
    };
  }

  /** The parts in their order. Each can end the play, and the later ones are then skipped. */
  private readonly order: readonly ((dt: number) => void)[] = [
    (dt) => this.countDown(dt),
    (dt) => passTime(this.eng, dt, this.comps.spells),
    (dt) => this.moveInhabitants(dt),
    () => this.play.foes.showBoss(),
    (dt) => this.play.rules.update(dt),
    (dt) => this.zones.update(dt),
    (dt) => this.play.tutorial.update(dt),
    (dt) => this.spawner.update(dt),
    () => this.report(),
    (dt) => this.fight(dt),
    (dt) => this.play.magic.update(dt),
    (dt) => this.play.foes.moveBullets(dt),
    (dt) => this.play.hub.update(dt),
    (dt) => this.entityComponents.update(dt),
    () => this.checkScore(),
    () => this.warnOfDanger(),
    (dt) => this.play.explore.walk(dt),
    () => this.hud.refresh(),
  ];

  /** Must be called once a frame, after its fixed steps. */
  update(dt: number): void {
    const { clock } = this.play.host;
    for (const turn of this.order) {
      if (clock.state !== "playing") return;
      turn(dt);
    }
  }

  private countDown(dt: number): void {
    if (!this.comps.timer || this.play.tutorial.running) return;
    this.eng.time = Math.max(0, this.eng.time - dt);
    if (this.eng.time > 0) return;
    const { attempt, hardships, host, hud, rig } = this.play;
    this.hud.refresh();
    host.ui.toast(translate("O tempo acabou!"), "#ff6b6b");
    attempt.hp = 0;
    hud.refresh();
    hardships.die(rig.player.facing);
  }

  private moveInhabitants(dt: number): void {
    const { foes, host } = this.play;
    const { clock, level } = host;
    this.eng.danger = 0;
    foes.look();
    for (const entity of level.entities) {
      if (entity instanceof LightOrb) this.lights.update(entity, dt);
      else if (entity instanceof Lanternfish && entity.alive) this.fish.update(entity, dt);
      else if (entity instanceof Foe && entity.alive) foes.update(entity, dt);
      if (clock.state !== "playing") return;
    }
  }

  /** Reports the run's progress for achievements, once a second. */
  private report(): void {
    const { attempt, host } = this.play;
    const { time } = attempt.stats;
    if (Math.floor(time) === this.lastSecond) return;
    this.lastSecond = Math.floor(time);
    const { score, time: timeBank } = this.eng;
    host.showAchievements(host.progress.runTick({ time, timeBank, zone: this.zones.index, score }));
  }

  /** Lets the player fight or cast spells. Both use the same keys, so a level with weapons has no spells. */
  private fight(dt: number): void {
    const { belt, fighting, host, rig, spells, windows } = this.play;
    const { combat } = this.comps;
    rig.casting = this.eng.cast > 0;
    if (!combat) {
      spells.update();
      return;
    }
    belt.update(dt);
    if (hitsFixed(host.input, POWERS_KEYS)) windows.openPowers();
    else fighting.update(dt, combat);
  }

  private checkScore(): void {
    const { goal, rig } = this.play;
    const wanted = this.comps.score?.goal ?? 0;
    if (wanted > 0 && this.eng.score >= wanted) goal.completeLevel(this.spot.copy(rig.player));
  }

  private warnOfDanger(): void {
    const { danger } = this.eng;
    if (danger > 0) this.play.host.ui.flashScreen(DANGER_COLOUR, Math.min(0.5, danger * 0.2));
  }
}
