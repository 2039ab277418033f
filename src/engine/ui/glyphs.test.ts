import { afterEach, expect, test } from "vitest";
import { listenFor, rebind, resetBindings } from "../input/bindings";
import { escapeKbd, nameGlyph, setGlyphMode } from "./glyphs";

afterEach(() => {
  setGlyphMode("keys");
  resetBindings();
  listenFor({ actions: [] });
});

const plain = (text: string) => escapeKbd(text).text.replace(/ class="[^"]*"/g, "");

test("key marks show what the device in use calls the action", () => {
  expect(escapeKbd("[@interact]").text).toBe('<kbd class="kbd-keys k-interact">F</kbd>');
  setGlyphMode("pad");
  expect(plain("[@back] [@jump] [@mute]")).toBe("<kbd>B</kbd> <kbd>A</kbd> <kbd>—</kbd>");
  setGlyphMode("touch");
  expect(plain("[@back] [@left]")).toBe("<kbd>✕</kbd> <kbd>◀\uFE0E</kbd>");
  expect(plain("[@interact]")).toMatch(/<kbd><img[^>]*><\/kbd>/);
});

test("other marks are plain keys, unknown actions stay as written, and all else is escaped", () => {
  expect(plain("[F2] [@nothing] <b>")).toBe("<kbd>F2</kbd> [@nothing] &lt;b&gt;");
});

test("what has a fixed key shows its picture once the level uses that key for an action", () => {
  nameGlyph("tool", { keys: ["Tab"], pad: ["Pad1", "Pad4"] }, "icon_gear");
  expect(plain("[@tool]")).toBe("<kbd>Tab</kbd>");
  listenFor({ actions: ["jump", "descend"] });
  rebind("keys", "jump", "Tab");
  expect(plain("[@tool]")).toMatch(/<kbd><img[^>]*><\/kbd>/);
  setGlyphMode("pad");
  expect(plain("[@tool]")).toBe("<kbd>LB</kbd>");
});

test("an action bound to a bracket does not swallow the text after it", () => {
  rebind("keys", "interact", "BracketLeft");
  expect(plain("[@interact] [F2]")).toBe("<kbd>[</kbd> <kbd>F2</kbd>");
});
