// A portal that leads to another level. It has its own colour and the level's emblem above its arch. It also holds
// what the play writes on the door's sign.
import { hasArt } from "../../assets/art";
import type { EntityDef } from "../../level/level-def";
import { translate } from "../../texts/translate";
import { Entity } from "./entity";
import { Portal } from "./portal";
import { voxelFigure } from "./voxel-figure";

const EMBLEM_HEIGHT = 2.35;
/** The radius to which an emblem is scaled, since emblems are pictures of all sizes. */
const EMBLEM_RADIUS = 0.5;

export class Door extends Entity {
  /** The id of the level behind the door. */
  readonly level: string;
  readonly label: string;
  open = false;
  done = false;
  /** How many of the level's stars were won, and how many there are. */
  stars = 0;
  total = 0;
  /** The translated name of the level. */
  title = "";
  /** A counter that grows whenever the door's sign must change. */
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
    // The emblem hangs on the portal and turns with it, so that it always shows its front.
    this.portal.obj.add(emblem);
  }
}
