// Draws the story's pages and backgrounds, and finds the places of panels and balloons.
import type { Box, ComicPage } from "../../src/engine/modes/comic/rules/book";
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";
import { drawBalloon, rounded } from "./balloon";
import { PLACES } from "./places";
import { sprite } from "./sprites";
import { PAGES, type Panel, type StoryPage } from "./story";

const PAGE = { width: 240, height: 360, edge: 5, gap: 5 } as const;

/** The rows of each grid: a row's share of the height, and whether it is one wide panel. */
const GRIDS = {
  two: [
    { part: 0.42, wide: true },
    { part: 0.58, wide: true },
  ],
  four: [
    { part: 0.5, wide: false },
    { part: 0.5, wide: false },
  ],
  top: [
    { part: 0.4, wide: true },
    { part: 0.6, wide: false },
  ],
  bottom: [
    { part: 0.6, wide: false },
    { part: 0.4, wide: true },
  ],
} as const;

/** The places of a page's panels, in the page's pixels. */
function panelBoxes(grid: StoryPage["grid"]): Box[] {
  const { edge, gap } = PAGE;
  const rows = GRIDS[grid];
  const width = PAGE.width - 2 * edge;
  const height = PAGE.height - 2 * edge - (rows.length - 1) * gap;
  const half = (width - gap) / 2;
  let y = edge;
  return rows.flatMap(({ part, wide }): Box[] => {
    const tall = Math.round(height * part);
    const top = y;
    y += tall + gap;
    if (wide) return [[edge, top, width, tall]];
    return [0, 1].map((column) => [Math.round(edge + column * (half + gap)), top, Math.floor(half), tall]);
  });
}

const DEEP_WATER: Readonly<Partial<Record<Ink, Ink>>> = {
  sea2: "sea0",
  sea1: "sea0",
  sea0: "coat0",
  coat0: "night0",
  "#134b74": "#1a3474",
  sand2: "sea0",
  sand1: "coat0",
};

function drawPanel(width: number, height: number, panel: Panel): Drawing {
  const drawing = PLACES[panel.place](width, height, panel);
  if (panel.dark) drawing.repaint((ink) => (ink && DEEP_WATER[ink]) ?? ink);
  for (const [name, x, foot, scale = 1, flip = false] of panel.cast) {
    drawing.stand(sprite(name), width * x, height * foot, { scale, flip });
  }
  return drawing
    .box(0, 0, width, 1, "night0")
    .box(0, height - 1, width, 1, "night0")
    .box(0, 0, 1, height, "night0")
    .box(width - 1, 0, 1, height, "night0");
}

export interface DrawnPage {
  readonly picture: Picture;
  readonly data: ComicPage;
}

export function drawPages(): DrawnPage[] {
  return PAGES.map(({ grid, panels }, index) => {
    const picture = new Drawing(PAGE.width, PAGE.height, "sail2");
    const boxes = panelBoxes(grid);
    const balloons = panels.flatMap((panel, i) => {
      const [x, y, width, height] = boxes[i];
      picture.put(drawPanel(width, height, panel), x, y);
      return panel.say.map((line) => drawBalloon(picture, boxes[i], line, i));
    });
    const parts = boxes.map(([x, y, width, height]) =>
      rounded([x / PAGE.width, y / PAGE.height, width / PAGE.width, height / PAGE.height]),
    );
    const img = `p${String(index).padStart(2, "0")}`;
    return { picture, data: { img, aspect: PAGE.height / PAGE.width, panels: parts, balloons } };
  });
}

/** The colour of the figures' shadows on the grass of the covers. */
const SHADOW = "grass1";

/** The cover. Its title stands in the sky and the menu is below, so the figures are between 20 and 55 % of its height,
 * and so far from its sides that a narrow phone shows all of them. */
function cover(): Picture {
  return PLACES.campo(270, 480, { ground: 0.39, seed: 3 })
    .disc(184, 214, 42, 7, SHADOW)
    .disc(98, 233, 42, 8, SHADOW)
    .disc(156, 258, 15, 4, SHADOW)
    .disc(220, 252, 15, 4, SHADOW)
    .stand(sprite("pinto_capa"), 177, 216, { scale: 3 })
    .stand(sprite("wrigglet_ola"), 84, 236, { scale: 3 })
    .stand(sprite("flor"), 154, 260, { scale: 2 })
    .stand(sprite("flor"), 218, 254, { scale: 2 });
}

/** The cover for wide windows, with the figures on the left below the title, and a meadow for the menu on the right. It
 * is as wide as the widest phones, which would cut off its sky otherwise, and with it the title's place. Windows that are
 * small and less wide don't show its first columns, since there the menu stands close to the figures. */
function wideCover(): Picture {
  return PLACES.campo(540, 240, { ground: 0.5, seed: 3 })
    .disc(159, 206, 42, 7, SHADOW)
    .disc(81, 221, 42, 8, SHADOW)
    .disc(200, 226, 15, 4, SHADOW)
    .stand(sprite("pinto_capa"), 152, 208, { scale: 3 })
    .stand(sprite("wrigglet_ola"), 67, 224, { scale: 3 })
    .stand(sprite("flor"), 198, 228, { scale: 2 });
}

/** Backgrounds of the little games. Those that a game moves down are higher than the stage of 16 by 9, the others are
 * wider, so that the scene goes on beside the stage. */
export const BACKGROUNDS = {
  campo: () => PLACES.campo(320, 240, { seed: 4, ground: 0.27 }),
  mar: () => PLACES.mar(480, 180, { seed: 4 }),
  floresta: () => PLACES.floresta(480, 180, { seed: 4, ground: 0.78 }),
  mato: () => PLACES.mato(320, 220, { seed: 4, ground: 0.5 }),
  capa: cover,
  capa_larga: wideCover,
} as const satisfies Record<string, () => Picture>;
