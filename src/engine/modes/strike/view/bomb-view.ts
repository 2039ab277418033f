// Draws the cheesebomb on the ground, and grenades in flight.
import { BoxGeometry, CylinderGeometry, Group, Mesh, MeshBasicMaterial, SphereGeometry } from "three";
import type { StrikeMatch } from "../rules/match";
import type { StrikeGrenade } from "../rules/match-record";
import { mergePainted, PAINTED_LOOK } from "./painted-parts";

const LIFT = 0.13;
/** How often the planted bomb's light changes in a second, and below, how often shortly before the explosion. Six changes
 * are three flashes, and more are dangerous for some people. */
const BLINKS = 3;
const LAST = { seconds: 10, blinks: 6 };
const SPIN = 8;

export class BombView {
  readonly root = new Group();
  private readonly wheel = new Mesh(
    mergePainted([
      [new CylinderGeometry(0.32, 0.32, 0.26, 14), "#ffcc33"],
      [new CylinderGeometry(0.33, 0.33, 0.06, 14).translate(0, 0.13, 0), "#d8961a"],
      [new BoxGeometry(0.26, 0.1, 0.16).translate(0, 0.19, 0), "#3a3f4c"],
    ]),
    PAINTED_LOOK,
  );
  private readonly light = new Mesh(
    new SphereGeometry(0.05, 8, 6),
    new MeshBasicMaterial({ color: "#ff3b3b" }),
  );
  private readonly ball = mergePainted([[new SphereGeometry(0.14, 12, 8), "#ffcc33"]]);
  private readonly grenades = new Map<StrikeGrenade, Mesh>();

  constructor() {
    this.light.position.set(0.06, 0.26, 0);
    this.wheel.add(this.light);
    this.wheel.castShadow = true;
    this.wheel.visible = false;
    this.root.add(this.wheel);
  }

  add(grenade: StrikeGrenade): void {
    const mesh = new Mesh(this.ball, PAINTED_LOOK);
    mesh.castShadow = true;
    mesh.position.set(...grenade.pos);
    this.grenades.set(grenade, mesh);
    this.root.add(mesh);
  }

  remove(grenade: StrikeGrenade): void {
    this.grenades.get(grenade)?.removeFromParent();
    this.grenades.delete(grenade);
  }

  update(dt: number, { bomb, bombMode, time }: StrikeMatch): void {
    for (const [grenade, mesh] of this.grenades) {
      mesh.position.set(...grenade.pos);
      mesh.rotation.x += SPIN * dt;
    }
    const { pos, state, timer } = bomb;
    this.wheel.visible = bombMode && (state === "dropped" || state === "planted" || state === "defused");
    this.wheel.position.set(pos[0], pos[1] + LIFT, pos[2]);
    const blinks = timer < LAST.seconds ? LAST.blinks : BLINKS;
    this.light.visible = state === "dropped" || (state === "planted" && Math.floor(time * blinks) % 2 === 0);
  }

  clear(): void {
    for (const grenade of this.grenades.keys()) this.remove(grenade);
    this.wheel.visible = false;
  }

  dispose(): void {
    this.clear();
    for (const mesh of [this.wheel, this.light]) mesh.geometry.dispose();
    this.light.material.dispose();
    this.ball.dispose();
  }
}
