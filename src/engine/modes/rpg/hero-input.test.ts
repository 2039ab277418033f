import { beforeEach, expect, test, vi } from "vitest";
import { type Action, listenFor, type RebindDevice, rebind, resetBindings } from "../../input/bindings";
import { Input } from "../../input/input";
import { stubStorage } from "../../platform/storage-for-tests";
import { HeroInput } from "./hero-input";
import { valleyWith } from "./rules/valley-for-tests";
import { rpgSettings } from "./ui/settings-block";
import { windowKeys } from "./ui/window-keys";

const { actions, pad } = rpgSettings(() => {});
let axes = [0, 0];
let input: Input;

beforeEach(() => {
  stubStorage();
  resetBindings();
  axes = [0, 0];
  const page = { location: { search: "" }, matchMedia: () => ({ matches: false }) };
  vi.stubGlobal("window", Object.assign(new EventTarget(), page));
  vi.stubGlobal("navigator", { getGamepads: () => [{ connected: true, buttons: [], axes }] });
  listenFor({ actions: ["pause", "mute", ...(Object.keys(actions!) as Action[])], pad });
  input = new Input();
});

function bind(device: RebindDevice, codes: Partial<Record<Action, string>>): void {
  for (const [action, code] of Object.entries(codes)) rebind(device, action as Action, code);
}

/** What the hero does while this key or button is pressed, and what moves over the open windows. */
function press(device: RebindDevice, code: string, windows = false): string[] {
  const host = {
    input: { held: (action: string) => input.held(action), hit: (action: string) => input.hit(action) },
    menuKeys: input.menuKeys,
    keys: { held: (key: string) => input.keyDown(key), hit: (key: string) => input.key(key) },
    device: () => device,
    cam: { yaw: 0 } as never,
  };
  const valley = valleyWith();
  const hero = new HeroInput(host, valley, { pressed: false, takeRight: () => false }, { x: 0, y: 0 });
  input.simHold([]);
  input.endFrame();
  input.simPress(code);
  // The window opens while he is already at it.
  if (windows) hero.read(false);
  hero.read(windows);
  const { moveX, moveZ, skills, ...others } = valley.commands;
  const does = Object.entries(others).flatMap(([name, on]) => (on === true ? [name] : []));
  const casts = skills.flatMap((on, i) => (on ? [`skill ${i + 1}`] : []));
  const walks = moveX !== 0 || moveZ !== 0 ? [`walk ${moveX + 0} ${moveZ + 0}`] : [];
  const over = windows ? ["forward", "left", "confirm"].filter(windowKeys(host).hit) : [];
  return [...does, ...casts, ...walks, ...over.map((action) => `window ${action}`)];
}

test("the hero hears the gamepad's buttons as the player has bound them", () => {
  expect(press("pad", "Pad2")).toEqual(["skill 1"]);
  bind("pad", { attack: "Pad2", yellow: "Pad11", forward: "Pad12" });
  expect(["Pad2", "Pad0", "Pad11", "Pad12"].map((code) => press("pad", code))).toEqual([
    ["attack", "interact"],
    ["skill 1"],
    ["skill 4"],
    ["walk 0 -1"],
  ]);
  // The stick no longer leads forward, but it still leads back, as far as it is tilted.
  axes = [0, 0.5];
  expect(press("pad", "Pad3")).toEqual(["skill 2", "walk 0 0.5"]);
});

test("beside a window each key either moves the hero or the selection", () => {
  const keys = ["KeyW", "ArrowUp", "Enter", "KeyJ"];
  expect(keys.map((key) => press("keys", key, true))).toEqual([
    ["walk 0 -1"],
    ["window forward"],
    ["window confirm"],
    ["attack"],
  ]);
  // The arrow to the left now attacks, but not while a window is open.
  bind("keys", { forward: "KeyI", left: "KeyJ" });
  expect([press("keys", "KeyJ", true), press("keys", "ArrowLeft"), press("keys", "ArrowLeft", true)]).toEqual(
    [["walk -1 0"], ["attack"], ["window left"]],
  );
  axes = [-1, 1];
  expect(press("pad", "Pad0", true)).toEqual(["window confirm"]);
});

test("a worn stick doesn't steer somebody who plays by keys", () => {
  axes = [0.25, 0.25];
  expect(press("keys", "KeyJ")).toEqual(["attack"]);
});
