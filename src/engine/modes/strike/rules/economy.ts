// The money that rounds and hits pay.

export const STRIKE_ECONOMY = {
  start: 800,
  max: 9000,
  kill: 200,
  plant: 300,
  win: 3000,
  /** Pay for a lost round, by the number of rounds lost in a row before it. */
  loss: [1900, 2400, 2900],
} as const;
