// The particles: dust and sparks of play, what drifts in the air, and the glitter of crystals and portals. A
// roof that hides the player is opened here, too.
import { Color, type Scene, Vector3, type Vector3Like } from "three";
import { TAU } from "../../core/maths";
import type { ComponentOf } from "../../level/components";
import { COLOR_STYLES, PIXELS_PER_UNIT } from "../../level/constants";
import { CUTAWAY_UNIFORMS } from "../../world/cutaway";
import { Crystal } from "../../world/entities/pickups";
import { Portal } from "../../world/entities/portal";
import { type ParticleSpec, Particles } from "../../world/particles";
import { cellOf, viewDepth, viewToWorld, viewU } from "../../world/views";
import type { CameraRig } from "./camera-rig";
import type { ViewHost } from "./view-host";

/** Turns a number of art pixels into world units. */
const px = (count: number) => count / PIXELS_PER_UNIT;
const around = (reach: number) => (Math.random() * 2 - 1) * reach;

const DUST = {
  vel: { x: 0, y: 1, z: 0 },
  spread: 2,
  life: 0.5,
  size: px(3),
  sizeEnd: px(1),
  color: "#efe4c8",
  alpha: 0.9,
  drag: 4,
  gravity: -1,
} as const;

const BURST = { life: 0.8, size: px(3), sizeEnd: px(1), drag: 3, gravity: 4 } as const;

const BLOOD = {
  life: 1.6,
  size: px(2),
  gravity: 22,
  drag: 0.5,
  sticky: true,
  stickLife: 7,
  stickSize: px(3),
} as const;

interface Air {
  /** How many particles appear in a second. */
  readonly rate: number;
  readonly additive: boolean;
  readonly spec: Omit<ParticleSpec, "pos">;
}

const rising = (speed: number, pixels: number, color: string): Air => ({
  rate: 14,
  additive: true,
  spec: { vel: { x: 0, y: speed, z: 0 }, spread: 0.2, life: 4, size: px(pixels), color, alpha: 0.7 },
});

/** What drifts in the air for each choice of the environment component. */
const AIR: Record<ComponentOf<"environment">["particles"], Air | null> = {
  none: null,
  snow: {
    rate: 14,
    additive: false,
    spec: { vel: { x: 0.25, y: -0.7, z: 0 }, spread: 0.15, life: 9, size: px(3), alpha: 0.9 },
  },
  bubbles: rising(0.8, 3, "#bfe8ff"),
  motes: rising(0.15, 2, "#c9a8ff"),
  pollen: {
    rate: 6,
    additive: true,
    spec: {
      vel: { x: 0.3, y: 0.2, z: 0 },
      spread: 0.3,
      life: 4,
      size: px(2),
      color: "#fff6a0",
      alpha: 0.8,
    },
  },
};

const CUT_RATE = 6;
/** A block between so many units above the player counts as a roof that hides the player. */
const ROOF = [2, 7] as const;

export class Effects {
  readonly fx = new Particles(2500, false);
  readonly fxAdd = new Particles(1200, true);
  /** The strength of the cut-away, which changes slowly between 0 and 1. */
  cutOn = 0;

  private air: keyof typeof AIR = "pollen";
  private readonly pos = new Vector3();
  private readonly vel = new Vector3();
  private readonly color = new Color();

  constructor(
    private readonly host: Pick<ViewHost, "clock" | "level" | "cam" | "player">,
    private readonly rig: CameraRig,
    scene: Scene,
  ) {
    scene.add(this.fx.points, this.fxAdd.points);
    this.fx.collider = (point) => this.bloodCollide(point);
  }

  load(): void {
    this.air = this.host.level.comp("environment")?.particles ?? "pollen";
    this.fx.clear();
    this.fxAdd.clear();
    this.cutOn = CUTAWAY_UNIFORMS.on.value = 0;
  }

  dust(pos: Vector3Like, count: number): void {
    this.fx.spawn({ ...DUST, pos }, count);
  }

  burst(pos: Vector3Like, color: string, count: number, spread: number): void {
    this.fxAdd.spawn({ ...BURST, pos, color, spread }, count);
  }

  blood(pos: Vector3Like, count: number, dir: number, spread = 5): void {
    const vel = { x: 2.5 * dir, y: 0.7 * spread, z: 0 };
    this.fx.spawn({ ...BLOOD, pos, vel, spread, color: "#c4122f" }, count);
    this.fx.spawn({ ...BLOOD, pos, vel, spread, color: "#7a0019" }, Math.floor(count / 2));
  }

  /** `dt` is the frame's time, and `slowDt` the same time under slow motion. */
  update(dt: number, slowDt: number): void {
    this.updateCutaway(dt);
    this.fillAir(dt);
    this.glitter(dt);
    this.fx.update(slowDt);
    this.fxAdd.update(slowDt);
  }

  /** The pools size particles in pixels, so they must know how many pixels one world unit takes. */
  setScale(pixelsPerUnit: number): void {
    this.fx.setScale(pixelsPerUnit);
    this.fxAdd.setScale(pixelsPerUnit);
  }

  private updateCutaway(dt: number): void {
    // A mode keeps the view of its own figures clear by itself.
    if (this.rig.modeShown) return;
    const { player } = this.host.player();
    const { center, on } = CUTAWAY_UNIFORMS;
    this.cutOn += ((this.roofed() ? 1 : 0) - this.cutOn) * Math.min(1, CUT_RATE * dt);
    on.value = this.cutOn < 0.02 ? 0 : this.cutOn;
    center.value.set(player.x, player.y + 1.3, player.z);
  }

  private roofed(): boolean {
    const { ctrl, player } = this.host.player();
    if (ctrl !== "grid" || this.host.clock.state === "title") return false;
    const { world } = this.host.level;
    const x = cellOf(player.x);
    const z = cellOf(player.z);
    const feet = cellOf(player.y);
    for (let y = feet + ROOF[0]; y <= feet + ROOF[1]; y++) if (world.solid3(x, y, z)) return true;
    return false;
  }

  /** Gives the place where a drop of blood comes to rest, or null while it still falls. */
  private bloodCollide(point: Vector3): Vector3 | null {
    const { world } = this.host.level;
    const { view } = this.rig;
    if (this.host.player().ctrl !== "platformer") {
      return world.solidPoint(point.x, point.y, point.z) ? this.pos.copy(point) : null;
    }
    const u = viewU(point.x, point.z, view);
    const row = cellOf(point.y);
    const block = world.frontSolid(cellOf(u), row, view);
    if (!block) return null;
    // The drop rests just before the face of the block that the player sees.
    const { x, z } = viewToWorld(u, viewDepth(block.x, block.z, view) + 0.53, view);
    return this.pos.set(x, Math.min(point.y, row + 0.48), z);
  }

  private fillAir(dt: number): void {
    const air = AIR[this.air];
    if (!air || Math.random() >= air.rate * dt) return;
    const { target, viewH } = this.host.cam;
    const { pos } = this;
    if (this.air === "pollen") {
      const { view } = this.rig;
      const u = viewU(target.x, target.z, view) + around(viewH);
      const { x, z } = viewToWorld(u, viewDepth(target.x, target.z, view) + around(3), view);
      pos.set(x, target.y + around(viewH / 2), z);
    } else {
      const rise = this.air === "snow" ? 5 + 3 * Math.random() : around(4.8);
      pos.set(target.x + around(8), target.y + rise, target.z + around(8));
    }
    (air.additive ? this.fxAdd : this.fx).spawn({ ...air.spec, pos });
  }

  private glitter(dt: number): void {
    for (const entity of this.host.level.entities) {
      if (!entity.alive) continue;
      if (entity instanceof Crystal && Math.random() < 5 * dt) this.glitterCrystal(entity);
      if (entity instanceof Portal && entity.open && Math.random() < 25 * dt) this.glitterPortal(entity);
    }
  }

  private glitterCrystal({ pos: [x, y, z], color }: Crystal): void {
    this.pos.set(x + around(0.3), y + around(0.4), z);
    this.vel.set(0, 0.6, 0);
    const { light } = COLOR_STYLES[color];
    this.fxAdd.spawn({ pos: this.pos, vel: this.vel, life: 0.9, size: px(2), color: light });
  }

  /** Sparks fly into the portal from a ring that faces the viewer. */
  private glitterPortal({ pos: [x, y, z] }: Portal): void {
    const angle = Math.random() * TAU;
    const across = 1.1 * Math.cos(angle);
    const { yaw } = this.host.cam;
    this.vel.set(-across * Math.cos(yaw), -1.2 * Math.sin(angle), across * Math.sin(yaw));
    this.pos.set(x, y + 0.6, z).sub(this.vel);
    this.color.setHSL(Math.random(), 1, 0.7);
    this.fxAdd.spawn({ pos: this.pos, vel: this.vel, life: 0.8, size: px(2), color: this.color });
  }
}
