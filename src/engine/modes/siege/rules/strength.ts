// What the sides can take and deal out, before boss and loop have their say.

/** A page that tries out other numbers sets these before the game loads. */
const TRIED = globalThis as { KP_PHP?: unknown; KP_BHP?: unknown; KP_STEP?: unknown };

export const SIEGE_PLAYER_HP = Number(TRIED.KP_PHP) || 80;
export const SIEGE_BOSS_HP = Number(TRIED.KP_BHP) || 50;
/** More for each siege of the first loop. */
export const SIEGE_BOSS_HP_STEP = Number(TRIED.KP_STEP) || 7;
/** Share of a crest that the boss's slabs deal. */
export const SIEGE_BOSS_HIT = 0.5;
export const SIEGE_BOSS_HIT_STEP = 0.025;
