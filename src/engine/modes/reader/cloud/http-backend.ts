// Speaks to the reader's cloud over HTTP. The sign-in is stored on this device, so it counts for all windows.
import { type Check, fields, readWith } from "../../../core/checks";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { type CloudBackend, type CloudCopy, CloudRefusal, type CloudUser, type Refusal } from "./backend";
import { rankRows, type WeeklyRankRow, type WeeklyScore } from "./ranking";

const PATIENCE_MS = 8000;
/** The record of several years takes long over a poor connection. */
const STATE_PATIENCE_MS = 60_000;
/** Browsers finish a request after the page has closed only if it has less than 64 KB. A character can take three
 * bytes. */
const LONGEST_FAREWELL = 20_000;

const REFUSALS: Readonly<Record<number, Refusal>> = {
  401: "sign in again",
  409: "newer copy",
  410: "account deleted",
};

interface Session extends CloudUser {
  readonly token: string;
  /** The service that gave the token. No other one may see it. */
  readonly address: string;
}

const NOBODY: Session = { uid: "", name: "", email: "", token: "", address: "" };
const session: Check<Session> = fields(NOBODY);

const SESSION = new StoredRecord(storageKey("bible.account"), "own", session);

const copyAnswer = fields<CloudCopy>(
  { revision: 0, json: null },
  { json: (value = null) => (value === null || typeof value === "string" ? value : undefined) },
);

export class HttpBackend implements CloudBackend {
  private told: CloudUser | null = null;

  /** `who` is the name of the account, or null for the usual one. */
  constructor(
    private readonly address: string,
    private readonly who: string | null,
  ) {}

  user(): CloudUser | null {
    const { token, address, uid, name, email } = SESSION.get();
    if (!token || address !== this.address) this.told = null;
    else if (this.told?.uid !== uid) this.told = { uid, name, email };
    return this.told;
  }

  async signInGoogle(): Promise<CloudUser> {
    const answer = (await this.ask("POST", "/signin", { who: this.who })) as Record<string, unknown>;
    const read = readWith(session, { ...(answer.user as object), token: answer.token }, () => {});
    if (!read.token || !read.uid) throw new Error("no account in the answer");
    SESSION.change(() => ({ ...read, address: this.address }));
    return this.user()!;
  }

  signOutAll(): void {
    const farewell = this.ask("POST", "/signout", {});
    SESSION.erase();
    farewell.catch(() => {});
  }

  async deleteAccount(): Promise<void> {
    await this.ask("DELETE", "/account");
    SESSION.erase();
  }

  async loadState(known: number): Promise<CloudCopy> {
    const answer = await this.ask("GET", `/state?known=${known}`, undefined, STATE_PATIENCE_MS);
    return readWith(copyAnswer, answer, () => {});
  }

  async saveState(json: string, revision: number): Promise<number> {
    const answer = await this.ask("PUT", "/state", { json, revision }, STATE_PATIENCE_MS);
    const { revision: stored } = readWith(copyAnswer, answer, () => {});
    // A server that isn't the reader's cloud may also answer without an error, but it stores nothing.
    if (stored <= revision) throw new Error("no new revision in the answer");
    return stored;
  }

  async putScore(week: string, score: WeeklyScore): Promise<void> {
    await this.ask("PUT", "/score", { week, score });
  }

  async topScores(week: string, count: number): Promise<WeeklyRankRow[]> {
    return readWith(rankRows, await this.ask("GET", `/top?week=${week}&n=${count}`), () => {});
  }

  private async ask(
    method: string,
    path: string,
    content?: object,
    patience = PATIENCE_MS,
  ): Promise<unknown> {
    const { token, address } = SESSION.get();
    const body = content && JSON.stringify(content);
    const answer = await fetch(this.address + path, {
      method,
      headers: {
        authorization: address === this.address ? token : "",
        ...(body && { "content-type": "application/json" }),
      },
      body,
      // The browser still sends a short request after the page has closed.
      keepalive: body !== undefined && body.length < LONGEST_FAREWELL,
      signal: AbortSignal.timeout(patience),
    });
    const refusal = REFUSALS[answer.status];
    if (refusal) {
      // This sign-in has ended. If another window has signed in again meanwhile, that one stays.
      if (refusal !== "newer copy" && SESSION.get().token === token) SESSION.erase();
      throw new CloudRefusal(refusal);
    }
    if (!answer.ok) throw new Error(`cloud: ${answer.status}`);
    return answer.json();
  }
}
