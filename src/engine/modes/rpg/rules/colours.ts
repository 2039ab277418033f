// The colours in which the valley speaks to the player.

/** For rewards, gold and all good news. Numbers of this colour show even if the player wants no numbers. */
export const GOLD = "#ffd84a";

/** For refusals, such as a full bag. */
export const REFUSED = "#ff8a8a";

/** For the ring under the hero. Rings of other colours lie under his companions, under strong monsters and under the
 * selected one. */
export const HERO_RING = "#ffffff";
