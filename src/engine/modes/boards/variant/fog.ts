// The fog over the squares that the light side can't see: one sheet with soft edges.
import {
  Color,
  DataTexture,
  LinearFilter,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  SRGBColorSpace,
} from "three";
import type { BoardSquares } from "../board-squares";

const COLOUR = new Color("#0b0714");
const DENSITY = { least: 0.88, most: 0.97 };
/** Texels along a square. The fog's edge is as soft as one of them. */
const FINE = 4;
const SIZE = 8 * FINE;
/** The fog lies above the marks and below the figures. */
const LIFT = 0.03;
const ORDER = 1.5;

/** How dense the fog is at a place. Its billows always look the same. */
function density(x: number, z: number): number {
  const billow = Math.sin(0.9 * x + 1.7 * Math.sin(0.5 * z)) * Math.cos(0.7 * z + Math.sin(0.4 * x));
  return DENSITY.least + (DENSITY.most - DENSITY.least) * (0.5 + 0.5 * billow);
}

export class Fog {
  readonly mesh: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private readonly texels = new Uint8Array(SIZE * SIZE * 4);
  private readonly texture = new DataTexture(this.texels, SIZE, SIZE);

  constructor(private readonly squares: BoardSquares) {
    this.texture.colorSpace = SRGBColorSpace;
    this.texture.magFilter = LinearFilter;
    const { r, g, b } = COLOUR.clone().convertLinearToSRGB();
    for (let i = 0; i < this.texels.length; i += 4) this.texels.set([255 * r, 255 * g, 255 * b], i);
    this.mesh = new Mesh(
      new PlaneGeometry(8, 8).rotateX(-Math.PI / 2),
      new MeshBasicMaterial({ map: this.texture, transparent: true, depthWrite: false }),
    );
    this.mesh.position.copy(squares.center);
    this.mesh.position.y += LIFT;
    this.mesh.renderOrder = ORDER;
    this.mesh.visible = false;
  }

  /** Covers all squares except these. With null there is no fog. */
  cover(seen: ReadonlySet<number> | null): void {
    this.mesh.visible = seen !== null;
    if (!seen) return;
    const { center } = this.squares;
    for (let square = 0; square < 64; square++) {
      const { x, z } = this.squares.pos(square);
      const left = FINE * Math.round(x - center.x + 3.5);
      // The texture's first row is the near side.
      const near = FINE * Math.round(center.z - z + 3.5);
      for (let row = near; row < near + FINE; row++) {
        for (let column = left; column < left + FINE; column++) {
          this.texels[4 * (row * SIZE + column) + 3] = seen.has(square) ? 0 : 255 * density(column, row);
        }
      }
    }
    this.texture.needsUpdate = true;
  }

  dispose(): void {
    this.mesh.removeFromParent();
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
    this.texture.dispose();
  }
}
