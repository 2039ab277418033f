// What all pages of the reader work with, and what a page is.
import type { ModeHost } from "../../../contracts/mode";
import type { ComponentOf } from "../../../level/components";
import type { CloudSync } from "../cloud/cloud-sync";
import type { Library } from "../rules/library";
import type { ScriptureText } from "../rules/verses";
import type { ReaderStore } from "../store";
import type { Frame } from "./frame";
import type { Trail } from "./trail";

export const READER_HOST = [
  "uiEl",
  "keys",
  "adBreak",
  "banner",
  "markDone",
  "pause",
] as const satisfies readonly (keyof ModeHost)[];

export type ReaderHost = Pick<ModeHost, (typeof READER_HOST)[number]>;

export interface Desk {
  readonly settings: ComponentOf<"bible">;
  readonly host: ReaderHost;
  readonly library: Library;
  readonly store: ReaderStore;
  readonly cloud: CloudSync;
  readonly frame: Frame;
  readonly trail: Trail;
  /** The loaded text and its language. */
  readonly text: ScriptureText;
  readonly lang: string;
  /** The reader is one level of a game that goes on behind it. */
  readonly inGame: boolean;
  /** Signed in, as far as this device knows. */
  readonly member: boolean;
  /** True for a guest, who is asked to sign in. Once she has, `then` does what she wanted. */
  needLogin(then: () => void): boolean;
  /** After something was written: says so when neither this device nor the cloud could keep it. */
  tellIfLost(): void;
  /** Draws the present place anew where it is scrolled to. */
  render(): void;
  /** Nothing happens any more once the reader is gone. */
  later(ms: number, act: () => void): void;
}

/** What a click does, by the data attribute of the element. */
export type Actions = Readonly<Record<string, (value: string, element: HTMLElement) => void>>;
