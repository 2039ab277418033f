// The render layer of the characters. A one-pixel outline is drawn around all objects in that layer.
import type { Object3D } from "three";

export const CHARACTER_LAYER = 2;

export function markCharacter(object: Object3D): void {
  object.traverse((part) => part.layers.enable(CHARACTER_LAYER));
}
