// The country beside the siege's road: farms, a mill, ponds, and the cheeses for which the kingdom is famous.
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";

interface Plot {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
}

/** Ploughed ground with cut corners, and grass that hangs over its edge. */
function soil(drawing: Drawing, { x, y, w, h }: Plot): Drawing {
  drawing.box(x + 2, y, w - 4, h, "soil0").box(x, y + 2, w, h - 4, "soil0");
  drawing.box(x + 2, y + 1, w - 4, 1, "soil1").box(x + 1, y + 3, w - 2, h - 6, "soil1");
  for (let at = x + 3; at < x + w - 3; at += 5)
    drawing.dot(at, y + h, "turf0").dot(at + 1, y + h - 1, "turf0");
  return drawing;
}

/** Rows of wheat, with light on the ears and shade between the stalks. */
function wheat(drawing: Drawing, plot: Plot): Drawing {
  soil(drawing, plot);
  const { x, y, w, h } = plot;
  for (let top = y + 2; top + 5 < y + h; top += 6) {
    for (let at = x + 3; at < x + w - 3; at++) {
      const ear = (at * 7 + top * 3) % 5;
      drawing.box(at, top + (ear === 0 ? 0 : 1), 1, 2, ear < 3 ? "gold3" : "gold2");
      drawing.box(at, top + 3, 1, 2, at % 3 === 0 ? "gold0" : "gold1");
    }
  }
  return drawing;
}

function cabbages(drawing: Drawing, plot: Plot): Drawing {
  soil(drawing, plot);
  const { x, y, w, h } = plot;
  for (let top = y + 5, row = 0; top + 3 < y + h; top += 8, row++) {
    drawing.box(x + 3, top + 3, w - 6, 1, "soil0");
    for (let at = x + 6; at < x + w - 4; at += 8)
      drawing
        .ball(at, top, 3, 3, row % 2 ? ["red0", "red2", "red3"] : ["grass1", "grass3", "grass4"])
        .box(at - 2, top + 3, 5, 1, "wood1");
  }
  return drawing;
}

/** A house seen from the front and a little from above. Its foot is at `y`. */
function house(drawing: Drawing, x: number, y: number, roof: readonly [Ink, Ink, Ink]): Drawing {
  const [shade, face, light] = roof;
  drawing
    .box(x + 3, y - 12, 20, 12, "sail1")
    .box(x + 18, y - 12, 5, 12, "sail0")
    .box(x + 3, y - 12, 20, 2, "wood2")
    .box(x + 3, y - 2, 20, 2, "stone2")
    .box(x + 17, y - 24, 4, 7, "stone2")
    .box(x + 17, y - 24, 2, 7, "stone3");
  for (let row = 0; row < 10; row++) {
    const left = x + Math.max(0, 5 - row);
    const width = 26 - 2 * Math.max(0, 5 - row);
    drawing.box(left, y - 21 + row, width, 1, row % 3 === 2 ? shade : row < 2 ? light : face);
    for (let at = left + ((row >> 1) % 3) + 2; at < left + width; at += 6)
      drawing.dot(at, y - 21 + row, row % 3 === 0 ? shade : face);
  }
  return drawing
    .box(x + 6, y - 8, 5, 8, "wood1")
    .box(x + 7, y - 7, 3, 7, "wood2")
    .box(x + 14, y - 8, 5, 4, "wood1")
    .box(x + 15, y - 8, 3, 3, "gold2");
}

function hay(drawing: Drawing, x: number, y: number): Drawing {
  return drawing
    .ball(x, y, 5.5, 4.5, ["gold1", "gold2", "gold3"], 3)
    .box(x - 2, y - 1, 4, 1, "gold1")
    .box(x - 1, y + 1, 4, 1, "gold1");
}

function farm(): Picture {
  const yard = new Drawing(64, 50);
  const buildings = house(new Drawing(64, 50), 2, 47, ["red0", "red1", "red2"]);
  wheat(yard, { x: 24, y: 6, w: 39, h: 38 });
  hay(buildings, 36, 43);
  return yard.put(buildings.rim("night0"));
}

function garden(): Picture {
  const yard = cabbages(new Drawing(64, 50), { x: 1, y: 10, w: 43, h: 36 });
  const cottage = house(new Drawing(64, 50), 37, 36, ["coat0", "coat1", "coat2"]);
  const scarecrow = new Drawing(64, 50)
    .box(20, 3, 2, 17, "wood2")
    .box(13, 9, 16, 2, "wood3")
    .box(17, 9, 8, 7, "violet0")
    .ball(21, 5, 3, 3, ["sand1", "sand2", "sand3"])
    .box(16, 2, 10, 1, "wood2")
    .box(18, 0, 6, 2, "wood3");
  return yard.put(cottage.rim("night0")).put(scarecrow.rim("night0"));
}

/** A mill. `turn` chooses one of two positions of its sails. */
function mill(turn: number): Picture {
  const tower = new Drawing(52, 52).shape(
    [
      [18, 18],
      [34, 18],
      [38, 49],
      [14, 49],
    ],
    "sail1",
  );
  tower.shape(
    [
      [29, 18],
      [34, 18],
      [38, 49],
      [31, 49],
    ],
    "sail0",
  );
  for (const [x, y] of [
    [19, 26],
    [27, 32],
    [18, 39],
    [33, 41],
  ])
    tower.box(x, y, 3, 1, "sand0");
  tower
    .shape(
      [
        [26, 7],
        [37, 19],
        [15, 19],
      ],
      "red1",
    )
    .shape(
      [
        [26, 7],
        [27, 19],
        [15, 19],
      ],
      "red2",
    )
    .box(23, 40, 7, 9, "wood1")
    .box(24, 41, 5, 8, "wood2")
    .box(24, 28, 4, 5, "night1")
    .box(25, 28, 2, 4, "gold2");
  const sails = new Drawing(52, 52);
  const first = turn ? Math.PI / 4 : 0.12;
  for (let arm = 0; arm < 4; arm++) {
    const angle = first + (arm * Math.PI) / 2;
    const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
    const at = (along: number, aside: number) =>
      [26 + dx * along - dy * aside, 19 + dy * along + dx * aside] as const;
    sails.shape([at(5, 0), at(18, 0), at(18, 5), at(5, 5)], "sail2");
    for (const along of [9, 13.5]) sails.stroke(at(along, 1), at(along, 4), "sand1");
    sails.stroke(at(0, 0), at(18, 0), "wood2");
  }
  sails.ball(26, 19, 2.4, 2.4, ["wood1", "wood3", "wood4"]);
  const yard = new Drawing(52, 52).box(10, 49, 32, 2, "turf0").box(14, 50, 24, 2, "grass1");
  return yard.put(hay(tower, 44, 45).rim("night0")).put(sails.rim("night0"));
}

/** A cheese as large as a house with a piece cut out, and the piece beside it. */
function cheese(): Picture {
  const wheel = new Drawing(64, 46)
    .ball(25, 29, 23, 13, ["gold1", "gold1", "gold1"], 2)
    .box(2, 19, 46, 10, "gold1")
    .ball(25, 19, 23, 12, ["gold2", "gold2", "gold2"], 2)
    .ball(23, 17, 17, 8, ["gold2", "gold3", "gold3"], 2)
    .shape(
      [
        [26, 18],
        [43, 29],
        [43, 42],
        [26, 31],
      ],
      "gold2",
    )
    .shape(
      [
        [26, 18],
        [30, 32],
        [30, 44],
        [26, 31],
      ],
      "gold1",
    );
  for (const [x, y, r] of [
    [12, 17, 3],
    [22, 11, 2.4],
    [35, 14, 2.8],
    [8, 30, 2.4],
    [18, 36, 2.6],
    [35, 31, 2],
  ])
    wheel.ball(x, y, r, r * 0.8, ["gold0", "gold0", "gold1"], 2);
  const piece = new Drawing(64, 46)
    .shape(
      [
        [46, 31],
        [62, 35],
        [62, 43],
        [46, 44],
      ],
      "gold2",
    )
    .shape(
      [
        [46, 31],
        [56, 28],
        [62, 35],
      ],
      "gold3",
    )
    .ball(55, 39, 2, 1.8, ["gold0", "gold0", "gold1"], 2);
  return new Drawing(64, 46).put(wheel.rim("night0")).put(piece.rim("night0"));
}

/** Water with a sandy shore in the grass. */
export function pool(drawing: Drawing, x: number, y: number, rx: number, ry: number): Drawing {
  return drawing
    .ball(x, y, rx, ry, ["turf0", "turf0", "turf0"], 2.4)
    .ball(x, y, rx - 2, ry - 2, ["sand1", "sand2", "sand2"], 2.4)
    .ball(x, y + 1, rx - 5, ry - 4.5, ["sea1", "sea1", "sea1"], 2.4)
    .ball(x - 2, y + 3, rx - 12, ry - 9, ["sea0", "sea0", "sea0"], 2.2);
}

export function duck(): Drawing {
  return new Drawing(16, 13)
    .ball(6, 8, 4.5, 2.8, ["sail1", "sail2", "sail2"], 2)
    .ball(10, 4, 2.4, 2.4, ["sail2", "sail2", "sail2"], 2)
    .box(12, 4, 2, 1, "gold1")
    .dot(10, 3, "night0")
    .rim("night0");
}

function pond(): Picture {
  const water = pool(new Drawing(64, 40), 31, 21, 30, 17);
  for (const [x, y, w] of [
    [14, 16, 7],
    [33, 13, 6],
    [20, 27, 8],
    [38, 30, 6],
  ])
    water.box(x, y, w, 1, "sea2");
  for (const [x, y] of [
    [42, 20],
    [49, 24],
    [22, 20],
  ])
    water.ball(x, y, 3.4, 2, ["grass1", "grass2", "grass3"], 2);
  water.box(42, 18, 2, 2, "heart2").dot(43, 18, "gold3");
  const reeds = new Drawing(64, 40);
  for (const [x, y, h] of [
    [5, 22, 11],
    [8, 24, 14],
    [11, 26, 10],
    [56, 18, 12],
    [59, 21, 10],
  ])
    reeds.box(x, y - h, 1, h, "grass1").box(x, y - h, 2, 4, "wood2");
  return water.put(reeds).put(duck(), 24, 14);
}

/** The pictures by their keys without the prefix. */
export const LAND = { farm, garden, cheese, pond, mill_0: () => mill(0), mill_1: () => mill(1) };
