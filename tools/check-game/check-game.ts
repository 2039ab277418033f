// Looks through a game's folder for what its makers mistyped or forgot.
import { existsSync } from "node:fs";
import { join } from "node:path";
import { isRecord } from "../../src/engine/core/plain-record";
import type { LevelDef } from "../../src/engine/level/level-def";
import { textsOfAchievements, textsOfLevel, textsOfScreens } from "../../src/engine/texts/shown-texts";
import type { TextTable } from "../../src/engine/texts/text-table";
import { checkAchievements } from "./achievements-check";
import { type GameFile, GameFiles, type LoadModule, type Mistake } from "./game-files";
import { levelFiles, namesake } from "./game-folder";
import { gameNames, jsonFilesBelow, type NamesByType } from "./game-names";
import { gameShapes } from "./game-shapes";
import {
  checkDesign,
  checkHub,
  checkLevel,
  checkPlaces,
  checkWeapon,
  levelItems,
  levelNames,
} from "./level-check";
import { ShapeCheck } from "./shape-check";
import type { Shape } from "./shapes";
import { engineTexts, TextCheck } from "./text-check";

/** `root` is the engine's folder, `game` the game's. */
export async function checkGame(root: string, game: string, load: LoadModule): Promise<readonly Mistake[]> {
  const files = new GameFiles(root, game, load);
  const shapes = gameShapes(root);
  const config = files.json("game.json");
  const names = { ...gameNames(root, game, config !== undefined), ...shapes.names };
  const check = (file: GameFile | undefined, shape: Shape, owner: string, more?: NamesByType) =>
    file && new ShapeCheck({ ...names, ...more }, file.tell).check(file.value, shape, "", owner);

  check(config, shapes.config, "the game");
  const other = namesake(game);
  if (other) config?.tell(".id", `games/${other} has this id, too: players would have one progress for both`);
  const campaign = files.json("campaign.json");
  check(campaign, shapes.campaign, "the campaign");
  if (isRecord(campaign?.value) && Array.isArray(campaign.value.order) && campaign.value.order.length === 0) {
    campaign.tell(".order", "the campaign needs a level: the title stands before the first of them");
  }
  if (existsSync(join(game, "look.json"))) check(files.json("look.json"), shapes.look, "the look");
  const { hub } = isRecord(campaign?.value) ? campaign.value : {};
  const levels = levelFiles(game).flatMap((name) => {
    const file = files.json(`levels/${name}`);
    return file ? { ...file, isHub: name === `${hub}.json` } : [];
  });
  for (const file of levels) {
    const level = isRecord(file.value) ? file.value : {};
    const items = levelItems(level, shapes.level, shapes.names.ItemId ?? []);
    const before = files.mistakes.length;
    const own = levelNames(level, items);
    check(file, shapes.level, "the level", own);
    checkLevel(level, { ...names, ...own }, file.tell);
    checkDesign(level, (name) => existsSync(join(game, name)), file.tell);
    if (files.mistakes.length > before) continue;
    checkPlaces(file.value as LevelDef, file.tell);
    if (file.isHub) checkHub(file.value as LevelDef, file.tell);
    // In a game with a hub, the player may bring a weapon from there.
    if (!hub) checkWeapon(file.value as LevelDef, file.tell);
  }
  // What modes and sheets read is for them to judge, as long as it is sound JSON.
  for (const name of jsonFilesBelow(game, ["design", "assets"])) files.json(name);
  // The other files are programs, which run only with the game's settings.
  if (!config) return files.mistakes;
  const screens = await files.source("screens.ts", "screens");
  const { custom } = (isRecord(screens?.value) ? screens.value : {}) as { custom?: object };
  check(screens, shapes.screens, "the screens", { CustomScreen: new Set(Object.keys(custom ?? {})) });
  const achievements = await files.source("achievements.ts", "achievements");
  check(achievements, shapes.achievements, "the achievements");
  if (achievements) checkAchievements(achievements, root);
  const texts = await files.source("texts.ts", "GAME_TEXTS");
  const { languages = {} } = (isRecord(texts?.value) ? texts.value : {}) as { languages?: object };
  const before = files.mistakes.length;
  check(texts, shapes.texts, "the texts", { Language: new Set(Object.keys(languages)) });
  if (!texts || files.mistakes.length > before) return files.mistakes;
  const engine = await engineTexts(root, game, load);
  const shown = new TextCheck(texts.value as TextTable, engine, shapes.names.Action ?? new Set());
  shown.checkTable(texts.tell);
  for (const { tell, value } of levels) shown.check(textsOfLevel(value), tell);
  if (screens) shown.check(textsOfScreens(screens.value), screens.tell);
  if (achievements) shown.check(textsOfAchievements(achievements.value), achievements.tell);
  return files.mistakes;
}
