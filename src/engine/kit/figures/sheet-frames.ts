// Figure sheets are 29 columns by 4 rows of square frames: a strip for each animation, and a row for each side of
// the figure. Which of them to show is told here.

export const SHEET_COLUMNS = 29;
export const SHEET_ROWS = 4;

export type FigureAnim = "idle" | "run" | "fight" | "death";

export interface Strip {
  /** Its first column. */
  readonly first: number;
  readonly count: number;
  readonly fps: number;
}

export type Anims = Readonly<Record<FigureAnim, Strip>>;

/** The strips of every sheet; how fast running and fighting go is the mode's taste. */
export function sheetAnims(runFps: number, fightFps: number): Anims {
  return {
    idle: { first: 0, count: 6, fps: 6 },
    run: { first: 6, count: 8, fps: runFps },
    fight: { first: 14, count: 6, fps: fightFps },
    death: { first: 20, count: 9, fps: 12 },
  };
}

/** A name from data that no strip has is standing still. */
export function stripOf(anims: Anims, anim: string): Strip {
  return Object.hasOwn(anims, anim) ? anims[anim as FigureAnim] : anims.idle;
}

/** Seconds until a strip has been shown once. */
export function stripSeconds({ count, fps }: Strip): number {
  return count / fps;
}

/** The column to show so long after an animation began. Idle and run go round, death keeps its last frame, and after
 * a fight the figure stands idle. */
export function frameAt(anims: Anims, anim: FigureAnim, seconds: number): number {
  const strip = stripOf(anims, anim);
  const past = seconds - stripSeconds(strip);
  if (anim === "fight" && past >= 0) return frameAt(anims, "idle", past);
  const frame = Math.floor(seconds * strip.fps);
  const once = anim === "fight" || anim === "death";
  return strip.first + (once ? Math.min(strip.count - 1, frame) : frame % strip.count);
}

/** The row from the top for a figure that looks along (x, z) on the ground, seen by a camera at that yaw: its front,
 * its back, looking to the right, or to the left. */
export function facingRow(x: number, z: number, yaw: number): 0 | 1 | 2 | 3 {
  const toCamera = x * Math.sin(yaw) + z * Math.cos(yaw);
  if (toCamera > 0.7) return 0;
  if (toCamera < -0.7) return 1;
  return x * Math.cos(yaw) - z * Math.sin(yaw) > 0 ? 2 : 3;
}
