// Tells whether a message comes from the page that embeds the game, such as an editor that previews it.

declare const __EDITOR_ORIGINS__: string;

const EDITOR_ORIGINS = __EDITOR_ORIGINS__.split(",").map((origin) => origin.trim());

export function fromEmbeddingPage(event: MessageEvent): boolean {
  if (window.parent === window || event.source !== window.parent) return false;
  // All sandboxed and local pages have the origin "null", so it doesn't tell who the sender is.
  if (event.origin === "" || event.origin === "null") return false;
  return event.origin === window.location.origin || EDITOR_ORIGINS.includes(event.origin);
}
