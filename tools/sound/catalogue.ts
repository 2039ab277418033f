// All sounds by their key: where they belong and how they are played.
import { fileURLToPath } from "node:url";
import { ENGINE_EFFECTS, GAME_EFFECTS } from "./effects";
import { gameTune, playGameLoop } from "./game-loop";
import { type Effect, playEffect } from "./kit/effect";
import { menuTune, playMenuLoop } from "./menu-loop";
import type { Cue } from "./performance";

export interface SoundRecipe {
  readonly key: string;
  readonly file: string;
  /** Of the encoding, from 0 to 10. */
  readonly quality: number;
  readonly channels: number;
  readonly play: () => readonly Float32Array[];
  /** Music runs in a loop, at this loudness. */
  readonly music?: { readonly loudness: number; readonly tune: () => readonly Cue[] };
}

const ENGINE = "assets/audio";
const GAME = "games/brinewake/assets/audio";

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

function music(
  key: string,
  loudness: number,
  play: SoundRecipe["play"],
  tune: () => readonly Cue[],
): SoundRecipe {
  return { key, file: fileOf(GAME, key), quality: 2, channels: 2, play, music: { loudness, tune } };
}

export const SOUND_RECIPES: readonly SoundRecipe[] = [
  ...effects(ENGINE, ENGINE_EFFECTS),
  ...effects(GAME, GAME_EFFECTS),
  music("music_bw_game", -18, playGameLoop, gameTune),
  music("music_bw_menu", -20, playMenuLoop, menuTune),
];
