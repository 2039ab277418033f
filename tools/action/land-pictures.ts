// The pictures of the 3D platformer: the surfaces of its crates, platforms, springs and masts, and two icons of its
// HUD.
import type { Drawings } from "../pictures/catalogue";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";
import { roundBody } from "../pictures/kit/shapes";
import { textGrid } from "../pictures/kit/text-grid";
import { planks, rock } from "../pictures/terrain/masonry";
import { cheeseIcon, cheeseWedge, GOLD, mouseIcon, turnIcon } from "./icons";

interface Wood {
  readonly face: Ink;
  readonly shade: Ink;
  readonly light: Ink;
  readonly joint: Ink;
  readonly edge: Ink;
}

/** Four boards in a frame, with light from the upper left. */
function crate({ edge, face, joint, light, shade }: Wood): Picture {
  const box = new Picture(32, 32, face);
  for (let x = 4; x < 28; x += 6) {
    box.fill(x, 4, 1, 24, light);
    box.fill(x + 5, 4, 1, 24, joint);
  }
  box.fill(4, 4, 24, 2, joint);
  for (const [x, y, w, h] of [
    [0, 0, 32, 5],
    [0, 27, 32, 5],
    [0, 0, 5, 32],
    [27, 0, 5, 32],
  ] as const) {
    box.fill(x, y, w, h, face);
    box.fill(x, y, w, 1, light);
    box.fill(x, y, 1, h, light);
    box.fill(x, y + h - 1, w, 1, shade);
    box.fill(x + w - 1, y, 1, h, shade);
  }
  return outlined(box, edge);
}

function outlined(box: Picture, ink: Ink): Picture {
  box.fill(0, 0, 32, 1, ink);
  box.fill(0, 31, 32, 1, ink);
  box.fill(0, 0, 1, 32, ink);
  box.fill(31, 0, 1, 32, ink);
  return box;
}

function upsideDown(picture: Picture): Picture {
  return new Picture(picture.width, picture.height).repaint((_, x, y) =>
    picture.get(x, picture.height - 1 - y),
  );
}

function fullCrate(): Picture {
  const corner = textGrid(
    GOLD,
    `
    oooooooo
    occccbbo
    ocwbbbao
    ocbbaaao
    ocbbaooo
    obbao...
    obaao...
    ooooo...`,
  );
  const right = corner.mirrored();
  return crate({ face: "wood3", shade: "soil1", light: "wood4", joint: "wood2", edge: "wood1" })
    .put(corner)
    .put(right, 24, 0)
    .put(upsideDown(corner), 0, 24)
    .put(upsideDown(right), 24, 24)
    .put(cheeseWedge(), 8, 10);
}

function emptyCrate(): Picture {
  // The wood is paler where the sign was.
  const mark = cheeseWedge().repaint((ink) => (ink ? (ink === "gold0" ? "wood1" : "soil1") : null));
  return crate({ face: "wood2", shade: "wood1", light: "soil1", joint: "wood1", edge: "wood0" }).put(
    mark,
    8,
    10,
  );
}

const SLAB = 96;

/** Three by three blocks of boards with a blue rail and a bolt in each corner. The cogwheel shows that the platform
 * moves. */
function platformTop(): Picture {
  const top = new Picture(SLAB, SLAB);
  for (let y = 0; y < SLAB; y += 32) for (let x = 0; x < SLAB; x += 32) top.put(planks(), x, y);
  rail(top);
  const bolt = textGrid(
    GOLD,
    `
    .oooo.
    occbbo
    ocbbao
    obbaao
    obaaao
    .oooo.`,
  );
  for (const x of [9, 81]) for (const y of [9, 81]) top.put(bolt, x, y);
  return cogwheel(top);
}

function rail(top: Picture): void {
  for (const [i, lit, shaded] of [
    [0, "coat0", "coat0"],
    [1, "coat2", "coat1"],
    [2, "coat1", "coat0"],
    [3, "coat1", "coat0"],
    [4, "coat0", "coat0"],
  ] as const) {
    const length = SLAB - 2 * i;
    top.fill(i, i, length, 1, lit);
    top.fill(i, i, 1, length, lit);
    top.fill(i, SLAB - 1 - i, length, 1, shaded);
    top.fill(SLAB - 1 - i, i, 1, length, shaded);
  }
}

function cogwheel(top: Picture): Picture {
  const middle = (SLAB - 1) / 2;
  return top.repaint((under, x, y) => {
    const radius = Math.hypot(x - middle, y - middle);
    const tooth = Math.cos(8 * Math.atan2(y - middle, x - middle)) > 0.1;
    const rim = tooth ? 23 : 18;
    if (radius > rim || radius < 6) return under;
    if (radius > rim - 2 || radius < 8) return "gold0";
    if (radius > 11 && radius < 13) return "gold1";
    return x + y < 88 ? "gold3" : "gold2";
  });
}

function platformSide(): Picture {
  const side = new Picture(SLAB, 16, "wood3");
  for (const [y, height, ink] of [
    [0, 1, "coat2"],
    [1, 3, "coat1"],
    [4, 1, "coat0"],
    [5, 1, "wood4"],
    [10, 1, "soil1"],
    [13, 2, "wood2"],
    [15, 1, "wood1"],
  ] as const) {
    side.fill(0, y, SLAB, height, ink);
  }
  for (let x = 15; x < SLAB; x += 32) {
    side.fill(x, 5, 1, 10, "wood1");
    side.fill(x + 1, 5, 1, 9, "wood4");
    side.fill(x - 5, 8, 2, 2, "wood1");
    side.fill(x + 6, 8, 2, 2, "wood1");
  }
  return side;
}

/** A target that invites players to jump on it. */
function springPlate(): Picture {
  const plate = new Picture(32, 32, "red2");
  for (const [radius, ramp] of [
    [11, ["sail1", "sail2", "sail2"]],
    [6, ["red1", "red2", "red3"]],
  ] as const) {
    roundBody(plate, { x: 16, y: 16, radius, up: radius, down: radius, topPower: 2, footPower: 2, ramp });
  }
  plate.fill(0, 0, 32, 2, "red3");
  plate.fill(0, 0, 2, 32, "red3");
  plate.fill(0, 30, 32, 2, "red0");
  plate.fill(30, 0, 2, 32, "red0");
  return plate;
}

function mastStone(): Picture {
  const stone = new Picture(32, 32).put(rock());
  stone.fill(0, 0, 32, 2, "stone4");
  stone.fill(0, 30, 32, 2, "stone0");
  return stone;
}

export const LAND_PICTURES: Drawings = {
  land_caixa: fullCrate,
  land_caixa_vazia: emptyCrate,
  land_girar: turnIcon,
  land_mola: springPlate,
  land_pedra: mastStone,
  land_plataforma: platformTop,
  land_queijo: cheeseIcon,
  land_rato: mouseIcon,
  land_tabua: platformSide,
};
