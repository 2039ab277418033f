// The engine's constants: how the player moves, a few fixed times and sizes, and the look of the world.

/** How many pixels of a picture cover the length of one block. */
export const PIXELS_PER_UNIT = 32;

export const COLOR_CHANNELS = ["green", "blue", "red", "yellow"] as const;
export type ColorChannel = (typeof COLOR_CHANNELS)[number];

/** `name` is Portuguese and gets translated where it is shown. */
export const COLOR_STYLES: Readonly<
  Record<ColorChannel, { main: string; light: string; dark: string; name: string }>
> = {
  green: { main: "#3ddc4a", light: "#b8ff7a", dark: "#137a3a", name: "Verde" },
  blue: { main: "#2f8cff", light: "#9fe3ff", dark: "#173c9c", name: "Azul" },
  red: { main: "#ff3b4e", light: "#ffb0a0", dark: "#8f0f2e", name: "Vermelho" },
  yellow: { main: "#ffd21f", light: "#fff4a6", dark: "#b8780a", name: "Amarelo" },
};

/** How the player moves. Lengths are blocks, times are seconds. */
export const PHYSICS = {
  gravity: 34,
  maxFall: 18,
  runSpeed: 5.6,
  isoRunSpeed: 7.6,
  sprintMul: 1.55,
  /** This many seconds of running fast empty a full stamina bar. */
  sprintTime: 2.8,
  sprintRecover: 2.2,
  /** Once the bar has run empty, the player can run fast again when it is filled up to this share. */
  sprintTiredAt: 0.4,
  accelGround: 60,
  accelAir: 30,
  decelGround: 55,
  jumpVel: 12.8,
  /** When the jump button is let go, the upward speed is multiplied by this. */
  jumpCut: 0.45,
  doubleJumpVel: 11.5,
  /** The player can still jump so many seconds after running off an edge. */
  coyoteTime: 0.1,
  /** A jump that is pressed so many seconds before landing still happens. */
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
  /** The player's hearts until the first level has loaded. */
  maxHp: 3,
  rotateDuration: 0.42,
  /** How many blocks high the picture is. A `cameraSide` component with exactly this height takes the one that fits
   * the screen. */
  viewHeight: 12.5,
  titleViewHeight: 34,
  fixedDt: 1 / 120,
} as const;

/** The look of the world. A game's `look.json` replaces whole groups of it before anything is built. */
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
    /** Colours of the layers below an island, from the top down. */
    strata: ["#d2ac6c", "#b58a52", "#b58a52", "#94683e", "#94683e", "#6e4a30", "#5a3a26"],
    /** The depth of the layers below an island is multiplied by this; 0 leaves them out. */
    undersideDepth: 0.9,
  },
  trees: {
    /** Colours, the darkest first. */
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
    /** The colour of a blade, then that of its tip. */
    grass: ["#62bf45", "#a6e06a"],
    rock: "#b9b4c4",
  },
  background: {
    enabled: true,
    islandGrass: ["#6cbf3f", "#78c845", "#62b53a"],
    islandStrata: ["#d2ac6c", "#b58a52", "#94683e", "#6e4a30", "#5a3a26"],
    pillarStone: ["#c9c3b8", "#b3ada2", "#a39d93"],
    /** The colour of the clouds, then that of their lowest layer. */
    cloud: ["#ffffff", "#dbe8f5"],
    cloudSea: true,
    islandsPerSide: 4,
  },
};

export type VisualConfig = typeof VISUAL_CONFIG;

/** Each group in `style` replaces the whole group of that name. Levels that load later show it, except for
 * `pixel.saturation` and `light.ambient`: these are read only once, when the game is built. */
export function overrideVisualConfig(style: Partial<VisualConfig>): void {
  Object.assign(VISUAL_CONFIG, structuredClone(style));
}
