// Draws all figures that look alike in one call, wherever they stand and however they turn.
import { type BufferGeometry, InstancedBufferAttribute, InstancedMesh, type Material, Object3D } from "three";
import { shareShadowMaterial } from "../instanced-shadows";

const drawn = new Map<string, Copies>();

/** Gives one more copy of the figure with this name. It must be disposed of, since the mesh that draws it stays for
 * later levels. */
export function copyOf(name: string, build: () => Copies): Copy {
  const copies = drawn.get(name) ?? build();
  drawn.set(name, copies);
  return new Copy(copies);
}

/** One of the figures that `Copies` draws. It only holds a place. */
export class Copy extends Object3D {
  constructor(private readonly all: Copies) {
    super();
    all.figures.add(this);
  }

  override dispose(): void {
    this.all.figures.delete(this);
  }

  override updateMatrixWorld(force?: boolean): void {
    super.updateMatrixWorld(force);
    if (!this.all.parent) rootOf(this).add(this.all);
  }
}

/** It is the last object of the scene, so that the places of its figures are known when it gathers them. */
export class Copies extends InstancedMesh {
  readonly figures = new Set<Copy>();

  constructor(shape: BufferGeometry, material: Material) {
    super(shape, material, 0);
    this.frustumCulled = false;
    shareShadowMaterial(this);
    this.castShadow = this.receiveShadow = true;
  }

  override updateMatrixWorld(force?: boolean): void {
    super.updateMatrixWorld(force);
    const { figures, parent } = this;
    if (figures.size * 16 > this.instanceMatrix.array.length) {
      this.instanceMatrix = new InstancedBufferAttribute(new Float32Array(figures.size * 32), 16);
    }
    this.count = 0;
    for (const figure of figures) {
      if (isShown(figure, parent)) this.setMatrixAt(this.count++, figure.matrixWorld);
    }
    this.visible = this.count > 0;
    this.instanceMatrix.needsUpdate = true;
  }
}

function rootOf(object: Object3D): Object3D {
  return object.parent ? rootOf(object.parent) : object;
}

/** Tells whether the object is in the scene, and neither it nor one of its parents is hidden. */
function isShown(object: Object3D, scene: Object3D | null): boolean {
  const { parent, visible } = object;
  return visible && (parent ? isShown(parent, scene) : object === scene);
}
