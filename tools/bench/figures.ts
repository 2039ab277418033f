// One result of a measurement, as it is printed.

export type Figure = readonly [name: string, value: number, unit: string];
