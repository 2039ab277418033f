// Draws the weapons of all figures. Those of one kind take one call.
import { Group, InstancedMesh, type Object3D } from "three";
import { shareShadowMaterial } from "../../../world/instanced-shadows";
import { PAINTED_LOOK } from "./painted-parts";
import { type HeldId, weaponGeometry } from "./weapon-models";

export interface Holder {
  /** The object that the hand moves. */
  readonly grip: Object3D;
  readonly held: HeldId | "";
  readonly shown: boolean;
}

export class WeaponRack extends Group {
  private readonly stacks = new Map<HeldId, InstancedMesh>();

  /** Add it to the scene after the holders' figures. */
  constructor(private readonly holders: readonly Holder[]) {
    super();
  }

  /** The renderer calls this before each picture, when all hands have taken their places. */
  override updateMatrixWorld(force?: boolean): void {
    for (const stack of this.stacks.values()) stack.count = 0;
    for (const { grip, held, shown } of this.holders) {
      if (!held || !shown) continue;
      const stack = this.stackOf(held);
      stack.setMatrixAt(stack.count++, grip.matrixWorld);
      stack.instanceMatrix.needsUpdate = true;
    }
    for (const stack of this.stacks.values()) stack.visible = stack.count > 0;
    super.updateMatrixWorld(force);
  }

  override dispose(): void {
    super.dispose();
    this.removeFromParent();
    for (const stack of this.stacks.values()) stack.dispose();
  }

  private stackOf(held: HeldId): InstancedMesh {
    let stack = this.stacks.get(held);
    if (!stack) {
      stack = new InstancedMesh(weaponGeometry(held), PAINTED_LOOK, this.holders.length);
      stack.count = 0;
      stack.castShadow = true;
      stack.frustumCulled = false;
      shareShadowMaterial(stack);
      this.stacks.set(held, stack);
      this.add(stack);
    }
    return stack;
  }
}
