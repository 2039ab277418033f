// Draws everybody in the valley who is near the camera. Town characters turn to the hero.
import type { Camera, Group } from "three";
import type { Valley } from "../rules/valley-record";
import type { RpgUnit } from "../rules/world";
import { FigurePool, type RpgFigure } from "./figure-pool";

/** Nobody farther from the camera's target than this is in the picture. */
const SEEN = 24;
/** Town characters turn to a hero who is this near. */
const GREETING_RANGE = 5;

export class UnitsView {
  private readonly pool: FigurePool;
  private readonly figures = new Map<RpgUnit, RpgFigure>();

  constructor(
    root: Group,
    private readonly valley: Valley,
  ) {
    this.pool = new FigurePool(root);
  }

  update(dt: number, camera: Camera, yaw: number, focus: { x: number; z: number }): void {
    const { npcs, phase, units } = this.valley;
    for (const unit of units) this.show(unit, dt, camera, yaw, focus);
    for (const npc of npcs) {
      if (phase === "play") this.greet(npc);
      this.show(npc, dt, camera, yaw, focus);
    }
    this.figures.forEach(this.tidy);
  }

  dispose(): void {
    for (const figure of this.figures.values()) this.pool.put(figure);
    this.figures.clear();
    this.pool.dispose();
  }

  /** A stored function for `forEach`, because a loop over the pairs of a map makes garbage. */
  private readonly tidy = (figure: RpgFigure, unit: RpgUnit): void => {
    const { seen } = figure;
    figure.seen = false;
    if (seen) return;
    this.pool.put(figure);
    this.figures.delete(unit);
  };

  private show(
    unit: RpgUnit,
    dt: number,
    camera: Camera,
    yaw: number,
    focus: { x: number; z: number },
  ): void {
    if (unit.hidden || Math.abs(unit.x - focus.x) > SEEN || Math.abs(unit.z - focus.z) > SEEN) return;
    let figure = this.figures.get(unit);
    if (!figure) {
      figure = this.pool.get(unit.sheet, unit.height);
      figure.take(unit);
      this.figures.set(unit, figure);
    }
    figure.seen = true;
    figure.follow(unit, dt, camera, yaw);
  }

  private greet(npc: RpgUnit): void {
    const hero = this.valley.heroUnit;
    if (!hero) return;
    const dx = hero.x - npc.x;
    const dz = hero.z - npc.z;
    const distance = Math.hypot(dx, dz);
    if (distance > GREETING_RANGE || distance < 0.01) return;
    npc.pose.facingX = dx / distance;
    npc.pose.facingZ = dz / distance;
  }
}
