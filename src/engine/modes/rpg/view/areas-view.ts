// Draws the areas that last on the ground: fire, poison, arrow rain, traps, and the hammer on its spiral.
import type { Camera, Group } from "three";
import type { Valley } from "../rules/valley-record";
import { RPG_GROUND_Y, type RpgArea } from "../rules/world";
import {
  discShape,
  type Flat,
  flat,
  glowing,
  glowTexture,
  plain,
  ringShape,
  squareShape,
} from "./flat-shapes";
import type { Sparks } from "./sparks";

const DISC_OPACITY = 0.22;
const PUFFS_A_SECOND = 30;
const HAMMER_SIZE = 0.9;
const HAMMER_HEIGHT = 1.1;

export class AreasView {
  private readonly meshes = new Map<RpgArea, Flat>();
  private readonly shown = new Set<RpgArea>();

  constructor(
    private readonly root: Group,
    private readonly valley: Valley,
    private readonly sparks: Sparks,
  ) {}

  update(dt: number, camera: Camera): void {
    this.shown.clear();
    for (const area of this.valley.areas) {
      this.shown.add(area);
      const mesh = this.meshes.get(area) ?? this.make(area);
      if (area.kind === "hammer") this.fly(area, mesh, camera, dt);
      else if (area.kind === "fire" || area.kind === "cloud") this.smoulder(area, mesh, dt);
    }
    for (const [area, mesh] of this.meshes) {
      if (this.shown.has(area)) continue;
      mesh.removeFromParent();
      mesh.material.dispose();
      this.meshes.delete(area);
    }
  }

  dispose(): void {
    for (const mesh of this.meshes.values()) {
      mesh.removeFromParent();
      mesh.material.dispose();
    }
    this.meshes.clear();
  }

  private make(area: RpgArea): Flat {
    const mesh = this.shapeOf(area);
    mesh.material.color.set(area.kind === "hammer" ? "#ffffff" : area.color);
    mesh.position.set(area.x, RPG_GROUND_Y + 0.03, area.z);
    this.root.add(mesh);
    this.meshes.set(area, mesh);
    return mesh;
  }

  private shapeOf({ kind, r }: RpgArea): Flat {
    if (kind === "trap") return flat(ringShape(0.2, 0.35), glowing(0.8));
    if (kind === "hammer") {
      const mesh = flat(squareShape(), glowing(), 3);
      mesh.material.map = glowTexture("#a0c8ff");
      mesh.scale.setScalar(HAMMER_SIZE);
      return mesh;
    }
    const mesh = flat(discShape(), plain(DISC_OPACITY));
    mesh.scale.setScalar(r);
    return mesh;
  }

  private fly({ atX, atZ }: RpgArea, mesh: Flat, camera: Camera, dt: number): void {
    mesh.position.set(atX, HAMMER_HEIGHT, atZ);
    mesh.quaternion.copy(camera.quaternion);
    if (dt > 0) this.sparks.particle(atX, HAMMER_HEIGHT, atZ, "#cfe0ff", 0, 0.35, 3, 1, 1, 0.3);
  }

  private smoulder({ color, kind, life, r, t, x, z }: RpgArea, mesh: Flat, dt: number): void {
    mesh.material.opacity = DISC_OPACITY * Math.min(1, 4 * (1 - t / life));
    if (Math.random() >= PUFFS_A_SECOND * dt) return;
    const burns = kind === "fire";
    const turn = Math.random() * 2 * Math.PI;
    const distance = r * Math.sqrt(Math.random());
    this.sparks.particle(
      x + distance * Math.cos(turn),
      0.7,
      z + distance * Math.sin(turn),
      color,
      burns ? 1.5 : 0.4,
      0.9,
      burns ? 3 : 5,
      burns ? 1 : 5,
      0.7,
    );
  }
}
