// Makes figures stand out: outlines round both teams, and allies that show through walls.
import { MeshBasicMaterial } from "three";
import { outlineMaterial } from "../../../kit/figures/char-skin";
import type { StrikeVisualPrefs } from "../visual-prefs";

/** Draws only every other pixel of the screen, so that ears before a head look no brighter than the head. */
function chequered(material: MeshBasicMaterial): MeshBasicMaterial {
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace(
      "#include <clipping_planes_fragment>",
      "if (((int(gl_FragCoord.x) + int(gl_FragCoord.y)) & 1) == 0) discard;",
    );
  };
  return material;
}

/** How far behind its figure an outline counts as being, in world units. It is less than the room between an agent in a
 * cell and the wall behind. */
const BEHIND = 0.25;

/** The materials that all figures share. */
export const OUTLINE_MATERIALS = {
  enemy: outlineMaterial("#ffffff", BEHIND),
  ally: outlineMaterial("#ffffff", BEHIND),
  /** The outline of the player's own figure where the camera shows it among all others. It is darker than any
   * ground. */
  own: outlineMaterial("#1d1430", BEHIND),
  throughWalls: chequered(new MeshBasicMaterial({ depthTest: false, depthWrite: false })),
} as const;

/** Brightness of friends' outlines from above, where both teams are equally large in the picture. With the enemies'
 * brightness, players would shoot at friends, or flee from them. */
const ALLY_ABOVE = 0.5;

export function colourOutlines(
  { ally, enemy }: Pick<StrikeVisualPrefs, "ally" | "enemy">,
  above: boolean,
): void {
  OUTLINE_MATERIALS.enemy.color.set(enemy);
  OUTLINE_MATERIALS.ally.color.set(ally).multiplyScalar(above ? ALLY_ABOVE : 1);
  OUTLINE_MATERIALS.throughWalls.color.set(ally);
}
