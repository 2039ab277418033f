// Boulders with moss on their upper sides.
import { lightEdges, part } from "../kit/light";
import { Picture } from "../kit/picture";
import { type Point, polygon } from "../kit/shapes";
import { textGrid } from "../kit/text-grid";

/**
 * Builds rocks from polygons and then puts small text pictures on them: cracks, a cap of moss and
 * a tuft of grass. A helper fills each polygon, lights its edges and adds it to the picture with a
 * dark outline. Boulders that are drawn later cover earlier ones, so the order of the calls is the
 * order of depth. The decorations have fixed positions that suit the corners given here, so they
 * have to move when the corners do.
 */
const MOSS = { a: "grass1", b: "grass2", c: "grass3", d: "grass4" } as const;
/**
 * The rock itself is stone2, so a is a dark line in it and c the light edge beside that line.
 */
const CRACKS = { a: "stone1", c: "stone3" } as const;

/** A boulder with these corners. Those below the ground have no light edge. */
function boulder(picture: Picture, corners: readonly Point[]): void {
  // Corners at the foot lie this far below the picture, as in 22 + 8 = 30. The lower edge is lit
  // on the taller picture, and its rows find no place on the sheet.
  const below = 8;
  const whole = new Picture(picture.width, picture.height + below);
  polygon(whole, corners, "stone2");
  lightEdges(whole, ["stone1", "stone2", "stone3"], { shade: 4, across: 1.4 });
  part(picture, "stone0", (sheet) => sheet.put(whole));
}

export function boulders(): Picture {
  const picture = new Picture(32, 22);
  boulder(picture, [
    [17, 8],
    [22, 4],
    [27, 5],
    [31, 12],
    [32, 30],
    [14, 30],
  ]);
  // Overlaps the first boulder between x 14 and 23 and hides its left side.
  boulder(picture, [
    [0, 17],
    [3, 9],
    [8, 4],
    [15, 2],
    [20, 6],
    [23, 14],
    [23, 30],
    [0, 30],
  ]);
  const long = textGrid(
    CRACKS,
    `
    a...
    aa..
    .aac
    ..a.`,
  );
  const short = textGrid(
    CRACKS,
    `
    aac
    .aa`,
  );
  const moss = textGrid(
    MOSS,
    `
    ....ddd....
    ..dccccc...
    .dcbbcbbcc.
    cbba.b.abbb
    ba...a...a.`,
  );
  const tuft = textGrid(
    MOSS,
    `
    ..c...c..
    c.cb.cb.c
    babbabbab`,
  );
  // The tuft is 3 rows high and starts at row 19, so it ends on the last of the 22 rows, in front
  // of the rock.
  return picture.put(long, 12, 8).put(short, 6, 15).put(moss, 5, 1).put(tuft, 19, 19);
}

/** One tall stone, and a small one that broke off. */
export function standingStone(): Picture {
  const picture = new Picture(26, 34);
  boulder(picture, [
    [4, 42],
    [5, 14],
    [8, 4],
    [13, 1],
    [18, 5],
    [20, 16],
    [21, 42],
  ]);
  // Reaches over the right foot of the tall stone, so it has to come second.
  boulder(picture, [
    [15, 42],
    [16, 28],
    [20, 25],
    [24, 28],
    [26, 42],
  ]);
  const spiral = textGrid(
    CRACKS,
    `
    .aaaa..
    aa..aa.
    a.aa.a.
    a.a..a.
    a.aaaa.
    aa.....
    .aaaa..`,
  );
  const moss = textGrid(
    MOSS,
    `
    ...dd....
    .ddccdd..
    dccbbccc.
    cba.b.bbc
    b...a..a.`,
  );
  const tuft = textGrid(
    MOSS,
    `
    .d...d...
    .cd.cc.d.
    dcbccbdcc
    babbabbab`,
  );
  return picture.put(spiral, 9, 12).put(moss, 7, 1).put(tuft, 0, 30);
}
