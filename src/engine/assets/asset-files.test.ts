import { expect, test } from "vitest";
import { registerAssets } from "./asset-files";

test("a game's file replaces the engine's of the same name, and two files with one name are reported", () => {
  const repeated: string[] = [];
  const urls = registerAssets(
    [
      { "/assets/b/coin.png": "later", "/assets/a/coin.png": "earlier", "/assets/a/star.png": "star" },
      { "/game/star.png": "own" },
    ],
    (key) => repeated.push(key),
  );
  expect(urls).toEqual({ coin: "later", star: "own" });
  expect(repeated).toEqual(["coin"]);
});
