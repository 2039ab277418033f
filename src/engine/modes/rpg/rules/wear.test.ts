import { expect, test } from "vitest";
import { basicEquip } from "./items";
import { valleyWith } from "./valley-for-tests";
import { takeOff, wear } from "./wear";

test("what was worn goes into the cell of what is put on", () => {
  const v = valleyWith();
  const old = v.hero.equip.arma;
  const sword = basicEquip(v, old!.base, 9);
  v.hero.inv[5] = sword;
  expect(wear(v, 5)).toBe(true);
  expect(v.hero.equip.arma).toBe(sword);
  expect(v.hero.inv[5]).toBe(old);
  expect(v.st.dmg).toEqual(sword.dmg);
});

test("things of other classes or higher levels stay in the bag", () => {
  const toasts: string[] = [];
  const v = valleyWith({ stage: { toast: (text) => toasts.push(text) } });
  const foreign = [...v.data.weapons].find(([, { cls }]) => cls && !cls.includes(v.hero.cls))![0];
  v.hero.inv[1] = basicEquip(v, foreign);
  v.hero.inv[2] = { ...basicEquip(v, v.hero.equip.arma!.base), req: 8 };
  expect([wear(v, 1), wear(v, 2)]).toEqual([false, false]);
  expect(toasts).toHaveLength(2);
});

test("with a full bag nothing is taken off", () => {
  const v = valleyWith();
  v.hero.inv = v.hero.inv.map(() => basicEquip(v, v.hero.equip.arma!.base));
  expect(takeOff(v, "arma")).toBe(false);
  v.hero.inv[3] = null;
  expect(takeOff(v, "arma")).toBe(true);
  expect(v.st.dmg).toEqual([1, 3]);
});
