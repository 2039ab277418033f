// A bright ball in a soft halo. Light orbs and the lures of lanternfish look so.
import { AdditiveBlending, Group, Mesh, MeshBasicMaterial, SphereGeometry } from "three";

export class GlowBall {
  readonly root = new Group();
  private readonly core: Mesh<SphereGeometry, MeshBasicMaterial>;
  private readonly halo: Mesh<SphereGeometry, MeshBasicMaterial>;

  constructor(
    coreRadius: number,
    coreColor: string,
    haloRadius: number,
    haloColor: string,
    haloOpacity: number,
  ) {
    this.core = new Mesh(
      new SphereGeometry(coreRadius, 12, 8),
      new MeshBasicMaterial({ color: coreColor, fog: false }),
    );
    this.halo = new Mesh(
      new SphereGeometry(haloRadius, 16, 12),
      new MeshBasicMaterial({
        color: haloColor,
        transparent: true,
        opacity: haloOpacity,
        blending: AdditiveBlending,
        depthWrite: false,
        fog: false,
      }),
    );
    this.root.add(this.core, this.halo);
  }

  dispose(): void {
    for (const ball of [this.core, this.halo]) {
      ball.geometry.dispose();
      ball.material.dispose();
    }
  }
}
