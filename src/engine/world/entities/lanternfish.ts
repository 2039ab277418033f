// A deep-sea fish with a glowing lure on its antenna. Its movements stand in play/run/.
import {
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  SphereGeometry,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { toonMaterial } from "../../assets/art";
import { AnimatedModel, hasModel } from "../../assets/models";
import type { EntityDef } from "../../level/level-def";
import { freeBones } from "../model-meshes";
import { Entity } from "./entity";
import { GlowBall } from "./glow-ball";

const MODEL = "lightFish";

export class Lanternfish extends Entity {
  readonly model = new AnimatedModel(MODEL);
  readonly home: Vector3;
  readonly at: Vector3;
  /** The turn around the vertical axis, in radians. */
  heading: number;
  /** How many seconds the player has been too near. */
  danger = 0;
  alert = false;
  /** True once the fish has bitten. It then keeps the animation of its attack. */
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
    // The lure hangs at the end of the moving antenna.
    this.antenna.getWorldPosition(this.lure.position);
    this.obj.worldToLocal(this.lure.position);
  }

  override dispose(): void {
    freeBones(this.model.root);
    super.dispose();
  }

  /** Builds a plain fish for games without the model: a dark body with pale eyes and teeth, a tail, and a stalk for
   * the lure. */
  private plainBody(): Group {
    const skin = this.own(toonMaterial({ color: "#3a2a4a" }));
    const pale = this.own(new MeshBasicMaterial({ color: "#d8f4ff" }));
    const ball = this.own(new SphereGeometry(1, 20, 14));
    const cone = this.own(new ConeGeometry(0.6, 0.9, 4));
    const body = new Mesh(ball, skin);
    body.scale.set(0.9, 0.72, 1.17);
    body.castShadow = true;
    const tail = new Mesh(cone);
    tail.scale.x = 0.2;
    tail.rotation.x = Math.PI / 2;
    tail.position.z = -1.4;
    const stalk = new Mesh(this.own(new CylinderGeometry(0.04, 0.08, 1.32, 6)));
    stalk.position.set(0, 0.8, 1.18);
    stalk.rotation.x = 1.26;
    const eyes = [-1, 1].map((side) => {
      const eye = new Mesh(ball);
      eye.scale.setScalar(0.12);
      eye.position.set(0.55 * side, 0.25, 0.85);
      return eye;
    });
    const teeth = [-2, -1, 0, 1, 2].map((place) => {
      const tooth = new Mesh(cone);
      tooth.scale.set(0.12, 0.28, 0.12);
      tooth.position.set(0.2 * place, -0.12, 1.18 - 0.06 * place * place);
      return tooth;
    });
    const figure = new Group().add(
      body,
      new Mesh(this.own(joined([tail, stalk])), skin),
      new Mesh(this.own(joined([...eyes, ...teeth])), pale),
    );
    figure.position.y = 0.4;
    return figure;
  }
}

/** Gives the parts as one shape, which takes a single draw call. */
function joined(parts: readonly Mesh[]): BufferGeometry {
  return mergeGeometries(
    parts.map((part) => {
      part.updateMatrix();
      return part.geometry.clone().applyMatrix4(part.matrix);
    }),
  );
}

function findAntenna(root: Object3D): Object3D | null {
  let found: Object3D | null = null;
  root.traverse((node) => {
    const name = node.name.toLowerCase();
    if (name.includes("antena7") && (!found || name.includes("end"))) found = node;
  });
  return found;
}
