// Level cutscenes: a script of timed steps played inside the live level, and what comes after it.
import type { SoundEngine } from "../../audio/sound-engine";
import type { CameraState } from "../../contracts/camera-state";
import type { BuiltInPlay } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import { clamp, easeInOutQuad, lerp } from "../../core/maths";
import { anyOf } from "../../core/random";
import type { Input } from "../../input/input";
import { PHYSICS } from "../../level/constants";
import type { AtmosphereDef, CutsceneStep, Vec3 } from "../../level/level-def";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import type { Entity } from "../../world/entities/entity";
import { Foe } from "../../world/entities/foe";
import { Npc } from "../../world/entities/npc";
import { Portal } from "../../world/entities/portal";
import type { View } from "../view/view";
import { levelAfterStory } from "./campaign";
import { makeSkipButton } from "./skip-button";

const SKIP_ACTIONS = ["pause", "jump", "interact"];
const SKIP_MENU_ACTIONS = ["confirm", "cancel"];
const GLIDE_SECONDS = 1.5;
const NPC_SPEED = 4.5;
const ENTITY_SPEED = 6;
/** Foes walk faster in a story than in play, by this factor. */
const FOE_HASTE = 1.4;
const CONFETTI = ["#59d14c", "#3fa9ff", "#ff5a5a", "#ffd21f"];
const PIXEL = 1 / 32;

interface CutsceneRun {
  readonly steps: readonly CutsceneStep[];
  i: number;
  /** Seconds since the step began. */
  t: number;
  /** Where the entities of each tag stood when the step began. */
  readonly from: Map<string, Vec3>;
  camFrom: Vec3;
  viewFrom: number;
  /** Where the player's figure stood when the step began, or null when it doesn't walk. */
  lumoFrom: Vec3 | null;
  readonly skip: HTMLElement;
}

interface CutscenesHost {
  readonly level: RunningLevel;
  readonly cam: CameraState;
  readonly input: Input;
  readonly sfx: SoundEngine;
  readonly ui: GameUi;
  readonly view: View;
  readonly play: BuiltInPlay;
  readonly playEntry: { leaveStory(next: string | null): void };
}

export class Cutscenes {
  /** True while the story hides the player's figure. */
  playerHidden = false;
  private cut: CutsceneRun | null = null;

  constructor(private readonly host: CutscenesHost) {}

  get running(): boolean {
    return this.cut !== null;
  }

  /** Plays the level's cutscene, if it has one. */
  startCutscene(): void {
    const { level, cam, ui } = this.host;
    const steps = level.def.cutscene;
    this.stop();
    this.playerHidden = false;
    if (!steps?.length) return;
    const skip = makeSkipButton(() => this.endCutscene());
    ui.el.append(skip);
    ui.showHud(false);
    this.cut = {
      steps,
      i: -1,
      t: 0,
      from: new Map(),
      camFrom: cam.target.toArray(),
      viewFrom: cam.viewH,
      lumoFrom: null,
      skip,
    };
    this.cutStep(0);
  }

  /** Runs in every frame of a story, in place of play. */
  updateCutscene(dt: number): void {
    const { cut } = this;
    const step = cut?.steps[cut.i];
    if (!cut || !step) return;
    const { input } = this.host;
    const skips =
      SKIP_ACTIONS.some((action) => input.hit(action)) ||
      SKIP_MENU_ACTIONS.some((action) => input.menuKeys.hit(action));
    if (skips) {
      input.flush();
      this.endCutscene();
      return;
    }
    cut.t += dt;
    this.glideCamera(cut, step);
    for (const walk of step.move ?? []) this.walkEntities(cut, step, walk);
    this.walkPlayer(cut, step);
    if (step.fx?.includes("colors") && Math.random() < 30 * dt) this.dropColours();
    if (cut.t >= step.t) this.cutStep(cut.i + 1);
  }

  endCutscene(): void {
    if (!this.cut) return;
    this.stop();
    const { level, play, playEntry } = this.host;
    // A story that the campaign lists or that lies behind a door is a level like others: once told, it is completed.
    if (level.levelIndex >= 0 || play.goesHome) play.markLevelDone();
    const next = levelAfterStory(level);
    if (next !== null) play.movesOn(next);
    playEntry.leaveStory(next);
  }

  /** Gives the level's entities with that tag, in their order. */
  cutTag(tag: string): Entity[] {
    return this.host.level.entities.filter((entity) => entity.def.tag === tag);
  }

  /** Ends the story without loading what would come after it. */
  stop(): void {
    this.cut?.skip.remove();
    this.cut = null;
    this.host.ui.showDialog(null);
  }

  private cutStep(index: number): void {
    const { cut } = this;
    const step = cut?.steps[index];
    if (!cut || !step) {
      this.endCutscene();
      return;
    }
    const { cam, view, sfx, ui } = this.host;
    cut.i = index;
    cut.t = 0;
    if (step.cam?.cut) {
      cam.target.set(step.cam.x, step.cam.y, step.cam.z);
      if (step.cam.viewH) cam.viewH = step.cam.viewH;
    }
    cut.camFrom = cam.target.toArray();
    cut.viewFrom = cam.viewH;
    for (const tag of step.show ?? []) this.setShown(tag, true);
    for (const tag of step.hide ?? []) this.setShown(tag, false);
    this.noteStarts(cut, step);
    this.placePlayer(cut, step);
    this.setAir(step);
    this.say(cut, step);
    if (step.sfx) sfx.play(step.sfx);
    if (step.fx?.includes("flash")) ui.flashScreen("#ffffff", 0.7);
    if (step.fx?.includes("shake")) view.rig.addShake(0.5);
    if (step.fx?.includes("burst")) view.effects.burst(cam.target, "#ffd21f", 50, 6);
  }

  private setShown(tag: string, on: boolean): void {
    for (const entity of this.cutTag(tag)) {
      entity.alive = on;
      entity.obj.visible = on;
      if (on && entity instanceof Portal) entity.open = true;
      const place = entity.obj.position.clone();
      place.y += 0.8;
      this.host.view.effects.burst(place, "#ffffff", 16, 3);
    }
  }

  private noteStarts(cut: CutsceneRun, step: CutsceneStep): void {
    cut.from.clear();
    for (const { tag } of step.move ?? []) {
      for (const entity of this.cutTag(tag)) cut.from.set(tag, anchorOf(entity).toArray());
    }
  }

  private placePlayer(cut: CutsceneRun, { lumo }: CutsceneStep): void {
    const { rig } = this.host.play;
    cut.lumoFrom = null;
    if (!lumo) return;
    if (lumo.at) rig.spawn(lumo.at);
    if (lumo.hide) this.playerHidden = true;
    else if (lumo.show || lumo.at) this.playerHidden = false;
    if (lumo.to) cut.lumoFrom = [rig.player.x, rig.player.y, rig.player.z];
  }

  private setAir({ atmo }: CutsceneStep): void {
    if (atmo === undefined) return;
    const mood = typeof atmo === "string" ? ({ preset: atmo } as AtmosphereDef) : atmo;
    this.host.view.atmosphere.enterRegion(mood);
  }

  private say(cut: CutsceneRun, { text, who }: CutsceneStep): void {
    const { ui, play } = this.host;
    if (text) {
      ui.showDialog({ name: who && translate(who), text: translate(text, play.items), more: false });
    } else if (cut.steps[cut.i - 1]?.text) {
      ui.showDialog(null);
    }
  }

  private glideCamera(cut: CutsceneRun, { cam: goal, t }: CutsceneStep): void {
    if (!goal) return;
    const { cam } = this.host;
    if (goal.cut) {
      if (goal.viewH) cam.viewH = goal.viewH;
      return;
    }
    const share = easeInOutQuad(clamp(cut.t / clamp(t, 0.01, GLIDE_SECONDS), 0, 1));
    const [x, y, z] = cut.camFrom;
    cam.target.set(lerp(x, goal.x, share), lerp(y, goal.y, share), lerp(z, goal.z, share));
    if (goal.viewH) cam.viewH = lerp(cut.viewFrom, goal.viewH, share);
  }

  private walkEntities(
    cut: CutsceneRun,
    step: CutsceneStep,
    walk: NonNullable<CutsceneStep["move"]>[number],
  ): void {
    const from = cut.from.get(walk.tag);
    if (!from) return;
    for (const entity of this.cutTag(walk.tag)) {
      const progress = walkProgress(from, walk.to, walk.speed ?? usualSpeed(entity), cut.t, step.t);
      anchorOf(entity).set(
        lerp(from[0], walk.to[0], progress),
        lerp(from[1], walk.to[1], progress),
        lerp(from[2], walk.to[2], progress),
      );
      if (entity instanceof Foe) {
        entity.moving = progress < 1;
        entity.facing = this.facingOn(from, walk.to) || entity.facing;
      }
    }
  }

  private walkPlayer(cut: CutsceneRun, { lumo, t }: CutsceneStep): void {
    const { rig } = this.host.play;
    const { player } = rig;
    const from = cut.lumoFrom;
    if (!from || !lumo?.to) {
      rig.puppet(player.x, player.z, 0, 0);
      return;
    }
    const [dx, dy, dz] = [lumo.to[0] - from[0], lumo.to[1] - from[1], lumo.to[2] - from[2]];
    const speed = lumo.speed ?? PHYSICS.isoRunSpeed;
    const progress = walkProgress(from, lumo.to, speed, cut.t, t);
    const pace = progress < 1 ? speed / (Math.hypot(dx, dy, dz) || 1) : 0;
    rig.puppet(from[0] + dx * progress, from[2] + dz * progress, dx * pace, dz * pace);
    player.facing = this.facingOn(from, lumo.to) || player.facing;
  }

  /** Tells whether a walk goes to the right (1) or left (-1) on the screen; 0 when it leads to or from the viewer. */
  private facingOn(from: Vec3, to: Vec3): number {
    const { yaw } = this.host.cam;
    const across = (to[0] - from[0]) * Math.cos(yaw) - (to[2] - from[2]) * Math.sin(yaw);
    return Math.abs(across) > 0.05 ? Math.sign(across) : 0;
  }

  /** Lets two flakes in the crystals' colours fall over the place that the camera looks at. */
  private dropColours(): void {
    const { cam, view } = this.host;
    const colour = anyOf(CONFETTI, Math.random);
    const pos = cam.target.clone();
    pos.x += (Math.random() * 2 - 1) * 8;
    pos.y += 9;
    pos.z += (Math.random() * 2 - 1) * 8;
    view.effects.fxAdd.spawn(
      { pos, vel: { x: 0, y: -5, z: 0 }, spread: 0.3, life: 1.8, size: 3 * PIXEL, gravity: 2, color: colour },
      2,
    );
  }
}

/** Gives the point by which an entity is moved: a foe's feet, or any other's figure. */
function anchorOf(entity: Entity) {
  return entity instanceof Foe ? entity.at : entity.obj.position;
}

function usualSpeed(entity: Entity): number {
  if (entity instanceof Foe) return FOE_HASTE * entity.cfg.speed;
  return entity instanceof Npc ? NPC_SPEED : ENTITY_SPEED;
}

/** Gives how much of a walk is done, from 0 to 1. A slow walk still arrives when its step ends. */
function walkProgress(from: Vec3, to: Vec3, speed: number, time: number, stepTime: number): number {
  const duration = Math.min(stepTime, Math.hypot(to[0] - from[0], to[1] - from[1], to[2] - from[2]) / speed);
  return duration <= 0 ? 1 : Math.min(1, time / duration);
}
