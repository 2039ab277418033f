// The map of what the hero has seen: a small one in the corner, and a large one over the window.
import { lastingPen } from "../../../assets/lasting-canvas";
import { html } from "../../../core/markup";
import { clamp } from "../../../core/maths";
import type { Device } from "../../../input/input";
import { keyLabel } from "../../../input/key-names";
import { translate } from "../../../texts/translate";
import { makeDiv } from "../../../ui/pieces";
import { padSign, signOf } from "../own-keys";
import { GOLD } from "../rules/colours";
import { dungeonDone } from "../rules/dungeons";
import { npcMark, qs } from "../rules/quests";
import { dist } from "../rules/units";
import type { Valley } from "../rules/valley-record";
import type { RpgUnit } from "../rules/world";
import { interfaceZoom } from "./movable-window";
import { drawSign } from "./pixel-signs";

/** How many cells the small map shows from side to side. */
const ACROSS = 52;
/** Seconds between two pictures of the small map. */
const REDRAW_EVERY = 0.2;
/** Seconds until newly seen cells appear on it. */
const FOG_EVERY = 1;
/** Monsters and allies within this distance show on the maps. */
const UNIT_SIGHT = 30;
/** The height that the words above and below the large map need. */
const WORDS = 92;
const FAMILY = '"Pixelify Sans", monospace';

/** Turns places of the world into pixels of a map. */
interface MapScale {
  x(x: number): number;
  z(z: number): number;
  /** The side of the smallest mark, in pixels. */
  readonly size: number;
}

export class Maps {
  /** The picture of the seen cells, one pixel for each. */
  private readonly fog = document.createElement("canvas");
  private readonly image: ImageData;
  private readonly pixels: Uint32Array;
  private readonly colours: Uint32Array;
  private coloursOf = -1;
  private miniWait = 0;
  private fogWait = 0;
  /** The cells from which the picture was last drawn. Another hero has others. */
  private seen: Uint8Array | null = null;
  /** Whether the hero had seen any of them. */
  private hasLand = false;
  private big: HTMLElement | null = null;
  /** The side of the large map, in interface pixels. */
  private room = 0;

  constructor(private readonly v: Valley) {
    const { H, W } = v.grid;
    this.fog.width = W;
    this.fog.height = H;
    this.image = new ImageData(W, H);
    this.pixels = new Uint32Array(this.image.data.buffer);
    this.colours = new Uint32Array(W * H);
  }

  get open(): boolean {
    return this.big !== null;
  }

  update(dt: number, mini: HTMLCanvasElement): void {
    this.miniWait -= dt;
    if (this.miniWait > 0) return;
    this.miniWait = REDRAW_EVERY;
    this.drawMini(mini);
    // The player may turn the phone while he looks at the large map.
    if (this.big && this.room !== roomFor(this.big)) this.drawBig(this.big);
  }

  openBig(parent: HTMLElement, device: Device): void {
    this.closeBig();
    this.updateFog();
    const big = makeDiv("rpg-bigmap");
    big.dataset.act = "open:map";
    big.setAttribute("role", "dialog");
    big.innerHTML = html`
      <h2>${translate(this.v.dungeon?.name ?? "Vale de Vellmire")}</h2>
      <div class="rpg-paper"></div>
      <p>${closeHint(device)}</p>`.text;
    parent.append(big);
    this.big = big;
    this.drawBig(big);
  }

  closeBig(): void {
    this.big?.remove();
    this.big = null;
  }

  private drawBig(big: HTMLElement): void {
    const { data, dungeon, grid } = this.v;
    this.room = roomFor(big);
    const side = Math.round(this.room * interfaceZoom(big));
    const ratio = Math.min(2, window.devicePixelRatio || 1);
    const context = lastingPen(side * ratio);
    context.canvas.style.width = `${this.room}px`;
    big.querySelector(".rpg-paper")!.replaceChildren(context.canvas);
    context.scale(ratio, ratio);
    const cell = side / Math.max(grid.W, grid.H);
    context.imageSmoothingEnabled = false;
    context.fillStyle = "#0a0608";
    context.fillRect(0, 0, side, side);
    context.drawImage(this.fog, 0, 0, grid.W * cell, grid.H * cell);
    const scale: MapScale = {
      x: (x) => (x - grid.x0 + 0.5) * cell,
      z: (z) => (z - grid.z0 + 0.5) * cell,
      size: Math.max(3, 0.8 * cell),
    };
    this.drawMarks(context, scale);
    this.drawNames(context, scale, cell, side);
    const hunted = new Set(
      data.quests
        .filter(({ goal, id }) => goal.type === "boss" && qs(this.v, id) === "active")
        .map(({ goal }) => goal.target),
    );
    const dot = Math.max(2, 0.45 * cell);
    context.fillStyle = "#ff5a4a";
    if (dungeon) return;
    for (const { mob, pos } of data.bosses) {
      if (hunted.has(mob)) drawSign(context, "skull", scale.x(pos[0]) - 4.5 * dot, scale.z(pos[1]), dot);
    }
  }

  private updateFog(): void {
    const { explored, grid } = this.v;
    this.seen = explored;
    this.hasLand = explored.includes(1);
    if (grid.version !== this.coloursOf) {
      this.coloursOf = grid.version;
      grid.colors.forEach((colour, i) => {
        const value = Number.parseInt(colour.slice(1), 16);
        this.colours[i] = 0xff000000 | ((value & 255) << 16) | (value & 0xff00) | (value >> 16);
      });
    }
    for (let i = 0; i < explored.length; i++) this.pixels[i] = explored[i] ? this.colours[i] : 0;
    this.fog.getContext("2d")!.putImageData(this.image, 0, 0);
  }

  private drawMini(canvas: HTMLCanvasElement): void {
    const { grid, heroUnit, prefs } = this.v;
    if (!heroUnit || !prefs.minimap) return;
    this.fogWait -= REDRAW_EVERY;
    if (this.fogWait <= 0 || this.seen !== this.v.explored || !this.hasLand) {
      this.fogWait = FOG_EVERY;
      this.updateFog();
    }
    const { x, z } = heroUnit;
    const { width } = canvas;
    const cell = width / ACROSS;
    const half = ACROSS / 2;
    const context = canvas.getContext("2d")!;
    context.imageSmoothingEnabled = false;
    context.fillStyle = "#000";
    context.fillRect(0, 0, width, width);
    const left = x - grid.x0 - half + 0.5;
    const top = z - grid.z0 - half + 0.5;
    context.drawImage(this.fog, left, top, ACROSS, ACROSS, 0, 0, width, width);
    this.drawMarks(context, {
      x: (place) => (place - x + half) * cell,
      z: (place) => (place - z + half) * cell,
      size: Math.max(2, 0.9 * cell),
    });
  }

  private drawMarks(context: CanvasRenderingContext2D, scale: MapScale): void {
    const { hero, heroUnit, npcs, places, units } = this.v;
    if (!hero || !heroUnit) return;
    const { size } = scale;
    const square = ({ x, z }: { readonly x: number; readonly z: number }, side: number, colour: string) => {
      context.fillStyle = colour;
      context.fillRect(scale.x(x) - side / 2, scale.z(z) - side / 2, side, side);
    };
    for (const wp of places.waypoints) if (hero.wps.includes(wp.name)) square(wp, 3 * size, "#5aa0ff");
    for (const unit of units) {
      const near = dist(unit, heroUnit) <= UNIT_SIGHT;
      if (unit !== heroUnit && !unit.dead && near) square(unit, size, unitColour(unit));
    }
    for (const npc of npcs) {
      if (npc.hidden) continue;
      const colours = { "!": GOLD, "?": "#7aff9a", "": "#e8d8a8" };
      square(npc, 1.6 * size, colours[npcMark(this.v, npc.npc)]);
    }
    for (const door of places.props) {
      if (door.kind !== "door") continue;
      const x = scale.x(door.x);
      const z = scale.z(door.z);
      context.fillStyle = dungeonDone(this.v, door.id) ? GOLD : "#ff4a3a";
      context.beginPath();
      context.moveTo(x, z - 2 * size);
      context.lineTo(x + 1.6 * size, z + 1.2 * size);
      context.lineTo(x - 1.6 * size, z + 1.2 * size);
      context.fill();
    }
    context.fillStyle = "#fff";
    context.beginPath();
    context.arc(scale.x(heroUnit.x), scale.z(heroUnit.z), 1.3 * size, 0, 2 * Math.PI);
    context.fill();
  }

  private drawNames(context: CanvasRenderingContext2D, scale: MapScale, cell: number, side: number): void {
    const { data, explored, grid, hero, places } = this.v;
    const line = Math.max(12, 2.2 * cell);
    context.font = `${line}px ${FAMILY}`;
    context.textAlign = "center";
    context.textBaseline = "middle";
    context.lineJoin = "round";
    context.lineWidth = 3;
    context.strokeStyle = "#000";
    const names: { readonly x: number; readonly y: number; readonly half: number }[] = [];
    /** Writes a name. If another one is in its way, it moves up with an `away` of -1, and down with 1. `sign` is the
     * room that a sign before it needs. */
    const name = (text: string, middle: number, z: number, away: -1 | 1, colour: string, sign = 0) => {
      // A name beside the edge moves inwards.
      const half = context.measureText(text).width / 2 + 3 + sign;
      const x = clamp(middle, half, Math.max(half, side - half));
      let y = z;
      for (let i = 0; i < names.length; i++) {
        const other = names.find(
          (each) => Math.abs(each.x - x) < each.half + half && Math.abs(each.y - y) < line,
        );
        if (!other) break;
        y = other.y + away * line;
      }
      names.push({ x, y, half });
      context.strokeText(text, x, y);
      context.fillStyle = colour;
      context.fillText(text, x, y);
      return { start: x - half, y };
    };
    for (const wp of places.waypoints) {
      if (hero?.wps.includes(wp.name)) {
        name(translate(wp.name), scale.x(wp.x), scale.z(wp.z) - 2.5 * cell, -1, "#9ac4ff");
      }
    }
    for (const { id, kind, x, z } of places.props) {
      const dungeon = kind === "door" && data.dungeons.find((each) => each.id === id);
      if (!dungeon || !explored[grid.idx(x, z)]) continue;
      const done = dungeonDone(this.v, id);
      const colour = done ? GOLD : "#ff8a6a";
      const sign = done ? 14 : 0;
      const { start, y } = name(translate(dungeon.name), scale.x(x), scale.z(z) + 4 * cell, 1, colour, sign);
      if (done) drawSign(context, "done", start, y, 2);
    }
  }
}

/** Gives the largest side that the large map can have in this window, in interface pixels. */
function roomFor(big: HTMLElement): number {
  const { innerHeight, innerWidth } = window;
  const zoom = interfaceZoom(big);
  return Math.min(0.9 * innerWidth, 0.82 * innerHeight, innerHeight - WORDS * zoom) / zoom;
}

function unitColour({ boss, champion, faction }: RpgUnit): string {
  if (faction === 0) return "#5fd07a";
  if (boss) return "#ffb040";
  return champion ? "#5a8cff" : "#e04040";
}

function closeHint(device: Device): string {
  if (device === "touch") return translate("Toque para fechar");
  if (device === "pad") return `${padSign("Pad1")} ✕`;
  return translate("{a} ou {b} fecha", { a: signOf("map", "keys"), b: keyLabel("Escape") });
}
