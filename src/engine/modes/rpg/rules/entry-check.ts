// Checks for records of which some fields may be missing.
import { type Check, fields } from "../../../core/checks";
import { isRecord } from "../../../core/plain-record";

type OptionalOf<T> = { [K in keyof T]-?: undefined extends T[K] ? K : never }[keyof T];
type Needed<T> = Omit<T, OptionalOf<T>>;

/** Reads a record. `needed` holds the fields that every record has, with their defaults. An optional field that can't
 * be read is reported and counts as missing. */
export function entry<T extends object>(
  needed: Needed<T>,
  optional: { readonly [K in OptionalOf<T>]-?: Check<NonNullable<T[K]>> },
  checks: { readonly [K in keyof Needed<T>]?: Check<Needed<T>[K]> } = {},
): Check<T> {
  const readNeeded = fields(needed, checks);
  return (value, report, place) => {
    const read = readNeeded(value, report, place);
    if (!read || !isRecord(value)) return undefined;
    const all: Record<string, unknown> = { ...read };
    for (const [name, check] of Object.entries<Check<unknown>>(optional)) {
      if (value[name] === undefined) continue;
      all[name] = check(value[name], report, `${place}.${name}`);
      if (all[name] === undefined) report(`${place}.${name}`);
    }
    return all as T;
  };
}

/** Reads a list of exactly as many numbers as `fallback` has. */
export function numbers<T extends readonly number[]>(fallback: T): Check<T> {
  return (value = fallback) =>
    Array.isArray(value) && value.length === fallback.length && value.every(Number.isFinite)
      ? (value as unknown as T)
      : undefined;
}
