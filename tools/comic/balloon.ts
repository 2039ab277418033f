// Draws a speech balloon into its panel, large enough for the longest of the five languages, and finds the place for
// its text.
import { TEXTS } from "../../games/playground/texts/comic-texts";
import type { Box, PageBalloon } from "../../src/engine/modes/comic/rules/book";
import { letterSize } from "../../src/engine/modes/comic/rules/page-layout";
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";
import type { Line } from "./story";

/** Height of a letter as a share of its panel's width. So letters have the same size in every panel on a phone. */
const LETTER = 0.0325;
const LINE_HEIGHT = 1.12;
/** The best ratios of width to height. A caption is a strip. */
const SHAPE = 2.2;
const CAPTION_SHAPE = 4.5;
const SPIKES = 14;

const FACES: Readonly<Record<string, Ink>> = { speech: "sea5", caption: "gold3", shout: "gold2" };

/** Widths of the lettering's characters, in letter heights. All others are as wide as most small letters. */
const WIDTHS: readonly (readonly [signs: RegExp, width: number])[] = [
  [/[\u2e80-\uffff]/, 1],
  [/[iljí.,;:!¡'’]/, 0.26],
  [/[ ftr1I“”-]/, 0.39],
  [/[mMWGHNQX…]/, 0.8],
  [/[w\p{Lu}]/u, 0.62],
];
const SMALL_LETTER = 0.52;

const signWidth = (sign: string) => WIDTHS.find(([signs]) => signs.test(sign))?.[1] ?? SMALL_LETTER;
const textWidth = (text: string) => [...text].reduce((width, sign) => width + signWidth(sign), 0);

interface Lines {
  readonly count: number;
  /** The width of the longest line. */
  readonly width: number;
}

/** Breaks a text into lines of at most this width. The width is infinite when a word is wider than that. All widths
 * are in letter heights. */
function breakLines(text: string, most: number): Lines {
  const words = /[\u2e80-\uffff]/.test(text) ? [...text] : text.split(" ").map((word) => `${word} `);
  let count = 1;
  let used = 0;
  let width = 0;
  for (const word of words) {
    // The blank after a line's last word needs no room.
    const needs = textWidth(word.trimEnd());
    if (needs > most) return { count, width: Infinity };
    if (used + needs > most) {
      count++;
      used = 0;
    }
    width = Math.max(width, used + needs);
    used += textWidth(word);
  }
  return { count, width };
}

/** Width and height of the text, in letter heights. */
function roomFor(text: string, widest: number, shape: number): readonly [width: number, height: number] {
  const languages = [text, ...Object.values(TEXTS[text] ?? {})];
  const shapes = Array.from({ length: 80 }, (_, i) => {
    const broken = languages.map((each) => breakLines(each, 3 + i * 0.25));
    const width = Math.max(...broken.map((each) => each.width));
    const lines = Math.max(...broken.map(({ count }) => count));
    return [width + 0.5, lines * LINE_HEIGHT + 0.2] as const;
  }).filter(([width]) => width < widest);
  const oddness = ([width, height]: readonly [number, number]) => Math.abs(Math.log(width / height / shape));
  const [best] = shapes.sort((a, b) => oddness(a) - oddness(b));
  if (!best) throw new Error(`No balloon in this panel has room for "${text}".`);
  return best;
}

interface Frame {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly foot: number;
}

/** Draws the balloon on the page. `panel` is in the page's pixels. */
export function drawBalloon(page: Picture, panel: Box, line: Line, index: number): PageBalloon {
  const [panelX, panelY, panelWidth, panelHeight] = panel;
  const size = (LETTER * panelWidth) / page.width;
  const em = letterSize({ panel: index, box: panel, text: line.text, size }, page.height, 1);
  const shape = line.kind === "caption" ? CAPTION_SHAPE : SHAPE;
  const room = roomFor(line.text, panelWidth / em - 1.7, shape);
  const [width, height] = room.map((part) => part * em);
  const pad = em * 0.6;
  const reach = width / 2 + pad + 2;
  const middle = Math.min(
    panelX + panelWidth - reach,
    Math.max(panelX + reach, panelX + line.x * panelWidth),
  );
  const top = panelY + Math.max(line.top * panelHeight, 3) + pad;
  const left = middle - width / 2;
  const frame: Frame = {
    left: Math.round(left - pad),
    top: Math.round(top - pad),
    right: Math.round(left + width + pad),
    foot: Math.round(top + height + pad),
  };
  const sheet = new Drawing(page.width, page.height);
  drawFrame(sheet, frame, line.kind ?? "speech", em);
  if (line.from) {
    const mouth = [panelX + line.from[0] * panelWidth, panelY + line.from[1] * panelHeight] as const;
    drawTail(sheet, frame, middle, mouth, em);
  }
  sheet.rim(line.kind === "caption" ? "wood1" : "night0");
  page.put(insidePanel(sheet, panel));
  const box = [left / page.width, top / page.height, width / page.width, height / page.height] as const;
  return { panel: index, box: rounded(box), text: line.text, size: round(size) };
}

function cornerRadius({ top, foot }: Frame, kind: string, em: number): number {
  return kind === "caption" ? 0 : Math.min(em * 1.1, (foot - top) / 2);
}

function drawFrame(sheet: Drawing, frame: Frame, kind: string, em: number): void {
  const { left, top, right, foot } = frame;
  const face = FACES[kind];
  const radius = cornerRadius(frame, kind, em);
  const beyond = (at: number, low: number, high: number) =>
    Math.max(0, low + radius - at - 0.5, at + 0.5 - (high - radius));
  sheet.repaint((_, x, y) => {
    const inside = x >= left && x < right && y >= top && y < foot;
    return inside && Math.hypot(beyond(x, left, right), beyond(y, top, foot)) <= radius ? face : null;
  });
  if (kind !== "shout") return;
  const [x, y, width, height] = [(left + right) / 2, (top + foot) / 2, right - left, foot - top];
  for (let i = 0; i < SPIKES; i++) {
    const angle = (i / SPIKES) * Math.PI * 2;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const [rootX, rootY] = [x + cos * width * 0.36, y + sin * height * 0.36];
    sheet.shape(
      [
        [rootX - sin * 7, rootY + cos * 7],
        [x + cos * width * 0.62, y + sin * height * 0.78],
        [rootX + sin * 7, rootY - cos * 7],
      ],
      face,
    );
  }
}

/** Draws the balloon's tail. It points to the speaker's mouth, but is never long. */
function drawTail(
  sheet: Drawing,
  frame: Frame,
  middle: number,
  [mouthX, mouthY]: readonly [number, number],
  em: number,
): void {
  const { left, right, foot } = frame;
  const radius = cornerRadius(frame, "speech", em);
  const root = Math.min(right - radius - 3, Math.max(left + radius + 3, middle + (mouthX - middle) * 0.4));
  const part = Math.min(1, (em * 2.6) / Math.max(1, Math.hypot(mouthX - root, mouthY - foot)));
  sheet.shape(
    [
      [root - em * 0.55, foot - 2],
      [root + em * 0.55, foot - 2],
      [root + (mouthX - root) * part, foot + (mouthY - foot) * part],
    ],
    "sea5",
  );
}

function insidePanel(sheet: Drawing, [left, top, width, height]: Box): Drawing {
  return sheet.repaint((ink, x, y) =>
    x > left && y > top && x < left + width - 1 && y < top + height - 1 ? ink : null,
  );
}

const round = (part: number): number => Math.round(part * 1e4) / 1e4;
export const rounded = ([x, y, width, height]: Box): Box => [round(x), round(y), round(width), round(height)];
