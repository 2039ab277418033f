// Draws all shots of foes as two meshes: their glow and their white core.
import {
  Color,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  SphereGeometry,
} from "three";
import { type FoeBullet, MOST_BULLETS } from "./bullets";

const RADIUS = 0.24;

function balls(radius: number, material: MeshBasicMaterial): InstancedMesh {
  const mesh = new InstancedMesh(new SphereGeometry(radius, 10, 8), material, MOST_BULLETS);
  mesh.instanceMatrix.setUsage(DynamicDrawUsage);
  mesh.frustumCulled = false;
  return mesh;
}

export class ShotsView {
  /** Each level adds this to its scene. It is built only once. */
  readonly root = new Group();
  private readonly glow = balls(
    RADIUS,
    new MeshBasicMaterial({ transparent: true, opacity: 0.95, depthWrite: false }),
  );
  private readonly core = balls(RADIUS / 2, new MeshBasicMaterial({ transparent: true }));
  private readonly place = new Matrix4();
  private readonly colors = new Map<string, Color>();

  constructor() {
    this.core.renderOrder = 2;
    this.root.add(this.glow, this.core);
  }

  update(bullets: readonly FoeBullet[]): void {
    const { core, glow, place } = this;
    this.root.visible = bullets.length > 0;
    if (!this.root.visible) return;
    glow.count = core.count = bullets.length;
    for (let i = 0; i < bullets.length; i++) {
      const { colour, life, x, y, z } = bullets[i];
      const size = 0.9 + 0.12 * Math.sin(20 * life);
      place.makeScale(size, size, size).setPosition(x, y, z);
      glow.setMatrixAt(i, place);
      core.setMatrixAt(i, place);
      glow.setColorAt(i, this.color(colour));
    }
    glow.instanceMatrix.needsUpdate = core.instanceMatrix.needsUpdate = true;
    glow.instanceColor!.needsUpdate = true;
  }

  private color(name: string): Color {
    const known = this.colors.get(name) ?? new Color(name);
    this.colors.set(name, known);
    return known;
  }
}
