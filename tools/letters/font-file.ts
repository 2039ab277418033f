// Writes pixel letters as a small TrueType font. The same letters always give the same bytes.

export interface Letter {
  readonly char: string;
  /** The rows from top to bottom, with a # for each pixel. The fifth row stands on the line. */
  readonly rows: readonly string[];
}

/** All measures are in units of the font, of which this many are the size of its letters. */
const EM = 1000;
const PIXEL = 125;
const ROWS_ABOVE = 5;
/** The height of a line above and below the letters' feet. */
const ASCENT = 1030;
const DESCENT = 250;
const ON_THE_LINE = 1;

interface Box {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

interface Glyph {
  readonly width: number;
  readonly box: Box;
  readonly outline: Buffer;
}

const words = (...values: readonly number[]): Buffer => {
  const bytes = Buffer.alloc(2 * values.length);
  values.forEach((value, i) => {
    bytes.writeUInt16BE(value & 0xffff, 2 * i);
  });
  return bytes;
};

const longs = (...values: readonly number[]): Buffer => {
  const bytes = Buffer.alloc(4 * values.length);
  values.forEach((value, i) => {
    bytes.writeUInt32BE(value, 4 * i);
  });
  return bytes;
};

/** Fills up a table, since each begins at a multiple of four bytes. */
const padded = (table: Buffer): Buffer => Buffer.concat([table, Buffer.alloc(-table.length & 3)]);

function checksum(table: Buffer): number {
  let sum = 0;
  for (let at = 0; at < table.length; at += 4) sum = (sum + table.readUInt32BE(at)) >>> 0;
  return sum;
}

/** The pixels of a letter, as one box for each run of them in a row. */
function boxesOf({ rows }: Letter): Box[] {
  return rows.flatMap((row, y) =>
    [...row.matchAll(/#+/g)].map(({ 0: run, index }) => ({
      left: (index + 1) * PIXEL,
      top: (ROWS_ABOVE - y) * PIXEL,
      right: (index + 1 + run.length) * PIXEL,
      bottom: (ROWS_ABOVE - y - 1) * PIXEL,
    })),
  );
}

function makeGlyph(letter: Letter): Glyph {
  const boxes = boxesOf(letter);
  const box = {
    left: Math.min(...boxes.map(({ left }) => left)),
    top: Math.max(...boxes.map(({ top }) => top)),
    right: Math.max(...boxes.map(({ right }) => right)),
    bottom: Math.min(...boxes.map(({ bottom }) => bottom)),
  };
  // The corners go round clockwise, which means that the inside is filled.
  const xs = boxes.flatMap(({ left, right }) => [left, left, right, right]);
  const ys = boxes.flatMap(({ top, bottom }) => [bottom, top, top, bottom]);
  const steps = (values: readonly number[]) =>
    words(...values.map((value, i) => value - (values[i - 1] ?? 0)));
  const outline = Buffer.concat([
    words(boxes.length, box.left, box.bottom, box.right, box.top),
    words(...boxes.map((_, i) => 4 * i + 3), 0),
    Buffer.alloc(xs.length, ON_THE_LINE),
    steps(xs),
    steps(ys),
  ]);
  return { width: box.right + PIXEL, box, outline: padded(outline) };
}

/** Tells which glyph each character has: a segment for every letter, and the one that ends the list. */
function characterTable(letters: readonly Letter[]): Buffer {
  const codes = [...letters.map(({ char }) => char.charCodeAt(0)), 0xffff];
  const count = codes.length;
  const half = 2 ** Math.floor(Math.log2(count));
  const segments = Buffer.concat([
    words(2 * count, 2 * half, Math.log2(half), 2 * (count - half)),
    words(...codes, 0, ...codes),
    words(...codes.map((code, i) => (code === 0xffff ? 1 : i + 1 - code))),
    words(...codes.map(() => 0)),
  ]);
  return Buffer.concat([words(0, 1, 3, 1), longs(12), words(4, segments.length + 6, 0), segments]);
}

function nameTable(name: string): Buffer {
  const text = Buffer.from(name, "utf16le").swap16();
  const ids = [1, 2, 3, 4, 6];
  const records = ids.map((id) => words(3, 1, 0x409, id, text.length, 0));
  return Buffer.concat([words(0, ids.length, 6 + 12 * ids.length), ...records, text]);
}

/** Returns the file's bytes. The letters have to be in the order of their codes. */
export function encodeFont(name: string, letters: readonly Letter[]): Buffer {
  // The first glyph stands for all characters that the font lacks.
  const glyphs = [{ char: "", rows: ["####", "#  #", "#  #", "#  #", "####"] }, ...letters].map(makeGlyph);
  const starts = [0];
  for (const { outline } of glyphs) starts.push(starts.at(-1)! + outline.length);
  const left = Math.min(...glyphs.map(({ box }) => box.left));
  const right = Math.max(...glyphs.map(({ box }) => box.right));
  const top = Math.max(...glyphs.map(({ box }) => box.top));
  const bottom = Math.min(...glyphs.map(({ box }) => box.bottom));
  const widest = Math.max(...glyphs.map(({ width }) => width));
  const codes = letters.map(({ char }) => char.charCodeAt(0));
  const mostBoxes = Math.max(...glyphs.map(({ outline }) => outline.readUInt16BE(0)));

  const head = Buffer.concat([
    longs(0x10000, 0x10000, 0, 0x5f0f3cf5),
    words(0b11, EM),
    Buffer.alloc(16),
    words(left, bottom, right, top, 0, 8, 2, 1, 0),
  ]);
  const tables: readonly (readonly [tag: string, data: Buffer])[] = [
    [
      "OS/2",
      Buffer.concat([
        words(0, widest, 400, 5, 0, 650, 700, 0, 140, 650, 700, 0, 480, 50, 260, 0),
        Buffer.alloc(10),
        longs(1, 0, 0, 0),
        Buffer.from("NONE"),
        words(0x40, codes[0], codes.at(-1)!, ASCENT, -DESCENT, 0, ASCENT, DESCENT),
      ]),
    ],
    ["cmap", characterTable(letters)],
    ["glyf", Buffer.concat(glyphs.map(({ outline }) => outline))],
    ["head", head],
    [
      "hhea",
      words(1, 0, ASCENT, -DESCENT, 0, widest, left, PIXEL, right, 1, 0, 0, 0, 0, 0, 0, 0, glyphs.length),
    ],
    ["hmtx", words(...glyphs.flatMap(({ box, width }) => [width, box.left]))],
    ["loca", longs(...starts)],
    ["maxp", words(1, 0, glyphs.length, 4 * mostBoxes, mostBoxes, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0)],
    ["name", nameTable(name)],
    ["post", Buffer.concat([longs(0x30000, 0), words(-100, 50), longs(0, 0, 0, 0, 0)])],
  ];

  const half = 2 ** Math.floor(Math.log2(tables.length));
  const entries: Buffer[] = [];
  let at = 12 + 16 * tables.length;
  for (const [tag, data] of tables) {
    entries.push(Buffer.from(tag), longs(checksum(padded(data)), at, data.length));
    at += padded(data).length;
  }
  const file = Buffer.concat([
    longs(0x10000),
    words(tables.length, 16 * half, Math.log2(half), 16 * (tables.length - half)),
    ...entries,
    ...tables.map(([, data]) => padded(data)),
  ]);
  // The head holds what the sum of the whole file lacks to a fixed number.
  const headAt = file.indexOf(head);
  file.writeUInt32BE((0xb1b0afba - checksum(file)) >>> 0, headAt + 8);
  return file;
}
