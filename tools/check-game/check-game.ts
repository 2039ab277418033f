// Looks through a game's folder for what its makers mistyped or forgot.
import { existsSync } from "node:fs";
import { join } from "node:path";
import { isRecord } from "../../src/engine/core/plain-record";
import { type GameFile, GameFiles, type LoadModule, type Mistake } from "./game-files";
import { levelFiles } from "./game-folder";
import { gameNames, jsonFilesBelow, type NamesByType } from "./game-names";
import { gameShapes } from "./game-shapes";
import { checkLevel, levelItems, levelNames } from "./level-check";
import { ShapeCheck } from "./shape-check";
import type { Shape } from "./shapes";

/** `root` is the engine's folder, `game` the game's. */
export async function checkGame(root: string, game: string, load: LoadModule): Promise<readonly Mistake[]> {
  const files = new GameFiles(root, game, load);
  const shapes = gameShapes(root);
  const config = files.json("game.json");
  const names = { ...gameNames(root, game, config !== undefined), ...shapes.names };
  const check = (file: GameFile | undefined, shape: Shape, owner: string, more?: NamesByType) =>
    file && new ShapeCheck({ ...names, ...more }, file.tell).check(file.value, shape, "", owner);

  check(config, shapes.config, "the game");
  const campaign = files.json("campaign.json");
  check(campaign, shapes.campaign, "the campaign");
  if (isRecord(campaign?.value) && Array.isArray(campaign.value.order) && campaign.value.order.length === 0) {
    campaign.tell(".order", "the campaign needs a level: the title stands before the first of them");
  }
  if (existsSync(join(game, "look.json"))) check(files.json("look.json"), shapes.look, "the look");
  for (const name of levelFiles(game)) {
    const file = files.json(`levels/${name}`);
    if (!file) continue;
    const level = isRecord(file.value) ? file.value : {};
    const items = levelItems(level, shapes.level, shapes.names.ItemId ?? []);
    check(file, shapes.level, "the level", levelNames(level, items));
    checkLevel(level, file.tell);
  }
  // What modes and sheets read is for them to judge, as long as it is sound JSON.
  for (const name of jsonFilesBelow(game, ["design", "assets"])) files.json(name);
  // The other files are programs, which run only with the game's settings.
  if (!config) return files.mistakes;
  check(await files.source("screens.ts", "screens"), shapes.screens, "the screens");
  check(await files.source("achievements.ts", "achievements"), shapes.achievements, "the achievements");
  const texts = await files.source("texts.ts", "GAME_TEXTS");
  const { languages = {} } = (isRecord(texts?.value) ? texts.value : {}) as { languages?: object };
  check(texts, shapes.texts, "the texts", { Language: new Set(Object.keys(languages)) });
  return files.mistakes;
}
