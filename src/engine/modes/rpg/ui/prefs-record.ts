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

/** The game reads one and the same record, so that a change counts at once. */
const current: RpgPrefs = { ...PREFS.get() };

export function rpgPrefs(): Readonly<RpgPrefs> {
  return current;
}

export function setRpgPref<K extends keyof RpgPrefs>(key: K, value: RpgPrefs[K]): void {
  current[key] = value;
  PREFS.change((prefs) => ({ ...prefs, [key]: value }));
}
