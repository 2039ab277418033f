// Times as players read them.

/** Gives a time as "m:ss": 75.9 becomes "1:15". */
export function formatMinSec(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, "0")}`;
}
