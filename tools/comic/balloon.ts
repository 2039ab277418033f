// Draws a speech balloon into its panel, large enough for the longest of the five languages, and finds the place for
// its text.
import { TEXTS } from "../../games/playground/texts/comic-texts";
import type { Box, PageBalloon } from "../../src/engine/modes/comic/rules/book";
import { letterSize } from "../../src/engine/modes/comic/rules/page-layout";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";
import { Drawing } from "./kit/drawing";
import type { Line } from "./story";

/** Height of a letter as a share of its panel's width. So letters have the same size in every panel on a phone. */
const LETTER = 0.0325;
const LINE_HEIGHT = 1.12;
/** The best ratio of width to height. */
const SHAPE = 2.2;
const SPIKES = 14;

const FACES: Readonly<Record<string, Ink>> = { speech: "sea5", caption: "gold3", shout: "gold2" };

/** Width of a character in letter heights, rather too wide than too narrow. */
function signWidth(sign: string): number {
  if (sign > "\u2e80") return 1;
  return /\p{Lu}/u.test(sign) ? 0.7 : 0.56;
}

const textWidth = (text: string) => [...text].reduce((width, sign) => width + signWidth(sign), 0);

/** The number of lines that a text needs; infinite when a word is wider than the line. Widths are in letter
 * heights. */
function lineCount(text: string, width: number): number {
  const words = /[\u2e80-\uffff]/.test(text) ? [...text] : text.split(" ").map((word) => `${word} `);
  let lines = 1;
  let used = 0;
  for (const word of words) {
    // The blank after a line's last word needs no room.
    const needs = textWidth(word) - 0.3;
    if (needs > width) return Infinity;
    if (used + needs > width) {
      lines++;
      used = 0;
    }
    used += textWidth(word);
  }
  return lines;
}

/** Width and height of the text, in letter heights. */
function roomFor(text: string, widest: number): readonly [width: number, height: number] {
  const languages = [text, ...Object.values(TEXTS[text] ?? {})];
  const shapes = Array.from({ length: 40 }, (_, i) => {
    const width = 4 + i * 0.5;
    const lines = Math.max(...languages.map((each) => lineCount(each, width)));
    return [width + 0.3, lines * LINE_HEIGHT + 0.2] as const;
  }).filter(([width, height]) => width < widest && Number.isFinite(height));
  const oddness = ([width, height]: readonly [number, number]) => Math.abs(width / height - SHAPE);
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
  const [width, height] = roomFor(line.text, panelWidth / em - 1.7).map((part) => part * em) as [
    number,
    number,
  ];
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

export const round = (part: number): number => Math.round(part * 1e4) / 1e4;
export const rounded = ([x, y, width, height]: Box): Box => [round(x), round(y), round(width), round(height)];
