// The water and blood that gather on the floor of the mouth.
import { CircleGeometry, Color, type Group, Mesh, MeshStandardMaterial } from "three";
import { clamp } from "../../../core/maths";

/** From this height on the water must be taken away. */
export const FULL = 0.78;
const CLEAR = new Color("#9fd8ff");
const BLOOD = new Color("#8a0f1c");

export class Water {
  fluid = 0;
  blood = 0;
  private readonly material = new MeshStandardMaterial({
    transparent: true,
    roughness: 0.02,
    metalness: 0.2,
    depthWrite: false,
  });
  private readonly pool = new Mesh(new CircleGeometry(1, 40).rotateX(-Math.PI / 2), this.material);

  /** The pool tilts with the jaw, whose pivot lies this far above and behind it. */
  constructor(
    jaw: Group,
    private readonly pivotHeight: number,
    pivotDepth: number,
  ) {
    this.pool.scale.set(2.35, 1, 2.3);
    this.pool.position.z = -2.4 - pivotDepth;
    this.pool.renderOrder = 2;
    this.pool.raycast = () => {};
    jaw.add(this.pool);
    this.set(0, 0);
  }

  set(fluid: number, blood: number): void {
    this.fluid = clamp(fluid, 0, 1);
    this.blood = clamp(blood, 0, 1);
    this.pool.position.y = -1.7 + 1.75 * this.fluid - this.pivotHeight;
    this.pool.visible = this.fluid > 0.02;
    this.material.color.copy(CLEAR).lerp(BLOOD, this.blood * 0.85);
    this.material.opacity = 0.26 + 0.34 * this.blood;
  }

  dispose(): void {
    this.material.dispose();
  }
}
