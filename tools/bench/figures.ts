// What a measurement hands over to be printed.

/** Name, value and unit. */
export type Figure = readonly [name: string, value: number, unit: string];

/** The value below which this share of all lies: 0.5 is the median, 1 the largest. */
export function share(values: readonly number[], part: number): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.round(part * (sorted.length - 1))]!;
}
