// The campaign as a row of islands, and the hero who walks over the bridges between them.
import { type Camera, Group, InstancedMesh, type Object3D, Raycaster, type Vector2, Vector3 } from "three";
import { clamp } from "../../core/maths";
import type { LevelDef } from "../../level/level-def";
import type { Entity } from "../../world/entities/entity";
import { createEntities } from "../../world/entities/factory";
import { MapNode } from "../../world/entities/props";
import { PlayerSprite, type SpritePose } from "../../world/player-sprite";
import { type Block, World } from "../../world/world";
import { WorldRenderer } from "../../world/world-renderer";
import { dropUnusedIslands, mapDistance } from "./map-level";
import { bridgePoints, buildBridge, buildCrystals, buildStars, islandBlocks } from "./map-scenery";

const HERO_HALF_HEIGHT = 0.45;
const WALK_SPEED = 7;
/** The middle of the hero's body is so far above the bridge's planks. */
const OVER_BRIDGE = 0.51;
const CRYSTAL_HEIGHT = 2.4;
const STAR_HEIGHT = 4;
/** The pointer selects a level within this distance. The number is squared. */
const PICK_REACH = 49;
const BLOCK_REACH = 64;

/** What the map needs to know of a level. */
export interface MapLevel {
  readonly def: LevelDef;
  readonly index: number;
  readonly locked: boolean;
  /** How many of the level's stars the player has. */
  readonly stars: number;
  readonly starsTotal: number;
}

interface Walk {
  readonly points: readonly Vector3[];
  segment: number;
  /** How much of the current segment is done, in blocks. */
  along: number;
}

export class CampaignMap<Level extends MapLevel = MapLevel> {
  readonly root = new Group();
  readonly centers: readonly Vector3[];
  readonly lumo = new PlayerSprite(HERO_HALF_HEIGHT);
  /** The level that the player has chosen, and the one on whose island the hero stands. */
  selected: number;
  at: number;
  /** The level under the pointer, or -1. */
  hover = -1;

  private walk: Walk | null = null;
  private t = 0;
  private readonly worldR: WorldRenderer;
  private readonly entities: Entity[];
  private readonly crystals: Group[] = [];
  private readonly stars: Group[] = [];
  private readonly built: InstancedMesh[] = [];
  /** The objects that the pointer can hit. */
  private readonly pickables: Object3D[];
  private readonly ray = new Raycaster();
  private readonly eye = new Vector3();
  private readonly way = new Vector3();
  private readonly pose: SpritePose = { pose: "idle", facing: 1, speed: 5, vy: 0, invuln: 0, camYaw: 0 };

  constructor(
    readonly levels: readonly Level[],
    selected: number,
    mapDef: LevelDef,
  ) {
    this.selected = this.at = clamp(selected, 0, levels.length - 1);
    const nodes = mapDef.entities.filter(({ type }) => type === "node");
    const unused = nodes.filter(({ level }) => Number(level) > levels.length);
    const def = unused.length > 0 ? dropUnusedIslands(mapDef, nodes, unused) : mapDef;
    const placed = levels.map((_, i) => nodes.find(({ level }) => level === i + 1));
    this.centers = layOut(placed.map((node) => node?.pos));

    const islands = this.centers.filter((_, i) => !placed[i]).flatMap(islandBlocks);
    const world = new World({ ...def, blocks: [...def.blocks, ...islands] });
    this.worldR = new WorldRenderer(world, (block) => this.isLocked(block));
    this.pickables = [this.worldR.root];
    this.entities = createEntities(def.entities.filter(({ type }) => type !== "node"));
    this.root.add(this.worldR.root, ...this.entities.map(({ obj }) => obj), this.lumo.root);
    levels.forEach((level, i) => {
      this.addStop(level, this.centers[i]);
      if (i === 0) return;
      const bridge = buildBridge(this.centers[i - 1], this.centers[i], !level.locked);
      this.built.push(bridge);
      this.root.add(bridge);
    });
    this.lumo.root.position.copy(this.top(this.selected));
  }

  get walking(): boolean {
    return this.walk !== null;
  }

  /** Gives the place of a hero who stands on this island. */
  top(index: number): Vector3 {
    const top = this.centers[index].clone();
    top.y += HERO_HALF_HEIGHT;
    return top;
  }

  /** Sends the hero to a level. Gives false if the level is locked or doesn't exist. */
  go(index: number): boolean {
    if (this.levels[index]?.locked !== false) return false;
    if (this.walk) return true;
    this.selected = index;
    if (index !== this.at) this.walk = { points: this.pathTo(index), segment: 0, along: 0 };
    return true;
  }

  /** Gives the level under a point of the screen, or -1. The point's coordinates run from -1 to 1. */
  pick(pointer: Vector2, camera: Camera): number {
    if (Math.abs(pointer.x) > 1 || Math.abs(pointer.y) > 1) return -1;
    this.ray.setFromCamera(pointer, camera);
    const [hit] = this.ray.intersectObjects(this.pickables);
    if (!hit) return -1;
    let nearest = -1;
    let least = PICK_REACH;
    this.centers.forEach((centre, i) => {
      const distance = centre.distanceToSquared(hit.point);
      if (distance >= least) return;
      nearest = i;
      least = distance;
    });
    return nearest;
  }

  update(dt: number, yaw: number): void {
    this.t += dt;
    this.pose.pose = "idle";
    this.pose.camYaw = yaw;
    if (this.walk) this.follow(this.walk, WALK_SPEED * dt, yaw);
    this.worldR.update(dt);
    for (const entity of this.entities) entity.update(dt, yaw);
    this.lumo.update(dt, this.pose);
    for (let i = 0; i < this.levels.length; i++) this.float(i, yaw);
  }

  /** Gives the point at which the camera looks. The next call changes the returned point. */
  focus(): Vector3 {
    this.eye.copy(this.lumo.root.position);
    this.eye.y += 0.5;
    return this.eye;
  }

  dispose(): void {
    this.root.removeFromParent();
    this.worldR.dispose();
    this.lumo.dispose();
    for (const entity of this.entities) entity.dispose();
    for (const mesh of this.built) mesh.dispose();
  }

  /** Tells whether the block belongs to the island of a locked level. */
  private isLocked({ x, y, z }: Block): boolean {
    let locked = false;
    let least = BLOCK_REACH;
    this.centers.forEach((centre, i) => {
      const distance = mapDistance(centre.x - x, centre.y - y, centre.z - z);
      if (distance >= least) return;
      locked = this.levels[i].locked;
      least = distance;
    });
    return locked;
  }

  private addStop({ def, index, locked, stars, starsTotal }: Level, centre: Vector3): void {
    const node = new MapNode({
      type: "node",
      pos: [centre.x, centre.y + 0.5, centre.z],
      level: index + 1,
    });
    this.entities.push(node);
    const crystals = buildCrystals(def, locked);
    const row = buildStars(locked ? 0 : stars, starsTotal);
    for (const group of [crystals, row]) {
      group.position.copy(centre);
      for (const figure of group.children) if (figure instanceof InstancedMesh) this.built.push(figure);
    }
    this.crystals.push(crystals);
    this.stars.push(row);
    this.pickables.push(crystals);
    this.root.add(node.obj, crystals, row);
  }

  /** Gives the points of the way over all islands in between. */
  private pathTo(goal: number): Vector3[] {
    const points = [this.lumo.root.position.clone()];
    const step = goal > this.at ? 1 : -1;
    for (let i = this.at; i !== goal; i += step) {
      const lower = Math.min(i, i + step);
      const bridge = bridgePoints(this.centers[lower], this.centers[lower + 1]);
      if (step < 0) bridge.reverse();
      for (const point of bridge) point.y += OVER_BRIDGE;
      points.push(...bridge, this.top(i + step));
    }
    return points;
  }

  private follow(walk: Walk, budget: number, yaw: number): void {
    const { points } = walk;
    const { position } = this.lumo.root;
    walk.along += budget;
    for (;;) {
      const from = points[walk.segment];
      const to = points[walk.segment + 1];
      if (!to) {
        position.copy(from);
        this.at = this.selected;
        this.walk = null;
        return;
      }
      const length = from.distanceTo(to);
      if (walk.along < length) {
        position.lerpVectors(from, to, walk.along / length);
        this.way.subVectors(to, from);
        break;
      }
      walk.along -= length;
      walk.segment++;
    }
    this.pose.pose = "run";
    const across = this.way.x * Math.cos(yaw) - this.way.z * Math.sin(yaw);
    if (across !== 0) this.pose.facing = Math.sign(across);
  }

  /** Moves the crystals and stars that float above a level's island. */
  private float(i: number, yaw: number): void {
    const { t } = this;
    const { locked } = this.levels[i];
    const { y } = this.centers[i];
    const stars = this.stars[i];
    const crystals = this.crystals[i];
    const chosen = i === this.selected;
    stars.rotation.y = yaw;
    stars.position.y = y + STAR_HEIGHT + (chosen ? Math.round(2 * Math.sin(3 * t)) / 24 : 0);
    crystals.rotation.y = yaw + Math.sin(1.5 * t + i) * (locked ? 0.1 : 0.5);
    const lifted = chosen || i === this.hover ? 0.25 : 0;
    crystals.position.y = y + CRYSTAL_HEIGHT + Math.round(3 * Math.sin(2 * t + i)) / 24 + lifted;
  }
}

/** Gives the middle of each island. An island without a place in the map's level lies next to the one before, in a
 * zigzag. */
function layOut(placed: readonly (readonly [number, number, number] | undefined)[]): Vector3[] {
  let last = new Vector3(-9, 0.5, 0);
  return placed.map((pos, i) => {
    last = pos
      ? new Vector3(pos[0], pos[1] - 0.5, pos[2])
      : new Vector3(last.x + 9, 0.5, i % 2 === 0 ? 3 : -4);
    return last;
  });
}
