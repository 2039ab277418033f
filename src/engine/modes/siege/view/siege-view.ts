// The mode's whole picture, drawn anew in every frame from the state.
import type { CanvasLayer } from "../../../kit/canvas-layer";
import type { BattlePlayback } from "../playback";
import type { DominoSiegeBattle } from "../rules/battle";
import type { SiegeState } from "../siege-state";
import { drawBanner, drawEffects, drawStrips } from "./battle-overlay";
import { drawBoard, drawWalkers } from "./board";
import { Brush } from "./brush";
import { drawCastle, drawCliffs } from "./castle";
import { drawCover } from "./cover";
import { Ghosts } from "./ghosts";
import { SIEGE_CAMP_Y, type SiegeLayout } from "./layout";
import { Lettering } from "./lettering";
import { drawMap } from "./map";
import { drawDraggedSlab, drawPanel } from "./panel";
import { SIEGE_PICTURES } from "./pictures";
import type { Scene } from "./scene";

const WALL_GROUND = "#2b1a14";
const WALL_STONE = "#3f271d";
const WALL_LIGHT_STONE = "#472d21";
const WALL_TILE = 16;
const SHAKE = 10;

const calm = matchMedia("(prefers-reduced-motion: reduce)");

export class SiegeView {
  private readonly scene: Scene;
  private readonly ghosts = new Ghosts();
  /** The wall around the scene, drawn when the window changes. */
  private readonly wall = document.createElement("canvas");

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
    for (const key of SIEGE_PICTURES.keys) void SIEGE_PICTURES.load(key);
  }

  /** After a change of the window, or between map and battle. */
  fit(inPlay: boolean): void {
    const { layout } = this;
    const scale = layout.s;
    layout.fit(this.layer, inPlay);
    const { canvas } = this.scene.stage.context;
    canvas.width = Math.ceil(layout.view.w) + 2;
    canvas.height = Math.ceil(layout.view.h) + 2;
    if (layout.s !== scale) this.scene.letters.forget();
    this.drawWall();
  }

  private drawWall(): void {
    const { layout, wall } = this;
    wall.width = layout.width;
    wall.height = layout.height;
    const brush = new Brush(wall.getContext("2d")!);
    const tile = WALL_TILE * Math.max(2, Math.floor(layout.s));
    brush.rect(WALL_GROUND, 0, 0, wall.width, wall.height);
    for (let row = 0; row * tile < wall.height; row++) {
      for (let column = -1; column * tile < wall.width; column++) {
        const colour = (column + row + 3) % 3 ? WALL_STONE : WALL_LIGHT_STONE;
        const x = column * tile + (row % 2 ? tile / 2 : 0);
        brush.rect(colour, x + 1, row * tile + 1, tile - 2, tile - 2);
      }
    }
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
    this.ghosts.draw(scene, battle);
    if (battle.spec.mode === "cerco") scene.stage.picture("camp", 0, SIEGE_CAMP_Y);
    drawWalkers(scene);
    drawStrips(scene, battle);
    this.enlarge();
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

  /** Lays the stage over the wall, and goes on in logical pixels. */
  private enlarge(): void {
    const { view } = this.layout;
    const { context } = this.layer;
    context.setTransform(1, 0, 0, 1, 0, 0);
    context.imageSmoothingEnabled = false;
    // Map and cover fill the window.
    if (this.scene.state.board) context.drawImage(this.wall, 0, 0);
    this.useLogicalPixels();
    context.drawImage(this.scene.stage.context.canvas, Math.floor(view.x), Math.floor(view.y));
  }

  private useLogicalPixels(): void {
    const { left, oy, s } = this.layout;
    this.layer.context.setTransform(s, 0, 0, s, left, oy);
  }
}
