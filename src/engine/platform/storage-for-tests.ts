// A page's key-value storage for unit tests, which run without a page.
import { vi } from "vitest";
import type { KeyValueStorage } from "./storage";

/** Replaces the page's storage by one with these entries. The returned object shows what the code stores. */
export function stubStorage(entries: Record<string, string> = {}): Record<string, string> {
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => entries[key] ?? null,
    setItem: (key: string, value: string) => {
      entries[key] = value;
    },
    removeItem: (key: string) => {
      delete entries[key];
    },
  });
  return entries;
}

export function stubForbiddenStorage(): void {
  const refuse = () => {
    throw new DOMException("forbidden", "SecurityError");
  };
  vi.stubGlobal("localStorage", { getItem: refuse, setItem: refuse, removeItem: refuse });
}

/** One storage that several windows share, as in a browser: each window reads its own copy, and hears a moment late
 * what the others have written, one text after the other. */
export class SharedStorage {
  private readonly entries = new Map<string, string>();
  private readonly copies: { readonly entries: Map<string, string>; readonly hear: () => void }[] = [];
  private readonly writes: {
    readonly key: string;
    readonly value: string | undefined;
    readonly writer: Map<string, string>;
  }[] = [];

  /** Opens a window. `hear` is called whenever another window has written something. */
  window(hear: () => void): KeyValueStorage {
    const entries = new Map(this.entries);
    this.copies.push({ entries, hear });
    const write = (key: string, value?: string) => {
      put(entries, key, value);
      this.writes.push({ key, value, writer: entries });
    };
    return {
      getItem: (key) => entries.get(key) ?? null,
      setItem: write,
      removeItem: (key) => write(key),
    };
  }

  /** Delivers all news between the windows, until none is left. */
  settle(): void {
    for (let write = this.writes.shift(); write; write = this.writes.shift()) {
      const { key, value } = write;
      put(this.entries, key, value);
      for (const { entries, hear } of this.copies) {
        // What a window has written itself since then stays in its copy.
        const isNewer = this.writes.some((each) => each.key === key && each.writer === entries);
        if (!isNewer) put(entries, key, value);
        hear();
      }
    }
  }
}

function put(entries: Map<string, string>, key: string, value: string | undefined): void {
  if (value === undefined) entries.delete(key);
  else entries.set(key, value);
}
