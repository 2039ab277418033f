// The test switches of the page address.

const asked = new URLSearchParams(globalThis.location?.search);

/** How many times faster the game runs. */
export const SIEGE_SPEED = Math.max(0.1, Number(asked.get("kpspeed")) || 1);
/** True if the computer also plays the player's turns. */
export const SIEGE_AUTOPLAY = asked.has("kpauto");
