// A fault that would repeat on every call is told once.

const told = new Set<string>();

/** Warns on the console the first time that `topic` comes up. */
export function warnOnce(topic: string, ...details: unknown[]): void {
  if (told.has(topic)) return;
  told.add(topic);
  console.warn(topic, ...details);
}
