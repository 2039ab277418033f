import { PerspectiveCamera, type Vector3 } from "three";
import { expect, test } from "vitest";
import { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import type { NameLabels } from "../ui/name-labels";
import { AgentPlaces } from "./agent-places";
import { AgentsView } from "./agents-view";
import type { MatchView } from "./match-view";
import { stanceBelow } from "./stance";

test("seen from above, figures at both sides of the picture keep names off areas of about the same width", () => {
  const camera = new PerspectiveCamera(40, 1.6, 0.05, 400);
  camera.position.set(0, 11, 8.5);
  camera.lookAt(0, 0, 0);
  camera.updateMatrixWorld();
  const agents = [0, -5, 5].map((x, id) => {
    const agent = new StrikeAgent(id, "", 0, "rato", id === 0);
    agent.pos[0] = x;
    return agent;
  });
  const [human] = agents;
  const match = { agents, phase: "live", arena: { see: () => true } } as unknown as StrikeMatch;
  const view = new AgentsView(camera, new AgentPlaces(), 1.75, stanceBelow(52));
  view.start({ human, match });
  view.update(0.1, { human, match }, { hidesHuman: false, yaw: 0 } as MatchView);

  const widths: number[] = [];
  const labels = {
    keepOff: (id: number, middle: Vector3, corner: Vector3) => {
      widths[id] = Math.abs(corner.clone().project(camera).x - middle.clone().project(camera).x);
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
