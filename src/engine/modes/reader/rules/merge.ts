// Two devices of one person become one again: how the cloud's copy joins what this device holds.
import { bothTexts, entryOf, keep, marksOf, withMark } from "./notes";
import { weekNow } from "./reading";
import { cutName, freshState, type ReaderState, type SavedVerse } from "./state";
import { hash32 } from "./verses";

type Table<T> = Readonly<Record<string, T>>;

/** What either has; where both have something, `both` decides. */
function joined<T>(local: Table<T>, cloud: Table<T>, both: (local: T, cloud: T) => T): Record<string, T> {
  const all: Record<string, T> = { ...cloud };
  for (const [key, mine] of Object.entries(local)) {
    all[key] = Object.hasOwn(cloud, key) ? both(mine, cloud[key]) : mine;
  }
  return all;
}

type Note = Pick<SavedVerse, "note" | "noted" | "marks">;

/** The note that was written with the other one in sight, whatever the clocks said. Where neither was, nobody has
 * chosen between them, and both stay. */
function joinedNote(local: SavedVerse, cloud: SavedVerse): Note {
  if (!local.marks && !cloud.marks) return laterNote(local, cloud);
  const [mine, theirs] = [marksOf(local), marksOf(cloud)];
  if (mine.at(-1) === theirs.at(-1) && local.note === cloud.note) return cloud;
  if (follows(mine, theirs)) return local;
  return follows(theirs, mine) ? cloud : bothNotes(local, cloud);
}

/** Whether a note with these marks was written by somebody who had seen the other one. */
function follows(marks: readonly number[], others: readonly number[]): boolean {
  const last = others.at(-1);
  return last === undefined || (marks.includes(last) && marks.at(-1) !== last);
}

/** Every device that joins the same two gets the same. */
function bothNotes(local: SavedVerse, cloud: SavedVerse): Note {
  const textOf = ({ note = "" }: SavedVerse) => note;
  const isFirst =
    local.noted === cloud.noted ? textOf(local) < textOf(cloud) : (local.noted ?? 0) < (cloud.noted ?? 0);
  const [first, second] = isFirst ? [local, cloud] : [cloud, local];
  const [old, young] = [marksOf(first), marksOf(second)];
  const lasts = [old.at(-1)!, young.at(-1)!] as const;
  // The oldest may be forgotten, these two not: devices still have those very texts.
  const before = [...old, ...young].filter((mark) => !lasts.includes(mark));
  return {
    note: bothTexts(textOf(first), textOf(second)),
    noted: second.noted,
    marks: withMark([...new Set([...before, ...lasts])], hash32(lasts[0] + lasts[1])),
  };
}

/** Notes without marks: the one that changed last, also when it was deleted. Entries that don't know it go by the day on
 * which the verse was saved. */
function laterNote(local: SavedVerse, cloud: SavedVerse): Note {
  if (local.noted && cloud.noted) return local.noted >= cloud.noted ? local : cloud;
  const [first, second] = local.at >= cloud.at ? [local, cloud] : [cloud, local];
  return first.note ? first : second;
}

function joinedVerse(local: SavedVerse, cloud: SavedVerse): SavedVerse {
  const { note, noted, marks } = joinedNote(local, cloud);
  return {
    topics: [...new Set([...cloud.topics, ...local.topics])],
    at: Math.max(local.at, cloud.at),
    ...(note && { note }),
    ...(noted && { noted }),
    ...(marks && { marks }),
  };
}

function joinedVerses(local: ReaderState, cloud: ReaderState): Pick<ReaderState, "saved" | "gone"> {
  const all = { saved: {}, gone: {} };
  const keys = [cloud, local].flatMap(({ saved, gone }) => [...Object.keys(saved), ...Object.keys(gone)]);
  for (const key of new Set(keys)) {
    const [mine, theirs] = [entryOf(local, key), entryOf(cloud, key)];
    keep(all, key, mine && theirs ? joinedVerse(mine, theirs) : (mine ?? theirs)!);
  }
  return all;
}

/** What this device holds for an account that signs in: nobody's data becomes that of somebody else. */
export function claimed(local: ReaderState, uid: string): ReaderState {
  if (local.owner === uid) return local;
  if (local.owner === "") return { ...local, owner: uid, rev: -1 };
  return freshState({ theme: local.theme, font: local.font, intro: true, owner: uid });
}

/** What this device brings to a copy that has grown from all it holds: whatever that copy lacks, another device has taken
 * away. */
export function handedOver(local: ReaderState): ReaderState {
  const { days, gone, hl, read, saved, week, xp } = freshState();
  return { ...local, days, gone, hl, read, saved, week, xp, topics: [] };
}

/** The state of this device with the cloud's copy in it. `week` is the current ISO week. */
export function merged(
  local: ReaderState,
  cloud: ReaderState,
  user: { readonly uid: string; readonly name: string },
  week: string,
): ReaderState {
  const mine = claimed(local, user.uid);
  // The cloud's name, unless it was changed here since.
  const [first, second] = mine.named > cloud.named ? [mine, cloud] : [cloud, mine];
  const weeks = { mine: weekNow(mine, week), theirs: weekNow(cloud, week) };
  return {
    ...mine,
    read: joined(mine.read, cloud.read, Math.min),
    days: joined(mine.days, cloud.days, Math.max),
    ...joinedVerses(mine, cloud),
    topics: [
      ...cloud.topics,
      ...mine.topics.filter(({ id }) => !cloud.topics.some((topic) => topic.id === id)),
    ],
    hl: { ...cloud.hl, ...mine.hl },
    week: { id: week, ch: Math.max(weeks.mine.ch, weeks.theirs.ch) },
    last: mine.last ?? cloud.last,
    plan: mine.plan ?? cloud.plan,
    xp: Math.max(mine.xp, cloud.xp),
    name: first.name || second.name || cutName(user.name.split(" ")[0] ?? ""),
    avatar: first.avatar || second.avatar,
    named: first.named,
    intro: true,
  };
}

/** Whether the cloud's copy lacks something of this state. What every device decides for itself doesn't count, or two
 * devices would write in turns for ever. */
export function isNews(state: ReaderState, cloud: ReaderState, week: string): boolean {
  const shared = (one: ReaderState) => {
    const { read, days, saved, gone, topics, hl, xp, name, avatar } = one;
    const listed = [read, days, saved, gone, topics, Object.keys(hl), weekNow(one, week), xp, name, avatar];
    return JSON.stringify(listed);
  };
  return shared(state) !== shared(cloud);
}
