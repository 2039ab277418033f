// Turns data from outside (files, storage, other people) into data that the program can rely on, entry by entry.
import { isRecord } from "./plain-record";

/** Is called with the place of everything that was left out or replaced, such as "bosses[2].army". */
export type Report = (place: string) => void;

/** Reads one value. A missing one (undefined) gives the fallback, and one of the wrong type gives undefined. */
export type Check<T> = (value: unknown, report: Report, place: string) => T | undefined;

const within = (place: string, name: string) => (place ? `${place}.${name}` : name);

/** Reads a finite number and brings it inside these bounds. */
export function amount(fallback: number, min = 0, max = Number.POSITIVE_INFINITY): Check<number> {
  return (value = fallback) =>
    typeof value === "number" && Number.isFinite(value) ? Math.min(max, Math.max(min, value)) : undefined;
}

/** Reads a number in the same way and drops its fraction. */
export function wholeAmount(fallback: number, min = 0, max = Number.MAX_SAFE_INTEGER): Check<number> {
  const check = amount(fallback, min, max);
  return (value, report, place) => {
    const read = check(value, report, place);
    return read === undefined ? undefined : Math.trunc(read);
  };
}

/** Reads a time in milliseconds since 1970, within the range that dates can show. */
export const moment: Check<number> = amount(0, 0, 8e15);

/** Reads a whole number within these bounds. Any other number counts as unreadable. */
export function whole(fallback: number, least = 0, most = Number.POSITIVE_INFINITY): Check<number> {
  return (value = fallback) =>
    Number.isInteger(value) && (value as number) >= least && (value as number) <= most
      ? (value as number)
      : undefined;
}

/** Reads one of these values. The first is the fallback. */
export function oneOf<const T>(choices: readonly [T, ...T[]]): Check<T> {
  return (value = choices[0]) => choices.find((choice) => choice === value);
}

/** Reads a value of the fallback's type: a number, a text, a switch, a list, or a record with the same fields. */
export function like<T>(fallback: T): Check<T> {
  if (isRecord(fallback)) return fields(fallback) as Check<T>;
  return (value) => {
    if (value === undefined) return structuredClone(fallback);
    const same = typeof value === typeof fallback && Array.isArray(value) === Array.isArray(fallback);
    return same && (typeof value !== "number" || Number.isFinite(value)) ? (value as T) : undefined;
  };
}

/** Reads a list and leaves out the entries that can't be read. */
export function listOf<T>(item: Check<T>): Check<T[]> {
  return (value = [], report, place) => {
    if (!Array.isArray(value)) return undefined;
    return value.flatMap((each: unknown, i) => {
      const read = each === undefined ? undefined : item(each, report, `${place}[${i}]`);
      if (read === undefined) report(`${place}[${i}]`);
      return read === undefined ? [] : [read];
    });
  };
}

/** Reads a record with any names, and leaves out the entries that can't be read. */
export function tableOf<T>(item: Check<T>): Check<Record<string, T>> {
  return (value = {}, report, place) => {
    if (!isRecord(value)) return undefined;
    const entries = Object.entries(value).flatMap(([name, each]) => {
      const read = item(each, report, within(place, name));
      if (read === undefined) report(within(place, name));
      return read === undefined ? [] : [[name, read] as const];
    });
    // Unlike an assignment, this treats "__proto__" as a name like any other.
    return Object.fromEntries(entries);
  };
}

/** Reads a record's fields, each by its own check or else by its default. Unknown fields are kept. */
export function fields<T extends object>(
  defaults: T,
  checks: { readonly [K in keyof T]?: Check<T[K]> } = {},
): Check<T> {
  return (value = {}, report, place) => {
    if (!isRecord(value)) return undefined;
    const record: Record<string, unknown> = {};
    for (const name of Object.keys(defaults) as (keyof T & string)[]) {
      const check: Check<T[typeof name]> = checks[name] ?? like(defaults[name]);
      let read = check(value[name], report, within(place, name));
      if (read === undefined) {
        report(within(place, name));
        read = structuredClone(defaults[name]);
      }
      record[name] = read;
    }
    return { ...record, ...unknownOf(value, defaults) } as T;
  };
}

function unknownOf(value: Readonly<Record<string, unknown>>, known: object): Record<string, unknown> {
  return Object.fromEntries(Object.entries(value).filter(([name]) => !Object.hasOwn(known, name)));
}

/** Reads a whole value. If it can't be read at all, this gives the fallback. */
export function readWith<T>(check: Check<T>, value: unknown, report: Report): T {
  const read = check(value, report, "");
  if (read !== undefined) return read;
  report("");
  return check(undefined, report, "") as T;
}
