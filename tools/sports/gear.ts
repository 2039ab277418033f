// What athletes hold, what they knock down, and the mark that shows where a ball will land.
import type { Ink } from "../pictures/kit/ink";
import { outline } from "../pictures/kit/light";
import { Picture, TILE } from "../pictures/kit/picture";
import { limb } from "../pictures/kit/shapes";
import { textGrid } from "../pictures/kit/text-grid";

interface RacketPlan {
  readonly width: number;
  /** Half the width and half the height of the racket's head. */
  readonly head: readonly [number, number];
  readonly frame: Ink;
  readonly edge: Ink;
  readonly grip: Ink;
}

const RACKET_HEIGHT = 25;
const GRIP = 7;
const RIM = 1.4;

function racket({ width, head, frame, edge, grip }: RacketPlan): Picture {
  const middle = width / 2;
  const [wide, high] = head;
  const reach = (x: number, y: number, rim: number) =>
    Math.hypot((x + 0.5 - middle) / (wide - rim), (y + 0.5 - high) / (high - rim));
  const picture = new Picture(width, RACKET_HEIGHT).repaint((_, x, y) => {
    if (reach(x, y, 0) > 1) return null;
    if (reach(x, y, RIM) > 1) return frame;
    return x % 3 === 0 || y % 3 === 0 ? "sail2" : "sail1";
  });
  const shaft = Math.floor(middle) - 2;
  picture.fill(shaft, high * 2 - 1, 4, RACKET_HEIGHT - high * 2 + 1, frame);
  picture.fill(shaft, RACKET_HEIGHT - GRIP, 4, GRIP, grip);
  return outline(picture, edge);
}

function paddle(face: Ink, light: Ink, edge: Ink): Picture {
  const picture = new Picture(12, 18);
  limb(
    picture,
    [
      [6, 6, 5.6],
      [6, 7, 5.4],
    ],
    face,
  );
  picture.fill(3, 3, 3, 1, light);
  picture.fill(2, 4, 1, 3, light);
  picture.fill(4, 12, 4, 1, "sand3");
  picture.fill(5, 12, 2, 6, "wood3");
  picture.fill(6, 13, 1, 5, "wood2");
  return outline(picture, edge);
}

function hockeyStick(tape: Ink): Picture {
  const picture = new Picture(20, 20);
  const end = [16, 2, 1.4] as const;
  limb(picture, [end, [7, 15, 1.4]], "wood4");
  limb(picture, [end, [14, 5, 1.4]], tape);
  limb(
    picture,
    [
      [7, 15.5, 1.9],
      [2.6, 16.4, 1.9],
    ],
    tape,
  );
  return outline(picture, "wood0");
}

export function pin(): Picture {
  return textGrid(
    { o: "stone1", w: "sea5", s: "stone4", d: "stone3", r: "red2", R: "red1" },
    `....oooo....
     ...owwwso...
     ...owwwso...
     ...owwwsdo..
     ...owwwsdo..
     ...orrrRRo..
     ....owwso...
     ....orrRo...
     ....owwso...
     ...owwwsdo..
     ...owwwsdo..
     ..owwwwssdo.
     ..owwwwssdo.
     .owwwwwwssdo
     .owwwwwwssdo
     .owwwwwwssdo
     .owwwwwwssdo
     .owwwwwwssdo
     .owwwwwwssdo
     ..owwwwssdo.
     ..owwwwssdo.
     ..owwwwssdo.
     ...owwwsdo..
     ...owwwsdo..
     ...owwwsdo..
     ...ooooooo..`,
  );
}

/** A broken ring with a dot. The game colours it. */
function landingMark(): Picture {
  const middle = (TILE - 1) / 2;
  return new Picture(TILE, TILE).repaint((_, x, y) => {
    const dx = Math.abs(x - middle);
    const dy = Math.abs(y - middle);
    const distance = Math.hypot(dx, dy);
    const onRing = distance < 15.6 && distance > 11.6 && dx > 3 && dy > 3;
    return onRing || distance < 3 ? "sea5" : null;
  });
}

export const GEAR = {
  raquete_tenis: () => racket({ width: 14, head: [7, 7.5], frame: "coat2", edge: "coat0", grip: "sail2" }),
  raquete_badminton: () => racket({ width: 12, head: [6, 6], frame: "gold2", edge: "gold0", grip: "red2" }),
  raquete_vermelha: () => paddle("red2", "red3", "red0"),
  raquete_preta: () => paddle("stone0", "stone2", "night0"),
  taco_hoquei: () => hockeyStick("red2"),
  taco_hoquei_2: () => hockeyStick("coat1"),
  pino: pin,
  marca: landingMark,
} satisfies Record<string, () => Picture>;
