// Tries the player's weapons on a level's foes, slime and fires, and reports what works.
import type { Play } from "../../play/play";
import type { Tool } from "../../play/tools/blows";
import { Dirt } from "../../world/entities/fixtures";
import { Foe } from "../../world/entities/foe";
import { cellOf } from "../../world/views";
import type { GameClock } from "../game-clock";

interface CheckResult {
  readonly test: string;
  readonly ok: boolean;
  readonly info: string;
}

interface CheckGame {
  readonly clock: GameClock;
  readonly play: Play;
  /** Plays so many frames without drawing them. The key `press` is pressed in the first one. */
  step(frames: number, press?: string): void;
  restart(): void;
}

interface Spot {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

const ATTACK = "KeyJ";
const MOST_FOES = 8;
const MOST_SHOOTERS = 4;
const SIDES = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
] as const;

const nameOf = ({ def, kind }: Foe) => def.name ?? kind;
const tenths = (value: number) => value.toFixed(1);

export class CombatCheck {
  private readonly results: CheckResult[] = [];

  constructor(private readonly game: CheckGame) {}

  run(): CheckResult[] {
    this.arm();
    const foes = this.foes.sort((a, b) => Number(a.boss) - Number(b.boss)).slice(0, MOST_FOES);
    for (const foe of foes) this.strike(foe);
    this.game.restart();
    this.arm();
    this.stomp();
    for (const foe of this.foes.filter(({ def }) => def.shoot).slice(0, MOST_SHOOTERS)) this.drawFire(foe);
    this.sweep();
    this.spray();
    this.game.restart();
    console.table(this.results);
    return this.results;
  }

  private get level() {
    return this.game.play.host.level;
  }

  private get foes(): Foe[] {
    return this.level.entities.filter((entity) => entity instanceof Foe && entity.alive) as Foe[];
  }

  private arm(): void {
    const { rules } = this.game.play;
    for (const item of ["graveto", "vassoura", "mochila"]) rules.add(item, 1 - rules.count(item));
    this.reset();
  }

  private reset(tool: Tool = "weapon"): void {
    const { clock, play } = this.game;
    const { attempt, belt, foes, host, rig, talk, windows } = play;
    attempt.hp = attempt.maxHp;
    rig.player.invuln = 0;
    host.ui.show(null);
    talk.clear();
    windows.close();
    foes.bullets.clear();
    clock.setState("playing");
    belt.select(tool);
    belt.water = 100;
  }

  private step(frames: number, press?: string): void {
    while (this.game.play.talk.open) this.game.play.talk.advance();
    this.game.step(frames, press);
  }

  private stand(x: number, y: number, z: number, dx = 1, dz = 0): void {
    const { rig } = this.game.play;
    rig.spawn([x, y, z]);
    Object.assign(rig.runner.dir, { x: dx, z: dz });
    this.step(6);
  }

  /** Turns the player to a foe. One that charges past would otherwise stay behind the player's back. */
  private face({ at }: Foe): void {
    const { player, runner } = this.game.play.rig;
    const far = Math.hypot(at.x - player.x, at.z - player.z);
    if (far > 0.1) Object.assign(runner.dir, { x: (at.x - player.x) / far, z: (at.z - player.z) / far });
  }

  private standBefore(foe: Foe, distance: number): void {
    const { x, y, z } = foe.at;
    const high = Math.round(y + 0.5);
    // The player must not stand inside a wall, from where no blow and no shot would get out.
    if (!this.standNear({ x, y: high, z }, distance)) this.stand(x - distance, high + 0.1, z);
  }

  private report(test: string, ok: boolean, info: string): void {
    this.results.push({ test, ok, info });
  }

  private strike(foe: Foe): void {
    const { clock, play } = this.game;
    const full = foe.hp;
    const began = play.attempt.stats.time;
    let blows = 0;
    let completed = false;
    this.reset();
    this.standBefore(foe, 1.2);
    while (blows < 60 && foe.alive && foe.dying === 0) {
      this.face(foe);
      this.step(24, ATTACK);
      blows++;
      for (let i = 0; foe.boss && foe.hp <= 0 && i < 30 && clock.state === "playing"; i++) this.step(1);
      completed ||= clock.state === "complete";
      const { player } = play.rig;
      if (Math.hypot(foe.at.x - player.x, foe.at.z - player.z) > 1.6) this.standBefore(foe, 1.2);
      this.reset();
    }
    const fell = foe.hp <= 0;
    const isAwaited = (this.level.def.rules ?? []).some(({ when }) => when.type === "defeat");
    const how = `${fell ? "caiu" : `vida ${foe.hp}/${full}`} com ${blows} golpes em ${tenths(play.attempt.stats.time - began)} s`;
    const end = foe.boss ? ` · fase ${completed ? "concluída" : "NÃO concluiu"}` : "";
    const ok = fell && (!foe.boss || completed || !isAwaited);
    this.report(`golpe: ${nameOf(foe)}${foe.boss ? " (chefe)" : ""}`, ok, how + end);
  }

  private stomp(): void {
    const foe = this.foes.find(({ boss, cfg }) => !boss && !cfg.fly);
    if (!foe) {
      this.report("pisão", true, "sem inimigo de chão nesta fase");
      return;
    }
    const { rig } = this.game.play;
    const full = foe.hp;
    this.reset();
    rig.spawn([foe.at.x, foe.at.y + foe.cfg.height + 1.7, foe.at.z]);
    rig.runner.feet = foe.at.y + 1.5 * foe.cfg.height + 1.2;
    rig.runner.vy = 0;
    rig.runner.grounded = false;
    for (let i = 0; i < 60 && foe.hp === full && foe.alive; i++) {
      foe.at.x = rig.player.x;
      foe.at.z = rig.player.z;
      this.step(1);
    }
    this.report(`pisão: ${foe.kind}`, foe.hp < full, `vida ${full} → ${Math.max(0, foe.hp)}`);
  }

  private drawFire(foe: Foe): void {
    const { clock, play } = this.game;
    const { attempt, foes } = play;
    this.reset();
    this.standBefore(foe, 4);
    const before = foes.bullets.fired;
    const hearts = attempt.hp;
    const places = this.foes.map((each) => ({ each, at: each.at.clone() }));
    let most = 0;
    for (let i = 0; i < 180 && clock.state === "playing" && attempt.hp === hearts; i++) {
      for (const { at, each } of places) each.at.copy(at);
      this.step(1);
      most = Math.max(most, foes.bullets.list.length);
    }
    const shots = foes.bullets.fired - before;
    const info = `${shots} tiros em 3 s (máx. ${most} na tela), vida da Lumo ${hearts} → ${attempt.hp}`;
    this.report(`tiros: ${nameOf(foe)} (${foe.def.shoot})`, shots > 0, info);
    clock.setState("playing");
  }

  private sweep(): void {
    const dirt = this.level.entities.find((entity) => entity instanceof Dirt && entity.alive) as
      | Dirt
      | undefined;
    if (!dirt) return;
    const { clock, play } = this.game;
    const before = play.rules.count("limpeza");
    this.reset("broom");
    const [x, y, z] = dirt.pos;
    this.standNear({ x, y, z }, 1.1);
    for (let i = 0; i < 6 && dirt.alive; i++) this.step(24, ATTACK);
    const after = play.rules.count("limpeza");
    const { player } = play.rig;
    const where = `(Lumo em ${tenths(player.x)},${tenths(player.z)}, gosma em ${x},${z}, ${clock.state} ${play.belt.kit})`;
    const info = dirt.alive ? `ainda tem ${dirt.hp} de gosma ${where}` : `limpeza ${before} → ${after}`;
    this.report("vassoura: varrer gosma", !dirt.alive && after > before, info);
  }

  private spray(): void {
    const fire = this.level.world.blocks.find(({ hidden, type }) => type === "fire" && !hidden);
    if (!fire) return;
    const { clock, play } = this.game;
    const before = play.rules.count("fogo");
    this.reset("water");
    if (!this.standNear(fire, 1.5)) this.standNear(fire, 2.5);
    for (let i = 0; i < 4 && !fire.hidden; i++) this.step(20, ATTACK);
    const after = play.rules.count("fogo");
    const { x, y, z } = play.rig.player;
    const where = `(Lumo em ${tenths(x)},${tenths(y)},${tenths(z)}, fogo em ${fire.x},${fire.y},${fire.z}, ${clock.state})`;
    const info = `fogo ${before} → ${after}, água ${Math.round(play.belt.water)}% ${where}`;
    this.report("mochila: apagar fogo", fire.hidden && after > before, info);
  }

  /** Puts the player on firm ground at that distance from the target, looking at it. */
  private standNear(target: Spot, distance: number): boolean {
    const { world } = this.level;
    const high = Math.round(target.y);
    for (const [dx, dz] of SIDES) {
      const x = target.x + dx * distance;
      const z = target.z + dz * distance;
      const floor = world.floorBelow(cellOf(x), cellOf(z), high + 0.5);
      const isFree =
        !world.solid3(cellOf(x), high, cellOf(z)) &&
        !world.solid3(cellOf(x), high + 1, cellOf(z)) &&
        !world.hazard3(cellOf(x), high, cellOf(z));
      if (floor === null || floor < high - 1.6 || !isFree) continue;
      this.stand(x, high + 0.1, z, -dx, -dz);
      return true;
    }
    return false;
  }
}
