// A glowing orb to collect. Some kinds are gold, magnets or shields.
import { Group, MeshStandardMaterial, Vector3, type Vector3Like } from "three";
import { cloneModel, hasModel } from "../../assets/models";
import type { EntityDef } from "../../level/level-def";
import { meshesOf } from "../model-meshes";
import { Entity } from "./entity";
import { GlowBall } from "./glow-ball";

/** The colours of the orbs by kind. The plain orb has an empty kind. */
const LIGHT_COLORS: Readonly<Record<string, string>> = {
  "": "#7fd4ff",
  gold: "#ffd21f",
  magnet: "#ff5ad1",
  shield: "#7fff9a",
};

export class LightOrb extends Entity {
  readonly kind: string;
  /** The place where the orb is now. A magnet pulls it away from its place in the level. */
  readonly at: Vector3;
  /** Seconds until a collected orb comes back. */
  respawnT = 0;
  private readonly orb: Group;

  constructor(def: EntityDef) {
    super(def);
    this.kind = def.kind ?? "";
    this.at = new Vector3(...def.pos);
    this.orb = hasModel("light") ? this.modelOrb() : this.plainOrb();
    this.orb.position.y = 0.5;
    this.obj.add(this.orb);
  }

  get color(): string {
    return LIGHT_COLORS[this.kind] ?? LIGHT_COLORS[""];
  }

  reset(): void {
    this.at.set(...this.def.pos);
    this.place();
  }

  pull(target: Vector3Like, dt: number, speed: number): void {
    const dx = target.x - this.at.x;
    const dy = target.y - this.at.y;
    const dz = target.z - this.at.z;
    const distance = Math.hypot(dx, dy, dz);
    if (distance <= 0.001) return;
    const share = Math.min(distance, speed * dt) / distance;
    this.at.set(this.at.x + dx * share, this.at.y + dy * share, this.at.z + dz * share);
    this.place();
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.orb.position.y = 0.5 + 0.08 * Math.sin(2 * this.t);
    this.orb.scale.setScalar(1 + 0.08 * Math.sin(5 * this.t));
  }

  private place(): void {
    this.obj.position.set(this.at.x, this.at.y - 0.5, this.at.z);
  }

  private modelOrb(): Group {
    const special = this.kind !== "";
    const material = this.own(
      new MeshStandardMaterial({
        color: special ? this.color : "#529ac8",
        emissive: special ? this.color : "#ffffff",
        emissiveIntensity: special ? 6 : 11,
        roughness: 0.5,
        fog: false,
      }),
    );
    const { root } = cloneModel("light");
    for (const mesh of meshesOf(root)) {
      mesh.material = material;
      mesh.position.set(0, 0, 0);
    }
    root.scale.setScalar(special ? 1.35 : 1);
    return new Group().add(root);
  }

  private plainOrb(): Group {
    const special = this.kind !== "";
    const [core, halo] = special ? [0.2, 0.34] : [0.15, 0.27];
    return this.own(new GlowBall(core, "#ffffff", halo, this.color, 0.45)).root;
  }
}
