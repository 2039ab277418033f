import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type CloudBackend, CloudRefusal, type CloudUser, type LocalCopy } from "./backend";
import { CloudSync } from "./cloud-sync";

const ANA: CloudUser = { uid: "ana", name: "Ana Souza", email: "ana@example.com" };
const SCORE = { name: "Ana", avatar: "🦉", ch: 1, streak: 1, total: 1 };

/** A cloud whose copy is a list of words, and devices that add theirs to it. */
function makeCloud() {
  const cloud = { words: "", revision: 0, online: true, hangs: false, deleted: false, calls: [] as string[] };
  const call = async <T>(name: string, answer: () => T): Promise<T> => {
    cloud.calls.push(name);
    if (cloud.hangs && name !== "top") await new Promise(() => {});
    if (!cloud.online) throw new Error("offline");
    if (cloud.deleted) throw new CloudRefusal("account deleted");
    return answer();
  };
  const makeDevice = (signedIn = true) => {
    let user = signedIn ? ANA : null;
    const device = { words: "", revision: -1, unsent: false };
    const add = (word: string) => {
      device.words = [...new Set([...device.words.split(" "), word])].filter(Boolean).sort().join(" ");
    };
    const local: LocalCopy = {
      get revision() {
        return device.revision;
      },
      get unsent() {
        return device.unsent;
      },
      export: () => device.words,
      claim: () => {},
      adopt: (_user, copy, revision) => {
        for (const word of (copy ?? "").split(" ")) add(word);
        Object.assign(device, { revision, unsent: device.words !== (copy ?? "") });
      },
      stored: (_uid, revision, json) => Object.assign(device, { revision, unsent: device.words !== json }),
      reset: () => Object.assign(device, { words: "", revision: -1, unsent: true }),
      forget: () => Object.assign(device, { words: "", revision: -1, unsent: true }),
    };
    const backend: CloudBackend = {
      user: () => user,
      signInGoogle: () =>
        call("in", () => {
          user = ANA;
          return ANA;
        }),
      signOutAll: () => {
        user = null;
      },
      deleteAccount: () =>
        call("delete", () => {
          user = null;
          cloud.words = "";
        }),
      loadState: () => call("load", () => ({ revision: cloud.revision, json: cloud.words || null })),
      saveState: (json, revision) =>
        call("save", () => {
          if (revision !== cloud.revision) throw new CloudRefusal("newer copy");
          cloud.words = json;
          return ++cloud.revision;
        }),
      putScore: () => call("score", () => undefined),
      topScores: () => call("top", () => []),
    };
    const sync = new CloudSync(backend, local);
    const write = (word: string) => {
      add(word);
      device.unsent = true;
      sync.saveState();
    };
    return { device, sync, write };
  };
  return { cloud, makeDevice };
}

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "warn").mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
});

test("a burst of changes reaches the cloud in one write, and the ranking with it", async () => {
  const { cloud, makeDevice } = makeCloud();
  const { sync, write } = makeDevice();
  sync.start();
  await wait(0);
  cloud.calls.length = 0;
  for (let i = 0; i < 10; i++) {
    write(`w${i}`);
    await wait(1000);
  }
  expect(cloud.calls).toEqual([]);
  sync.push("2026-W52", SCORE);
  await wait(2999);
  expect(cloud.calls).toEqual([]);
  await wait(1);
  expect(cloud.calls).toEqual(["save", "score"]);
  expect(cloud.words.split(" ")).toHaveLength(10);
});

test("two devices lose nothing that the other has written", async () => {
  const { cloud, makeDevice } = makeCloud();
  const [phone, tablet] = [makeDevice(), makeDevice()];
  phone.sync.start();
  tablet.sync.start();
  phone.write("phone");
  await wait(5000);
  tablet.write("tablet");
  await wait(5000);
  expect(cloud.words).toBe("phone tablet");
  phone.write("again");
  await wait(5000);
  expect(cloud.words).toBe("again phone tablet");
  const told = vi.fn();
  tablet.sync.onCopy(told);
  for (let i = 0; i < 2; i++) {
    tablet.sync.meet();
    await wait(0);
  }
  expect(tablet.device.words).toBe("again phone tablet");
  // The second time there was no news.
  expect(told).toHaveBeenCalledTimes(1);
});

test("a copy that arrives late is left out when another window has joined a newer one", async () => {
  const { cloud, makeDevice } = makeCloud();
  Object.assign(cloud, { words: "old", revision: 4 });
  const { device, sync } = makeDevice();
  sync.start();
  while (!cloud.calls.includes("load")) await Promise.resolve();
  Object.assign(device, { words: "new", revision: 5 });
  await wait(0);
  expect(device).toMatchObject({ words: "new", revision: 5 });
});

test("nothing is written before the cloud's copy was read", async () => {
  const { cloud, makeDevice } = makeCloud();
  cloud.words = "years of notes";
  cloud.revision = 7;
  cloud.online = false;
  const { device, sync, write } = makeDevice();
  const silent = makeDevice();
  for (const each of [sync, silent.sync]) each.start();
  write("new");
  await wait(10_000);
  expect(cloud.calls).not.toContain("save");
  cloud.online = true;
  await wait(30_000);
  expect(device.words).toBe("new notes of years");
  expect(cloud.words).toBe("new notes of years");
  // A device that has nothing to send tries again, too.
  expect(silent.device.words).toContain("notes of years");
});

test("the ranking doesn't wait for a connection that never answers", async () => {
  const { cloud, makeDevice } = makeCloud();
  const { sync, write } = makeDevice();
  sync.start();
  await wait(0);
  cloud.hangs = true;
  write("note");
  const ranking = vi.fn();
  sync.top("2026-W52").then(ranking);
  await wait(10_000);
  expect(ranking).toHaveBeenCalledWith([]);
});

test("signing out waits for the last write, and doesn't happen without it", async () => {
  const { cloud, makeDevice } = makeCloud();
  const { device, sync, write } = makeDevice();
  sync.start();
  await wait(0);
  cloud.online = false;
  write("note");
  await expect(sync.signOut()).rejects.toThrow("offline");
  expect([sync.uid, device.words]).toEqual(["ana", "note"]);
  cloud.online = true;
  await sync.signOut();
  expect([sync.uid, device.words, cloud.words]).toEqual(["", "", "note"]);
});

test("signing out gives up when the connection never answers", async () => {
  const { cloud, makeDevice } = makeCloud();
  const { sync } = makeDevice();
  cloud.hangs = true;
  sync.start();
  const tell = vi.fn();
  sync.signOut().catch(tell);
  await wait(10_000);
  expect(tell).toHaveBeenCalled();
  expect(sync.uid).toBe("ana");
});

test("a deleted account stays deleted", async () => {
  const { cloud, makeDevice } = makeCloud();
  const { device, sync, write } = makeDevice();
  sync.start();
  write("note");
  await wait(5000);
  write("one more");
  await sync.deleteAccount();
  sync.saveState();
  await wait(60_000);
  expect([sync.uid, device.words, cloud.words]).toEqual(["", "", ""]);
});

test("an account can be deleted again when the first answer was lost", async () => {
  const { cloud, makeDevice } = makeCloud();
  const { device, sync, write } = makeDevice();
  sync.start();
  write("note");
  await wait(5000);
  cloud.deleted = true;
  await sync.deleteAccount();
  expect([sync.uid, device.words]).toEqual(["", ""]);
});

test("without an online service everybody is a guest", async () => {
  const sync = new CloudSync(null, {} as LocalCopy);
  expect([sync.start(), sync.canSignIn, await sync.top("2026-W52")]).toEqual([false, false, null]);
  await expect(sync.signIn()).rejects.toThrow("sem nuvem");
});
