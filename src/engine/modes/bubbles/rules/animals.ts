// The six kinds of animals in the bubbles. A kind is called by its colour's index.

/** These letters stand in the names of pictures, as in "ball_g". */
export const BUBBLE_COLOR_CODES = ["g", "y", "r", "b", "p", "o"] as const;

/** The colour of the sparks when a bubble bursts. */
export const BUBBLE_COLORS = ["#5cc94a", "#ffd23f", "#ff7a8a", "#5b8de6", "#b070e0", "#e08a40"] as const;

const PLURALS = ["sapos", "pintinhos", "porquinhos", "pinguins", "corujas", "ursos"] as const;

/** Gives the animals of that colour in the plural, as a text to translate. */
export function bubbleAnimalPlural(colour: number): string {
  return PLURALS[colour] ?? String(colour);
}
