// Draws the valley from its record, and the short effects that the rules ask for.
import { Group, type Object3D, Vector3 } from "three";
import type { ModeHost } from "../../../contracts/mode";
import type { Entity } from "../../../world/entities/entity";
import type { LevelPlaces } from "../rules/places";
import type { Valley } from "../rules/valley-record";
import { type GatherSpot, type Prop, RPG_GROUND_Y } from "../rules/world";
import { AreasView } from "./areas-view";
import { type Dark, pitCover, wallShade } from "./dungeon-dark";
import { Effects } from "./effects";
import { Fixtures, type LevelObjects } from "./fixtures";
import { type Flat, flat, glowing, squareShape, warmTexture } from "./flat-shapes";
import { LookAhead } from "./look-ahead";
import { LootView } from "./loot-view";
import { Moonlight } from "./moonlight";
import { SeeThroughTrees } from "./see-through-trees";
import { SeeThroughWalls } from "./see-through-walls";
import { figuresPlace, SelectScene } from "./select-scene";
import { ShotsView } from "./shots-view";
import { Sparks } from "./sparks";
import { TorchLight } from "./torch-light";
import { UnitsView } from "./units-view";

/** The strength of the hero's light. Outside the dark dungeons a strong light would bleach the grass. */
const LIGHT = { dungeon: 0.55, outside: 0.2, size: 13 };
/** How far before the campfire the camera looks. Where heroes are chosen, the screen covers the lower half of the
 * picture. */
const FIRE_VIEW = { title: 2.6, choice: 4.3 };

/** Finds the objects of the entities that play a part in the valley. Those that only name a place leave the scene. */
export function takeObjects({ named, used }: LevelPlaces, entities: readonly Entity[]): LevelObjects {
  const objects = new Map<Prop | GatherSpot, Object3D>();
  for (const { def, obj } of entities) {
    const thing = used.get(def);
    if (thing) objects.set(thing, obj);
    else if (named.has(def)) obj.removeFromParent();
  }
  return objects;
}

function treesOf(entities: readonly Entity[]): Object3D[] {
  return entities.filter(({ def }) => def.type === "deco" && def.kind === "tree").map(({ obj }) => obj);
}

type Host = Pick<ModeHost, "camera" | "cam" | "device" | "fx" | "world">;

export class ValleyView {
  readonly root = new Group();
  readonly sparks: Sparks;
  readonly effects: Effects;
  readonly select: SelectScene;
  readonly focus = new Vector3();
  private readonly ahead: LookAhead;
  private readonly areas: AreasView;
  private readonly units: UnitsView;
  private readonly shots: ShotsView;
  private readonly loot: LootView;
  private readonly fixtures: Fixtures;
  private readonly seeThroughTrees: SeeThroughTrees;
  private readonly seeThroughWalls: SeeThroughWalls;
  private readonly torches: TorchLight;
  private readonly moonlight: Moonlight;
  private readonly light: Flat;
  private readonly dark: readonly Dark[];

  constructor(
    private readonly valley: Valley,
    objects: LevelObjects,
    entities: readonly Entity[],
    private readonly host: Host,
    /** The camera's direction, in radians. */
    private readonly yaw: number,
  ) {
    const { root } = this;
    this.ahead = new LookAhead(valley, yaw);
    this.sparks = new Sparks(host);
    this.effects = new Effects(this.sparks);
    this.areas = new AreasView(root, valley, this.sparks);
    this.shots = new ShotsView(root, valley, this.sparks);
    this.loot = new LootView(root, valley);
    this.units = new UnitsView(root, valley);
    this.fixtures = new Fixtures(valley, objects, this.sparks);
    this.seeThroughTrees = new SeeThroughTrees(valley, treesOf(entities));
    this.seeThroughWalls = new SeeThroughWalls(valley, host.world);
    this.torches = new TorchLight(valley, entities, yaw);
    this.moonlight = new Moonlight(entities);
    this.select = new SelectScene(valley.data, valley.places, yaw);
    this.light = flat(squareShape(), glowing(valley.dungeon ? LIGHT.dungeon : LIGHT.outside));
    this.light.material.map = warmTexture();
    this.light.rotation.x = -Math.PI / 2;
    this.light.scale.setScalar(LIGHT.size);
    this.dark = valley.dungeon ? [wallShade(host.world, yaw), pitCover(valley.grid)] : [];
    root.add(this.effects.root, this.fixtures.root, this.select.root);
    root.add(this.torches.mesh, this.moonlight.root, this.light, ...this.dark);
    this.aim();
  }

  /** Puts the camera on the hero at once, since he stands somewhere else. */
  jump(): void {
    this.aim();
    this.host.cam.target.copy(this.focus);
  }

  /** `dt` is 0 while the game stands still. */
  update(dt: number): void {
    const { cam, camera } = this.host;
    const seenBy = camera();
    const width = (cam.viewH * window.innerWidth) / window.innerHeight;
    this.ahead.update(dt, this.host.device() === "touch", cam.viewH / Math.sin(cam.pitch), width);
    this.aim();
    this.select.update(dt, seenBy, cam.yaw);
    this.units.update(dt, seenBy, cam.yaw, this.focus);
    this.fixtures.update(dt);
    this.torches.update();
    this.seeThroughTrees.update(dt, cam.yaw, cam.pitch, this.focus);
    this.seeThroughWalls.update(dt, cam.yaw, cam.pitch);
    this.areas.update(dt, seenBy);
    this.loot.update(dt, seenBy, this.focus);
    this.shots.update(seenBy, window.innerWidth / window.innerHeight, dt > 0);
    this.effects.update(dt, seenBy);
  }

  dispose(): void {
    this.select.show(false);
    for (const part of [
      this.units,
      this.shots,
      this.areas,
      this.loot,
      this.fixtures,
      this.seeThroughTrees,
      this.seeThroughWalls,
      this.torches,
      this.moonlight,
      this.effects,
    ]) {
      part.dispose();
    }
    for (const { geometry, material } of this.dark) {
      geometry.dispose();
      material.dispose();
    }
    this.light.material.dispose();
    this.root.removeFromParent();
  }

  private aim(): void {
    const { heroUnit, phase, places } = this.valley;
    this.light.visible = heroUnit !== null;
    if (heroUnit) this.light.position.set(heroUnit.x, RPG_GROUND_Y + 0.03, heroUnit.z);
    if (heroUnit && phase !== "idle" && phase !== "select") {
      this.focus.set(heroUnit.x + this.ahead.x, 1.1, heroUnit.z + this.ahead.z);
      return;
    }
    const [x, z] = figuresPlace(places);
    const before = phase === "select" ? FIRE_VIEW.choice : FIRE_VIEW.title;
    this.focus.set(x + before * Math.sin(this.yaw), 0.9, z + before * Math.cos(this.yaw));
  }
}
