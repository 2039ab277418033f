// How the reader and an online service meet: what the service offers, and what it sees of this device.
import type { WeeklyRankRow, WeeklyScore } from "./ranking";

export interface CloudUser {
  readonly uid: string;
  /** The full name. */
  readonly name: string;
  readonly email: string;
}

export interface CloudCopy {
  /** Grows with every write of any device. */
  readonly revision: number;
  readonly json: string | null;
}

/** Why the service says no. Everything else that goes wrong is the way to it. */
export type Refusal = "newer copy" | "sign in again" | "account deleted";

export class CloudRefusal extends Error {
  constructor(readonly reason: Refusal) {
    super(reason);
  }
}

export interface CloudBackend {
  /** Who is signed in on this device, here or in another window. */
  user(): CloudUser | null;
  signInGoogle(): Promise<CloudUser>;
  /** Forgets the person at once; the service hears of it when it can. */
  signOutAll(): void;
  /** With everything that the service holds of her. */
  deleteAccount(): Promise<void>;
  /** Without the text when it is still the revision that this device has. */
  loadState(known: number): Promise<CloudCopy>;
  /** Replaces the copy of that revision and gives the new one. Refuses when another device has written since. */
  saveState(json: string, revision: number): Promise<number>;
  putScore(week: string, score: WeeklyScore): Promise<void>;
  /** Best first. */
  topScores(week: string, count: number): Promise<WeeklyRankRow[]>;
}

/** The state on this device. */
export interface LocalCopy {
  /** The cloud's revision that is part of it; -1 before one was read. */
  readonly revision: number;
  /** Something in it hasn't reached the cloud. */
  readonly unsent: boolean;
  export(): string;
  /** It belongs to this account from now on. */
  claim(uid: string): void;
  /** Takes the cloud's copy into it. */
  adopt(user: CloudUser, copy: string | null, revision: number): void;
  /** The cloud holds this text as this revision. */
  stored(uid: string, revision: number, json: string): void;
  /** The person has gone, and so does what she left here. */
  reset(): void;
  /** Her account is deleted: nothing of it stays. */
  forget(uid: string): void;
}
