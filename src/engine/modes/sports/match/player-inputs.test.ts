import { expect, test, vi } from "vitest";
import { SPORTS_CATALOGUE } from "../rules/catalogue";
import type { TouchControls } from "../screens/touch-controls";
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

test("when a gamepad comes or leaves, each player keeps his own", () => {
  const pads = [0, 1].map((index) => ({ connected: true, index, axes: [1 - 2 * index, 0], buttons: [] }));
  const list: unknown[] = [];
  vi.stubGlobal("navigator", { getGamepads: () => list });
  const nothing = { held: () => false, hit: () => false };
  const host = { keys: nothing, input: nothing } as unknown as InputHost;
  const [first, second] = pads;
  let inputs: PlayerInputs | null = null;
  const pushes = (touch: boolean, ...turns: unknown[][]) => {
    inputs = new PlayerInputs(host, SPORTS_CATALOGUE.soccer, true);
    const thumbs = { stick: { held: false }, held: () => false, pressed: () => false };
    if (touch) inputs.touch = thumbs as unknown as TouchControls;
    return turns.map((connected) => {
      list.splice(0, 2, ...connected);
      inputs!.read(0);
      return inputs!.players.map(({ x }) => x);
    });
  };
  const leaving = [pads, [null, second], [first, null]];
  const kept = [
    [1, -1],
    [0, -1],
    [1, 0],
  ];
  expect(pushes(false, ...leaving)).toEqual(kept);
  expect(pushes(true, ...leaving)).toEqual(kept);
  expect(pushes(false, [null, second], pads)).toEqual([
    [-1, 0],
    [-1, 1],
  ]);
  expect(pushes(true, [first], pads)).toEqual([
    [0, 1],
    [-1, 1],
  ]);
  const pushesInRematch = () => {
    list.splice(0, 2, ...pads);
    const next = new PlayerInputs(host, SPORTS_CATALOGUE.soccer, true, inputs);
    next.read(0);
    return next.players.map(({ x }) => x);
  };
  expect(pushesInRematch()).toEqual([-1, 1]);
  pushes(false, [null, second]);
  expect(pushesInRematch()).toEqual([-1, 1]);
});
