// Makes figures stand out: outlines round both teams, and allies that show through walls.
import { BackSide, MeshBasicMaterial } from "three";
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

/** The materials that all figures share. */
export const OUTLINE_MATERIALS = {
  enemy: new MeshBasicMaterial({ side: BackSide }),
  ally: new MeshBasicMaterial({ side: BackSide }),
  /** The outline of the player's own figure where the camera shows it among all others. It is darker than any
   * ground. */
  own: new MeshBasicMaterial({ side: BackSide, color: "#1d1430" }),
  throughWalls: chequered(new MeshBasicMaterial({ depthTest: false, depthWrite: false })),
} as const;

export function colourOutlines({ ally, enemy }: Pick<StrikeVisualPrefs, "ally" | "enemy">): void {
  OUTLINE_MATERIALS.enemy.color.set(enemy);
  OUTLINE_MATERIALS.ally.color.set(ally);
  OUTLINE_MATERIALS.throughWalls.color.set(ally);
}
