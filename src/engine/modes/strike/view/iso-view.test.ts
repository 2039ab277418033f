import { PerspectiveCamera, Vector3 } from "three";
import { expect, test } from "vitest";
import { emptyCommand, StrikeAgent } from "../rules/agent";
import { AgentPlaces } from "./agent-places";
import { IsoView } from "./iso-view";
import type { MatchSight } from "./match-view";

/** The view at rest, with the mouse at this place of a window of 100 by 100 pixels. */
function lookFrom(x: number, y: number) {
  const human = new StrikeAgent(0, "", 0, "rato", true);
  const enemy = new StrikeAgent(1, "", 1, "rato", false);
  enemy.pos[0] = 4;
  enemy.pos[2] = -3;
  const cam3d = new PerspectiveCamera(40, 1, 0.05, 400);
  const pointer = { x, y, width: 100, height: 100 };
  const view = new IsoView({
    cfg: { isoDistance: 22, isoElevation: 58, isoFov: 40, charHeight: 1.5 },
    match: { agents: [human, enemy], phase: "live", bombMode: true },
    focus: new Vector3(),
    places: new AgentPlaces(),
    cam3d,
    pointer,
    human,
  } as unknown as MatchSight);
  view.start(human);
  for (let i = 0; i < 200; i++) view.place(0.1);
  return { cam3d, enemy, human, pointer, view };
}

test("forward means up on the screen, wherever the mouse makes the figure look", () => {
  for (const [x, y] of [
    [10, 20],
    [90, 30],
    [40, 95],
  ] as const) {
    const { cam3d, view } = lookFrom(x, y);
    const command = emptyCommand();
    view.steer(command, 0, 1);
    const { mx, my, yaw } = command;
    const way = new Vector3(
      Math.cos(yaw) * mx - Math.sin(yaw) * my,
      0,
      -Math.sin(yaw) * mx - Math.cos(yaw) * my,
    );
    const up = cam3d.getWorldDirection(new Vector3()).setY(0).normalize();
    expect(way.distanceTo(up)).toBeLessThan(1e-6);
  }
});

test.each([
  ["hitbox", 4, 1.9, -3],
  ["drawn ears", 3.75, 3.1, -3.25],
] as const)("the mouse on an enemy's %s aims at his chest, or else at what lies behind it", (_, x, y, z) => {
  const { cam3d, enemy, human, pointer, view } = lookFrom(50, 50);
  const head = new Vector3(x, y, z).project(cam3d);
  pointer.x = 50 * (head.x + 1);
  pointer.y = 50 * (1 - head.y);
  const chest = new Vector3(4, 0.5 + 0.8, -3).sub(new Vector3(0, 0.5 + human.eyeH, 0)).normalize();
  const missedBy = () => {
    const command = emptyCommand();
    view.steer(command, 0, 0);
    return chest.distanceTo(new Vector3(...command.aimDir!));
  };
  expect(missedBy()).toBeGreaterThan(0.05);
  enemy.seenT = 1;
  expect(missedBy()).toBeLessThan(1e-6);
});

test("the picture keeps the player's own turns until the teams change sides, and then shows the way to the enemies", () => {
  const { human, view } = lookFrom(50, 50);
  const own = { held: () => false, hit: (code: string) => code === "KeyE" };
  const rest = () => {
    for (let i = 0; i < 200; i++) view.place(0.1);
    return Math.round((4 * view.yaw) / Math.PI);
  };
  expect(rest()).toBe(1);
  view.turn(0, own);
  view.faceAs(human);
  expect(rest()).toBe(3);
  human.side = "def";
  human.yaw = Math.PI;
  view.faceAs(human);
  expect(rest()).toBe(5);
});
