import { AnimationClip, type Mesh, type MeshBasicMaterial, RepeatWrapping } from "three";
import { beforeAll, expect, test, vi } from "vitest";
import { artImage, artTexture, hasArt, preloadArt, toonGradient, toonMaterial } from "./art";
import { AnimatedModel, cloneModel, findClip } from "./models";
import { preloadSheets, SHEET_META, SheetSprite, sheetFrame } from "./sheets";

// Every registry holds the same two pictures: one of that size, and one that is broken.
vi.mock("./asset-files", () => ({
  registerAssets: () => ({ thimba: "112x28", broken: "" }),
  decodeImage: async (url: string) => {
    const [width, height] = url.split("x").map(Number);
    return height ? { width, height } : null;
  },
}));

beforeAll(async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  await Promise.all([preloadArt(), preloadSheets()]);
});

test("callers share the texture of a picture, but a repeating texture is a separate one", () => {
  expect(artTexture("thimba")).toBe(artTexture("thimba"));
  expect(artTexture("thimba", true)).not.toBe(artTexture("thimba"));
  expect(artTexture("thimba", true).wrapS).toBe(RepeatWrapping);
});

test.each(["broken", "unheard_of"])("%s has no picture", (key) => {
  expect(hasArt(key)).toBe(false);
  expect(() => artImage(key)).toThrow(`[art] chave inexistente: ${key}`);
});

test("toon materials share one gradient", () => {
  const red = toonMaterial({ color: "#ff0000" });
  expect(red.color.getHexString()).toBe("ff0000");
  expect([red.gradientMap, toonMaterial().gradientMap]).toEqual([toonGradient(), toonGradient()]);
});

test("a missing model is a magenta cube without clips", () => {
  const { root, clips } = cloneModel("unheard_of");
  const { material } = root as Mesh<never, MeshBasicMaterial>;
  expect([material.wireframe, material.color.getHexString(), clips]).toEqual([true, "ff3cac", []]);
});

test("animations are found whatever the case and armature of their names, and fade into one another", () => {
  const clips = ["Armature|Run", "Idle"].map((name) => new AnimationClip(name, 1, []));
  expect(findClip(clips, "RUN")).toBe(clips[0]);
  expect(findClip(clips, "un")).toBeUndefined();

  const model = Object.assign(new AnimatedModel("unheard_of"), { clips });
  model.play("*");
  model.play("idle");
  model.update(0.125);
  expect(model.actions.get("*")?.getEffectiveWeight()).toBeCloseTo(0.5);
  model.play("fly");
  expect(model.current).toBe("idle");
});

test("a sheet's frames wrap round, and mirror within their cell", () => {
  const sprite = new SheetSprite("thimba", 1);
  expect([sprite.frames, sprite.width]).toEqual([4, 1]);
  const shown = (index: number) => {
    sprite.setFrame(index);
    return [sprite.tex.offset.x, sprite.tex.repeat.x];
  };
  expect([shown(5), shown(-1)]).toEqual([
    [0.25, 0.25],
    [0.75, 0.25],
  ]);
  sprite.face(0, -1);
  expect(shown(5)).toEqual([0.5, -0.25]);
  expect(new SheetSprite("broken", 2).frames).toBe(1);
});

test("a sheet without a walk shows its idle frames", () => {
  Object.assign(SHEET_META, { crab: { idle: [2, 5] } });
  expect([0.5, 0.7].map((t) => sheetFrame("crab", true, t))).toEqual([2, 3]);
  expect(sheetFrame("unheard_of", false, 0)).toBeNull();
});
