// Draws the cats. They run faster when they have seen the hero, and are flat once he has jumped on them.
import { Group } from "three";
import { damp } from "../../../core/maths";
import { BlockChar } from "../../../kit/figures/block-char";
import type { Vec3 } from "../../../level/level-def";
import { FOE_HEIGHT } from "../rules/foes";
import type { Plat3dFoe } from "../rules/level-objects";

const GONE_AFTER = 0.6;
/** How far a cat turns its head at most, in radians. */
const NECK_TURN = 1.1;
/** A cat's figure stands once the cat has stood for so many seconds. Along a ledge, cats start and stop step by step,
 * and the figure would flicker. */
const STILL_SECONDS = 0.15;

interface Cat {
  readonly foe: Plat3dFoe;
  readonly figure: BlockChar;
}

export class FoesView {
  readonly root = new Group();
  private readonly cats: readonly Cat[];

  constructor(foes: readonly Plat3dFoe[]) {
    this.cats = foes.map((foe) => {
      const figure = new BlockChar(foe.sheet, FOE_HEIGHT);
      figure.drawOutline();
      this.root.add(figure.root);
      return { foe, figure };
    });
  }

  update(dt: number, hero: Readonly<Vec3>): void {
    for (const { figure, foe } of this.cats) {
      const { alert, dead, pos, yaw } = foe;
      figure.root.visible = dead < GONE_AFTER;
      if (!figure.root.visible) continue;
      if (dead > 0) {
        figure.play("death");
        figure.look = 0;
        figure.body.scale.set(1.3, Math.max(0.15, 1 - 6 * dead), 1.3);
      } else {
        figure.play(foe.stillT < STILL_SECONDS ? "run" : "idle");
        // Cats watch the hero. From the side, a head that looks ahead is a plain block without a face.
        const aside = Math.atan2(hero[0] - pos[0], hero[2] - pos[2]) - yaw;
        figure.look = damp(figure.look, NECK_TURN * Math.sin(aside), 8, dt);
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
