import { Box3, Group, type Material, Mesh, type Object3D, Vector3 } from "three";
import { expect, test } from "vitest";
import { BlockChar } from "./block-char";
import { jitterColor, pixelHash } from "./char-atlas";
import { CHAR_SHEETS, charPalette } from "./char-palettes";
import { charShape } from "./char-shape";

const meshes = (root: Object3D) => {
  const found: Mesh[] = [];
  root.traverse((node) => node instanceof Mesh && found.push(node));
  return found;
};
const texel = (sheet: string, place: number) => {
  const { data } = charShape(sheet).texture.image as { data: Uint8Array };
  return [...data.slice(place * 4, place * 4 + 4)];
};

test("the colour of fur depends only on the pixel's place", () => {
  expect(pixelHash(0, 0, 0)).toBe(0);
  // The upper left pixel of a mouse's leg, painted first, behind the border that repeats it.
  expect(jitterColor("#c1a997", 0, 0, 312)).toBe(0xbea795);
  expect([0, 1, 256, 257].map((place) => texel("rato", place))).toEqual(
    Array(4).fill([0xbe, 0xa7, 0x95, 255]),
  );
});

test("an animal without a coat of its own is a tabby cat or a brown mouse", () => {
  expect(["gato_que_ninguem_conhece", "constructor"].map((sheet) => charPalette(sheet))).toEqual([
    charPalette("gato_vira_lata"),
    charPalette("rato"),
  ]);
});

test.each(CHAR_SHEETS)("%s is drawn in one call, and its second figure shares the geometry", (sheet) => {
  const [one, two] = [new BlockChar(sheet), new BlockChar(sheet, 2)].map(({ root }) => meshes(root));
  expect(one).toHaveLength(1);
  expect(two.map((mesh) => mesh.geometry)).toEqual([one[0].geometry]);
});

test.each(CHAR_SHEETS)("no two surfaces on the head of %s fight for the same place", (sheet) => {
  const { geometry } = charShape(sheet).joints.find(({ name }) => name === "neck")!;
  const corners = geometry!.getAttribute("position");
  const boxes = Array.from({ length: corners.count / 24 }, (_, box) =>
    new Box3().setFromPoints(
      Array.from({ length: 24 }, (_, i) => new Vector3().fromBufferAttribute(corners, 24 * box + i)),
    ),
  );
  for (const [i, one] of boxes.entries()) {
    for (const other of boxes.slice(i + 1)) {
      const shared = one.clone().intersect(other).getSize(new Vector3());
      if (Math.min(...shared) < 0.01) continue;
      for (const axis of ["x", "y", "z"] as const) {
        expect(Math.abs(one.min[axis] - other.min[axis])).toBeGreaterThan(0.01);
        expect(Math.abs(one.max[axis] - other.max[axis])).toBeGreaterThan(0.01);
      }
    }
  }
});

test("a closed eye shows one line, from above and from the side too", () => {
  // This mouse has bright eyes in a dark face.
  const { lids, texture } = charShape("rato_preto");
  const { height, width } = texture.image as { height: number; width: number };
  for (const { geometry } of lids) {
    const corners = geometry.getAttribute("uv");
    const bright = Array.from({ length: corners.count }, (_, i) => {
      const [x, y] = [Math.floor(corners.getX(i) * width), Math.floor(corners.getY(i) * height)];
      return texel("rato_preto", y * width + x)[0] > 128;
    });
    // The line touches only the two lower corners of the front.
    expect(bright.filter(Boolean)).toHaveLength(2);
  }
});

test.each(CHAR_SHEETS)("%s stands, runs and cheers above the floor", (sheet) => {
  const figure = new BlockChar(sheet, 17);
  const room = new Box3();
  for (const anim of ["idle", "run", "fight"]) {
    figure.play(anim);
    for (let i = 0; i < 40; i++) {
      figure.update(1 / 20);
      // A swinging foot may dip below the ground by its own height.
      expect(room.setFromObject(figure.root, true).min.y, anim).toBeGreaterThan(-1);
    }
  }
});

test.each(["idle", "run", "fight"])("a third of a squirrel's tail shows beside its body (%s)", (anim) => {
  const figure = new BlockChar("esquilo", 17);
  const tail = charShape("esquilo").joints.filter(({ name }) => name.startsWith("tail"));
  const corner = new Vector3();
  figure.play(anim);
  for (let i = 0; i < 100; i++) {
    figure.update(1 / 20);
    figure.root.updateMatrixWorld();
    const aside = tail.flatMap(({ name, geometry }) => {
      const corners = geometry!.getAttribute("position");
      return Array.from({ length: corners.count }, (_, n) => {
        figure.joints[name].localToWorld(corner.fromBufferAttribute(corners, n));
        // The head is the widest part of the back.
        return Number(Math.abs(corner.x) > 3.5);
      });
    });
    expect(aside.reduce((sum, one) => sum + one, 0) / aside.length).toBeGreaterThan(1 / 3);
  }
});

test("a held pose ends with the next animation, and a hurt figure doesn't aim", () => {
  const figure = new BlockChar("rato");
  const arm = () => {
    // After these frames the pose is reached.
    for (let i = 0; i < 60; i++) figure.update(1 / 20);
    let angle = Number.NaN;
    figure.root.traverse((joint) => {
      if (joint.position.x === 3.7) angle = joint.rotation.x;
    });
    return angle;
  };
  figure.pose("run", 3);
  expect(arm()).toBeCloseTo(-2.7);
  figure.aim = 0.5;
  expect(arm()).toBeCloseTo(-2);
  figure.play("death");
  expect(arm()).toBeCloseTo(-2.9);
  figure.aim = null;
  figure.play("nobody drew this");
  expect(arm()).toBeCloseTo(0);
});

test("a held thing keeps its size, and is freed only if the figure has made it", () => {
  const figure = new BlockChar("rato", 3);
  const item = new Group();
  figure.holdItem(item);
  figure.root.updateMatrixWorld();
  expect(item.getWorldScale(new Vector3()).x).toBeCloseTo(1);
  figure.holdItem(null);
  expect(item.parent).toBeNull();

  const freed: string[] = [];
  for (const mesh of meshes(figure.root)) {
    mesh.geometry.addEventListener("dispose", () => freed.push("geometry"));
  }
  for (const material of new Set(meshes(figure.root).map((mesh) => mesh.material as Material))) {
    material.addEventListener("dispose", () => freed.push("material"));
  }
  figure.dispose();
  expect(freed).toEqual(["material"]);
});
