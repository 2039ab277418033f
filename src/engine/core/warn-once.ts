// Tells a fault once that would otherwise fill the console.

const told = new Set<string>();

/** Writes a warning when `topic` comes up for the first time. */
export function warnOnce(topic: string, ...details: unknown[]): void {
  if (told.has(topic)) return;
  told.add(topic);
  console.warn(topic, ...details);
}
