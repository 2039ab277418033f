// What all pages of the reader share: the store, the cloud, the text and the way between the pages.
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
  "input",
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
  /** The text that is loaded, and its language. */
  readonly text: ScriptureText;
  readonly lang: string;
  /** True when the reader is one level of a larger game, which it can lead back to. */
  readonly inGame: boolean;
  /** True when somebody is signed in. */
  readonly member: boolean;
  /** Answers true for a guest, and asks her to sign in. After she has done so, `then` is called and does what she
   * wanted. */
  needLogin(then: () => void): boolean;
  /** Draws the present page again, at the same scroll position. */
  render(): void;
  /** Calls `act` after this time, unless the reader was closed. */
  later(ms: number, act: () => void): void;
}

/** What the reader does on a click. The name is that of a data attribute on the clicked element, the value its
 * text. */
export type Actions = Readonly<Record<string, (value: string, element: HTMLElement) => void>>;
