// Messages from the page that embeds the game, such as an editor that previews it. Any other sender is ignored.

declare const __EDITOR_ORIGINS__: string;

const EDITOR_ORIGINS = __EDITOR_ORIGINS__.split(",").map((origin) => origin.trim());

export function fromEmbeddingPage(event: MessageEvent): boolean {
  if (window.parent === window || event.source !== window.parent) return false;
  // Sandboxed and local pages all call themselves "null", so that name proves nothing.
  if (event.origin === "" || event.origin === "null") return false;
  return event.origin === window.location.origin || EDITOR_ORIGINS.includes(event.origin);
}
