// Heroes, townsfolk, monsters and bosses of the role-playing valley.
import { crawler, ghost } from "./creatures";
import { dressed, type FigureList } from "./dressed";
import type { FolkPlan } from "./kit/folk";
import * as clothes from "./wardrobe/clothes";
import * as features from "./wardrobe/features";
import * as hats from "./wardrobe/hats";
import type { Piece } from "./wardrobe/piece";
import { ROBE, wideRobe } from "./wardrobe/robes";
import * as things from "./wardrobe/things";

const BODY: FolkPlan = { leg: 5, torso: [10, 8, 8], head: [13, 10, 10], arm: 7 };
const CAT: FolkPlan = {
  leg: 5,
  torso: [11, 9, 8],
  arm: 8,
  ears: "point",
  tail: "cat",
  eyes: "cat",
  cheeks: true,
  snout: "flat",
};
const FROG: FolkPlan = { ears: "none", tail: "none", snout: "none", eyes: "top" };
const BONES: FolkPlan = {
  fur: "bone",
  paw: "bone",
  nose: "black",
  eyes: "hollow",
  iris: "gem2",
  inner: "black",
  tail: "bone",
};
const GOWNED: FolkPlan = { gown: ROBE, look: { hop: true } };

const mouse = (plan: FolkPlan, ...pieces: readonly Piece[]) =>
  dressed({ ...BODY, fur: "mouse", ...plan }, ...pieces);
const cat = (plan: FolkPlan, ...pieces: readonly Piece[]) => dressed({ ...CAT, ...plan }, ...pieces);

/** A boss, whose frames are larger. */
const boss = (draw: FigureList[string]) => () => Object.assign(draw(), { frame: 64 });

const HEROES: FigureList = {
  rpg_cavaleiro: mouse(
    { shirt: "steel", trousers: "iron", boots: "iron" },
    hats.helmet("steel"),
    clothes.cape("red"),
    things.shield("gold", "orange"),
    things.sword(),
  ),
  rpg_arqueira: mouse(
    { shirt: "tan", sleeve: "green", trousers: "brown", boots: "brown" },
    hats.hood("green"),
    clothes.quiver("brown"),
    clothes.belt("brown"),
    things.bow("brown"),
  ),
  rpg_maga: mouse(
    { ...GOWNED, shirt: "blue", tail: "none" },
    hats.pointed("blue"),
    clothes.stars(),
    things.staff("brown", "sky"),
  ),
  rpg_coveiro: mouse(
    { ...GOWNED, shirt: "black" },
    hats.wideHat("black", "gem"),
    things.lantern("gem"),
    things.shovel(),
  ),
  rpg_guardia: mouse(
    { shirt: "white", sleeve: "gold", trousers: "gold", boots: "gold", torso: [12, 9, 9] },
    hats.helmet("gold"),
    clothes.bellSign(),
    things.hammer("gold", "brown", 1),
  ),
};

const TOWNSFOLK: FigureList = {
  npc_guarda: mouse(
    { shirt: "blue", trousers: "brown", boots: "brown" },
    hats.kettle("steel"),
    clothes.belt("gold"),
    things.spear(),
  ),
  npc_prefeita: mouse(
    { ...GOWNED, fur: "white", shirt: "violet", tail: "none" },
    features.spectacles(),
    clothes.chain(),
    hats.bun("white"),
  ),
  npc_avela: mouse(
    { fur: "squirrel", shirt: "green", paw: "bone", ears: "tuft", tail: "bushy" },
    clothes.apron("bone"),
    things.basket(),
  ),
  npc_castor: mouse(
    {
      fur: "beaver",
      belly: "tan",
      shirt: "clay",
      paw: "beaver",
      torso: [13, 9, 10],
      head: [15, 10, 11],
      ears: "small",
      tail: "paddle",
      snout: "wide",
      teeth: true,
      snoutUp: 2,
      nose: "black",
    },
    clothes.apron("brown"),
    things.hammer(),
  ),
  npc_padeira: mouse({ shirt: "rose", torso: [14, 9, 11], leg: 3 }, hats.chefHat(), clothes.apron("white")),
  npc_curandeira: mouse(
    { ...GOWNED, fur: "sand", shirt: "white", ears: "none", tail: "none" },
    features.spines("brown"),
    hats.daisies(),
  ),
  npc_bau: mouse(
    {
      fur: "coal",
      belly: "rose",
      shirt: "green",
      armWidth: 4,
      torso: [12, 9, 10],
      ears: "none",
      tail: "stub",
      snout: "long",
      eyes: "bead",
      eye: "sea5",
    },
    features.monocle(),
    clothes.belt("gold"),
  ),
  npc_bigodes: cat(
    { fur: "slate", trousers: "brown", paw: "slate" },
    clothes.scarf("blue"),
    features.eyePatch(),
    things.sabre(),
  ),
  npc_menina: mouse(
    { shirt: "gold", leg: 3, torso: [9, 6, 7], head: [12, 9, 10], arm: 5 },
    clothes.skirt("gold"),
    things.kite(),
  ),
};

const MONSTERS: FigureList = {
  mob_besouro: () => crawler({ shell: "violet", body: "night", horn: "night", pairs: 3 }),
  mob_aranha: () => crawler({ shell: "sea", body: "black", spots: "gold1", pairs: 4, high: 4 }),
  mob_vespa: () =>
    crawler({
      shell: "gold",
      body: "black",
      stripes: "night0",
      pairs: 2,
      hover: 9,
      wings: true,
      sting: true,
    }),
  mob_corvo: dressed(
    {
      ...BODY,
      fur: "soot",
      shirt: "slate",
      glove: "night",
      paw: "gold",
      arm: 8,
      ears: "none",
      tail: "wedge",
      snout: "beak",
      beakWidth: 3,
      eye: "gold2",
    },
    clothes.scarf("red"),
  ),
  sapo_lama: dressed(
    { ...FROG, fur: "mud", paw: "mud", leg: 3, torso: [15, 8, 11], head: [18, 8, 12], arm: 7, armWidth: 4 },
    clothes.apron("sand"),
    things.club(),
  ),
  sapo_cuspidor: dressed(
    { ...FROG, fur: "gem", paw: "gem", leg: 2, torso: [12, 6, 10], head: [16, 7, 11], arm: 5 },
    features.throat("gold"),
  ),
  gato_osso: cat({ ...BONES }, features.ribs()),
  arqueiro_osso: mouse({ ...BONES }, hats.hood("wine"), features.ribs(), things.bow("brown")),
  mob_esqueleto: mouse({ ...BONES }, features.ribs(), things.sword("clay", "brown")),
  fantasma: ghost,
  gato_malhado: cat(
    { fur: "ginger", paw: "bone", torso: [13, 10, 10] },
    features.tabby("ginger"),
    clothes.apron("bone"),
    things.club(),
  ),
  gato_funda: cat(
    { fur: "slate", shirt: "brown", paw: "slate", torso: [10, 8, 8] },
    hats.flatCap("green"),
    things.sling(),
  ),
  gata_bruxa: cat(
    { ...GOWNED, fur: "soot", shirt: "violet", paw: "soot" },
    clothes.shawl("lilac"),
    things.ladle("lilac"),
  ),
  gato_guarda: cat(
    { fur: "night", shirt: "blue", paw: "night", torso: [12, 10, 9] },
    hats.pot(),
    things.fork(),
  ),
  mob_boneco: dressed(
    { ...BODY, fur: "sand", paw: "sand", legs: false, leg: 9, ears: "none", tail: "none", snout: "none" },
    features.post(),
    features.target(),
  ),
};

const BOSSES: FigureList = {
  mob_espantalho: boss(
    dressed(
      {
        fur: "sand",
        shirt: "clay",
        trousers: "brown",
        boots: "black",
        paw: "sand",
        leg: 14,
        legWidth: 5,
        torso: [18, 16, 12],
        head: [18, 14, 15],
        skull: [3, 1, 1],
        jaw: [2, 1],
        arm: 16,
        armWidth: 5,
        ears: "none",
        tail: "none",
        snout: "none",
        eyesUp: 10,
        bigEyes: "sack",
        iris: "gold1",
        look: { reach: 22 },
      },
      hats.wideHat("brown", "red"),
      features.stitches(),
      clothes.straw(),
      clothes.patches(),
      things.fork(1.6),
    ),
  ),
  mob_tia_seda: boss(() =>
    crawler({ shell: "white", body: "grey", spots: "violet1", pairs: 4, scale: 1.7, high: 8, shawl: true }),
  ),
  lorde_sapo: boss(
    dressed(
      {
        ...FROG,
        fur: "green",
        shirt: "red",
        paw: "green",
        leg: 5,
        legWidth: 8,
        torso: [34, 18, 24],
        shoulders: [3, 1],
        hips: [4, 2, 1],
        head: [36, 15, 24],
        skull: [5, 3, 1, 1],
        jaw: [3, 1],
        arm: 14,
        armWidth: 7,
        look: { reach: 22 },
      },
      clothes.waistcoat("sand"),
      features.warts(),
      hats.crown("tan", "gem", 15),
      things.staff("gold", "gem"),
    ),
  ),
  mob_abade: boss(
    dressed(
      {
        ...BONES,
        shirt: "violet",
        gown: wideRobe(30, 26),
        torso: [18, 24, 14],
        head: [20, 15, 16],
        skull: [3, 1, 1],
        jaw: [4, 3, 1],
        arm: 16,
        armWidth: 5,
        ears: "point",
        tail: "none",
        snout: "none",
        eyesUp: 10,
        bigEyes: "skull",
        look: { hop: true, reach: 22 },
      },
      features.teeth(),
      clothes.stole("gold"),
      clothes.collar("night"),
      things.bell(),
    ),
  ),
  gato_barao: boss(
    dressed(
      {
        fur: "white",
        shirt: "red",
        trousers: "white",
        boots: "black",
        paw: "white",
        leg: 7,
        legWidth: 8,
        torso: [30, 19, 21],
        shoulders: [4, 2, 1],
        hips: [3, 1],
        head: [25, 15, 17],
        skull: [4, 2, 1],
        jaw: [3, 1],
        arm: 14,
        armWidth: 6,
        ears: "point",
        tail: "cat",
        bigEyes: "cat",
        cheeks: true,
        snout: "wide",
        eyesUp: 8,
        look: { reach: 22 },
      },
      features.mask("black"),
      clothes.medals(),
      clothes.belt("gold"),
      clothes.epaulets("gold"),
      things.sabre(),
    ),
  ),
  mob_malaquias: boss(
    dressed(
      {
        fur: "skin",
        shirt: "clay",
        trousers: "blue",
        boots: "brown",
        paw: "skin",
        leg: 16,
        legWidth: 5,
        torso: [16, 17, 10],
        head: [14, 14, 12],
        skull: [1],
        jaw: [2, 1],
        arm: 17,
        ears: "none",
        armWidth: 4,
        tail: "none",
        snout: "none",
        eyesUp: 9,
        bigEyes: "man",
        look: { reach: 24 },
      },
      hats.wideHat("sand", "brown"),
      features.stubble(),
      clothes.dungarees("blue"),
      clothes.bellBelt(),
      things.scythe(),
    ),
  ),
};

export const VALLEY_FIGURES: FigureList = { ...HEROES, ...TOWNSFOLK, ...MONSTERS, ...BOSSES };
