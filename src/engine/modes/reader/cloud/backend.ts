// The interface between the reader and an online service: what the service offers, and what it may do with the record
// on this device.
import type { WeeklyRankRow, WeeklyScore } from "./ranking";

export interface CloudUser {
  readonly uid: string;
  /** First and last name. */
  readonly name: string;
  readonly email: string;
}

export interface CloudCopy {
  /** Grows by one with every write, whichever device wrote. */
  readonly revision: number;
  readonly json: string | null;
}

/** The reasons for which the service refuses a request. All other errors are errors of the connection. */
export type Refusal = "newer copy" | "sign in again" | "account deleted";

export class CloudRefusal extends Error {
  constructor(readonly reason: Refusal) {
    super(reason);
  }
}

export interface CloudBackend {
  /** The person who is signed in on this device, in this window or in another one. */
  user(): CloudUser | null;
  signInGoogle(): Promise<CloudUser>;
  /** Signs out on this device at once. The service is told when there is a connection. */
  signOutAll(): void;
  /** Deletes the account and everything that the service holds of the person. */
  deleteAccount(): Promise<void>;
  /** `known` is the revision that this device has. When the cloud has the same one, the answer comes without its
   * text. */
  loadState(known: number): Promise<CloudCopy>;
  /** Replaces the cloud's copy and answers its new revision. Refuses when the copy no longer has `revision`, because
   * another device has written meanwhile. */
  saveState(json: string, revision: number): Promise<number>;
  putScore(week: string, score: WeeklyScore): Promise<void>;
  /** The person with the most chapters comes first. */
  topScores(week: string, count: number): Promise<WeeklyRankRow[]>;
}

/** The record on this device, as the cloud's side sees it. */
export interface LocalCopy {
  /** The cloud's revision that was last joined with this record; -1 before the first. */
  readonly revision: number;
  /** True when a change hasn't reached the cloud yet. */
  readonly unsent: boolean;
  /** The record as text, which is then sent to the cloud. */
  export(): string;
  /** The record belongs to this account from now on. */
  claim(uid: string): void;
  /** Joins the cloud's copy with this record. */
  adopt(user: CloudUser, copy: string | null, revision: number): void;
  /** The cloud has stored `json` under this revision. */
  stored(uid: string, revision: number, json: string): void;
  /** The person has signed out: removes her data from this device. */
  reset(): void;
  /** The account was deleted: removes everything that belonged to it. */
  forget(uid: string): void;
}
