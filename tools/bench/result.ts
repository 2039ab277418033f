// One result of a measurement, as it is printed.

export type Result = readonly [name: string, value: number, unit: string];
