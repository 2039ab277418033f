// The bright arcs that hits leave in the air.
import { AdditiveBlending, DoubleSide, Mesh, MeshBasicMaterial, type Object3D, RingGeometry } from "three";

const LIFE = 0.16;
const WIDTH = 1.8;

interface Slash {
  readonly mesh: Mesh<RingGeometry, MeshBasicMaterial>;
  t: number;
}

export class Slashes {
  private readonly list: Slash[] = [];

  /** Adds a flat arc around a place. `angle` is the direction of its middle. */
  add(
    parent: Object3D,
    { x, y, z }: { readonly x: number; readonly y: number; readonly z: number },
    angle: number,
    reach: number,
    colour: string,
  ): void {
    const shape = new RingGeometry(0.45 * reach, reach, 10, 1, -angle - WIDTH / 2, WIDTH);
    const material = new MeshBasicMaterial({
      color: colour,
      transparent: true,
      side: DoubleSide,
      depthWrite: false,
      blending: AdditiveBlending,
    });
    const mesh = new Mesh(shape, material);
    mesh.rotation.x = -Math.PI / 2;
    mesh.position.set(x, y - 0.1, z);
    parent.add(mesh);
    this.list.push({ mesh, t: 0 });
    this.update(0);
  }

  update(dt: number): void {
    for (let i = this.list.length - 1; i >= 0; i--) {
      const slash = this.list[i];
      const { mesh } = slash;
      slash.t += dt;
      const share = slash.t / LIFE;
      mesh.scale.setScalar(0.6 + 0.6 * share);
      mesh.material.opacity = Math.max(0, 0.85 * (1 - share));
      if (share < 1) continue;
      this.list.splice(i, 1);
      mesh.removeFromParent();
      mesh.geometry.dispose();
      mesh.material.dispose();
    }
  }
}
