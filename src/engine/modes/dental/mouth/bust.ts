// What is seen of a drawn patient beside the face: ears, hair, neck and shirt, and the chair behind them. All of it
// lies outside of what an open mouth shows, and lets the tools' rays through.
import {
  type BufferGeometry,
  Color,
  CylinderGeometry,
  type Group,
  type Mesh,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from "three";
import { RoundedBoxGeometry } from "three/addons/geometries/RoundedBoxGeometry.js";
import { drawHair, HAIR_TOP } from "./hair-shader";
import type { Person } from "./people";
import { type Tissues, tint } from "./tissues";

/** What the skin's colour is multiplied by where little light falls. */
const SHADE = new Color(0.9, 0.7, 0.65);

type Place = readonly [x: number, y: number, z: number];

const CHAIR = "#4fa8b8";
const CUSHION = "#7cc9d2";
const BIB = "#b9dfea";

/** Round pieces of hair: where each lies, and how far it reaches. Those beside the middle appear on both sides. */
const HAIR: Record<Person["cut"], readonly (readonly [...Place, ...Place])[]> = {
  curls: [
    [0, 7.6, -7.4, 7, 4.2, 4.4],
    [0, 11.2, -5.4, 2.2, 1.9, 2],
    [2.9, 10.7, -5.4, 2.2, 2, 2],
    [5.3, 9, -5.4, 2.1, 2, 2],
    [6.6, 6.6, -5.4, 1.7, 1.9, 2],
  ],
  pigtails: [
    [0, 8, -6, 6.2, 4.8, 4],
    [0, 7.8, -11.6, 9.3, 6.5, 2.4],
    [7.5, 5.8, -6, 1.5, 1.5, 1.5],
    [8.7, 2.4, -6.5, 2, 3.5, 1.8],
  ],
  long: [
    [0, 8, -6, 6.2, 4.8, 4],
    [6.35, 3, -6, 1.35, 7, 1.8],
    [0, 7.8, -11.6, 9, 6.5, 2.4],
    [7, 0, -11.5, 3.4, 9, 2],
  ],
  bald: [
    [6.5, 5.4, -4.5, 1.4, 1.9, 2],
    [6.9, 3.4, -5, 1.3, 1.8, 2],
  ],
};

/** Where a bow sits on the head, and how far it leans. */
const BOW: Place = [1.9, 7.3, -0.1];
const BOW_LEAN = -0.35;

/** Half of a bow, which grows wider from its knot. */
function bowWing(): BufferGeometry {
  const geometry = new SphereGeometry(1, 36, 20);
  const places = geometry.getAttribute("position");
  for (let i = 0; i < places.count; i++) places.setY(i, places.getY(i) * (0.6 + 0.4 * places.getX(i)));
  geometry.scale(0.58, 0.6, 0.3).translate(0.64, 0, 0).computeVertexNormals();
  return geometry;
}

export function addBust(parent: Group, person: Person, skin: string, tissues: Tissues): void {
  const add = (geometry: BufferGeometry, color: string, x: number, y: number, z: number): Mesh => {
    const mesh = tissues.farMesh(geometry, color, parent);
    mesh.position.set(x, y, z);
    return mesh;
  };
  const ball = (color: string, [x, y, z]: Place, size: Place) => {
    const fine = Math.max(...size) > 4 ? 2 : 1;
    const geometry = new SphereGeometry(1, 36 * fine, 20 * fine).scale(...size);
    geometry.computeVertexNormals();
    return add(geometry, color, x, y, z);
  };
  const pair = (color: string, [x, y, z]: Place, size: Place) =>
    (x > 0 ? [x, -x] : [x]).map((aside) => ball(color, [aside, y, z], size));

  const shade = `#${new Color(skin).multiply(SHADE).getHexString()}`;
  for (const [x, y, z, ...size] of HAIR[person.cut]) {
    // Hair on the middle of the head falls from the parting, and a bunch at its side from its own top.
    const top = x === 0 ? new Vector3(-x, -y, -z).add(HAIR_TOP) : new Vector3(0, size[1], 0);
    for (const mesh of pair(person.hair, [x, y, z], size)) {
      const material = tissues.make("skin");
      tint(material, person.hair);
      mesh.material = drawHair(material, top);
    }
  }
  if (person.bow) {
    for (const turn of [0, Math.PI]) add(bowWing(), person.bow, ...BOW).rotation.z = BOW_LEAN + turn;
    ball(person.bow, BOW, [0.28, 0.32, 0.4]);
  }
  pair(skin, [person.width + 0.35, 2.3, -3.4], [1.1, 1.6, 0.7]);
  pair(shade, [person.width + 0.5, 2.2, -2.6], [0.38, 0.75, 0.3]);
  add(new CylinderGeometry(3.1, 3.4, 4.6, 40), shade, 0, -7.2, -5.5);
  ball(person.shirt, [0, -14.8, -6.5], [13.5, 6.8, 4.2]);
  const collar = add(new TorusGeometry(3.7, 0.5, 12, 48), person.shirt, 0, -8.1, -5.8);
  collar.rotation.x = Math.PI / 2 + 0.35;
  ball(BIB, [0, -13.8, -1.9], [5.2, 4.4, 0.8]);
  add(new RoundedBoxGeometry(21, 11, 2.4, 6, 1.2), CUSHION, 0, 1.5, -14);
  add(new RoundedBoxGeometry(25, 26, 2.4, 6, 1.2), CHAIR, 0, -17, -15);
}
