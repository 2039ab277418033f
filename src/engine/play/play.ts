// The built-in play of levels without a game mode. It runs the fixed steps of each frame and passes everything else
// on to its parts.
import type { Vector3 } from "three";
import { Attempt } from "../contracts/attempt";
import type { BuiltInPlay, PlayHost } from "../contracts/play";
import { FixedStep } from "../kit/fixed-step";
import { COLOR_CHANNELS, type ColorChannel, GAME_TUNING } from "../level/constants";
import type { RuleEvents } from "../level/rule-def";
import { Star } from "../world/entities/pickups";
import { Enemies } from "./enemies";
import { Explore } from "./explore/explore";
import { Foes } from "./foes/foes";
import { Goal } from "./goal";
import { Hardships } from "./hardships";
import { DoorSigns } from "./hub/door-signs";
import { Hub } from "./hub/hub";
import { Visits } from "./hub/visits";
import { MoveEffects } from "./move-effects";
import { PlayHud } from "./play-hud";
import { PlayerRig } from "./player-rig";
import { Prompts } from "./prompts";
import { Rules } from "./rules/rules";
import { ArcadeRun } from "./run/arcade-run";
import { Tutorial } from "./run/tutorial";
import { StaminaBar } from "./stamina-bar";
import type { ControllerEvent } from "./steering";
import { Switches } from "./switches";
import { Conversations } from "./talk/conversations";
import { Talk } from "./talk/talk";
import { Chores } from "./tools/chores";
import { FightButtons } from "./tools/fight-buttons";
import { Fighting } from "./tools/fighting";
import { Magic } from "./tools/magic";
import { PowerBar } from "./tools/power-bar";
import { PowerWindows } from "./tools/power-windows";
import { Spells } from "./tools/spells";
import { ToolBelt } from "./tools/tool-belt";
import { Touches } from "./touches";

const { fixedDt } = GAME_TUNING;

export class Play implements BuiltInPlay {
  readonly attempt = new Attempt();
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly goal: Goal;
  readonly hardships: Hardships;
  readonly switches: Switches;
  readonly touches: Touches;
  readonly talk: Talk;
  readonly conversations: Conversations;
  readonly rules: Rules;
  readonly foes: Foes;
  readonly belt: ToolBelt;
  readonly windows: PowerWindows;
  private readonly powerBar: PowerBar;
  private readonly fightButtons: FightButtons;
  readonly magic: Magic;
  readonly chores: Chores;
  readonly fighting: Fighting;
  readonly spells: Spells;
  readonly visits: Visits;
  readonly hub: Hub;
  private readonly doorSigns: DoorSigns;
  readonly explore: Explore;
  readonly tutorial: Tutorial;
  readonly run: ArcadeRun;
  private readonly enemies: Enemies;
  private readonly moveEffects: MoveEffects;
  readonly prompts: Prompts;
  private readonly staminaBar: StaminaBar;
  private readonly steps = new FixedStep(fixedDt);

  constructor(readonly host: PlayHost) {
    this.rig = new PlayerRig(host);
    this.hud = new PlayHud(this);
    this.goal = new Goal(this);
    this.hardships = new Hardships(this);
    this.switches = new Switches(this);
    this.touches = new Touches(this);
    this.talk = new Talk(this);
    this.rules = new Rules(this);
    this.conversations = new Conversations(this);
    this.foes = new Foes(this);
    this.belt = new ToolBelt(this);
    this.windows = new PowerWindows(this);
    this.powerBar = new PowerBar(this);
    this.fightButtons = new FightButtons(this);
    this.magic = new Magic(this);
    this.chores = new Chores(this);
    this.fighting = new Fighting(this);
    this.spells = new Spells(this);
    this.visits = new Visits(this);
    this.hub = new Hub(this);
    this.doorSigns = new DoorSigns(this);
    this.explore = new Explore(this);
    this.tutorial = new Tutorial(this);
    this.run = new ArcadeRun(this);
    this.enemies = new Enemies(this);
    this.moveEffects = new MoveEffects(this);
    this.prompts = new Prompts(this);
    this.staminaBar = new StaminaBar(this);
  }

  load(): void {
    const { attempt, host, rig } = this;
    const { def } = host.level;
    attempt.maxHp = host.level.comp("health")?.max ?? 1;
    attempt.hp = attempt.maxHp;
    attempt.unlocked.clear();
    for (const colour of def.startColors ?? []) attempt.unlocked.add(colour);
    attempt.checkpoint = { pos: def.start.pos, view: def.start.view };
    Object.assign(attempt.stats, { time: 0, hits: 0, falls: 0 });
    this.windows.close();
    this.rules.load();
    this.belt.applyUpgrades();
    this.foes.load();
    this.magic.load();
    this.fighting.load();
    this.chores.load();
    this.run.load();
    this.numberStars();
    this.switches.fitLevers();
    this.steps.clear();
    rig.spawn(def.start.pos);
    this.explore.load();
    this.hub.load();
    // The player may have brought what the portals ask for.
    this.goal.load();
    this.doorSigns.load();
    this.fightButtons.load();
    this.run.refreshStats();
  }

  begin(): void {
    this.host.extension?.begin();
    this.prompts.reset();
    this.tutorial.begin();
  }

  update(dt: number): void {
    if (this.dialogOpen) {
      if (this.talk.open) this.talk.update();
      else if (this.explore.open) this.explore.update(dt);
      else this.windows.update();
      return;
    }
    const { attempt, rig } = this;
    const { clock } = this.host;
    // The time that the player is shown isn't slowed down in slow motion.
    attempt.stats.time += dt / clock.timeScale;
    rig.readKeys();
    if (clock.state === "playing") this.steps.run(dt, this.takeStep);
    if (clock.state !== "playing") return;
    rig.smooth(this.steps.share);
    this.prompts.update();
    this.run.update(dt);
  }

  updateVisual(dt: number): void {
    this.host.extension?.update(dt);
    this.staminaBar.update();
    this.foes.updateVisual();
    this.belt.updateVisual();
    this.powerBar.update();
    this.fightButtons.update();
    this.explore.updateVisual();
  }

  afterDraw(): void {
    this.doorSigns.place();
  }

  toggleColor(colour: ColorChannel): void {
    this.switches.toggleColor(colour);
  }

  damage(amount: number, dir: number): void {
    this.hardships.damage(amount, dir);
  }

  respawn(): void {
    this.hardships.respawn();
  }

  teleportNextCheckpoint(): void {
    this.hardships.teleportNextCheckpoint();
  }

  completeLevel(pos: Vector3, time = this.attempt.stats.time): void {
    this.attempt.stats.time = time;
    this.goal.completeLevel(pos);
  }

  keepWin(time = this.attempt.stats.time): void {
    this.attempt.stats.time = time;
    this.goal.keepWin();
  }

  get celebrates(): boolean {
    return this.goal.celebrates;
  }

  markLevelDone(): void {
    this.goal.markDone();
  }

  collectStars(count: number): void {
    const { attempt, host } = this;
    for (let index = 0; index < Math.min(count, attempt.starsTotal); index++) {
      if (attempt.starsGot.has(index)) continue;
      attempt.starsGot.add(index);
      host.showAchievements(host.progress.star(host.level.def.id, index));
    }
  }

  unlockColors(): void {
    for (const colour of COLOR_CHANNELS) this.attempt.unlocked.add(colour);
    this.refreshHud();
  }

  deny(text: string): void {
    this.hud.deny(text);
  }

  fire(event: keyof RuleEvents, ...args: readonly string[]): void {
    this.rules.fire(event, ...args);
  }

  addScore(points: number): void {
    this.run.eng.score += points;
  }

  refreshHud(): void {
    this.hud.refresh();
  }

  get goesHome(): boolean {
    return this.visits.current !== null;
  }

  leaveLevel(): void {
    this.visits.leaveLevel();
  }

  keep(): void {
    this.hub.keep();
  }

  forgetVisit(): void {
    this.visits.forget();
  }

  get leadsOn(): boolean {
    return this.visits.following !== undefined;
  }

  goOn(): void {
    this.visits.goOn();
  }

  movesOn(level: string): void {
    this.visits.movesOn(level);
  }

  /** Closes an open window. Gives false if there was none. */
  back(): boolean {
    const open = this.windows.open || this.explore.open;
    this.windows.close();
    this.explore.close();
    return open;
  }

  get dialogOpen(): boolean {
    return this.talk.open || this.windows.open || this.explore.open;
  }

  get items(): Readonly<Record<string, number>> {
    return Object.fromEntries(this.rules.items);
  }

  get starsNeeded(): number {
    return this.goal.starsNeeded;
  }

  percent(): number {
    return this.goal.percent();
  }

  runInfo(): { stars: string; percent: number } {
    const { starsGot, starsTotal } = this.attempt;
    return { stars: `${starsGot.size}/${starsTotal}`, percent: this.percent() };
  }

  private readonly takeStep = (): boolean => {
    this.step();
    return this.host.clock.state === "playing";
  };

  /** Plays one fixed step. It stops early if one of its parts ends the play. */
  private step(): void {
    const { clock, extension } = this.host;
    if (extension) {
      extension.step(fixedDt);
      return;
    }
    for (const event of this.rig.step(fixedDt)) {
      this.onPlayerEvent(event);
      if (clock.state !== "playing") return;
    }
    this.touches.check();
    if (clock.state === "playing") this.enemies.update(fixedDt);
  }

  private onPlayerEvent(event: ControllerEvent): void {
    const { vx, facing } = this.rig.player;
    if (event.type === "hazard") this.damage(1, -(Math.abs(vx) > 0.5 ? Math.sign(vx) : facing));
    else if (event.type === "fell") this.hardships.fall();
    else this.moveEffects.show(event);
  }

  /** Numbers the stars of the level. Stars that were won in earlier tries are see-through. */
  private numberStars(): void {
    const { attempt, host } = this;
    const { entities, def } = host.level;
    const taken = host.progress.level(def.id).stars;
    attempt.starsGot.clear();
    attempt.starsTotal = 0;
    for (const entity of entities) {
      if (!(entity instanceof Star)) continue;
      entity.index = attempt.starsTotal++;
      entity.setGhost(taken.includes(entity.index));
    }
  }
}
