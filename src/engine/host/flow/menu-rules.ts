// What each menu button means, as a table: the screen that it stands on, its action, and the command.
import type { MenuAction } from "../../ui/screen-data";
import type { ButtonCommand } from "../../ui/screens-types";

/** A menu action taken apart: "level:jogo" is the kind "level" with the argument "jogo". */
interface MenuRequest {
  readonly screen: string;
  readonly kind: string;
  readonly argument: string;
}

export interface MenuCommands {
  openCustom(id: string): void;
  startLevel(id: string): void;
  openAddress(url: string): void;
  quit(): void;
  goToTitle(): void;
  backFromCustom(): void;
  openRanking(): void;
  startDaily(): void;
  startTutorial(): void;
  play(): void;
  openLevels(): void;
  openAchievements(): void;
  openSettings(): void;
  announce(feature: "editor" | "community"): void;
  bind(device: string, action: string): void;
  restoreBindings(): void;
  eraseProgress(): void;
  back(): void;
  resume(): void;
  startListed(index: number): void;
  restart(how: "retry" | "menu" | "next"): void;
}

interface MenuRule {
  /** Without a screen the rule holds on all of them. */
  readonly screen?: string;
  readonly kind: ButtonCommand | "editor" | "community";
  readonly run: (menus: MenuCommands, argument: string) => void;
}

/** The first rule that fits a request decides. */
const RULES: readonly MenuRule[] = [
  { kind: "screen", run: (menus, id) => menus.openCustom(id) },
  { kind: "level", run: (menus, id) => menus.startLevel(id) },
  { kind: "url", run: (menus, url) => menus.openAddress(url) },
  { kind: "quit", run: (menus) => menus.quit() },
  { kind: "title", run: (menus) => menus.goToTitle() },
  { kind: "ranking", run: (menus) => menus.openRanking() },
  { screen: "custom", kind: "back", run: (menus) => menus.backFromCustom() },
  { screen: "title", kind: "daily", run: (menus) => menus.startDaily() },
  { screen: "title", kind: "tutorial", run: (menus) => menus.startTutorial() },
  { screen: "title", kind: "play", run: (menus) => menus.play() },
  { screen: "title", kind: "levels", run: (menus) => menus.openLevels() },
  { screen: "title", kind: "achievements", run: (menus) => menus.openAchievements() },
  { screen: "title", kind: "controls", run: (menus) => menus.openSettings() },
  { screen: "title", kind: "editor-soon", run: (menus) => menus.announce("editor") },
  { screen: "title", kind: "community-soon", run: (menus) => menus.announce("community") },
  // Nothing stands behind these two yet, even if a game shows them as ready.
  { screen: "title", kind: "editor", run: (menus) => menus.announce("editor") },
  { screen: "title", kind: "community", run: (menus) => menus.announce("community") },
  { screen: "pause", kind: "controls", run: (menus) => menus.openSettings() },
  {
    screen: "controls",
    kind: "bind",
    run: (menus, argument) => {
      const [device = "", action = ""] = argument.split(":");
      menus.bind(device, action);
    },
  },
  { screen: "controls", kind: "restore", run: (menus) => menus.restoreBindings() },
  { screen: "controls", kind: "reset", run: (menus) => menus.eraseProgress() },
  { screen: "levels", kind: "index", run: (menus, index) => menus.startListed(Number(index)) },
  { kind: "back", run: (menus) => menus.back() },
  { kind: "resume", run: (menus) => menus.resume() },
  { kind: "retry", run: (menus) => menus.restart("retry") },
  { kind: "menu", run: (menus) => menus.restart("menu") },
  { kind: "next", run: (menus) => menus.restart("next") },
];

/** Buttons with these actions on a game's own screens act as on the title screen, or as on the pause screen in
 * play. */
const SHARED_WITH_CUSTOM = new Set(["play", "levels", "achievements", "controls", "tutorial"]);

export function readRequest(screen: string, action: MenuAction, onTitle: boolean): MenuRequest {
  if (/^\d+$/.test(action)) return { screen, kind: "index", argument: action };
  const colon = action.indexOf(":");
  const kind = colon < 0 ? action : action.slice(0, colon);
  const argument = colon < 0 ? "" : action.slice(colon + 1);
  if (!screen.startsWith("custom:")) return { screen, kind, argument };
  if (!SHARED_WITH_CUSTOM.has(kind)) return { screen: "custom", kind, argument };
  return { screen: onTitle ? "title" : "pause", kind, argument };
}

/** Runs the command that belongs to a request. A request without a rule does nothing. */
export function dispatch(menus: MenuCommands, { screen, kind, argument }: MenuRequest): void {
  const rule = RULES.find((each) => each.kind === kind && (each.screen ?? screen) === screen);
  rule?.run(menus, argument);
}
