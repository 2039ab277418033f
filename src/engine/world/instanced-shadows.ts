// Materials with which instanced meshes cast their shadows. The renderer's own material would be set up again
// whenever the next mesh is of another kind, which is dozens of times a frame.
import { type InstancedMesh, MeshDepthMaterial } from "three";

const plain = new MeshDepthMaterial();
const coloured = new MeshDepthMaterial();

/** Must be called after the mesh got its colours, if it has any. */
export function shareShadowMaterial(mesh: InstancedMesh): void {
  mesh.customDepthMaterial = mesh.instanceColor ? coloured : plain;
}
