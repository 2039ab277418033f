import { createServer, type IncomingMessage, type Server, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { LeaderboardClient } from "./leaderboard-client";

const ENTRY = { name: "A captain with a long name", lights: 12, time: 75, platform: "web" };

let server: Server;
let service: string;
let asked: { url: string; body: unknown }[];
let answer: (response: ServerResponse) => void;

async function readBody(request: IncomingMessage): Promise<unknown> {
  let text = "";
  for await (const piece of request) text += piece;
  return JSON.parse(text);
}

beforeEach(async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  asked = [];
  answer = (response) => response.end("{}");
  server = createServer(async (request, response) => {
    asked.push({ url: request.url ?? "", body: await readBody(request) });
    answer(response);
  });
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  service = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterEach(() => {
  server.close();
});

const client = () => new LeaderboardClient({ projectId: "p", apiKey: "k" }, service);

test("without a configuration no request is sent", async () => {
  const off = new LeaderboardClient({}, service);
  expect(off.enabled).toBe(false);
  expect(await off.submitScore(ENTRY)).toBe(false);
  expect(await off.fetchTopScores()).toEqual([]);
  expect(asked).toEqual([]);
});

test("a score is sent as a document, even if the database answers nothing", async () => {
  answer = (response) => response.end();
  expect(await client().submitScore(ENTRY)).toBe(true);
  expect(asked).toEqual([
    {
      url: "/v1/projects/p/databases/(default)/documents/scores?key=k",
      body: {
        fields: {
          name: { stringValue: "A captain with a" },
          lights: { integerValue: "12" },
          time: { integerValue: "75" },
          platform: { stringValue: "web" },
          day: { stringValue: "" },
          createdAt: { timestampValue: expect.stringMatching(/^\d{4}-.*Z$/) },
        },
      },
    },
  ]);
});

test("the rows of a day's board keep the database's order", async () => {
  answer = (response) =>
    response.end(
      JSON.stringify([
        { readTime: "now" },
        { document: { fields: { name: { stringValue: "Ana" }, lights: { integerValue: "9" } } } },
        { document: {} },
        { document: { fields: { name: { stringValue: `\u202e ${"Bia 🦉".repeat(9)}` } } } },
      ]),
    );
  expect(await client().fetchTopScores(5, "20250305")).toEqual([
    { name: "Ana", lights: 9, time: 0, platform: "" },
    { name: "?", lights: 0, time: 0, platform: "" },
    { name: "Bia 🦉Bia 🦉Bia 🦉", lights: 0, time: 0, platform: "" },
  ]);
  expect(asked[0]).toMatchObject({
    url: "/v1/projects/p/databases/(default)/documents:runQuery?key=k",
    body: {
      structuredQuery: {
        where: { fieldFilter: { op: "EQUAL", value: { stringValue: "20250305" } } },
        orderBy: [{ field: { fieldPath: "lights" } }, { field: { fieldPath: "time" } }],
        limit: 5,
      },
    },
  });
});

test.each([
  ["refuses", (response: ServerResponse) => response.writeHead(403).end("{}")],
  ["hangs up", (response: ServerResponse) => response.destroy()],
  ["answers rubbish", (response: ServerResponse) => response.end("<html>")],
  ["answers something else", (response: ServerResponse) => response.end('{"rows":1}')],
])("a board that %s is empty", async (_what, misbehave) => {
  answer = misbehave;
  expect(await client().fetchTopScores()).toEqual([]);
});
