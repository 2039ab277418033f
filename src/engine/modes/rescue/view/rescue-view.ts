// The picture of a rescue level: its beings, what is behind them, and the camera.
import { Group, Vector3 } from "three";
import type { ModeHost } from "../../../contracts/mode";
import type { ComponentOf } from "../../../level/components";
import type { RescueState } from "../rules/state";
import { makeBabyView } from "./baby-view";
import { Backdrop, decorArt, Wallpaper, WorldCopies } from "./backdrop";
import { makeFoeView } from "./foe-view";
import { makeHeroView } from "./hero-view";
import { type CameraAngle, SideCamera } from "./side-camera";
import type { Actor, Stage } from "./stage";
import { BubbleViews, BurrowView, ItemView } from "./thing-views";

export const CAMERA_ANGLES: Readonly<Record<Stage["visual"], CameraAngle>> = {
  pixel: { fov: 10, elevation: 0 },
  voxel: { fov: 24, elevation: 10 },
  ilhas: { fov: 24, elevation: 10 },
  blocos: { fov: 32, elevation: 14 },
};

export class RescueView {
  readonly root = new Group();
  readonly focus = new Vector3();
  readonly camera: SideCamera;
  private readonly backdrop: Backdrop;
  private readonly world: WorldCopies;
  private readonly wallpaper: Wallpaper | null = null;
  private readonly actors: readonly Actor[];
  private now = 0;

  constructor(
    private readonly state: RescueState,
    { hero, visual, viewH, wallpaper }: ComponentOf<"rescue">,
    private readonly host: Pick<ModeHost, "world" | "worldRoot" | "entities" | "cam">,
  ) {
    const { grid, start } = state;
    const flat = visual === "pixel";
    // The pits of the block world are a block deeper than its start.
    const ground = flat ? grid.lo + 1 : start.y - 1;
    const floor = flat ? grid.lo : start.y - 1.5;
    this.camera = new SideCamera(state, viewH, floor, ground, CAMERA_ANGLES[visual]);
    this.world = new WorldCopies(host.worldRoot, grid, !flat);
    this.backdrop = new Backdrop(grid, flat);
    this.root.add(this.camera.cam3d, this.backdrop.root);
    if (flat) {
      this.backdrop.addTiles(host.world.blocks);
      this.wallpaper = new Wallpaper(wallpaper, viewH);
      this.root.add(this.wallpaper.mesh);
    }
    this.hangPictures();
    this.actors = makeActors({ root: this.root, state, camera: this.camera, visual }, hero);
    this.update(0, false);
  }

  private hangPictures(): void {
    for (const { def, obj } of this.host.entities) {
      const art = decorArt(def);
      if (art === null) continue;
      this.backdrop.hang(art, def.pos[0], def.pos[1] - 0.5);
      obj.removeFromParent();
    }
  }

  /** Draws a frame. Until play has started, the camera passes along the level. */
  update(dt: number, started: boolean): void {
    const { camera, host, state } = this;
    const { grid, hero } = state;
    this.now += dt;
    if (started) camera.follow(dt);
    else camera.pan(dt);
    camera.update(dt);
    for (const actor of this.actors) actor.update(dt, this.now);
    const middle = grid.nearest(grid.x0 + grid.width / 2, camera.x) - (grid.x0 + grid.width / 2);
    this.backdrop.root.position.x = middle;
    this.world.place(middle);
    this.wallpaper?.place(camera);
    this.focus.set(hero.x, hero.y, 0);
    host.cam.target.set(camera.x, camera.y, 0);
    host.cam.viewH = camera.viewH;
  }

  dispose(): void {
    this.world.dispose();
    this.backdrop.dispose();
    this.wallpaper?.dispose();
    for (const actor of this.actors) actor.dispose();
  }
}

function makeActors(stage: Stage, hero: string): Actor[] {
  const { babies, door, foes, items } = stage.state;
  return [
    makeHeroView(stage, hero),
    ...babies.map((baby) => makeBabyView(stage, baby)),
    ...foes.map((foe) => makeFoeView(stage, foe)),
    ...items.map((item) => new ItemView(stage, item)),
    new BubbleViews(stage),
    ...(door ? [new BurrowView(stage, door)] : []),
  ];
}
