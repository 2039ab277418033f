// Every picture by its folder and key, with the function that draws it.
import { crackedBlock, crystal, gateBlock, HUES, missingBlock, plainStone, solidBlock } from "./blocks";
import { cloud, sun } from "./decor/clouds";
import { carrot, cloverPatch, daisy, grassTuft, pansy, reeds, tulip, vine } from "./decor/plants";
import { boulders, standingStone } from "./decor/rocks";
import { berryBush, blossomBush, cactus, fir, roundTree, snowyFir, stump } from "./decor/trees";
import { bellBanner, clockFace, farmTools, haystack, skullNiche } from "./dungeon";
import { sky, sparkle, square } from "./effects";
import { blob } from "./enemies/blob";
import { brute } from "./enemies/brute";
import { ghost } from "./enemies/ghost";
import { slime } from "./enemies/slime";
import { ICONS } from "./icons";
import type { Picture } from "./kit/picture";
import { LUMO } from "./lumo";
import { mothQueen } from "./moth-queen";
import {
  ashlar,
  candle,
  cobweb,
  DIRT,
  log,
  seabedPalette,
  shell,
  silk,
  slab,
  towerWindow,
  whiteAshlar,
} from "./playground";
import { coral } from "./terrain/coral";
import { ashSide, ashTop, dirt, grassSide, grassTop, sand, snowSide, snowTop } from "./terrain/ground";
import { brick, planks, rock, roofTiles } from "./terrain/masonry";
import { water } from "./terrain/water";
import { flagLowered, flagRaised, heart, lever, portalFrame, sign, spikes, star } from "./things";

/**
 * Values are functions, not finished pictures, so a picture is drawn only when its entry is
 * called. They take no arguments: whatever a drawing needs must be bound beforehand.
 */
export type Drawings = Readonly<Record<string, () => Picture>>;

/** Animation frames are numbered from 0. */
function frames(name: string, count: number, draw: (frame: number) => Picture): Drawings {
  // Builds one entry for each frame, and each keeps its own number. A count of 4 for "enemy_ghost"
  // gives enemy_ghost_0 to enemy_ghost_3, so draw must accept numbers up to count - 1. A count of
  // 0 gives no entries.
  return Object.fromEntries(Array.from({ length: count }, (_, i) => [`${name}_${i}`, () => draw(i)]));
}

/**
 * A hue carries its inks together with its sign, so passing one of these is enough to colour a
 * block and mark it.
 */
const { green, blue, red, yellow, gray } = HUES;

/**
 * The outer key is the folder, the inner one the picture's key. Both are typed as plain strings,
 * so the compiler doesn't notice a misspelt key where one is looked up. Functions that need no
 * arguments are listed directly; the others are wrapped.
 */
export const ENGINE_PICTURES: Readonly<Record<string, Drawings>> = {
  terreno: {
    tile_grass_top: grassTop,
    tile_grass_side: grassSide,
    tile_dirt: dirt,
    tile_rock: rock,
    tile_brick: brick,
    tile_wood: planks,
    tile_sand: sand,
    tile_snow_top: snowTop,
    tile_snow_side: snowSide,
    tile_ash_top: ashTop,
    tile_ash_side: ashSide,
    tile_coral: coral,
    tile_water: water,
  },
  blocos: {
    // The number at the end tells the form: 1 is solid, 2 is missing and 3 is a gate. The four
    // colours follow this scheme alike.
    box_green_1: () => solidBlock(green),
    box_green_2: () => missingBlock(green),
    box_green_3: () => gateBlock(green),
    box_blue_1: () => solidBlock(blue),
    box_blue_2: () => missingBlock(blue),
    box_blue_3: () => gateBlock(blue),
    box_red_1: () => solidBlock(red),
    box_red_2: () => missingBlock(red),
    box_red_3: () => gateBlock(red),
    box_yellow_1: () => solidBlock(yellow),
    box_yellow_2: () => missingBlock(yellow),
    box_yellow_3: () => gateBlock(yellow),
    box_gray_1: plainStone,
    // Gray differs in its first form, which is plain stone without a sign. Its sign therefore
    // appears on these two forms alone.
    box_gray_2: () => missingBlock(gray),
    box_gray_3: () => gateBlock(gray),
    box_fragile_1: crackedBlock,
  },
  cristais: {
    // Crystals exist in the four colours but not in gray. They use the inks of a hue and leave its
    // sign out.
    crystal_green: () => crystal(green),
    crystal_blue: () => crystal(blue),
    crystal_red: () => crystal(red),
    crystal_yellow: () => crystal(yellow),
  },
  objetos: {
    heart,
    star,
    spikes,
    flag_off: flagLowered,
    flag_on: flagRaised,
    // One function draws both positions, and the flag must agree with the key: false for off, true
    // for on.
    lever_off: () => lever(false),
    lever_on: () => lever(true),
    sign,
    portal_frame: portalFrame,
  },
  efeitos: { fx_square: square, sky, sparkle },
  decoracao: {
    deco_tree_1: roundTree,
    deco_tree_2: fir,
    deco_bush_1: berryBush,
    deco_bush_2: blossomBush,
    deco_flower_1: daisy,
    deco_flower_2: tulip,
    deco_flower_3: pansy,
    deco_grass_1: grassTuft,
    deco_grass_2: reeds,
    deco_grass_3: cloverPatch,
    deco_rock_1: boulders,
    deco_rock_2: standingStone,
    deco_stump: stump,
    deco_cactus: cactus,
    deco_veg_1: carrot,
    vine,
    deco_sun: sun,
    // Width and height come first, then the puffs. Read as centre and radius, they fit into the
    // picture: the second reaches 53 + 8 = 61 of 64 across and 21 + 8 = 29 of 30 down. A larger
    // puff needs a larger picture.
    deco_cloud_1: () =>
      cloud(64, 30, [
        [14, 20, 9],
        [53, 21, 8],
        [42, 16, 10],
        [27, 13, 12],
      ]),
    deco_cloud_2: () =>
      cloud(44, 24, [
        [33, 15, 8],
        [10, 15, 7],
        [20, 11, 10],
      ]),
    deco_cloud_3: () =>
      cloud(78, 22, [
        [12, 15, 6],
        [67, 14, 7],
        [54, 11, 9],
        [25, 12, 8],
        [39, 10, 10],
      ]),
  },
  icones: ICONS,
  inimigos: {
    ...frames("enemy_blob", 7, blob),
    ...frames("enemy_slime", 9, slime),
    ...frames("enemy_ghost", 4, ghost),
    ...frames("enemy_brute", 15, brute),
  },
};

/**
 * These have no folders. Calls such as slab(...) and roofTiles(...) run once, when the module
 * loads, and must return the function that draws; the drawing itself still waits until the entry
 * is called. DIRT and LUMO are spread last, so a key of theirs would replace an equal one above.
 */
export const PLAYGROUND_PICTURES: Drawings = {
  cantaria: ashlar("stone2", "#8391a4", "#5c6a82"),
  cantaria_branca: whiteAshlar,
  concha: shell,
  estandarte: bellBanner,
  fardos: haystack,
  ferramentas: farmTools,
  janela_farol: towerWindow,
  lenha: log,
  mostrador: clockFace,
  nicho: skullNiche,
  palette02: seabedPalette,
  pinheiro_neve: snowyFir,
  rainha_mariposa: mothQueen,
  seda: silk,
  laje: slab("#98a4b5", "#8b98aa"),
  laje_escura: slab("stone2", "#6b7a90"),
  laje_dourada: slab("#a8906a", "#978160"),
  laje_roxa: slab("#615c8c", "#565180"),
  teia: cobweb,
  telha_amarela: roofTiles("gold1", "wood3"),
  telha_azul: roofTiles("sea0", "coat0"),
  telha_roxa: roofTiles("night2", "night1"),
  telha_verde: roofTiles("grass1", "grass0"),
  telha_vermelha: roofTiles("red1", "red0"),
  vela: candle,
  ...DIRT,
  ...LUMO,
};
