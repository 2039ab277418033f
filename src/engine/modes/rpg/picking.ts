// Finds what lies under a point of the window: somebody, something to take or to use, and the ground. It also answers the
// other way round, where a place of the valley appears in the window.
import { Plane, Raycaster, Vector2, Vector3 } from "three";
import type { ModeHost } from "../../contracts/mode";
import { CanvasBox } from "../../kit/canvas-box";
import type { ScreenPlace } from "../../kit/screen-places";
import type { Valley } from "./rules/valley-record";
import {
  type GatherSpot,
  type GroundLoot,
  type Prop,
  RPG_GROUND_Y,
  type RpgUnit,
  type Waypoint,
} from "./rules/world";

/** Units farther from the hero than this, on either axis, are in no window. */
const SEEN = 24;
const GROUND = new Plane(new Vector3(0, 1, 0), -RPG_GROUND_Y);

/** What lies under the pointer. */
export interface Hover {
  unit: RpgUnit | null;
  loot: GroundLoot | null;
  /** The waypoint. */
  wp: Waypoint | null;
  prop: Prop | null;
  /** The plant or ore that can be gathered. */
  node: GatherSpot | null;
}

/** The box of an item's name on the ground, in window pixels. */
export interface LabelBox {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
}

export interface Sight {
  /** Gives how many world units the window shows from top to bottom. */
  viewH(): number;
  labels(): ReadonlyMap<GroundLoot, LabelBox>;
}

const found: ScreenPlace = { x: 0, y: 0 };

export class Picking {
  /** What `find` has found last. */
  readonly hover: Hover = { unit: null, loot: null, wp: null, prop: null, node: null };
  private x = 0;
  private y = 0;
  private readonly box: CanvasBox;
  private readonly ray = new Raycaster();
  private readonly point = new Vector2();
  private readonly spot = new Vector3();

  constructor(
    private readonly host: Pick<ModeHost, "dom" | "camera">,
    private readonly valley: Valley,
    private readonly sight: Sight,
  ) {
    this.box = new CanvasBox(host.dom);
  }

  /** Has to run in every frame. */
  update(dt: number): void {
    this.box.update(dt);
  }

  clear(): void {
    const { hover } = this;
    hover.unit = null;
    hover.loot = null;
    hover.wp = null;
    hover.prop = null;
    hover.node = null;
  }

  /** Finds what lies under this point of the window. */
  find(x: number, y: number): void {
    const { hover, valley } = this;
    const { loot, npcs, places, units } = valley;
    const pixels = this.box.height / this.sight.viewH();
    this.x = x;
    this.y = y;
    this.clear();
    let best = Number.POSITIVE_INFINITY;
    for (const crowd of [units, npcs]) {
      for (const unit of crowd) {
        if (unit.dead || unit.hidden || unit.faction === 0 || this.isFar(unit)) continue;
        const off = this.offset(unit.x, RPG_GROUND_Y + 0.55 * unit.height, unit.z);
        const size = unit.height * pixels;
        if (off.x > 0.32 * size || off.y > 0.5 * size || off.x + off.y >= best) continue;
        best = off.x + off.y;
        hover.unit = unit;
      }
    }
    const labels = this.sight.labels();
    for (const thing of loot) {
      if (this.within(thing.x, 0.8, thing.z, 0.5 * pixels, 0.45 * pixels) || this.inBox(labels.get(thing))) {
        hover.loot = thing;
      }
    }
    for (const wp of places.waypoints) {
      const off = this.offset(wp.x, RPG_GROUND_Y, wp.z);
      if (Math.hypot(off.x, off.y) <= 1.2 * pixels) hover.wp = wp;
    }
    for (const prop of places.props) {
      if (!prop.hidden && this.within(prop.x, 1.1, prop.z, 0.8 * pixels, pixels)) hover.prop = prop;
    }
    for (const node of places.nodes) {
      if (node.ready && this.within(node.x, 1, node.z, 0.6 * pixels, 0.7 * pixels)) hover.node = node;
    }
  }

  /** Gives the place on the ground under this point of the window. */
  groundAt(x: number, y: number): Vector3 | null {
    const { height, left, top, width } = this.box;
    this.point.set(((x - left) / width) * 2 - 1, 1 - ((y - top) / height) * 2);
    if (Math.abs(this.point.x) > 1 || Math.abs(this.point.y) > 1) return null;
    this.ray.setFromCamera(this.point, this.host.camera());
    return this.ray.ray.intersectPlane(GROUND, this.spot);
  }

  /** Gives where a point of the world appears, in window pixels. */
  screenOf(x: number, y: number, z: number, into: ScreenPlace): ScreenPlace {
    const { height, left, top, width } = this.box;
    this.spot.set(x, y, z).project(this.host.camera());
    into.x = left + ((this.spot.x + 1) / 2) * width;
    into.y = top + ((1 - this.spot.y) / 2) * height;
    return into;
  }

  /** Answers whether a unit is too far away to be in any window, which saves working out its place there. */
  private isFar({ x, z }: RpgUnit): boolean {
    const hero = this.valley.heroUnit;
    return hero !== null && (Math.abs(x - hero.x) > SEEN || Math.abs(z - hero.z) > SEEN);
  }

  private within(x: number, y: number, z: number, across: number, down: number): boolean {
    const off = this.offset(x, y, z);
    return off.x <= across && off.y <= down;
  }

  private inBox(box: LabelBox | undefined): boolean {
    if (!box) return false;
    const { h, w, x, y } = box;
    return this.x >= x && this.x <= x + w && this.y >= y && this.y <= y + h;
  }

  /** Gives the distance in pixels between the searched point and a point of the world, across and down. */
  private offset(x: number, y: number, z: number): Vector2 {
    const place = this.screenOf(x, y, z, found);
    return this.point.set(Math.abs(place.x - this.x), Math.abs(place.y - this.y));
  }
}
