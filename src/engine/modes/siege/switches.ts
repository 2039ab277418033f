// The test switches of the page address, read once.

const asked = new URLSearchParams(globalThis.location?.search);

/** Factor on every time step of the mode. */
export const SIEGE_SPEED = Math.max(0.1, Number(asked.get("kpspeed")) || 1);
/** The machine plays the player's turns, too. */
export const SIEGE_AUTOPLAY = asked.has("kpauto");
