// Draws the player's ship: how it moves on the water, its crew and wake, the shield's bubble and the magnet's ring.
import {
  Group,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  RingGeometry,
  SphereGeometry,
  Vector3,
} from "three";
import { type PirateRun, SHIP_Z } from "../rules/state";
import { Crew, scaledSpots, slideAt } from "./crew";
import { type Foam, Wake } from "./foam";
import { deckSpots } from "./model-shapes";
import { at, pose, type Stamps } from "./stamps";

const MODEL = "ship_light";
const SIZE = 7;
const WALKERS = 7;
const FIGURE = 0.95;

const hull = new Matrix4();
const deck = new Matrix4();

export class PlayerShip {
  readonly root = new Group();
  readonly crew: Crew;
  readonly place = new Vector3(0, 0, SHIP_Z);
  private readonly shield = bubble();
  private readonly magnetRing = ring();
  private readonly wake = new Wake(9, 1, 0.36 * SIZE);
  private prevX = 0;

  constructor(
    private readonly run: PirateRun,
    private readonly stamps: Stamps,
    private readonly foam: Foam,
    crewScale: number,
  ) {
    const spots = crewScale > 0 ? scaledSpots(deckSpots(MODEL), SIZE) : [];
    this.crew = new Crew(spots, WALKERS, FIGURE * crewScale, Math.random);
    this.root.add(this.shield, this.magnetRing);
  }

  /** Call it in every frame. `now` is in seconds. */
  update(dt: number, now: number): void {
    const { run, place, shield, magnetRing } = this;
    const { x, powers, phase } = run;
    // A ship that has sunk doesn't float again behind the card with the results.
    const sinking = run.sinkT > 0;
    const yaw = run.survivor ? run.heading : 0;
    const roll = 0.25 * run.bank + 0.03 * Math.sin(1.3 * now) + (sinking ? 0.5 * run.sinkT : 0);
    const pitch = 0.02 * Math.sin(1.7 * now);
    place.set(x, sinking ? -1.8 * run.sinkT : 0, SHIP_Z);
    pose(deck, at(x, place.y, SHIP_Z, 1, yaw, roll, pitch));
    pose(hull, at(x, place.y, SHIP_Z, SIZE, yaw, roll, pitch));

    this.crew.animate(dt, slideAt((x - this.prevX) / Math.max(dt, 0.001)));
    this.prevX = x;
    const blinking = phase === "play" && run.invuln > 0 && Math.floor(12 * now) % 2 === 1;
    if (!blinking) {
      this.stamps.model(MODEL).put(hull);
      this.crew.draw(this.stamps, deck);
    }
    if (!sinking) {
      const { seaX, seaZ } = run;
      this.wake.trail(this.foam, at(x - seaX, 0, SHIP_Z - seaZ, 1, yaw + Math.PI), dt);
    }

    this.root.position.copy(place);
    shield.visible = powers.shield > 0;
    magnetRing.visible = powers.magnet > 0;
    magnetRing.rotation.y += 2 * dt;
  }

  dispose(): void {
    for (const { geometry, material } of [this.shield, this.magnetRing]) {
      geometry.dispose();
      material.dispose();
    }
  }
}

/** The shield's bubble, clear in the middle, where the ship is, and bright at its rim. */
function bubble(): Mesh<SphereGeometry, MeshLambertMaterial> {
  const material = new MeshLambertMaterial({
    color: "#7af0ff",
    transparent: true,
    depthWrite: false,
  });
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace(
      "#include <opaque_fragment>",
      `float rim = 1.0 - abs(dot(normalize(vNormal), normalize(vViewPosition)));
      diffuseColor.a = 0.16 + 0.75 * rim * rim;
      outgoingLight = mix(diffuseColor.rgb, vec3(1.0), 0.2 + rim * rim);
      #include <opaque_fragment>`,
    );
  };
  const mesh = new Mesh(new SphereGeometry(4.6, 24, 16), material);
  mesh.position.y = 2;
  return mesh;
}

/** The magnet's ring. Its eight gaps let players see that it turns. */
function ring(): Mesh<RingGeometry, MeshBasicMaterial> {
  const material = new MeshBasicMaterial({
    color: "#ff6ad5",
    transparent: true,
    opacity: 0.45,
    depthWrite: false,
  });
  const mesh = new Mesh(new RingGeometry(5.2, 5.6, 40).rotateX(-Math.PI / 2), material);
  const { index } = mesh.geometry;
  const dashes = Array.from(index!.array).filter((_, corner) => Math.floor(corner / 6) % 5 !== 4);
  mesh.geometry.setIndex(dashes);
  mesh.position.y = 0.35;
  return mesh;
}
