// The player's volumes. They belong to the device, not to one game.
import { isRecord } from "../core/plain-record";
import { warnOnce } from "../core/warn-once";
import { deviceStorage } from "../platform/storage";

const VOLUME_KEY = "quillon.volume";

export interface Volume {
  /** Factors, 0 to 1. */
  music: number;
  fx: number;
}

function factor(value: unknown): number {
  return typeof value === "number" && value >= 0 && value <= 1 ? value : 1;
}

export function loadVolume(): Volume {
  try {
    const stored: unknown = JSON.parse(deviceStorage.getItem(VOLUME_KEY) || "{}");
    if (isRecord(stored)) return { music: factor(stored.music), fx: factor(stored.fx) };
  } catch (error) {
    warnOnce("[audio] the stored volume is unreadable", error);
  }
  return { music: 1, fx: 1 };
}

export function saveVolume(volume: Volume): void {
  deviceStorage.setItem(VOLUME_KEY, JSON.stringify(volume));
}
