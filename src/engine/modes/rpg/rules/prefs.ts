// The player's preferences about fights and screens. The settings page stores them; the rules only read them.

export interface RpgPrefs {
  /** Whether damage numbers rise from those who are hit. Golden ones always show. */
  numbers: boolean;
  /** When monsters have life bars over them. */
  bars: "always" | "hurt" | "never";
  /** Which items on the ground have their names over them. */
  labels: "all" | "magic";
  /** How long one click keeps attacking: for one blow, until the target is dead, or on to the next monsters. */
  auto: "off" | "target" | "chain";
  autoGold: boolean;
  aim: "mouse" | "auto";
  minimap: boolean;
  shake: boolean;
  tips: boolean;
}

export const DEFAULT_PREFS: Readonly<RpgPrefs> = {
  numbers: true,
  bars: "hurt",
  labels: "all",
  auto: "target",
  autoGold: true,
  aim: "mouse",
  minimap: true,
  shake: true,
  tips: true,
};
