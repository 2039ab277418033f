// The light round torches, candles and the campfire: a pool on the ground, and a glow round each flame. All of it is
// one mesh.
import { Euler, InstancedMesh, Matrix4, type MeshBasicMaterial, Quaternion, Vector3 } from "three";
import type { Entity } from "../../../world/entities/entity";
import type { Valley } from "../rules/valley-record";
import { RPG_GROUND_Y } from "../rules/world";
import { glowing, squareShape, warmTexture } from "./flat-shapes";

/** How wide the pool of light is, how wide the glow, and how high the flame burns, in world units. */
const FLAMES: Readonly<Record<string, { pool: number; glow: number; height: number }>> = {
  rpg_tocha: { pool: 5.5, glow: 2.6, height: 0.85 },
  rpg_vela: { pool: 3, glow: 1.4, height: 0.6 },
  rpg_fogueira: { pool: 7, glow: 2.6, height: 0.4 },
};
const STRENGTH = { dungeon: 0.75, outside: 0.3 };

function flameOf({ def }: Entity) {
  return def.type === "deco" && def.kind === "sprite" ? FLAMES[def.key ?? ""] : undefined;
}

export class TorchLight {
  readonly mesh: InstancedMesh;
  private readonly material: MeshBasicMaterial;
  private readonly strength: number;

  /** `yaw` is the camera's direction, in radians. The glow faces it. */
  constructor(
    private readonly valley: Valley,
    entities: readonly Entity[],
    yaw: number,
  ) {
    this.strength = valley.dungeon ? STRENGTH.dungeon : STRENGTH.outside;
    this.material = glowing(this.strength);
    this.material.map = warmTexture();
    const burning = entities.filter(flameOf);
    this.mesh = new InstancedMesh(squareShape(), this.material, 2 * burning.length);
    this.mesh.renderOrder = 1;
    const lying = new Quaternion().setFromEuler(new Euler(-Math.PI / 2, 0, 0));
    const facing = new Quaternion().setFromEuler(new Euler(0, yaw, 0));
    const at = new Vector3();
    const size = new Vector3();
    const place = new Matrix4();
    burning.forEach((entity, i) => {
      const { glow, height, pool } = flameOf(entity)!;
      const [x, , z] = entity.def.pos;
      at.set(x, RPG_GROUND_Y + 0.02, z);
      this.mesh.setMatrixAt(2 * i, place.compose(at, lying, size.setScalar(pool)));
      // The glow stands a little before the flame, so that the wall behind it is lit too.
      at.set(x + 0.3 * Math.sin(yaw), RPG_GROUND_Y + height, z + 0.3 * Math.cos(yaw));
      this.mesh.setMatrixAt(2 * i + 1, place.compose(at, facing, size.setScalar(glow)));
    });
  }

  update(): void {
    const { time } = this.valley;
    this.material.opacity = this.strength * (0.92 + 0.05 * Math.sin(7 * time) + 0.03 * Math.sin(17 * time));
  }

  dispose(): void {
    this.mesh.dispose();
    this.material.dispose();
  }
}
