// The test switches of the page address, read once.

const asked = new URLSearchParams(globalThis.location?.search);

/** The game runs so many times faster. */
export const SIEGE_SPEED = Math.max(0.1, Number(asked.get("kpspeed")) || 1);
/** The computer also plays the player's turns. */
export const SIEGE_AUTOPLAY = asked.has("kpauto");
