// Which tools the player has, and how hard they hit.
import { clamp } from "../../core/maths";
import type { ComponentOf } from "../../level/components";
import type { EngineItems } from "../../level/rule-def";
import type { Flat } from "../../world/views";

export type Tool = "weapon" | "broom" | "water" | "shot";
/** Gives how many of an item the player has. TypeScript checks names that are written in the code. */
export type Count = <Item extends string>(
  item: string extends Item ? Item : Item & keyof EngineItems,
) => number;

const WEAPONS = [
  { name: "Graveto", icon: "poder_graveto", sprite: "stick", factor: 1, trail: "#fff4c8" },
  { name: "Espada de madeira", icon: "poder_espada1", sprite: "sword1", factor: 1.6, trail: "#ffe0a8" },
  { name: "Espada de ferro", icon: "poder_espada2", sprite: "sword2", factor: 2.4, trail: "#e8f0ff" },
  { name: "Espada de cristal", icon: "poder_espada3", sprite: "sword3", factor: 3.5, trail: "#a8e8ff" },
] as const;

const OWNED: Readonly<Record<Tool, (count: Count) => boolean>> = {
  weapon: (count) => count("graveto") + count("arma") > 0,
  broom: (count) => count("vassoura") > 0,
  water: (count) => count("mochila") > 0,
  shot: (count) => count("tiro") > 0,
};

const BROOM = { factor: 0.4, reach: 1.1, trail: "#e8d8a0" };
const SHOT_DAMAGE = 8;

export function weaponLevel(count: Count): number {
  return clamp(Math.floor(count("arma")), 0, WEAPONS.length - 1);
}

export function weaponOf(count: Count): (typeof WEAPONS)[number] {
  return WEAPONS[weaponLevel(count)];
}

/** Gives the tools that the player has, always in the same order. */
export function ownedTools(count: Count): Tool[] {
  return (Object.keys(OWNED) as Tool[]).filter((tool) => OWNED[tool](count));
}

export interface Blow {
  readonly damage: number;
  readonly reach: number;
  readonly spin: number;
  readonly shot: number;
  readonly trail: string;
}

/** Gives what a hit with this tool does. Strength makes every tool hit harder. */
export function blowOf(tool: Tool, count: Count, combat: ComponentOf<"combat">): Blow {
  const force = 1 + (count("forca") * combat.perStrength) / 100;
  const sweeps = tool === "broom";
  const weapon = weaponOf(count);
  const factor = force * (sweeps ? BROOM.factor : weapon.factor);
  return {
    damage: Math.round(combat.damage * factor),
    reach: combat.range * (sweeps ? BROOM.reach : 1 + 0.12 * weaponLevel(count)),
    spin: Math.round(combat.spinDamage * factor),
    shot: Math.round(SHOT_DAMAGE * force),
    trail: sweeps ? BROOM.trail : weapon.trail,
  };
}

/** Tells whether something is too far above or below the player for a blow. `half` is half its height. */
export function isOutOfReach(above: number, half: number): boolean {
  return Math.abs(above) > 1.2 + half;
}

/** Tells whether a point lies ahead within `reach`. A point nearer than `near` counts in every direction. */
export function isAhead(
  dx: number,
  dz: number,
  dir: Flat,
  reach: number,
  cosine: number,
  near = 0.3,
): boolean {
  const distance = Math.hypot(dx, dz);
  return distance <= reach && (distance < near || (dx * dir.x + dz * dir.z) / distance >= cosine);
}
