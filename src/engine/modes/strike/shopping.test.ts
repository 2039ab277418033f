import { expect, test } from "vitest";
import type { CardLayer } from "../../kit/cards/card-layer";
import { testArena, testMatch } from "./rules/match-for-tests";
import { Shopping } from "./shopping";

/** A match with a shop. `keys` are those that are down, and `toggled` tells each time whether the shop opened. */
function shopIn(mode: "bomb3" | "mayhem") {
  const { goLive, match } = testMatch(testArena("a.d"), 2, { mode });
  const keys = new Set<string>();
  const isDown = (code: string) => keys.has(code);
  const toggled: boolean[] = [];
  const shop = new Shopping(
    match,
    match.agents[0],
    { show: () => {}, hide: () => {} } as unknown as CardLayer,
    {
      keys: { held: isDown, hit: isDown },
      menuKeys: { held: isDown, hit: isDown },
      sfx: () => {},
      toast: () => {},
    },
    (open) => toggled.push(open),
  );
  const press = (...codes: string[]) => {
    for (const code of codes) keys.add(code);
    shop.readKeys();
    keys.clear();
  };
  return { goLive, keys, press, shop, toggled };
}

test("the shop closes with the time for buying and then stays shut, but a match without buying always has one", () => {
  const { goLive, press, toggled } = shopIn("bomb3");
  press("KeyB");
  expect(toggled).toEqual([true]);
  goLive();
  press();
  press("KeyB");
  expect(toggled, "the mouse isn't freed in the fight").toEqual([true, false]);

  const mayhem = shopIn("mayhem");
  mayhem.press("KeyB");
  mayhem.press("KeyB");
  expect(mayhem.toggled).toEqual([true, false]);
});

test("in the shop, held arrow keys don't turn the view, and keys that change it by a press still do", () => {
  const { keys, press, shop } = shopIn("bomb3");
  const read = () => [shop.viewKeys.held("ArrowLeft"), shop.viewKeys.hit("KeyV")];
  keys.add("ArrowLeft").add("KeyV");
  expect(read()).toEqual([true, true]);
  press("KeyB");
  keys.add("ArrowLeft").add("KeyV");
  expect(read()).toEqual([false, true]);
});
