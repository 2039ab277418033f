// Which frame of a figure's sheet to show. A sheet has 29 columns and 4 rows of square frames: each animation is a
// strip of columns, each row shows one side of the figure.

export const SHEET_COLUMNS = 29;
export const SHEET_ROWS = 4;
/** Size of a frame and of the whole sheet, in pixels. */
export const FRAME_PIXELS = 40;
export const SHEET_SIZE = [SHEET_COLUMNS * FRAME_PIXELS, SHEET_ROWS * FRAME_PIXELS] as const;

export type FigureAnim = "idle" | "run" | "fight" | "death";

export interface Strip {
  /** The strip's first column. */
  readonly first: number;
  readonly count: number;
  readonly fps: number;
}

export type Anims = Readonly<Record<FigureAnim, Strip>>;

/** The strips that every sheet has, with the given speeds for running and fighting. */
export function sheetAnims(runFps: number, fightFps: number): Anims {
  return {
    idle: { first: 0, count: 6, fps: 6 },
    run: { first: 6, count: 8, fps: runFps },
    fight: { first: 14, count: 6, fps: fightFps },
    death: { first: 20, count: 9, fps: 12 },
  };
}

/** The strip of an animation. A name that no strip has gives the one for standing still. */
export function stripOf(anims: Anims, anim: string): Strip {
  return Object.hasOwn(anims, anim) ? anims[anim as FigureAnim] : anims.idle;
}

/** Seconds until a strip has been shown once. */
export function stripSeconds({ count, fps }: Strip): number {
  return count / fps;
}

/** The column to show `seconds` after an animation began. Standing and running repeat, death keeps its last frame, and
 * after a fight the figure stands still. */
export function frameAt(anims: Anims, anim: FigureAnim, seconds: number): number {
  const strip = stripOf(anims, anim);
  const past = seconds - stripSeconds(strip);
  if (anim === "fight" && past >= 0) return frameAt(anims, "idle", past);
  const frame = Math.floor(seconds * strip.fps);
  const once = anim === "fight" || anim === "death";
  return strip.first + (once ? Math.min(strip.count - 1, frame) : frame % strip.count);
}

/** The row that shows a figure which looks along (x, z) on the ground to a camera with this yaw. From the top, the
 * rows show the figure's front, its back, the figure looking right, and looking left. */
export function facingRow(x: number, z: number, yaw: number): 0 | 1 | 2 | 3 {
  const toCamera = x * Math.sin(yaw) + z * Math.cos(yaw);
  if (toCamera > 0.7) return 0;
  if (toCamera < -0.7) return 1;
  return x * Math.cos(yaw) - z * Math.sin(yaw) > 0 ? 2 : 3;
}
