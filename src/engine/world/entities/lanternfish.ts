// A deep-sea fish with a glowing lure on its antenna. The play moves it; this draws it.
import { type Group, Mesh, type Object3D, SphereGeometry, Vector3 } from "three";
import { toonMaterial } from "../../assets/art";
import { AnimatedModel, hasModel } from "../../assets/models";
import type { EntityDef } from "../../level/level-def";
import { Entity } from "./entity";
import { GlowBall } from "./glow-ball";

const MODEL = "lightFish";

export class Lanternfish extends Entity {
  readonly model = new AnimatedModel(MODEL);
  readonly home: Vector3;
  readonly at: Vector3;
  /** Radians about the vertical axis. */
  heading: number;
  /** Seconds that the player has been too near. */
  danger = 0;
  alert = false;
  /** It has bitten, and from then on stays as it is. */
  attacking = false;

  private readonly lure: Group = this.own(new GlowBall(0.16, "#d8f4ff", 0.3, "#7fd4ff", 0.4)).root;
  private readonly antenna: Object3D | null;

  constructor(def: EntityDef) {
    super(def);
    this.home = new Vector3(...def.pos);
    this.at = this.home.clone();
    this.heading = ((def.rot ?? 0) * Math.PI) / 180;
    this.antenna = findAntenna(this.model.root);
    this.lure.position.set(0, 1.4, 1.8);
    this.obj.add(this.model.root, this.lure);
    if (!hasModel(MODEL)) {
      this.model.root.visible = false;
      this.obj.add(this.plainBody());
    }
    this.model.play("Idle");
    this.place();
  }

  place(): void {
    this.obj.position.copy(this.at);
    this.obj.rotation.y = this.heading;
  }

  lureWorld(into = new Vector3()): Vector3 {
    return this.lure.getWorldPosition(into);
  }

  setAlert(on: boolean): void {
    this.alert = on;
    if (!this.attacking) this.model.play(on ? "attacking" : "Idle");
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.model.update(dt);
    if (!this.antenna) return;
    // The bait hangs at the end of the moving antenna.
    this.antenna.getWorldPosition(this.lure.position);
    this.obj.worldToLocal(this.lure.position);
  }

  private plainBody(): Mesh {
    const body = new Mesh(
      this.own(new SphereGeometry(0.9, 20, 14)),
      this.own(toonMaterial({ color: "#3a2a4a" })),
    );
    body.scale.set(1, 0.8, 1.3);
    body.position.y = 0.4;
    body.castShadow = true;
    return body;
  }
}

function findAntenna(root: Object3D): Object3D | null {
  let found: Object3D | null = null;
  root.traverse((node) => {
    const name = node.name.toLowerCase();
    if (name.includes("antena7") && (!found || name.includes("end"))) found = node;
  });
  return found;
}
