// Calculates the size of the page, the size of its letters and the place of the camera for a window.
import { clamp } from "../../../core/maths";
import type { Box, ComicPage, PageBalloon } from "./book";
import type { ReadStep } from "./reading";
import type { ReadingMode } from "./save";

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** The height of the two bars, and the free space at the edges, in window pixels. */
const BARS = 102.4;
const EDGES = 24;
/** The height that the bars take from an enlarged panel. */
const ZOOM_BARS = 110;
const ZOOM_FILLS = 0.94;
const LARGEST_ZOOM = 2.6;
/** On a page with only one panel, the camera shows a band of this height, as a share of the page. */
const BAND = 0.5;

/** On a phone held sideways the bars stand beside the page, so that the page has the whole height. `LOW` is the
 * largest height of such a window, and `BESIDE` is the width of both bars. */
const LOW = 560;
const BESIDE = 250;

/** Gives the part of the window that bars and edges leave free. */
function room({ height, width }: Size, bars = BARS, edges = EDGES): Size {
  return height <= LOW && width > height
    ? { width: width - BESIDE, height: height - EDGES / 2 }
    : { width: width - edges, height: height - bars };
}

export function pageSize(window: Size, aspect: number): Size {
  const free = room(window);
  const height = Math.max(0, Math.min(free.height, free.width * aspect));
  return { width: height / aspect, height };
}

/** Gives the box for a balloon's text. It is a little larger than the room in the picture. */
export function letteringBox({ box: [x, y, width, height] }: PageBalloon): Box {
  return [x - 0.09 * width, y - 0.06 * height, 1.18 * width, 1.12 * height];
}

export function letterSize({ size }: PageBalloon, pageHeight: number, textScale: number): number {
  return size * pageHeight * 1.02 * textScale;
}

/** Gives the part of the page that the camera shows, or null for the whole page. */
export function cameraTarget(page: ComicPage, step: ReadStep, window: Size): Box | null {
  if (page.panels.length > 1) return page.panels[step.panel] ?? null;
  const balloon = page.balloons[step.balloon];
  if (!balloon || window.width <= window.height) return null;
  const [, y, , height] = balloon.box;
  const middle = clamp(y + height / 2 + 0.06, BAND / 2, 1 - BAND / 2);
  return [0.04, middle - BAND / 2, 0.92, BAND];
}

export interface CameraShot {
  readonly zoom: number;
  /** How far the page is moved before it is enlarged, in pixels. */
  readonly x: number;
  readonly y: number;
}

export const WHOLE_PAGE: CameraShot = { zoom: 1, x: 0, y: 0 };

/** Gives the camera's place for a panel, which comes to the middle of the window. If the whole width or height of the
 * page fits into the window, the page stays in the middle instead, so that no part of the window is empty. */
export function cameraShot([x, y, width, height]: Box, page: Size, window: Size): CameraShot {
  const free = room(window, ZOOM_BARS, 0);
  const zoom = Math.min(
    LARGEST_ZOOM,
    (ZOOM_FILLS * free.width) / (width * page.width),
    (ZOOM_FILLS * free.height) / (height * page.height),
  );
  return {
    zoom,
    x: page.width * zoom <= free.width ? 0 : (0.5 - x - width / 2) * page.width,
    y: page.height * zoom <= free.height ? 0 : (0.5 - y - height / 2) * page.height,
  };
}

/** A balloon with letters smaller than this is enlarged until they have the size of letters in a book, in window
 * pixels. */
const SMALL_LETTERS = 12;
const BOOK_LETTERS = 15;
const CLOSEST = 4.8;
/** The space below the text of a balloon in the picture, with its outline, in letter heights. */
const DRAWN_EDGE = 0.75;

export function isTooSmall(letters: number, { zoom }: CameraShot): boolean {
  return letters * zoom < SMALL_LETTERS;
}

/** How a balloon is enlarged on a small screen, and how far it is moved, so that it stays inside the window. Lengths
 * are in pixels of the page. */
export interface CloseUp {
  readonly scale: number;
  readonly x: number;
  readonly y: number;
}

/** Gives the close-up of a balloon, or null if its letters are large enough. `letters` is their size on the page. */
export function closeUp(
  balloon: PageBalloon,
  letters: number,
  page: Size,
  shot: CameraShot,
  window: Size,
): CloseUp | null {
  if (!isTooSmall(letters, shot)) return null;
  const { zoom, x, y } = shot;
  const free = room(window);
  const scale = Math.min(CLOSEST, BOOK_LETTERS / (letters * zoom));
  const [left, top, width, height] = letteringBox(balloon);
  /** The balloon grows around its middle. This tells how far it must be moved to its wanted place. */
  const move = (middle: number, wanted: number, size: number, room: number) => {
    const most = Math.max(0, (room / zoom - size * scale) / 2);
    return clamp(wanted, -most, most) - middle;
  };
  const [middleX, middleY] = [
    (left + width / 2 - 0.5) * page.width + x,
    (top + height / 2 - 0.5) * page.height + y,
  ];
  // The balloon grows upwards, so that the tail in the picture still leads to the speaker. Its foot covers the foot of
  // the balloon in the picture.
  const edge = DRAWN_EDGE * letters - 0.06 * balloon.box[3] * page.height;
  const higher = middleY + edge - ((scale - 1) * height * page.height) / 2;
  return {
    scale,
    x: move(middleX, middleX, width * page.width, free.width),
    y: move(middleY, higher, height * page.height, free.height),
  };
}

export interface BalloonLook {
  /** True when the balloon is visible. */
  readonly on: boolean;
  /** True for the balloon that has just appeared. */
  readonly fresh: boolean;
  /** True for balloons of other panels than the current one. */
  readonly dim: boolean;
}

export function balloonLook(
  page: ComicPage,
  steps: readonly ReadStep[],
  step: number,
  balloon: number,
  mode: ReadingMode,
): BalloonLook {
  const at = steps.findIndex((each) => each.balloon === balloon);
  const elsewhere = page.balloons[balloon]?.panel !== steps[step]?.panel;
  return {
    on: at >= 0 && at <= step,
    fresh: at === step,
    dim: mode === "panel" && page.panels.length > 1 && elsewhere,
  };
}
