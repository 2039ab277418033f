import { expect, test, vi } from "vitest";
import { LevelChange } from "./level-change";
import { makeModeHost } from "./mode-host";

test("of two ways that are pressed at once the first leads on, and the player's visit goes with him", async () => {
  vi.useFakeTimers();
  const change = new LevelChange({ adPause: false }, () => {});
  const opened: string[] = [];
  const visited: string[] = [];
  const host = makeModeHost({
    change,
    input: {},
    platform: {},
    menus: { startLevel: (id: string) => void change.run(() => opened.push(id)) },
    play: { movesOn: (id: string) => visited.push(id) },
  } as unknown as Parameters<typeof makeModeHost>[0]);
  host.goto("chess");
  host.goto("ludo");
  await vi.runAllTimersAsync();
  expect([opened, visited]).toEqual([["chess"], ["chess"]]);
});
