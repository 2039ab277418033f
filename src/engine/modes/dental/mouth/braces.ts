// Brackets, wires and the glue below them: to take off, or as ghosts to put on.
import { CatmullRomCurve3, type Group, Mesh, TorusGeometry, TubeGeometry, Vector3 } from "three";
import { RoundedBoxGeometry } from "three/addons/geometries/RoundedBoxGeometry.js";
import type { DirtLayers } from "../dirt/dirt-layers";
import { mouthHash } from "./noise";
import type { MouthOptions } from "./options";
import type { ToothRecord } from "./teeth";
import type { Tissues } from "./tissues";

const RUBBER_COLORS = ["#3fb6ff", "#ff5fa0", "#7be05a", "#ffcf3a", "#b07bff"];
/** Brackets sit on the incisors, the canine and the premolars. */
const LAST_PLACE = 4;
const FRONTS = [0.76, 0.76, 0.86, 0.97, 0.97];

export function buildBraces(
  teeth: readonly ToothRecord[],
  { braces, seed }: MouthOptions,
  parents: { readonly upper: Group; readonly lower: Group },
  tissues: Tissues,
  dirt: DirtLayers,
): void {
  const place = braces === "place";
  const metal = tissues.metal();
  const material = place ? tissues.ghost() : metal;
  const rubber = tissues.rubber(RUBBER_COLORS[Math.floor(mouthHash(seed, 2, 3, 4) * RUBBER_COLORS.length)]);
  const addPiece = (mesh: Mesh, placed: () => void = () => {}) => {
    const onDone = () => {
      mesh.material = metal;
      placed();
    };
    dirt.add(mesh, place ? { removable: true, onDone } : { removable: true });
    dirt.setLayer(mesh, place ? "encaixe" : "aparelho", () => 1);
  };
  const points: { at: Vector3; order: number; upper: boolean }[] = [];
  for (const { i, mesh: tooth, side, size, upper } of teeth) {
    if (i > LAST_PLACE) continue;
    const centre = new Vector3(0, (upper ? 0.5 : -0.5) * size.h, (size.d / 2) * FRONTS[i] + 0.03);
    const box = new RoundedBoxGeometry(Math.min(0.3, 0.45 * size.w), 0.24, 0.07, 2, 0.02);
    const bracket = tissues.mesh(box, material, tooth);
    bracket.position.copy(centre);
    const ring = new Mesh(new TorusGeometry(0.075, 0.02, 6, 14), rubber);
    ring.position.z = 0.045;
    ring.visible = !place;
    ring.raycast = () => {};
    bracket.add(ring);
    addPiece(bracket, () => {
      ring.visible = true;
    });
    if (!place) {
      const glued = centre.clone().setZ(centre.z - 0.03);
      dirt.setLayer(tooth, "cola", (position) => spot(position.distanceTo(glued) / 0.2, 1.4));
    }
    const at = centre
      .clone()
      .setZ(centre.z + 0.05)
      .applyMatrix4(tooth.matrix);
    points.push({ at, order: side * (i + 0.5), upper });
  }
  for (const upper of [true, false]) {
    const held = points.filter((point) => point.upper === upper).sort((a, b) => a.order - b.order);
    if (held.length < 2) continue;
    const curve = new CatmullRomCurve3(
      held.map(({ at }) => at),
      false,
      "centripetal",
    );
    addPiece(
      tissues.mesh(new TubeGeometry(curve, 160, 0.018, 8), material, upper ? parents.upper : parents.lower),
    );
  }
}

/** Gives a spot's strength at a distance: the full one in the middle, none from 1 on. */
export function spot(far: number, strength: number): number {
  return far < 1 ? Math.min(1, (1 - far * far) * strength) : 0;
}
