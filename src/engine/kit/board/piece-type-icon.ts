// The small sign beside a chess piece that says what it is.
import { Color, DataTexture, type Object3D, Sprite, SpriteMaterial, SRGBColorSpace } from "three";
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

const materials = new Map<string, SpriteMaterial>();

/** The glyph on a tile with a frame and rounded corners, dark on light for the light army. */
function pieceTypeIconTexture(piece: Piece, light: boolean): DataTexture {
  const frame = new Color(light ? DARK : LIGHT).getHex();
  const ground = new Color(light ? LIGHT : DARK).getHex();
  const pixels = new Uint8Array(SIZE * SIZE * 4);
  const last = SIZE - 1;
  for (let y = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++) {
      const [atSide, atEnd] = [x === 0 || x === last, y === 0 || y === last];
      if (atSide && atEnd) continue;
      const drawn = atSide || atEnd || PIECE_GLYPHS[piece][y - 2]?.[x - 2] === "#";
      const hex = drawn ? frame : ground;
      // The texture's first row is its lowest.
      pixels.set([hex >> 16, (hex >> 8) & 255, hex & 255, 255], ((last - y) * SIZE + x) * 4);
    }
  }
  const texture = new DataTexture(pixels, SIZE, SIZE);
  texture.colorSpace = SRGBColorSpace;
  texture.needsUpdate = true;
  return texture;
}

function iconMaterial(piece: Piece, light: boolean): SpriteMaterial {
  const key = `${piece} ${light}`;
  let material = materials.get(key);
  if (!material) {
    material = new SpriteMaterial({
      map: pieceTypeIconTexture(piece, light),
      depthTest: false,
      transparent: true,
    });
    materials.set(key, material);
  }
  return material;
}

export class PieceTypeIcon {
  private sprite: Sprite | null = null;
  private wanted = false;

  constructor(private readonly root: Object3D) {}

  /** Pawns and figures of other games have none. */
  set(sheet: string): void {
    const [, piece, team] = /^(torre|cavalo|bispo|dama|rei)_(claro|escuro)$/.exec(sheet) ?? [];
    this.wanted = piece !== undefined;
    if (!piece) return;
    const material = iconMaterial(piece as Piece, team === "claro");
    if (this.sprite) {
      this.sprite.material = material;
      return;
    }
    this.sprite = new Sprite(material);
    this.sprite.scale.setScalar(0.44);
    this.sprite.renderOrder = 5;
    this.root.add(this.sprite);
  }

  /** Keeps it at the figure's right as the camera turns. */
  update(yaw: number, hidden: boolean): void {
    if (!this.sprite) return;
    this.sprite.visible = this.wanted && !hidden && boardPrefs().pieceIcons;
    this.sprite.position.set(Math.cos(yaw) * 0.34, 0.2, -Math.sin(yaw) * 0.34);
  }
}
