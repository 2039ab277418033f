// Finds where a source file can't be read, and says it in plain words.
import { parseSync } from "vite";

export interface SourceFault {
  readonly at: number;
  readonly text: string;
}

export function sourceFault(source: string): SourceFault | undefined {
  const [error] = parseSync("source.ts", source).errors;
  if (!error) return undefined;
  const at = error.labels[0]?.start ?? 0;
  const before = source.slice(0, at).trimEnd();
  // What stands at the beginning of a line is rarely wrong: the line before it lacks its end.
  const isNewLine = source.slice(before.length, at).includes("\n");
  if (isNewLine && /^Expected `,`.* but found [^;]*$/.test(error.message) && !before.endsWith(";")) {
    return { at: before.length, text: "a comma is missing here" };
  }
  return { at, text: `this can't be read: ${error.message}` };
}
