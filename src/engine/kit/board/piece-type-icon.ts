// The small sign beside a chess piece that tells its kind.
import { Color, DataTexture, Sprite, SpriteMaterial, SRGBColorSpace } from "three";
import type { Billboard } from "../figures/billboard";
import { boardPrefs } from "./board-prefs";

const SIZE = 11;
const DARK = "#241a2e";
const LIGHT = "#fff7e0";

const PIECE_GLYPHS = {
  torre: ["#.#.#.#", "#######", ".#####.", "..###..", "..###..", ".#####.", "#######"],
  cavalo: [".##....", "####...", "##.##..", ".#####.", "..####.", "..####.", ".######"],
  bispo: ["...#...", "..###..", ".##.##.", ".#####.", "..###..", ".#####.", "#######"],
  dama: ["#..#..#", "##.#.##", "#######", ".#####.", "..###..", ".#####.", "#######"],
  rei: ["...#...", "..###..", "...#...", ".#####.", "..###..", ".#####.", "#######"],
} as const;

type Piece = keyof typeof PIECE_GLYPHS;

const PIECES = Object.keys(PIECE_GLYPHS) as Piece[];
/** Number of icons: two for each kind, the light army's first. */
const COUNT = 2 * PIECES.length;

/** How far a sign stands to the right of its square's middle, and its figure to the left, so that both can be seen. */
const RIGHT = 0.34;
const LEFT = 0.08;

let icons: readonly SpriteMaterial[] | undefined;

/** Paints an icon on a tile with a frame and rounded corners. The light army's icons are dark on light. */
function paintIcon(pixels: Uint8Array, place: number): void {
  const piece = PIECES[place >> 1];
  const light = place % 2 === 0;
  const frame = new Color(light ? DARK : LIGHT).getHex();
  const ground = new Color(light ? LIGHT : DARK).getHex();
  const last = SIZE - 1;
  for (let y = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++) {
      const [atSide, atEnd] = [x === 0 || x === last, y === 0 || y === last];
      if (atSide && atEnd) continue;
      const drawn = atSide || atEnd || PIECE_GLYPHS[piece][y - 2]?.[x - 2] === "#";
      const hex = drawn ? frame : ground;
      // A texture's first row is its lowest one.
      const at = ((last - y) * COUNT + place) * SIZE + x;
      pixels.set([hex >> 16, (hex >> 8) & 255, hex & 255, 255], 4 * at);
    }
  }
}

/** The materials of all icons. They share one picture, so that all signs are drawn in one call. */
function iconMaterials(): readonly SpriteMaterial[] {
  if (icons) return icons;
  const pixels = new Uint8Array(SIZE * SIZE * COUNT * 4);
  const picture = new DataTexture(pixels, SIZE * COUNT, SIZE);
  picture.colorSpace = SRGBColorSpace;
  picture.repeat.x = 1 / COUNT;
  icons = Array.from({ length: COUNT }, (_, place) => {
    paintIcon(pixels, place);
    const map = picture.clone();
    map.offset.x = place / COUNT;
    return new SpriteMaterial({ map, depthTest: false, transparent: true });
  });
  return icons;
}

export class PieceTypeIcon {
  private sprite: Sprite | null = null;
  private wanted = false;

  constructor(private readonly figure: Billboard) {}

  /** Shows the sign that belongs to a figure's sheet. Pawns and figures of other games have none. */
  set(sheet: string): void {
    const [, piece, team] = /^(torre|cavalo|bispo|dama|rei)_(claro|escuro)$/.exec(sheet) ?? [];
    this.wanted = piece !== undefined;
    if (!piece) return;
    const material = iconMaterials()[2 * PIECES.indexOf(piece as Piece) + (team === "claro" ? 0 : 1)];
    if (this.sprite) {
      this.sprite.material = material;
      return;
    }
    this.sprite = new Sprite(material);
    this.sprite.scale.setScalar(0.44);
    this.sprite.renderOrder = 5;
    this.figure.parts.push(this.sprite);
    this.figure.root.add(this.sprite);
  }

  /** How far the figure stands aside for its sign. */
  get aside(): number {
    return this.wanted && boardPrefs().pieceIcons ? LEFT : 0;
  }

  /** Keeps the sign at the figure's right foot when the camera turns. */
  update(yaw: number, hidden: boolean): void {
    if (!this.sprite) return;
    this.sprite.visible = this.wanted && !hidden && boardPrefs().pieceIcons;
    const { x, z } = this.figure.mesh.position;
    const right = RIGHT + this.aside;
    this.sprite.position.set(x + Math.cos(yaw) * right, 0.2, z - Math.sin(yaw) * right);
  }
}
