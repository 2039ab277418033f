// A portal that leads to another level, with a floating sign that names it and tells how it stands.
import { CanvasTexture, NearestFilter, Sprite, SpriteMaterial, SRGBColorSpace } from "three";
import type { EntityDef } from "../../level/level-def";
import { translate } from "../../texts/translate";
import { Entity } from "./entity";
import { Portal } from "./portal";

const LABEL_SIZE = 36;
const FONT = '"Pixelify Sans", system-ui, sans-serif';

export class Door extends Entity {
  /** The id of the level behind it. */
  readonly level: string;
  readonly label: string;
  open = false;
  readonly portal: Portal;
  readonly canvas = document.createElement("canvas");
  readonly tex: CanvasTexture;
  readonly sign: Sprite;

  private shown = "";

  constructor(def: EntityDef) {
    super(def);
    this.level = String(def.level ?? "");
    this.label = def.label ?? this.level;
    this.portal = new Portal(def);
    this.portal.obj.position.set(0, 0, 0);

    this.canvas.width = 256;
    this.canvas.height = 64;
    this.tex = this.own(new CanvasTexture(this.canvas));
    this.tex.colorSpace = SRGBColorSpace;
    this.tex.magFilter = NearestFilter;
    this.sign = new Sprite(
      this.own(new SpriteMaterial({ map: this.tex, transparent: true, depthTest: false, fog: false })),
    );
    this.sign.scale.set(3.6, 0.9, 1);
    this.sign.position.y = 3.25;
    this.sign.renderOrder = 997;
    this.obj.add(this.portal.obj, this.sign);
    this.setStatus(false, false, 0, 0);
  }

  setStatus(open: boolean, done: boolean, stars: number, total: number, label = translate(this.label)): void {
    this.open = open;
    this.portal.setOpen(open);
    const key = [open, done, stars, total, label].join("|");
    if (key === this.shown) return;
    this.shown = key;
    const first = open ? label : `🔒 ${label}`;
    const second = done ? `✓  ★ ${stars}/${total}` : open ? "▶" : "…";
    this.draw(first, second, open, done);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.portal.update(dt, camYaw);
  }

  override dispose(): void {
    this.portal.dispose();
    super.dispose();
  }

  private draw(first: string, second: string, open: boolean, done: boolean): void {
    const pen = this.canvas.getContext("2d");
    if (!pen) return;
    pen.clearRect(0, 0, 256, 64);
    pen.fillStyle = open ? "rgba(20,16,42,.82)" : "rgba(40,36,48,.82)";
    pen.fillRect(0, 0, 256, 64);
    pen.strokeStyle = done ? "#ffd21f" : open ? "#7fd4ff" : "#8a8494";
    pen.lineWidth = 4;
    pen.strokeRect(2, 2, 252, 60);
    pen.textAlign = "center";
    pen.textBaseline = "middle";
    pen.fillStyle = "#ffffff";
    // Keeps "fi" two letters: the font's joined one reads as an A at this size.
    pen.letterSpacing = "1px";
    pen.font = `${LABEL_SIZE}px ${FONT}`;
    // Scenes are drawn in big pixels, so the name takes all the room there is.
    const fit = Math.min(1, 236 / pen.measureText(first).width);
    pen.font = `${Math.floor(LABEL_SIZE * fit)}px ${FONT}`;
    pen.fillText(first, 128, 23);
    pen.fillStyle = done ? "#ffd21f" : "#c9c3d8";
    pen.font = `22px ${FONT}`;
    pen.fillText(second, 128, 49);
    this.tex.needsUpdate = true;
  }
}
