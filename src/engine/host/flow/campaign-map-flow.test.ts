import { Group, OrthographicCamera, Vector3 } from "three";
import { beforeEach, expect, test, vi } from "vitest";
import { CameraState } from "../../contracts/camera-state";
import type { CampaignMap } from "../../play/map/campaign-map";
import { GameClock } from "../game-clock";
import { CampaignMapFlow, type CampaignMapHost } from "./campaign-map-flow";
import type { LevelState } from "./level-list";

/** Three stops in a row, the last of them locked. A walk takes until the test says so. */
class Row implements Partial<CampaignMap<LevelState>> {
  readonly root = new Group();
  readonly centers = [0, 9, 18].map((x) => new Vector3(x, 0, 0));
  selected = 0;
  walking = false;
  hover = -1;

  constructor(readonly levels: readonly LevelState[]) {}

  go(index: number): boolean {
    if (this.levels[index]?.locked !== false) return false;
    this.selected = index;
    return true;
  }

  pick(): number {
    return -1;
  }

  update(): void {}

  focus(): Vector3 {
    return this.centers[this.selected];
  }

  dispose(): void {}
}

const stops = [false, false, true].map((locked, index) => ({
  def: { requiredCrystals: [] },
  index,
  name: `level ${index}`,
  locked,
}));

/** The light of the level behind the map. */
const NIGHT = { type: "environment", light: 0 };

let held: Set<string>;
let pressed: Set<string>;
let sounds: string[];
let cards: number[];
let map: Row;
let flow: CampaignMapFlow;
let cam: CameraState;
let shownLight: unknown;
let toTitle: () => void;

beforeEach(() => {
  toTitle = vi.fn();
  vi.stubGlobal("navigator", { getGamepads: () => [], language: "pt" });
  held = new Set();
  pressed = new Set();
  sounds = [];
  cards = [];
  shownLight = NIGHT;
  cam = new CameraState();
  map = new Row(stops as unknown as LevelState[]);
  const ui = {
    show: () => {},
    showHud: () => {},
    showMap: () => {},
    setMapInfo: (info: { n: number }) => cards.push(info.n),
  };
  const host = {
    clock: new GameClock(() => {}),
    level: { levelRoot: new Group(), comp: () => NIGHT },
    cam,
    input: {
      hit: (action: string) => pressed.has(action),
      menuKeys: {
        hit: (action: string) => pressed.has(action),
        held: (action: string) => held.has(action),
      },
    },
    sfx: { play: (name: string) => sounds.push(name) },
    ui,
    progress: { level: () => ({ done: false, best: 0, stars: [] }) },
    view: {
      pipeline: { scene: new Group(), renderer: { domElement: { clientHeight: 420 } } },
      rig: { camera: new OrthographicCamera() },
      environment: {
        applyEnvironment: (light: unknown) => {
          shownLight = light;
        },
      },
    },
    change: { busy: false },
    session: { toTitle },
  };
  flow = new CampaignMapFlow(
    host as unknown as CampaignMapHost,
    () => map as unknown as CampaignMap<LevelState>,
  );
  flow.openMap();
});

test("a held key steps at once, again after a while, and then faster", () => {
  map.go = () => true;
  const steps = () => sounds.filter((name) => name === "ui_move").length;
  held.add("right");
  pressed.add("right");
  flow.updateMap(0.02);
  pressed.clear();
  expect(steps()).toBe(1);
  flow.updateMap(0.4);
  expect(steps()).toBe(1);
  flow.updateMap(0.1);
  expect(steps()).toBe(2);
  // The hero walks: the key waits.
  map.walking = true;
  flow.updateMap(1);
  map.walking = false;
  flow.updateMap(0.2);
  expect(steps()).toBe(2);
  flow.updateMap(0.1);
  expect(steps()).toBe(3);
});

test("a locked stop is refused, and its card shows for a moment", () => {
  map.selected = 1;
  pressed.add("right");
  flow.updateMap(0.02);
  pressed.clear();
  expect(sounds).toEqual(["deny"]);
  flow.updateMap(2);
  expect(cards).toEqual([1, 3]);
  flow.updateMap(1);
  expect(cards).toEqual([1, 3, 2]);
});

test("the view pans with the finger, stays there, and zooms within its range", () => {
  const before = cam.target.clone();
  flow.panMap(20, 0);
  flow.updateMap(1);
  // 21 units are 420 pixels high; screen-right is (cos yaw, -sin yaw).
  expect(cam.target.x - before.x).toBeCloseTo(-Math.cos(0.35));
  expect(cam.target.z - before.z).toBeCloseTo(Math.sin(0.35));
  flow.zoomMap(0.5);
  expect(cam.viewH).toBeCloseTo(10.5);
  flow.zoomMap(0.5);
  expect(cam.viewH).toBe(10);
});

test("the map can be left while the hero walks", () => {
  map.walking = true;
  pressed.add("pause");
  flow.updateMap(0.02);
  expect(flow.map).toBeNull();
});

test("the map isn't dark over a dark level, which has its own light again afterwards", () => {
  expect(shownLight).toBeNull();
  flow.leaveMap();
  expect(shownLight).toBe(NIGHT);
});

test("a level that fails to load once the map has closed leads to the title", () => {
  flow.closeMap();
  flow.updateMap(0.02);
  expect(toTitle).toHaveBeenCalledOnce();
});
