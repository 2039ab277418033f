// The materials and boxes of which the level's objects are built. Disposing of this also disposes of all that was
// made with it.
import type { BufferGeometry, Material, MeshToonMaterial, MeshToonMaterialParameters } from "three";
import { artTexture, hasArt, toonMaterial } from "../../../assets/art";
import { warnOnce } from "../../../core/warn-once";
import { applyCutaway } from "../../../world/cutaway";
import { mergedVoxelMaterial, VoxelBatch } from "../../../world/voxels";
import { Copies } from "./copies";

interface Disposable {
  dispose(): void;
}

/** Colours that replace missing pictures. */
const STAND_INS = {
  land_caixa: "#c98b4e",
  land_caixa_vazia: "#7c5a3c",
  land_mola: "#e2483a",
  land_pedra: "#8a93a6",
  land_plataforma: "#c98b4e",
  land_tabua: "#a8703c",
} as const;
export type LandArt = keyof typeof STAND_INS;

export class Parts {
  private readonly owned: Disposable[] = [];

  own<T extends Disposable>(resource: T): T {
    this.owned.push(resource);
    return resource;
  }

  toon(options: MeshToonMaterialParameters): MeshToonMaterial {
    return this.own(toonMaterial(options));
  }

  /** The material of a picture. Like blocks, it becomes see-through where it hides the hero. */
  pictured(art: LandArt): MeshToonMaterial {
    if (hasArt(art)) return applyCutaway(this.toon({ map: artTexture(art) }));
    warnOnce(`[platformer] sem arte: ${art}`);
    return this.toon({ color: STAND_INS[art] });
  }

  copies(shape: BufferGeometry, look: Material | Material[], most: number): Copies {
    return this.own(new Copies(this.own(shape), look, most));
  }

  voxels(fill: (batch: VoxelBatch) => void): BufferGeometry {
    const batch = new VoxelBatch();
    fill(batch);
    return this.own(batch.faces().geometry());
  }

  dispose(): void {
    for (const resource of this.owned) resource.dispose();
    this.owned.length = 0;
  }
}

/** The material for shapes that `voxels` returns. */
export const VOXEL_LOOK = mergedVoxelMaterial;
