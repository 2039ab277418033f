// What rounds and hits pay.

export const STRIKE_ECONOMY = {
  start: 800,
  max: 9000,
  kill: 200,
  plant: 300,
  win: 3000,
  /** By how many rounds in a row were lost before. */
  loss: [1900, 2400, 2900],
} as const;
