import {
  BackSide,
  type Camera,
  FrontSide,
  Group,
  MeshBasicMaterial,
  OrthographicCamera,
  PerspectiveCamera,
  Triangle,
  Vector3,
} from "three";
import { expect, test } from "vitest";
import { makeRng } from "../core/random";
import { BoxFaces } from "./box-faces";
import { BoxMesh } from "./box-mesh";

/** Three steps of stone, and a triangle that lies aslant. */
function stairs(): BoxMesh {
  const faces = new BoxFaces("color");
  for (const step of [0, 1, 2]) for (let face = 0; face < 6; face++) faces.add(face, step, step, 0, 1, 1, 1);
  faces.addTriangle([0, 0, 0, 1, 0, 1, 0, 1, 1], new Vector3(-1, -1, 1).normalize().toArray());
  const mesh = new BoxMesh(faces.geometry(), new MeshBasicMaterial());
  mesh.position.set(5, -3, 2);
  mesh.rotation.y = 0.4;
  mesh.scale.setScalar(1.5);
  mesh.updateMatrixWorld();
  return mesh;
}

/** The triangles that a stretch of the index holds, as text. */
function trianglesOf({ geometry }: BoxMesh, start: number, count: number): string[] {
  const corners = Array.from(geometry.index!.array.slice(start, start + count));
  return corners.flatMap((_, i) => (i % 3 ? [] : [corners.slice(i, i + 3).join()]));
}

/** Tells whether an eye sees the front of a triangle. */
function showsFront(mesh: BoxMesh, corners: string, eye: Camera): boolean {
  const places = corners.split(",").map((corner) => mesh.getVertexPosition(Number(corner), new Vector3()));
  const [a, b, c] = places.map((place) => mesh.localToWorld(place));
  const toEye = eye instanceof OrthographicCamera ? new Vector3(0, 0, 1) : eye.position.clone().sub(a);
  if (eye instanceof OrthographicCamera) toEye.applyQuaternion(eye.quaternion);
  return new Triangle(a, b, c).getNormal(new Vector3()).dot(toEye) > 1e-6;
}

test("from any place, all that a camera or a light can see is drawn, and mostly less than all", () => {
  const mesh = stairs();
  const all = trianglesOf(mesh, 0, mesh.geometry.index!.count / 2);
  const rng = makeRng(3);
  let drawnAtAll = 0;
  for (let i = 0; i < 200; i++) {
    const eye = i % 2 ? new PerspectiveCamera() : new OrthographicCamera();
    eye.position.set(rng() * 20 - 5, rng() * 20 - 13, rng() * 20 - 8);
    eye.lookAt(mesh.position);
    eye.updateMatrixWorld();
    const side = i % 4 < 2 ? FrontSide : BackSide;
    mesh.material.side = side;
    mesh.onBeforeRender(null!, null!, eye, mesh.geometry, mesh.material);
    const { start, count } = mesh.geometry.drawRange;
    const drawn = trianglesOf(mesh, start, count);
    expect(new Set(drawn).size).toBe(drawn.length);
    const wanted = all.filter((corners) => showsFront(mesh, corners, eye) === (side === FrontSide));
    expect(drawn).toEqual(expect.arrayContaining(wanted));
    drawnAtAll += drawn.length;
  }
  expect(drawnAtAll).toBeLessThan(0.75 * 200 * all.length);
});

test("a world can be copied, as round levels show it beside itself", () => {
  const mesh = stairs();
  const copy = new Group().add(mesh).clone().children[0] as BoxMesh;
  expect(copy.geometry).toBe(mesh.geometry);
  const eye = new PerspectiveCamera();
  const drawn = [mesh, copy].map((each) => {
    each.onBeforeRender(null!, null!, eye, each.geometry, each.material);
    return { ...each.geometry.drawRange };
  });
  expect(drawn[1]).toEqual(drawn[0]);
});
