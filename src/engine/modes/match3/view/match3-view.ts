// The match-3 picture. It fits the board into the window, and draws each frame from back to front.
import type { CanvasLayer } from "../../../kit/canvas-layer";
import type { Match3Tile } from "../rules/board-state";
import { CHEESE_POINTS } from "../rules/refill";
import type { Match3Event, Match3Round } from "../rules/round";
import { animalColor } from "./animals";
import { showClear } from "./clear-effects";
import { DYING_TIME, Effects } from "./effects";
import { EffectsDrawing } from "./effects-drawing";
import { GROUND_EDGE, paintGround } from "./ground";
import { Scenery } from "./scenery";
import { roundedSquare } from "./shapes";
import { landOf, type Match3Theme, themeOf } from "./themes";
import { TileArt } from "./tile-art";

const SMALLEST_CELL = 24;
const LARGEST_CELL = 92;
const OUTLINE_EDGE = "#1d1430";
const CONFETTI = ["#ffd84a", "#ff7eb6", "#7fd6ff", "#9cff8a"];

export class Match3View {
  readonly effects = new Effects();
  private readonly effectsDrawing = new EffectsDrawing(this.effects);
  private readonly scenery: Scenery;
  private readonly theme: Match3Theme;
  private readonly art: TileArt;
  private readonly calm = window.matchMedia("(prefers-reduced-motion: reduce)");

  private round: Match3Round | null = null;
  /** A picture of the board without its tiles, or null when it must be painted again. */
  private ground: HTMLCanvasElement | null = null;
  private cell = 60;
  private left = 0;
  private top = 0;
  /** Seconds for animations. */
  private time = 0;
  /** How glad the animals beside the board are, from 0 to 1. */
  private joy = 0;

  constructor(
    private readonly layer: CanvasLayer,
    private readonly animals: readonly string[],
    land: string,
    /** The bar that stands over the board. */
    private readonly hud: HTMLElement,
  ) {
    this.scenery = new Scenery(landOf(land));
    this.theme = themeOf(landOf(land));
    this.art = new TileArt(animals);
  }

  /** Shows a new level, or the title if `round` is null. */
  show(round: Match3Round | null): void {
    this.round = round;
    this.effects.clear();
    this.ground = null;
    this.place();
  }

  /** Puts the board between the bar and the ad banner. */
  place(): void {
    if (!this.round) return;
    const { width, height, bottom } = this.layer;
    const { cols, rows } = this.round.board;
    const top = (this.layer.edgesOf(this.hud).bottom || 90) + 10;
    const usable = bottom > 0 ? height - bottom - 8 : height;
    // On a television the board is seen from farther away.
    const largest = Math.max(LARGEST_CELL, height / 12);
    const fitting = Math.min((width - 24) / cols, (usable - top - 24) / rows, largest);
    const cell = Math.max(SMALLEST_CELL, Math.floor(fitting));
    if (cell !== this.cell) this.ground = null;
    this.cell = cell;
    this.left = Math.round((width - cell * cols) / 2);
    this.top = Math.round(top + (usable - top - 12 - cell * rows) / 2);
    this.layer.hud.style.setProperty("--beside", String(this.left - GROUND_EDGE * cell));
    this.art.fit(cell, this.layer.ratio);
    this.effectsDrawing.fit(cell);
  }

  /** Gives the cell under a point of the window, or -1. */
  cellAt(x: number, y: number): number {
    if (!this.round) return -1;
    const { board } = this.round;
    const r = Math.floor((y - this.top) / this.cell);
    const c = Math.floor((x - this.left) / this.cell);
    return board.playable(board.at(r, c)) ? board.idx(r, c) : -1;
  }

  /** Gives the middle of a cell in the window. */
  placeOf(r: number, c: number): { x: number; y: number } {
    return { x: this.left + (c + 0.5) * this.cell, y: this.top + (r + 0.5) * this.cell };
  }

  /** How many window pixels a finger must move to swap two tiles. */
  get dragReach(): number {
    return 0.35 * this.cell;
  }

  update(dt: number): void {
    this.time += dt;
    this.joy = Math.max(0, this.joy - dt);
    this.effects.update(dt);
    if (this.layer.fit()) {
      this.scenery.fit(this.layer.width, this.layer.height, this.layer.ratio);
      this.ground = null;
      this.place();
    }
    this.draw();
  }

  /** Shows what has just happened on the board. */
  tell(event: Match3Event): void {
    const { effects, round } = this;
    if (!round) return;
    const { board, motion } = round;
    switch (event.type) {
      case "cleared":
        this.joy = 1;
        showClear(effects, round, event.result, (tile) => this.colorOf(tile));
        if (event.result.hits.some(({ what }) => what === "mud")) this.ground = null;
        break;
      case "cheese":
        for (const { tile, r, c } of event.delivered) {
          motion.take(tile);
          effects.fade(tile, c, r);
          effects.burst(c, r, "#ffd84a", 18, true);
          effects.float(c, r, `+${CHEESE_POINTS}`, "#fff3a0");
        }
        break;
      case "goals":
      case "lost":
        // The banner that follows would cover a word of praise.
        effects.hush();
        break;
      case "stripe":
        this.sparkle(event.cell, 1.5, 10);
        break;
      case "won":
        for (let i = 0; i < 40; i++) {
          const color = CONFETTI[i % CONFETTI.length];
          effects.burst(board.cols * Math.random() - 0.5, board.rows * Math.random() - 0.5, color, 2, true);
        }
        break;
    }
  }

  /** Shows that a tile has become a special. */
  sparkle(cell: number, scale: number, count: number): void {
    if (!this.round) return;
    const { board, motion } = this.round;
    const [r, c] = board.rc(cell);
    const { x, y } = motion.grow(board.cells[cell].tile!, r, c, scale);
    // The tile may still be above the board, where sparks wouldn't show.
    this.effects.burst(x, Math.max(0, y), "#ffffff", count, true);
  }

  /** Writes a word over the middle of the board. */
  shout(text: string, color: string): void {
    if (!this.round) return;
    const { cols, rows } = this.round.board;
    this.effects.float((cols - 1) / 2, (rows - 1) / 2, text, color, true);
  }

  private colorOf({ kind }: Match3Tile): string {
    return animalColor(this.animals[kind]);
  }

  private draw(): void {
    const { context, ratio } = this.layer;
    const { round, effects, cell } = this;
    const drift = this.calm.matches ? 0 : this.time;
    context.setTransform(ratio, 0, 0, ratio, 0, 0);
    this.scenery.draw(context, drift);
    if (!round) {
      this.scenery.drawFloating(context, drift, this.animals);
      return;
    }
    const joy = this.calm.matches ? 0 : this.joy;
    this.scenery.drawWatchers(context, drift, joy, this.left, this.animals);
    const shake = this.calm.matches ? 0 : 10 * effects.shakeT;
    context.translate(this.left + (Math.random() - 0.5) * shake, this.top + (Math.random() - 0.5) * shake);
    const { cols, rows } = round.board;
    this.ground ??= paintGround(round.board, cell, ratio, this.theme);
    const edge = GROUND_EDGE * cell;
    context.drawImage(this.ground, -edge, -edge, cols * cell + 2 * edge, rows * cell + 2 * edge);
    this.drawTiles(round);
    this.drawDying();
    this.drawCrates(round);
    this.drawOutlines(round);
    this.effectsDrawing.draw(context, cols, rows);
  }

  /** Draws all tiles. Those that fall in from above only show below the board's upper edge. */
  private drawTiles(round: Match3Round): void {
    const { context } = this.layer;
    const { art, cell, time } = this;
    const { board, motion, phase, hint, sel, badPair } = round;
    const { cells, cols, rows } = board;
    const edge = 0.1 * cell;
    const lean = phase === "bad" ? 0.45 * Math.sin(Math.min(1, round.phaseT / 0.26) * Math.PI) : 0;
    context.save();
    context.beginPath();
    context.rect(-edge, -edge, cols * cell + 2 * edge, rows * cell + 2 * edge);
    context.clip();
    for (let i = 0; i < cells.length; i++) {
      const { tile, ice, mud } = cells[i];
      const place = tile && motion.of(tile);
      const c = i % cols;
      const r = (i - c) / cols;
      if (tile && place) {
        const hinted = phase === "idle" && hint !== null && (i === hint[0] || i === hint[1]);
        const leaning = lean > 0 && badPair !== null && (i === badPair[0] || i === badPair[1]);
        const plain = place.scale === 1 && place.squash === 0 && !hinted && !leaning && i !== sel;
        if (!plain || !art.drawPlain(context, tile, place)) {
          let { x, y, scale } = place;
          if (leaning) {
            const other = i === badPair[0] ? badPair[1] : badPair[0];
            x += lean * ((other % cols) - c);
            y += lean * (Math.floor(other / cols) - r);
          }
          if (hinted) scale *= 1 + 0.06 * Math.sin(10 * time);
          if (i === sel) scale *= 1.1 + 0.03 * Math.sin(8 * time);
          const turn = hinted ? 0.1 * Math.sin(14 * time) : 0;
          art.draw(context, tile, (x + 0.5) * cell, (y + 0.5) * cell, scale, place.squash, turn, time);
        }
      }
      if (mud > 0) art.drawMud(context, c * cell, r * cell, mud);
      if (ice > 0) art.drawIce(context, c * cell, r * cell, ice);
    }
    context.restore();
  }

  private drawDying(): void {
    const { context } = this.layer;
    const { art, cell, time } = this;
    for (const { tile, x, y, t } of this.effects.dying) {
      const gone = t / DYING_TIME;
      context.globalAlpha = 1 - gone;
      art.draw(context, tile, (x + 0.5) * cell, (y + 0.5) * cell, 1 + 0.5 * gone, 0, 0, time);
    }
    context.globalAlpha = 1;
  }

  private drawCrates({ board: { cells, cols } }: Match3Round): void {
    for (let i = 0; i < cells.length; i++) {
      const { crate } = cells[i];
      if (crate === 0) continue;
      const c = i % cols;
      this.art.drawCrate(this.layer.context, c * this.cell, ((i - c) / cols) * this.cell, crate);
    }
  }

  private drawOutlines({ sel, cursor, board }: Match3Round): void {
    if (sel === cursor) return;
    this.drawOutline(sel, board.cols, "#ffffff");
    this.drawOutline(cursor, board.cols, "#ffd84a");
  }

  private drawOutline(i: number, cols: number, color: string): void {
    if (i < 0) return;
    const { context } = this.layer;
    const { cell } = this;
    const c = i % cols;
    roundedSquare(context, c * cell + 3, ((i - c) / cols) * cell + 3, cell - 6, 0.2 * cell);
    // A dark edge lets the outline also show on pale cells.
    context.strokeStyle = OUTLINE_EDGE;
    context.lineWidth = 7;
    context.stroke();
    context.strokeStyle = color;
    context.lineWidth = 3;
    context.stroke();
  }
}
