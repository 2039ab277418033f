import { afterEach, expect, test, vi } from "vitest";
import { Banners } from "./banners";

afterEach(() => vi.unstubAllGlobals());

test("no place's name comes up after the hero has left it", () => {
  const skip = () => {};
  const element = { classList: { add: skip }, remove: skip, setAttribute: skip };
  vi.stubGlobal("document", { createElement: () => ({ ...element }) });
  const shown: string[] = [];
  const append = ({ innerHTML }: HTMLElement) => shown.push(innerHTML.replace(/<.*?>/g, ""));
  const banners = new Banners({ append } as unknown as HTMLElement);
  const enter = (place: string) => {
    banners.show(place, "", "");
    banners.update(0.5, false);
  };
  enter("Field");
  enter("Orchard");
  banners.show("Level 9!", "", "#ffd84a");
  enter("Hill");
  enter("Town");
  for (let second = 0; second < 12; second++) banners.update(1, false);
  expect(shown).toEqual(["Field", "Orchard", "Level 9!", "Town"]);
  expect(banners.busy).toBe(false);
});
