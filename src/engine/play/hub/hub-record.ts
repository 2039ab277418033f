// What is stored of the hub: the player's items and friends, and how the player left the place.
import campaign from "@game/campaign.json";
import { amount, type Check, fields, like, listOf, tableOf } from "../../core/checks";
import type { EntityDef, LevelDef, Vec3 } from "../../level/level-def";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";

/** A character whom the player has helped in a level behind a door. */
export interface FriendRecord {
  readonly id: string;
  /** The name, not yet translated. */
  readonly name: string;
  readonly look: string;
  /** The level in which the player has helped. */
  readonly level: string;
  readonly thanks: readonly string[];
  /** True once the player has talked to the friend in the hub. */
  met: boolean;
}

export interface HubSave {
  /** The signature of the level's layout. The indexes below count only for this layout. */
  sig: string;
  /** The part of the map that the player has seen. */
  seen: string;
  wellsOn: number[];
  items: Record<string, number>;
  /** The indexes of entities that were taken, defeated or swept away, or that have walked away. */
  gone: number[];
  /** The indexes of hidden characters who have appeared. */
  shown: number[];
  traded: number[];
  colors: string[];
  /** Tells for each group of blocks whether it is hidden. */
  groups: Record<string, boolean>;
  stars: number;
  friends: Record<string, FriendRecord>;
  /** The index of the well that was used last, or -1. */
  well: number;
  pos: Vec3 | null;
}

const FRESH: HubSave = {
  sig: "",
  seen: "",
  wellsOn: [],
  items: {},
  gone: [],
  shown: [],
  traded: [],
  colors: [],
  groups: {},
  stars: 0,
  friends: {},
  well: -1,
  pos: null,
};
const NOBODY: FriendRecord = { id: "", name: "", look: "", level: "", thanks: [], met: false };

const place: Check<Vec3 | null> = (value = null) => {
  if (value === null) return null;
  return Array.isArray(value) && value.length === 3 && value.every(Number.isFinite)
    ? (value as Vec3)
    : undefined;
};

const hubCheck: Check<HubSave> = fields(FRESH, {
  wellsOn: listOf(amount(0)),
  items: tableOf(amount(0)),
  gone: listOf(amount(0)),
  shown: listOf(amount(0)),
  traded: listOf(amount(0)),
  colors: listOf(like("")),
  groups: tableOf(like(false)),
  friends: tableOf(fields(NOBODY, { thanks: listOf(like("")) })),
  well: amount(-1, -1),
  pos: place,
});

const { hub = "world" }: { title: string; hub?: string } = campaign;
export const HUB = new StoredRecord(storageKey(`hub-${hub}`), "earned", hubCheck);

export function signatureOf({ blocks, entities }: LevelDef): string {
  return `${entities.length}:${blocks.length}:${entities.map(({ type }) => type[0]).join("")}`;
}

/** Gives a record that suits the level's current layout. If the layout has changed, only the player's colours, friends
 * and items are kept. */
export function ofLayout(save: Readonly<HubSave>, sig: string): HubSave {
  const { colors, friends, items } = save;
  return structuredClone(save.sig === sig ? save : { ...FRESH, sig, colors, friends, items });
}

/** Adds to the stored record what this window has changed since `before`. Another window may have changed the record
 * in the meantime. */
export function withChanges(
  stored: Readonly<HubSave>,
  before: Readonly<HubSave>,
  now: Readonly<HubSave>,
): HubSave {
  const items = { ...stored.items };
  for (const [id, n] of Object.entries(now.items)) {
    items[id] = Math.max(0, (items[id] ?? 0) + n - (before.items[id] ?? 0));
  }
  const groups = { ...stored.groups };
  for (const [group, hidden] of Object.entries(now.groups)) {
    if (hidden !== before.groups[group]) groups[group] = hidden;
  }
  return {
    ...stored,
    sig: now.sig,
    items,
    groups,
    gone: changedList(stored.gone, before.gone, now.gone),
    shown: changedList(stored.shown, before.shown, now.shown),
    traded: changedList(stored.traded, before.traded, now.traded),
    colors: changedList(stored.colors, before.colors, now.colors),
    seen: now.seen === before.seen ? stored.seen : now.seen,
    pos: String(now.pos) === String(before.pos) ? stored.pos : now.pos,
  };
}

function changedList<T>(stored: readonly T[], before: readonly T[], now: readonly T[]): T[] {
  const kept = stored.filter((each) => now.includes(each) || !before.includes(each));
  return [...kept, ...now.filter((each) => !before.includes(each) && !kept.includes(each))];
}

const STAYING = new Set("door deco well sign lever portal checkpoint node light".split(" "));

/** Tells whether an entity can be taken, defeated or swept away for good, or can walk away. */
export function canGo({ components, type }: EntityDef): boolean {
  const returns = components?.some((part) => part.type === "collect" && Number(part.respawn) > 0);
  return !STAYING.has(type) && !returns;
}
