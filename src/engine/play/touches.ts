// What happens when the player touches something to collect, a checkpoint or a way out.
import { Vector3 } from "three";
import type { Attempt } from "../contracts/attempt";
import type { PlayHost } from "../contracts/play";
import { COLOR_STYLES } from "../level/constants";
import { translate } from "../texts/translate";
import { actionGlyph } from "../ui/glyphs";
import { uiConfig } from "../ui/screens-config";
import { Door } from "../world/entities/door";
import type { Entity } from "../world/entities/entity";
import { Checkpoint } from "../world/entities/fixtures";
import { Crystal, GoalBook, HeartPickup, ManaGem, Star } from "../world/entities/pickups";
import { Portal } from "../world/entities/portal";
import { viewU } from "../world/views";
import type { Goal } from "./goal";
import type { PlayHud } from "./play-hud";
import type { PlayerRig } from "./player-rig";
import type { Rules } from "./rules/rules";
import { addMana, type Run } from "./run/arcade-state";

const MARGIN = 0.12;
const GOLD = "#ffd21f";
const KEY_TOAST_MS = 700;
const STARS_TOAST_MS = 1400;

interface TouchesPlay {
  readonly host: PlayHost;
  readonly attempt: Attempt;
  readonly rig: PlayerRig;
  readonly hud: PlayHud;
  readonly goal: Goal;
  readonly run: Run;
  readonly rules: Pick<Rules, "fire" | "feel">;
  readonly talk: { readonly open: boolean };
  readonly hub: { touchDoor(door: Door): void };
}

export class Touches {
  private readonly spot = new Vector3();

  constructor(private readonly play: TouchesPlay) {}

  /** Tells whether the player overlaps the entity's block, made smaller by `margin` on each side. In the side view the
   * depth doesn't matter. */
  touching({ pos }: Entity, margin = MARGIN): boolean {
    // This runs for every entity in every step, where `const [x, y, z] = pos` would make garbage.
    const x = pos[0];
    const y = pos[1];
    const z = pos[2];
    const { host, rig } = this.play;
    const { player } = rig;
    if (rig.ctrl === "platformer") {
      return (
        Math.abs(viewU(x, z, host.view) - player.u(host.view)) < 0.5 + player.hw - margin &&
        Math.abs(y - player.y) < 0.5 + player.hh - margin
      );
    }
    const { wide, high } = rig.reach;
    return (
      Math.abs(x - player.x) < 0.5 + wide - margin &&
      Math.abs(z - player.z) < 0.5 + wide - margin &&
      Math.abs(y - player.y) < 0.5 + high - margin
    );
  }

  /** Handles everything that the player touches. It stops early if a touch ends the play. */
  check(): void {
    const { clock, level } = this.play.host;
    for (const entity of level.entities) {
      if (!entity.alive || !this.touching(entity)) continue;
      this.meet(entity);
      // The rules look for touches later, when what was taken is gone.
      if (!entity.alive) this.play.rules.feel(entity.def.tag);
      if (clock.state !== "playing") return;
    }
  }

  private meet(entity: Entity): void {
    const { attempt, goal, hub } = this.play;
    if (entity instanceof Crystal) this.takeCrystal(entity);
    else if (entity instanceof Star) this.takeStar(entity);
    else if (entity instanceof HeartPickup) {
      if (attempt.hp < attempt.maxHp) this.takeHeart(entity);
    } else if (entity instanceof Checkpoint) {
      if (!entity.activated) this.raiseFlag(entity);
    } else if (entity instanceof ManaGem) this.takeMana(entity);
    else if (entity instanceof Door) hub.touchDoor(entity);
    else if (entity instanceof Portal && !entity.open) goal.nag();
    else if (entity instanceof Portal || entity instanceof GoalBook) this.leaveBy(entity);
  }

  /** The rules hear of the touch first, since the play ends here. One of them may also bring the player or the exit
   * away. If somebody speaks, the exit waits, since the player may lose after these words. */
  private leaveBy(exit: Portal | GoalBook): void {
    const { goal, host, rules, talk } = this.play;
    rules.feel(exit.def.tag);
    if (!talk.open && host.clock.state === "playing" && exit.alive && this.touching(exit))
      goal.completeLevel(this.middle(exit));
  }

  private takeCrystal(crystal: Crystal): void {
    const { attempt, goal, host, hud } = this.play;
    const { color } = crystal;
    const { main, light, name } = COLOR_STYLES[color];
    this.remove(crystal);
    attempt.unlocked.add(color);
    host.sfx.play("crystal");
    host.burst(this.middle(crystal), main, 50, 6);
    host.burst(this.middle(crystal), "#ffffff", 20, 3);
    host.ui.toast(translate("Cristal {cor}!", { cor: translate(name) }), main);
    host.showAchievements(host.progress.crystal());
    host.ui.flashScreen(light, 0.35);
    if (host.level.has("colorPowers")) {
      host.later(KEY_TOAST_MS, () => {
        host.ui.toast(translate("Aperte {n}", { n: actionGlyph(color) ?? "" }), light);
      });
    }
    hud.refresh();
    const { crystals, ok } = goal.missing();
    if (ok) goal.checkPortal();
    else if (crystals.length === 0) {
      host.later(STARS_TOAST_MS, () => {
        // The player may have taken the last star since.
        const { stars } = goal.missing();
        if (stars > 0)
          host.ui.toast(translate("Faltam {n} estrelas para abrir o portal", { n: stars }), GOLD);
      });
    }
  }

  private takeStar(star: Star): void {
    const { attempt, goal, host, hud } = this.play;
    this.remove(star);
    attempt.starsGot.add(star.index);
    host.sfx.play("crystal", { pitch: 1.5 });
    host.burst(this.middle(star), GOLD, 40, 5);
    host.burst(this.middle(star), "#ffffff", 16, 3);
    if (uiConfig.hud.starToast) host.ui.toast(translate(uiConfig.hud.starToast), GOLD);
    hud.refresh();
    goal.checkPortal();
    host.showAchievements(host.progress.star(host.level.def.id, star.index));
  }

  private takeHeart(heart: HeartPickup): void {
    const { attempt, host, hud } = this.play;
    this.remove(heart);
    attempt.hp++;
    host.sfx.play("heart");
    host.burst(this.middle(heart), "#ff6b8a", 26, 4);
    host.ui.bumpHeart();
    hud.refresh();
  }

  private raiseFlag(checkpoint: Checkpoint): void {
    const { attempt, host } = this.play;
    checkpoint.activate();
    attempt.checkpoint = { pos: checkpoint.pos, view: checkpoint.def.view ?? host.view };
    host.sfx.play("checkpoint");
    host.burst(this.middle(checkpoint), "#ff8fc4", 24, 3);
    host.ui.toast(translate("Checkpoint!"), "#ff8fc4");
  }

  private takeMana(gem: ManaGem): void {
    const { host, rules, run } = this.play;
    this.remove(gem);
    if (run.comps.spells) addMana(run.eng, gem.amount, run.comps.spells.mana);
    host.sfx.play("crystal", { pitch: 1.2 });
    host.burst(this.middle(gem), "#b46bff", 30, 4);
    host.ui.toast(translate("+{n} mana ✦", { n: gem.amount }), "#c9a8ff");
    rules.fire("change");
  }

  private remove(entity: Entity): void {
    entity.alive = entity.obj.visible = false;
  }

  private middle({ pos }: Entity): Vector3 {
    return this.spot.fromArray(pos);
  }
}
