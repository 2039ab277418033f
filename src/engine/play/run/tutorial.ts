// The tutorial of a level. It shows one line at a time, with the controls of the device in use. The next line comes
// when the player has done what the line says.
import type { PlayHost } from "../../contracts/play";
import { type Action, bindings } from "../../input/bindings";
import type { Device } from "../../input/input";
import { codeLabel } from "../../input/key-names";
import type { ComponentOf } from "../../level/components";
import type { LevelDef, Vec3 } from "../../level/level-def";
import { translate } from "../../texts/translate";
import { boundGlyph, glyphChanges } from "../../ui/glyphs";
import type { PlayerRig } from "../player-rig";
import type { Run } from "./arcade-state";
import { addEntity } from "./spawner";
import { TUTORIAL_DONE } from "./tutorial-done";

type Settings = ComponentOf<"tutorial">;
type StepKey = "move" | "updown" | "light" | "dash" | "monster" | "jump" | "cast" | "done";

const STEPS: Readonly<Record<Settings["style"], readonly StepKey[]>> = {
  swim: ["move", "updown", "light", "dash", "monster", "done"],
  platformer: ["move", "jump", "done"],
  grid: ["move", "cast", "done"],
};

const DIRECTIONS = ["forward", "left", "back", "right"] as const satisfies readonly Action[];

const STICK = /^Pad\D/;

/** Another light appears after this many seconds. */
const LIGHT_PATIENCE = 12;
const MONSTER_SECONDS = 8;
const LAST_SECONDS = 3;
const MOST_TIME_BACK = 30;

interface TutorialPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly run: Run;
  readonly prompts: { readonly reading: boolean };
}

export class Tutorial {
  private settings: Settings | null = null;
  private step = 0;
  private t = 0;
  private score = 0;
  private readonly start = { x: 0, y: 0, z: 0 };
  private readonly shown = { text: "", line: "", device: "", changes: -1 };
  private readonly pressed = new Set<string>();

  constructor(private readonly play: TutorialPlay) {}

  get running(): boolean {
    return this.settings !== null;
  }

  /** Must be called when the play begins. */
  begin(): void {
    this.settings = this.play.host.level.comp("tutorial");
    if (this.settings) this.enter(0);
  }

  /** Starts the current step again after a death, and gives back lost time. */
  tryAgain(): void {
    const { eng } = this.play.run;
    eng.time = Math.max(eng.time, MOST_TIME_BACK);
    this.enter(this.step);
  }

  update(dt: number): void {
    const { settings } = this;
    const key = settings && stepsOf(settings)[this.step];
    if (!settings || !key) return;
    this.t += dt;
    this.show(settings[`t_${key}`]);
    this.notePresses();
    if (!this.isDone(key)) return;
    if (key === "done") this.finish(settings);
    else this.enter(this.step + 1);
  }

  private notePresses(): void {
    const { host, run } = this.play;
    for (const action of ["dash", "jump"]) if (host.input.hit(action)) this.pressed.add(action);
    const { combat, spells } = run.comps;
    // Without enough mana, a press casts nothing. Who has weapons casts no spells.
    if (spells && !combat ? run.eng.cast > 0 : host.input.hit("attack")) this.pressed.add("cast");
  }

  private isDone(key: StepKey): boolean {
    const { rig, run } = this.play;
    const { x, y, z } = rig.player;
    const { start, t } = this;
    switch (key) {
      case "move":
        return t > 1 && Math.hypot(x - start.x, z - start.z) > (rig.ctrl === "swim" ? 4 : 3);
      case "updown":
        return t > 1 && Math.abs(y - start.y) > 1.5;
      case "light":
        if (run.eng.score <= this.score && t > LIGHT_PATIENCE) this.enter(this.step);
        return run.eng.score > this.score;
      case "dash":
      case "jump":
      case "cast":
        return t > 0.5 && this.pressed.has(key);
      case "monster":
        return t > MONSTER_SECONDS;
      case "done":
        return t > LAST_SECONDS;
    }
  }

  private enter(step: number): void {
    const { rig, run } = this.play;
    const key = this.settings && stepsOf(this.settings)[step];
    if (key === "cast" && !run.comps.combat && !run.comps.spells) {
      this.enter(step + 1);
      return;
    }
    const { x, y, z } = rig.player;
    this.step = step;
    this.t = 0;
    this.score = run.eng.score;
    Object.assign(this.start, { x, y, z });
    this.pressed.clear();
    // The last step asks for nothing, and the player may leave before it is over.
    if (key === "done") TUTORIAL_DONE.change(() => 1);
    const swims = rig.ctrl === "swim";
    const dx = swims ? Math.sin(rig.heading) : 1;
    const dz = swims ? Math.cos(rig.heading) : 0;
    const ahead = (far: number, up: number): Vec3 => [x + far * dx, y + up, z + far * dz];
    const { level } = this.play.host;
    if (key === "light") addEntity(level, { type: "light", pos: ahead(6, 0) });
    if (key === "monster") {
      const rot = (Math.atan2(-dx, -dz) * 180) / Math.PI;
      addEntity(level, { type: "lanternfish", pos: ahead(13, -0.5), rot });
    }
  }

  private show(text: string): void {
    const { eui, input, ui } = this.play.host;
    const { device } = input;
    const { shown } = this;
    const changes = glyphChanges();
    if (text !== shown.text || device !== shown.device || changes !== shown.changes) {
      Object.assign(shown, { text, device, changes, line: translate(text, controlsOf(device)) });
    }
    const { line } = shown;
    const inBox = eui?.hasTutorialBox() ?? false;
    if (inBox) eui?.setTutorial(line);
    if (!this.play.prompts.reading) ui.setHint(inBox ? null : line);
  }

  private finish(settings: Settings): void {
    const { campaign, eui, level, levels, openLevel, ui } = this.play.host;
    this.settings = null;
    ui.setHint(null);
    eui?.setTutorial(null);
    const next = levelAfterTutorial(settings, levels, campaign);
    if (next && next.id !== level.def.id) openLevel(next);
  }
}

/** Names the controls of a device. Marks stand for the pictures on thumb buttons. */
function controlsOf(device: Device): Readonly<Record<string, string>> {
  const name = (action: Action) => (device === "touch" ? `[@${action}]` : boundGlyph(device, action));
  return {
    move: waysOf(device),
    updown: `${name("ascend")} / ${name("descend")}`,
    dash: name("dash"),
    jump: name("jump"),
    cast: name("attack"),
  };
}

function waysOf(device: Device): string {
  if (device === "touch") return translate("lado esquerdo da tela");
  const codes = DIRECTIONS.map((action) => bindings[device][action]);
  if (device === "pad" && codes.every(([first]) => STICK.test(first))) return translate("analógico esquerdo");
  const first = codes.flatMap((list) => list.slice(0, 1));
  const letters = codes.flatMap((list) => list.find((code) => code.startsWith("Key")) ?? []);
  // Most players walk by letters, though the arrows come first.
  const isLettered = first.some((code) => code.startsWith("Arrow")) && letters.length === codes.length;
  const main = isLettered ? letters : first;
  return main.map((code) => codeLabel(device, code)).join(" ");
}

/** Gives the level to which a tutorial leads. If that is its own level, the play just goes on. */
export function levelAfterTutorial(
  { next }: Pick<Settings, "next">,
  levels: ReadonlyMap<string, LevelDef>,
  campaign: readonly LevelDef[],
): LevelDef | undefined {
  return levels.get(next) ?? campaign[0];
}

/** A level file may name a style that doesn't exist. */
function stepsOf({ style }: Settings): readonly StepKey[] {
  return STEPS[style] ?? STEPS.swim;
}
