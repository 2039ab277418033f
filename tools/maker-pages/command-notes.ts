// What each command of a button does, and where, for games/reference.md.
import type { ButtonCommand } from "../../src/engine/ui/screens-types";

const MENU = "`title`, and `custom` opened from there";
const PLAY = "`pause`, `gameover`, `complete`";
const ELEMENTS = "all made of `elements`";

/** `<…>` stands for what the command asks for. */
export const COMMAND_NOTES: Readonly<
  Record<ButtonCommand, readonly [does: string, screens: string, asks?: string]>
> = {
  play: ["on to the level or the hub where the player is", MENU],
  level: ["starts that level", "all", "level"],
  levels: ["the levels to choose from", MENU],
  achievements: ["the achievements", MENU],
  controls: ["the settings", "`title`, `pause`, `custom`"],
  ranking: ["the ranking, in a game whose mode has one", "all"],
  daily: ["the first level, with a sea floor that is new every day", "`title`"],
  tutorial: ["the level with the component `tutorial`", MENU],
  screen: ["the game's own screen of that name in `custom`", "all", "id"],
  url: ["opens that address", "all", "address"],
  title: ["the title", "all"],
  back: ["the screen before", "all"],
  quit: ["closes the window, in an app", "all"],
  "editor-soon": ["says `editorSoonInfo`", "`title`"],
  "community-soon": ["says `communitySoonInfo`", "`title`"],
  pause: ["pauses the level", ELEMENTS],
  resume: ["plays on", "`pause`"],
  retry: ["begins the level anew", PLAY],
  menu: ["leaves the level", PLAY],
  next: ["on to the next level", "`complete`"],
  leaderboard: ["the element screen `leaderboard`", ELEMENTS],
  credits: ["the element screen `credits`", ELEMENTS],
  nextLevel: ["picks the next level for `play`", ELEMENTS],
  game: ["tells the game mode that word", ELEMENTS, "word"],
  bind: ["waits for a new key or button for that action", "`controls`", "keys or pad>:<action"],
  restore: ["gives all keys and buttons their first actions back", "`controls`"],
  reset: ["erases the progress", "`controls`"],
  index: ["starts the level at that place of the campaign, from 0", "`levels`", "number"],
  edu: ["the level `educacional`, in a game that has it", ELEMENTS],
};
