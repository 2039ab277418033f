// The five lands: their colours, and what stands on their hills.
import { barn, boat, cottage, fence, fir, type LandThing, palm, roundTree, snowman } from "./land-things";

interface Placed {
  readonly thing: LandThing;
  /** The place of the thing, as a share of the window's width. */
  readonly at: number;
  readonly scale: number;
}

export interface Match3Theme {
  readonly sky: readonly [top: string, bottom: string];
  /** The colour of the hill in front, on the right. */
  readonly hill: string;
  readonly hill2: string;
  /** The colour of the hills on the horizon, if it isn't that of `hill2`. */
  readonly range?: string;
  /** The colour of the tray below the cells, and the one that darkens it. */
  readonly tray: string;
  readonly board: string;
  /** What stands on `hill`, from back to front. */
  readonly near: readonly Placed[];
  readonly far: readonly Placed[];
  /** How many stars the sky has. With stars there is also a moon. */
  readonly stars?: number;
}

const place = (thing: LandThing, at: number, scale = 1): Placed => ({ thing, at, scale });

const oak = roundTree("#6cc455", "#4a9a44", "#8a5a34");
const greenFir = fir("#3f9a58", "#2b7446", "#5a3a24");
const darkFir = fir("#2f7d4b", "#225f3a", "#4a3020");
const snowyFir = fir("#f4fbff", "#b9d3ea", "#8a7a78");
const nightFir = fir("#332a78", "#211b55", "#1d1747");

const MATCH3_THEMES = {
  fazenda: {
    sky: ["#8fd8ff", "#d9f6c4"],
    hill: "#7cc95a",
    hill2: "#5fb048",
    tray: "#d6ff90",
    board: "rgba(40,70,40,0.32)",
    near: [place(oak, 0.78, 0.75), place(oak, 0.97, 1.1), place(fence, 0.81, 0.8)],
    far: [place(oak, 0.035, 0.9), place(barn, 0.2), place(oak, 0.34, 0.7)],
  },
  floresta: {
    sky: ["#7fd6a8", "#2f7a4f"],
    hill: "#3f8f50",
    hill2: "#2c6e3c",
    tray: "#b4f59a",
    board: "rgba(20,50,30,0.38)",
    near: [place(greenFir, 0.97, 1.4), place(greenFir, 0.82, 1.1), place(greenFir, 0.7, 0.8)],
    far: [
      place(darkFir, 0.03, 1.3),
      place(darkFir, 0.14, 1),
      place(darkFir, 0.26, 1.2),
      place(darkFir, 0.38, 0.8),
    ],
  },
  praia: {
    sky: ["#7fdcff", "#ffe3a1"],
    hill: "#ffd98a",
    hill2: "#5fc4e8",
    tray: "#8fe6ff",
    board: "rgba(30,70,100,0.30)",
    near: [place(palm, 0.9, 1.2)],
    far: [place(boat, 0.18, 0.9)],
  },
  neve: {
    sky: ["#a9dcff", "#f4fbff"],
    hill: "#ffffff",
    hill2: "#d6ecfa",
    range: "#7fb0da",
    tray: "#b8e4ff",
    board: "rgba(40,70,120,0.30)",
    near: [place(snowyFir, 0.95, 1.2), place(snowman, 0.78)],
    far: [place(snowyFir, 0.05, 1.1), place(snowyFir, 0.17, 0.8), place(snowyFir, 0.33, 0.7)],
  },
  noite: {
    sky: ["#2a2360", "#7a4fb3"],
    hill: "#3b3080",
    hill2: "#2b2466",
    tray: "#b3a4ff",
    board: "rgba(10,10,40,0.40)",
    near: [place(nightFir, 0.96, 1.3), place(nightFir, 0.84, 0.9)],
    far: [place(nightFir, 0.04, 1.1), place(cottage, 0.2), place(nightFir, 0.35, 0.8)],
    stars: 60,
  },
} satisfies Record<string, Match3Theme>;

export type Match3Land = keyof typeof MATCH3_THEMES;

export function landOf(name: string): Match3Land {
  return Object.hasOwn(MATCH3_THEMES, name) ? (name as Match3Land) : "fazenda";
}

export function themeOf(land: Match3Land): Match3Theme {
  return MATCH3_THEMES[land];
}
