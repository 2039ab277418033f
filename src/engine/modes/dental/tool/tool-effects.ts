// What comes of a step of the tool: particles, sounds, points, hurt, and the water in the mouth.
import { Vector3 } from "three";
import type { ExtensionHost } from "../../../contracts/play-extension";
import { translate } from "../../../texts/translate";
import type { Mouth } from "../mouth/mouth";
import { FULL } from "../mouth/water";
import type { ToolEvent, WorkEvent } from "./events";
import type { PointerTool } from "./pointer-tool";
import type { Cleaning, ToolDef } from "./tools";

const TOOL_LOOP_SOUNDS: Readonly<Record<string, string>> = {
  brush: "tool_brush",
  sponge: "tool_brush",
  scraper: "tool_scaler",
  drill: "tool_drill",
  spray: "tool_spray",
  polisher: "tool_polisher",
  filler: "tool_resin",
  suction: "tool_suction",
};
const SOFT = new Set(["brush", "sponge", "spray"]);
const WET = new Set(["spray", "scraper", "drill"]);
const PIXEL = 1 / 32;
const CLEAN_SOUND_PAUSE = 0.32;
/** A warning stands this long. Several at once would hide the mouth. */
const WARNING_SECONDS = 5;
/** For this long after a success, other dirt in the tool's way brings no warning. */
const ON_ITS_WAY = 2;
const CALM = 0.5;

type Scrub = Extract<ToolEvent, { type: "scrub" }>;
type Wrong = Extract<ToolEvent, { type: "wrong" }>;

export class ToolEffects {
  /** Seconds since the level began. */
  private time = 0;
  private lastCleanSound = -9;
  private fluidWarned = false;
  /** The tool that the last warning named: the wrong one, or the one whose turn it is. */
  private warnedOf: ToolDef | null = null;
  private warnedAt = 0;
  private workedAt = -9;
  /** Something is cleaner, and the level's rules haven't heard of it yet. */
  private changed = false;

  constructor(
    private readonly services: ExtensionHost,
    private readonly tool: PointerTool,
    private readonly mouth: Mouth | null,
    private readonly cleaning: Cleaning | null,
    private readonly placeMirror: (at: Vector3) => void,
  ) {}

  /** Shows what a step brought about. Answers false if that ended the play. */
  show(events: readonly ToolEvent[], dt: number): boolean {
    this.time += dt;
    if (this.tool.loaded) {
      this.workedAt = this.time;
      this.changed = true;
    }
    for (const event of events) {
      this.showOne(event);
      if (!this.playing) return false;
    }
    return true;
  }

  /** Lets the water in the mouth rise and fall. Answers false if that ended the play. */
  flow(dt: number, works: boolean): boolean {
    const { mouth, services, tool } = this;
    if (!mouth || !tool.tools.some(({ mode }) => mode === "suction")) return true;
    const { host, play } = services;
    const busy = works && tool.surfaceHit !== null;
    const wet = busy && WET.has(tool.tool.model) ? 0.07 : 0;
    const drain = busy && tool.tool.mode === "suction" ? 0.55 : 0;
    let fluid = mouth.water.fluid + (0.006 + (mouth.bleeding ? 0.03 : 0) + wet - drain) * dt;
    const blood = mouth.water.blood + (mouth.bleeding ? 0.05 : -0.01) * dt;
    if (fluid > FULL && !this.fluidWarned) {
      this.fluidWarned = true;
      host.ui.toast(translate("Use o sugador! A boca está enchendo de água."), "#7fd6ff");
    } else if (fluid < CALM) this.fluidWarned = false;
    if (fluid >= 1) {
      host.ui.toast(translate("Está vazando! O paciente engasgou."), "#ff6b6b");
      fluid = 0.55;
      // Who let it run over has missed the warning, and needs it again.
      this.fluidWarned = false;
      play.damage(1, 0);
    }
    mouth.water.set(fluid, fluid <= 0.02 ? 0 : blood);
    return this.playing;
  }

  loop(works: boolean): void {
    const { loaded, tool, touches } = this.tool;
    const key = works && touches ? (TOOL_LOOP_SOUNDS[tool.model] ?? null) : null;
    const rate = loaded ? (tool.model === "drill" ? 0.9 : 0.96) : 1;
    this.services.host.sfx.loop("tool", key, { vol: loaded ? 0.3 : 0.2, rate });
  }

  private get playing(): boolean {
    return this.services.host.clock.state === "playing";
  }

  private showOne(event: ToolEvent): void {
    const { host, play } = this.services;
    if (event.type === "scrub") this.scrub(event);
    else if (event.type === "clean") this.clean(event);
    else if (event.type === "press") play.fire("press", event.group);
    else if (event.type === "mirror") {
      this.placeMirror(event.at);
      host.sfx.fx("fx_tink", { vol: 0.5 });
    } else if (event.type === "wrong") this.wrong(event);
    else if (play.rig.player.invuln <= 0) {
      host.ui.toast(translate(this.cleaning?.hurtText ?? ""), "#ff6b6b");
      play.damage(1, 0);
    }
  }

  /** Names the right tool once for each wrong one. Until the player has read that, only a sound follows. */
  private wrong({ right, tool }: Wrong): void {
    const { sfx, ui } = this.services.host;
    // A hole that waits for its filling is no mistake of the player's.
    const isDone = right?.mode === "fill";
    if (!isDone) {
      if (this.time - this.workedAt < ON_ITS_WAY) return;
      sfx.play("deny");
    }
    const about = isDone ? right : tool;
    if (about === this.warnedOf && this.time - this.warnedAt < WARNING_SECONDS) return;
    this.warnedOf = about;
    this.warnedAt = this.time;
    const certa = right ? translate(right.name) : "?";
    if (isDone) ui.toast(translate("Já está limpo! Agora é a vez de: {certa}", { certa }), "#9fe8ff");
    else {
      const atual = translate(tool.name).toLowerCase();
      ui.toast(translate(this.cleaning?.wrongText ?? "", { atual, certa }), "#ffb02e");
    }
  }

  /** Lets foam rise or chips fall from where the tool works. */
  private scrub({ at, color, model, normal }: Scrub): void {
    const { fxAdd, host } = this.services;
    const soft = SOFT.has(model);
    velocity.copy(normal).multiplyScalar(soft ? 0.8 : 1.6);
    velocity.y += 0.6;
    const look = soft
      ? { life: 0.7, size: 3 * PIXEL, color: "#ffffff", gravity: -0.5 }
      : { life: 0.35, size: 2 * PIXEL, color, gravity: 6 };
    fxAdd.spawn({ pos: at, vel: velocity, spread: 0.7, alpha: 0.9, ...look }, 2);
    if (color !== "#ffffff") {
      velocity.copy(normal).multiplyScalar(1.2);
      host.fx.spawn({ pos: at, vel: velocity, spread: 0.8, life: 0.5, size: 2 * PIXEL, color, gravity: 8 });
    }
    if (host.sfx.has(TOOL_LOOP_SOUNDS[model] ?? "") || Math.random() > 0.35) return;
    const pitch = (model === "drill" ? 2.4 : 1.6) + Math.random() * 0.3;
    host.sfx.play("ui_move", { pitch, vol: 0.25 });
  }

  private clean(event: WorkEvent): void {
    const { fxAdd, host, play } = this.services;
    const { at, block, color, fill, group } = event;
    this.cleanSounds(group);
    if (block && fill) {
      block.skin = fill;
      host.level.worldR.setSkin(block, fill);
    }
    host.burst(at, color, 14, 3);
    velocity.set(0, 1.4, 0);
    const sparkle = { spread: 0.9, life: 0.8, size: 3 * PIXEL, color: "#ffffff", alpha: 0.9 };
    fxAdd.spawn({ pos: at, vel: velocity, ...sparkle }, 6);
    play.addScore(this.cleaning?.points ?? 0);
    play.fire("clean", group);
  }

  /** The tool was lifted, so a patient may speak without interrupting a stroke. */
  rest(): void {
    if (!this.changed) return;
    this.changed = false;
    this.services.play.fire("change");
  }

  /** Plays a sound for a success, but not for each of many in a row: a bracket alone brings thirty. */
  private cleanSounds(group: string): void {
    const { sfx } = this.services.host;
    if (this.time - this.lastCleanSound <= CLEAN_SOUND_PAUSE) return;
    this.lastCleanSound = this.time;
    if (group === "aparelho") sfx.fx("fx_snap", { vol: 0.7, pitch: 0.9 + Math.random() * 0.2 });
    else if (group === "encaixe") sfx.fx("fx_click", { vol: 0.7 });
    else if (this.tool.tool.mode === "fill") sfx.fx("fx_beep", { vol: 0.45 });
    sfx.play("crystal", { pitch: 1.1 + Math.random() * 0.3, vol: this.mouth ? 0.16 : 0.6 });
  }
}

const velocity = new Vector3();
