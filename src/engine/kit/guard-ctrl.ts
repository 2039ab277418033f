// Games that crouch or dive with Ctrl and run with W close the browser's tab, and no page can stop that.

/** While Ctrl is held in play, leaving the page asks first. Gives what ends it. */
export function guardCtrl(playing: () => boolean): () => void {
  const listeners = new AbortController();
  let ctrl = false;
  const watch = (event: KeyboardEvent) => {
    ctrl = event.ctrlKey;
  };
  window.addEventListener("keydown", watch, { capture: true, signal: listeners.signal });
  window.addEventListener("keyup", watch, { capture: true, signal: listeners.signal });
  window.addEventListener(
    "beforeunload",
    (event) => {
      if (ctrl && playing()) event.preventDefault();
    },
    { signal: listeners.signal },
  );
  return () => listeners.abort();
}
