// What players may set about fights and screens. The record is stored by the settings page; rules only read it.

export interface RpgPrefs {
  /** Floating damage numbers. Golden ones always show. */
  numbers: boolean;
  /** Life bars over monsters. */
  bars: "always" | "hurt" | "never";
  /** Which things on the ground have their names over them. */
  labels: "all" | "magic";
  /** How long one click keeps attacking. */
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
