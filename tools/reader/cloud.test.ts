import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test, vi } from "vitest";
import { startCloud } from "./cloud.mjs";

async function open(folder?: string) {
  const cloud = await startCloud({ folder });
  onTestFinished(() => cloud.close());
  const ask = async (token: string, route: string, body?: object, origin?: string) => {
    const [method, path] = route.split(" ");
    const answer = await fetch(cloud.address + path, {
      method,
      headers: { authorization: token, ...(origin && { origin }) },
      body: body && JSON.stringify(body),
    });
    return answer.ok ? answer.json() : answer.status;
  };
  const signIn = async (who: string) => (await ask("", "POST /signin", { who })) as { token: string };
  return { ask, cloud, signIn };
}

test("each person has one state, which no older one replaces", async () => {
  const { ask, signIn } = await open();
  const [phone, tablet, friend] = [await signIn("Ana"), await signIn("Ana"), await signIn("Bia")];
  const write = (device: { token: string }, revision: number, json: string) =>
    ask(device.token, "PUT /state", { revision, json });
  expect(await write(phone, 0, '{"a":1}')).toEqual({ revision: 1 });
  expect(await write(tablet, 0, '{"a":2}')).toBe(409);
  expect(await write(tablet, 1, "no record")).toBe(400);
  expect(await ask(tablet.token, "GET /state")).toEqual({ revision: 1, json: '{"a":1}' });
  expect(await ask(friend.token, "GET /state")).toEqual({ revision: 0, json: null });
  expect(await ask("nobody", "GET /state")).toBe(401);
});

test("the ranking takes sane numbers, and a deleted person leaves it", async () => {
  const { ask, signIn } = await open();
  const [ana, bia] = [await signIn("Ana"), await signIn("Bia")];
  const score = (ch: unknown, name = "x") => ({
    week: "2026-W52",
    score: { name, avatar: "🦉", ch, streak: 1 },
  });
  await ask(ana.token, "PUT /score", score(8));
  await ask(bia.token, "PUT /score", score(1e9, "a name that is far too long for it"));
  const top = () => ask(ana.token, "GET /top?week=2026-W52&n=50");
  expect(await top()).toMatchObject([{ ch: 1189, name: "a name that is far too l" }, { ch: 8 }]);
  await ask(bia.token, "DELETE /account");
  expect(await top()).toHaveLength(1);
  expect(await ask(bia.token, "GET /state")).toBe(410);
});

test("a folder keeps everything, and pages from elsewhere get nothing", async () => {
  const folder = mkdtempSync(join(tmpdir(), "cloud-"));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const first = await open(folder);
  const { token } = await first.signIn("Ana");
  await first.ask(token, "PUT /state", { revision: 0, json: "{}" });
  await first.cloud.close();
  // A person's damaged file is renamed, and the console names it.
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  for (const [name, text] of Object.entries({ cut: '{"uid":"x","tok', empty: "null" })) {
    writeFileSync(join(folder, `${name}.json`), text);
  }
  const second = await open(folder);
  expect(warn.mock.calls.flat().join()).toMatch(/cut\.json.*empty\.json/s);
  expect(readFileSync(join(folder, "cut.json.damaged"), "utf8")).toContain("tok");
  expect(await second.ask(token, "GET /state")).toEqual({ revision: 1, json: "{}" });
  for (const origin of ["https://elsewhere.example", "null"]) {
    expect(await second.ask(token, "GET /state", undefined, origin)).toBe(403);
  }
});

test("a sign-in without a date counts until the person signs in again", async () => {
  const folder = mkdtempSync(join(tmpdir(), "cloud-"));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const ana = {
    uid: "ana",
    name: "Ana",
    email: "",
    tokens: ["undated"],
    revision: 3,
    json: "{}",
    scores: {},
  };
  writeFileSync(join(folder, "ana.json"), JSON.stringify(ana));
  const { ask, signIn } = await open(folder);
  expect(await ask("undated", "GET /state")).toMatchObject({ revision: 3 });
  await signIn("Ana");
  expect(await ask("undated", "GET /state")).toBe(401);
});

test("a sign-in ends after some months, and the person's notes stay", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  onTestFinished(() => void vi.useRealTimers());
  const { ask, signIn } = await open();
  const { token } = await signIn("Ana");
  await ask(token, "PUT /state", { revision: 0, json: '{"a":1}' });
  vi.setSystemTime(Date.now() + 60 * 86_400_000);
  expect(await ask(token, "GET /state")).toMatchObject({ revision: 1 });
  vi.setSystemTime(Date.now() + 60 * 86_400_000);
  expect(await ask(token, "GET /state")).toBe(401);
  expect(await ask((await signIn("Ana")).token, "GET /state")).toEqual({ revision: 1, json: '{"a":1}' });
});
