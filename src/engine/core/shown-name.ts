/** Gives a name from a ranking as it may be shown. Anybody can write anything into a ranking, also characters that
 * reverse the direction of all text beside them. */
export function shownName(name: string, longest: number): string {
  return [...name.replace(/\p{Bidi_Control}|\p{Cc}/gu, "")].slice(0, longest).join("").trim();
}
