// The player's volumes. They belong to the device, not to one game.
import { clamp } from "../core/maths";
import { isRecord } from "../core/plain-record";
import { warnOnce } from "../core/warn-once";
import { deviceStorage } from "../platform/storage";

const VOLUME_KEY = "quillon.volume";

export interface Volume {
  /** Factors, 0 to 1. */
  music: number;
  fx: number;
}

/** `parts` over `volume`, each brought between 0 and 1; what is no number changes nothing. */
export function withVolume(volume: Volume, parts: Readonly<Record<string, unknown>>): Volume {
  const factor = (value: unknown, before: number) =>
    typeof value === "number" && Number.isFinite(value) ? clamp(value, 0, 1) : before;
  return { music: factor(parts.music, volume.music), fx: factor(parts.fx, volume.fx) };
}

const FULL: Volume = { music: 1, fx: 1 };

export function loadVolume(): Volume {
  try {
    const stored: unknown = JSON.parse(deviceStorage.getItem(VOLUME_KEY) || "{}");
    if (isRecord(stored)) return withVolume(FULL, stored);
  } catch (error) {
    warnOnce("[audio] volume guardado ilegível", error);
  }
  return { ...FULL };
}

export function saveVolume(volume: Volume): void {
  deviceStorage.setItem(VOLUME_KEY, JSON.stringify(volume));
}
