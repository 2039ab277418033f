// What a measurement hands over to be printed.

export type Figure = readonly [name: string, value: number, unit: string];
