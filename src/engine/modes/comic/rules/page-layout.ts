// Where page, letters and camera go in a window, as plain numbers.
import { clamp } from "../../../core/maths";
import type { Box, ComicPage, PageBalloon } from "./book";
import type { ReadStep } from "./reading";
import type { ReadingMode } from "./save";

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** What the two bars and the edges take. */
const BARS = 102.4;
const EDGES = 24;
/** What the bars take from a zoomed panel. */
const ZOOM_BARS = 110;
const ZOOM_FILLS = 0.94;
const LARGEST_ZOOM = 2.6;
/** Height of the band that follows the balloons down a page of one panel. */
const BAND = 0.5;

/** On a phone held sideways the bars stand beside the page, which then has all the height. */
const LOW = 560;
const BESIDE = 250;

/** What bars and edges leave of the window. */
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

/** The box for the letters is a little larger than the room that the picture leaves them. */
export function letteringBox({ box: [x, y, width, height] }: PageBalloon): Box {
  return [x - 0.09 * width, y - 0.06 * height, 1.18 * width, 1.12 * height];
}

export function letterSize({ size }: PageBalloon, pageHeight: number, textScale: number): number {
  return size * pageHeight * 1.02 * textScale;
}

/** What the camera looks at; null for the whole page. */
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
  /** Pixels by which the page moves before it is zoomed. */
  readonly x: number;
  readonly y: number;
}

export const WHOLE_PAGE: CameraShot = { zoom: 1, x: 0, y: 0 };

/** Brings a panel to the middle of the window. Where the page has room in its whole width or height, it stays in the
 * middle itself: else a third of the window would be blank. */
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

/** Letters that are shown smaller than this come closer, until they are as high as a line in a book. */
const SMALL_LETTERS = 12;
const BOOK_LETTERS = 15;
const CLOSEST = 4.8;

export function isTooSmall(letters: number, { zoom }: CameraShot): boolean {
  return letters * zoom < SMALL_LETTERS;
}

/** How the balloon that is read now comes closer on a small screen: by how much, and how far aside, in pixels of the
 * page, so that it stays in the window. */
export interface CloseUp {
  readonly scale: number;
  readonly x: number;
  readonly y: number;
}

/** `letters` is their size on the page. Null where they are large enough. */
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
  /** It grows around its middle, counted from the window's, and is then moved to where it is wanted. */
  const move = (middle: number, wanted: number, size: number, room: number) => {
    const most = Math.max(0, (room / zoom - size * scale) / 2);
    return clamp(wanted, -most, most) - middle;
  };
  const [middleX, middleY] = [
    (left + width / 2 - 0.5) * page.width + x,
    (top + height / 2 - 0.5) * page.height + y,
  ];
  // Upwards, so that the drawn tail still leads to the speaker.
  const higher = middleY - ((scale - 1) * height * page.height) / 2;
  return {
    scale,
    x: move(middleX, middleX, width * page.width, free.width),
    y: move(middleY, higher, height * page.height, free.height),
  };
}

export interface BalloonLook {
  readonly on: boolean;
  /** The one that has just come. */
  readonly fresh: boolean;
  /** Of another panel than the one read now. */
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
