// The player's stored preferences about fights and screens.
import { fields, oneOf } from "../../../core/checks";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { DEFAULT_PREFS, type RpgPrefs } from "../rules/prefs";

const PREFS = new StoredRecord<RpgPrefs>(
  storageKey("rpg.prefs"),
  "own",
  fields(
    { ...DEFAULT_PREFS },
    {
      bars: oneOf(["hurt", "always", "never"]),
      labels: oneOf(["all", "magic"]),
      auto: oneOf(["target", "off", "chain"]),
      aim: oneOf(["mouse", "auto"]),
    },
  ),
);

let current: RpgPrefs | null = null;

/** Gives the same record to everybody, so that a change counts at once. */
export function rpgPrefs(): RpgPrefs {
  current ??= { ...PREFS.get() };
  return current;
}

export function setRpgPref<K extends keyof RpgPrefs>(key: K, value: RpgPrefs[K]): void {
  rpgPrefs()[key] = value;
  PREFS.change((prefs) => ({ ...prefs, [key]: value }));
}
