import { Color, Group, Matrix4, MeshBasicMaterial, SkinnedMesh, Vector3 } from "three";
import { expect, test } from "vitest";
import { BlockChar } from "./block-char";
import { type Actor, CharTroupe } from "./char-troupe";

const outline = new MeshBasicMaterial();
const silhouette = new MeshBasicMaterial();

function perform() {
  const actors = ["rato", "esquilo", "rato"].map((sheet, x): Actor => {
    const char = new BlockChar(sheet);
    char.root.position.x = 10 * x;
    char.update(1);
    return {
      char,
      band: "#0000ff",
      outline: x > 0 ? outline : null,
      tint: "#ffffff",
      shines: false,
      opacity: 1,
    };
  });
  const troupe = new CharTroupe(actors, silhouette);
  const stage = new Group().add(...actors.map(({ char }) => char.root), troupe);
  return { actors, stage, troupe };
}

/** The meshes that the renderer draws, each in one call. */
function drawn(stage: Group): SkinnedMesh[] {
  const found: SkinnedMesh[] = [];
  stage.updateMatrixWorld();
  stage.traverseVisible((part) => part instanceof SkinnedMesh && found.push(part));
  for (const { skeleton } of found) skeleton.update();
  return found;
}

/** The places in the row of the figures that can be seen, told from where the graphics card puts the corners. */
function seenIn({ geometry, skeleton }: SkinnedMesh): number[] {
  const { position, skinIndex } = geometry.attributes;
  const joint = new Matrix4();
  const corners = Array.from({ length: position.count }, (_, i) =>
    new Vector3()
      .fromBufferAttribute(position, i)
      .applyMatrix4(joint.fromArray(skeleton.boneMatrices!, 16 * skinIndex.getX(i))),
  );
  const real = corners.filter(({ x }) => Number.isFinite(x));
  return [...new Set(real.map(({ x }) => Math.round(x / 10)))].sort();
}

test("many figures take one draw call, and one more for each kind of outline", () => {
  const { actors, stage } = perform();
  const [bodies, outlines, ...more] = drawn(stage);
  expect(more).toEqual([]);
  expect([bodies, outlines].map(seenIn)).toEqual([
    [0, 1, 2],
    [1, 2],
  ]);
  actors[1].char.root.visible = false;
  actors[2].shines = true;
  expect(drawn(stage).map(seenIn)).toEqual([[0, 2], [2], [2]]);
});

test("a tint colours one animal and spares its band", () => {
  const { actors, stage } = perform();
  const [{ geometry }] = drawn(stage);
  const colours = geometry.getAttribute("color");
  const blue = new Color("#0000ff").toArray();
  const counts = () => {
    const all = Array.from({ length: colours.count }, (_, i) => new Color().fromBufferAttribute(colours, i));
    return [
      all.filter(({ g }) => g === 1).length,
      all.filter((each) => `${each.toArray()}` === `${blue}`).length,
    ];
  };
  const [plain, banded] = counts();
  actors[0].tint = "#ff0000";
  drawn(stage);
  const corners = actors[0].char.skin.body.geometry.getAttribute("position").count;
  expect(counts()).toEqual([plain - corners, banded]);
  actors[0].tint = "#ffffff";
  drawn(stage);
  expect(counts()).toEqual([plain, banded]);
});

test("a figure that fades does so with its headband, and has no outline", () => {
  const { actors, stage } = perform();
  actors[1].opacity = 0.5;
  const [{ geometry }, outlines] = drawn(stage);
  const colours = geometry.getAttribute("color");
  const faded = Array.from({ length: colours.count }, (_, i) => colours.getW(i)).filter((w) => w === 0.5);
  const body = actors[1].char.skin.body.geometry.getAttribute("position").count;
  expect(faded.length).toBeGreaterThan(body);
  expect(seenIn(outlines)).toEqual([2]);
});
