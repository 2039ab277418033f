// Draws tiles. Everything that looks the same in all frames is prepared once, in the size of the cells.
import { CHEESE, type Match3Special, type Match3Tile, SPECIAL } from "../rules/board-state";
import type { TilePlace } from "../rules/tile-motion";
import { ANIMAL_PICTURES, animalColor } from "./animals";
import { drawCheese, drawCrate, drawIce, drawMudFront } from "./blockers";
import { disc, prepare, star } from "./shapes";

type Context = CanvasRenderingContext2D;

/** A tile takes this share of its cell. */
const TILE_SHARE = 0.86;

const RAINBOW_COLORS = ["#ff5a5a", "#ffb13b", "#ffe94a", "#5ad15a", "#4ab3ff", "#9a6bff", "#ff5a5a"];
const BANDS = [-0.24, 0, 0.24];
/** How many times larger than its tile a prepared picture is. Outlines and rings need the room. */
const ROOM = 1.1;

export class TileArt {
  private cell = 0;
  private size = 0;
  /** The side of a prepared tile. It is a whole number of canvas pixels. */
  private side = 0;
  private ratio = 1;
  private readonly dashes = [0, 0];
  /** The prepared tiles, by special and then by kind. */
  private readonly animals: (HTMLCanvasElement | undefined)[][] = [[], [], []];
  private readonly ice: (HTMLCanvasElement | undefined)[] = [];
  private readonly mud: (HTMLCanvasElement | undefined)[] = [];
  private readonly crates: (HTMLCanvasElement | undefined)[] = [];
  private cheese: HTMLCanvasElement | null = null;
  private wheel: HTMLCanvasElement | null = null;

  constructor(private readonly names: readonly string[]) {
    for (const name of names) ANIMAL_PICTURES.image(name);
  }

  /** Prepares the pictures for cells of this size. `ratio` is the number of canvas pixels to a window pixel. */
  fit(cell: number, ratio: number): void {
    if (cell === this.cell && ratio === this.ratio) return;
    this.cell = cell;
    this.ratio = ratio;
    this.size = TILE_SHARE * cell;
    this.side = Math.ceil(ROOM * this.size * ratio) / ratio;
    this.dashes[0] = 0.1 * this.size;
    this.dashes[1] = 0.07 * this.size;
    for (const prepared of [...this.animals, this.ice, this.mud, this.crates]) prepared.length = 0;
    this.cheese = null;
    this.wheel = null;
  }

  /** Draws a tile that is neither turned nor stretched, by its prepared picture. Gives false if it has none. */
  drawPlain(context: Context, { kind, sp }: Match3Tile, place: TilePlace): boolean {
    const picture = kind === CHEESE ? this.cheesePicture() : this.animals[sp]?.[kind];
    if (!picture) return false;
    const { cell, side, ratio } = this;
    // A picture is sharp only on whole canvas pixels.
    const x = Math.round(((place.x + 0.5) * cell - side / 2) * ratio) / ratio;
    const y = Math.round(((place.y + 0.5) * cell - side / 2) * ratio) / ratio;
    context.drawImage(picture, x, y, side, side);
    return true;
  }

  /** Draws a tile around (x, y). With a `scale` of 1 it has its usual size. */
  draw(
    context: Context,
    tile: Match3Tile,
    x: number,
    y: number,
    scale: number,
    squash: number,
    turn: number,
    time: number,
  ): void {
    const { kind, sp } = tile;
    context.save();
    context.translate(x, y + 0.3 * squash * this.size * scale);
    context.rotate(turn);
    context.scale(scale * (1 + squash), scale * (1 - squash));
    if (kind === CHEESE) this.stamp(context, this.cheesePicture());
    else if (sp === SPECIAL.rainbow) {
      context.rotate(1.5 * time);
      this.stamp(context, this.wheelPicture());
    } else if (sp === SPECIAL.bomb) this.drawBomb(context, kind, time);
    else this.drawAnimal(context, kind, sp);
    context.restore();
  }

  drawIce(context: Context, x: number, y: number, layers: number): void {
    const { cell } = this;
    this.ice[layers] ??= this.prepared(cell, (to) => drawIce(to, 0, 0, cell, layers));
    context.drawImage(this.ice[layers], x, y, cell, cell);
  }

  drawMud(context: Context, x: number, y: number, layers: number): void {
    const { cell } = this;
    this.mud[layers] ??= this.prepared(cell, (to) => drawMudFront(to, 0, 0, cell, layers));
    context.drawImage(this.mud[layers], x, y, cell, cell);
  }

  drawCrate(context: Context, x: number, y: number, layers: number): void {
    const { cell } = this;
    this.crates[layers] ??= this.prepared(cell, (to) => drawCrate(to, 0, 0, cell, layers));
    context.drawImage(this.crates[layers], x, y, cell, cell);
  }

  private drawBomb(context: Context, kind: number, time: number): void {
    const { size } = this;
    context.fillStyle = "rgba(255,220,90,0.55)";
    disc(context, 0, 0, 0.52 * size * (1 + 0.08 * Math.sin(6 * time)));
    this.drawAnimal(context, kind, SPECIAL.none);
    context.strokeStyle = "#ffd23f";
    context.lineWidth = 0.07 * size;
    context.setLineDash(this.dashes);
    context.lineDashOffset = -20 * time;
    context.beginPath();
    context.arc(0, 0, 0.47 * size, 0, 2 * Math.PI);
    context.stroke();
  }

  private drawAnimal(context: Context, kind: number, sp: Match3Special): void {
    const known = this.animals[sp][kind];
    if (known) {
      this.stamp(context, known);
      return;
    }
    const name = this.names[kind] ?? this.names[0] ?? "";
    const picture = ANIMAL_PICTURES.has(name) ? ANIMAL_PICTURES.image(name) : null;
    if (picture) {
      const stamp = this.centred((to, size) => {
        const tall = (size * picture.naturalHeight) / picture.naturalWidth;
        to.imageSmoothingQuality = "high";
        to.drawImage(picture, -size / 2, -tall / 2, size, tall);
        if (sp !== SPECIAL.none) paintStripes(to, size, sp === SPECIAL.row);
      });
      this.animals[sp][kind] = stamp;
      this.stamp(context, stamp);
    } else {
      context.fillStyle = animalColor(name);
      disc(context, 0, 0, 0.4 * this.size);
      if (sp !== SPECIAL.none) paintStripes(context, this.size, sp === SPECIAL.row);
    }
  }

  private cheesePicture(): HTMLCanvasElement {
    this.cheese ??= this.centred((to, size) => drawCheese(to, 0, 0, size));
    return this.cheese;
  }

  private wheelPicture(): HTMLCanvasElement {
    this.wheel ??= this.centred(paintWheel);
    return this.wheel;
  }

  private stamp(context: Context, picture: HTMLCanvasElement): void {
    const { side } = this;
    context.drawImage(picture, -side / 2, -side / 2, side, side);
  }

  private centred(paint: (context: Context, size: number) => void): HTMLCanvasElement {
    const { side } = this;
    return this.prepared(side, (to) => {
      to.translate(side / 2, side / 2);
      paint(to, this.size);
    });
  }

  private prepared(side: number, paint: (context: Context) => void): HTMLCanvasElement {
    return prepare(side, side, this.ratio, paint);
  }
}

function paintStripes(context: Context, size: number, across: boolean): void {
  context.save();
  context.beginPath();
  context.arc(0, 0, 0.42 * size, 0, 2 * Math.PI);
  context.clip();
  context.fillStyle = "rgba(255,255,255,0.55)";
  for (const band of BANDS) {
    const edge = (band - 0.05) * size;
    if (across) context.fillRect(-size / 2, edge, size, 0.1 * size);
    else context.fillRect(edge, -size / 2, 0.1 * size, size);
  }
  context.restore();
  context.strokeStyle = "#fff";
  context.lineWidth = 0.05 * size;
  context.beginPath();
  context.arc(0, 0, 0.45 * size, 0, 2 * Math.PI);
  context.stroke();
}

function paintWheel(context: Context, size: number): void {
  const gradient = context.createConicGradient(0, 0, 0);
  for (const [i, colour] of RAINBOW_COLORS.entries()) gradient.addColorStop(i / 6, colour);
  context.fillStyle = gradient;
  disc(context, 0, 0, 0.44 * size);
  context.strokeStyle = "#fff";
  context.lineWidth = 0.06 * size;
  context.stroke();
  context.fillStyle = "#fff";
  star(context, 0, 0, 5, 0.24 * size, 0.1 * size);
}
