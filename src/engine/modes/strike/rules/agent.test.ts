import { expect, test } from "vitest";
import { AGENT_BODY, emptyCommand, StrikeAgent, type StrikeCommand } from "./agent";
import { place, testArena } from "./match-for-tests";

const arena = testArena(Array(12).fill(".".repeat(12)).join("\n"), { "quebra:caixa:1": [9, 9] });

function runner(): StrikeAgent {
  const agent = new StrikeAgent(0, "", 0, "rato", true);
  place(agent, 5, 10);
  return agent;
}

function move(agent: StrikeAgent, seconds: number, command: Partial<StrikeCommand>, frozen = false): void {
  for (let i = 0; i < Math.round(60 * seconds); i++)
    agent.move(1 / 60, { ...emptyCommand(), ...command }, arena, frozen);
}

test("speed depends on how somebody moves and on his weapon, never on the direction", () => {
  const speed = (command: Partial<StrikeCommand>, change: Partial<StrikeAgent> = {}) => {
    const agent = Object.assign(runner(), change);
    move(agent, 0.5, { my: 1, ...command });
    return agent.speedNow();
  };
  const held = (id: "rifle" | "sniper") => ({ slot: 1, primary: { id, mag: 1, reserve: 0 } }) as const;
  expect(speed({})).toBeCloseTo(5.2);
  expect(speed({ mx: 1 })).toBeCloseTo(5.2);
  expect(speed({ crouch: true })).toBeCloseTo(2);
  expect(speed({}, held("rifle"))).toBeCloseTo(4.784);
  expect(speed({}, { ...held("sniper"), aiming: true })).toBeCloseTo(2.21);
  // An agent that plants or defuses stands still.
  expect(speed({}, { useT: 1 })).toBe(0);
});

test("an agent jumps from the ground, stops quickly, and can land on a crate", () => {
  const agent = runner();
  move(agent, 0.1, { jump: true });
  expect(agent.grounded).toBe(false);
  const rising = agent.vel[1];
  move(agent, 1 / 60, { jump: true });
  expect(agent.vel[1]).toBeLessThan(rising);
  move(agent, 1, {});
  expect([agent.grounded, agent.pos[1]]).toEqual([true, expect.closeTo(0.5)]);
  for (const [command, frozen] of [
    [{ jump: true, crouch: true }, false],
    [{ jump: true }, true],
  ] as const) {
    move(agent, 1 / 60, command, frozen);
    expect(agent.grounded).toBe(true);
  }
  move(agent, 0.5, { my: 1 });
  move(agent, 0.1, {});
  expect(agent.speedNow()).toBe(0);
  place(agent, 9, 9);
  agent.pos[1] = 2.5;
  move(agent, 1, {});
  expect([agent.grounded, agent.pos[1]]).toEqual([true, expect.closeTo(1.5)]);
});

test.each(["#", "c"])("%s stops an agent from every side", (sign) => {
  const yard = testArena(`.....\n.....\n..${sign}..\n.....\n.....`);
  for (const [mx, my] of [
    [1, 0],
    [-1, 0],
    [0, 1],
    [0, -1],
  ]) {
    const agent = runner();
    place(agent, 2 - 2 * mx, 2 + 2 * my);
    for (let i = 0; i < 60; i++) agent.move(1 / 60, { ...emptyCommand(), mx, my }, yard, false);
    const [x, , z] = agent.pos;
    expect(Math.hypot(x - 2, z - 2)).toBeCloseTo(0.5 + AGENT_BODY.hw, 1);
  }
});

test("an agent under a low ceiling can't stand up, and one who steps off the map comes back to where he stood", () => {
  const agent = runner();
  const low = testArena("...", { "quebra:caixa:1": [1, 0] });
  const [lid] = low.breakables;
  // A shelf 1.3 blocks above the floor.
  lid.min[1] = 1.8;
  lid.max[1] = 2.8;
  place(agent, 1, 0);
  agent.crouching = true;
  agent.move(1 / 60, emptyCommand(), low, false);
  expect(agent.height).toBe(1.15);
  lid.broken = true;
  agent.move(1 / 60, emptyCommand(), low, false);
  expect(agent.height).toBe(1.5);
  Object.assign(agent.pos, [9, -20.5, 0]);
  agent.move(1 / 60, emptyCommand(), low, false);
  expect(agent.pos).toEqual([1, expect.closeTo(0.5), 0]);
});
