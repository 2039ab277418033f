// Rounding for values that people read or that are sent on.

export function roundTenth(value: number): number {
  return Math.round(value * 10) / 10;
}
