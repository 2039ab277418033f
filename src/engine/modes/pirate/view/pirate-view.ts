// The picture of a run: reads its state every frame and shows its events.
import { Color, DirectionalLight, Group, HemisphereLight, PerspectiveCamera, Vector3 } from "three";
import type { PirateEvent } from "../rules/events";
import { type PirateRun, SHIP_Z } from "../rules/state";

export class PirateView {
  readonly root = new Group();
  readonly focus = new Vector3(0, 0, SHIP_Z);
  readonly cam3d = new PerspectiveCamera(42, 9 / 16, 0.5, 400);
  readonly sky = new Color("#7fd3e8");

  constructor(private readonly run: PirateRun) {
    this.root.add(new HemisphereLight("#fff6e0", "#2a6a80", 1.4), new DirectionalLight("#fff3d6", 2.4));
    this.cam3d.position.set(0, 34, 26);
    this.cam3d.lookAt(0, 0, -6);
  }

  show(_event: PirateEvent): void {}

  update(_dt: number): void {
    this.focus.x = this.run.x;
  }
}
