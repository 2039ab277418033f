// The figures of a board: who stands on it, how they run, hop and strike each other down.
import { Vector3 } from "three";
import type { LoopOptions } from "../../audio/sound-engine";
import { boardPrefs } from "./board-prefs";
import type { BoardScene } from "./board-scene";
import { BoardSprite, type BoardSpriteOptions } from "./board-sprite";
import { moveFigures, type Tween } from "./figure-moves";

/** How figures move: height of a hop, least seconds of a hop and of a run, and seconds of a fight. */
export interface Gait {
  readonly arc: number;
  readonly hop: number;
  readonly run: number;
  readonly fight: number;
  /** Whether the player's setting for the speed of the boards is ignored. */
  readonly steady?: boolean;
}

const GAIT: Gait = { arc: 0.8, hop: 0.4, run: 0.2, fight: 0.9 };
const SPEEDS = { normal: 1, fast: 1.8, turbo: 3 };

/** How many times faster than usual the player wants the boards to be. */
export const boardSpeed = () => SPEEDS[boardPrefs().speed];

const RUN_SOUND: LoopOptions = { vol: 0.35, rate: 1 };

export class BoardFigures {
  readonly all: BoardSprite[] = [];
  private readonly tweens: Tween[] = [];

  constructor(
    private readonly scene: BoardScene,
    /** `moveSpeed` is in squares a second. */
    private readonly cfg: { readonly pieceHeight: number; readonly moveSpeed: number },
    private readonly gait = GAIT,
  ) {}

  get moving(): boolean {
    return this.tweens.length > 0;
  }

  moves(sprite: BoardSprite): boolean {
    return this.tweens.some(({ s }) => s === sprite);
  }

  add(sheet: string, options: Partial<BoardSpriteOptions> = {}): BoardSprite {
    return this.keep(new BoardSprite(sheet, { h: this.cfg.pieceHeight, ...options }));
  }

  keep<T extends BoardSprite>(sprite: T): T {
    this.all.push(sprite);
    sprite.turnToViewer(this.scene.host.cam.yaw, true);
    this.scene.root.add(sprite.root);
    return sprite;
  }

  remove(sprite: BoardSprite): void {
    sprite.dispose();
    const place = this.all.indexOf(sprite);
    if (place >= 0) this.all.splice(place, 1);
  }

  clear(): void {
    for (const sprite of this.all) sprite.dispose();
    this.all.length = 0;
    this.tweens.length = 0;
  }

  /** Moves the figures. Call it in every frame, also under the pause screen. */
  update(dt: number): void {
    const { host } = this.scene;
    const running = this.tweens.some(({ arc }) => arc === 0);
    host.loop("chess-run", running ? "chess_run" : null, RUN_SOUND);
    moveFigures(this.tweens, dt);
    const camera = host.camera();
    for (let i = this.all.length - 1; i >= 0; i--) {
      const sprite = this.all[i];
      sprite.turnToViewer(host.cam.yaw);
      sprite.update(dt, camera, host.cam.yaw);
      if (sprite.dead) this.remove(sprite);
    }
  }

  tween(s: BoardSprite, from: Vector3, to: Vector3, hop: boolean, done?: () => void, minDur = 0): void {
    const distance = from.distanceTo(to);
    if (distance > 0.01) s.facing.set(to.x - from.x, to.z - from.z).normalize();
    s.play("run");
    const { arc, hop: hopTime, run } = this.gait;
    const dur = Math.max(minDur, hop ? hopTime : run, distance / this.speed);
    this.tweens.push({ s, from: from.clone(), to: to.clone(), t: 0, dur, arc: hop ? arc : 0, done });
  }

  /** Lets a figure walk from point to point. `onStep` gets the number of finished steps. */
  walk(
    s: BoardSprite,
    points: readonly Vector3[],
    hop: boolean,
    done?: () => void,
    onStep?: (steps: number) => void,
  ): void {
    const step = (i: number): void => {
      const [from, to] = [points[i], points[i + 1]];
      if (!from || !to) {
        done?.();
        return;
      }
      const next = () => {
        onStep?.(i + 1);
        step(i + 1);
      };
      this.tween(s, from, to, hop, next, hop ? 0.3 : 0.12);
    };
    step(0);
  }

  /** Lets one figure strike another one, which then falls and leaves the board by itself. */
  strike(attacker: BoardSprite | null, victim: BoardSprite, done?: () => void): void {
    if (attacker) {
      const [from, to] = [attacker.root.position, victim.root.position];
      if (from.distanceTo(to) > 0.01) {
        attacker.facing.set(to.x - from.x, to.z - from.z).normalize();
      }
      attacker.play("fight", true);
    }
    this.scene.snd("chess_attack", "dash");
    this.scene.after(0.22, () => {
      if (attacker) victim.facing.copy(attacker.facing).negate();
      this.fell(victim);
    });
    if (done) this.scene.after(this.gait.fight, done);
  }

  private fell(victim: BoardSprite): void {
    const { scene } = this;
    victim.dying = true;
    victim.play("death", true);
    scene.snd("chess_hit", "hurt");
    const { x, y, z } = victim.root.position;
    scene.host.burst(new Vector3(x, y + 0.6, z), "#ffffff", 18);
    scene.after(0.12, () => scene.snd(victim.squeak, "death", { vol: 0.8 }));
  }

  private get speed(): number {
    return this.cfg.moveSpeed * (this.gait.steady ? 1 : boardSpeed());
  }
}
