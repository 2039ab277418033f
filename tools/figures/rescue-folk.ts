// The rescue game's figures: smaller, with more room under their feet, and a dance in place of a blow. Athletes have
// some of their names, but other clothes.
import { dressed, type FigureList } from "./dressed";
import type { FolkPlan } from "./kit/folk";
import * as clothes from "./wardrobe/clothes";
import * as features from "./wardrobe/features";
import * as hats from "./wardrobe/hats";
import type { Piece } from "./wardrobe/piece";

const rescuer =
  (plan: FolkPlan, ...pieces: readonly Piece[]): FigureList[string] =>
  () =>
    Object.assign(dressed({ ...plan, look: { gesture: "cheer" } }, ...pieces)(), { ground: 4 });

const SMALL: FolkPlan = { leg: 3, torso: [9, 6, 7], head: [12, 9, 10], arm: 5 };
const CAT: FolkPlan = {
  torso: [9, 7, 7],
  head: [13, 9, 10],
  ears: "point",
  tail: "cat",
  eyes: "cat",
  cheeks: true,
  snout: "flat",
};
const SQUIRREL: FolkPlan = { ...SMALL, paw: "bone", ears: "tuft", tail: "bushy" };

export const RESCUE_FIGURES: FigureList = {
  rato: rescuer({ ...SMALL, fur: "cream" }, clothes.backpack("brown"), clothes.scarf("red")),
  rato_preto: rescuer({ ...SMALL, fur: "coal", eye: "gold2" }, clothes.backpack("brown")),
  rato_princesa: rescuer({ ...SMALL, fur: "mouse", shirt: "rose" }, hats.crown("gold", "pink", 8)),
  rato_rei: rescuer(
    { ...SMALL, fur: "mouse", shirt: "wine" },
    hats.crown("gold", "red", 11),
    clothes.cape("red"),
  ),
  esquilo: rescuer({ ...SQUIRREL, fur: "squirrel" }, clothes.apron("bone")),
  esquilo_neve: rescuer({ ...SQUIRREL, fur: "frost" }, clothes.apron("bone")),
  castor: rescuer(
    {
      ...SMALL,
      fur: "beaver",
      belly: "tan",
      paw: "black",
      ears: "small",
      tail: "paddle",
      snout: "wide",
      teeth: true,
      snoutUp: 2,
      nose: "black",
    },
    clothes.apron("tan"),
  ),
  macaco: rescuer(
    {
      ...SMALL,
      fur: "monkey",
      belly: "skin",
      paw: "black",
      earSize: [5, 5],
      earOut: 1,
      earDown: 7,
      inner: "skin",
      tail: "cat",
      snout: "flat",
    },
    clothes.apron("skin"),
  ),
  lumo: rescuer(
    {
      fur: "cloud",
      paw: "cloud",
      leg: 3,
      torso: [8, 6, 6],
      head: [15, 12, 12],
      skull: [3, 2, 1],
      jaw: [2, 1],
      arm: 5,
      ears: "none",
      tail: "none",
      snout: "none",
      eyesUp: 6,
    },
    features.blush(),
  ),
  gato_vira_lata: rescuer(
    { ...CAT, fur: "ginger", paw: "bone", iris: "gem2" },
    features.tabby("ginger"),
    clothes.apron("bone"),
  ),
  gato_preto: rescuer({ ...CAT, fur: "soot", paw: "soot" }),
  gato_capataz: rescuer(
    { ...CAT, fur: "slate", paw: "slate", torso: [12, 8, 9], head: [14, 9, 11], iris: "gold1" },
    hats.headband("red"),
    features.tabby("slate"),
  ),
  gato_bruxo: rescuer({ ...CAT, fur: "dusk", paw: "dusk", iris: "sea3" }, hats.pointed("night", "lilac")),
};
