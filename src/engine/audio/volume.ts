// The player's volumes, and whether he has switched the sound off. They belong to the device, not to one game.
import { amount, fields } from "../core/checks";
import { clamp } from "../core/maths";
import { deviceStorage } from "../platform/storage";
import { StoredRecord } from "../platform/stored-record";

export interface Volume {
  /** Both are factors from 0 to 1. */
  music: number;
  fx: number;
}

/** The record has `muted` only once the player has used the switch. */
const VOLUME = new StoredRecord<Volume & { muted?: boolean }>(
  "quillon.volume",
  "own",
  fields({ music: 1, fx: 1 }, { music: amount(1, 0, 1), fx: amount(1, 0, 1) }),
  deviceStorage,
);

/** The volume with these parts changed. Numbers are brought between 0 and 1, and anything else changes nothing. */
export function withVolume(volume: Volume, parts: Readonly<Record<string, unknown>>): Volume {
  const factor = (value: unknown, before: number) =>
    typeof value === "number" && Number.isFinite(value) ? clamp(value, 0, 1) : before;
  return { music: factor(parts.music, volume.music), fx: factor(parts.fx, volume.fx) };
}

export function loadVolume(): Volume {
  const { music, fx } = VOLUME.get();
  return { music, fx };
}

/** Stores only these parts. Another window may have changed the other one. */
export function saveVolume(parts: Partial<Volume>): void {
  VOLUME.change((stored) => ({ ...stored, ...withVolume(stored, parts) }));
}

export function loadMuted(): boolean {
  return VOLUME.get().muted === true;
}

export function saveMuted(muted: boolean): void {
  VOLUME.change((stored) => ({ ...stored, muted }));
}
