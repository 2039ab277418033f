// Sets the teeth on their arches: crooked, missing, rotten ones with their sockets, and implants to place.
import { type Group, Matrix4, type Mesh, type Quaternion, SphereGeometry, Vector3 } from "three";
import { clamp } from "../../../core/maths";
import type { DirtLayers } from "../dirt/dirt-layers";
import { type Arch, LOWER, type ToothSize, UPPER } from "./arches";
import { mouthHash } from "./noise";
import type { MouthDetail, MouthOptions } from "./options";
import { type Tissues, tint } from "./tissues";
import { enamelColors, shapeTooth, type ToothShape } from "./tooth-shape";

export interface ToothRecord {
  readonly id: string;
  readonly mesh: Mesh;
  readonly shape: ToothShape;
  readonly size: ToothSize;
  /** The tooth's place from the midline, 0 to 6. */
  readonly i: number;
  readonly upper: boolean;
  readonly side: 1 | -1;
  readonly rotten: boolean;
}

interface PullingTooth {
  readonly mesh: Mesh;
  readonly dir: Vector3;
  t: number;
}

const SIDES = [
  { side: 1, letter: "D" },
  { side: -1, letter: "E" },
] as const;
const FLIGHT_SECONDS = 0.7;
const GAP_LEAN = 0.22;
/** The place from the midline of the first premolar. */
const FIRST_BACK = 3;

const toothId = (upper: boolean, place: number, letter: string) => `${upper ? "U" : "L"}${place}${letter}`;

/** The premolars and molars. Only they can be missing or rotten. */
const BACK_TEETH = [true, false].flatMap((upper) =>
  SIDES.flatMap(({ letter }) => [4, 5, 6, 7].map((place) => toothId(upper, place, letter))),
);

function pickTeeth(count: number, seed: number, first: number, taken: ReadonlySet<string>): Set<string> {
  const picked = new Set<string>();
  const wanted = Math.min(Math.round(count), BACK_TEETH.length - taken.size);
  for (let draw = first; draw < first + 500 && picked.size < wanted; draw++) {
    const id = BACK_TEETH[Math.floor(mouthHash(draw, seed, 11, 5) * BACK_TEETH.length)];
    if (!taken.has(id)) picked.add(id);
  }
  return picked;
}

export class Teeth {
  /** The teeth, those of the upper arch first. Missing ones and implants aren't among them. */
  readonly records: readonly ToothRecord[];
  private readonly missing: ReadonlySet<string>;
  private readonly rotten: ReadonlySet<string>;
  private readonly sockets: Mesh[] = [];
  private pulling: PullingTooth[] = [];

  constructor(
    group: Group,
    jaw: Group,
    private readonly options: MouthOptions,
    private readonly detail: MouthDetail,
    private readonly tissues: Tissues,
    private readonly dirt: DirtLayers,
  ) {
    this.missing = pickTeeth(options.missing, options.seed, 0, new Set());
    this.rotten = pickTeeth(options.extract, options.seed, 100, this.missing);
    this.records = [...this.buildArch(UPPER, group), ...this.buildArch(LOWER, jaw)];
  }

  get bleeding(): boolean {
    return this.sockets.some((socket) => socket.visible && this.dirt.entryOf(socket)?.done === false);
  }

  /** Lets extracted teeth fly. Answers true while one does. */
  update(dt: number): boolean {
    if (this.pulling.length === 0) return false;
    for (const tooth of this.pulling) {
      tooth.t += dt;
      tooth.mesh.position.addScaledVector(tooth.dir, dt * (1.5 + 6 * tooth.t));
      tooth.mesh.rotateZ(4 * dt);
      tooth.mesh.visible = tooth.t <= FLIGHT_SECONDS;
    }
    this.pulling = this.pulling.filter(({ t }) => t <= FLIGHT_SECONDS);
    return true;
  }

  private buildArch(arch: Arch, parent: Group): ToothRecord[] {
    return SIDES.flatMap(({ side, letter }) =>
      arch.spans.flatMap(({ a, b, size }, i) => {
        const id = toothId(arch.upper, i + 1, letter);
        const missing = this.missing.has(id);
        if (missing && !this.options.implants) return [];
        const { mesh, shape } = this.buildTooth(arch, size, i, side, missing, parent);
        mesh.userData.part = id;
        this.setOnArch(mesh, arch, (a + b) / 2, i, side, letter);
        if (missing) {
          this.toPlace(mesh);
          return [];
        }
        const rotten = this.rotten.has(id);
        if (rotten) this.toExtract(mesh, size, arch.upper, parent);
        else this.dirt.add(mesh);
        return [{ id, mesh, shape, size, i, upper: arch.upper, side, rotten }];
      }),
    );
  }

  private buildTooth(
    { upper }: Arch,
    size: ToothSize,
    i: number,
    side: number,
    missing: boolean,
    parent: Group,
  ): { mesh: Mesh; shape: ToothShape } {
    const jitter = 7 * i + (upper ? 0 : 50) + (side > 0 ? 0 : 100);
    const colors = enamelColors(this.options, size.kind, i);
    const { geometry, shape } = shapeTooth(size, upper, jitter, this.detail, colors);
    const material = missing ? this.tissues.ghost() : this.tissues.of("enamel", true);
    const mesh = this.tissues.mesh(
      geometry,
      material,
      parent,
      true,
      this.tissues.toothOutline(i >= FIRST_BACK),
    );
    return { mesh, shape };
  }

  private setOnArch(mesh: Mesh, arch: Arch, far: number, i: number, side: number, letter: string): void {
    const { seed } = this.options;
    const { upper } = arch;
    const crooked = clamp(this.options.crooked, 0, 1);
    const { out, p, t } = arch.curve.at(side * far);
    const draw = (k: number) => mouthHash(13 * i + k, seed, upper ? 1 : 2, side) - 0.5;
    const gapAt = (place: number) => (this.missing.has(toothId(upper, place, letter)) ? GAP_LEAN : 0);
    const lean = gapAt(i + 2) - gapAt(i);
    const { tip, tilt, turn } = arch.sizes[i];
    new Matrix4()
      .makeBasis(t.clone().multiplyScalar(side), new Vector3(0, 1, 0), out)
      .multiply(new Matrix4().makeRotationX(tilt))
      .multiply(new Matrix4().makeRotationY(draw(1) * crooked * 0.7))
      .multiply(
        new Matrix4().makeRotationZ(draw(2) * crooked * 0.25 + (lean + side * turn) * (upper ? -1 : 1)),
      )
      .setPosition(p.addScaledVector(out, draw(3) * crooked * 0.28).setY(tip))
      .decompose(mesh.position, mesh.quaternion, mesh.scale);
    mesh.updateMatrix();
  }

  private toPlace(mesh: Mesh): void {
    const onDone = () => {
      mesh.material = this.tissues.of("enamel");
    };
    this.dirt.add(mesh, { removable: true, onDone });
    this.dirt.setLayer(mesh, "encaixe", () => 1);
  }

  private toExtract(mesh: Mesh, size: ToothSize, upper: boolean, parent: Group): void {
    const socket = this.buildSocket(mesh.matrix, mesh.quaternion, size, upper, parent);
    const onDone = () => {
      // An extracted tooth flies out of its socket, past the biting edge.
      const dir = new Vector3(0, upper ? -1 : 1, 0).applyQuaternion(mesh.quaternion);
      this.pulling.push({ mesh, t: 0, dir });
      socket.visible = true;
    };
    this.dirt.add(mesh, { removable: true, onDone });
    this.dirt.setLayer(mesh, "podre", () => 1);
  }

  private buildSocket(
    tooth: Matrix4,
    turn: Quaternion,
    { w, h, d }: ToothSize,
    upper: boolean,
    parent: Group,
  ): Mesh {
    const geometry = new SphereGeometry(1, 20, 14).scale(0.48 * w, 0.18, 0.42 * d);
    const material = this.tissues.make("gum", true);
    const socket = this.tissues.mesh(geometry, material, parent, false);
    socket.position.set(0, (upper ? 0.92 : -0.92) * h, 0).applyMatrix4(tooth);
    socket.quaternion.copy(turn);
    socket.visible = false;
    this.sockets.push(socket);
    const onDone = () => tint(material, "#a8505c");
    this.dirt.add(socket, { removable: true, noPrune: true, sensitive: true, onDone });
    this.dirt.setLayer(socket, "sangue", () => 1);
    return socket;
  }
}
