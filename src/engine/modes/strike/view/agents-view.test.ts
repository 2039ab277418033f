import { PerspectiveCamera, Vector3 } from "three";
import { expect, test } from "vitest";
import { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import type { NameLabels } from "../ui/name-labels";
import { AgentPlaces } from "./agent-places";
import { AgentsView } from "./agents-view";
import type { MatchView } from "./match-view";
import { stretchBelow } from "./stretch";

test("seen from above, figures at both sides of the picture keep names off areas of about the same width", () => {
  const cam3d = new PerspectiveCamera(40, 1.6, 0.05, 400);
  cam3d.position.set(0, 11, 8.5);
  cam3d.lookAt(0, 0, 0);
  cam3d.updateMatrixWorld();
  const agents = [0, -5, 5].map((x, id) => {
    const agent = new StrikeAgent(id, "", 0, "rato", id === 0);
    agent.pos[0] = x;
    return agent;
  });
  const [human] = agents;
  const match = { agents, phase: "live", arena: { see: () => true } } as unknown as StrikeMatch;
  const view = new AgentsView(cam3d, new AgentPlaces(), 1.75, stretchBelow(52));
  view.start({ human, match });
  view.update(0.1, { human, match }, { hidesHuman: false, yaw: 0 } as MatchView);

  const widths: number[] = [];
  const labels = {
    keepOff: (id: number, middle: Vector3, corner: Vector3) => {
      widths[id] = Math.abs(corner.clone().project(cam3d).x - middle.clone().project(cam3d).x);
    },
    shows: () => false,
    addFriend: () => {},
    finish: () => {},
  };
  view.labels.draw(match, human, labels as unknown as NameLabels);
  const ratio = widths[1] / widths[2];
  expect(ratio).toBeGreaterThan(0.8);
  expect(ratio).toBeLessThan(1.25);
});

test("over the shoulder, friends look at the player until the round starts, whichever way he turns", () => {
  const human = new StrikeAgent(0, "", 0, "rato", true);
  const friend = new StrikeAgent(1, "", 0, "rato", false);
  friend.pos[0] = 4;
  const match = { agents: [human, friend], bombMode: true, phase: "buy", arena: { see: () => true } };
  const shown = { human, match: match as unknown as StrikeMatch };
  const view = new AgentsView(new PerspectiveCamera(), new AgentPlaces(), 1.5, null);
  view.start(shown);
  const friendLooks = (yaw: number) => {
    for (let i = 0; i < 60; i++) view.update(1 / 20, shown, { hidesHuman: false, yaw } as MatchView);
    return view.of(friend)!.actor.char.root.getWorldDirection(new Vector3());
  };
  expect(friendLooks(0).x).toBeCloseTo(-1);
  expect(friendLooks(2).x).toBeCloseTo(-1);
  match.phase = "live";
  expect(friendLooks(2).z).toBeCloseTo(-1);
});

/** The player at the middle, seen over his shoulder, and one friend. */
function overShoulder() {
  const human = new StrikeAgent(0, "", 0, "rato", true);
  const friend = new StrikeAgent(1, "", 0, "rato", false);
  const match = {
    agents: [human, friend],
    bombMode: true,
    phase: "live",
    time: 0,
    arena: { see: () => true },
  };
  const shown = { human, match: match as unknown as StrikeMatch };
  const cam3d = new PerspectiveCamera(70, 1.6, 0.05, 400);
  cam3d.position.set(0.7, 1.5, 3);
  cam3d.updateMatrixWorld();
  const view = new AgentsView(cam3d, new AgentPlaces(), 1.5, null);
  view.start(shown);
  const update = () => view.update(1 / 60, shown, { hidesHuman: false, yaw: 0 } as MatchView);
  return { friend, human, match, update, actorOf: (agent: StrikeAgent) => view.of(agent)!.actor };
}

test("over the shoulder, a friend is half see-through while he hides the player or what he aims at", () => {
  const { actorOf, friend, update } = overShoulder();
  const opacityAt = (x: number, z: number) => {
    friend.pos[0] = x;
    friend.pos[2] = z;
    update();
    return actorOf(friend).opacity;
  };
  expect([opacityAt(0.1, 0.8), opacityAt(0.7, 0.8)]).toEqual([0.5, 0.5]);
  expect([opacityAt(1.8, 0.8), opacityAt(-1.2, 0.8), opacityAt(0.1, -2)]).toEqual([1, 1, 1]);
});

test("an agent who can't be hurt yet flashes at most three times a second", () => {
  const { actorOf, human, match, update } = overShoulder();
  human.invuln = 9;
  const tints: unknown[] = [];
  for (; match.time < 1; match.time += 1 / 60) {
    update();
    tints.push(actorOf(human).tint);
  }
  const changes = tints.filter((tint, i) => i > 0 && tint !== tints[i - 1]).length;
  expect(changes).toBeGreaterThan(3);
  expect(changes).toBeLessThanOrEqual(6);
});
