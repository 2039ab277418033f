import { beforeEach, expect, test } from "vitest";
import { type Action, bindings, isBound, listenFor, rebind, resetBindings } from "../../input/bindings";
import { stubStorage } from "../../platform/storage-for-tests";
import { codesOf, signOf } from "./own-keys";
import { rpgSettings } from "./ui/settings-block";

const { actions, pad } = rpgSettings(() => {});
const ACTIONS: readonly Action[] = ["pause", "mute", ...(Object.keys(actions!) as Action[])];
const USES = {
  keys: ["inv", "char", "skills", "quests", "map", "scroll", "training"],
  pad: ["inv", "skills", "map", "scroll", "training"],
} as const;

beforeEach(() => {
  stubStorage();
  listenFor({ actions: ACTIONS, pad });
});

/** The uses that nobody can reach any more, and the keys that do something else, too. */
function faults(device: "keys" | "pad"): string[] {
  const own = USES[device].map((use) => codesOf(use, device) ?? []);
  const lost = USES[device].filter((_, i) => own[i].length === 0);
  const torn = own.flat().filter((code, i, all) => isBound(code) || all.indexOf(code) !== i);
  return [...lost, ...torn];
}

test.each(["keys", "pad"] as const)("every window still opens when the player binds its %s", (device) => {
  expect(faults(device)).toEqual([]);
  const found = ACTIONS.flatMap((action) =>
    USES[device].flatMap((use) => {
      resetBindings();
      const code = codesOf(use, device)![0];
      rebind(device, action, code);
      expect(bindings[device][action][0]).toBe(code);
      return faults(device).map((fault) => `${action} on ${code}: ${fault}`);
    }),
  );
  expect(found).toEqual([]);
});

test("who walks by I J K L finds the bag and the quests on other keys, and their signs say so", () => {
  for (const [action, code] of Object.entries({
    forward: "KeyI",
    left: "KeyJ",
    back: "KeyK",
    right: "KeyL",
  })) {
    rebind("keys", action as Action, code);
  }
  expect(faults("keys")).toEqual([]);
  expect(["inv", "quests", "forward", "char"].map((name) => signOf(name, "keys"))).toEqual([
    "B",
    "G",
    "I",
    "C",
  ]);
});
