import { expect, test, vi } from "vitest";
import { FigureSheets, SheetWindow } from "./figure-sheets";

vi.mock("../../assets/asset-files", async (original) => ({
  ...(await original<object>()),
  decodeImage: async (url: string) => {
    const [naturalWidth, naturalHeight] = url.split("x").map(Number);
    return { naturalWidth, naturalHeight };
  },
}));

const SHEETS = new FigureSheets({
  "/mouse.png": "1160x160",
  "/boss.png": "1856x256",
  "/cut.png": "1160x161",
});

test("a sheet of other than 29 x 4 square frames is named once", async () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  for (const key of ["mouse", "boss", "cut", "cut"]) {
    SHEETS.texture(key);
    await SHEETS.load(key);
  }
  expect(warn.mock.calls).toEqual([["[figures] cut: 1160 x 161 pixels are not 29 x 4 frames"]]);
});

test("a further window on a picture doesn't send it to the graphics card again", async () => {
  const sheet = SHEETS.texture("mouse");
  await SHEETS.load("mouse");
  const { version } = sheet.source;
  const window = new SheetWindow(sheet);
  window.show(28, 3);
  expect([window.texture.source, sheet.source.version]).toEqual([sheet.source, version]);
  expect(window.texture.version).toBeGreaterThan(0);
  expect(window.texture.offset.toArray()).toEqual([28 / 29, 0]);
});

test("a window made before its picture is decoded shows it afterwards", async () => {
  const sheets = new FigureSheets({ "/late.png": "1160x160" });
  const window = new SheetWindow(sheets.texture("late"));
  window.show(0, 0);
  expect(window.texture.version).toBe(0);
  await sheets.load("late");
  window.show(0, 0);
  expect(window.texture.version).toBe(1);
});
