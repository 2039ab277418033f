// What hangs on the walls of the bubble shooter's rooms: windows, shelves, banners and lanterns.
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";

interface Outlook {
  /** Colours of the sky from the top down to the horizon. */
  readonly sky: readonly [Ink, Ink, Ink];
  readonly cloud: Ink;
  /** Colours of the far hills, of the near hills, and of the light on their edges. */
  readonly land: readonly [Ink, Ink, Ink];
  readonly sun: Ink;
}

/** The view from the window in each world. Its colours suit that world's walls. */
const OUTLOOKS: readonly Outlook[] = [
  { sky: ["sea2", "sea3", "sea4"], cloud: "sea5", land: ["turf0", "grass2", "grass3"], sun: "gold3" },
  { sky: ["night1", "night2", "coat1"], cloud: "coat2", land: ["coat0", "night1", "coat1"], sun: "sail2" },
  { sky: ["violet0", "heart2", "gold2"], cloud: "gold3", land: ["red1", "red0", "clay0"], sun: "gold3" },
  { sky: ["gem0", "gem1", "gem2"], cloud: "grass4", land: ["grass1", "grass0", "grass2"], sun: "gold3" },
];

const W = 46;
const H = 54;
const RADIUS = 18;

/** Whether a pixel is inside the round arch of the window. */
const isGlass = (x: number, y: number) =>
  Math.abs(x - W / 2 + 0.5) < RADIUS &&
  y < H - 8 &&
  (y > RADIUS + 4 || Math.hypot(x - W / 2 + 0.5, y - RADIUS - 4) < RADIUS);

function window({ cloud, land, sky, sun }: Outlook): Picture {
  const view = new Drawing(W, H, sky[0])
    .box(0, 20, W, H, sky[1])
    .box(0, 30, W, H, sky[2])
    .ball(33, 14, 4, 4, [sun, sun, sun], 2);
  for (const [x, y, w] of [
    [8, 17, 12],
    [11, 15, 7],
    [25, 24, 13],
    [29, 22, 7],
  ])
    view.box(x, y, w, 2, cloud);
  for (let x = 0; x < W; x++) {
    const far = Math.round(34 + 3 * Math.sin(x / 5));
    const near = Math.round(40 + 2.5 * Math.sin(x / 7 + 2));
    view.box(x, far, 1, H, land[0]).box(x, near, 1, H, land[1]).dot(x, near, land[2]);
  }
  view
    .box(W / 2 - 1, 0, 2, H, "wood3")
    .box(0, 27, W, 2, "wood3")
    .box(0, 29, W, 1, "wood1");
  const frame = new Drawing(W, H);
  for (let y = 0; y < H; y++) {
    for (let x = 0; x < W; x++) {
      if (isGlass(x, y)) frame.dot(x, y, view.get(x, y));
      else if (isGlass(x, y - 2) || isGlass(x - 1, y - 1) || isGlass(x + 1, y - 1)) frame.dot(x, y, "wood2");
      else if (isGlass(x - 3, y) || isGlass(x + 3, y) || isGlass(x, y + 3)) frame.dot(x, y, "wood3");
    }
  }
  // The window sill with two flower pots.
  frame.box(2, H - 7, W - 4, 4, "wood4").box(2, H - 4, W - 4, 2, "wood2");
  for (const [x, bloom] of [
    [10, "red2"],
    [31, "violet1"],
  ] as const)
    frame
      .box(x, H - 12, 6, 5, "clay0")
      .box(x - 1, H - 12, 8, 1, "red3")
      .ball(x + 3, H - 15, 4, 3, ["grass1", "turf0", "grass3"])
      .dot(x + 1, H - 16, bloom)
      .dot(x + 4, H - 17, bloom)
      .dot(x + 5, H - 14, bloom);
  return frame.rim("night0");
}

/** A shelf with room for two mice between its things. */
function shelf(): Picture {
  const board = new Drawing(50, 26)
    .box(1, 18, 48, 3, "wood4")
    .box(1, 20, 48, 2, "wood2")
    .box(7, 22, 3, 3, "wood2")
    .box(40, 22, 3, 3, "wood2")
    .shape(
      [
        [3, 18],
        [3, 10],
        [15, 14],
        [15, 18],
      ],
      "gold2",
    )
    .shape(
      [
        [3, 10],
        [8, 8],
        [15, 14],
      ],
      "gold3",
    )
    .dot(6, 14, "gold0")
    .dot(7, 14, "gold0")
    .dot(11, 16, "gold0");
  for (const [x, face, light] of [
    [36, "sea1", "sea2"],
    [43, "red1", "red2"],
  ] as const)
    board.box(x, 10, 5, 8, face).box(x, 10, 2, 8, light).box(x, 8, 5, 2, "sail1").box(x, 13, 5, 2, "sail2");
  return board.rim("night0");
}

/** A banner with room for an animal's head in its middle. */
function banner(dark: Ink, face: Ink, light: Ink): Picture {
  return new Drawing(34, 48)
    .box(2, 2, 30, 3, "wood3")
    .box(2, 2, 30, 1, "wood4")
    .box(1, 1, 2, 5, "gold2")
    .box(31, 1, 2, 5, "gold2")
    .shape(
      [
        [5, 5],
        [29, 5],
        [29, 45],
        [17, 37],
        [5, 45],
      ],
      face,
    )
    .box(5, 5, 24, 2, dark)
    .box(7, 7, 1, 34, light)
    .box(26, 7, 1, 34, light)
    .ball(17, 21, 11, 11, [dark, dark, dark], 2)
    .rim("night0");
}

function lantern(): Picture {
  return new Drawing(16, 26)
    .box(7, 0, 2, 6, "stone2")
    .box(4, 6, 8, 2, "stone1")
    .box(3, 8, 10, 2, "stone2")
    .box(4, 10, 8, 10, "gold2")
    .box(6, 12, 4, 7, "gold3")
    .box(7, 14, 2, 4, "sea5")
    .box(4, 10, 1, 10, "stone1")
    .box(11, 10, 1, 10, "stone1")
    .box(3, 20, 10, 2, "stone2")
    .box(5, 22, 6, 1, "stone1")
    .rim("night0");
}

export const WALL: Readonly<Record<string, () => Picture>> = {
  ...Object.fromEntries(OUTLOOKS.map((outlook, world) => [`wall_window_${world}`, () => window(outlook)])),
  wall_shelf: shelf,
  wall_banner_red: () => banner("red0", "red1", "gold2"),
  wall_banner_blue: () => banner("coat0", "coat1", "sea3"),
  wall_lantern: lantern,
};
