// One figure of each class round the campfire, while the player chooses or makes a hero.
import { type Camera, Group } from "three";
import { GOLD } from "../rules/colours";
import type { RpgData } from "../rules/data";
import { type Places, type Point, RPG_GROUND_Y } from "../rules/world";
import { RpgFigure } from "./figure-pool";

/** Gives the place round which the figures stand: the campfire, or in a level without one its start. */
export const figuresPlace = ({ fire, startX, startZ }: Places): Point => fire ?? [startX, startZ];
/** The distance of the figures from the campfire. */
const REACH = 2.3;
/** The part of the circle on which the figures stand, in radians. */
const ARC_FROM = 0.15 * Math.PI;
const ARC = 0.7 * Math.PI;

export class SelectScene {
  readonly root = new Group();
  private readonly figures = new Map<string, RpgFigure>();
  private readonly yaw: number;

  constructor(
    private readonly data: RpgData,
    private readonly places: Places,
    yaw: number,
  ) {
    this.yaw = yaw;
  }

  show(on: boolean): void {
    for (const figure of this.figures.values()) figure.dispose();
    this.figures.clear();
    if (on) this.place();
  }

  /** Gives the figure of this class a ring and lets it strike towards the camera. */
  highlight(classId: string): void {
    for (const [id, figure] of this.figures) {
      const chosen = id === classId;
      figure.setRing(chosen ? GOLD : null);
      if (!chosen) continue;
      figure.facing.set(Math.sin(this.yaw), Math.cos(this.yaw));
      figure.play("fight", true);
    }
  }

  update(dt: number, camera: Camera, yaw: number): void {
    for (const figure of this.figures.values()) figure.update(dt, camera, yaw);
  }

  private place(): void {
    const { yaw } = this;
    const [fireX, fireZ] = figuresPlace(this.places);
    const classes = [...this.data.classes];
    classes.forEach(([id, { sheet }], i) => {
      const angle = ARC_FROM + (i / Math.max(1, classes.length - 1)) * ARC;
      const out = Math.sin(angle);
      const aside = Math.cos(angle);
      const dx = REACH * (out * Math.sin(yaw) + aside * Math.cos(yaw));
      const dz = REACH * (out * Math.cos(yaw) - aside * Math.sin(yaw));
      const figure = new RpgFigure(sheet, this.places.heroHeight);
      figure.root.position.set(fireX + dx, RPG_GROUND_Y, fireZ + dz);
      figure.facing.set(-dx / REACH, -dz / REACH);
      this.root.add(figure.root);
      this.figures.set(id, figure);
    });
  }
}
