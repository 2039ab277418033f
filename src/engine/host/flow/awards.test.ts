import { expect, test, vi } from "vitest";
import type { Achievement } from "../../ui/achievements";
import { Awards } from "./awards";

test("an achievement is told once nothing is celebrated any more, neither by the play nor by a mode", () => {
  vi.useFakeTimers();
  vi.stubGlobal("document", { hidden: false });
  const told: string[] = [];
  const play = { celebrates: true };
  const mode = { celebrates: true };
  const awards = new Awards({
    clock: { requestFrame: () => {} },
    play,
    slot: { controller: () => mode },
    ui: { achievementPopup: ({ name }: { name: string }) => told.push(name) },
    sfx: { play: () => {} },
    eui: null,
  } as unknown as ConstructorParameters<typeof Awards>[0]);
  const pass = () => {
    awards.update();
    vi.advanceTimersByTime(2000);
    return told.length;
  };
  awards.show([{ id: "win", name: "Win" } as Achievement]);
  const counts = [pass()];
  play.celebrates = false;
  counts.push(pass());
  mode.celebrates = false;
  counts.push(pass(), pass());
  expect(counts).toEqual([0, 0, 1, 1]);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
