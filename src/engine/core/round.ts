// Rounds numbers that people read or that are sent elsewhere.

export function roundTenth(value: number): number {
  return Math.round(value * 10) / 10;
}
