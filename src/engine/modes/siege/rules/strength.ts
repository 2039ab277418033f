// The health and strength of both sides in the first siege. Bosses and later rounds change them.

/** A page that tries other numbers sets these globals before the game loads. */
const TRIED = globalThis as { KP_PHP?: unknown; KP_BHP?: unknown; KP_STEP?: unknown };

export const SIEGE_PLAYER_HP = Number(TRIED.KP_PHP) || 80;
export const SIEGE_BOSS_HP = Number(TRIED.KP_BHP) || 50;
/** So much more health has the boss of each next siege. */
export const SIEGE_BOSS_HP_STEP = Number(TRIED.KP_STEP) || 7;
/** The boss's slabs do this share of their crest as damage. */
export const SIEGE_BOSS_HIT = 0.5;
export const SIEGE_BOSS_HIT_STEP = 0.025;
