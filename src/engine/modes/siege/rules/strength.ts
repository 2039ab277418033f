// The health and strength of both sides in the first siege.

/** A test page can set these globals before the game loads, to try other numbers. */
const TRIED = globalThis as { KP_PHP?: unknown; KP_BHP?: unknown; KP_STEP?: unknown };

export const SIEGE_PLAYER_HP = Number(TRIED.KP_PHP) || 80;
export const SIEGE_BOSS_HP = Number(TRIED.KP_BHP) || 50;
/** How much more health the boss of each next siege has. */
export const SIEGE_BOSS_HP_STEP = Number(TRIED.KP_STEP) || 7;
/** The damage of a boss's slab, as a share of its open crest, and how much this share grows from siege to siege. */
export const SIEGE_BOSS_HIT = 0.5;
export const SIEGE_BOSS_HIT_STEP = 0.025;
