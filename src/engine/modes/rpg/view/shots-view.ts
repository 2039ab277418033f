// Draws the shots in flight, with their trails.
import type { Camera, Group, Texture } from "three";
import { Vector3 } from "three";
import type { Valley } from "../rules/valley-record";
import type { RpgProjectile, ShotLook } from "../rules/world";
import { arrowTexture, boneTexture, type Flat, flat, glowTexture, plain, squareShape } from "./flat-shapes";
import type { Sparks } from "./sparks";

interface Look {
  readonly width: number;
  readonly height: number;
  /** Whether the picture is turned along the flight. */
  readonly long?: boolean;
  texture(colour: string): Texture;
  trail?(shot: RpgProjectile, sparks: Sparks): void;
}

const even = () => Math.random() < 0.5;

const LOOKS: Readonly<Record<ShotLook, Look>> = {
  arrow: { width: 0.9, height: 0.22, long: true, texture: () => arrowTexture("#a07040") },
  bone: { width: 1.3, height: 0.32, long: true, texture: boneTexture },
  fire: {
    width: 0.95,
    height: 0.95,
    texture: glowTexture,
    trail({ x, y, z }, sparks) {
      for (let i = 0; i < 2; i++)
        sparks.particle(x, y, z, even() ? "#ffb040" : "#ff4a1a", 1.2, 0.45, 4, 1, 1, 0.4);
    },
  },
  orb: {
    width: 0.75,
    height: 0.75,
    texture: glowTexture,
    trail: ({ x, y, z }, sparks) => sparks.particle(x, y, z, "#5a1a7a", 0, 0.5, 4, 2, 0.8, 0.2),
  },
  bolt: {
    width: 0.45,
    height: 0.45,
    texture: glowTexture,
    trail({ color, x, y, z }, sparks) {
      for (let i = 0; i < 2; i++) sparks.particle(x, y, z, even() ? "#ffffff" : color, 0, 0.25, 2, 2, 1, 0.5);
    },
  },
  spit: {
    width: 0.5,
    height: 0.5,
    texture: glowTexture,
    trail({ color, x, y, z }, sparks) {
      if (Math.random() < 0.7) sparks.particle(x, y, z, color, 0, 0.35, 3, 1, 1, 0.2);
    },
  },
};

export class ShotsView {
  private readonly meshes = new Map<RpgProjectile, Flat>();
  private readonly idle: Flat[] = [];
  private readonly shown = new Set<RpgProjectile>();
  private readonly here = new Vector3();
  private readonly ahead = new Vector3();

  constructor(
    private readonly root: Group,
    private readonly valley: Valley,
    private readonly sparks: Sparks,
  ) {}

  update(camera: Camera, aspect: number, moving: boolean): void {
    this.shown.clear();
    for (const shot of this.valley.projs) {
      this.shown.add(shot);
      const look = LOOKS[shot.vis];
      const mesh = this.meshes.get(shot) ?? this.make(shot, look);
      mesh.position.set(shot.x, shot.y, shot.z);
      mesh.quaternion.copy(camera.quaternion);
      if (look.long) mesh.rotateZ(this.angle(shot, camera, aspect));
      if (moving) look.trail?.(shot, this.sparks);
    }
    for (const [shot, mesh] of this.meshes) {
      if (this.shown.has(shot)) continue;
      this.idle.push(mesh.removeFromParent());
      this.meshes.delete(shot);
    }
  }

  dispose(): void {
    for (const mesh of [...this.meshes.values(), ...this.idle]) {
      mesh.removeFromParent();
      mesh.material.dispose();
    }
    this.meshes.clear();
  }

  private make(shot: RpgProjectile, look: Look): Flat {
    // A material that only adds light would be white on grass, whatever its colour.
    const mesh = this.idle.pop() ?? flat(squareShape(), plain(), 3);
    mesh.material.map = look.texture(shot.color);
    mesh.scale.set(look.width, look.height, 1);
    this.root.add(mesh);
    this.meshes.set(shot, mesh);
    return mesh;
  }

  /** Gives the angle of the flight on the screen. */
  private angle({ vx, vz, x, y, z }: RpgProjectile, camera: Camera, aspect: number): number {
    this.here.set(x, y, z).project(camera);
    this.ahead.set(x + vx, y, z + vz).project(camera);
    return Math.atan2(this.ahead.y - this.here.y, (this.ahead.x - this.here.x) * aspect);
  }
}
