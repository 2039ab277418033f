// Signs in the colour of the text around them. The invisible mark behind each keeps phones from drawing a coloured
// picture instead.
const AS_TEXT = "\uFE0E";

export const LEFT = `◀${AS_TEXT}`;
export const RIGHT = `▶${AS_TEXT}`;
export const DOWN = `⬇${AS_TEXT}`;
export const TICK = `✔${AS_TEXT}`;
export const CROSS = `✖${AS_TEXT}`;
export const HEART = `♥${AS_TEXT}`;
