// The mode's whole picture, drawn again in every frame from the state.
import { lastingPen } from "../../../assets/lasting-canvas";
import type { CanvasLayer } from "../../../kit/canvas-layer";
import type { BattlePlayback } from "../playback";
import type { DominoSiegeBattle } from "../rules/battle";
import type { SiegeMode } from "../rules/levels";
import type { SiegeState } from "../siege-state";
import { drawBanner, drawEffects, drawStrips } from "./battle-overlay";
import { drawBoard, drawChests, drawWalkers } from "./board";
import { Brush } from "./brush";
import { drawCamp } from "./camp";
import { drawCastle, drawCliffs } from "./castle";
import { drawCover } from "./cover";
import { Ghosts } from "./ghosts";
import type { SiegeLayout } from "./layout";
import { Lettering } from "./lettering";
import { drawMap } from "./map";
import { drawDraggedSlab, drawPanel } from "./panel";
import { SIEGE_PICTURES } from "./pictures";
import type { Scene } from "./scene";
import { paintSurroundings } from "./surroundings";

const SHAKE = 10;

const calm = matchMedia("(prefers-reduced-motion: reduce)");

export class SiegeView {
  private readonly scene: Scene;
  private readonly ghosts = new Ghosts();
  /** The land around the battle. It is painted again only when the window, the kind of battle or the pictures change. */
  private readonly around = new Brush(lastingPen());
  private aroundMode: SiegeMode | null = null;

  constructor(
    private readonly layer: CanvasLayer,
    private readonly layout: SiegeLayout,
    state: SiegeState,
    playback: BattlePlayback,
  ) {
    const stage = document.createElement("canvas").getContext("2d")!;
    this.scene = {
      state,
      playback,
      layout,
      stage: new Brush(stage),
      screen: new Brush(layer.context),
      letters: new Lettering(layer.context, layout),
    };
    for (const key of SIEGE_PICTURES.keys) {
      void SIEGE_PICTURES.load(key).then(() => {
        this.aroundMode = null;
      });
    }
  }

  /** Must be called when the window has changed, and between map and battle. */
  fit(inPlay: boolean, upright: boolean): void {
    const { layout } = this;
    const scale = layout.s;
    layout.fit(this.layer, inPlay, upright);
    const { canvas } = this.scene.stage.context;
    canvas.width = Math.ceil(layout.view.w) + 2;
    canvas.height = Math.ceil(layout.view.h) + 2;
    if (layout.s !== scale) this.scene.letters.forget();
    this.aroundMode = null;
  }

  private paintAround(mode: SiegeMode): void {
    this.aroundMode = mode;
    const { context } = this.around;
    const { fieldRight, view } = this.layout;
    const { width, height } = this.scene.stage.context.canvas;
    Object.assign(context.canvas, { width, height });
    context.translate(-Math.floor(view.x), -Math.floor(view.y));
    paintSurroundings(this.around, mode, view, fieldRight);
  }

  draw(): void {
    const { layout, scene } = this;
    const { playback, state } = scene;
    const { shakeT } = playback.effects;
    const tremble = shakeT > 0 && !calm.matches ? (Math.random() - 0.5) * shakeT * SHAKE : 0;
    layout.shake = Math.round(tremble * layout.s);
    this.clear();
    if (state.phase === "cover") drawCover(scene);
    else if (state.board) this.drawBattle(state.board);
    else drawMap(scene);
    if (!state.board) this.enlarge();
    scene.letters.show();
  }

  private drawBattle(battle: DominoSiegeBattle): void {
    const { scene } = this;
    if (battle.spec.mode === "cerco") drawCastle(scene, battle);
    else drawCliffs(scene, battle);
    drawBoard(scene, battle);
    if (battle.spec.mode === "cerco") drawCamp(scene.stage, !scene.layout.landscape);
    drawStrips(scene, battle);
    this.enlarge();
    drawChests(scene, battle);
    drawWalkers(scene);
    // Glowing cells lie over the figures, which reach into them.
    this.ghosts.draw(scene, battle);
    drawPanel(scene, battle);
    scene.letters.show();
    this.useLogicalPixels();
    drawDraggedSlab(scene, battle);
    drawEffects(scene);
    scene.letters.show();
    this.useLogicalPixels();
    drawBanner(scene, battle);
  }

  private clear(): void {
    const { view } = this.layout;
    const { context } = this.scene.stage;
    const { canvas } = context;
    context.setTransform(1, 0, 0, 1, 0, 0);
    context.clearRect(0, 0, canvas.width, canvas.height);
    context.translate(-Math.floor(view.x), -Math.floor(view.y));
    context.imageSmoothingEnabled = false;
  }

  /** Draws the stage enlarged into the window, over the land around a battle. Afterwards the context counts in
   * logical pixels. */
  private enlarge(): void {
    const { view } = this.layout;
    const { context } = this.layer;
    this.useLogicalPixels();
    context.imageSmoothingEnabled = false;
    const x = Math.floor(view.x);
    const y = Math.floor(view.y);
    const { board } = this.scene.state;
    if (board) {
      if (this.aroundMode !== board.spec.mode) this.paintAround(board.spec.mode);
      context.drawImage(this.around.context.canvas, x, y);
    }
    context.drawImage(this.scene.stage.context.canvas, x, y);
  }

  private useLogicalPixels(): void {
    const { left, oy, s } = this.layout;
    this.layer.context.setTransform(s, 0, 0, s, left, oy);
  }
}
