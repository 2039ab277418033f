// The figures of units. Only units near the camera have one. When a unit goes, its figure waits for the next unit.
import { type Camera, Color, type Group } from "three";
import { Billboard, type Footing } from "../../../kit/figures/billboard";
import { FigureSheets } from "../../../kit/figures/figure-sheets";
import { type Anims, sheetAnims } from "../../../kit/figures/sheet-frames";
import { RPG_GROUND_Y, type RpgUnit } from "../rules/world";

export const RPG_SHEETS = new FigureSheets(
  import.meta.glob<string>("../assets/figures/*.png", { eager: true, query: "?inline", import: "default" }),
  "npc_guarda",
);

const RPG_ANIMS: Anims = sheetAnims(12, 16);
const HIT = new Color("#ff5050");
/** How much of a flash fades in a second. */
const FLASH_FALL = 5;
/** The least seconds from one flash to the next. Under a rain of arrows a whole crowd flashes, and more than three flashes
 * a second can harm people with epilepsy. */
const FLASH_PAUSE = 0.35;

function footing(height: number): Footing {
  const scale = height / 1.5;
  return {
    shadow: 0.3 * scale,
    shadowOpacity: 0.32,
    ring: [0.34 * scale, 0.44 * scale],
    ringOpacity: 0.85,
    sink: 0.04,
  };
}

export class RpgFigure extends Billboard {
  /** Whether the figure's unit is in the picture in this frame. If not, the figure goes back to the pool. */
  seen = false;
  private readonly base = new Color();
  private plays = -1;
  private tint = "";
  private ringColour: string | null = null;
  /** How strongly the figure still shows its last hit, from 1 to 0. */
  private flash = 0;
  /** Seconds since the last flash began. */
  private calm = FLASH_PAUSE;
  private lit = false;

  constructor(
    readonly sheet: string,
    height: number,
  ) {
    super(RPG_SHEETS.texture(sheet), height, RPG_ANIMS, footing(height));
  }

  /** Lets the figure show another unit. */
  take(unit: RpgUnit): void {
    this.plays = unit.pose.plays;
    this.play(unit.pose.anim, true);
    // Somebody who was dead before he came into view doesn't fall again.
    if (unit.pose.anim === "death") this.animT = this.length;
    // Figures that appear together must not move in step.
    else this.animT = this.length * Math.random();
    this.flash = 0;
    this.tint = "";
    this.setRing(unit.pose.ring);
    this.ringColour = unit.pose.ring;
  }

  follow(unit: RpgUnit, dt: number, camera: Camera, yaw: number): void {
    const { pose } = unit;
    if (pose.plays !== this.plays) {
      this.plays = pose.plays;
      this.play(pose.anim, true);
    } else this.play(pose.anim);
    if (pose.ring !== this.ringColour) {
      this.ringColour = pose.ring;
      this.setRing(pose.ring);
    }
    this.root.position.set(unit.x, RPG_GROUND_Y, unit.z);
    if (pose.aimT > 0) this.facing.set(pose.aimX, pose.aimZ);
    else this.facing.set(pose.facingX, pose.facingZ);
    this.fade = pose.fade;
    this.colour(unit, dt);
    this.update(pose.anim === "run" ? dt * pose.runRate : dt, camera, yaw);
    // When a blow's animation has ended, the figure stands idle. The rules have to know it too.
    pose.anim = this.anim;
  }

  private colour({ pose }: RpgUnit, dt: number): void {
    this.calm += dt;
    if (pose.flash > 0 && this.calm >= FLASH_PAUSE) {
      this.flash = pose.flash;
      this.calm = 0;
    }
    pose.flash = 0;
    if (this.flash <= 0 && !this.lit && pose.tint === this.tint) return;
    if (pose.tint !== this.tint) {
      this.tint = pose.tint;
      this.base.set(pose.tint);
    }
    this.mesh.material.color.lerpColors(this.base, HIT, this.flash);
    this.lit = this.flash > 0;
    this.flash = Math.max(0, this.flash - FLASH_FALL * dt);
  }
}

export class FigurePool {
  private readonly idle = new Map<string, RpgFigure[]>();

  constructor(private readonly root: Group) {}

  get(sheet: string, height: number): RpgFigure {
    const figure = this.idle.get(`${sheet} ${height}`)?.pop() ?? new RpgFigure(sheet, height);
    this.root.add(figure.root);
    return figure;
  }

  put(figure: RpgFigure): void {
    figure.root.removeFromParent();
    const key = `${figure.sheet} ${figure.height}`;
    const waiting = this.idle.get(key);
    if (waiting) waiting.push(figure);
    else this.idle.set(key, [figure]);
  }

  dispose(): void {
    for (const figures of this.idle.values()) for (const figure of figures) figure.dispose();
    this.idle.clear();
  }
}
