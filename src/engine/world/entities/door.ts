// A portal that leads to another level, in a colour of its own and with that level's emblem over the arch. It knows how
// its level stands; the play writes that on a sign.
import { hasArt } from "../../assets/art";
import type { EntityDef } from "../../level/level-def";
import { translate } from "../../texts/translate";
import { Entity } from "./entity";
import { Portal } from "./portal";
import { voxelFigure } from "./voxel-figure";

const EMBLEM_HEIGHT = 2.35;
/** Their pictures have all sizes. */
const EMBLEM_RADIUS = 0.5;

export class Door extends Entity {
  /** The id of the level behind it. */
  readonly level: string;
  readonly label: string;
  open = false;
  done = false;
  /** Won there, and how many there are. */
  stars = 0;
  total = 0;
  /** Translated. */
  title = "";
  /** Grows whenever a sign has something new to say. */
  news = 0;
  readonly portal: Portal;

  constructor(def: EntityDef) {
    super(def);
    this.level = String(def.level ?? "");
    this.label = def.label ?? this.level;
    this.portal = new Portal(def);
    this.portal.obj.position.set(0, 0, 0);
    this.obj.add(this.portal.obj);
    if (def.key && hasArt(def.key)) this.addEmblem(def.key);
    this.setStatus(false, false, 0, 0);
  }

  setStatus(open: boolean, done: boolean, stars: number, total: number, label = translate(this.label)): void {
    const same = open === this.open && done === this.done && stars === this.stars && total === this.total;
    if (!same || label !== this.title) this.news++;
    this.open = open;
    this.done = done;
    this.stars = stars;
    this.total = total;
    this.title = label;
    this.portal.setOpen(open);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.portal.update(dt, camYaw);
  }

  override dispose(): void {
    this.portal.dispose();
    super.dispose();
  }

  private addEmblem(key: string): void {
    const emblem = this.own(voxelFigure(key, { maxDepth: 3 }));
    emblem.position.set(0, EMBLEM_HEIGHT, 0);
    emblem.scale.setScalar(EMBLEM_RADIUS / (emblem.boundingSphere?.radius || EMBLEM_RADIUS));
    emblem.castShadow = true;
    // It turns with the arch, so that it always shows its face.
    this.portal.obj.add(emblem);
  }
}
