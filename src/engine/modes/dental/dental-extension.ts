// The dental mode's one face to the host: builds the mouth and the tool of each level, and drives them.
import { Vector3 } from "three";
import { toonGradient } from "../../assets/art";
import type {
  ExtensionDefinition,
  ExtensionHost,
  ExtensionView,
  PlayExtension,
} from "../../contracts/play-extension";
import { warnOnce } from "../../core/warn-once";
import { type Hint, HintLine } from "../../kit/hint-line";
import { NEEDS_POINTER } from "../../kit/pointer-texts";
import type { CompleteStats, HudStat } from "../../ui/screen-data";
import { BlockTeeth } from "./block-teeth";
import "./dental.css";
import { cleanRow, isSame, lessonStats, treatmentStats, waterRow } from "./dental-stats";
import { type GraphicsStyle, graphicsToggleAllowed, storedGraphicsStyle } from "./graphics-choice";
import { applyGraphicsStyle } from "./graphics-style";
import { DentalEduOverlay } from "./lesson/edu-overlay";
import { DentalMirror } from "./mirror/mirror";
import { LIPS } from "./mouth/face";
import { Mouth } from "./mouth/mouth";
import { BLOCKS_VIEW, mouthView, placeHead } from "./mouth/mouth-view";
import { readSpots } from "./mouth/spots";
import { mouthViewpoints, widestOpening } from "./mouth/viewpoints";
import { StyleButton } from "./style-button";
import { TitleMouth } from "./title-mouth";
import { Pointer } from "./tool/pointer";
import { PointerTool } from "./tool/pointer-tool";
import { ToolAim } from "./tool/tool-aim";
import { ToolBar } from "./tool/tool-bar";
import { ToolEffects } from "./tool/tool-effects";
import { ToolView } from "./tool/tool-view";
import { warnOfTools } from "./tool/tool-warnings";
import { readTools } from "./tool/tools";

const TOOL_STATES = new Set(["playing", "rotating", "complete", "dying"]);
const MIRROR_STATES = new Set(["playing", "paused"]);
/** How far the mouth opens for a smile. */
const SMILE = 0.3;
const MIRRORED_TOOL = 0.45;
/** A mouth that is less open only smiles, and waits to be touched. */
const SMILE_ENDS = 0.4;
/** A line that somebody says stays open at least this long, so that the next stroke doesn't close it unread. */
const LINE_SECONDS = 0.7;
const hintsFor = (turn: string): readonly Hint[] => [
  { press: ["rotateLeft", "rotateRight"], text: turn },
  { press: ["forward", "back"], text: "Inclinar" },
];
const MOUTH_HINTS = hintsFor("Virar a cabeça");
const TOOTH_HINTS = hintsFor("Virar o dente");
const MOUTH_PAD_HINTS = [...NEEDS_POINTER, ...MOUTH_HINTS];
const TOOTH_PAD_HINTS = [...NEEDS_POINTER, ...TOOTH_HINTS];

class DentalExtension implements PlayExtension {
  stats: readonly HudStat[] = [];
  private tool!: PointerTool;
  private mouth: Mouth | null = null;
  private lesson: DentalEduOverlay | null = null;
  private blockTeeth: BlockTeeth | null = null;
  private effects!: ToolEffects;
  private readonly pointer: Pointer;
  private readonly instrument: ToolView;
  private readonly bar: ToolBar;
  private readonly mirror: DentalMirror;
  private readonly aim: ToolAim;
  private readonly styles: StyleButton;
  private readonly title: TitleMouth;
  private readonly start = new Vector3();
  private readonly headMove = new Vector3();
  private works = false;
  /** The level is won. The tools do nothing more, so that nothing can go wrong while somebody speaks. */
  private won = false;
  /** Seconds since somebody began to speak. */
  private spokenT = 0;
  private readonly hints: HintLine;
  private readonly mouthView = mouthView(() => this.mouth);

  constructor(private readonly services: ExtensionHost) {
    const { host, renderer, scene } = services;
    const canvas = renderer.domElement;
    this.pointer = new Pointer(canvas, (direction) => {
      if (this.active)
        this.select((this.tool.current + direction + this.tool.tools.length) % this.tool.tools.length);
    });
    this.instrument = new ToolView(scene);
    this.bar = new ToolBar(host.ui.el, (index) => this.select(index));
    this.mirror = new DentalMirror(renderer, scene, host.ui.el);
    this.aim = new ToolAim(this.pointer, this.mirror);
    this.styles = new StyleButton(
      host.ui.el,
      () => this.ownStyle,
      () => (this.lesson ? this.lesson.isBegun : this.tool.percent > 0),
      (label) => {
        services.reload();
        host.ui.toast(label);
      },
    );
    this.title = new TitleMouth(canvas);
    canvas.addEventListener("webglcontextrestored", this.restore);
    this.hints = new HintLine(host.ui.el, "tool-hints");
  }

  get view(): ExtensionView {
    return this.mouth ? this.mouthView : BLOCKS_VIEW;
  }

  get percent(): number {
    return this.tool.percent;
  }

  load(): void {
    const { level } = this.services.host;
    const cleaning = level.comp("cleaning");
    const pointer = level.comp("pointer");
    this.start.fromArray(level.def.start.pos);
    this.won = false;
    this.buildMouth();
    this.blockTeeth?.dispose();
    this.blockTeeth = this.mouth ? null : new BlockTeeth(level);
    this.tool = new PointerTool(level.world, cleaning, this.mouth?.paint ?? null);
    this.effects = new ToolEffects(this.services, this.tool, this.mouth, cleaning, (at) =>
      this.placeMirror(at),
    );
    this.instrument.load(this.tool, this.start, pointer?.lift ?? 0.15, pointer?.scale ?? 1);
    this.bar.load(this.tool.tools, this.mouth !== null, this.lesson !== null);
    this.styles.refresh();
    this.pointer.letGo();
    this.aim.renew();
    this.stats = [];
    this.refreshStats();
    if (!cleaning) return;
    const groups = new Set(level.world.blocks.map(({ group }) => group ?? ""));
    warnOfTools(cleaning, this.tool.tools, groups, this.mouth !== null, level.def.id);
    if (this.tool.nothingToClean && !level.has("dentalEdu")) {
      warnOnce(`[limpeza] ${level.def.id}: nada a limpar, a fase já começa completa`);
    }
  }

  completeStats(): Partial<CompleteStats> {
    return this.lesson ? lessonStats(this.lesson.heard) : treatmentStats(this.tool);
  }

  begin(): void {
    this.mouth?.setOpen(this.mouth.options.startOpen ? 1 : 0);
  }

  step(dt: number): void {
    if (!this.won) this.work(dt);
    if (this.won) this.sayGoodbye();
  }

  private work(dt: number): void {
    const { player } = this.services.play.rig;
    player.invuln = Math.max(0, player.invuln - dt);
    this.aim.update(this.tool, this.services.camera());
    // A tap can begin and end between two steps.
    const pressed = this.pointer.takePress();
    this.works = this.pointer.down || pressed;
    let events = this.tool.work(dt, this.works, pressed);
    if (pressed && this.onlySmiles && this.touchesInside) {
      // Whoever only wants the mouth to open isn't told that the tool is wrong.
      events = events.filter(({ type }) => type !== "wrong");
      this.services.play.fire("press", LIPS);
    }
    this.instrument.follow(this.tool);
    Object.assign(player, { x: this.instrument.pos.x, y: this.instrument.pos.y, z: this.instrument.pos.z });
    if (events.some((event) => event.type === "clean" && event.block)) this.aim.renew();
    if (!this.works) this.effects.rest();
    if (!this.effects.show(events, dt) || !this.effects.flow(dt, this.works)) return;
    this.effects.loop(this.works);
    if (!this.isDone) return;
    this.won = true;
    this.services.play.keepWin();
    if (this.smiles) this.mouth?.setOpen(SMILE);
  }

  update(dt: number): void {
    const { clock, input, level, sfx, ui } = this.services.host;
    const { state } = clock;
    const { instrument, mouth, tool } = this;
    const noMenu = ui.current === null;
    if (this.active) {
      tool.tools.forEach((_, i) => {
        if (input.key(`Digit${i + 1}`) || input.key(`Numpad${i + 1}`)) this.select(i);
      });
    } else {
      this.works = false;
      sfx.loop("tool", null);
      if (state !== "playing") this.pointer.letGo();
    }
    this.spokenT = this.services.play.dialogOpen ? this.spokenT + dt : 0;
    this.hints.update(dt, input.device, this.active && noMenu ? this.hintsOf(input.device === "pad") : null);
    const bar = (state === "playing" || state === "rotating") && noMenu;
    this.bar.setVisible(bar && level.has("cleaning"));
    const hides = bar && (level.comp("pointer")?.hideCursor ?? true);
    this.services.renderer.domElement.style.cursor = hides ? "none" : "";
    // Before the first touch the tool lies in the mouth, and would look out between the lips.
    const hidden = this.onlySmiles && !tool.touches;
    const held = TOOL_STATES.has(state) && !hidden;
    instrument.update(dt, tool, this.services.camera(), this.works, held);
    this.blockTeeth?.update(this.services.camera());
    this.refreshStats();
    this.styles.setVisible(mouth !== null && graphicsToggleAllowed() && MIRROR_STATES.has(state) && noMenu);
    this.lesson?.setVisible(state === "playing" && noMenu);
    const quiet = mouth === null || state === "title" || state === "map";
    sfx.loop("amb", quiet ? null : "amb_clinic", { vol: 0.28 });
    if (!mouth) return;
    if (state === "title" && this.title.update(dt, mouth, this.services.camera())) {
      sfx.fx("fx_suction", { vol: 0.15, pitch: 1.4 });
    }
    this.moveHead(mouth, state === "title");
    mouth.watch(instrument.pos);
    mouth.update(dt, this.works || tool.touches);
  }

  afterDraw(): void {
    const { clock } = this.services.host;
    this.instrument.shrink(MIRRORED_TOOL);
    if (this.mouth && this.smiles) this.mirror.showSmile(this.mouth);
    const held = MIRROR_STATES.has(clock.state) || (this.smiles && clock.state === "complete");
    this.mirror.draw(this.mouth !== null && held, this.services.camera());
    this.instrument.shrink(1);
    this.lesson?.update();
  }

  clicked(): boolean {
    const pressed = this.pointer.takePress();
    if (pressed) this.pointer.letGo();
    return pressed && this.spokenT >= LINE_SECONDS;
  }

  openMouth(share: number): void {
    this.mouth?.setOpen(share);
  }

  dispose(): void {
    const { host, renderer } = this.services;
    const { sfx } = host;
    renderer.domElement.removeEventListener("webglcontextrestored", this.restore);
    sfx.loop("tool", null);
    sfx.loop("amb", null);
    for (const part of [
      this.pointer,
      this.instrument,
      this.bar,
      this.mirror,
      this.styles,
      this.title,
      this.hints,
    ])
      part.dispose();
    this.lesson?.dispose();
    this.mouth?.dispose();
    this.blockTeeth?.dispose();
  }

  private readonly restore = () => this.mouth?.restore();

  /** A treatment ends at the level's goal, a lesson when the player has heard every tooth's name. */
  private get isDone(): boolean {
    const { level } = this.services.host;
    if (level.has("dentalEdu")) return this.lesson?.heard.all ?? false;
    return level.has("cleaning") && this.tool.percent >= this.tool.goal;
  }

  /** A rule of the level may let somebody speak. The level ends when nobody speaks any more. */
  private sayGoodbye(): void {
    const { effects, instrument } = this;
    const { play } = this.services;
    effects.rest();
    if (play.dialogOpen) return;
    // The lips have closed to a smile since the last stroke, and would hide the tool behind them.
    this.aim.update(this.tool, this.services.camera());
    instrument.follow(this.tool);
    this.refreshStats();
    play.completeLevel(instrument.pos);
  }

  /** Tells whether the patient is done, and looks at his teeth in the mirror. */
  private get smiles(): boolean {
    return this.won && !this.lesson;
  }

  private get active(): boolean {
    return this.services.host.clock.state === "playing" && !this.services.play.dialogOpen;
  }

  private get onlySmiles(): boolean {
    return this.mouth !== null && this.mouth.open < SMILE_ENDS;
  }

  /** Whoever touches what shows between smiling lips means the lips. */
  private get touchesInside(): boolean {
    const touched = this.tool.surfaceHit?.entry.mesh;
    return touched !== undefined && !this.mouth?.isSkin(touched);
  }

  private get ownStyle(): GraphicsStyle {
    const { level } = this.services.host;
    if (level.comp("mouth3d")?.style === "cartoon") return "cartoon";
    return level.comp("postfx")?.pixel ? "pixel" : "real";
  }

  private hintsOf(pad: boolean): readonly Hint[] {
    if (this.mouth) return pad ? MOUTH_PAD_HINTS : MOUTH_HINTS;
    return pad ? TOOTH_PAD_HINTS : TOOTH_HINTS;
  }

  private select(index: number): void {
    if (index === this.tool.current || !this.tool.tools[index]) return;
    this.tool.current = index;
    this.bar.render(this.tool.tools, index);
  }

  private buildMouth(): void {
    const { host, renderer, scene } = this.services;
    const { level } = host;
    this.lesson?.dispose();
    this.mouth?.dispose();
    this.lesson = null;
    this.mouth = null;
    this.mirror.close();
    const options = level.comp("mouth3d");
    if (!options) return;
    const cleaning = level.comp("cleaning");
    const sky = level.comp("environment")?.skyColor ?? "#8a4f35";
    this.mouth = new Mouth(options, {
      drawn: { renderer, scene, sky, toon: toonGradient() },
      coarsePointer: window.matchMedia("(pointer: coarse)").matches,
      viewpoints: mouthViewpoints(level.comp("cameraFollow"), this.start),
      spots: readSpots(level.def.mouthSpots ?? [], level.def.id),
      hasMirror: cleaning !== null && readTools(cleaning).some(({ mode }) => mode === "mirror"),
      widest: options.startOpen ? 1 : widestOpening(level.def),
    });
    level.levelRoot.add(this.mouth.group);
    if (!level.has("dentalEdu")) return;
    const { camera } = this.services;
    this.lesson = new DentalEduOverlay(renderer.domElement, this.mouth, camera, () =>
      host.sfx.play("ui_move"),
    );
  }

  /** Puts the head where the window shows it best, and what is in the mouth with it. */
  private moveHead(mouth: Mouth, title: boolean): void {
    const { headMove, instrument, mirror } = this;
    const { position } = mouth.group;
    const { clientHeight, clientWidth } = this.services.renderer.domElement;
    headMove.copy(position);
    if (title) position.set(0, 0, 0);
    else placeHead(mouth, clientWidth, clientHeight, this.lesson !== null, this.bar.aside);
    headMove.subVectors(position, headMove);
    if (headMove.lengthSq() === 0) return;
    instrument.pos.add(headMove);
    mirror.moveBy(headMove);
  }

  private placeMirror(at: Vector3): void {
    if (!this.mouth) return;
    this.mirror.put(this.mouth, at);
    this.services.host.sfx.play("ui_move", { pitch: 1.4 });
  }

  private refreshStats(): void {
    const { level } = this.services.host;
    const water = this.tool.tools.some(({ mode }) => mode === "suction") ? this.mouth?.water : undefined;
    const stats: HudStat[] = [];
    if (level.has("cleaning") && !level.has("dentalEdu")) stats.push(cleanRow(this.tool));
    if (water) stats.push(waterRow(water));
    if (stats.length === this.stats.length && stats.every((stat, i) => isSame(stat, this.stats[i]))) return;
    this.stats = stats;
  }
}

export const extension: ExtensionDefinition = {
  type: "pointer",
  upright: true,
  prepare: (components) => applyGraphicsStyle(components, storedGraphicsStyle()),
  build: (host) => new DentalExtension(host),
};
