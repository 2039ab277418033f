// Two devices of one person become one again: how the cloud's copy joins what this device holds.
import { weekNow } from "./reading";
import { cutName, freshState, type ReaderState, type SavedVerse } from "./state";

type Table<T> = Readonly<Record<string, T>>;

/** What either has; where both have something, `both` decides. */
function joined<T>(local: Table<T>, cloud: Table<T>, both: (local: T, cloud: T) => T): Record<string, T> {
  const all: Record<string, T> = { ...cloud };
  for (const [key, mine] of Object.entries(local)) {
    all[key] = Object.hasOwn(cloud, key) ? both(mine, cloud[key]!) : mine;
  }
  return all;
}

/** The note that changed last wins, also when it was deleted. Entries that don't know it go by the day on which the
 * verse was saved. */
function newerNote(local: SavedVerse, cloud: SavedVerse): Pick<SavedVerse, "note" | "noted"> {
  if (local.noted && cloud.noted) {
    const { note, noted } = local.noted >= cloud.noted ? local : cloud;
    return { ...(note && { note }), noted };
  }
  const [first, second] = local.at >= cloud.at ? [local, cloud] : [cloud, local];
  const { note, noted } = first.note ? first : second;
  return { ...(note && { note }), ...(noted && { noted }) };
}

function joinedVerse(local: SavedVerse, cloud: SavedVerse): SavedVerse {
  return {
    topics: [...new Set([...cloud.topics, ...local.topics])],
    at: Math.max(local.at, cloud.at),
    ...newerNote(local, cloud),
  };
}

/** What this device holds for an account that signs in: nobody's data becomes that of somebody else. */
export function claimed(local: ReaderState, uid: string): ReaderState {
  if (local.owner === uid) return local;
  if (local.owner === "") return { ...local, owner: uid, rev: -1 };
  return freshState({ theme: local.theme, font: local.font, intro: true, owner: uid });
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
    saved: joined(mine.saved, cloud.saved, joinedVerse),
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
    const { read, days, saved, topics, hl, xp, name, avatar } = one;
    return JSON.stringify([read, days, saved, topics, Object.keys(hl), weekNow(one, week), xp, name, avatar]);
  };
  return shared(state) !== shared(cloud);
}
