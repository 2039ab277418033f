// Tells whether unknown data is a record. Parsed JSON and window messages can hold anything.

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}
