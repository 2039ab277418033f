// Helpers for loaded models: finding their meshes, and freeing what each copy has of its own.
import { type Mesh, type Object3D, PropertyBinding, SkinnedMesh } from "three";

/** Gives the meshes below a model's root, or only those that the model's file calls `name`. */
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

/** Frees the bones of a model's copy. Copies share their shapes and pictures, but each has its own bones on the
 * graphics card. */
export function freeBones(root: Object3D): void {
  root.traverse((part) => {
    if (part instanceof SkinnedMesh) part.skeleton.dispose();
  });
}
