import { PerspectiveCamera, Vector3 } from "three";
import { expect, test } from "vitest";
import { emptyCommand } from "../rules/agent";
import { place, testArena, testMatch } from "../rules/match-for-tests";
import { AgentPlaces } from "./agent-places";
import type { MatchSight } from "./match-view";
import { ThirdView } from "./third-view";

const WALL_Z = 3;

interface Scene {
  /** Rows of the map that differ from an empty one, by their z. */
  rows?: Readonly<Record<number, string>>;
  friend?: readonly [x: number, z: number];
  x?: number;
  up?: boolean;
}

/** The player looks north at a wall. */
function aimWith({ friend: ally = [7.5, 22.5], rows, up = true, x = 4.5 }: Scene = {}) {
  const map: string[] = Array.from({ length: 24 }, (_, z) => (z === WALL_Z - 1 ? "#########" : "........."));
  Object.assign(map, rows);
  const { match } = testMatch(testArena(map.join("\n")), 4);
  const [human, friend, ...enemies] = match.agents;
  place(human, x, 12.5);
  place(friend, ...ally);
  for (const enemy of enemies) place(enemy, 1.5, 22.5);
  const cam3d = new PerspectiveCamera(60, 1.6, 0.05, 400);
  const view = new ThirdView({
    cfg: { camDistance: 3, camFov: 60 },
    match,
    human,
    cam3d,
    focus: new Vector3(),
    places: new AgentPlaces(),
    habits: { firstPerson: false },
    pointer: { dx: 0, dy: 0 },
    sensitivity: () => 1,
  } as unknown as MatchSight);
  view.start(human);
  view.yaw = 0;
  // The view is turned up, since a level one would pass over the head of a friend behind the player.
  view.turn(0.1, { held: (code) => up && code === "ArrowUp", hit: () => false });
  for (let i = 0; i < 100; i++) view.place(0.05);
  const command = emptyCommand();
  view.steer(command, 0, 0);
  const shot = new Vector3(...command.aimDir!);
  const eyes = new Vector3(human.pos[0], human.pos[1] + human.eyeH, human.pos[2]);
  const seen = cam3d.getWorldDirection(new Vector3());
  const way = (WALL_Z - cam3d.position.z) / seen.z;
  const target = seen.clone().multiplyScalar(way).add(cam3d.position);
  const atOnce = view.blocked;
  for (let i = 0; i < 10; i++) view.place(0.05);
  return {
    atOnce,
    blocked: view.blocked,
    far: cam3d.position.z - eyes.z,
    missedBy: shot.angleTo(target.sub(eyes)),
  };
}

test("the bullet hits what the crosshair shows, even if a friend stands before the camera or the player", () => {
  for (const scene of [{}, { friend: [5.1, 14] }, { friend: [5.2, 9], up: false }] satisfies Scene[])
    expect(aimWith(scene)).toMatchObject({ blocked: false, missedBy: expect.closeTo(0, 2) });
});

test("a crate behind the player moves the camera nearer, as a wall does", () => {
  const { far, missedBy } = aimWith({ rows: { 14: "....ccc.." } });
  expect(far).toBeLessThan(aimWith().far - 0.5);
  expect(missedBy).toBeLessThan(0.01);
});

test.each(["#", "c"])(
  "the crosshair warns of a corner (%s) that would stop the shot, but only after a moment",
  (corner) => {
    const rows = { 11: `....${corner}....` };
    expect(aimWith({ rows, x: 4.3 })).toMatchObject({ atOnce: false, blocked: true });
    expect(aimWith({ rows, x: 4.9 }).blocked).toBe(false);
  },
);
