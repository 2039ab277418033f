// Figures of the board games besides the chess armies: ludo, and the journey with its bosses and helpers.
import { ARMIES, type Army } from "./armies";
import { dressed, type FigureList } from "./dressed";
import type { FolkPlan } from "./kit/folk";
import type { RampName } from "./kit/ramps";
import * as clothes from "./wardrobe/clothes";
import * as features from "./wardrobe/features";
import * as hats from "./wardrobe/hats";
import type { Piece } from "./wardrobe/piece";
import { SMALL_ROBE } from "./wardrobe/robes";
import * as things from "./wardrobe/things";

const SMALL: FolkPlan = { leg: 3, torso: [10, 7, 8], head: [13, 9, 10] };

/** Draws a figure once for each army. */
function both(name: string, draw: (army: Army, light: boolean) => FigureList[string]): FigureList {
  return Object.fromEntries(
    Object.entries(ARMIES).map(([team, army]) => [`${name}_${team}`, draw(army, team === "claro")]),
  );
}

/** A mouse for ludo. Each side has a hat of its own, so that colour-blind players know their mice. */
const ludo = (cloth: RampName, trim: RampName, hat: Piece) =>
  dressed({ ...SMALL, shirt: cloth, trousers: cloth, boots: "brown" }, hat, clothes.scarf(trim));

export const BOARD_FIGURES: FigureList = {
  ludo_vermelho: ludo("red", "white", hats.cap("red")),
  ludo_verde: ludo("green", "white", hats.pointed("green")),
  ludo_amarelo: ludo("gold", "brown", hats.crown("gold", "red", SMALL.head![0])),
  ludo_azul: ludo("blue", "white", hats.bobbleHat("blue", "white")),

  ...both("ninja", ({ folk, cloth }, light) => {
    const suit = light ? "coal" : "night";
    return dressed(
      { ...SMALL, ...folk, shirt: suit, paw: "black", earSize: [6, 6] },
      hats.hood(suit),
      hats.headband(cloth),
      things.sword(),
      clothes.scarf(cloth),
    );
  }),
  ...both("arqueira", ({ folk, cloth }, light) => {
    const suit = light ? "green" : "plum";
    return dressed(
      { ...SMALL, ...folk, shirt: suit, boots: "brown" },
      hats.featherHat(suit, light ? "red" : "gold"),
      things.bow(),
      clothes.quiver(cloth),
    );
  }),
  ...both("mago", ({ folk, cloth }) =>
    dressed(
      { ...SMALL, ...folk, shirt: cloth, gown: SMALL_ROBE, look: { hop: true }, tail: "none" },
      hats.pointed(cloth),
      things.staff("brown", "gem"),
    ),
  ),
  ...both("escudo", ({ folk, cloth, trim, metal }, light) =>
    dressed(
      {
        ...folk,
        fur: light ? "ginger" : "slate",
        shirt: metal,
        leg: 3,
        torso: [14, 9, 11],
        head: [15, 9, 12],
        arm: 7,
        ears: "small",
        tail: "stub",
      },
      hats.helmet(metal),
      things.shield(cloth, trim),
    ),
  ),
  ...both("bomba", ({ folk, cloth, trim }, light) =>
    dressed(
      { ...SMALL, ...folk, fur: light ? "squirrel" : "coal", shirt: cloth, ears: "tuft", tail: "bushy" },
      things.bomb(),
      hats.headband(trim),
    ),
  ),
  ...both("toupeira", ({ folk, cloth, trim }, light) =>
    dressed(
      {
        ...folk,
        fur: light ? "beaver" : "soot",
        shirt: cloth,
        paw: "rose",
        leg: 2,
        torso: [13, 9, 11],
        head: [12, 8, 10],
        arm: 8,
        armWidth: 5,
        ears: "none",
        tail: "stub",
        snout: "long",
        eyes: "bead",
        eye: light ? "sea5" : "gold2",
      },
      hats.helmet("gold"),
      clothes.belt(trim),
    ),
  ),

  gato_rei: dressed(
    {
      fur: "ginger",
      paw: "bone",
      leg: 3,
      torso: [18, 11, 14],
      head: [18, 10, 12],
      arm: 8,
      armWidth: 4,
      ears: "point",
      tail: "cat",
      eyes: "cat",
      snout: "flat",
      cheeks: true,
    },
    clothes.cape("red"),
    hats.crown("gold", "red", 9),
    clothes.apron("bone"),
    clothes.collar("white"),
  ),
  sapo: dressed(
    {
      fur: "green",
      paw: "green",
      leg: 2,
      torso: [16, 8, 12],
      head: [20, 8, 13],
      arm: 7,
      armWidth: 4,
      ears: "none",
      tail: "none",
      snout: "none",
      eyes: "top",
    },
    clothes.apron("sand"),
    hats.crown("gold", "red", 8),
    clothes.cape("violet", 0.8),
  ),
  barata: dressed(
    {
      fur: "rock",
      paw: "brown",
      torso: [12, 10, 9],
      head: [12, 8, 9],
      arm: 7,
      ears: "none",
      tail: "none",
      snout: "none",
      eyes: "cat",
      iris: "gem2",
    },
    hats.feelers("brown"),
    features.shell("brown"),
    hats.crown("gold", "gem", 9),
    features.middleArms("brown"),
  ),
  coruja: dressed(
    {
      fur: "tan",
      glove: "brown",
      paw: "gold",
      leg: 2,
      torso: [15, 11, 12],
      head: [16, 10, 12],
      arm: 9,
      ears: "point",
      inner: "brown",
      tail: "stub",
      snout: "beak",
      beakWidth: 2,
      eyes: "ring",
    },
    clothes.apron("bone"),
    things.book("red"),
  ),
  mercadora: dressed(
    { ...SMALL, fur: "sand", shirt: "green", ears: "small", tail: "none" },
    features.spines("brown"),
    clothes.backpack("clay"),
    clothes.apron("bone"),
  ),
  cozinheira: dressed(
    { ...SMALL, fur: "mouse", shirt: "red", trousers: "white" },
    hats.chefHat(),
    clothes.apron("white"),
    things.ladle("steel"),
  ),
  corvo: dressed(
    {
      fur: "soot",
      glove: "night",
      paw: "gold",
      torso: [11, 9, 9],
      head: [12, 9, 10],
      arm: 8,
      ears: "none",
      tail: "wedge",
      snout: "beak",
      beakWidth: 3,
      eye: "gold2",
    },
    clothes.scarf("red"),
    things.die(),
  ),
};
