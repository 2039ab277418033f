// What a measurement hands over to be printed.

/** Name, value and unit. */
export type Figure = readonly [name: string, value: number, unit: string];
