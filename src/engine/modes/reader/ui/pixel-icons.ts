// Small coloured pictures in the pixels of the village. They take the place of emoji, which look different on each device.
import { type Markup, raw } from "../../../core/markup";

const COLOURS: Readonly<Record<string, string>> = {
  w: "#fff6e0",
  c: "#d8c090",
  r: "#e2483a",
  R: "#a82a34",
  y: "#ffd84a",
  o: "#f08a24",
  O: "#c8501c",
  b: "#8a4f2a",
  B: "#5a3220",
  g: "#3fae5a",
};

/** One letter is one pixel, and a dot is none. */
const PICTURES = {
  "♡": [
    "..www...www..",
    ".wwwww.wwwww.",
    "www..www..www",
    "ww....w....ww",
    "ww.........ww",
    "www.......www",
    ".www.....www.",
    "..www...www..",
    "...www.www...",
    "....wwwww....",
    ".....www.....",
    "......w......",
  ],
  "💛": [
    "..yyy...yyy..",
    ".yywyy.yyyyy.",
    "yywwyyyyyyyyo",
    "yywyyyyyyyyyo",
    "yyyyyyyyyyyyo",
    "yyyyyyyyyyyoo",
    ".yyyyyyyyyoo.",
    "..yyyyyyyoo..",
    "...yyyyyoo...",
    "....yyyoo....",
    ".....yoo.....",
    "......o......",
  ],
  "🔖": [
    ".rrrrrrrr.",
    "rrrrrrrrRR",
    "rryyyyyyRR",
    "rrrrrrrrRR",
    "rrrrrrrrRR",
    "rrrrrrrrRR",
    "rrrrrrrrRR",
    "rrrrrrrrRR",
    "rryyyyyyRR",
    "rrrrrrrrRR",
    "rrrr..rrRR",
    "rrr....rRR",
    "rr......RR",
  ],
  "📖": [
    "..wwww...wwww..",
    ".wwwwww.wwwwww.",
    "bwcccww.wwcccwb",
    "bwwwwwwcwwwwwwb",
    "bwcccwwcwwcccwb",
    "bwwwwwwcwwwwwwb",
    "bwcccwwcwwcccwb",
    "bwwwwwwcwwwwwwb",
    "bwwwwwwcwwwwwwb",
    "bbbbwwwcwwwbbbb",
    ".BBBbbBbBbbBBB.",
  ],
  "💬": [
    "..wwwwwwwww..",
    ".wwwwwwwwwww.",
    "wwwwwwwwwwwww",
    "wwwgggggggwww",
    "wwgggggggggww",
    "wwggwwwwwggww",
    "wwggwwwwwggww",
    "wwwwwwwwwwwww",
    ".wwwwwwwwwww.",
    "..wwwwwwwww..",
    ".www.........",
    "ww...........",
  ],
  "🔥": [
    "....o.....",
    "...oo.....",
    "...ooo..o.",
    "..oooo..oo",
    ".oooooo.oo",
    ".oooyooooo",
    "oooyyyoooo",
    "ooyyyyyyoo",
    "ooyywwyyoo",
    "Ooyywwyyoo",
    ".Oyywwyyo.",
    "..OyyyyO..",
  ],
} as const;

/** Draws the picture for an emoji, which stays in the text of the page as the picture's name. */
export function pixelIcon(emoji: keyof typeof PICTURES): Markup {
  const rows: readonly string[] = PICTURES[emoji];
  const paths = [...new Set(rows.join("").replaceAll(".", ""))].map((letter) => {
    const dots = rows.flatMap((row, y) =>
      [...row].map((dot, x) => (dot === letter ? `M${x} ${y}h1v1h-1z` : "")),
    );
    return `<path fill="${COLOURS[letter]}" d="${dots.join("")}"/>`;
  });
  const [width, height] = [rows[0].length, rows.length];
  return raw(
    `<svg class="bf-pixels" style="--w:${width};--h:${height}" viewBox="0 0 ${width} ${height}" aria-hidden="true"><desc>${emoji}</desc>${paths.join("")}</svg>`,
  );
}
