// Joins the cloud's copy with the record on this device, so that a person's devices know the same.
import { isoWeekId } from "./days";
import { bothTexts, entryOf, inTopic, keep, versionsOf, withVersion } from "./notes";
import { weekNow, XP_A_CHAPTER } from "./reading";
import { cutName, DEFAULT_TOPICS, freshState, type ReaderState, type SavedVerse } from "./state";
import { hash32 } from "./verses";

type Table<T> = Readonly<Record<string, T>>;

/** The entries of both tables. Where both have one under the same name, `both` decides. */
function joined<T>(local: Table<T>, cloud: Table<T>, both: (local: T, cloud: T) => T): Record<string, T> {
  const all: Record<string, T> = { ...cloud };
  for (const [key, mine] of Object.entries(local)) {
    all[key] = Object.hasOwn(cloud, key) ? both(mine, cloud[key]) : mine;
  }
  return all;
}

type Note = Pick<SavedVerse, "note" | "noted" | "versions">;

/** If one note was written by somebody who had seen the other, it replaces it, whatever the clocks say. Otherwise
 * both were changed apart, and both texts are kept. */
function joinedNote(local: SavedVerse, cloud: SavedVerse): Note {
  if (!local.versions && !cloud.versions) return laterNote(local, cloud);
  const [mine, theirs] = [versionsOf(local), versionsOf(cloud)];
  if (mine.at(-1) === theirs.at(-1) && local.note === cloud.note) return cloud;
  if (follows(mine, theirs)) return local;
  return follows(theirs, mine) ? cloud : bothNotes(local, cloud);
}

/** True when the note with `versions` was written by somebody who had seen the one with `others`. */
function follows(versions: readonly number[], others: readonly number[]): boolean {
  const last = others.at(-1);
  return last === undefined || (versions.includes(last) && versions.at(-1) !== last);
}

/** Puts two notes together. Every device gets the same text, whichever note it calls its own. */
function bothNotes(local: SavedVerse, cloud: SavedVerse): Note {
  const textOf = ({ note = "" }: SavedVerse) => note;
  const isFirst =
    local.noted === cloud.noted ? textOf(local) < textOf(cloud) : (local.noted ?? 0) < (cloud.noted ?? 0);
  const [first, second] = isFirst ? [local, cloud] : [cloud, local];
  const [old, young] = [versionsOf(first), versionsOf(second)];
  const lasts = [old.at(-1)!, young.at(-1)!] as const;
  // Old versions may be forgotten, but not the last ones of the two notes: other devices may still hold exactly these
  // texts.
  const before = [...old, ...young].filter((version) => !lasts.includes(version));
  return {
    note: bothTexts(textOf(first), textOf(second)),
    noted: second.noted,
    versions: withVersion([...new Set([...before, ...lasts])], hash32(lasts[0] + lasts[1])),
  };
}

/** Chooses between notes without versions: the one that was changed or deleted last. If that time is unknown, the day
 * counts on which the verse was saved. */
function laterNote(local: SavedVerse, cloud: SavedVerse): Note {
  if (local.noted && cloud.noted) return local.noted >= cloud.noted ? local : cloud;
  const [first, second] = local.at >= cloud.at ? [local, cloud] : [cloud, local];
  return first.note ? first : second;
}

function joinedVerse(local: SavedVerse, cloud: SavedVerse): SavedVerse {
  const { note, noted, versions } = joinedNote(local, cloud);
  return {
    topics: [...new Set([...cloud.topics, ...local.topics])],
    at: Math.max(local.at, cloud.at),
    ...(note && { note }),
    ...(noted && { noted }),
    ...(versions && { versions }),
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

function readInWeek(read: ReaderState["read"], week: string): number {
  return Object.values(read).filter((day) => isoWeekId(day) === week).length;
}

/** A new device counts from nothing, and two devices go on from the same numbers. So the chapters that both have marked
 * can show more than either has counted. */
function joinedCounts(
  local: ReaderState,
  cloud: ReaderState,
  week: string,
): Pick<ReaderState, "days" | "read" | "week" | "xp"> {
  const read = joined(local.read, cloud.read, Math.min);
  const shown: Record<string, number> = {};
  for (const day of Object.values(read)) shown[day] = (shown[day] ?? 0) + 1;
  const ch = Math.max(weekNow(local, week).ch, weekNow(cloud, week).ch, readInWeek(read, week));
  return {
    read,
    days: joined(shown, joined(local.days, cloud.days, Math.max), Math.max),
    week: { id: week, ch },
    xp: Math.max(local.xp, cloud.xp, XP_A_CHAPTER * Object.keys(read).length),
  };
}

/** The record with which a person begins when she signs in here: a guest's record becomes hers, but never that of
 * another account. */
export function claimed(local: ReaderState, uid: string): ReaderState {
  if (local.owner === uid) return local;
  if (local.owner === "") return { ...local, owner: uid, rev: -1 };
  return freshState({ theme: local.theme, font: local.font, intro: true, owner: uid });
}

/** This device has sent everything, and the cloud's copy has changed since. So whatever the copy lacks was deleted on
 * another device, and is left out here too. */
export function handedOver(local: ReaderState): ReaderState {
  const { days, gone, hl, read, saved, week, xp } = freshState();
  return { ...local, days, gone, hl, read, saved, week, xp, topics: [], plan: null };
}

/** Everything in a record that can be removed, by name. */
export function parts({ hl, plan, read, saved, topics }: ReaderState): Record<string, string> {
  const all: Record<string, string> = {};
  if (plan) all.plan = `${plan.id} ${plan.start}`;
  for (const key in hl) all[`hl ${key}`] = hl[key]!;
  for (const key in read) all[`read ${key}`] = "";
  for (const { id } of topics) all[`topic ${id}`] = "";
  for (const key in saved) for (const id of saved[key]!.topics) all[`in ${key} ${id}`] = "";
  return all;
}

/** Marks in `common` what differs from a record that is sent now. The record may arrive although no answer comes, so
 * these parts count as changed here even if they are changed back. */
export function withSent(common: Table<string>, sent: ReaderState): Table<string> {
  const mine = parts(sent);
  const names = Object.keys({ ...common, ...mine }).filter((name) => mine[name] !== common[name]);
  return { ...common, ...Object.fromEntries(names.map((name) => [name, "?"])) };
}

/** The record without the parts that `leave` names. A topic stays as long as it has verses. */
function lessParts(state: ReaderState, leave: (name: string) => boolean): ReaderState {
  const less = <T>(table: Table<T>, kind: string) =>
    Object.fromEntries(Object.entries(table).filter(([key]) => !leave(`${kind} ${key}`)));
  const saved = Object.fromEntries(
    Object.entries(state.saved).map(([key, entry]) => [
      key,
      { ...entry, topics: entry.topics.filter((id) => !leave(`in ${key} ${id}`)) },
    ]),
  );
  const left = { ...state, saved, hl: less(state.hl, "hl"), read: less(state.read, "read") };
  left.topics = state.topics.filter(({ id }) => !leave(`topic ${id}`) || inTopic(left, id).length > 0);
  return leave("plan") ? { ...left, plan: null } : left;
}

/** Both this device and another one have changed something since they held the same, which `common` names. What was
 * changed here is left out of the cloud's copy, and everything else out of this record, so nothing that was removed
 * comes back. */
export function apart(
  local: ReaderState,
  cloud: ReaderState,
  common: Table<string>,
): [local: ReaderState, cloud: ReaderState] {
  const mine = parts(local);
  const isChanged = (name: string) => mine[name] !== common[name];
  return [
    lessParts(local, (name) => !isChanged(name)),
    // Of two plans the later one counts, whoever chose it.
    lessParts(cloud, (name) => isChanged(name) && !(name === "plan" && local.plan)),
  ];
}

/** Every record begins with the same topics. One that the cloud's copy lacks was deleted there, and comes back only
 * with verses. */
function isLeftOver(state: ReaderState, id: string): boolean {
  return DEFAULT_TOPICS.some((topic) => topic.id === id) && inTopic(state, id).length === 0;
}

/** The plan that was chosen last. On the same day, this device's. */
function laterPlan(local: ReaderState["plan"], cloud: ReaderState["plan"]): ReaderState["plan"] {
  return local && cloud && cloud.start > local.start ? cloud : (local ?? cloud);
}

/** Joins the record of this device with the cloud's copy. `week` is the current ISO week. */
export function merged(
  local: ReaderState,
  cloud: ReaderState,
  user: { readonly uid: string; readonly name: string },
  week: string,
): ReaderState {
  const mine = claimed(local, user.uid);
  // The newer of the two names counts.
  const [first, second] = mine.named > cloud.named ? [mine, cloud] : [cloud, mine];
  // On a new device, who has only chosen an avatar hasn't removed her name.
  const isRemoved = first.named > 0 && (first === cloud || mine.rev >= 0);
  return {
    ...mine,
    ...joinedCounts(mine, cloud, week),
    ...joinedVerses(mine, cloud),
    topics: [
      ...cloud.topics,
      ...mine.topics.filter(
        ({ id }) => !cloud.topics.some((topic) => topic.id === id) && !isLeftOver(mine, id),
      ),
    ],
    hl: { ...cloud.hl, ...mine.hl },
    last: mine.last ?? cloud.last,
    plan: laterPlan(mine.plan, cloud.plan),
    name: first.name || (isRemoved ? "" : second.name || cutName(user.name.split(" ")[0] ?? "")),
    avatar: first.avatar || second.avatar,
    named: first.named,
    intro: true,
  };
}

/** True when the cloud's copy lacks something of this record. Settings that each device has for itself don't count,
 * since otherwise two devices would overwrite each other for ever. A copy that was written where it is another week has
 * no count of this one, but its chapters show it. */
export function isNews(state: ReaderState, cloud: ReaderState, week: string): boolean {
  const shared = (one: ReaderState) => {
    const { read, days, saved, gone, topics, hl, plan, xp, name, avatar } = one;
    const ch = Math.max(weekNow(one, week).ch, readInWeek(read, week));
    const listed = [read, days, saved, gone, topics, hl, plan, ch, xp, name, avatar];
    return JSON.stringify(listed);
  };
  return shared(state) !== shared(cloud);
}
