// What flashes up and fades: rings, discs, the sweep of a blow, lightning, falling rocks. Their meshes are used again.
import { type BufferGeometry, Group, type MeshBasicMaterial, RingGeometry } from "three";
import { RPG_GROUND_Y, type Unit } from "../rules/world";
import { Bolts } from "./bolts";
import { discShape, type Flat, flat, glowing, glowTexture, ringShape, squareShape } from "./flat-shapes";
import type { Sparks } from "./sparks";

/** Just over the ground's own rings. */
const RING_Y = 0.54;
const RING_OPACITY = 0.9;
const SWING_ARC = 1.8;
const SWING_SECONDS = 0.18;
const METEOR_SIZE = 1.6;
const METEOR_FROM = { aside: 4, up: 12 };

type Fade = (effect: Effect, share: number) => void;

interface Effect {
  readonly mesh: Flat;
  t: number;
  life: number;
  opacity: number;
  fade: Fade;
  x: number;
  z: number;
  size: number;
}

const fadeOut: Fade = ({ mesh, opacity }, share) => {
  mesh.material.opacity = opacity * (1 - share);
};

const grow: Fade = (effect, share) => {
  fadeOut(effect, share);
  effect.mesh.scale.setScalar(0.2 + 0.8 * Math.min(1, 2 * share));
};

const stay: Fade = () => {};

export class Effects {
  readonly root = new Group();
  private readonly active: Effect[] = [];
  private readonly idle: Effect[] = [];
  private readonly bolts = new Bolts(this.root);

  constructor(private readonly sparks: Sparks) {}

  ring(x: number, z: number, radius: number, colour: string, seconds: number, grows = false): void {
    const effect = this.start(ringShape(radius - 0.15, radius), colour, seconds, grows ? grow : fadeOut);
    effect.opacity = RING_OPACITY;
    effect.mesh.position.set(x, RING_Y, z);
  }

  disc(x: number, z: number, radius: number, colour: string, seconds: number): void {
    const effect = this.start(discShape(), colour, seconds, fadeOut);
    effect.opacity = 0.35;
    effect.mesh.position.set(x, RING_Y - 0.01, z);
    effect.mesh.scale.setScalar(radius);
  }

  swing(unit: Unit, dirX: number, dirZ: number, range: number): void {
    const effect = this.start(SECTOR, "#ffffff", SWING_SECONDS, fadeOut);
    effect.opacity = 0.55;
    effect.mesh.position.set(unit.x, 1, unit.z);
    effect.mesh.rotation.y = Math.atan2(-dirZ, dirX);
    effect.mesh.scale.setScalar(range);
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
    const mark = this.start(ringShape(radius - 0.12, radius), "#ff5a1a", seconds, stay);
    mark.mesh.material.opacity = RING_OPACITY;
    mark.mesh.position.set(x, RING_Y, z);
    const rock = this.start(squareShape(), "#ffffff", seconds, this.fall);
    rock.mesh.material.map = glowTexture("#ff7a2a");
    rock.mesh.material.needsUpdate = true;
    rock.mesh.material.opacity = 1;
    rock.mesh.scale.setScalar(METEOR_SIZE);
    rock.x = x;
    rock.z = z;
  }

  private readonly fall: Fade = ({ mesh, x, z }, share) => {
    const left = 1 - share;
    mesh.position.set(
      x - METEOR_FROM.aside * left,
      RPG_GROUND_Y + METEOR_FROM.up * left,
      z - METEOR_FROM.aside * left,
    );
    const { position } = mesh;
    this.sparks.one(position.x, position.y, position.z, "#ffb040", 0.5, 0.5, 4, 1, 1, 0.6);
  };

  update(dt: number, facing: { quaternion: Flat["quaternion"] }): void {
    if (dt === 0) return;
    this.bolts.update(dt);
    for (let i = this.active.length - 1; i >= 0; i--) {
      const effect = this.active[i]!;
      effect.t += dt;
      if (effect.t < effect.life) {
        effect.fade(effect, effect.t / effect.life);
        if (effect.mesh.geometry === squareShape()) effect.mesh.quaternion.copy(facing.quaternion);
        continue;
      }
      effect.mesh.removeFromParent();
      this.active.splice(i, 1);
      this.idle.push(effect);
    }
  }

  clear(): void {
    for (const effect of this.active) {
      effect.mesh.removeFromParent();
      this.idle.push(effect);
    }
    this.active.length = 0;
    this.bolts.clear();
  }

  dispose(): void {
    this.clear();
    for (const { mesh } of this.idle) mesh.material.dispose();
    this.idle.length = 0;
    this.bolts.dispose();
  }

  private start(geometry: BufferGeometry, colour: string, life: number, fade: Fade): Effect {
    const effect = this.idle.pop() ?? this.make();
    const { mesh } = effect;
    const { material }: { material: MeshBasicMaterial } = mesh;
    mesh.geometry = geometry;
    mesh.rotation.set(0, 0, 0);
    mesh.scale.setScalar(1);
    if (material.map) {
      material.map = null;
      material.needsUpdate = true;
    }
    material.color.set(colour);
    effect.t = 0;
    effect.life = life;
    effect.fade = fade;
    effect.opacity = 1;
    fade(effect, 0);
    this.root.add(mesh);
    this.active.push(effect);
    return effect;
  }

  private make(): Effect {
    const mesh = flat(discShape(), glowing(), 3);
    return { mesh, t: 0, life: 1, opacity: 1, fade: fadeOut, x: 0, z: 0, size: 1 };
  }
}

/** Of outer radius 1, round the direction of x. */
const SECTOR = new RingGeometry(0.5, 1, 24, 1, -SWING_ARC / 2, SWING_ARC).rotateX(-Math.PI / 2);
