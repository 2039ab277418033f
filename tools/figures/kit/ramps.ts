// What figures are painted with: a ramp runs from the outline over shade, face and light to a glint.
import type { Tone } from "../../lib/palette";
import { type Ink, inkHex } from "../../pictures/kit/ink";

/**
 * Holds the colours of figures as named ramps of five steps, which the painter picks from by
 * index. Tones pass through colourOf to become hex strings, and `ramp` groups five of them, while
 * some entries are written as hex directly. The table is built once, when the module loads, and
 * its keys become the RampName that plans use to choose colours.
 */
export type Colour = `#${string}`;
/**
 * The order is a contract with the painter, which takes 0 as edge, 1 as shade and 2 as face. Its
 * shading adds at most 1 to the face, so light falls on step 3.
 */
export type Ramp = readonly [edge: Colour, shade: Colour, face: Colour, light: Colour, glint: Colour];

export function colourOf(ink: Ink): Colour {
  // The cast changes only the type; nothing checks the string at run time.
  return inkHex(ink) as Colour;
}

function ramp(...tones: [Tone, Tone, Tone, Tone, Tone]): Ramp {
  // `map` keeps length and order, but its type forgets the tuple, hence the double cast. It also
  // passes an index as second argument, so colourOf must not gain an optional second parameter
  // that this index could fill.
  return tones.map(colourOf) as unknown as Ramp;
}

/**
 * Neighbouring steps may repeat a tone, which merges them: in `pink`, shade equals edge, so a
 * shaded pixel looks like outline. The painter compares colours as strings, so equal tones from
 * different ramps count as the same colour when it joins lone pixels. `satisfies` checks each
 * entry for five colours yet keeps the exact keys.
 */
export const RAMPS = {
  // Coats of the known characters, the same as those of their voxel figures.
  mouse: ["#3a2a26", "#94796a", "#c1a997", "#dcc8b4", "#fbf1df"],
  coal: ["#121016", "#3a3440", "#4a4450", "#6a6472", "#8a8494"],
  ginger: ["#3a1c10", "#a4521e", "#e08a3a", "#f0ae62", "#f8d4a0"],
  soot: ["#0c0a10", "#24222c", "#3b3846", "#5a5664", "#8a8494"],
  slate: ["#24222a", "#6a6e7a", "#8a8a96", "#a8a8b4", "#c8c8d0"],
  dusk: ["#1a1424", "#46385e", "#5a4a7a", "#7a6a9a", "#9a8ab8"],
  squirrel: ["#6f402d", "#cc7043", "#ec8e57", "#f8b57e", "#fde9b8"],
  frost: ["#4e4643", "#7d7670", "#978f89", "#b8b0a8", "#fde9b8"],
  beaver: ["#28130b", "#482619", "#64392a", "#7a4a34", "#9a6a4c"],
  monkey: ["#190c12", "#6a3022", "#8d4131", "#ac5a44", "#cb734d"],
  cloud: ["#424242", "#c7c7c7", "#ebebeb", "#ffffff", "#ffffff"],

  // Fur, cloth and metal of all other figures.
  ghost: ramp("coat1", "snow0", "sea4", "sea5", "sea5"),
  mud: ramp("wood0", "soil0", "sand0", "sand1", "sand2"),
  grass: ramp("wood0", "grass0", "grass1", "turf0", "turf1"),
  cream: ramp("wood1", "sail0", "sail1", "sail2", "sea5"),
  white: ramp("stone1", "snow0", "stone4", "sea5", "sea5"),
  grey: ramp("stone0", "stone1", "stone2", "stone3", "stone4"),
  steel: ramp("stone0", "stone2", "stone3", "stone4", "sea5"),
  iron: ramp("night0", "stone0", "stone1", "stone2", "stone3"),
  black: ramp("night0", "ash0", "ash1", "ash2", "stone2"),
  night: ramp("night0", "night1", "night2", "violet0", "violet1"),
  brown: ramp("wood0", "wood1", "wood2", "wood3", "wood4"),
  tan: ramp("wood1", "wood2", "wood3", "wood4", "skin2"),
  rock: ramp("rock0", "rock1", "rock2", "rock3", "rock4"),
  sand: ramp("wood2", "sand0", "sand1", "sand2", "sand3"),
  orange: ramp("red0", "clay0", "gold1", "sand1", "gold3"),
  clay: ramp("red0", "red1", "clay0", "skin1", "skin2"),
  red: ramp("red0", "red1", "red2", "red3", "heart2"),
  wine: ramp("night0", "red0", "red1", "red2", "red3"),
  pink: ramp("heart0", "heart0", "heart1", "heart2", "skin2"),
  rose: ramp("red1", "skin1", "heart2", "skin2", "sea5"),
  nose: ramp("wood1", "heart1", "heart1", "heart2", "heart2"),
  plum: ramp("night0", "violet0", "violet0", "violet1", "violet2"),
  gold: ramp("gold0", "gold1", "gold2", "gold3", "sea5"),
  blue: ramp("night0", "coat0", "coat1", "coat2", "sea4"),
  sky: ramp("coat0", "coat1", "coat2", "sea3", "sea4"),
  sea: ramp("coat0", "sea0", "sea1", "sea2", "sea4"),
  green: ramp("grass0", "grass1", "grass2", "grass3", "grass4"),
  gem: ramp("grass0", "gem0", "gem1", "gem2", "sea5"),
  violet: ramp("night1", "night2", "violet0", "violet1", "violet2"),
  lilac: ramp("night2", "violet0", "violet1", "violet2", "sea5"),
  skin: ramp("wood1", "skin0", "skin1", "skin2", "sea5"),
  bone: ramp("wood1", "sail0", "sail2", "sea5", "sea5"),
} as const satisfies Readonly<Record<string, Ramp>>;

export type RampName = keyof typeof RAMPS;

/** Letters for marks in the colours of a ramp: edge, shade, face and light. */
export function rampLetters(name: RampName): Readonly<Record<"o" | "a" | "b" | "c", Colour>> {
  // Takes the first four steps by position and drops the glint. For `mouse`, `o` is "#3a2a26" and
  // `c` is "#dcc8b4".
  const [o, a, b, c] = RAMPS[name];
  return { o, a, b, c };
}
