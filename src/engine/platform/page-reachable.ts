// Tells whether the page could be loaded again now. Reloading it offline would end in the browser's own error page.

const PATIENCE_MS = 4000;

export async function isPageReachable(): Promise<boolean> {
  // A local file can't be requested, and needs no network.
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
