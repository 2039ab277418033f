import { expect, test } from "vitest";
import { addTopic, inTopic, removeTopic, setNote, toggleSave } from "./notes";
import { bestStreak, markRead, streak, unmarkRead } from "./reading";
import { freshState } from "./state";

const MONDAY = { day: 100, week: "2026-W52" };
const TUESDAY = { day: 101, week: "2026-W52" };

test("a chapter counts once, and removing its mark takes away what it has given", () => {
  const state = freshState();
  expect([markRead(state, 0, 1, MONDAY), markRead(state, 0, 1, MONDAY)]).toEqual([true, false]);
  markRead(state, 0, 2, TUESDAY);
  expect(state).toMatchObject({ days: { 100: 1, 101: 1 }, week: { ch: 2 }, xp: 20 });
  // A chapter that was marked on an earlier day doesn't change the count of this week.
  unmarkRead(state, 0, 1, TUESDAY);
  expect(state).toMatchObject({ read: { "0:2": 101 }, days: { 100: 0, 101: 1 }, week: { ch: 2 }, xp: 10 });
  unmarkRead(state, 0, 2, TUESDAY);
  expect(state).toMatchObject({ read: {}, week: { ch: 1 }, xp: 0 });
});

test("a row of days isn't over before the day is", () => {
  const state = freshState({ days: { 97: 1, 98: 2, 99: 1, 103: 1, 102: 0 } });
  expect([99, 100, 101].map((today) => streak(state, today))).toEqual([3, 3, 0]);
  expect(bestStreak(state)).toBe(3);
});

test("a clock that was set back or forward by a day doesn't end the row of days", () => {
  expect(streak(freshState({ days: { 98: 1, 99: 1, 100: 1 } }), 99)).toBe(3);
  expect(streak(freshState({ days: { 97: 1, 98: 1, 100: 1 } }), 99)).toBe(2);
});

test("a saved verse stays as long as it has a topic or a note", () => {
  const state = freshState();
  toggleSave(state, "0:1:1", "fav", 5);
  setNote(state, "0:1:1", " light ", 6, 1);
  toggleSave(state, "0:1:1", "fav", 7);
  expect(state.saved).toEqual({ "0:1:1": { topics: [], at: 5, note: "light", noted: 6, versions: [1] } });
  setNote(state, "0:1:1", "  ", 8, 2);
  expect(state.saved).toEqual({});
});

test("deleting a topic also deletes the verses that are only in this topic", () => {
  const state = freshState();
  const id = addTopic(state, "a name that is far too long for it", 9);
  expect(state.topics.at(-1)).toEqual({ id: "u9", name: "a name that is far too l", emoji: "🔖" });
  toggleSave(state, "0:1:1", id, 10);
  toggleSave(state, "0:1:2", id, 11);
  toggleSave(state, "0:1:2", "fav", 12);
  expect(inTopic(state, id).map(([key]) => key)).toEqual(["0:1:2", "0:1:1"]);
  removeTopic(state, id);
  expect(Object.keys(state.saved)).toEqual(["0:1:2"]);
});
