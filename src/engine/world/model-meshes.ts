// What the world takes out of loaded models, and what it has to free of its copies.
import { type Mesh, type Object3D, PropertyBinding, SkinnedMesh } from "three";

/** The meshes below a model's root, all of them or those that the model file calls `name`. */
export function meshesOf(root: Object3D, name?: string): Mesh[] {
  root.updateMatrixWorld(true);
  const meshes: Mesh[] = [];
  root.traverse((part) => {
    if (!(part as Mesh).isMesh) return;
    const named =
      name === undefined ||
      part.userData.name === name ||
      part.name === PropertyBinding.sanitizeNodeName(name);
    if (named) meshes.push(part as Mesh);
  });
  return meshes;
}

/** A copy shares shapes and pictures with the others; only its bones are its own on the graphics card. */
export function freeBones(root: Object3D): void {
  root.traverse((part) => {
    if (part instanceof SkinnedMesh) part.skeleton.dispose();
  });
}
