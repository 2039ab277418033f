import { expect, test, vi } from "vitest";
import { SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";
import type { TouchControls } from "../screens/touch-controls";
import { type InputHost, PlayerInputs } from "./player-inputs";

const PRESSES = ["hit", "jump", "dive", "special"] as const;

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

test("two people on one keyboard each have their keys, and no press does more than it should", () => {
  vi.stubGlobal("navigator", { getGamepads: () => [] });
  /** Gives what a key makes the first and the second player do. */
  const does = (sport: SportId, key: string) => {
    const isKey = (code: string) => code === key;
    const host = { keys: { held: isKey, hit: isKey } } as unknown as InputHost;
    const inputs = new PlayerInputs(host, SPORTS_CATALOGUE[sport], true);
    inputs.read(0);
    return inputs.players.map((input) => PRESSES.filter((press) => input[press]).join());
  };
  const first = ["KeyF", "Space", "ShiftLeft", "KeyG"];
  const second = ["Slash", "Enter", "ControlRight", "Period"];
  expect(first.map((key) => does("volley", key))).toEqual(PRESSES.map((press) => [press, ""]));
  expect(second.map((key) => does("volley", key))).toEqual(PRESSES.map((press) => ["", press]));
  expect(does("volley", "Comma")).toEqual(["", "dive"]);
  // Nobody jumps or dives in tennis.
  expect([does("tennis", "Space"), does("tennis", "ControlRight")]).toEqual([
    ["hit", ""],
    ["", ""],
  ]);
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
