// Keeps the record on this device and its copy in the cloud the same. Changes are collected and sent together; what
// can't be sent is tried again later. This device never writes to the cloud before it has read the cloud's copy.
import { type CloudBackend, CloudRefusal, type CloudUser, type LocalCopy } from "./backend";
import type { WeeklyRankRow, WeeklyScore } from "./ranking";

const STATE_DELAY_MS = 4000;
const SCORE_DELAY_MS = 3000;
const RETRY_MS = 15_000;
const MOST_ROWS = 50;
/** After this time the person is no longer kept waiting, even if the connection is still trying. */
const LONGEST_TRY_MS = 3000;
const LONGEST_FAREWELL_MS = 10_000;
/** Another device may write between our reading and our writing, so the writing is tried again, up to this number of
 * times. */
const MOST_TRIES = 5;

type Timer = ReturnType<typeof setTimeout> | undefined;

export class CloudSync {
  user: CloudUser | null = null;
  private readonly userListeners: ((user: CloudUser | null) => void)[] = [];
  private readonly copyListeners: (() => void)[] = [];
  /** True when the cloud's copy was read since the person signed in here. */
  private hasRead = false;
  private score: { readonly week: string; readonly score: WeeklyScore } | null = null;
  private stateTimer: Timer;
  private scoreTimer: Timer;
  /** Ends when the last request to the cloud has ended. The next one waits for it. */
  private exchange: Promise<void> = Promise.resolve();

  constructor(
    private readonly backend: CloudBackend | null,
    private readonly local: LocalCopy,
  ) {}

  get canSignIn(): boolean {
    return this.backend !== null;
  }

  get uid(): string {
    return this.user?.uid ?? "";
  }

  /** The listener is called when a person signs in, and with null when she signs out. */
  onUser(listener: (user: CloudUser | null) => void): void {
    this.userListeners.push(listener);
  }

  /** The listener is called when changes of another device have come into the record. */
  onCopy(listener: () => void): void {
    this.copyListeners.push(listener);
  }

  /** Answers whether there is a cloud. Somebody who was signed in on this device stays so, even without a
   * connection. */
  start(): boolean {
    this.checkUser();
    return this.backend !== null;
  }

  /** Looks whether another window has signed somebody in or out. */
  checkUser(): void {
    const user = this.backend?.user() ?? null;
    if (user?.uid !== this.user?.uid) this.setUser(user);
  }

  async signIn(): Promise<CloudUser> {
    if (!this.backend) throw new Error("sem nuvem");
    const user = await this.backend.signInGoogle();
    if (this.uid !== user.uid) this.setUser(user);
    return user;
  }

  /** Throws an error when the last changes can't be sent. The person then stays signed in, and nothing is lost. */
  async signOut(): Promise<void> {
    const { user } = this;
    if (!this.backend || !user) return;
    this.stopTimers();
    try {
      const sending = () => this.inTurn(() => this.send());
      do await inTime(LONGEST_FAREWELL_MS, sending());
      while (this.local.unsent && this.user === user);
    } catch (error) {
      this.saveState();
      throw error;
    }
    if (this.user !== user) return;
    this.backend.signOutAll();
    this.leave(() => this.local.reset());
  }

  async deleteAccount(): Promise<void> {
    const { backend, user } = this;
    if (!backend || !user) return;
    this.stopTimers();
    try {
      await this.inTurn(() => backend.deleteAccount());
    } catch (error) {
      // An earlier try may have deleted it, although its answer was lost.
      if (!(error instanceof CloudRefusal) || error.reason !== "account deleted") {
        if (this.local.unsent) this.saveState();
        throw error;
      }
    }
    if (this.user) this.leave(() => this.local.forget(user.uid));
  }

  /** Called after a change. It is sent when no other change follows for a while. */
  saveState(delay = STATE_DELAY_MS): void {
    if (!this.user) return;
    clearTimeout(this.stateTimer);
    this.stateTimer = setTimeout(() => this.flush(), delay);
  }

  push(week: string, score: WeeklyScore): void {
    if (!this.user) return;
    this.score = { week, score };
    clearTimeout(this.scoreTimer);
    this.scoreTimer = setTimeout(() => this.flush(), SCORE_DELAY_MS);
  }

  /** Sends at once what waits to be sent. What fails is tried again later. */
  async flush(): Promise<void> {
    this.stopTimers();
    if (!this.user || (this.hasRead && !this.local.unsent && !this.score)) return;
    await this.inTurn(() => this.send()).catch((error: unknown) => {
      console.warn("[bible] salvar", error);
      this.saveState(RETRY_MS);
    });
  }

  /** Sends at once, but doesn't wait long for a connection that only hangs. */
  async trySending(): Promise<void> {
    await inTime(LONGEST_TRY_MS, this.flush()).catch(() => {});
  }

  /** Reads the changes of other devices, then sends those of this one. */
  meet(): void {
    const { user } = this;
    if (!user) return;
    this.inTurn(async () => {
      if (this.user !== user) return;
      await this.read();
      if (this.local.unsent) this.saveState();
    }).catch((error: unknown) => {
      console.warn("[bible] carregar", error);
      this.saveState(RETRY_MS);
    });
  }

  /** Answers null when the ranking can't be loaded. */
  async top(week: string): Promise<WeeklyRankRow[] | null> {
    if (!this.backend || !this.user) return null;
    // The ranking must include the chapter that the person has just marked.
    await this.trySending();
    return this.backend.topScores(week, MOST_ROWS).catch((error: unknown) => {
      console.warn("[bible] ranking", error);
      return null;
    });
  }

  /** Tries once more to send what waits. */
  dispose(): void {
    this.userListeners.length = 0;
    this.copyListeners.length = 0;
    this.flush().finally(() => {
      this.stopTimers();
      this.user = null;
    });
  }

  private setUser(user: CloudUser | null): void {
    this.stopTimers();
    this.user = user;
    this.hasRead = false;
    this.score = null;
    if (user) this.local.claim(user.uid);
    for (const tell of this.userListeners) tell(user);
    if (user) this.meet();
  }

  /** The person is signed out before the record is emptied, so that the empty record never reaches the cloud. */
  private leave(empty: () => void): void {
    this.stopTimers();
    this.user = null;
    this.score = null;
    empty();
    for (const tell of this.userListeners) tell(null);
  }

  private async read(): Promise<void> {
    const { backend, user } = this;
    if (!backend || !user) return;
    const known = this.local.revision;
    const { revision, json } = await this.asked(backend.loadState(known));
    this.checkUser();
    if (this.user !== user) return;
    this.hasRead = true;
    if (revision === known) return;
    // Another window may have joined this copy or a newer one meanwhile.
    const now = this.local.revision;
    if (now !== known && revision <= now) return;
    this.local.adopt(user, json, revision);
    for (const tell of this.copyListeners) tell();
  }

  private async send(): Promise<void> {
    const { backend, local, user } = this;
    if (!backend || !user) return;
    if (!this.hasRead) await this.read();
    for (let tries = 1; local.unsent && this.user === user; tries++) {
      const json = local.export();
      try {
        local.stored(user.uid, await this.asked(backend.saveState(json, local.revision)), json);
      } catch (error) {
        const isOld = error instanceof CloudRefusal && error.reason === "newer copy";
        if (!isOld || tries === MOST_TRIES) throw error;
        await this.read();
      }
    }
    await this.sendScore();
  }

  private async sendScore(): Promise<void> {
    const { backend, score, user } = this;
    if (!backend || !score || !user) return;
    await this.asked(backend.putScore(score.week, score.score));
    if (this.score === score) this.score = null;
  }

  /** Waits for an answer of the service. When the account was deleted, its data goes from this device. When only the
   * sign-in has ended, everything stays for the next one. */
  private async asked<T>(answer: Promise<T>): Promise<T> {
    const { user } = this;
    try {
      return await answer;
    } catch (error) {
      if (error instanceof CloudRefusal && this.user === user) {
        if (error.reason === "account deleted" && user) this.leave(() => this.local.forget(user.uid));
        else if (error.reason === "sign in again") this.setUser(null);
      }
      throw error;
    }
  }

  private inTurn(work: () => Promise<void>): Promise<void> {
    const turn = this.exchange.then(work);
    this.exchange = turn.catch(() => {});
    return turn;
  }

  private stopTimers(): void {
    clearTimeout(this.stateTimer);
    clearTimeout(this.scoreTimer);
  }
}

/** Waits for the work, and fails when it takes longer than this. The work itself goes on. */
async function inTime(ms: number, work: Promise<void>): Promise<void> {
  let timer: Timer;
  const patience = new Promise<void>((_, fail) => {
    timer = setTimeout(() => fail(new Error("slow connection")), ms);
  });
  await Promise.race([work, patience]).finally(() => clearTimeout(timer));
}
