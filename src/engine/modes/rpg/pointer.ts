// The mouse or finger over the valley: where it aims, and what its clicks mean.
import type { Vector3 } from "three";
import type { ModeHost } from "../../contracts/mode";
import { Wheel } from "../../input/wheel";
import { Picking, type Sight } from "./picking";
import { giveOrder, select } from "./rules/hero-control";
import { dist } from "./rules/units";
import type { Valley } from "./rules/valley-record";
import type { Order } from "./rules/world";
import { TurningBack } from "./turning-back";

/** Seconds between two orders while the button is held. */
const REPEAT = 0.15;
/** While the button is held, a hero who is nearer to his goal than this gets the next order at once. Otherwise he would
 * stop for a moment again and again. */
const ARRIVING = 0.4;
/** Seconds for which a resting pointer still aims. */
const AIMS_FOR = 6;
/** A held pointer that moves no farther than this rests in a hand that trembles. A click on somebody or something is no
 * order to walk, and becomes one when the pointer moves farther. */
const DRAG = 16;
/** The bits of the mouse buttons in an event's `buttons`. */
const BUTTONS = { left: 1, right: 2 };
const PORTAL_REACH = 1.2;
const STASH_REACH = 1;

interface Zoomed extends Sight {
  zoom(factor: number): void;
}

export class RpgPointer {
  readonly picking: Picking;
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
  private readonly turningBack = new TurningBack();
  private cursor = "";
  private readonly wheel = new Wheel();
  private readonly listeners = new AbortController();

  constructor(
    private readonly host: Pick<ModeHost, "dom" | "camera">,
    private readonly valley: Valley,
    private readonly sight: Zoomed,
  ) {
    this.picking = new Picking(host, valley, sight);
    this.listen();
  }

  /** Runs once a frame. Finds what lies under the pointer, and tells the rules where it aims. */
  look(dt: number): void {
    const { picking } = this;
    const { commands, phase } = this.valley;
    this.rested += dt;
    picking.update(dt);
    picking.clear();
    const seeing = this.over && phase === "play" && !this.covered;
    if (seeing) this.findHover();
    const { unit } = picking.hover;
    const foe = unit?.faction === 1 ? unit : null;
    this.showCursor(foe ? "crosshair" : "");
    const ground = seeing ? this.groundAt() : null;
    commands.pointing = ground !== null && this.rested < AIMS_FOR;
    commands.pointUnit = foe;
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
    const { unit } = this.picking.hover;
    if (unit?.faction === 1) select(this.valley, unit);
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
    this.turningBack.forget();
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
    const { heroUnit } = valley;
    if (!heroUnit || valley.phase !== "play" || this.covered) return;
    const order = (fresh && this.thingOrder()) || this.groundOrder(fresh);
    this.attacking = order?.type === "attack";
    this.clickDone = order !== null && order.type !== "move" && !this.attacking;
    if (!order) return;
    giveOrder(valley, order, fresh);
    if (valley.order !== order || order.type !== "move" || !this.turningBack.repeats(heroUnit)) return;
    valley.order = null;
    heroUnit.path = [];
  }

  private thingOrder(): Order | null {
    const { loot, node, prop, unit, wp } = this.picking.hover;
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
    return this.picking.groundAt(this.x, this.y);
  }

  private findHover(): void {
    this.picking.find(this.x, this.y);
  }

  private showCursor(cursor: string): void {
    if (cursor === this.cursor) return;
    this.cursor = cursor;
    this.host.dom.style.cursor = cursor;
  }
}
