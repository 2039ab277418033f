// The six kinds of bubbles, by colour index.

/** Part of the pictures' names: "ball_g". */
export const BUBBLE_COLOR_CODES = ["g", "y", "r", "b", "p", "o"] as const;

/** What flies about when one bursts. */
export const BUBBLE_COLORS = ["#5cc94a", "#ffd23f", "#ff7a8a", "#5b8de6", "#b070e0", "#e08a40"] as const;

const PLURALS = ["sapos", "pintinhos", "porquinhos", "pinguins", "corujas", "ursos"] as const;

/** Source text for the player. */
export function bubbleAnimalPlural(colour: number): string {
  return PLURALS[colour] ?? String(colour);
}
