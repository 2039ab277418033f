// The five lands: their colours.

export interface Match3Theme {
  readonly sky: readonly [top: string, bottom: string];
  /** In front, on the right. */
  readonly hill: string;
  readonly hill2: string;
  readonly board: string;
}

const MATCH3_THEMES = {
  fazenda: {
    sky: ["#8fd8ff", "#d9f6c4"],
    hill: "#7cc95a",
    hill2: "#5fb048",
    board: "rgba(40,70,40,0.32)",
  },
  floresta: {
    sky: ["#7fd6a8", "#2f7a4f"],
    hill: "#3f8f50",
    hill2: "#2c6e3c",
    board: "rgba(20,50,30,0.38)",
  },
  praia: {
    sky: ["#7fdcff", "#ffe3a1"],
    hill: "#ffd98a",
    hill2: "#5fc4e8",
    board: "rgba(30,70,100,0.30)",
  },
  neve: {
    sky: ["#a9dcff", "#f4fbff"],
    hill: "#ffffff",
    hill2: "#d6ecfa",
    board: "rgba(40,70,120,0.30)",
  },
  noite: {
    sky: ["#2a2360", "#7a4fb3"],
    hill: "#3b3080",
    hill2: "#2b2466",
    board: "rgba(10,10,40,0.40)",
  },
} as const satisfies Record<string, Match3Theme>;

export type Match3Land = keyof typeof MATCH3_THEMES;

export function landOf(name: string): Match3Land {
  return Object.hasOwn(MATCH3_THEMES, name) ? (name as Match3Land) : "fazenda";
}

export function themeOf(land: Match3Land): Match3Theme {
  return MATCH3_THEMES[land];
}
