// What sets figures off from the scene: outlines round both teams, and allies that shine through walls.
import { BackSide, MeshBasicMaterial } from "three";
import type { StrikeVisualPrefs } from "../visual-prefs";

/** Shared by all figures. */
export const OUTLINE_MATERIALS = {
  enemy: new MeshBasicMaterial({ side: BackSide }),
  ally: new MeshBasicMaterial({ side: BackSide }),
  throughWalls: new MeshBasicMaterial({
    transparent: true,
    opacity: 0.45,
    depthTest: false,
    depthWrite: false,
  }),
} as const;

export function colourOutlines({ ally, enemy }: Pick<StrikeVisualPrefs, "ally" | "enemy">): void {
  OUTLINE_MATERIALS.enemy.color.set(enemy);
  OUTLINE_MATERIALS.ally.color.set(ally);
  OUTLINE_MATERIALS.throughWalls.color.set(ally);
}
