// The engine's constants: how the built-in play moves, the host's fixed times, and the default look of the world.

/** Art pixels of one block. */
export const PIXELS_PER_UNIT = 32;

export const COLOR_CHANNELS = ["green", "blue", "red", "yellow"] as const;
export type ColorChannel = (typeof COLOR_CHANNELS)[number];

/** `name` is a source text. */
export const COLOR_STYLES: Readonly<
  Record<ColorChannel, { main: string; light: string; dark: string; name: string }>
> = {
  green: { main: "#3ddc4a", light: "#b8ff7a", dark: "#137a3a", name: "Verde" },
  blue: { main: "#2f8cff", light: "#9fe3ff", dark: "#173c9c", name: "Azul" },
  red: { main: "#ff3b4e", light: "#ffb0a0", dark: "#8f0f2e", name: "Vermelho" },
  yellow: { main: "#ffd21f", light: "#fff4a6", dark: "#b8780a", name: "Amarelo" },
};

/** In blocks and seconds. */
export const PHYSICS = {
  gravity: 34,
  maxFall: 18,
  runSpeed: 5.6,
  isoRunSpeed: 7.6,
  sprintMul: 1.55,
  /** A full stamina bar empties in this time. */
  sprintTime: 2.8,
  sprintRecover: 2.2,
  /** An exhausted body may sprint again from this share of the bar. */
  sprintTiredAt: 0.4,
  accelGround: 60,
  accelAir: 30,
  decelGround: 55,
  jumpVel: 12.8,
  /** Applied once to the upward speed when jump is let go. */
  jumpCut: 0.45,
  doubleJumpVel: 11.5,
  /** A jump still works this long after the edge. */
  coyoteTime: 0.1,
  jumpBuffer: 0.13,
  halfW: 0.3,
  halfH: 0.45,
  blueBounceVel: 22,
  wallSlideSpeed: 2.2,
  wallJumpVx: 5.2,
  wallJumpVy: 12.2,
  wallJumpLock: 0.13,
  yellowDashSpeed: 12,
  yellowDashTime: 0.7,
  yellowWalkSpeed: 7.5,
  hurtInvuln: 1.3,
  knockbackX: 5,
  knockbackY: 9,
} as const;

export const GAME_TUNING = {
  /** Hearts before the first level says otherwise. */
  maxHp: 3,
  rotateDuration: 0.42,
  /** Visible blocks in height; a `cameraSide` with exactly this height takes the automatic one. */
  viewHeight: 12.5,
  titleViewHeight: 34,
  fixedDt: 1 / 120,
} as const;

/** The look of a game. A game may lay its own groups over it before a level loads. */
export const VISUAL_CONFIG = {
  pixel: { blocksVisible: 12.5, saturation: 1.08, vignette: 0.35 },
  light: {
    sun: "#fff1d6",
    sunIntensity: 2.6,
    hemiSky: "#e4f4ff",
    hemiGround: "#a89478",
    hemiIntensity: 1.6,
    ambient: "#b8c8e8",
    ambientIntensity: 0.55,
  },
  sky: { fog: "#cfe9f2", fogNear: 80, fogFar: 250, sun: "#fff6d0", showSun: true },
  island: {
    grassLip: ["#6cbf3f", "#62b53a", "#78c845"],
    grassLipEnabled: true,
    /** Layers of the undersides, from the top down. */
    strata: ["#d2ac6c", "#b58a52", "#b58a52", "#94683e", "#94683e", "#6e4a30", "#5a3a26"],
    /** Factor on the depth of the undersides; 0 switches them off. */
    undersideDepth: 0.9,
  },
  trees: {
    /** Darkest first. */
    leaf: ["#3f8f3a", "#4fa83f", "#62bf45", "#7fd252", "#a6e06a"],
    trunk: ["#6e4a30", "#5a3a24", "#7f5636"],
    sizeMin: 1.1,
    sizeMax: 1.7,
    autoChance: 0.4,
  },
  decor: {
    tuftChance: 1,
    flowerChance: 0.5,
    rockChance: 0.15,
    flowerColors: ["#ff9a3c", "#ff6fae", "#ffd84a", "#ffffff"],
    /** Blade, then tip. */
    grass: ["#62bf45", "#a6e06a"],
    rock: "#b9b4c4",
  },
  background: {
    enabled: true,
    islandGrass: ["#6cbf3f", "#78c845", "#62b53a"],
    islandStrata: ["#d2ac6c", "#b58a52", "#94683e", "#6e4a30", "#5a3a26"],
    pillarStone: ["#c9c3b8", "#b3ada2", "#a39d93"],
    /** Upper colour, then that of the bottom layer. */
    cloud: ["#ffffff", "#dbe8f5"],
    cloudSea: true,
    islandsPerSide: 4,
  },
};

export type VisualConfig = typeof VISUAL_CONFIG;

/** Each group that the style names replaces that whole group; the next level load shows it. */
export function overrideVisualConfig(style: Partial<VisualConfig>): void {
  Object.assign(VISUAL_CONFIG, structuredClone(style));
}
