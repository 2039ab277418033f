// The reader's cloud on one's own machine: accounts, one state a person with a revision, weekly scores.
//   node tools/reader/cloud.mjs --port 5179 --data out/cloud      without --data it forgets everything when it ends
// Plain JavaScript that needs nothing but Node. Whoever can open a page here can sign in under any name: it stands in
// for a real service where people develop and test, and answers this machine alone.
import { randomUUID } from "node:crypto";
import { mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { createServer } from "node:http";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import { parseArgs } from "node:util";

const LONGEST_BODY = 4e6;
const LONGEST_NAME = 24;
const MOST_ROWS = 50;
const MOST_CHAPTERS = 1189;
const SIGN_IN_LASTS = 90 * 24 * 60 * 60 * 1000;

const fail = (status) => Object.assign(new Error(String(status)), { status });
const whole = (value, max) => Math.min(max, Math.max(0, Math.floor(Number(value)) || 0));
const line = (value, max) =>
  typeof value === "string" ? [...value.replace(/\p{C}/gu, "")].slice(0, max).join("").trim() : "";

/** The secret word of a sign-in. It holds the time at which it was made, because a sign-in ends after some months. An
 * old one without a time counts until the person signs in again. */
const newToken = () => `${randomUUID()} ${Date.now()}`;
const ageOf = (token) => Date.now() - Number(token.split(" ")[1]);

/** Everybody who has an account. All data of a person is in one record, so that deleting the record deletes
 * everything. Then only the secret words of her sign-ins are kept: they tell her other devices that the account was
 * deleted. */
class People {
  records = new Map();

  constructor(folder) {
    this.folder = folder;
    if (!folder) return;
    mkdirSync(folder, { recursive: true });
    for (const name of readdirSync(folder).filter((each) => each.endsWith(".json")))
      this.read(join(folder, name));
  }

  /** Reads one person's file. A damaged one is renamed, so that the server still starts for everybody else. */
  read(file) {
    try {
      const person = JSON.parse(readFileSync(file, "utf8"));
      if (typeof person.uid !== "string" || !Array.isArray(person.tokens)) throw new Error("no person in it");
      this.records.set(person.uid, person);
    } catch (error) {
      renameSync(file, `${file}.damaged`);
      console.warn(`Set aside as ${file}.damaged: ${error.message}`);
    }
  }

  named(name) {
    return [...this.records.values()].find((person) => person.name === name);
  }

  withToken(token) {
    if (ageOf(token) >= SIGN_IN_LASTS) return undefined;
    return [...this.records.values()].find((person) => person.tokens.includes(token));
  }

  keep(person) {
    this.records.set(person.uid, person);
    if (!this.folder) return;
    const file = join(this.folder, `${person.uid}.json`);
    // Writes a new file first and then renames it, so that a crash never leaves half a record.
    writeFileSync(`${file}.new`, JSON.stringify(person));
    renameSync(`${file}.new`, file);
  }
}

function makeRoutes(people) {
  return {
    "POST /signin": (_me, { who }) => {
      const name = line(who, LONGEST_NAME) || "Ana Souza";
      const email = `${name.split(" ")[0].toLowerCase()}@example.com`;
      const person = people.named(name) ?? {
        uid: randomUUID(),
        name,
        email,
        tokens: [],
        revision: 0,
        json: null,
        scores: {},
      };
      const token = newToken();
      people.keep({
        ...person,
        tokens: [...person.tokens.filter((each) => ageOf(each) < SIGN_IN_LASTS), token],
      });
      return { token, user: { uid: person.uid, name, email: person.email } };
    },
    "POST /signout": (me, _body, token) => {
      people.keep({ ...me, tokens: me.tokens.filter((each) => each !== token) });
    },
    "GET /state": ({ revision, json }, { known }) => ({
      revision,
      json: Number(known) === revision ? null : json,
    }),
    "PUT /state": (me, { revision, json }) => {
      // Another device has written since this one last read, so this one must read again first.
      if (revision !== me.revision) throw fail(409);
      const state = JSON.parse(json);
      if (typeof state !== "object" || state === null || Array.isArray(state)) throw fail(400);
      people.keep({ ...me, revision: me.revision + 1, json });
      return { revision: me.revision + 1 };
    },
    "PUT /score": (me, { week, score }) => {
      if (!/^\d{4}-W\d\d$/.test(week)) throw fail(400);
      const row = {
        uid: me.uid,
        name: line(score.name, LONGEST_NAME),
        avatar: line(score.avatar, 3),
        ch: whole(score.ch, MOST_CHAPTERS),
        streak: whole(score.streak, 99999),
        total: whole(score.total, MOST_CHAPTERS),
      };
      people.keep({ ...me, scores: { ...me.scores, [week]: row } });
    },
    "GET /top": (_me, { week, n }) =>
      [...people.records.values()]
        .flatMap(({ scores }) => scores?.[week] ?? [])
        .sort((a, b) => b.ch - a.ch || b.streak - a.streak)
        .slice(0, whole(n, MOST_ROWS)),
    "DELETE /account": ({ uid, tokens }) => people.keep({ uid, tokens, deleted: true }),
  };
}

/** Only pages from this machine may ask, so that no other website can read a person's notes. The origin "null" is
 * refused, because any website can open a frame that has it. */
function isAllowed(origin) {
  if (origin === undefined) return true;
  return URL.canParse(origin) && ["localhost", "127.0.0.1", "[::1]"].includes(new URL(origin).hostname);
}

async function readBody(request) {
  let body = "";
  request.setEncoding("utf8");
  for await (const part of request) {
    body += part;
    if (body.length > LONGEST_BODY) throw fail(413);
  }
  return body && JSON.parse(body);
}

function makeServer(people) {
  const routes = makeRoutes(people);
  const answer = async (request) => {
    const url = new URL(request.url, "http://cloud");
    const route = `${request.method} ${url.pathname}`;
    if (!Object.hasOwn(routes, route)) throw fail(404);
    const body = (await readBody(request)) || Object.fromEntries(url.searchParams);
    const token = request.headers.authorization ?? "";
    const me = people.withToken(token);
    if (route !== "POST /signin" && !me) throw fail(401);
    if (route !== "POST /signin" && me.deleted) throw fail(410);
    return routes[route](me, body, token) ?? {};
  };
  return createServer(async (request, response) => {
    const { origin } = request.headers;
    const say = (status, value) =>
      response
        .writeHead(status, {
          "content-type": "application/json",
          "access-control-allow-origin": origin ?? "*",
          "access-control-allow-methods": "GET, POST, PUT, DELETE",
          "access-control-allow-headers": "authorization, content-type",
          "access-control-allow-private-network": "true",
          "access-control-max-age": "600",
        })
        .end(JSON.stringify(value));
    try {
      if (!isAllowed(origin)) response.writeHead(403).end();
      else if (request.method === "OPTIONS") say(200, {});
      else say(200, await answer(request));
    } catch (error) {
      say(error.status ?? 400, {});
    }
  });
}

/** Without a port it takes any free one. Without a folder it forgets everything when it ends. */
export async function startCloud({ port = 0, folder } = {}) {
  const server = makeServer(new People(folder));
  await new Promise((resolve, reject) => {
    server.once("error", reject);
    server.listen(port, "127.0.0.1", resolve);
  });
  return {
    address: `http://127.0.0.1:${server.address().port}`,
    close: () =>
      new Promise((resolve) => {
        server.close(resolve);
        server.closeAllConnections();
      }),
  };
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href) {
  const { values } = parseArgs({ options: { port: { type: "string" }, data: { type: "string" } } });
  try {
    const { address } = await startCloud({ port: Number(values.port ?? 0), folder: values.data });
    console.log(`The reader's cloud answers at ${address}`);
  } catch (error) {
    if (error.code !== "EADDRINUSE") throw error;
    console.log(`Port ${values.port} is taken, by another cloud it seems: the reader uses that one.`);
  }
}
