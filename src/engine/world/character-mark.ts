// Characters wear a render layer of their own: the one-pixel outline is drawn round what is on it.
import type { Object3D } from "three";

export const CHARACTER_LAYER = 2;

export function markCharacter(object: Object3D): void {
  object.traverse((part) => part.layers.enable(CHARACTER_LAYER));
}
