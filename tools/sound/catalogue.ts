// All sounds by their key: where they belong and how they are played.
import { fileURLToPath } from "node:url";
import { PLAT3D_EFFECTS, RESCUE_EFFECTS, STRIKE_EFFECTS } from "./action-sounds";
import { BOARDS_EFFECTS, BOARDS_LOOPS } from "./boards-sounds";
import { DENTAL_EFFECTS, DENTAL_LOOPS } from "./dental-sounds";
import { ENGINE_EFFECTS, GAME_EFFECTS } from "./effects";
import { gameTune, playGameLoop } from "./game-loop";
import { type Effect, playEffect } from "./kit/effect";
import { type Loop, playLoop } from "./kit/loop";
import { menuTune, playMenuLoop } from "./menu-loop";
import type { Cue } from "./performance";
import { PLAY_EFFECTS } from "./play-sounds";
import { PUZZLE_MUSIC } from "./puzzle-music";
import { BUBBLES_EFFECTS, MATCH3_EFFECTS, SIEGE_EFFECTS } from "./puzzle-sounds";
import { RPG_EFFECTS, RPG_LOOPS } from "./rpg-sounds";
import { playSong, type Song, tuneOf } from "./song";
import { SPORTS_EFFECTS, SPORTS_LOOPS } from "./sports-sounds";
import { SQUARE_MUSIC } from "./square-music";
import { VALLEY_MUSIC } from "./valley-music";

export interface SoundRecipe {
  readonly key: string;
  readonly file: string;
  /** Quality of the encoding, from 0 to 10. */
  readonly quality: number;
  readonly channels: number;
  readonly play: () => readonly Float32Array[];
  /** For sounds that repeat without an end: their loudness, and for music its tune. */
  readonly loop?: { readonly loudness: number; readonly tune?: () => readonly Cue[] };
}

const ENGINE = "assets/audio";
const GAME = "games/brinewake/assets/audio";
const PLAYGROUND = "games/playground/assets/audio";

function fileOf(folder: string, key: string): string {
  return fileURLToPath(new URL(`../../${folder}/${key}.ogg`, import.meta.url));
}

function effects(folder: string, table: Readonly<Record<string, Effect>>): SoundRecipe[] {
  return Object.entries(table).map(([key, effect]) => ({
    key,
    file: fileOf(folder, key),
    quality: 3,
    channels: 1,
    play: () => [playEffect(effect)],
  }));
}

function loops(folder: string, table: Readonly<Record<string, Loop>>): SoundRecipe[] {
  return Object.entries(table).map(([key, loop]) => ({
    key,
    file: fileOf(folder, key),
    quality: 0,
    channels: 1,
    play: () => [playLoop(loop)],
    loop: { loudness: loop.loudness },
  }));
}

function ofMode(
  mode: string,
  table: Readonly<Record<string, Effect>>,
  round: Readonly<Record<string, Loop>> = {},
): SoundRecipe[] {
  const folder = `src/engine/modes/${mode}/assets/audio`;
  return [...effects(folder, table), ...loops(folder, round)];
}

function songs(folder: string, table: Readonly<Record<string, Song>>): SoundRecipe[] {
  return Object.entries(table).map(([key, song]) => ({
    key,
    file: fileOf(folder, key),
    quality: 0,
    channels: 1,
    play: () => [playSong(song)],
    loop: { loudness: song.master.loudness, tune: () => tuneOf(song) },
  }));
}

function music(
  key: string,
  loudness: number,
  play: SoundRecipe["play"],
  tune: () => readonly Cue[],
): SoundRecipe {
  return { key, file: fileOf(GAME, key), quality: 2, channels: 2, play, loop: { loudness, tune } };
}

export const SOUND_RECIPES: readonly SoundRecipe[] = [
  ...effects(ENGINE, ENGINE_EFFECTS),
  ...effects(GAME, GAME_EFFECTS),
  ...effects(PLAYGROUND, PLAY_EFFECTS),
  ...ofMode("boards", BOARDS_EFFECTS, BOARDS_LOOPS),
  ...ofMode("sports", SPORTS_EFFECTS, SPORTS_LOOPS),
  ...ofMode("rpg", RPG_EFFECTS, RPG_LOOPS),
  ...ofMode("plat3d", PLAT3D_EFFECTS),
  ...ofMode("rescue", RESCUE_EFFECTS),
  ...ofMode("strike", STRIKE_EFFECTS),
  ...ofMode("match3", MATCH3_EFFECTS),
  ...ofMode("bubbles", BUBBLES_EFFECTS),
  ...ofMode("siege", SIEGE_EFFECTS),
  ...ofMode("dental", DENTAL_EFFECTS, DENTAL_LOOPS),
  ...songs(PLAYGROUND, { music_game: VALLEY_MUSIC, music_square: SQUARE_MUSIC }),
  ...songs("src/engine/modes/match3/assets/audio", { music_puzzle: PUZZLE_MUSIC }),
  music("music_bw_game", -18, playGameLoop, gameTune),
  music("music_bw_menu", -20, playMenuLoop, menuTune),
];
