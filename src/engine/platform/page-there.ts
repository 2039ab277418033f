// Before a page loads itself anew it must know that it can: offline a browser would show its own error page instead.

const PATIENCE_MS = 4000;

export async function isPageThere(): Promise<boolean> {
  // Nobody can ask for a file, and it needs no network.
  if (location.protocol === "file:") return true;
  try {
    const answer = await fetch(location.href, {
      cache: "no-store",
      signal: AbortSignal.timeout(PATIENCE_MS),
    });
    return answer.ok;
  } catch {
    return false;
  }
}
