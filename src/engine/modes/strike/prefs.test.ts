// Stored choices may come from an older version, or be damaged.
import { expect, test } from "vitest";
import { readWith } from "../../core/checks";
import { strikePrefsCheck } from "./strike-prefs";
import { chooseColorblind, chooseSwatch, STRIKE_VISUAL_DEFAULTS, strikeVisualCheck } from "./visual-prefs";

test("a choice that no longer exists becomes the default, and the others stay", () => {
  const replaced: string[] = [];
  const report = (place: string) => replaced.push(place);
  const prefs = { mode: "bomb9", difficulty: 3, sheet: "gato", side: "def", sens: 40 };
  expect(readWith(strikePrefsCheck, prefs, report)).toEqual({
    mode: "bomb5",
    difficulty: "normal",
    sheet: "rato",
    side: "def",
    sens: 1,
  });
  const visual = { tone: 2, enemy: "red;", ally: "#3aff8a", tracer: "#3AFFFF", cb: "all" };
  expect(readWith(strikeVisualCheck, visual, report)).toEqual({
    ...STRIKE_VISUAL_DEFAULTS,
    ally: "#3aff8a",
    tracer: "#3AFFFF",
  });
  expect(replaced).toEqual(["mode", "difficulty", "sheet", "sens", "tone", "enemy", "cb"]);
});

test("choosing a colour for allies ends a colour-blind preset, but keeps its colour for enemies", () => {
  const preset = chooseColorblind(STRIKE_VISUAL_DEFAULTS, "tritan");
  expect(preset).toMatchObject({ cb: "tritan", enemy: "#ff3b8a", ally: "#3affd8" });
  expect(chooseSwatch(preset, "cross", "#ffd400").cb).toBe("tritan");
  const own = chooseSwatch(preset, "ally", "#ffffff");
  expect(own).toMatchObject({ cb: "off", enemy: "#ff3b8a", ally: "#ffffff" });
  expect(chooseColorblind(own, "off")).toEqual(STRIKE_VISUAL_DEFAULTS);
});
