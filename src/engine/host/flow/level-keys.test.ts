import { beforeEach, expect, test, vi } from "vitest";
import type { ControllerKind } from "../../contracts/play";
import {
  bindings,
  type LevelKeys,
  listenFor,
  type RebindDevice,
  rebind,
  resetBindings,
} from "../../input/bindings";
import { Input } from "../../input/input";
import { BOARD_ACTIONS } from "../../modes/boards/board-game";
import { rpgSettings } from "../../modes/rpg/ui/settings-block";
import { listenedIn } from "../../modes/sports/match/player-inputs";
import { SPORTS_CATALOGUE } from "../../modes/sports/rules/catalogue";
import { stubStorage } from "../../platform/storage-for-tests";
import { NEXT_TOOL } from "../../play/fixed-keys";
import { freeCodes } from "../../ui/glyphs";
import { modeKeys } from "../../ui/settings-hook";
import { builtInKeys } from "./level-keys";

const builtIn = (ctrl: ControllerKind, isoFree = false, components: readonly string[] = []) =>
  builtInKeys({ has: (name) => components.includes(name) }, ctrl, isoFree, true);

const LEVELS: readonly (readonly [name: string, keys: LevelKeys])[] = [
  ["a side view", builtIn("platformer")],
  ["a side view with colours", builtIn("platformer", false, ["colorPowers"])],
  ["steps from tile to tile", builtIn("grid", false, ["combat"])],
  ["free running", builtIn("grid", true, ["combat"])],
  ["free running with colours", builtIn("grid", true, ["colorPowers"])],
  ["the sea", builtIn("swim", false, ["spells"])],
  ["board games", modeKeys({ actions: BOARD_ACTIONS })],
  ["the valley", modeKeys(rpgSettings(() => {}))],
  ["a sport with jumps and dives", modeKeys(listenedIn(SPORTS_CATALOGUE.volley, false))],
  ["a sport with lobs", modeKeys(listenedIn(SPORTS_CATALOGUE.tennis, false))],
  ["modes with keys of their own", modeKeys({})],
];

let input: Input;

beforeEach(() => {
  stubStorage();
  const page = { location: { search: "" }, matchMedia: () => ({ matches: false }) };
  vi.stubGlobal("window", Object.assign(new EventTarget(), page));
  input = new Input();
});

/** Keys and buttons that do something by themselves in some modes. */
const FIXED = {
  keys: ["KeyB", "KeyG", "KeyH", "KeyI", "KeyL", "KeyM", "KeyO", "KeyT", "KeyV", "Tab", "Slash", "Digit5"],
  pad: ["Pad8", "Pad11"],
};

/** Presses each key and tells which do two things, and which actions have none. */
function faults({ actions }: LevelKeys, device: RebindDevice, codes: readonly string[]): string[] {
  const keyless = actions.filter((action) => action !== "mute" && bindings[device][action].length === 0);
  const torn = codes.flatMap((code) => {
    input.simHold([]);
    input.endFrame();
    input.simPress(code);
    // In the sea both of these lead up.
    const meant = new Set(
      actions.filter((action) => input.hit(action)).map((action) => (action === "jump" ? "ascend" : action)),
    );
    const byItself = FIXED[device].includes(code) && input.key(code);
    return meant.size + Number(byItself) > 1 ? `${code}: ${[...meant]}` : [];
  });
  return [...keyless.map((action) => `${action} has no key`), ...torn];
}

test.each(LEVELS)(
  "whatever the player binds, in %s no key does two things and no action is without one",
  (_, keys) => {
    listenFor(keys);
    const bindable = keys.actions.filter((action) => action !== "confirm");
    for (const device of ["keys", "pad"] as const) {
      const codes = [...new Set([...Object.values(bindings[device]).flat(), ...FIXED[device]])];
      const found = bindable.flatMap((action) =>
        codes.flatMap((code) => {
          resetBindings();
          rebind(device, action, code);
          return faults(keys, device, codes).map((fault) => `${action} on ${code}: ${fault}`);
        }),
      );
      expect(found).toEqual([]);
    }
  },
);

test.each([
  ["pause", "Pad0"],
  ["mute", "Pad7"],
] as const)("%s, bound to a button that another level needs, leaves it to that level", (action, code) => {
  listenFor(modeKeys({}));
  rebind("pad", action, code);
  const found = LEVELS.flatMap(([name, keys]) => {
    listenFor(keys);
    return faults(keys, "pad", Object.values(bindings.pad).flat()).map((fault) => `${name}: ${fault}`);
  });
  expect(found).toEqual([]);
});

test("a direction key that jumps elsewhere still leads its way on a board, and Space confirms there", () => {
  listenFor(builtIn("platformer"));
  rebind("keys", "jump", "ArrowUp");
  listenFor(modeKeys({ actions: BOARD_ACTIONS }));
  const { confirm, forward } = bindings.keys;
  expect({ confirm, forward }).toEqual({ confirm: ["Enter", "Space"], forward: ["ArrowUp", "KeyW"] });
});

test("a button that can't pause on a board, since it confirms there, isn't given to Pause at all", () => {
  listenFor(modeKeys({ actions: BOARD_ACTIONS }));
  rebind("pad", "pause", "Pad0");
  listenFor(builtIn("platformer"));
  expect([bindings.pad.jump, bindings.pad.pause]).toEqual([["Pad0"], ["Pad9"]]);
});

test("a direction gets its button back from an action that returns to its own", () => {
  listenFor(builtIn("grid", true, ["combat"]));
  rebind("pad", "attack", "Pad13");
  rebind("pad", "attack", "Pad2");
  expect(bindings.pad.back).toEqual(["PadDown", "Pad13"]);
});

test.each([
  ["a runner", builtIn("grid", true, ["combat"])],
  ["a swimmer", builtIn("swim")],
])(
  "whatever button an action of %s gets, the cross leads down, and one button changes the tool",
  (_, keys) => {
    const actions = ["interact", "jump", "attack", "rotateRight", "pause", "mute"] as const;
    const found = ["Pad0", "Pad1", "Pad2", "Pad3", "Pad4", "Pad5", "Pad6"].flatMap((code) =>
      actions.flatMap((action) => {
        resetBindings();
        listenFor(keys);
        rebind("pad", action, code);
        const changes = freeCodes(NEXT_TOOL, "pad").length > 0;
        const leads = [keys, builtIn("swim")].every((level) => {
          listenFor(level);
          return bindings.pad.back.includes("Pad13");
        });
        return leads && changes ? [] : `${action} on ${code}`;
      }),
    );
    expect(found).toEqual([]);
  },
);
