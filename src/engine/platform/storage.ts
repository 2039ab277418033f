// Access to the browser's key-value storage. It may be forbidden or full; then the game goes on without it.
import { warnOnce } from "../core/warn-once";

export interface KeyValueStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

function guarded<T>(access: () => T, otherwise: T): T {
  try {
    return access();
  } catch (error) {
    // Tools and simulations run without a page. They have no storage, and need no warning.
    if ("localStorage" in globalThis) warnOnce("[storage] indisponível: o progresso pode se perder", error);
    return otherwise;
  }
}

export function makeSafeStorage(): KeyValueStorage {
  return {
    getItem: (key) => guarded(() => localStorage.getItem(key), null),
    setItem: (key, value) => guarded(() => localStorage.setItem(key, value), undefined),
    removeItem: (key) => guarded(() => localStorage.removeItem(key), undefined),
  };
}

/** For what belongs to this device and not to the player's account on a platform: language, volume, key bindings. */
export const deviceStorage = makeSafeStorage();

/** A storage for records that are one plain text, stored without quotes. */
export function plainTexts(storage: KeyValueStorage): KeyValueStorage {
  return {
    getItem: (key) => {
      const text = storage.getItem(key);
      return text === null ? null : JSON.stringify(text);
    },
    setItem: (key, value) => storage.setItem(key, JSON.parse(value)),
    removeItem: (key) => storage.removeItem(key),
  };
}
