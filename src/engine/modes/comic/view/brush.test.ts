import { expect, test } from "vitest";
import { learnKeyNamesBy } from "../../../input/key-names";
import { renewGlyphs } from "../../../ui/glyphs";
import { Brush } from "./brush";

test("a game that runs shows other letters on its keys once the player's keyboard is known", () => {
  const written: string[] = [];
  const context = new Proxy({} as CanvasRenderingContext2D, {
    get: (_, name) => (name === "fillText" ? (text: string) => written.push(text) : () => {}),
    set: () => true,
  });
  const brush = new Brush(context);
  brush.key("KeyQ", 0, 0, 20);
  learnKeyNamesBy({ code: "KeyA", key: "q" });
  renewGlyphs();
  brush.key("KeyQ", 0, 0, 20);
  expect(written).toEqual(["Q", "A"]);
});
