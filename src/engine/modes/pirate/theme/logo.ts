// The logo: BRINE over WAKE, cut from planks and bent like a ship's rail. WAKE stands in the water.
import { PAINTS, type Paint } from "../../../kit/cards/paints";
import { svg } from "../../../kit/cards/shapes";

interface Letter {
  width: number;
  outline: string;
  holes?: readonly string[];
}

/** The letters' shapes, 100 units high. */
const LETTERS: Readonly<Record<string, Letter>> = {
  B: {
    width: 74,
    outline: "0,0 55,0 71,13 71,37 62,48 74,60 74,86 58,100 0,100",
    holes: ["27,22 42,22 45,26 45,35 41,39 27,39", "27,60 43,60 47,64 47,73 43,78 27,78"],
  },
  R: {
    width: 77,
    outline: "0,0 56,0 73,14 73,45 61,57 77,100 48,100 36,66 27,66 27,100 0,100",
    holes: ["27,22 43,22 46,26 46,40 42,45 27,45"],
  },
  I: { width: 28, outline: "0,0 28,0 28,100 0,100" },
  N: { width: 80, outline: "0,0 27,0 53,46 53,0 80,0 80,100 53,100 27,54 27,100 0,100" },
  E: { width: 64, outline: "0,0 62,0 58,23 27,23 27,38 53,38 49,60 27,60 27,77 60,77 64,100 0,100" },
  W: { width: 114, outline: "0,0 28,0 37,55 47,14 67,14 77,55 86,0 114,0 95,100 68,100 57,56 46,100 19,100" },
  A: {
    width: 90,
    outline: "27,0 63,0 90,100 61,100 57,84 33,84 29,100 0,100",
    holes: ["45,26 53,63 37,63"],
  },
  K: { width: 82, outline: "0,0 27,0 27,36 48,0 80,0 55,47 82,100 51,100 27,60 27,100 0,100" },
};
const GAP = 8;
/** Pairs of letters that stand closer together than others, and by how much. */
const CLOSER: Readonly<Record<string, number>> = { WA: -14 };

const OUTLINE = 9;
const EDGE = 5;
const MARGIN = OUTLINE + 3;

interface WordStyle {
  readonly face: Paint;
  readonly light: Paint;
  readonly dark: Paint;
  readonly side: Paint;
  /** Height of the side below the letters' faces. */
  readonly depth: number;
  /** How far the ends of the word rise at the top and at the bottom, and how much wider the top is. */
  readonly bend: readonly [top: number, foot: number, spread: number];
  /** Height below which the letters are under water. */
  readonly waterLine?: number;
  /** SVG that is drawn on the letters' faces. */
  readonly inside?: string;
}

function bent(x: number, y: number, half: number, [top, foot, spread]: WordStyle["bend"]): string {
  const u = x / half;
  const t = y / 100;
  const rise = u * u * (top * (1 - t) + foot * t);
  return `${(x * (1 + spread * (1 - t))).toFixed(1)},${(y - rise).toFixed(1)}`;
}

/** One path with all letters round the middle, and the width of the word. */
function outline(text: string, bend: WordStyle["bend"]): { path: string; width: number } {
  const letters: { letter: Letter; x: number }[] = [];
  let width = 0;
  [...text].forEach((sign, i) => {
    if (i > 0) width += GAP + (CLOSER[text.slice(i - 1, i + 1)] ?? 0);
    letters.push({ letter: LETTERS[sign], x: width });
    width += LETTERS[sign].width;
  });
  const loop = (points: string, left: number) => {
    const corners = points.split(" ").map((point) => {
      const [x = 0, y = 0] = point.split(",").map(Number);
      return bent(x + left - width / 2, y, width / 2, bend);
    });
    return `M${corners.join("L")}Z`;
  };
  const path = letters
    .flatMap(({ letter, x }) => [letter.outline, ...(letter.holes ?? [])].map((points) => loop(points, x)))
    .join("");
  return { path, width };
}

function word(text: string, style: WordStyle): string {
  const { face, light, dark, side, depth, bend, waterLine, inside = "" } = style;
  const { path, width } = outline(text, bend);
  const up = Math.max(bend[0], bend[1]);
  const copy = (y: number, paint: Paint) => `<use href="#word" y="${y}" fill="${PAINTS[paint]}"/>`;
  // The sides are drawn in half steps, since larger ones would give slanted edges teeth.
  const sides = (paint: Paint) =>
    Array.from({ length: depth * 2 }, (_, i) => copy(depth - i / 2, paint)).join("");
  // A face minus the same face moved a little leaves an edge.
  const around = `M${-width},-90H${width}V190H${-width}Z`;
  const edge = (shift: number, paint: Paint) =>
    `<path d="${around}${path}" transform="translate(0 ${shift})" fill="${PAINTS[paint]}" fill-rule="evenodd"/>`;
  const ink = PAINTS.night0;
  const outlines = Array.from({ length: depth / 2 + 1 }, (_, i) => `<use href="#word" y="${2 * i}"/>`);
  const underWater =
    waterLine === undefined
      ? ""
      : `<clipPath id="water"><rect x="${-width}" y="${waterLine}" width="${2 * width}" height="200"/></clipPath>
        <g clip-path="url(#water)">${sides("sea0")}</g>`;
  return svg(
    `${-width / 2 - MARGIN} ${-MARGIN - up} ${width + 2 * MARGIN} ${100 + depth + 2 * MARGIN + up}`,
    `<defs>
      <path id="word" d="${path}" fill-rule="evenodd"/>
      <clipPath id="face"><path d="${path}" clip-rule="evenodd"/></clipPath>
    </defs>
    <g fill="${ink}" stroke="${ink}" stroke-width="${2 * OUTLINE}" stroke-linejoin="round">${outlines.join("")}</g>
    ${sides(side)}${underWater}${copy(0, face)}
    <g clip-path="url(#face)">${edge(EDGE, light)}${edge(-EDGE, dark)}${inside}</g>`,
  );
}

/** A zigzag of waves from the left to the right end of a word, with water below it. */
function waves(y: number, height: number, paint: Paint, shift = 0): string {
  const length = 34;
  let path = `M-260,150V${y}`;
  for (let x = shift - 250; x <= 250; x += length) {
    const rise = 9 * (x / 185) ** 2;
    path += `L${x},${(y - height - rise).toFixed(1)}L${(x + 0.62 * length).toFixed(1)},${(y + height / 2 - rise).toFixed(1)}`;
  }
  return `<path d="${path}V150Z" fill="${PAINTS[paint]}"/>`;
}

export function brineSvg(): string {
  return word("BRINE", {
    face: "sail2",
    light: "sea5",
    dark: "sail1",
    side: "sail0",
    depth: 11,
    bend: [4, 11, 0.03],
  });
}

export function wakeSvg(): string {
  return word("WAKE", {
    face: "gold2",
    light: "gold3",
    dark: "gold1",
    side: "gold0",
    depth: 14,
    bend: [20, 9, 0.02],
    waterLine: 74,
    inside: waves(66, 6, "sea5") + waves(72, 6, "sea2") + waves(86, 5, "sea1", 12),
  });
}
