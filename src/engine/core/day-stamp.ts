// Days as keys.

/** Today's local date as "yyyymmdd". */
export function todayStamp(now = new Date()): string {
  const two = (part: number) => String(part).padStart(2, "0");
  return `${now.getFullYear()}${two(now.getMonth() + 1)}${two(now.getDate())}`;
}
