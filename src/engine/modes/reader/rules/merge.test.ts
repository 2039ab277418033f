import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { localDay } from "./days";
import { isNews, merged } from "./merge";
import { freshState, type ReaderState, readerState, type SavedVerse } from "./state";

const ANA = { uid: "ana", name: "Ana Souza" };
const WEEK = "2026-W52";
const join = (local: Partial<ReaderState>, cloud: Partial<ReaderState>) =>
  merged(freshState({ owner: ANA.uid, ...local }), freshState(cloud), ANA, WEEK);

test("everything that one of the devices has is kept", () => {
  const state = join(
    {
      read: { "0:1": 5, "0:2": 9 },
      days: { 5: 1, 9: 2 },
      hl: { "0:1:1": "#ffe066" },
      week: { id: WEEK, ch: 2 },
      xp: 20,
      last: { b: 1, c: 1, v: 1 },
    },
    {
      read: { "0:1": 7, "0:3": 8 },
      days: { 9: 1, 8: 1 },
      hl: { "0:1:1": "#74c0fc", "0:1:2": "#74c0fc" },
      week: { id: WEEK, ch: 4 },
      xp: 30,
      plan: { id: "nt", start: 3 },
      name: "Aninha",
      font: 30,
    },
  );
  expect(state).toMatchObject({
    read: { "0:1": 5, "0:2": 9, "0:3": 8 },
    days: { 5: 1, 8: 1, 9: 2 },
    hl: { "0:1:1": "#ffe066", "0:1:2": "#74c0fc" },
    week: { id: WEEK, ch: 4 },
    xp: 30,
    last: { b: 1, c: 1, v: 1 },
    plan: { id: "nt", start: 3 },
    name: "Aninha",
    font: 19,
  });
});

test("a chapter that was marked before the cloud's copy came is counted, and only once", () => {
  const today = localDay(new Date(2026, 11, 24));
  const cloud = { read: { "18:131": today }, days: { [today]: 1 }, week: { id: WEEK, ch: 1 }, xp: 10 };
  const state = join({ ...cloud, read: { "18:100": today } }, cloud);
  const counts = { days: { [today]: 2 }, week: { id: WEEK, ch: 2 }, xp: 20 };
  expect(state).toMatchObject(counts);
  expect(join(state, state)).toMatchObject(counts);
  expect(join(state, cloud)).toMatchObject(counts);
});

const entry = (more: Partial<SavedVerse>): SavedVerse => ({ topics: [], at: 10, ...more });

test.each<[string, SavedVerse, SavedVerse, string | undefined]>([
  ["the newer one", entry({ note: "old", noted: 20 }), entry({ note: "new", noted: 30, at: 5 }), "new"],
  ["a later deletion", entry({ noted: 30 }), entry({ note: "old", noted: 20 }), undefined],
  [
    "by the day when one has no time",
    entry({ note: "mine", at: 11 }),
    entry({ note: "its", noted: 9 }),
    "mine",
  ],
  ["the only one", entry({ at: 11 }), entry({ note: "its" }), "its"],
])("of two notes %s wins", (_, local, cloud, note) => {
  const { saved } = join({ saved: { "0:1:1": local } }, { saved: { "0:1:1": cloud } });
  expect(saved["0:1:1"]?.note).toBe(note);
});

test("a note replaces those that its writer has seen, whatever the clocks say, and notes that were written apart are both kept", () => {
  const first = entry({ note: "bread", noted: 90, versions: [1] });
  const longer = entry({ note: "bread\nmilk", noted: 20, versions: [1, 2] });
  const apart = entry({ note: "bread\neggs", noted: 50, versions: [1, 3] });
  const notes = (local: SavedVerse, cloud: SavedVerse) =>
    join({ saved: { "0:1:1": local } }, { saved: { "0:1:1": cloud } }).saved["0:1:1"];
  expect([notes(first, longer).note, notes(longer, first).note]).toEqual(["bread\nmilk", "bread\nmilk"]);
  const both = notes(longer, apart);
  expect(both.note).toBe("bread\nmilk\neggs");
  expect(notes(apart, longer)).toEqual(both);
  for (const known of [first, longer, apart]) expect(notes(known, both)).toEqual(both);
  // A note of an older build has neither versions nor a time.
  expect(notes(entry({ note: "salt" }), first).note).toBe("salt\nbread");
});

test("a verse keeps the topics of both devices", () => {
  const saved = (...topics: string[]) => ({ saved: { "0:1:1": entry({ topics }) } });
  expect(join(saved("fav", "u1"), saved("coragem", "fav")).saved["0:1:1"]?.topics).toEqual([
    "coragem",
    "fav",
    "u1",
  ]);
});

test("a topic that was deleted comes back only with verses, and of two plans the last one counts", () => {
  const topics = freshState().topics.filter(({ id }) => id !== "coragem");
  expect(join({}, { topics }).topics).toEqual(topics);
  const saved = { "0:1:1": entry({ topics: ["coragem"] }) };
  expect(join({ saved }, { topics }).topics).toHaveLength(topics.length + 1);
  const [old, now] = [{ plan: { id: "nt", start: 3 } }, { plan: { id: "year", start: 9 } }];
  expect([join(old, now), join(now, old)]).toMatchObject([now, now]);
});

test("a new name is kept, even if another device has written in the meantime", () => {
  const [old, now] = [
    { name: "Ana", avatar: "🦁", named: 5 },
    { name: "Aninha", avatar: "🦊", named: 9 },
  ] as const;
  expect(join(now, old)).toMatchObject(now);
  expect(join(old, now)).toMatchObject(now);
  const nameless = { ...now, name: "" };
  expect([join(old, nameless).name, join({ ...nameless, rev: 4 }, old).name]).toEqual(["", ""]);
  // A new device doesn't know the name yet, so whoever chooses an avatar there hasn't removed it.
  expect(join(nameless, old).name).toBe("Ana");
  expect(join({ ...old, named: 0 }, { ...now, named: 0 })).toMatchObject({ name: "Aninha" });
});

test("the data of one person never becomes that of another", () => {
  const state = join({ owner: "bia", read: { "0:1": 5 }, name: "Bia", theme: "light" }, {});
  expect(state).toMatchObject({ owner: "ana", read: {}, name: "Ana", theme: "light" });
});

test("devices with the same data have nothing to send each other", () => {
  const phone = { read: { "0:1": 5 }, saved: { "0:1:1": entry({ topics: ["fav"], note: "a", noted: 3 }) } };
  const cloud = freshState({ read: { "0:2": 6 }, name: "Ana" });
  const state = join(phone, cloud);
  expect(isNews(state, cloud, WEEK)).toBe(true);
  const stored = readWith(readerState, JSON.parse(JSON.stringify(state)), (place) =>
    expect.unreachable(place),
  );
  expect(isNews(join({ ...phone, font: 30, last: { b: 3, c: 1, v: 1 } }, stored), stored, WEEK)).toBe(false);
  expect(isNews(join({ plan: { id: "nt", start: 3 } }, stored), stored, WEEK)).toBe(true);
});

test("a device where it is still Sunday has nothing to send to one where it is Monday", () => {
  const sunday = localDay(new Date(2026, 11, 27));
  const read = { "18:1": sunday, "18:2": sunday + 1 };
  const days = { [sunday]: 1, [sunday + 1]: 1 };
  const cloud = freshState({ read, days, week: { id: "2026-W53", ch: 1 }, xp: 20, name: "Ana" });
  expect(isNews(join({}, cloud), cloud, WEEK)).toBe(false);
});

test("two notes whose versions an older build has stored as marks both stay", () => {
  const read = (note: string, marks: readonly number[]) =>
    readWith(readerState, { saved: { "0:1:1": { ...entry({ note, noted: 9 }), marks } } }, (place) =>
      expect.unreachable(place),
    );
  const { saved } = join(read("milk", [1, 2]), read("eggs", [1, 3]));
  expect(saved["0:1:1"]?.note?.split("\n").sort()).toEqual(["eggs", "milk"]);
});

test("damaged entries are left out, the others stay", () => {
  const places: string[] = [];
  const state = readWith(
    readerState,
    {
      read: { "0:1": 5, "no chapter": 5, "0:2": "x" },
      saved: { "0:1:1": { topics: ["fav", 7], at: 3, note: "kept" }, "0:1:2": "x" },
      hl: { "0:1:1": "red;background:url(x)", "0:1:2": "#ffe066" },
      avatar: "<img>",
      name: `${"a".repeat(23)}🦉`,
      goal: 900,
    },
    (place) => places.push(place),
  );
  expect(state).toMatchObject({
    read: { "0:1": 5 },
    saved: { "0:1:1": { topics: ["fav"], note: "kept" } },
    hl: { "0:1:2": "#ffe066" },
    avatar: "",
    name: "a".repeat(23),
    goal: 20,
  });
  expect(places).toHaveLength(6);
});
