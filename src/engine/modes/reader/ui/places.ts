// The places in the reader: a tab, the pages opened from it, and a sheet above them. They are plain data, because the
// browser's history stores them.
import { type Check, fields, like, listOf, oneOf } from "../../../core/checks";

export const TABS = ["feed", "read", "saved", "agenda", "me"] as const;
export type Tab = (typeof TABS)[number];

export type View =
  | { readonly kind: "chapters"; readonly b: number }
  | { readonly kind: "chapter"; readonly b: number; readonly c: number; readonly v?: number }
  | { readonly kind: "topic"; readonly id: string };

export type Sheet =
  | { readonly kind: "login" | "newTopic" | "plans" | "deleteAccount" }
  /** The keys of the verses to be saved or noted. */
  | { readonly kind: "save" | "note"; readonly keys: readonly string[] }
  | { readonly kind: "deleteTopic"; readonly id: string }
  /** The chapter that finished a book or a plan. */
  | { readonly kind: "finished"; readonly b: number; readonly c: number };

export interface Place {
  readonly tab: Tab;
  readonly sub: readonly View[];
  readonly sheet: Sheet | null;
}

export const START: Place = { tab: "feed", sub: [], sheet: null };

const view: Check<View> = (value, report, place) => {
  const read = fields({ kind: "", b: 0, c: 1, v: 0, id: "" })(value, report, place);
  if (read?.kind === "chapters") return { kind: "chapters", b: read.b };
  if (read?.kind === "chapter")
    return { kind: "chapter", b: read.b, c: read.c, ...(read.v && { v: read.v }) };
  return read?.kind === "topic" ? { kind: "topic", id: read.id } : undefined;
};

const sheet: Check<Sheet | null> = (value = null, report, place) => {
  if (value === null) return null;
  const read = fields({ kind: "", id: "", b: 0, c: 1, keys: [] as string[] }, { keys: listOf(like("")) })(
    value,
    report,
    place,
  );
  switch (read?.kind) {
    case "login":
    case "newTopic":
    case "plans":
    case "deleteAccount":
      return { kind: read.kind };
    case "save":
    case "note":
      return read.keys.length > 0 ? { kind: read.kind, keys: read.keys } : undefined;
    case "deleteTopic":
      return { kind: read.kind, id: read.id };
    case "finished":
      return { kind: read.kind, b: read.b, c: read.c };
    default:
      return undefined;
  }
};

export const place = fields<Place>(START, { tab: oneOf(TABS), sub: listOf(view), sheet });
