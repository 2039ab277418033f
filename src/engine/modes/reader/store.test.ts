import { beforeEach, expect, test, vi } from "vitest";
import { stubStorage } from "../../platform/storage-for-tests";
import { lookAgain } from "../../platform/stored-record";
import { ReaderStore } from "./store";

const [ANA, BIA] = ["Ana Souza", "Bia Lima"].map((name) => ({ uid: name.slice(0, 3), name, email: "" }));

let entries: Record<string, string>;
const stored = (key: string) => entries[Object.keys(entries).find((each) => each.endsWith(key)) ?? ""];

beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  entries = stubStorage();
  lookAgain();
});

test("the level's goal counts until the person has stored something", () => {
  expect(new ReaderStore(5).goal).toBe(5);
  new ReaderStore(5).markRead(0, 1);
  expect(new ReaderStore(2)).toMatchObject({ goal: 5, totalRead: 1, today: 1, streak: 1 });
});

test("two windows write into one record", () => {
  const [one, two] = [new ReaderStore(), new ReaderStore()];
  one.setNote("0:1:1", "first");
  two.toggleSave(["0:1:2"], "fav");
  one.setHighlight(["0:1:3"], "#ffe066");
  expect(two.state).toMatchObject({
    saved: { "0:1:1": { note: "first" }, "0:1:2": {} },
    hl: { "0:1:3": "#ffe066" },
  });
});

test("a note that was changed here is newer than what it replaces, whatever the clocks say", () => {
  const store = new ReaderStore();
  const ahead = Date.now() + 600_000;
  const copy = JSON.stringify({ saved: { "0:1:1": { topics: [], at: 5, note: "tablet", noted: ahead } } });
  store.claim(ANA!.uid);
  store.adopt(ANA!, copy, 4);
  store.setNote("0:1:1", "phone");
  store.adopt(ANA!, copy, 5);
  expect(store.state.saved["0:1:1"]?.note).toBe("phone");
});

test("what somebody couldn't send waits for her while another person reads here", () => {
  const store = new ReaderStore();
  store.claim(ANA!.uid);
  store.setNote("0:1:1", "only here");
  store.claim(BIA!.uid);
  expect(store.state).toMatchObject({ owner: "Bia", saved: {} });
  store.claim(ANA!.uid);
  expect(store.state).toMatchObject({
    owner: "Ana",
    unsent: true,
    saved: { "0:1:1": { note: "only here" } },
  });
});

test("a copy that can't be read is kept before anything is written over it", () => {
  const store = new ReaderStore();
  const copy = '{"read":{"0:1":"x","0:2":7}}';
  store.claim(ANA!.uid);
  store.adopt(ANA!, copy, 4);
  expect(store.state).toMatchObject({ read: { "0:2": 7 }, rev: 4, name: "Ana" });
  expect(JSON.parse(stored("bible.copy") ?? "")).toBe(copy);
});
