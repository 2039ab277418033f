// The open map with its land, its fog and its markers. The player can choose a place and travel there.
import { html, type Markup, raw } from "../../core/markup";
import { TAU } from "../../core/maths";
import type { Device } from "../../input/input";
import { colon, translate } from "../../texts/translate";
import { fixedGlyph, glyphChanges, glyphMode } from "../../ui/glyphs";
import { makeDiv, setMarkup } from "../../ui/pieces";
import { windowBox } from "../../ui/window-box";
import type { Flat } from "../../world/views";
import { MAP_KEYS } from "../fixed-keys";
import { type Fog, MAP_FOG_CELL } from "./fog";
import { MAP_TILE_PX } from "./land-picture";
import "./explore.css";

export interface MapMarker {
  readonly kind: "door" | "boss" | "well" | "checkpoint" | "npc" | "shop";
  readonly x: number;
  readonly z: number;
  /** The translated name. */
  readonly label: string;
  readonly done?: boolean;
  /** True if the player can travel there. */
  readonly travel?: boolean;
  /** True if the character wants something from the player. */
  readonly quest?: boolean;
}

interface MapScene {
  readonly title: string;
  readonly land: HTMLCanvasElement;
  readonly fog: Fog;
  readonly markers: readonly MapMarker[];
  readonly player: Flat;
}

/** How to travel with each device. The texts aren't translated yet. */
const HOW_TO_TRAVEL: Readonly<Record<Device, readonly string[]>> = {
  keys: ["Enter / clique de novo", "setas trocam"],
  pad: ["A viaja", "setas trocam"],
  touch: ["toque de novo"],
};
/** Gives the key that closes the map. With fingers, the button in the corner does that. */
const CLOSING_KEY: Readonly<Record<Device, () => string>> = {
  keys: () => fixedGlyph(MAP_KEYS) ?? "Esc",
  pad: () => "B",
  touch: () => "",
};
const DARK = "#0c0818";
const GOLD = "#ffd21f";
const SEA = "#1b2a52";
const FOG_CELL = MAP_FOG_CELL * MAP_TILE_PX;

export class MapView {
  target: MapMarker | undefined;
  private readonly el = makeDiv("emap");
  private readonly canvas = document.createElement("canvas");
  private readonly hint = makeDiv("emap-hint");
  /** The value of `glyphChanges` when the hint was written last. */
  private hintAt = -1;
  private readonly pen = this.canvas.getContext("2d")!;

  constructor(
    parent: HTMLElement,
    private readonly scene: MapScene,
    private readonly travel: () => void,
    close: () => void,
  ) {
    const { land, markers, player, title } = scene;
    this.el.setAttribute("role", "dialog");
    this.el.setAttribute("aria-label", title);
    setMarkup(
      this.el,
      html`<b>${title}</b><button type="button" class="emap-close" aria-label="${translate("Fechar")}">✕</button>`,
    );
    this.canvas.width = land.width;
    this.canvas.height = land.height;
    this.canvas.style.aspectRatio = `${land.width} / ${land.height}`;
    this.el.append(this.canvas, this.hint);
    this.el.querySelector("button")?.addEventListener("click", close);
    this.canvas.addEventListener("pointerdown", (event) => this.pick(event));
    parent.append(this.el);
    this.select(
      nearest(
        markers.filter(({ travel }) => travel),
        player,
      ),
    );
  }

  remove(): void {
    this.el.remove();
  }

  /** Selects the next place in this direction. A place straight ahead is preferred to a nearer one at the side. */
  step(dx: number, dz: number): void {
    const { target } = this;
    if (!target) return;
    const score = ({ x, z }: MapMarker) => {
      const along = (x - target.x) * dx + (z - target.z) * dz;
      const aside = Math.abs((x - target.x) * dz - (z - target.z) * dx);
      return along > 0 ? along + 2 * aside : Number.POSITIVE_INFINITY;
    };
    const others = this.scene.markers.filter(
      (marker) => marker.travel && score(marker) < Number.POSITIVE_INFINITY,
    );
    if (others.length > 0)
      this.select(others.reduce((best, each) => (score(each) < score(best) ? each : best)));
  }

  draw(t: number): void {
    const { pen, scene } = this;
    if (this.hintAt !== glyphChanges()) this.writeHint();
    pen.fillStyle = SEA;
    pen.fillRect(0, 0, scene.land.width, scene.land.height);
    pen.drawImage(scene.land, 0, 0);
    this.drawFog();
    for (const marker of scene.markers)
      if (marker.travel || scene.fog.isSeen(marker)) this.drawMarker(marker);
    if (this.target) {
      const [x, y] = this.placeOf(this.target);
      const half = 8 + 1.5 * Math.sin(6 * t);
      pen.strokeStyle = GOLD;
      pen.lineWidth = 2;
      pen.strokeRect(x - half, y - half, 2 * half, 2 * half);
    }
    if (Math.floor(3 * t) % 2 === 0) return;
    const [x, y] = this.placeOf(scene.player);
    this.square(x, y, 8, "#000000");
    this.square(x, y, 6, "#ffffff");
    this.square(x, y, 2, "#ff5a8a");
  }

  private select(target: MapMarker | undefined): void {
    this.target = target;
    this.writeHint();
  }

  private writeHint(): void {
    const { target } = this;
    this.hintAt = glyphChanges();
    const words: Markup[] = [];
    if (target) {
      words.push(html`${translate("Viajar para")}${colon()}<b>${target.label}</b>`);
      words.push(...HOW_TO_TRAVEL[glyphMode].map((text) => html`${translate(text)}`));
    } else if (this.scene.markers.some(({ kind }) => kind === "well")) {
      words.push(html`${translate("Ative poços e fontes para viajar rápido")}`);
    }
    const key = CLOSING_KEY[glyphMode]();
    if (key) words.push(html`<kbd>${key}</kbd> ${translate("fecha")}`);
    setMarkup(this.hint, raw(words.join(" · ")));
  }

  /** Selects the pressed place. If it is selected already, the player travels there. */
  private pick(event: PointerEvent): void {
    const { fog, markers } = this.scene;
    const { height, width } = this.canvas;
    const box = windowBox(this.canvas);
    // The canvas can be wider or higher than its picture, which keeps its shape in the middle.
    const column = MAP_TILE_PX * Math.min(box.width / width, box.height / height);
    const x = fog.x0 + fog.width / 2 + (event.clientX - box.left - box.width / 2) / column;
    const z = fog.z0 + fog.depth / 2 + (event.clientY - box.top - box.height / 2) / column;
    const target = nearest(
      markers.filter((marker) => marker.travel && Math.hypot(marker.x - x, marker.z - z) < 6),
      { x, z },
    );
    if (!target) return;
    if (target === this.target) this.travel();
    else this.select(target);
  }

  private drawFog(): void {
    const { pen } = this;
    const { fog } = this.scene;
    for (let row = 0; row < fog.rows; row++) {
      for (let column = 0; column < fog.columns; column++) {
        if (fog.hasCell(column, row)) continue;
        pen.fillStyle = (row + column) % 2 ? "#0c0a18" : "#100c20";
        pen.fillRect(column * FOG_CELL, row * FOG_CELL, FOG_CELL, FOG_CELL);
      }
    }
  }

  private drawMarker(marker: MapMarker): void {
    const { pen } = this;
    const { done, kind, quest } = marker;
    const [x, y] = this.placeOf(marker);
    const rect = (dx: number, dy: number, width: number, height: number, colour: string) => {
      pen.fillStyle = colour;
      pen.fillRect(x + dx, y + dy, width, height);
    };
    if (kind === "door" || kind === "boss") {
      rect(-5, -6, 10, 12, DARK);
      rect(-4, -5, 8, 10, kind === "boss" ? "#ff3050" : done ? "#6be3a0" : "#b46bff");
      rect(-2, -2, 4, 7, DARK);
      if (done) rect(-1, -9, 2, 2, "#ffffff");
    } else if (kind === "well" || kind === "checkpoint") {
      this.disc(x, y, 5, DARK);
      this.disc(x, y, 4, done ? "#3fa9ff" : "#506080");
      if (!done) return;
      rect(1, -9, 1, 7, "#ffffff");
      rect(2, -9, 4, 3, "#ff5a8a");
    } else {
      const sign = kind === "shop" ? "$" : quest ? "!" : "";
      rect(-2, -2, 4, 4, sign ? GOLD : "#e8e0f8");
      pen.font = "bold 9px monospace";
      pen.fillStyle = "#000000";
      pen.fillText(sign, x - 2, y - 4);
      pen.fillStyle = GOLD;
      pen.fillText(sign, x - 3, y - 5);
    }
  }

  private placeOf({ x, z }: Flat): [x: number, y: number] {
    const { x0, z0 } = this.scene.fog;
    return [Math.round((x - x0 + 0.5) * MAP_TILE_PX), Math.round((z - z0 + 0.5) * MAP_TILE_PX)];
  }

  private square(x: number, y: number, size: number, colour: string): void {
    this.pen.fillStyle = colour;
    this.pen.fillRect(x - size / 2, y - size / 2, size, size);
  }

  private disc(x: number, y: number, radius: number, colour: string): void {
    this.pen.fillStyle = colour;
    this.pen.beginPath();
    this.pen.arc(x, y, radius, 0, TAU);
    this.pen.fill();
  }
}

function nearest(markers: readonly MapMarker[], { x, z }: Flat): MapMarker | undefined {
  const distance = (marker: MapMarker) => Math.hypot(marker.x - x, marker.z - z);
  return [...markers].sort((a, b) => distance(a) - distance(b))[0];
}
