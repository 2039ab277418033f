// The things in a level that move or change: waypoints, the two portals, the campfire, chests, doors and plants, and
// the ring under the selected monster.
import {
  BoxGeometry,
  type BufferGeometry,
  CircleGeometry,
  Group,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  TorusGeometry,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import type { Valley } from "../rules/valley-record";
import { type GatherSpot, type Point, type Prop, RPG_GROUND_Y, type Waypoint } from "../rules/world";
import { discShape, type Flat, flat, glowing, plain, ringShape } from "./flat-shapes";
import { type Sparks, scatter } from "./sparks";

const PORTAL_BLUE = "#7ab4ff";
const SELECTED = "#ff3a2a";

const POSTS: BufferGeometry = mergeGeometries(
  [45, 135, 225, 315].map((degrees) => {
    const turn = (degrees * Math.PI) / 180;
    return new BoxGeometry(0.22, 0.9, 0.22).translate(1.25 * Math.cos(turn), 0.45, 1.25 * Math.sin(turn));
  }),
);
const PORTAL_RING = new TorusGeometry(0.7, 0.1, 8, 24);
const PORTAL_DISC = new CircleGeometry(0.62, 24);

/** What the host has built for the level's props and gathering spots. */
export type LevelObjects = ReadonlyMap<Prop | GatherSpot, Object3D>;

interface Marker {
  readonly at: Waypoint;
  readonly root: Group;
  readonly ring: Flat;
}

export class Fixtures {
  readonly root = new Group();
  private readonly stone = new MeshLambertMaterial({ color: "#8a8698" });
  private readonly markers: readonly Marker[];
  private readonly portals: readonly [field: Group, town: Group];
  private readonly selection = flat(ringShape(0.4, 0.55), plain(0.85));

  constructor(
    private readonly valley: Valley,
    private readonly objects: LevelObjects,
    private readonly sparks: Sparks,
  ) {
    this.markers = valley.places.waypoints.map((at) => this.makeMarker(at));
    this.portals = [this.makePortal(), this.makePortal()];
    this.selection.material.color.set(SELECTED);
    this.selection.visible = false;
    this.root.add(this.selection);
  }

  update(dt: number): void {
    const { props, nodes } = this.valley.places;
    for (const prop of props) show(this.objects.get(prop), !prop.hidden);
    for (const node of nodes) show(this.objects.get(node), node.ready);
    for (const marker of this.markers) this.turnMarker(marker, dt);
    this.placePortals(dt);
    this.burnFire(dt);
    this.markSelected();
  }

  dispose(): void {
    this.stone.dispose();
    this.root.traverse((object) => {
      if (object instanceof Mesh && object.material !== this.stone) object.material.dispose();
    });
    this.root.removeFromParent();
  }

  private makeMarker(at: Waypoint): Marker {
    const root = new Group();
    root.position.set(at.x, RPG_GROUND_Y + 0.01, at.z);
    const disc = flat(discShape(), plain(0.75));
    disc.material.color.set("#1a2440");
    disc.scale.setScalar(1.3);
    const ring = flat(ringShape(1.05, 1.3), glowing(0.9), 2);
    ring.material.color.set("#5aa0ff");
    ring.position.y = 0.01;
    root.add(disc, ring, new Mesh(POSTS, this.stone));
    this.root.add(root);
    return { at, root, ring };
  }

  private turnMarker({ at, ring }: Marker, dt: number): void {
    const { hero, time } = this.valley;
    const found = hero?.wps.includes(at.name) ?? false;
    ring.rotation.y += 0.6 * dt;
    ring.material.opacity = found ? 0.6 + 0.3 * Math.sin(3 * time) : 0.25;
    if (found && Math.random() < 6 * dt) {
      this.sparks.particle(at.x + scatter(1), 0.6, at.z + scatter(1), PORTAL_BLUE, 1.2, 1, 2);
    }
  }

  private makePortal(): Group {
    const root = new Group();
    const ring = flat(PORTAL_RING, plain(), 2);
    ring.material.color.set("#5aa0ff");
    const disc = flat(PORTAL_DISC, plain(0.7), 2);
    disc.material.color.set("#2a5ae0");
    root.add(ring, disc);
    root.visible = false;
    this.root.add(root);
    return root;
  }

  private placePortals(dt: number): void {
    const { portals } = this.valley;
    this.placePortal(this.portals[0], portals?.field, dt);
    this.placePortal(this.portals[1], portals?.town, dt);
  }

  private placePortal(portal: Group, at: Point | undefined, dt: number): void {
    portal.visible = at !== undefined;
    if (!at) return;
    const [x, z] = at;
    portal.position.set(x, RPG_GROUND_Y + 1, z);
    portal.rotation.y += dt;
    if (Math.random() < 20 * dt) {
      this.sparks.particle(
        x + scatter(0.5),
        0.2 + 1.6 * Math.random(),
        z + scatter(0.5),
        PORTAL_BLUE,
        0.8,
        0.8,
        2,
      );
    }
  }

  private burnFire(dt: number): void {
    const { fire } = this.valley.places;
    if (!fire || Math.random() >= 12 * dt) return;
    const [x, z] = fire;
    const colour = Math.random() < 0.5 ? "#ffb040" : "#ff6a20";
    this.sparks.particle(x + scatter(0.2), 0.9, z + scatter(0.2), colour, 1.4, 1, 2, 2, 1, 0.3);
  }

  private markSelected(): void {
    const { selected, time } = this.valley;
    this.selection.visible = selected !== null && !selected.dead;
    if (!selected) return;
    this.selection.position.set(selected.x, RPG_GROUND_Y + 0.035, selected.z);
    this.selection.scale.setScalar((selected.height / 1.5) * (1 + 0.06 * Math.sin(6 * time)));
  }
}

function show(object: Object3D | undefined, visible: boolean): void {
  if (object && object.visible !== visible) object.visible = visible;
}
