// A round shadow on the ground below a being. The flat game has no shadows.
import { CircleGeometry, Mesh, MeshBasicMaterial } from "three";
import type { TileGrid } from "../rules/tile-grid";
import { TILE } from "../rules/tile-grid";
import type { Stage } from "./stage";

const DEEPEST = 10;

function makeShadowDisc(radius: number): Mesh<CircleGeometry, MeshBasicMaterial> {
  const disc = new Mesh(
    new CircleGeometry(radius, 14).rotateX(-Math.PI / 2),
    new MeshBasicMaterial({ color: "#000000", transparent: true, opacity: 0.3, depthWrite: false }),
  );
  disc.renderOrder = 1;
  return disc;
}

function groundBelow(grid: TileGrid, x: number, y: number): number | null {
  const column = Math.round(x);
  const first = Math.round(y - 0.5);
  const last = Math.max(first - DEEPEST + 1, Math.floor(grid.lo) - 1);
  for (let row = first; row >= last; row--) {
    const kind = grid.cell(column, row);
    if (kind === TILE.solid || kind === TILE.shelf) return row + 0.5;
  }
  return null;
}

export class GroundShadow {
  private readonly disc: ReturnType<typeof makeShadowDisc> | null = null;

  constructor(
    private readonly stage: Stage,
    radius: number,
  ) {
    if (stage.visual === "pixel") return;
    this.disc = makeShadowDisc(radius);
    stage.root.add(this.disc);
  }

  place(x: number, y: number, shown: boolean): void {
    const { disc, stage } = this;
    if (!disc) return;
    const top = shown ? groundBelow(stage.state.grid, x, y) : null;
    disc.visible = top !== null;
    if (top === null) return;
    disc.position.set(stage.camera.near(x), top + 0.02, 0);
    disc.scale.setScalar(Math.max(0.35, 1 - 0.2 * (y - top)));
  }

  dispose(): void {
    this.disc?.removeFromParent();
    this.disc?.geometry.dispose();
    this.disc?.material.dispose();
  }
}
