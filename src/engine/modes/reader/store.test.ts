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

test("two windows write into the same record", () => {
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
  store.claim(ANA.uid);
  store.adopt(ANA, copy, 4);
  store.setNote("0:1:1", "phone");
  store.adopt(ANA, copy, 5);
  expect(store.state.saved["0:1:1"]?.note).toBe("phone");
});

test("a note that was deleted and written again replaces the old one, even if another device's clock is ahead", () => {
  const store = new ReaderStore();
  const ahead = Date.now() + 3_600_000;
  const copy = JSON.stringify({ saved: { "0:1:1": { topics: [], at: 5, note: "old", noted: ahead } } });
  store.claim(ANA.uid);
  store.adopt(ANA, copy, 4);
  store.setNote("0:1:1", "");
  store.adopt(ANA, copy, 5);
  expect(store.state.saved).toEqual({});
  store.setNote("0:1:1", "anew");
  store.adopt(ANA, copy, 6);
  expect(store.state.saved["0:1:1"]?.note).toBe("anew");
});

test("what another device has deleted stays deleted, unless this device has a change that wasn't sent yet", () => {
  const store = new ReaderStore();
  store.claim(ANA.uid);
  const marked = JSON.stringify({ read: { "0:1": 5 }, hl: { "0:1:1": "#ffe066" } });
  const cleared = JSON.stringify({ read: { "0:1": 5 }, topics: [] });
  store.adopt(ANA, marked, 4);
  store.stored(ANA.uid, 5, store.export());
  store.adopt(ANA, cleared, 6);
  expect(store.state).toMatchObject({ read: { "0:1": 5 }, hl: {}, topics: [] });

  store.setHighlight(["0:1:2"], "#ffe066");
  store.adopt(ANA, cleared, 7);
  expect(store.state.hl).toEqual({ "0:1:2": "#ffe066" });
  // The cloud has lost its copy and begins again at a low revision.
  store.stored(ANA.uid, 8, store.export());
  store.adopt(ANA, null, 1);
  expect(store.state.hl).toEqual({ "0:1:2": "#ffe066" });
});

test("a topic that another device has deleted stays deleted, even if this one has something to send", () => {
  const store = new ReaderStore();
  store.claim(ANA.uid);
  store.adopt(ANA, JSON.stringify({ topics: [{ id: "u1", name: "Hope", emoji: "🔖" }] }), 4);
  store.stored(ANA.uid, 5, store.export());
  store.setHighlight(["0:1:1"], "#ffe066");
  expect(store.state.topics).toHaveLength(1);
  store.adopt(ANA, JSON.stringify({ topics: [] }), 6);
  expect(store.state).toMatchObject({ topics: [], hl: { "0:1:1": "#ffe066" } });
});

test("a plan that another device has changed on the day it was chosen is changed here, too", () => {
  const store = new ReaderStore();
  store.claim(ANA.uid);
  const choose = (id: string, revision: number) =>
    store.adopt(ANA, JSON.stringify({ plan: { id, start: 3 } }), revision);
  choose("gospels", 4);
  store.stored(ANA.uid, 5, store.export());
  choose("nt", 6);
  expect(store.state.plan).toEqual({ id: "nt", start: 3 });
});

test("what was undone and made again stays, although only the first change has reached the cloud", () => {
  const store = new ReaderStore();
  store.claim(ANA.uid);
  const marked = JSON.stringify({ hl: { "0:1:1": "#ffe066" } });
  store.adopt(ANA, marked, 4);
  store.stored(ANA.uid, 5, store.export());
  store.setHighlight(["0:1:1"], "");
  store.export();
  store.setHighlight(["0:1:1"], "#ffe066");
  // Another device has joined that copy and added something.
  store.adopt(ANA, JSON.stringify({ hl: { "0:1:2": "#ffe066" } }), 7);
  expect(store.state.hl).toEqual({ "0:1:1": "#ffe066", "0:1:2": "#ffe066" });
});

test("a copy that another window has joined meanwhile brings nothing back", () => {
  const store = new ReaderStore();
  store.claim(ANA.uid);
  const marked = JSON.stringify({ hl: { "0:1:1": "#ffe066" } });
  store.adopt(ANA, marked, 4);
  store.setHighlight(["0:1:1"], "");
  store.adopt(ANA, marked, 4);
  expect(store.state.hl).toEqual({});
});

test("an open note stores only its own changes, and keeps those that have arrived meanwhile", () => {
  const [phone, tablet] = [new ReaderStore(), new ReaderStore()];
  const write = (note: string) => tablet.setNote("0:1:1", note);
  write("bread");
  const open = phone.openNote("0:1:1");
  write("bread\nmilk");
  phone.finishNote("0:1:1", open);
  expect(phone.state.saved["0:1:1"]?.note).toBe("bread\nmilk");
  phone.finishNote("0:1:1", { ...open, text: "bread\neggs" });
  expect(phone.state.saved["0:1:1"]?.note).toBe("bread\nmilk\neggs");
});

test("a draft is there until it is finished or deleted, and a note that has arrived since comes first", () => {
  const draft = (text: string, last: string) =>
    new ReaderStore().drafts.keep("0:1:1", { text, before: "" }, last);
  draft("half", "");
  draft("half a", "half");
  const store = new ReaderStore();
  expect(store.openNote("0:1:1")).toEqual({ text: "half a", before: "" });
  store.setNote("0:1:1", "whole");
  expect(store.openNote("0:1:1")).toEqual({ text: "whole\nhalf a", before: "whole" });
  store.finishNote("0:1:1", store.openNote("0:1:1"));
  expect(store.state.saved["0:1:1"]?.note).toBe("whole\nhalf a");
  expect(store.drafts.of("0:1:1")).toEqual([]);
});

test("nothing of a deleted account is kept, not even its unreadable parts", () => {
  const store = new ReaderStore();
  store.claim(BIA.uid);
  store.setNote("0:1:2", "Bia's");
  store.claim(ANA.uid);
  store.setNote("0:1:1", "secret");
  store.drafts.keep("0:1:3", { text: "secret too", before: "" }, "");
  const record = Object.keys(entries).find((key) => key.endsWith(".bible"))!;
  entries[record] = entries[record].replace('"font":19', '"font":"secret"');
  lookAgain();
  store.toggleSave(["0:1:2"], "fav");
  expect(entries[`${record}.damaged`]).toContain("secret");
  store.forget(ANA.uid);
  expect(JSON.stringify(entries)).not.toContain("secret");
  store.claim(BIA.uid);
  expect(store.state.saved["0:1:2"]?.note).toBe("Bia's");
});

test("a change for which the device has no room is reported", () => {
  const store = new ReaderStore();
  store.setNote("0:1:1", "a");
  expect(store.kept).toBe(true);
  vi.stubGlobal("localStorage", { ...localStorage, setItem: () => {} });
  store.setNote("0:1:1", "b");
  expect([store.kept, store.state.saved["0:1:1"]?.note]).toEqual([false, "b"]);
});

test("changes that couldn't be sent wait for their owner while another person reads on this device", () => {
  const store = new ReaderStore();
  store.claim(ANA.uid);
  store.setNote("0:1:1", "only here");
  store.claim(BIA.uid);
  expect(store.state).toMatchObject({ owner: "Bia", saved: {} });
  store.claim(ANA.uid);
  expect(store.state).toMatchObject({
    owner: "Ana",
    unsent: true,
    saved: { "0:1:1": { note: "only here" } },
  });
});

test("a late answer about another person's copy takes nothing away from who reads here now", () => {
  const store = new ReaderStore();
  const mark = () => store.setHighlight(["0:1:1"], "#ffe066");
  store.claim(ANA.uid);
  mark();
  const late = store.export();
  store.claim(BIA.uid);
  store.adopt(BIA, "{}", 4);
  mark();
  store.stored(ANA.uid, 4, late);
  store.adopt(BIA, "{}", 5);
  expect(store.state.hl).toEqual({ "0:1:1": "#ffe066" });
});

test("an unreadable copy is set aside before it is replaced", () => {
  const store = new ReaderStore();
  const copy = '{"read":{"0:1":"x","0:2":7}}';
  store.claim(ANA.uid);
  store.adopt(ANA, copy, 4);
  expect(store.state).toMatchObject({ read: { "0:2": 7 }, rev: 4, name: "Ana" });
  expect(JSON.parse(stored("bible.copy") ?? "")).toBe(copy);
});
