// The colours of cards and screens, in rows from dark to light.

const ROWS = {
  sea: ["#0f5f80", "#1b8fb0", "#4fd0d8", "#7fd3e8", "#c9f2f4", "#ffffff"],
  sand: ["#b98a4a", "#e0b96a", "#f1d58e", "#fbeebd"],
  grass: ["#1d5a38", "#2f8042", "#58b34a", "#8fdc5a"],
  wood: ["#351d17", "#5a3220", "#8a4f2a", "#b9783f", "#e2b07a"],
  sail: ["#c4ab82", "#e8d8b4", "#fff6e0"],
  red: ["#661a2b", "#a82a34", "#e2483a", "#ff6a5a"],
  gold: ["#8a5a00", "#e09a22", "#ffd23f", "#fff2a0"],
  stone: ["#2b3247", "#4a566d", "#76859a", "#a9b6c4", "#dfe7ee"],
  night: ["#1d1430", "#3a2f63", "#5a4a8a"],
  heart: ["#b01c46", "#ff3a5a", "#ff8fa0"],
  coat: ["#1e3f86", "#2f6fd0", "#6fb4ff"],
} as const;

type Rows = typeof ROWS;
type Places<T> = Exclude<keyof T, keyof (readonly unknown[])>;

/** The name of a colour: its row and its place there, such as "gold2". */
export type Paint = { [R in keyof Rows]: `${R}${Places<Rows[R]> & string}` }[keyof Rows];

export const PAINTS = Object.fromEntries(
  Object.entries(ROWS).flatMap(([row, colours]) => colours.map((colour, place) => [row + place, colour])),
) as Record<Paint, string>;
