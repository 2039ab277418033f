// The two chess armies. Players know each piece by its outline, from every side. So look at a changed piece in black,
// too.
import type { Tone } from "../lib/palette";
import type { FigureList } from "./dressed";
import { Figure, type Row } from "./kit/figure";
import { type Folk, type FolkPlan, makeFolk } from "./kit/folk";
import { type RampName, rampLetters } from "./kit/ramps";
import { rider } from "./rider";
import { ALL_SIDES, PAINTED, PLAIN } from "./wardrobe/piece";

/** The colours of an army's figures. */
export interface Army {
  /** The colours of the animals themselves. */
  readonly folk: Pick<FolkPlan, "fur" | "belly" | "paw" | "eye" | "glint" | "nose">;
  readonly cloth: RampName;
  readonly trim: RampName;
  readonly metal: RampName;
  readonly robe: RampName;
  readonly stone: RampName;
  readonly horse: RampName;
  readonly mane: RampName;
  /** Colour of gates and arrow slits. */
  readonly hole: Tone;
  readonly slit: Tone;
}

export const ARMIES: Readonly<Record<"claro" | "escuro", Army>> = {
  claro: {
    folk: { fur: "cream", belly: "bone", paw: "rose", eye: "night0", glint: "sea5" },
    cloth: "blue",
    trim: "gold",
    metal: "steel",
    robe: "white",
    stone: "cream",
    horse: "tan",
    mane: "white",
    hole: "wood0",
    slit: "coat1",
  },
  escuro: {
    folk: { fur: "iron", belly: "grey", paw: "lilac", eye: "gold2", glint: "gold3", nose: "plum" },
    cloth: "wine",
    trim: "gold",
    metal: "grey",
    robe: "night",
    stone: "night",
    horse: "black",
    mane: "red",
    hole: "night0",
    slit: "gold2",
  },
};

const PIECES = { peao: pawn, cavalo: knight, bispo: bishop, torre: rook, dama: queen, rei: king };

export const CHESS_FIGURES: FigureList = Object.fromEntries(
  Object.entries(ARMIES).flatMap(([team, army]) =>
    Object.entries(PIECES).map(([name, draw]) => [`${name}_${team}`, () => draw(army)]),
  ),
);

/** The pawn: small and round, with big ears. */
function pawn({ folk, cloth, trim, metal }: Army): Figure {
  return makeFolk({
    ...folk,
    shirt: cloth,
    trousers: folk.fur,
    leg: 3,
    torso: [10, 6, 8],
    head: [12, 9, 10],
    arm: 5,
    earDown: 5,
    earOut: 1,
  })
    .round("head", "cap", metal, [12, 4, 11], [0, 7, -0.5], [3, 1], [0])
    .box("torso", "belt", trim, [11, 1, 9], [0, 1, 0], PLAIN);
}

/** The bishop: thin, with a ball on its tall hat. */
function bishop({ folk, robe, cloth, trim, slit }: Army): Figure {
  const bishop = makeFolk({
    ...folk,
    shirt: robe,
    legs: false,
    trunk: false,
    leg: 1,
    torso: [7, 12, 7],
    head: [11, 8, 9],
    arm: 7,
    earSize: [5, 5],
    earDown: 6,
    earOut: 1,
    tail: "none",
    look: { height: 34, weapon: "staff", hop: true },
  });
  const gown: Row[] = [
    [13, 12],
    [13, 12],
    [11, 10],
    [11, 10],
    [10, 9],
    [10, 9],
    [9, 8],
    [9, 8],
    [8, 7],
    [8, 7],
    [8, 7],
    [7, 7],
  ];
  const mitre: Row[] = [...Array<Row>(5).fill([11, 9]), [10, 8], [9, 7], [8, 6], [6, 5], [4, 4], [2, 2]];
  const { a, b, c } = rampLetters(cloth);
  const stole = Array(8).fill("cbba").join("\n");
  bishop
    .stack("torso", "torso", robe, gown, [0, -1, 0])
    .mark("torso", "torso", "front", -2, 9, stole, { a, b, c })
    .box("torso", "hem", trim, [13.2, 1, 12.2], [0, 0, 0], PLAIN)
    .stack("head", "mitre", robe, mitre, [0, 7, 0])
    .box("head", "ball", trim, [3, 3, 3], [0, 18, 0])
    .box("head", "band", trim, [11.4, 2, 9.4], [0, 7, 0], PLAIN);
  for (const side of ALL_SIDES) {
    bishop.mark("head", "mitre", side, -1, 16, "...c\n..cc\n.cc.\ncc..\nc...", { c: slit });
  }
  holdAside(bishop);
  return bishop
    .box("hand", "staff", trim, [1, 24, 1], [0, -6, 2])
    .box("hand", "crook", trim, [1, 2, 5], [0, 17, 4])
    .box("hand", "crook", trim, [4, 2, 1], [1.5, 17, 2]);
}

/** The rook: a tower that walks. An animal looks out of its gate. */
function rook({ folk, stone, cloth, metal, hole }: Army): Figure {
  const rook = makeFolk({
    ...folk,
    shirt: stone,
    trousers: stone,
    boots: folk.fur,
    glove: metal,
    leg: 3,
    trunk: false,
    torso: [18, 16, 15],
    head: [10, 8, 8],
    arm: 10,
    ears: "none",
    tail: "none",
    stance: 5,
    look: { height: 28, still: true, reach: 15 },
  });
  const gate = ["..hhhhhhhh", ".hhhhhhhhhh", ...Array(8).fill("hhhhhhhhhhhh")].join("\n");
  const brick = { b: rampLetters(stone).a };
  rook.move("head", [0, 3, 4.5]);
  rook
    .round("torso", "torso", stone, [18, 19, 16], [0, 0, 0], [0], [1])
    .box("torso", "gate", stone, [12, 10, 0.2], [0, 2, 8], { soft: true })
    .mark("torso", "gate", "front", -6, 12, gate, { h: hole });
  for (const side of ["left", "right", "back"] as const) {
    rook.mark("torso", "torso", side, -1, 14, "hh\nhh\nhh\nhh\nhh", { h: hole });
  }
  for (const side of ALL_SIDES) {
    rook
      .mark("torso", "torso", side, -7, 13, "bbb", brick)
      .mark("torso", "torso", side, 4, 13, "bbb", brick)
      .mark("torso", "torso", side, -8, 6, "bb", brick)
      .mark("torso", "torso", side, 5, 3, "bbb", brick);
  }
  rook
    .box("torso", "ribbon", cloth, [18.4, 2, 16.4], [0, 14, 0], PLAIN)
    .box("torso", "parapet", stone, [24, 3, 21], [0, 18, 0]);
  for (const x of [-10, 0, 10]) {
    for (const z of [-8.5, 0, 8.5]) {
      if (x || z) rook.box("torso", `merlon${x}${z}`, stone, [4, 4, 4], [x, 21, z]);
    }
  }
  return rook;
}

/** The queen: a wide gown and a crown that opens like a flower. */
function queen({ folk, cloth, trim }: Army): Figure {
  const queen = makeFolk({
    ...folk,
    shirt: cloth,
    legs: false,
    trunk: false,
    leg: 1,
    torso: [8, 13, 7],
    head: [13, 10, 10],
    earSize: [6, 6],
    earDown: 7,
    earOut: 1,
    tail: "none",
    look: { height: 34, hop: true },
  });
  const gown: Row[] = [
    [20, 18],
    [20, 18],
    [20, 18],
    [18, 16],
    [18, 16],
    [16, 14],
    [14, 12],
    [12, 10],
    [8, 7],
    [8, 7],
    [8, 7],
    [10, 7],
    [10, 7],
  ];
  const crown: Row[] = [
    [10, 8],
    [10, 8],
    [12, 10],
    [14, 12],
  ];
  const fold = ".cccc.\nccccca\nccccca\nccccca\nccccca";
  queen
    .stack("torso", "torso", cloth, gown, [0, -1, 0])
    .mark("torso", "torso", "front", -3, 6, fold, rampLetters(cloth))
    .box("torso", "hem", trim, [20.2, 1, 18.2], [0, 0, 0], PLAIN)
    .box("torso", "sash", trim, [8.4, 1, 7.4], [0, 7, 0], PLAIN)
    .stack("head", "crown", trim, crown, [0, 9, 0])
    .box("head", "jewel", "red", [2, 2, 11], [0, 10, 0], PAINTED);
  for (const [x, z, height] of [
    [-7, 0, 4],
    [0, 0, 6],
    [7, 0, 4],
    [0, -6, 4],
    [0, 6, 4],
  ]) {
    queen.box("head", "crown", trim, [2, height, 2], [x, 12, z]);
  }
  return queen;
}

/** The king: broad, with a low crown and a big cross. */
function king({ folk, cloth, trim }: Army): Figure {
  const cape: Row[] = [
    [24, 5],
    [24, 5],
    [23, 5],
    [22, 4],
    [22, 4],
    [22, 4],
    [21, 4],
    [20, 3],
    [20, 3],
    [19, 3],
  ];
  const crown: Row[] = [
    [13, 11],
    [13, 11],
    [15, 13],
  ];
  return makeFolk({
    ...folk,
    shirt: cloth,
    leg: 2,
    torso: [15, 11, 12],
    head: [14, 9, 11],
    arm: 8,
    earSize: [6, 6],
    earDown: 8,
    earOut: 1,
    tail: "none",
    look: { height: 32 },
  })
    .stack("cape", "cape", cloth, cape, [0, -11, -1])
    .box("cape", "ermine", "white", [24.2, 2, 5.2], [0, -12, -1], PLAIN)
    .box("torso", "collar", "white", [20, 3, 15], [0, 9, 0])
    .box("torso", "belt", trim, [15.4, 2, 12.4], [0, 3, 0], PLAIN)
    .stack("head", "crown", trim, crown, [0, 8, 0])
    .box("head", "jewel", "red", [2, 2, 13], [0, 8, 0], PAINTED)
    .box("head", "cross", trim, [2, 8, 2], [0, 11, 0])
    .box("head", "cross", trim, [8, 2, 2], [0, 15, 0])
    .box("head", "cross", trim, [2, 2, 8], [0, 15, 0]);
}

/** The knight: a horse and its rider, with a flag on the lance. */
function knight(army: Army): Figure {
  const knight = new Figure({ height: 32, leg: 5 }, rider);
  addHorse(knight, army);
  addRider(knight, army);
  return knight;
}

function addHorse(knight: Figure, { folk, horse, mane, cloth, trim, hole }: Army): void {
  const { belly = "bone", eye = "night0" } = folk;
  knight.joint("horse", "root", 0, 5, -2);
  for (const [name, x, z] of [
    ["FL", -2.5, 6],
    ["FR", 2.5, 6],
    ["BL", -2.5, -6],
    ["BR", 2.5, -6],
  ] as const) {
    knight
      .joint(`leg${name}`, "horse", x, 1, z)
      .box(`leg${name}`, `leg${name}`, horse, [4, 4, 4], [0, -4, 0], { far: x })
      .box(`leg${name}`, `hoof${name}`, mane, [4, 2, 4], [0, -6, 0], { far: x });
  }
  knight
    .round("horse", "barrel", horse, [10, 7, 18], [0, 0, 0], [1], [1])
    .box("horse", "blanket", cloth, [11, 5, 9], [0, 1, -1])
    .box("horse", "fringe", trim, [11.2, 1, 9.2], [0, 0, -1], PLAIN)
    .joint("neck", "horse", 0, 2, 8)
    .box("neck", "neck", horse, [6, 10, 6])
    .box("neck", "face", horse, [8, 6, 8], [0, 5, 4])
    .box("neck", "muzzle", belly, [6, 4, 3], [0, 4, 8.5], { soft: true })
    .mark("neck", "muzzle", "front", -3, 7, ".k..k.", { k: hole })
    .box("neck", "mane", mane, [2, 9, 3], [0, 2, -4])
    .box("neck", "mane", mane, [2, 2, 6], [0, 10, -1]);
  for (const side of [-1, 1]) knight.box("neck", `ear${side}`, horse, [2, 3, 2], [side * 3, 11, 1]);
  knight
    .mark("neck", "face", "left", 3, 10, "kk\nkk", { k: eye })
    .mark("neck", "face", "right", -5, 10, "kk\nkk", { k: eye })
    .mark("neck", "face", "front", -4, 10, "kk....kk\nkk....kk", { k: eye })
    .joint("ponytail", "horse", 0, 6, -9)
    .box("ponytail", "ponytail", mane, [3, 8, 3], [0, -7, -1]);
}

function addRider(knight: Figure, { folk, cloth, metal, trim }: Army): void {
  const { fur = "cream", belly = "bone", nose = "nose", eye = "night0" } = folk;
  knight
    .joint("torso", "horse", 0, 7, -2)
    .joint("head", "torso", 0, 6, 0)
    .joint("armL", "torso", -5, 5, 0)
    .joint("armR", "torso", 5, 5, 0)
    .joint("hand", "armR", 3, -4, 1)
    .round("torso", "torso", cloth, [8, 6, 6], [0, 0, 0], [1], [0])
    .box("armL", "armL", metal, [3, 5, 3], [0, -5, 0], { far: -1 })
    .box("armR", "armR", metal, [3, 5, 3], [0, -5, 0], { far: 1 })
    .round("head", "head", fur, [10, 8, 9], [0, 0, 0], [1], [1])
    .mark("head", "head", "front", -3, 4, "k....k\nk....k", { k: eye })
    .mark("head", "head", "left", 1.5, 4, "k\nk", { k: eye })
    .mark("head", "head", "right", -2.5, 4, "k\nk", { k: eye })
    .box("head", "snout", belly, [4, 2, 2], [0, 0, 5.5], { soft: true })
    .box("head", "nose", nose, [2, 1, 1], [0, 1, 6.5], PAINTED)
    .round("head", "helmet", metal, [12, 5, 11], [0, 4, -0.5], [2, 1], [0])
    .box("head", "plume", "red", [2, 4, 9], [0, 8, -2]);
  for (const far of [-1, 1]) knight.box("torso", `boot${far}`, metal, [3, 6, 4], [far * 6, -5, 1], { far });
  knight
    .box("hand", "lance", trim, [1, 24, 1], [0, -8, 1])
    .box("hand", "pennon", "red", [6, 3, 1], [3.5, 12, 1])
    .box("hand", "pennon", "red", [1, 3, 6], [0, 12, -2.5]);
}

/** Moves a long staff to the figure's side, so that it doesn't cover the face. */
function holdAside(folk: Folk): void {
  const { arm } = folk.size;
  folk.move("hand", [3, 1 - arm, 1]);
}
