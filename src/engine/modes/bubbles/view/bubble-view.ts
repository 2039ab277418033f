// Draws the field, the map or the cover, and fits it into the window.
import type { CanvasLayer } from "../../../kit/canvas-layer";
import { FIELD_HEIGHT, FIELD_WIDTH, type Point } from "../rules/field";
import { worldOf } from "../rules/levels";
import type { BubbleState } from "../rules/state";
import { Brush } from "./brush";
import { Cover } from "./cover";
import { BubbleEffects } from "./effects";
import { FieldDrawing } from "./field-drawing";
import { BUBBLE_MAP_STEP, LevelMap } from "./level-map";
import { drawCompany, floorEnd } from "./map-company";
import { drawMap } from "./map-drawing";
import { BUBBLE_PICTURES } from "./pictures";
import { BUBBLE_FRAME_BORDER, LINTEL, Scenery } from "./scenery";
import { drawFront, drawRoomThings, drawWallThings, LEAST_ROOM, type Wall } from "./wall-things";

/** The width of the field with its frame and a small margin, in field units. */
const FRAMED_WIDTH = 186;
const MAP_VIEW = { width: 170, height: 200 } as const;
/** The gaps above and below the field, in window pixels. */
const GAP = { top: 6, bottom: 10 } as const;
const NO_HUD = 60;
/** The opacity of the things on the walls during play. */
const BEHIND_PLAY = 0.55;
/** The smallest size of a text, in window pixels. It is readable on every phone. */
const LEAST_TEXT = 12;

export class BubbleView {
  readonly effects = new BubbleEffects();
  readonly map: LevelMap;
  /** How many canvas pixels a unit of the field or the map takes. */
  private s = 2;
  /** The place of the field's upper left corner on the canvas. */
  private ox = 0;
  private oy = 0;
  /** The lower edge of the panel if it stands over the field, on the canvas. */
  private panelFoot = 0;
  private stale = true;
  private time = 0;

  private readonly wall: Wall = {
    left: 0,
    right: 0,
    top: 0,
    foot: 0,
    roomLeft: 0,
    roomRight: 0,
    shift: 0,
    world: 0,
  };
  private readonly brush: Brush;
  private readonly scenery = new Scenery();
  private readonly cover = new Cover();
  private readonly field: FieldDrawing;

  constructor(
    private readonly layer: CanvasLayer,
    private readonly state: BubbleState,
    /** The panel with shots and goals. It stands over the field or beside it. */
    private readonly panel: HTMLElement,
  ) {
    this.brush = new Brush(layer.context);
    this.map = new LevelMap(state);
    this.field = new FieldDrawing(this.brush, state, this.scenery, this.effects);
    const pictures = BUBBLE_PICTURES.keys.map((key) => BUBBLE_PICTURES.load(key));
    void Promise.all(pictures).then(() => this.scenery.renew());
  }

  /** Must be called when another picture shows or the panel has another size. */
  renew(): void {
    this.stale = true;
  }

  /** Gives the place on the field under a point of the window. */
  toField(x: number, y: number): Point {
    const { ratio } = this.layer;
    return { x: (x * ratio - this.ox) / this.s, y: (y * ratio - this.oy) / this.s };
  }

  toMap(x: number, y: number): Point {
    return { x: this.toMapLength(x), y: this.toMapLength(y) };
  }

  toMapLength(length: number): number {
    return (length * this.layer.ratio) / this.s;
  }

  update(dt: number): void {
    const { phase } = this.state;
    this.time += dt;
    this.effects.update(dt);
    if (phase === "map") this.map.update(dt);
    else if (phase === "cover" && !this.effects.calm) this.cover.update(dt);
  }

  /** Draws a frame. With `aims`, it shows where the shot would fly. */
  draw(aims: boolean): void {
    if (this.layer.fit() || this.stale) this.layout();
    const { state, time, s } = this;
    const { context } = this.brush;
    context.imageSmoothingEnabled = false;
    // With this, the browser can drop the last frame if it hasn't painted it yet.
    context.clearRect(0, 0, context.canvas.width, context.canvas.height);
    const zoom = Math.max(2, Math.floor(s / 2));
    if (state.phase === "cover") {
      this.scenery.drawCover(context, zoom);
      this.cover.draw(this.brush, 2 * zoom);
    } else if (state.phase === "map") {
      const { height, mapY, width } = this.map;
      const scrolled = Math.round(mapY * BUBBLE_MAP_STEP * s);
      this.scenery.drawWall(context, worldOf(state.level), zoom, scrolled);
      context.setTransform(s, 0, 0, s, 0, 0);
      this.drawWallThings(width / 2 - FIELD_WIDTH / 2, 0, scrolled / s, worldOf(state.level));
      const end = floorEnd(this.map);
      // Far up the map, this end is thousands of screens below the window.
      this.scenery.drawLane(context, width / 2, Math.min(end, height), scrolled / s);
      if (end < height)
        drawFront(this.brush, worldOf(state.level), width / 2, end, this.effects.calm ? 0 : time);
      drawCompany(this.brush, state, this.map, this.effects.calm ? 0 : time);
      drawMap(this.brush, state, this.map, time);
      this.effects.drawFloats(this.brush);
    } else {
      this.scenery.drawWall(context, state.board?.spec.world ?? 0, zoom);
      context.imageSmoothingEnabled = !Number.isInteger(s);
      const shake = (Math.random() - 0.5) * this.effects.shakeT * 14;
      context.setTransform(s, 0, 0, s, this.ox + 0.3 * shake * s, this.oy + 0.2 * shake * s);
      this.drawWallThings(this.ox / s, this.oy / s, 0, state.board?.spec.world ?? 0);
      this.field.draw(time, aims);
    }
    context.setTransform(1, 0, 0, 1, 0, 0);
  }

  /** Draws what hangs on the walls. `x`, `y` is the corner of the room between them, counted from the window's
   * corner. */
  private drawWallThings(x: number, y: number, shift: number, world: number): void {
    const { brush, effects, s, time, wall } = this;
    const { width, height } = brush.context.canvas;
    // The map is drawn from the window's corner, but the field from its own.
    const atField = this.state.phase !== "map";
    wall.left = atField ? -x : 0;
    wall.top = atField ? -y : 0;
    wall.right = wall.left + width / s;
    wall.foot = wall.top + height / s;
    wall.roomLeft = (atField ? 0 : x) - BUBBLE_FRAME_BORDER;
    wall.roomRight = wall.roomLeft + FIELD_WIDTH + 2 * BUBBLE_FRAME_BORDER;
    wall.shift = shift;
    wall.world = world;
    this.lightWall(wall.left, wall.roomLeft);
    this.lightWall(wall.roomRight, wall.right);
    // The player should look at the bubbles, so the walls are fainter.
    brush.context.globalAlpha = atField ? BEHIND_PLAY : 1;
    const moving = effects.calm ? 0 : time;
    if (atField) {
      const above = (this.oy - this.panelFoot) / s - BUBBLE_FRAME_BORDER;
      drawRoomThings(brush, wall, above, wall.foot - FIELD_HEIGHT - LINTEL, moving);
    } else drawWallThings(brush, wall, moving);
    brush.context.globalAlpha = 1;
  }

  /** Lights the middle of the wall between these edges. The room between the walls hides the light's inner part. */
  private lightWall(left: number, right: number): void {
    const room = right - left;
    if (room < LEAST_ROOM) return;
    const { foot, top } = this.wall;
    const high = foot - top;
    this.scenery.drawLight(this.brush.context, left - 0.3 * room, top + 0.05 * high, 1.6 * room, 0.9 * high);
  }

  private layout(): void {
    this.stale = false;
    this.place();
    this.brush.leastText = (LEAST_TEXT * this.layer.ratio) / this.s;
  }

  private place(): void {
    const { layer, state } = this;
    const { width, height } = layer.context.canvas;
    if (state.phase === "map" || state.phase === "cover") {
      this.s = Math.max(
        2,
        Math.min(Math.floor(width / MAP_VIEW.width), Math.floor(height / MAP_VIEW.height)),
      );
      this.map.width = width / this.s;
      this.map.height = height / this.s;
      return;
    }
    const panel = this.hudEdges;
    const floor = height - layer.bottom * layer.ratio;
    const widest = this.fieldScale(floor);
    // If the panel fits beside the field, the field gets the whole height.
    const beside = panel.right * layer.ratio <= (width - FRAMED_WIDTH * widest) / 2;
    const top = beside ? 0 : panel.bottom * layer.ratio;
    const room = beside ? floor : floor - top - GAP.bottom * layer.ratio;
    this.panelFoot = top;
    this.s = beside ? widest : this.fieldScale(room);
    this.ox = Math.round((width - FIELD_WIDTH * this.s) / 2);
    this.oy = Math.round(top + Math.max(0, (room - FIELD_HEIGHT * this.s) / 2));
    const free = (this.ox - BUBBLE_FRAME_BORDER * this.s) / layer.ratio;
    layer.hud.style.setProperty("--beside", String(free));
  }

  /** Gives the largest whole scale, which keeps the pixels square. Between 1 and 2 it can also be 1.5. */
  private fieldScale(room: number): number {
    const { width } = this.layer.context.canvas;
    const most = Math.min(width / FRAMED_WIDTH, room / FIELD_HEIGHT);
    return Math.max(1, most < 2 ? Math.floor(2 * most) / 2 : Math.floor(most));
  }

  /** The right and the lower edge of the panel, in window pixels. */
  private get hudEdges(): { readonly right: number; readonly bottom: number } {
    const { right, bottom } = this.layer.edgesOf(this.panel);
    return { right, bottom: bottom > 20 ? bottom + GAP.top : NO_HUD };
  }
}
