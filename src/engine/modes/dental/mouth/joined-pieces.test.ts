import { BoxGeometry, Group, Mesh, MeshBasicMaterial, PerspectiveCamera } from "three";
import { expect, test } from "vitest";
import { joinPieces } from "./joined-pieces";

test("pieces are drawn together until one vanishes, flies away or gets another look", () => {
  const parent = new Group();
  const look = new MeshBasicMaterial();
  const teeth = [0, 1, 2, 3].map((x) => {
    const tooth = new Group();
    tooth.position.x = x;
    parent.add(tooth.add(new Mesh(new BoxGeometry(), look)));
    return tooth;
  });
  const [joined] = joinPieces([parent], new Set([look]));
  const camera = new PerspectiveCamera();
  const pieces = teeth.map((tooth) => tooth.children[0] as Mesh);
  const alone = () => pieces.map((piece) => piece.layers.test(camera.layers));
  /** How far right the faces reach that are drawn together, and how many there are. */
  const together = () => {
    const { drawRange, index } = joined.geometry;
    const corners = [...index!.array.slice(0, drawRange.count)];
    const position = joined.geometry.getAttribute("position");
    return [Math.max(...corners.map((corner) => position.getX(corner))), corners.length / 6];
  };
  expect([alone(), together()]).toEqual([
    [false, false, false, false],
    [3.5, 24],
  ]);

  teeth[3].visible = false;
  teeth[0].position.y = 1;
  pieces[1].material = new MeshBasicMaterial();
  joined.update();
  expect([alone(), together()]).toEqual([
    [true, true, false, false],
    [2.5, 6],
  ]);
});
