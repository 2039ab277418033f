// Draws all figures that look alike in one call, wherever they stand and however they turn.
import { type BufferGeometry, InstancedBufferAttribute, InstancedMesh, type Material, Object3D } from "three";
import { shareShadowMaterial } from "../instanced-shadows";

const crowds = new Map<string, Crowd>();

/** Gives a figure of the crowd with this name. It must be disposed of, since the mesh that draws it stays for later
 * levels. */
export function crowdFigure(name: string, build: () => Crowd): CrowdFigure {
  const crowd = crowds.get(name) ?? build();
  crowds.set(name, crowd);
  return new CrowdFigure(crowd);
}

/** One of the figures that a crowd draws. It only holds a place. */
export class CrowdFigure extends Object3D {
  constructor(private readonly crowd: Crowd) {
    super();
    crowd.figures.add(this);
  }

  override dispose(): void {
    this.crowd.figures.delete(this);
  }

  override updateMatrixWorld(force?: boolean): void {
    super.updateMatrixWorld(force);
    if (!this.crowd.parent) rootOf(this).add(this.crowd);
  }
}

/** It is the last object of the scene, so that the places of its figures are known when it gathers them. */
export class Crowd extends InstancedMesh {
  readonly figures = new Set<CrowdFigure>();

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
