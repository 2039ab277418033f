import { expect, test, vi } from "vitest";
import { SPORTS_CATALOGUE } from "../rules/catalogue";
import { type InputHost, PlayerInputs } from "./player-inputs";

test("the gamepad button that closes the pause menu does nothing in a match of two people", () => {
  const buttons = [{ pressed: false, value: 0 }];
  vi.stubGlobal("navigator", { getGamepads: () => [{ connected: true, axes: [0, 0], buttons }] });
  const nothing = { held: () => false, hit: () => false };
  const host = { keys: nothing, input: nothing } as unknown as InputHost;
  const inputs = new PlayerInputs(host, SPORTS_CATALOGUE.bowling, true);
  const strikes = (pressed: boolean) => {
    buttons[0].pressed = pressed;
    inputs.read(0);
    return inputs.players[0].hit;
  };
  inputs.rest();
  expect([true, false, true].map(strikes)).toEqual([false, false, true]);
});

test("while the first player's gamepad is away, the second player keeps his own", () => {
  const pads = [0, 1].map((index) => ({ connected: true, index, axes: [index, 0], buttons: [] }));
  const list: unknown[] = [...pads];
  vi.stubGlobal("navigator", { getGamepads: () => list });
  const nothing = { held: () => false, hit: () => false };
  const host = { keys: nothing, input: nothing } as unknown as InputHost;
  const inputs = new PlayerInputs(host, SPORTS_CATALOGUE.soccer, true);
  const pushes = (...connected: unknown[]) => {
    list.splice(0, 2, ...connected);
    inputs.read(0);
    return inputs.players.map(({ x }) => x);
  };
  expect(pushes(...pads)).toEqual([0, 1]);
  expect(pushes(null, pads[1])).toEqual([0, 1]);
});
