// Outlines every solid and every hazardous cell of the side view, in front of the level.
import { BufferGeometry, Color, Float32BufferAttribute, LineBasicMaterial, LineSegments } from "three";
import { viewDepth, viewToWorld, viewU } from "../../world/views";
import type { World } from "../../world/world";

const SOLID = new Color("#ff3355");
const HAZARD = new Color("#c040ff");
const HALF = 0.46;
/** The four sides of a cell, two corners each. */
const OUTLINE: readonly (readonly [number, number])[] = [
  [-HALF, -HALF],
  [HALF, -HALF],
  [HALF, -HALF],
  [HALF, HALF],
  [HALF, HALF],
  [-HALF, HALF],
  [-HALF, HALF],
  [-HALF, -HALF],
];

export class DebugGrid {
  readonly root = new LineSegments(
    new BufferGeometry(),
    new LineBasicMaterial({ vertexColors: true, depthTest: false, transparent: true }),
  );
  /** The view and colours for which the outlines were last drawn. */
  private key = "";
  private world: World | null = null;

  constructor() {
    this.root.renderOrder = 999;
    this.root.frustumCulled = false;
    this.root.visible = false;
  }

  update(world: World, view: number, on: boolean): void {
    this.root.visible = on;
    if (!on) return;
    const hidden = world.blocks.filter((block) => block.hidden).length;
    const key = `${view} ${world.state.activeColor} ${hidden}`;
    if (key === this.key && world === this.world) return;
    this.key = key;
    this.world = world;
    this.build(world, view);
  }

  private build(world: World, view: number): void {
    let depth = 1;
    for (const { x, z } of world.blocks) depth = Math.max(depth, 1 + viewDepth(x, z, view));
    const places: number[] = [];
    const colours: number[] = [];
    const seen = new Set<string>();
    for (const { x, y, z } of world.blocks) {
      const u = viewU(x, z, view);
      const cell = `${u} ${y}`;
      if (seen.has(cell)) continue;
      seen.add(cell);
      const solid = world.solidAt(u, y, view);
      if (!solid && !world.hazardAt(u, y, view)) continue;
      const colour = solid ? SOLID : HAZARD;
      for (const [across, up] of OUTLINE) {
        const corner = viewToWorld(u + across, depth, view);
        places.push(corner.x, y + up, corner.z);
        colours.push(colour.r, colour.g, colour.b);
      }
    }
    this.root.geometry.dispose();
    this.root.geometry = new BufferGeometry()
      .setAttribute("position", new Float32BufferAttribute(places, 3))
      .setAttribute("color", new Float32BufferAttribute(colours, 3));
  }
}
