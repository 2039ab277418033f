// Short effects that fade: rings, discs, the sweep of a blow, lightning, falling rocks and arrows. Their meshes are
// used again.
import {
  AdditiveBlending,
  type BufferGeometry,
  Group,
  NormalBlending,
  RingGeometry,
  type Texture,
} from "three";
import { RING_WIDTH } from "../rules/stage";
import { RPG_GROUND_Y, type RpgArea, type RpgUnit } from "../rules/world";
import { Bolts } from "./bolts";
import {
  arrowTexture,
  discShape,
  downShape,
  type Flat,
  flat,
  glowing,
  glowTexture,
  ringShape,
  squareShape,
  whiteTexture,
} from "./flat-shapes";
import type { Sparks } from "./sparks";

/** The height at which rings lie, just above the marks on the ground. */
const RING_Y = 0.54;
const RING_OPACITY = 0.9;
const SWING_ARC = 1.8;
const SWING_SECONDS = 0.18;
const METEOR_SIZE = 1.6;
const METEOR_FROM = { aside: 4, up: 12 };
const RAIN = { arrows: 6, from: 4.5, speed: 14, seconds: 0.28, length: 0.7, width: 0.17 };

type Fade = (effect: Effect, share: number) => void;

interface Effect {
  readonly mesh: Flat;
  readonly x: number;
  readonly z: number;
  t: number;
  readonly life: number;
  /** The opacity at the start. */
  readonly opacity: number;
  readonly fade: Fade;
  /** Whether the effect always faces the camera. */
  readonly upright: boolean;
}

type Start = Partial<Pick<Effect, "opacity" | "fade">> & {
  colour?: string;
  /** Without a picture the effect is a flat shape in its colour. */
  picture?: Texture;
  /** Whether the effect covers what lies behind it. Otherwise it adds its light. */
  covers?: boolean;
};

const fadeOut: Fade = ({ mesh, opacity }, share) => {
  mesh.material.opacity = opacity * (1 - share);
};

const grow: Fade = (effect, share) => {
  fadeOut(effect, share);
  effect.mesh.scale.setScalar(0.2 + 0.8 * Math.min(1, 2 * share));
};

const stay: Fade = () => {};

const drop: Fade = ({ mesh, t }) => {
  mesh.position.y = RAIN.from - RAIN.speed * t;
};

export class Effects {
  readonly root = new Group();
  private readonly active: Effect[] = [];
  private readonly idle: Flat[] = [];
  private readonly bolts = new Bolts(this.root);

  constructor(private readonly sparks: Sparks) {}

  ring(x: number, z: number, radius: number, colour: string, seconds: number, grows = false): void {
    const look = { colour, covers: true, fade: grows ? grow : fadeOut, opacity: RING_OPACITY };
    this.start(ringShape(radius - RING_WIDTH, radius), x, z, seconds, look);
  }

  disc(x: number, z: number, radius: number, colour: string, seconds: number): void {
    const disc = this.start(discShape(), x, z, seconds, { colour, covers: true, opacity: 0.35 });
    disc.position.y -= 0.01;
    disc.scale.setScalar(radius);
  }

  swing({ x, z }: RpgUnit, dirX: number, dirZ: number, range: number): void {
    const sector = this.start(SECTOR, x, z, SWING_SECONDS, { opacity: 0.55 });
    sector.position.y = 1;
    sector.rotation.y = Math.atan2(-dirZ, dirX);
    sector.scale.setScalar(range);
  }

  bolt(x1: number, y1: number, z1: number, x2: number, y2: number, z2: number, colour: string): void {
    this.bolts.strike(x1, y1, z1, x2, y2, z2, colour);
    this.sparks.throw(x2, y2, z2, { count: 8, colour, spread: 1.5, life: 0.3, size: 2 });
  }

  explosion(x: number, z: number, radius: number, colour: string): void {
    this.ring(x, z, radius, colour, 0.4, true);
    this.sparks.throw(x, 0.9, z, {
      count: 30,
      colour,
      rise: 2,
      spread: 2.2 * radius,
      life: 0.6,
      size: [4, 1],
      drag: 3,
    });
  }

  meteor(x: number, z: number, radius: number, seconds: number): void {
    const mark = { colour: "#ff5a1a", covers: true, fade: stay, opacity: RING_OPACITY };
    this.start(ringShape(radius - 0.12, radius), x, z, seconds, mark);
    const picture = glowTexture("#ff7a2a");
    this.start(squareShape(), x, z, seconds, { picture, fade: this.fall }).scale.setScalar(METEOR_SIZE);
  }

  /** Lets arrows fall all over the area. */
  rain({ r, x, z }: RpgArea): void {
    const picture = arrowTexture("#e8d8b0");
    for (let i = 0; i < RAIN.arrows; i++) {
      const turn = Math.random() * 2 * Math.PI;
      const distance = r * Math.sqrt(Math.random());
      const atX = x + distance * Math.cos(turn);
      const atZ = z + distance * Math.sin(turn);
      const arrow = this.start(downShape(), atX, atZ, RAIN.seconds, { picture, covers: true, fade: drop });
      arrow.scale.set(RAIN.width, RAIN.length, 1);
    }
  }

  private readonly fall: Fade = ({ mesh, x, z }, share) => {
    const left = 1 - share;
    mesh.position.set(
      x - METEOR_FROM.aside * left,
      RPG_GROUND_Y + METEOR_FROM.up * left,
      z - METEOR_FROM.aside * left,
    );
    const { position } = mesh;
    this.sparks.particle(position.x, position.y, position.z, "#ffb040", 0.5, 0.5, 4, 1, 1, 0.6);
  };

  update(dt: number, facing: { quaternion: Flat["quaternion"] }): void {
    if (dt === 0) return;
    this.bolts.update(dt);
    for (let i = this.active.length - 1; i >= 0; i--) {
      const effect = this.active[i];
      effect.t += dt;
      if (effect.t < effect.life) {
        effect.fade(effect, effect.t / effect.life);
        if (effect.upright) effect.mesh.quaternion.copy(facing.quaternion);
        continue;
      }
      this.active.splice(i, 1);
      this.idle.push(effect.mesh.removeFromParent());
    }
  }

  clear(): void {
    for (const { mesh } of this.active) this.idle.push(mesh.removeFromParent());
    this.active.length = 0;
    this.bolts.clear();
  }

  dispose(): void {
    this.clear();
    for (const { material } of this.idle) material.dispose();
    this.idle.length = 0;
    this.bolts.dispose();
  }

  private start(
    geometry: BufferGeometry,
    x: number,
    z: number,
    life: number,
    { colour = "#ffffff", covers = false, fade = fadeOut, opacity = 1, picture }: Start,
  ): Flat {
    const mesh = this.idle.pop() ?? flat(geometry, glowing(), 3);
    const { material } = mesh;
    mesh.geometry = geometry;
    mesh.position.set(x, RING_Y, z);
    mesh.rotation.set(0, 0, 0);
    mesh.scale.setScalar(1);
    // A material without a picture would need another shader.
    material.map = picture ?? whiteTexture();
    material.blending = covers ? NormalBlending : AdditiveBlending;
    material.color.set(colour);
    material.opacity = opacity;
    this.root.add(mesh);
    this.active.push({ mesh, x, z, t: 0, life, opacity, fade, upright: picture !== undefined });
    return mesh;
  }
}

/** The sector of a blow, with a radius of 1. Its middle points along the x axis. */
const SECTOR = new RingGeometry(0.5, 1, 24, 1, -SWING_ARC / 2, SWING_ARC).rotateX(-Math.PI / 2);
