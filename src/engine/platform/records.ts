// The JSON records that the game keeps between runs, each under its short per-game key.
import { isRecord } from "../core/plain-record";
import { warnOnce } from "../core/warn-once";
import { storageKey } from "./config";
import { platform } from "./platform";

/** The stored record laid over a copy of `fallback`, one level deep. An array `fallback` gives the stored value
 * as it stands. Nothing stored, or nothing readable, gives a copy of `fallback`. */
export function loadJson<T extends object>(key: string, fallback: T): T;
export function loadJson<T extends object>(key: string, fallback: null): T | null;
export function loadJson(key: string, fallback: object | null): unknown {
  const copy = structuredClone(fallback);
  const text = platform.storage.getItem(storageKey(key));
  if (!text) return copy;
  try {
    const stored: unknown = JSON.parse(text);
    if (Array.isArray(fallback)) return stored;
    return isRecord(stored) ? { ...copy, ...stored } : copy;
  } catch (error) {
    warnOnce(`[storage] ${storageKey(key)} is unreadable and counts as empty`, error);
    return copy;
  }
}

export function saveJson(key: string, value: unknown): void {
  try {
    platform.storage.setItem(storageKey(key), JSON.stringify(value));
  } catch (error) {
    warnOnce(`[storage] ${storageKey(key)} can't be written as JSON`, error);
  }
}

export function removeJson(key: string): void {
  platform.storage.removeItem(storageKey(key));
}
