// Two devices with two windows each do some thousand random steps. Every word that somebody has written must survive
// until she deletes it herself.
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { makeRng } from "../../core/random";
import { storageKey } from "../../platform/config";
import type { KeyValueStorage } from "../../platform/storage";
import { SharedStorage } from "../../platform/storage-for-tests";
import type { CloudBackend, CloudUser } from "./cloud/backend";
import type { CloudSync } from "./cloud/cloud-sync";
import type { Draft } from "./note-drafts";
import type { ReaderState } from "./rules/state";
import type { ReaderStore } from "./store";

const ANA: CloudUser = { uid: "ana", name: "Ana Souza", email: "ana@example.com" };
const VERSES = ["0:1:1", "0:1:2", "18:23:4"] as const;
const HOUR = 3_600_000;
const STEPS = 4000;
const CUT = "…";
const RECORD = storageKey("bible");

interface Cloud {
  json: string;
  revision: number;
}

interface Device {
  readonly shared: SharedStorage;
  /** The device's storage, read without opening a window of the reader. */
  readonly disk: KeyValueStorage;
  /** How many milliseconds this device's clock is ahead of the others. */
  readonly ahead: number;
  online: boolean;
}

/** One window of the reader, from its opening to its end. It loads its own copy of the code. */
interface Page {
  readonly device: Device;
  readonly store: ReaderStore;
  readonly sync: CloudSync;
  /** Tells this window that the other one has changed the storage. */
  hear(): void;
  /** The window closes after this number of writes. */
  writes: number;
  /** The note that is open for writing. */
  sheet: (Draft & { readonly key: string }) | null;
}

function makeDevice(ahead: number): Device {
  const shared = new SharedStorage();
  return { shared, disk: shared.window(() => {}), ahead, online: true };
}

const isGone = (page: Page) => page.writes < 0;

/** The window may close in the middle of the action, which then throws an error. */
function whileOpen(page: Page, act: () => void): void {
  try {
    act();
  } catch (error) {
    if (!isGone(page)) throw error;
  }
}

async function openPage(device: Device, cloud: Cloud, random: () => number): Promise<Page> {
  vi.resetModules();
  const write = (change: () => void) => {
    if (--page.writes < 0) throw new Error("closed");
    change();
  };
  const seen = device.shared.window(() => {
    if (!isGone(page)) whileOpen(page, () => page.hear());
  });
  const storage = {
    getItem: seen.getItem,
    setItem: (key: string, text: string) => write(() => seen.setItem(key, text)),
    removeItem: (key: string) => write(() => seen.removeItem(key)),
  };
  vi.doMock("../../platform/platform", () => ({ platform: { storage } }));
  const { ReaderStore } = await import("./store");
  const { CloudSync } = await import("./cloud/cloud-sync");
  const { CloudRefusal } = await import("./cloud/backend");
  const { lookAgain } = await import("../../platform/stored-record");

  /** Asks the cloud. It may receive the request although its answer never arrives. */
  const ask = async <T>(answer: () => T): Promise<T> => {
    const travel = async () => {
      await new Promise((arrive) => setTimeout(arrive, 3000 * random()));
      if (isGone(page)) await new Promise(() => {});
      if (!device.online) throw new Error("offline");
    };
    await travel();
    const said = answer();
    await travel();
    return said;
  };
  const backend = {
    user: () => ANA,
    loadState: (known: number) =>
      ask(() => ({ revision: cloud.revision, json: known === cloud.revision ? null : cloud.json })),
    saveState: (json: string, revision: number) =>
      ask(() => {
        if (revision !== cloud.revision) throw new CloudRefusal("newer copy");
        cloud.json = json;
        return ++cloud.revision;
      }),
  } as unknown as CloudBackend;
  const store = new ReaderStore();
  const sync = new CloudSync(backend, store);
  const page: Page = {
    device,
    store,
    sync,
    hear: lookAgain,
    writes: Number.POSITIVE_INFINITY,
    sheet: null,
  };
  store.onChange(() => sync.saveState());
  sync.start();
  return page;
}

const stateOf = (json?: string) => JSON.parse(json || "{}") as Partial<ReaderState>;
const notesIn = (json?: string) =>
  Object.entries(stateOf(json).saved ?? {})
    .map(([key, { note }]) => [key, note])
    .sort();
const wordsIn = (text = "") => text.split(/\s+/).filter(Boolean);

beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2026, 5, 1) });
  vi.spyOn(console, "warn").mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.doUnmock("../../platform/platform");
  vi.resetModules();
});

/** How often each action is picked. */
const ODDS = {
  open: 20,
  type: 20,
  writeAnew: 2,
  finish: 14,
  cancel: 2,
  tapBeside: 3,
  save: 4,
  hear: 20,
  meet: 6,
  flush: 4,
  connect: 5,
  close: 1,
  damage: 1,
} as const;
const HAPPENINGS = (Object.keys(ODDS) as (keyof typeof ODDS)[]).flatMap((name) =>
  Array<typeof name>(ODDS[name]).fill(name),
);

test.each([5, 19, 27])("no word is lost between two windows and two devices (%i)", async (seed) => {
  const random = makeRng(seed * 7919);
  const below = (count: number) => Math.floor(random() * count);
  const pick = <T>(list: readonly T[]): T => list[below(list.length)];
  vi.spyOn(Math, "random").mockImplementation(random);

  const cloud: Cloud = { json: "", revision: 0 };
  const devices = [0, HOUR].map(makeDevice);
  const pages: Page[] = [];
  for (const device of [...devices, ...devices]) pages.push(await openPage(device, cloud, random));

  /** Words that were typed and not deleted by their writer. */
  const kept = new Set<string>();
  let typed = 0;
  const write = (page: Page, edit: (text: string, word: string) => string) => {
    const { sheet, store } = page;
    if (!sheet) return;
    const word = `w${++typed}`;
    const text = edit(sheet.text, word);
    page.sheet = { ...sheet, text };
    store.drafts.keep(sheet.key, { text, before: sheet.before }, sheet.text);
    if (text.includes(word)) kept.add(word);
  };
  const closeSheet = (page: Page) => {
    const { sheet } = page;
    page.sheet = null;
    return sheet;
  };

  const happen: Readonly<Record<keyof typeof ODDS, (page: Page) => void>> = {
    open: (page) => {
      const key = pick(VERSES);
      page.sheet ??= { key, ...page.store.openNote(key) };
    },
    type: (page) => write(page, (text, word) => `${text}${pick([" ", "\n"])}${word}`),
    writeAnew: (page) => {
      for (const word of wordsIn(page.sheet?.text)) kept.delete(word);
      write(page, (_, word) => pick(["", word]));
    },
    finish: (page) => {
      const sheet = closeSheet(page);
      if (sheet) page.store.finishNote(sheet.key, sheet);
    },
    cancel: (page) => {
      const sheet = closeSheet(page);
      if (!sheet) return;
      const before = wordsIn(sheet.before);
      for (const word of wordsIn(sheet.text)) if (!before.includes(word)) kept.delete(word);
      page.store.drafts.drop(sheet.key, sheet.text);
    },
    tapBeside: closeSheet,
    save: ({ store }) => store.toggleSave([pick(VERSES)], "fav"),
    hear: (page) => page.hear(),
    meet: ({ sync }) => sync.meet(),
    flush: ({ sync }) => void sync.flush(),
    connect: ({ device }) => {
      device.online = !device.online;
    },
    // The window closes at once, or during its next writes.
    close: (page) => {
      page.device.shared.settle();
      page.writes = below(3) - 1;
    },
    damage: ({ device }) => damage(device),
  };

  /** Damages the record on the device, but only parts that the cloud has too. Nobody could bring back anything
   * else. */
  function damage({ disk, shared }: Device): void {
    shared.settle();
    const text = disk.getItem(RECORD) ?? CUT;
    if (text.endsWith(CUT)) return;
    const state = stateOf(text);
    if (!state.unsent && state.rev === cloud.revision && random() < 0.3) {
      disk.setItem(RECORD, text.slice(0, text.length / 2) + CUT);
      shared.settle();
      return;
    }
    const key = pick(VERSES);
    const entry = state.saved?.[key];
    if (!entry || JSON.stringify(entry) !== JSON.stringify(stateOf(cloud.json).saved?.[key])) return;
    const broken = pick<unknown>([7, { ...entry, note: 7 }, { ...entry, versions: 7 }]);
    disk.setItem(RECORD, JSON.stringify({ ...state, saved: { ...state.saved, [key]: broken } }));
    shared.settle();
  }

  for (let step = 0; step < STEPS; step++) {
    const at = below(pages.length);
    const page = pages[at];
    const now = Date.now();
    vi.setSystemTime(now + page.device.ahead);
    whileOpen(page, () => happen[pick(HAPPENINGS)](page));
    // A change that a closed window made last must reach the storage before the next window opens.
    if (page.writes < Number.POSITIVE_INFINITY) page.device.shared.settle();
    vi.setSystemTime(now);
    if (isGone(page)) {
      // The timers of a closed window still run here, and would try to send for ever.
      page.sync.user = null;
      pages[at] = await openPage(page.device, cloud, random);
    }
    const pause = pick([0, 0, 200, 2000, 9000]);
    if (pause > 0) for (const { shared } of devices) shared.settle();
    await vi.advanceTimersByTimeAsync(pause);
  }

  for (const device of devices) device.online = true;
  for (let round = 0; round < 5; round++) {
    for (const page of pages) {
      page.writes = Number.POSITIVE_INFINITY;
      page.device.shared.settle();
      page.hear();
      page.sync.meet();
      await vi.advanceTimersByTimeAsync(60_000);
      page.device.shared.settle();
    }
  }
  const notes = notesIn(cloud.json);
  for (const { disk } of devices) expect(notesIn(disk.getItem(RECORD)!)).toEqual(notes);
  const drafts = devices.map(({ disk }) => disk.getItem(`${RECORD}.drafts`));
  const found = new Set<string>(JSON.stringify([notes, drafts]).match(/w\d+/g));
  expect(kept.size).toBeGreaterThan(0);
  expect([...kept].filter((word) => !found.has(word))).toEqual([]);
});

test("what was removed doesn't come back because a page was turned elsewhere or an answer was lost", async () => {
  const cloud: Cloud = { json: "", revision: 0 };
  const open = () => openPage(makeDevice(0), cloud, () => 0.5);
  const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);
  const phone = await open();
  const plan = { id: "nt", start: 3 };
  phone.store.change((state) => Object.assign(state, { plan }));
  phone.store.setHighlight(VERSES, "#ffe066");
  await wait(20_000);
  const tablet = await open();
  await wait(20_000);
  expect(tablet.store.state).toMatchObject({ plan, hl: phone.store.state.hl });
  phone.store.change((state) => Object.assign(state, { plan: null }));
  phone.store.setHighlight(VERSES, "");
  await wait(20_000);
  tablet.store.setLast({ b: 0, c: 2, v: 1 });
  await wait(20_000);
  phone.sync.meet();
  await wait(20_000);
  for (const { store } of [phone, tablet]) expect(store.state).toMatchObject({ plan: null, hl: {} });

  // Both are open side by side, and neither has heard of the other's last change.
  phone.store.setHighlight(VERSES, "#ffe066");
  await wait(20_000);
  tablet.sync.meet();
  await wait(20_000);
  phone.store.setHighlight(VERSES.slice(0, 1), "");
  await wait(20_000);
  tablet.store.setHighlight(VERSES.slice(1), "");
  tablet.store.toggleSave(VERSES, "fav");
  await wait(20_000);
  phone.sync.meet();
  await wait(20_000);
  for (const { store } of [phone, tablet]) expect(store.state.hl).toEqual({});

  phone.store.setHighlight(VERSES, "#ffe066");
  await wait(6000);
  phone.device.online = false;
  await wait(2000);
  expect(stateOf(cloud.json).hl).toEqual(phone.store.state.hl);
  phone.store.setHighlight(VERSES, "");
  for (let c = 1; c < 9; c++) {
    phone.store.setLast({ b: 0, c, v: 1 });
    await wait(20_000);
  }
  // The window closes, and the next one hears what has arrived.
  phone.sync.user = null;
  phone.device.shared.settle();
  const next = await openPage(phone.device, cloud, () => 0.5);
  phone.device.online = true;
  await wait(60_000);
  expect([next.store.state.hl, stateOf(cloud.json).hl]).toEqual([{}, {}]);
});

test("what one window writes while another one signs out or in is kept", async () => {
  const device = makeDevice(0);
  const open = () => openPage(device, { json: "", revision: 0 }, () => 0.5);
  const [{ store: one }, { store: two }] = [await open(), await open()];
  device.shared.settle();
  one.reset();
  two.setNote(VERSES[0], "out");
  device.shared.settle();
  expect(two.state).toMatchObject({ owner: "", saved: {} });
  for (const store of [one, two]) store.claim(ANA.uid);
  two.setNote(VERSES[1], "in");
  device.shared.settle();
  expect(one.state.saved).toMatchObject({ [VERSES[0]]: { note: "out" }, [VERSES[1]]: { note: "in" } });
});
