// The mouse or finger over the valley: what lies under it, and what a click there means.
import { Plane, Raycaster, Vector2, Vector3 } from "three";
import type { ModeHost } from "../../contracts/mode";
import { lengthOf } from "../../core/maths";
import { Wheel } from "../../input/wheel";
import { CanvasBox } from "../../kit/canvas-box";
import type { ScreenPlace } from "../../kit/screen-places";
import { giveOrder, select } from "./rules/hero-control";
import { dist } from "./rules/units";
import type { Valley } from "./rules/valley-record";
import {
  type GatherSpot,
  type GroundLoot,
  type Order,
  type Point,
  type Prop,
  RPG_GROUND_Y,
  type Unit,
  type Waypoint,
} from "./rules/world";

/** Seconds between two orders while the button is held. */
const REPEAT = 0.15;
/** While the button is held, a hero who is nearer to his goal than this gets the next order at once. Otherwise he would
 * stop for a moment again and again. */
const ARRIVING = 0.4;
/** Seconds for which a resting pointer still aims. */
const AIMS_FOR = 6;
/** Units farther from the hero than this, on either axis, are in no window. */
const SEEN = 24;
/** A held pointer that moves no farther than this rests in a hand that trembles. A click on somebody or something is no
 * order to walk, and becomes one when the pointer moves farther. */
const DRAG = 16;
/** The bits of the mouse buttons in an event's `buttons`. */
const BUTTONS = { left: 1, right: 2 };
const PORTAL_REACH = 1.2;
const STASH_REACH = 1;

/** What lies under the pointer. */
export interface Hover {
  unit: Unit | null;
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

interface Sight {
  /** Gives how many world units the window shows from top to bottom. */
  viewH(): number;
  zoom(factor: number): void;
  labels(): ReadonlyMap<GroundLoot, LabelBox>;
}

type Host = Pick<ModeHost, "dom" | "camera">;

const found: ScreenPlace = { x: 0, y: 0 };
const GROUND = new Plane(new Vector3(0, 1, 0), -RPG_GROUND_Y);

export class RpgPointer {
  readonly hover: Hover = { unit: null, loot: null, wp: null, prop: null, node: null };
  /** Whether the left button or a finger is pressed on the valley. */
  pressed = false;
  /** Whether a menu of the host lies over the valley. */
  covered = false;

  private rightPressed = false;
  /** Whether the right button was pressed since `takeRight` last ran, however shortly. */
  private rightClicked = false;
  /** The id of the pointer that steers the hero. Of several fingers it is the last one. */
  private finger = 0;
  /** Whether the click was meant for somebody to talk to or something to use. Holding it then does nothing more. */
  private clickDone = false;
  /** Whether the click began an attack. When the monster is dead, the hero stands still, instead of walking in among
   * the others. */
  private attacking = false;
  /** Where the pointer rests. */
  private restX = 0;
  private restY = 0;
  private over = false;
  private x = 0;
  private y = 0;
  /** Seconds since the pointer moved. */
  private rested = AIMS_FOR;
  private repeat = 0;
  /** The direction in which the held button last sent the hero. */
  private readonly way = new Vector2();
  /** The points to which the hero turned back while the pointer rested, one unit from where he was. */
  private readonly turns: Point[] = [];
  private readonly box: CanvasBox;
  private cursor = "";
  private readonly wheel = new Wheel();
  private readonly listeners = new AbortController();
  private readonly ray = new Raycaster();
  private readonly point = new Vector2();
  private readonly spot = new Vector3();

  constructor(
    private readonly host: Host,
    private readonly valley: Valley,
    private readonly sight: Sight,
  ) {
    this.box = new CanvasBox(host.dom);
    this.listen();
  }

  /** Runs once a frame. Finds what lies under the pointer, and tells the rules where it aims. */
  look(dt: number): void {
    const { commands, phase } = this.valley;
    this.rested += dt;
    this.box.update(dt);
    this.clearHover();
    const seeing = this.over && phase === "play" && !this.covered;
    if (seeing) this.findHover();
    this.showCursor();
    const ground = seeing ? this.groundAt() : null;
    commands.pointing = ground !== null && this.rested < AIMS_FOR;
    commands.pointUnit = this.hover.unit?.faction === 1 ? this.hover.unit : null;
    if (!ground) return;
    commands.pointX = ground.x;
    commands.pointZ = ground.z;
  }

  /** Runs before each step. The hero follows the pointer while the button is held. */
  hold(dt: number): void {
    if (!this.pressed || this.clickDone || this.attacking) return;
    this.repeat -= dt;
    const { heroUnit, order } = this.valley;
    const arriving = heroUnit && order && dist(heroUnit, order) < ARRIVING;
    if (this.repeat > 0 && !arriving) return;
    this.repeat = REPEAT;
    this.click(false);
  }

  /** Answers whether the player asks for the skill on the right button. */
  takeRight(): boolean {
    const wanted = this.rightPressed || this.rightClicked;
    this.rightClicked = false;
    return wanted;
  }

  letGo(): void {
    this.pressed = false;
    this.rightPressed = false;
  }

  dispose(): void {
    this.listeners.abort();
    this.host.dom.style.cursor = "";
  }

  private listen(): void {
    const { signal } = this.listeners;
    const { dom } = this.host;
    dom.addEventListener("contextmenu", (event) => event.preventDefault(), { signal });
    dom.addEventListener("pointerdown", (event) => this.press(event), { signal });
    dom.addEventListener("pointerleave", () => (this.over = false), { signal });
    dom.addEventListener("wheel", (event) => this.turnWheel(event), { signal, passive: false });
    window.addEventListener(
      "pointermove",
      (event) => {
        const held = this.pressed || this.rightPressed;
        if (held ? event.pointerId !== this.finger : event.target !== dom) return;
        this.move(event);
        // A mouse reports a second button as a movement.
        if (event.button >= 0) this.readButtons(event);
      },
      { signal },
    );
    // The card that shows when the hero falls keeps these events to itself.
    const first = { signal, capture: true };
    window.addEventListener("pointerup", (event) => this.release(event), first);
    window.addEventListener("pointercancel", (event) => this.release(event), first);
    window.addEventListener("blur", () => this.letGo(), { signal });
  }

  private press(event: PointerEvent): void {
    if (this.valley.phase !== "play" || this.covered) return;
    this.letGo();
    this.finger = event.pointerId;
    this.move(event);
    this.readButtons(event);
  }

  private readButtons({ buttons, target }: PointerEvent): void {
    const left = (buttons & BUTTONS.left) !== 0;
    const right = (buttons & BUTTONS.right) !== 0;
    const here = target === this.host.dom && this.valley.phase === "play" && !this.covered;
    if (here && left && !this.pressed) this.pressLeft();
    if (here && right && !this.rightPressed) this.pressRight();
    this.pressed &&= left;
    this.rightPressed &&= right;
  }

  private pressLeft(): void {
    this.pressed = true;
    this.repeat = REPEAT;
    this.rest();
    this.findHover();
    this.click(true);
  }

  private pressRight(): void {
    this.rightPressed = true;
    this.rightClicked = true;
    this.findHover();
    if (this.hover.unit?.faction === 1) select(this.valley, this.hover.unit);
  }

  private move({ clientX, clientY }: PointerEvent): void {
    this.x = clientX;
    this.y = clientY;
    this.over = true;
    this.rested = 0;
    if (Math.hypot(clientX - this.restX, clientY - this.restY) <= DRAG) return;
    this.clickDone = false;
    this.rest();
  }

  /** Lets the pointer rest where it is now. The hero may turn anywhere again. */
  private rest(): void {
    this.restX = this.x;
    this.restY = this.y;
    this.turns.length = 0;
    this.way.set(0, 0);
  }

  private release({ pointerId, pointerType, target }: PointerEvent): void {
    if (pointerId !== this.finger) return;
    this.letGo();
    if (pointerType === "touch" || target !== this.host.dom) this.over = false;
  }

  private turnWheel(event: WheelEvent): void {
    if (this.valley.phase !== "play" || this.covered || event.deltaY === 0) return;
    event.preventDefault();
    this.sight.zoom(1.08 ** this.wheel.notches(event));
  }

  private click(fresh: boolean): void {
    const { valley } = this;
    if (!valley.heroUnit || valley.phase !== "play" || this.covered) return;
    const order = (fresh && this.thingOrder()) || this.groundOrder(fresh);
    this.attacking = order?.type === "attack";
    this.clickDone = order !== null && order.type !== "move" && !this.attacking;
    if (!order) return;
    giveOrder(valley, order, fresh);
    if (valley.order === order && order.type === "move") this.keepWay();
  }

  /** The point under a resting pointer moves with the camera. If it lies behind a wall, the nearest free place is now on
   * this side and now on the other, and the hero would run to and fro for good. So he may turn back anywhere once, as at
   * the end of a blind alley, but stops where he would do the same again. */
  private keepWay(): void {
    const { turns, valley, way } = this;
    const hero = valley.heroUnit!;
    if (!hero.path[0]) return;
    const [nextX, nextZ] = hero.path[0];
    const next = this.point.set(nextX - hero.x, nextZ - hero.z).normalize();
    if (next.dot(way) < -0.5) {
      const x = hero.x + next.x;
      const z = hero.z + next.y;
      if (turns.some((turn) => lengthOf(turn[0] - x, turn[1] - z) < 1)) {
        valley.order = null;
        hero.path = [];
        return;
      }
      turns.push([x, z]);
    }
    way.copy(next);
  }

  private thingOrder(): Order | null {
    const { loot, node, prop, unit, wp } = this.hover;
    if (unit) return { type: unit.faction === 1 ? "attack" : "talk", x: unit.x, z: unit.z, unit };
    if (loot) return { type: "pick", x: loot.x, z: loot.z, loot };
    if (wp) return { type: "wp", x: wp.x, z: wp.z, wp };
    if (node) return { type: "gather", x: node.x, z: node.z, node };
    if (prop) return { type: "prop", x: prop.x, z: prop.z, prop };
    return null;
  }

  private groundOrder(fresh: boolean): Order | null {
    const ground = this.groundAt();
    if (!ground) return null;
    const { x, z } = ground;
    if (!fresh) return { type: "move", x, z };
    const { places, portals } = this.valley;
    for (const which of ["field", "town"] as const) {
      const at = portals?.[which];
      if (at && Math.hypot(at[0] - x, at[1] - z) < PORTAL_REACH) {
        return { type: "portal", x: at[0], z: at[1], which };
      }
    }
    const { stash } = places;
    if (stash && Math.hypot(stash[0] - x, stash[1] - z) < STASH_REACH) {
      return { type: "stash", x: stash[0], z: stash[1] };
    }
    return { type: "move", x, z };
  }

  private groundAt(): Vector3 | null {
    const { height, left, top, width } = this.box;
    this.point.set(((this.x - left) / width) * 2 - 1, 1 - ((this.y - top) / height) * 2);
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

  private clearHover(): void {
    const { hover } = this;
    hover.unit = null;
    hover.loot = null;
    hover.wp = null;
    hover.prop = null;
    hover.node = null;
  }

  private findHover(): void {
    const { hover, valley } = this;
    const { loot, npcs, places, units } = valley;
    const pixels = this.box.height / this.sight.viewH();
    this.clearHover();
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

  /** Answers whether a unit is too far away to be in any window, which saves working out its place there. */
  private isFar({ x, z }: Unit): boolean {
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

  /** Gives the distance in pixels between the pointer and a point of the world, across and down. */
  private offset(x: number, y: number, z: number): Vector2 {
    const place = this.screenOf(x, y, z, found);
    return this.point.set(Math.abs(place.x - this.x), Math.abs(place.y - this.y));
  }

  private showCursor(): void {
    const cursor = this.hover.unit?.faction === 1 ? "crosshair" : "";
    if (cursor === this.cursor) return;
    this.cursor = cursor;
    this.host.dom.style.cursor = cursor;
  }
}
