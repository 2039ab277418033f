import { beforeEach, expect, test, vi } from "vitest";
import { amount, fields, listOf, oneOf } from "../core/checks";
import { SharedStorage, stubForbiddenStorage, stubStorage } from "./storage-for-tests";
import { eraseEarned, hasEarned, StoredRecord } from "./stored-record";

const DEFAULTS = { coins: 0, level: "medium", up: { hull: 0 }, solved: [] as number[] };
const check = fields(DEFAULTS, {
  coins: amount(0),
  level: oneOf(["medium", "easy"]),
  solved: listOf(amount(0)),
});
const open = () => new StoredRecord("g.save", "earned", check);

beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  // The page has been open for some minutes.
  vi.spyOn(performance, "now").mockReturnValue(600_000);
});

test("each window adds its changes to those of the other", () => {
  stubStorage();
  const [one, two] = [open(), open()];
  expect([one.get().coins, two.get().coins]).toEqual([0, 0]);
  two.change((save) => ({ ...save, coins: save.coins + 500 }));
  one.change((save) => ({ ...save, coins: save.coins + 3 }));
  expect(one.get().coins).toBe(503);
});

test("windows that write at the same moment lose nothing, and nothing counts twice", () => {
  const shared = new SharedStorage();
  const windows = [1, 2, 3].map(() => {
    const record: StoredRecord<typeof DEFAULTS> = new StoredRecord(
      "g.save",
      "earned",
      check,
      shared.window(() => record.lookAgain()),
    );
    return record;
  });
  const earn = (coins: number) => (save: typeof DEFAULTS) => ({ ...save, coins: save.coins + coins });
  const solve = (id: number) => (save: typeof DEFAULTS) => ({
    ...save,
    solved: [...new Set([...save.solved, id])],
  });
  const [one, two, three] = windows;
  for (let round = 0; round < 4; round++) {
    one.change(earn(100));
    two.change(solve(round));
    two.change(earn(1));
    if (round % 2) shared.settle();
    three.change(earn(10_000));
    three.change(solve(round));
    one.change(earn(100));
    if (round > 1) shared.settle();
  }
  shared.settle();
  for (const { coins, solved } of windows.map((record) => record.get())) {
    expect(coins).toBe(40_804);
    expect([...solved].sort()).toEqual([0, 1, 2, 3]);
  }
});

test("unreadable parts are set aside before the first change, and the rest is used", () => {
  const damaged = '{"coins":"many","level":"god","up":{"hull":2},"solved":[1,null,3],"later":true}';
  const entries = stubStorage({ "g.save": damaged });
  const record = open();
  expect(record.get()).toEqual({ coins: 0, level: "medium", up: { hull: 2 }, solved: [1, 3], later: true });
  expect(entries).toEqual({ "g.save": damaged });
  record.change((save) => ({ ...save, coins: 7 }));
  expect(entries["g.save.damaged"]).toBe(damaged);
  expect(JSON.parse(entries["g.save"])).toMatchObject({ coins: 7, solved: [1, 3], later: true });
});

test.each(["{broken", "[]", "7"])("a record that is %s counts as fresh and is kept aside", (text) => {
  const entries = stubStorage({ "g.save": text });
  const record = open();
  expect(record.get()).toEqual(DEFAULTS);
  record.change((save) => ({ ...save, coins: 1 }));
  expect(entries["g.save.damaged"]).toBe(text);
});

test("without storage the record is kept in memory, and doesn't count as saved", () => {
  stubForbiddenStorage();
  const record = open();
  record.change((save) => ({ ...save, coins: 5 }));
  expect([record.kept, hasEarned()]).toEqual([true, false]);
  record.lookAgain();
  record.change((save) => ({ ...save, coins: save.coins + 1 }));
  expect(record.get().coins).toBe(6);
  record.erase();
  expect(record.get().coins).toBe(0);
});

test("a change that a full device has refused is added later to whatever another window has stored", () => {
  const entries = stubStorage({ "g.save": '{"coins":10}' });
  const earn = (coins: number) => (save: typeof DEFAULTS) => ({ ...save, coins: save.coins + coins });
  const [one, two] = [open(), open()];
  const { localStorage } = globalThis;
  vi.stubGlobal("localStorage", { ...localStorage, setItem: () => {} });
  one.change(earn(1));
  one.change(earn(1));
  vi.stubGlobal("localStorage", localStorage);
  expect([one.get().coins, two.get().coins]).toEqual([12, 10]);
  two.change(earn(500));
  one.lookAgain();
  expect(one.get().coins).toBe(512);
  one.change(earn(3));
  one.change(earn(3));
  expect(JSON.parse(entries["g.save"])).toMatchObject({ coins: 518 });
});

test("erasing removes what the player has earned, and keeps the settings", () => {
  const entries = stubStorage({
    "g.save": '{"coins":9}',
    "g.save.damaged": "x",
    "g.prefs": '{"level":"easy"}',
  });
  const record = open();
  new StoredRecord("g.prefs", "own", check).get();
  expect(record.get().coins).toBe(9);
  eraseEarned();
  expect(entries).toEqual({ "g.prefs": '{"level":"easy"}' });
  expect(record.get().coins).toBe(0);
});

test("a full device and a damaged record are each reported once, also to listeners that come later", async () => {
  vi.resetModules();
  const page = await import("./stored-record");
  const entries = stubStorage({ "g.save": "{broken", "g.prefs": '{"level":"god"}' });
  const prefs = new page.StoredRecord("g.prefs", "own", check);
  prefs.get();
  expect(page.storageTrouble()).toBeNull();
  const record = new page.StoredRecord("g.save", "earned", check);
  record.get();
  const told: string[] = [];
  page.onStorageTrouble((trouble) => told.push(trouble));
  expect([...told, page.storageTrouble()]).toEqual(["damaged", "damaged"]);
  const { localStorage } = globalThis;
  vi.stubGlobal("localStorage", { ...localStorage, setItem: () => {} });
  for (const coins of [1, 2]) record.change((save) => ({ ...save, coins }));
  prefs.change((own) => ({ ...own, coins: 1 }));
  expect([...told, page.storageTrouble()]).toEqual(["damaged", "full", "full"]);
  vi.stubGlobal("localStorage", localStorage);
  for (const each of [record, prefs]) each.change((save) => ({ ...save, coins: 3 }));
  expect(page.storageTrouble()).toBe("damaged");
  expect(JSON.parse(entries["g.save"])).toMatchObject({ coins: 3 });
  page.eraseEarned();
  expect(page.storageTrouble()).toBeNull();
});
