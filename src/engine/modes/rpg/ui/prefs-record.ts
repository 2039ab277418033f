// What the player has set about fights and screens, as it is kept.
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

/** One and the same record for everybody, so that a change counts at once. */
export function rpgPrefs(): RpgPrefs {
  current ??= { ...PREFS.get() };
  return current;
}

export function setRpgPref<K extends keyof RpgPrefs>(key: K, value: RpgPrefs[K]): void {
  rpgPrefs()[key] = value;
  PREFS.change((prefs) => ({ ...prefs, [key]: value }));
}
