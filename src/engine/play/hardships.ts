// What goes wrong for the player: hits, falls and death, and the return to the checkpoint.

import { Vector3 } from "three";
import type { Attempt } from "../contracts/attempt";
import type { PlayHost } from "../contracts/play";
import { HEART } from "../core/signs";
import { PIXELS_PER_UNIT } from "../level/constants";
import type { Vec3 } from "../level/level-def";
import { translate } from "../texts/translate";
import { Checkpoint } from "../world/entities/fixtures";
import type { PlayHud } from "./play-hud";
import type { PlayerRig } from "./player-rig";
import type { Run } from "./run/arcade-state";

/** So much damage kills for certain: neither a shield nor the short safety after a hit helps. */
const CERTAIN_DEATH = 99;
const RESPAWN_SAFETY = 1;
const DEATH_SLOWNESS = 0.9;
/** Dying starts at this second after a deadly fall, since nobody would see the figure break into pieces. */
const FATAL_FALL_AT = 0.9;
const FADE_BACK_MS = 1300;
const SHIELD_COLOUR = "#7fff9a";
const SHARD = 2 / PIXELS_PER_UNIT;

interface HardshipsPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly run: Run;
  readonly tutorial: { readonly running: boolean; tryAgain(): void };
  readonly hub: { readonly safePos: Vec3 | null; waitInDoor(): void };
  readonly goal: { readonly celebrates: boolean };
}

export class Hardships {
  private readonly spot = new Vector3();
  /** The place to which the next fall in the hub leads, so that the player needn't walk all the way again. */
  private respawnAt: Vec3 | null = null;

  constructor(private readonly play: HardshipsPlay) {}

  /** Takes hearts. `dir` is the side to which the player is thrown: -1 or 1. */
  damage(amount: number, dir: number): void {
    const { attempt, host, hud, rig, run } = this.play;
    if (rig.player.invuln > 0 && amount < CERTAIN_DEATH) return;
    if (run.eng.shield && amount < CERTAIN_DEATH) {
      this.spendShield();
      return;
    }
    attempt.hp = Math.max(0, attempt.hp - amount);
    attempt.stats.hits++;
    host.blood(this.playerSpot(), 26, dir);
    host.sfx.play("hurt");
    rig.lumo.hurtFlash();
    host.ui.flashScreen("rgba(200,0,30,0.9)", 0.65);
    host.ui.bumpHeart();
    host.shake(0.3);
    hud.refresh();
    if (attempt.hp === 0) this.die(dir);
    else if (rig.ctrl === "platformer") rig.player.knock(dir);
    else rig.player.invuln = rig.player.hurtInvuln;
  }

  /** The shield takes the hit and is gone. */
  private spendShield(): void {
    const { host, rig, run } = this.play;
    run.eng.shield = false;
    rig.player.invuln = rig.player.hurtInvuln;
    host.sfx.play("deny");
    host.burst(this.playerSpot(), SHIELD_COLOUR, 30, 4);
    host.ui.toast(translate("O escudo segurou!"), SHIELD_COLOUR);
    host.showAchievements(host.progress.shieldSave());
  }

  /** Handles a fall out of the level. */
  fall(): void {
    const { attempt, host, hud } = this.play;
    const { clock, sfx, ui } = host;
    attempt.hp = Math.max(0, attempt.hp - 1);
    attempt.stats.falls++;
    sfx.play("hurt", { pitch: 0.8 });
    ui.bumpHeart();
    if (attempt.hp === 0 && this.inHub) {
      this.wakeUp();
    } else if (attempt.hp === 0 && this.play.tutorial.running) {
      this.tryAgain();
    } else if (attempt.hp === 0) {
      clock.setState("dying", FATAL_FALL_AT);
      ui.fade(true);
      host.later(FADE_BACK_MS, () => ui.fade(false));
    } else {
      ui.toast(`-1 ${HEART}`, "#ff3b4e");
      if (this.inHub) this.respawnAt = this.play.hub.safePos;
      ui.fade(true);
      clock.setState("respawning");
    }
    hud.refresh();
  }

  die(dir: number): void {
    const { goal, host, rig } = this.play;
    const { clock, progress, sfx, ui } = host;
    // Nobody loses a level that is won, even if its last words are still to be read.
    if (goal.celebrates || clock.state === "complete") return;
    const spot = this.playerSpot();
    if (this.inHub) {
      host.blood(spot, 30, dir, 5);
      sfx.play("hurt", { pitch: 0.6 });
      this.wakeUp();
      return;
    }
    if (this.play.tutorial.running) {
      this.tryAgain();
      return;
    }
    host.showAchievements(progress.death());
    host.setLastRecord(progress.endRun());
    clock.setState("dying");
    if (rig.ctrl !== "pointer") this.shatter(dir);
    rig.lumo.dead = true;
    host.blood(spot, 60, dir, 7);
    sfx.play("death");
    clock.slowDown(DEATH_SLOWNESS);
    host.shake(0.6);
    ui.setHint(null);
    ui.setPrompt(null);
  }

  /** In the tutorial nobody dies. The player gets all hearts back and tries the current step again. */
  private tryAgain(): void {
    const { attempt, host, tutorial } = this.play;
    attempt.hp = attempt.maxHp;
    host.ui.toast(translate("Tente de novo!"), "#9ad8ff");
    this.respawn();
    tutorial.tryAgain();
  }

  /** Puts the player back at the checkpoint. */
  respawn(): void {
    const { attempt, host, hud, rig } = this.play;
    const { pos, view } = attempt.checkpoint;
    if (!this.respawnAt) host.view = view;
    rig.spawn(this.respawnAt ?? pos);
    this.respawnAt = null;
    // In a square without depth he may wake in a door.
    if (this.inHub && rig.ctrl === "platformer") this.play.hub.waitInDoor();
    rig.player.invuln = RESPAWN_SAFETY;
    if (!rig.fitsIn(host.view)) host.level.world.state.activeColor = null;
    host.showPlayer();
    hud.refresh();
  }

  teleportNextCheckpoint(): void {
    const { attempt, host } = this.play;
    const checkpoints = host.level.entities.filter((entity) => entity instanceof Checkpoint);
    const current = checkpoints.findIndex(({ pos }) => pos === attempt.checkpoint.pos);
    const next = checkpoints[(current + 1) % checkpoints.length];
    if (!next) return;
    attempt.checkpoint = { pos: next.pos, view: next.def.view ?? host.view };
    this.respawn();
  }

  private get inHub(): boolean {
    const { hubId, level } = this.play.host;
    return level.def.id === hubId;
  }

  /** In the hub nobody dies. The player gets all hearts and lost time back, and wakes up at the last checkpoint. */
  private wakeUp(): void {
    const { attempt, host, run } = this.play;
    const { comps, eng } = run;
    attempt.hp = attempt.maxHp;
    eng.time = Math.max(eng.time, comps.timer?.start ?? 0);
    host.ui.toast(translate("A Lumo acordou num lugar seguro"), "#8fd0ff");
    host.ui.fade(true);
    host.clock.setState("respawning");
  }

  /** Makes the figure burst into its pixels. */
  private shatter(dir: number): void {
    const { host, rig } = this.play;
    const { x, y, z } = rig.player;
    for (const { pos, color } of rig.lumo.shatterPoints(2)) {
      const vel = {
        x: 6 * (pos.x - x) + 2 * dir,
        y: 4 + 6 * (pos.y - y) + 3 * Math.random(),
        z: 6 * (pos.z - z),
      };
      host.fx.spawn({
        pos,
        vel,
        color,
        spread: 1.5,
        life: 2.2,
        size: SHARD,
        gravity: 18,
        drag: 0.6,
        sticky: true,
        stickLife: 5,
        stickSize: SHARD,
      });
    }
  }

  private playerSpot(): Vector3 {
    return this.spot.copy(this.play.rig.player);
  }
}
