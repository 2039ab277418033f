import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Achievement } from "../../ui/achievements";
import { Awards } from "./awards";

const page = { hidden: false };
const play = { celebrates: false };
const mode = { celebrates: false };
const progress = { isUnlocked: (_: string) => true };
/** The names in the order of their pop-ups. */
const told: string[] = [];
let awards: Awards;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("document", page);
  told.length = 0;
  awards = new Awards({
    clock: { requestFrame: () => {} },
    play,
    progress,
    slot: { controller: () => mode },
    ui: { achievementPopup: ({ name }: { name: string }) => told.push(name) },
    sfx: { play: () => {} },
    eui: null,
  } as unknown as ConstructorParameters<typeof Awards>[0]);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const unlock = (...names: string[]) => awards.show(names.map((name) => ({ id: name, name }) as Achievement));

/** Lets some time pass, and gives how many pop-ups there were until then. */
function pass(seconds = 2): number {
  for (let frame = 0; frame < seconds * 10; frame++) {
    awards.update();
    vi.advanceTimersByTime(100);
  }
  return told.length;
}

test("an achievement is told once nothing is celebrated any more, neither by the play nor by a mode", () => {
  play.celebrates = mode.celebrates = true;
  unlock("Win");
  const counts = [pass()];
  play.celebrates = false;
  counts.push(pass());
  mode.celebrates = false;
  counts.push(pass(), pass());
  expect(counts).toEqual([0, 0, 1, 1]);
});

test("an achievement that the player has erased before its pop-up isn't told any more", () => {
  play.celebrates = true;
  unlock("Win");
  pass();
  vi.spyOn(progress, "isUnlocked").mockReturnValueOnce(false);
  play.celebrates = false;
  unlock("Next win");
  pass();
  expect(told).toEqual(["Next win"]);
});

test("each pop-up has time for itself, and those still to come wait while the page is hidden", () => {
  unlock("Win", "Fast win");
  expect(pass(0.5)).toBe(1);
  unlock("Ten wins");
  expect(pass(0.2)).toBe(1);
  page.hidden = true;
  expect(pass()).toBe(1);
  page.hidden = false;
  expect(pass(0.5)).toBe(2);
  expect(pass()).toBe(3);
  expect(told).toEqual(["Win", "Fast win", "Ten wins"]);
});
