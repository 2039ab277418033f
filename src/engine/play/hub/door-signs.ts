// The signs above the doors that are nearest to the player. They lie over the drawn picture, where letters stay
// sharp.
import type { PlayHost } from "../../contracts/play";
import { html, type Markup } from "../../core/markup";
import { clamp } from "../../core/maths";
import { makeDiv, picture, setMarkup } from "../../ui/pieces";
import type { ScreenPoint } from "../../ui/screen-data";
import { Door } from "../../world/entities/door";
import type { Flat } from "../../world/views";
import "./door-signs.css";

/** The most signs at a time. More would cover each other and the way. */
const MOST = 3;
const REACH = 10;
const HEIGHT = 2.8;
/** Pixels between a sign and the edge, or the sign or door that it was moved away from. */
const GAP = 3;
/** Half the width of a door, as a share of its height in the picture. */
const DOOR_HALF = 0.45;
/** A sign can only reach over doors that are nearer to its own than this. */
const NEIGHBOUR = 6;

interface Shown {
  readonly el: HTMLElement;
  door: Door | null;
  /** The door whose text the sign shows, and the value of that door's `news` when the text was written. */
  written: Door | null;
  news: number;
  far: number;
  /** The middle of the sign's lower edge on the page, and the sign's size. */
  x: number;
  y: number;
  wide: number;
  high: number;
  /** Whether the sign can be seen. It is hidden where the picture's edge would cut it or where it would cover a door. */
  visible: boolean;
}

interface SignsPlay {
  readonly host: PlayHost;
  readonly rig: { readonly player: { readonly x: number; readonly y: number; readonly z: number } };
}

export class DoorSigns {
  private doors: readonly Door[] = [];
  private layer: HTMLElement | null = null;
  private signs: readonly Shown[] = [];
  private readonly spot = { x: 0, y: 0, z: 0 };
  /** Where the top and the foot of a sign's own door are on the page, and the top of another door. */
  private readonly top: ScreenPoint = { x: 0, y: 0 };
  private readonly doorFoot: ScreenPoint = { x: 0, y: 0 };
  private readonly otherTop: ScreenPoint = { x: 0, y: 0 };
  /** The size of the picture. */
  private width = 0;
  private height = 0;

  constructor(private readonly play: SignsPlay) {}

  load(): void {
    this.doors = this.play.host.level.entities.filter((entity) => entity instanceof Door);
    for (const sign of this.signs) sign.door = null;
  }

  place(): void {
    const { state } = this.play.host.clock;
    const shown = this.doors.length > 0 && (state === "playing" || state === "rotating");
    if (!shown && !this.layer) return;
    this.layer ??= this.make();
    this.layer.classList.toggle("hidden", !shown);
    if (!shown) return;
    this.measure(this.layer);
    this.choose();
    for (const sign of this.signs) this.write(sign);
    for (let i = 0; i < MOST; i++) this.hang(i);
  }

  /** The letters change with the picture's size, as when a phone is turned. */
  private measure({ clientHeight, clientWidth }: HTMLElement): void {
    if (clientWidth === this.width && clientHeight === this.height) return;
    this.width = clientWidth;
    this.height = clientHeight;
    for (const sign of this.signs) sign.wide = 0;
  }

  /** Chooses the nearest doors. A door that has a sign already keeps it. */
  private choose(): void {
    const { player } = this.play.rig;
    for (const sign of this.signs) {
      if (!sign.door) continue;
      sign.far = distance(sign.door, player);
      if (sign.far > REACH || !sign.door.alive) sign.door = null;
    }
    for (const door of this.doors) {
      const far = distance(door, player);
      if (far > REACH || !door.alive || this.hasSign(door)) continue;
      let last = this.signs[0];
      for (const sign of this.signs) if (farness(sign) > farness(last)) last = sign;
      if (far >= farness(last)) continue;
      last.door = door;
      last.far = far;
    }
  }

  private hasSign(door: Door): boolean {
    for (const sign of this.signs) if (sign.door === door) return true;
    return false;
  }

  private write(sign: Shown): void {
    const { door, el } = sign;
    el.classList.toggle("hidden", !door);
    if (!door) return;
    if (door !== sign.written || door.news !== sign.news) {
      setMarkup(el, contentOf(door));
      sign.written = door;
      sign.news = door.news;
      sign.wide = 0;
    }
    // While a screen covers the signs, they have no size.
    if (sign.wide > 0) return;
    sign.wide = el.offsetWidth;
    sign.high = el.offsetHeight;
  }

  /** Puts a sign above its door, or above the signs before it in the list that it would cover there. A sign that the
   * picture's edge would cut is hidden. So is one that would cover another door, unless its own door is the nearest. */
  private hang(index: number): void {
    const sign = this.signs[index];
    sign.visible = false;
    if (!sign.door) return;
    const top = this.pointAt(sign.door, HEIGHT, this.top);
    const half = sign.wide / 2 + GAP;
    // While the top of the door can be seen, the sign is moved into the picture.
    let foot = Math.max(top.y, sign.high + GAP);
    const tall = this.pointAt(sign.door, 0, this.doorFoot).y - top.y;
    const room = half + DOOR_HALF * tall;
    let across = top.x;
    const inTheWay = this.doorBehind(sign, across, room, foot, tall);
    if (inTheWay !== null) {
      const beside = inTheWay < top.x ? inTheWay + room : inTheWay - room;
      // Farther away the sign would no longer belong to its own door.
      if (Math.abs(beside - top.x) <= half / 2) across = beside;
    }
    across = clamp(across, half, Math.max(half, this.width - half));
    for (let lifts = 0; lifts < index; lifts++) {
      for (let i = 0; i < index; i++) {
        const other = this.signs[i];
        if (!other.visible || Math.abs(other.x - across) >= (other.wide + sign.wide) / 2) continue;
        if (foot > other.y - other.high && foot - sign.high < other.y) foot = other.y - other.high - GAP;
      }
    }
    const isClear = this.isNearest(sign) || this.doorBehind(sign, across, room - GAP, foot, tall) === null;
    const isInside = top.y > 0 && foot < this.height && foot > sign.high && Math.abs(across - top.x) <= half;
    sign.visible = isInside && isClear;
    sign.el.style.visibility = sign.visible ? "" : "hidden";
    // A sign that hasn't moved isn't placed again, which saves the browser work.
    if (Math.abs(across - sign.x) < 0.5 && Math.abs(foot - sign.y) < 0.5) return;
    sign.x = across;
    sign.y = foot;
    sign.el.style.transform = `translate(${Math.round(across)}px, ${Math.round(foot)}px) translate(-50%, -100%)`;
  }

  private isNearest({ far }: Shown): boolean {
    for (const sign of this.signs) if (farness(sign) < far) return false;
    return true;
  }

  /** Finds another door behind a sign with this middle and lower edge, and gives the door's middle. The two are clear of
   * each other when their middles are `room` apart. All doors near each other look equally tall. */
  private doorBehind(
    { door: own, high }: Shown,
    middle: number,
    room: number,
    foot: number,
    tall: number,
  ): number | null {
    const [ownX, , ownZ] = own!.pos;
    for (const door of this.doors) {
      if (door === own || !door.alive) continue;
      if (Math.hypot(door.pos[0] - ownX, door.pos[2] - ownZ) > NEIGHBOUR) continue;
      const { x, y } = this.pointAt(door, HEIGHT, this.otherTop);
      // A sign that only touches the door's upper edge doesn't cover it.
      if (foot > y + 1 && foot - high <= y + tall && Math.abs(x - middle) < room) return x;
    }
    return null;
  }

  /** Gives the place on the page of a point above a door's foot. */
  private pointAt({ pos: [x, y, z] }: Door, height: number, into: ScreenPoint): ScreenPoint {
    this.spot.x = x;
    this.spot.y = y + height;
    this.spot.z = z;
    return this.play.host.screenPoint(this.spot, into);
  }

  private make(): HTMLElement {
    const layer = makeDiv("door-signs");
    this.signs = Array.from({ length: MOST }, () => {
      const el = makeDiv("door-sign hidden");
      layer.append(el);
      return {
        el,
        door: null,
        written: null,
        news: 0,
        far: 0,
        x: Number.NaN,
        y: Number.NaN,
        wide: 0,
        high: 0,
        visible: false,
      };
    });
    // The signs lie below everything else that the page shows.
    this.play.host.ui.el.before(layer);
    return layer;
  }
}

function distance({ pos: [x, , z] }: Door, player: Flat): number {
  return Math.hypot(x - player.x, z - player.z);
}

function farness({ door, far }: Shown): number {
  return door ? far : Number.POSITIVE_INFINITY;
}

function contentOf({ def, done, open, stars, title, total }: Door): Markup {
  const lock = open ? "" : picture("icon_lock");
  const won = done ? html`<small>✓${total > 0 ? ` ★ ${stars}/${total}` : ""}</small>` : "";
  return html`<span style="--c:${def.color ?? "#7fd4ff"}">${lock}${title}${won}</span>`;
}
