// Reads JSON as people write it: besides the value it knows where everything stands, and what is wrong with it in words
// that help.

export interface JsonFile {
  /** Undefined when the file is broken. */
  readonly value: unknown;
  /** Where each part begins. The key is the part's path, like ".rules[0].if", and "" for the whole. */
  readonly places: ReadonlyMap<string, number>;
  readonly faults: readonly JsonFault[];
}

interface JsonFault {
  readonly at: number;
  readonly text: string;
}

class Unreadable extends Error {
  constructor(
    readonly at: number,
    text: string,
  ) {
    super(text);
  }
}

const WORD = /[^\s,:[\]{}"]+/y;
const TEXT = /"(?:[^"\\\n]|\\.)*"/y;
const SPACE = /\s*/y;
const COMMENT = /\/[/*]/y;

class JsonReader {
  readonly places = new Map<string, number>();
  readonly faults: JsonFault[] = [];
  private at = 0;

  constructor(private readonly text: string) {}

  whole(): unknown {
    const value = this.value("");
    if (this.next() !== "") throw this.wrong("the file should end here");
    return value;
  }

  private value(path: string): unknown {
    const sign = this.next();
    if (!this.places.has(path)) this.places.set(path, this.at);
    if (sign === "{") return this.record(path);
    if (sign === "[") return this.list(path);
    if (sign === '"') return this.quoted();
    const word = this.take(WORD);
    if (word === "") throw this.wrong("a value is missing");
    try {
      return JSON.parse(word);
    } catch {
      this.at -= word.length;
      if (word.startsWith("'")) throw this.wrong(`texts stand in double quotes: "`);
      const isNumber = /^[-+.\d]/.test(word);
      throw this.wrong(
        isNumber ? `${word} is no number that JSON knows` : `quotes are missing round ${word}`,
      );
    }
  }

  private record(path: string): Record<string, unknown> {
    const entries: [string, unknown][] = [];
    const names = new Set<string>();
    this.items("}", () => {
      if (this.next() !== '"') {
        const name = this.take(WORD);
        this.at -= name.length;
        throw this.wrong(`${name ? `the name ${name}` : "a name"} in double quotes should stand here`);
      }
      const start = this.at;
      const name = this.quoted();
      if (names.has(name)) this.faults.push({ at: start, text: `\`${name}\` stands here twice` });
      names.add(name);
      this.places.set(`${path}.${name}`, start);
      if (this.next() !== ":") throw this.wrong(`a colon is missing after "${name}"`);
      this.at++;
      entries.push([name, this.value(`${path}.${name}`)]);
    });
    return Object.fromEntries(entries);
  }

  private list(path: string): unknown[] {
    const list: unknown[] = [];
    this.items("]", () => list.push(this.value(`${path}[${list.length}]`)));
    return list;
  }

  private items(end: string, readOne: () => void): void {
    const start = this.at++;
    if (this.next() === end) {
      this.at++;
      return;
    }
    const unclosed = new Unreadable(start, `the ${this.text[start]} that opens here is never closed`);
    while (true) {
      if (this.next() === "") throw unclosed;
      readOne();
      const afterItem = this.at;
      const sign = this.next();
      if (sign === "") throw unclosed;
      if (sign !== "," && sign !== end) {
        const closes = sign === "}" || sign === "]";
        throw new Unreadable(
          closes ? this.at : afterItem,
          closes ? `${end} should stand here, not ${sign}` : "a comma is missing here",
        );
      }
      const comma = this.at++;
      if (sign === end) return;
      if (this.next() === end) throw new Unreadable(comma, `this comma is one too many before ${end}`);
    }
  }

  private quoted(): string {
    const written = this.take(TEXT);
    if (written === "") throw this.wrong("the quotes that open here are never closed in this line");
    try {
      return JSON.parse(written);
    } catch {
      this.at -= written.length;
      throw this.wrong("a sign in this text can't stand there; a backslash is written as \\\\");
    }
  }

  /** Gives the next sign, or an empty text at the end of the file. */
  private next(): string {
    this.take(SPACE);
    COMMENT.lastIndex = this.at;
    if (COMMENT.test(this.text)) throw this.wrong("JSON knows no comments");
    return this.text.charAt(this.at);
  }

  private take(pattern: RegExp): string {
    pattern.lastIndex = this.at;
    const found = pattern.exec(this.text)?.[0] ?? "";
    this.at += found.length;
    return found;
  }

  private wrong(text: string): Unreadable {
    return new Unreadable(this.at, text);
  }
}

export function readJson(text: string): JsonFile {
  const reader = new JsonReader(text);
  const { faults, places } = reader;
  try {
    return { value: reader.whole(), places, faults };
  } catch (error) {
    if (!(error instanceof Unreadable)) throw error;
    return { value: undefined, places, faults: [...faults, { at: error.at, text: error.message }] };
  }
}

/** Gives the place as editors write it, like "12:5". */
export function lineAndColumn(text: string, at: number): string {
  const lines = text.slice(0, at).split("\n");
  return `${lines.length}:${(lines.at(-1)?.length ?? 0) + 1}`;
}
