// A page's key-value storage for unit tests, which run without a page.
import { vi } from "vitest";
import type { KeyValueStorage } from "./storage";

/** Stubs the page's storage with these entries and gives them: they show what the code stored. */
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

/** One storage that several windows share as browsers do it: each reads its own copy at once and hears a moment late
 * what the others have written. */
export class SharedStorage {
  private readonly entries = new Map<string, string>();
  private readonly copies: { readonly entries: Map<string, string>; readonly hear: () => void }[] = [];
  private writes: { readonly key: string; readonly value: string | undefined }[] = [];

  /** `hear` is called when something was written. */
  window(hear: () => void): KeyValueStorage {
    const entries = new Map(this.entries);
    this.copies.push({ entries, hear });
    const write = (key: string, value?: string) => {
      put(entries, key, value);
      this.writes.push({ key, value });
    };
    return {
      getItem: (key) => entries.get(key) ?? null,
      setItem: write,
      removeItem: (key) => write(key),
    };
  }

  /** The moment passes, until nobody has anything more to say. */
  settle(): void {
    while (this.writes.length > 0) {
      for (const { key, value } of this.writes.splice(0))
        for (const entries of [this.entries, ...this.copies.map((copy) => copy.entries)])
          put(entries, key, value);
      for (const { hear } of this.copies) hear();
    }
  }
}

function put(entries: Map<string, string>, key: string, value: string | undefined): void {
  if (value === undefined) entries.delete(key);
  else entries.set(key, value);
}
