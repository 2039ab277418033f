// An archer's arrow in flight.
import { BoxGeometry, ConeGeometry, Mesh, MeshBasicMaterial, Vector3 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { coloured } from "./coloured";

/** The seconds of the flight. */
const FLIGHT = 0.25;
const ARC = 0.4;
/** The arrow is drawn over all figures. */
const ORDER = 5;

/** An arrow that points along z. */
function shape() {
  return mergeGeometries([
    coloured(new BoxGeometry(0.07, 0.07, 0.66), "#6b3f1c"),
    coloured(new BoxGeometry(0.26, 0.05, 0.16).translate(0, 0, -0.3), "#ff5a4a"),
    coloured(new BoxGeometry(0.05, 0.26, 0.16).translate(0, 0, -0.3), "#ff5a4a"),
    coloured(new ConeGeometry(0.14, 0.26, 4).rotateX(Math.PI / 2).translate(0, 0, 0.42), "#ffffff"),
  ]);
}

export class Arrow {
  readonly mesh = new Mesh(
    shape(),
    new MeshBasicMaterial({ vertexColors: true, transparent: true, depthTest: false }),
  );
  private t = 0;
  private readonly ahead = new Vector3();

  constructor(
    private readonly from: Vector3,
    private readonly to: Vector3,
    readonly hit: () => void,
  ) {
    this.mesh.renderOrder = ORDER;
    this.update(0);
  }

  /** Moves the arrow on. True once it has arrived. */
  update(dt: number): boolean {
    this.t += dt;
    const share = Math.min(1, this.t / FLIGHT);
    this.place(share, this.mesh.position);
    this.mesh.lookAt(this.place(share + 0.05, this.ahead));
    return share === 1;
  }

  private place(share: number, into: Vector3): Vector3 {
    into.lerpVectors(this.from, this.to, share).y += Math.sin(Math.PI * share) * ARC;
    return into;
  }

  dispose(): void {
    this.mesh.removeFromParent();
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
  }
}
