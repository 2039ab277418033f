// Reads the files of a game's folder so that whatever is wrong in them can be told with its line.
import { existsSync, readFileSync } from "node:fs";
import { join, relative, sep } from "node:path";
import { isRecord } from "../../src/engine/core/plain-record";
import { lineAndColumn, readJson } from "./json-file";
import type { Tell } from "./shape-check";
import { sourceFault } from "./source-fault";

export interface Mistake {
  /** File, line and column, as editors open them: "games/kites/levels/meadow.json:12:5". */
  readonly place: string;
  readonly text: string;
}

/** Runs a source file and gives what it exports. */
export type LoadModule = (path: string) => Promise<Readonly<Record<string, unknown>>>;

export interface GameFile {
  readonly value: unknown;
  readonly tell: Tell;
}

/** Reads the files and collects the mistakes. A file that is missing or broken is a mistake, and reading it gives
 * undefined. */
export class GameFiles {
  /** The mistakes so far. The key is the file's name with the message, so that each message stands here once a file. */
  private readonly told = new Map<string, Mistake & { times: number }>();

  /** `root` is the engine's folder, `game` the game's. */
  constructor(
    private readonly root: string,
    private readonly game: string,
    private readonly load: LoadModule,
  ) {}

  get mistakes(): Mistake[] {
    return [...this.told.values()].map(({ place, text, times }) => ({
      place,
      text: times > 1 ? `${text} (${times} times in this file)` : text,
    }));
  }

  json(name: string): GameFile | undefined {
    const text = this.read(name);
    if (text === undefined) return undefined;
    const { faults, places, value } = readJson(text);
    const tellAt = (at: number, words: string) => this.tell(name, words, lineAndColumn(text, at));
    for (const fault of faults) tellAt(fault.at, fault.text);
    if (value === undefined) return undefined;
    return { value, tell: (path, words) => tellAt(places.get(path) ?? 0, words) };
  }

  /** Gives what a source file exports under that name. */
  async source(name: string, exported: string): Promise<GameFile | undefined> {
    const text = this.read(name);
    if (text === undefined || this.tellFault(join(this.game, name), text)) return undefined;
    try {
      const value = (await this.load(join(this.game, name)))[exported];
      if (value === undefined) this.tell(name, `this file must export \`${exported}\``);
      else return { value, tell: (path, words) => this.tell(name, words, `${lineOf(text, value, path)}`) };
    } catch (error) {
      // The fault may stand in a file that this one imports.
      const file = isRecord(error) && typeof error.id === "string" ? error.id : "";
      if (!/\.ts$/.test(file) || !this.tellFault(file, readFileSync(file, "utf8"))) {
        this.tell(name, `this file can't run: ${error instanceof Error ? error.message : error}`);
      }
    }
    return undefined;
  }

  /** Tells where the source is broken, and returns whether it is. */
  private tellFault(file: string, source: string): boolean {
    const fault = sourceFault(source);
    if (fault) this.tell(relative(this.game, file), fault.text, lineAndColumn(source, fault.at));
    return fault !== undefined;
  }

  private read(name: string): string | undefined {
    const path = join(this.game, name);
    if (existsSync(path)) return readFileSync(path, "utf8");
    this.tell(name, "this file is missing");
    return undefined;
  }

  /** Counts a message that the file already has, so that it is told once, with its first place. */
  private tell(name: string, text: string, at?: string): void {
    const file = relative(this.root, join(this.game, name)).replaceAll(sep, "/");
    const key = `${file} ${text}`;
    const before = this.told.get(key);
    if (before) before.times++;
    else this.told.set(key, { place: at ? `${file}:${at}` : file, text, times: 1 });
  }
}

/** Guesses the line of a source file that holds this part of what it exports. */
function lineOf(source: string, exported: unknown, place: string): number {
  const steps = place.split(/[.[\]]+/).filter(Boolean);
  const value = steps.reduce<unknown>(
    (part, step) => (part as Record<string, unknown> | undefined)?.[step],
    exported,
  );
  const words = [steps.filter((step) => !/^\d+$/.test(step)).at(-1) ?? "", JSON.stringify(value) ?? ""];
  const lines = source.split("\n");
  const found = [words, words.slice(1), words.slice(0, 1)]
    .map((wanted) => lines.findIndex((line) => wanted.every((word) => line.includes(word))))
    .find((line) => line >= 0);
  return (found ?? 0) + 1;
}
