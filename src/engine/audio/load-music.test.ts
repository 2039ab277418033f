import { afterEach, expect, test, vi } from "vitest";
import { loadDataFile } from "../assets/data-file";
import { loadMusic } from "./load-music";
import type { SoundEngine } from "./sound-engine";
import { SOUND_URLS } from "./sounds";

vi.mock("../assets/data-file", () => ({ loadDataFile: vi.fn() }));
vi.mock("./sounds", () => ({
  MUSIC_SCRIPTS: { music_game: "game.js", music_title: "title.js" },
  SOUND_URLS: { music_game: "", music_title: "" },
}));

afterEach(() => {
  vi.useRealTimers();
});

test("the music that should play comes first, and one that fails comes later without holding up the others", async () => {
  vi.useFakeTimers();
  let connected = false;
  vi.mocked(loadDataFile).mockImplementation(async (address) => {
    if (address === "title.js" && !connected) throw new Error("The connection is gone.");
    return address;
  });
  const sfx = { musicKey: "music_title", playMusic: vi.fn() };
  void loadMusic(sfx as unknown as SoundEngine);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(vi.mocked(loadDataFile).mock.calls[0][0]).toBe("title.js");
  expect(SOUND_URLS).toEqual({ music_game: expect.stringContaining("game.js"), music_title: "" });
  connected = true;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(SOUND_URLS.music_title).toContain("title.js");
  expect(sfx.playMusic).toHaveBeenLastCalledWith("music_title");
});
