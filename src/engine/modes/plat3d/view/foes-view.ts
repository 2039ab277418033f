// Draws the cats. They run faster when they have seen the hero, and are flat once he has jumped on them.
import { Group } from "three";
import { BlockChar } from "../../../kit/figures/block-char";
import { FOE_HEIGHT } from "../rules/foes";
import type { Plat3dFoe } from "../rules/level-objects";

const GONE_AFTER = 0.6;

export class FoesView {
  readonly root = new Group();
  private readonly cats: readonly { readonly foe: Plat3dFoe; readonly figure: BlockChar }[];

  constructor(foes: readonly Plat3dFoe[]) {
    this.cats = foes.map((foe) => {
      const figure = new BlockChar(foe.sheet, FOE_HEIGHT);
      figure.drawOutline();
      figure.play("run");
      this.root.add(figure.root);
      return { foe, figure };
    });
  }

  update(dt: number): void {
    for (const { figure, foe } of this.cats) {
      const { alert, dead, pos, yaw } = foe;
      figure.root.visible = dead < GONE_AFTER;
      if (!figure.root.visible) continue;
      if (dead > 0) {
        figure.play("death");
        figure.body.scale.set(1.3, Math.max(0.15, 1 - 6 * dead), 1.3);
      }
      figure.update(dt, alert ? 1.8 : 1);
      figure.root.position.fromArray(pos);
      figure.face(yaw);
    }
  }

  dispose(): void {
    for (const { figure } of this.cats) figure.dispose();
  }
}
