// The signs above the doors that are nearest to the player. They lie over the drawn picture, where letters stay
// sharp.
import type { PlayHost } from "../../contracts/play";
import { html, type Markup } from "../../core/markup";
import { makeDiv, picture, setMarkup } from "../../ui/pieces";
import { Door } from "../../world/entities/door";
import "./door-signs.css";

/** The most signs at a time. More would cover each other and the way. */
const MOST = 3;
const REACH = 10;
const HEIGHT = 2.8;

interface Shown {
  readonly el: HTMLElement;
  door: Door | null;
  /** The door whose text the sign shows, and the value of that door's `news` when the text was written. */
  written: Door | null;
  news: number;
  far: number;
  x: number;
  y: number;
}

interface SignsPlay {
  readonly host: PlayHost;
  readonly rig: { readonly player: { readonly x: number; readonly y: number; readonly z: number } };
}

export class DoorSigns {
  private doors: readonly Door[] = [];
  private layer: HTMLElement | null = null;
  private signs: readonly Shown[] = [];
  private readonly top = { x: 0, y: 0, z: 0 };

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
    this.choose();
    for (const sign of this.signs) this.hang(sign);
  }

  /** Chooses the nearest doors. A door that has a sign already keeps it. */
  private choose(): void {
    const { player } = this.play.rig;
    for (const sign of this.signs) {
      if (!sign.door) continue;
      sign.far = distance(sign.door, player);
      if (sign.far > REACH) sign.door = null;
    }
    for (const door of this.doors) {
      const far = distance(door, player);
      if (far > REACH || this.hasSign(door)) continue;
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

  private hang(sign: Shown): void {
    const { door, el } = sign;
    el.classList.toggle("hidden", !door);
    if (!door) return;
    if (door !== sign.written || door.news !== sign.news) {
      setMarkup(el, contentOf(door));
      sign.written = door;
      sign.news = door.news;
    }
    const [x, y, z] = door.pos;
    this.top.x = x;
    this.top.y = y + HEIGHT;
    this.top.z = z;
    const point = this.play.host.screenPoint(this.top);
    // A sign that hasn't moved isn't placed again, which saves the browser work.
    if (Math.abs(point.x - sign.x) < 0.5 && Math.abs(point.y - sign.y) < 0.5) return;
    sign.x = point.x;
    sign.y = point.y;
    el.style.transform = `translate(${Math.round(point.x)}px, ${Math.round(point.y)}px) translate(-50%, -100%)`;
  }

  private make(): HTMLElement {
    const layer = makeDiv("door-signs");
    this.signs = Array.from({ length: MOST }, () => {
      const el = makeDiv("door-sign hidden");
      layer.append(el);
      return { el, door: null, written: null, news: 0, far: 0, x: Number.NaN, y: Number.NaN };
    });
    // The signs lie below everything else that the page shows.
    this.play.host.ui.el.before(layer);
    return layer;
  }
}

function distance({ pos: [x, , z] }: Door, player: { readonly x: number; readonly z: number }): number {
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
