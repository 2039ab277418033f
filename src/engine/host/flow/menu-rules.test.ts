import { expect, test } from "vitest";
import { dispatch, type MenuCommands, readRequest } from "./menu-rules";

/** The command and its arguments that an action on a screen leads to. */
function commandFor(screen: string, action: string, onTitle = screen === "title"): unknown[] | null {
  let call: unknown[] | null = null;
  const menus = new Proxy({} as MenuCommands, {
    get:
      (_, name) =>
      (...args: unknown[]) => {
        call = [name, ...args];
      },
  });
  dispatch(menus, readRequest(screen, action, onTitle));
  return call;
}

test.each<[screen: string, action: string, command: unknown[] | null]>([
  ["title", "play", ["play"]],
  ["title", "controls", ["openSettings"]],
  ["pause", "controls", ["openSettings"]],
  ["pause", "resume", ["resume"]],
  ["pause", "menu", ["restart", "menu"]],
  ["complete", "next", ["restart", "next"]],
  ["gameover", "retry", ["restart", "retry"]],
  ["levels", "2", ["startListed", 2]],
  ["levels", "back", ["back"]],
  ["controls", "bind:pad:jump", ["bind", "pad", "jump"]],
  ["controls", "reset", ["eraseProgress"]],
  ["title", "level:a:b", ["startLevel", "a:b"]],
  ["title", "url:https://example.org/?a=b:c", ["openAddress", "https://example.org/?a=b:c"]],
  ["title", "editor-soon", ["announce", "editor"]],
  ["title", "community", ["announce", "community"]],
  // Buttons that stand on the wrong screen, and actions that nobody knows.
  ["pause", "achievements", null],
  ["title", "2", null],
  ["title", "dance", null],
])("%s: %s", (screen, action, command) => {
  expect(commandFor(screen, action)).toEqual(command);
});

test("a game's own screens act as the title there, and as the pause screen in play", () => {
  expect(commandFor("custom:help", "play", true)).toEqual(["play"]);
  expect(commandFor("custom:help", "controls", false)).toEqual(["openSettings"]);
  expect(commandFor("custom:help", "play", false)).toBeNull();
  expect(commandFor("custom:help", "back", true)).toEqual(["backFromCustom"]);
  expect(commandFor("custom:help", "screen:more", true)).toEqual(["openCustom", "more"]);
});
