// The pictures of the rescue game, by their keys.
import type { Drawings } from "../pictures/catalogue";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";
import { gutter, houseWall, houseWindow, ivyWall } from "./house-walls";
import { arrowIcon, mouseIcon } from "./icons";
import {
  bubble,
  burrow,
  cup,
  drawingPins,
  floorTile,
  jars,
  lamp,
  nightWindow,
  preserves,
  shelf,
  vase,
  wallpaper,
} from "./pantry";
import { clock, larder, pans, portrait } from "./pantry-walls";
import { BABY_COATS, baby, crocodile } from "./rescue-beings";

/** The picture's left part, of which an icon or voxels are made. */
function firstFrame(strip: Picture, width: number): Picture {
  return new Picture(width, strip.height).repaint((_, x, y) => strip.get(x, y));
}

/** Other colours for the crocodile made of blocks. It walks on meadows, where a green one would be hard to see. */
const OFF_THE_GRASS = new Map<Ink | null, Ink>([
  ["grass0", "night1"],
  ["grass1", "violet0"],
  ["grass2", "violet1"],
  ["grass3", "violet2"],
  ["grass4", "gold3"],
]);

export const RESCUE_PICTURES: Drawings = {
  ...Object.fromEntries(
    Object.entries(BABY_COATS).map(([name, coat]) => [`rc_filhote_${name}`, () => baby(coat)]),
  ),
  rc_bolha: bubble,
  rc_conservas: preserves,
  rc_croco: crocodile,
  rc_fachada: houseWindow,
  rc_hera: ivyWall,
  rc_janela: nightWindow,
  rc_lustre: lamp,
  rc_mantimentos: larder,
  rc_panelas: pans,
  rc_parede: wallpaper,
  rc_piso: floorTile,
  rc_potes: jars,
  rc_prateleira: shelf,
  rc_quadro: portrait,
  rc_relogio: clock,
  rc_sarjeta_dir: () => gutter("right"),
  rc_sarjeta_esq: () => gutter("left"),
  rc_seta: arrowIcon,
  rc_tachinhas: drawingPins,
  rc_tijolo: houseWall,
  rc_toca: () => new Picture(64, 48).put(burrow(false)).put(burrow(true), 32),
  rc_vaso: vase,
  rc_xicara: cup,
  icone_croco: () => firstFrame(crocodile(), 38).repaint((ink) => OFF_THE_GRASS.get(ink) ?? ink),
  icone_filhote: () => firstFrame(baby(BABY_COATS.bege), 16),
  icone_rato: mouseIcon,
  icone_toca: () => burrow(false),
};
