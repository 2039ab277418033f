// What instanced meshes cast their shadows with. The renderer has one such material for everybody, and sets it up anew
// whenever the next mesh is of another kind: dozens of times a frame.
import { type InstancedMesh, MeshDepthMaterial } from "three";

const plain = new MeshDepthMaterial();
const coloured = new MeshDepthMaterial();

/** To be called when the mesh has its colours, if any. */
export function shareShadowMaterial(mesh: InstancedMesh): void {
  mesh.customDepthMaterial = mesh.instanceColor ? coloured : plain;
}
