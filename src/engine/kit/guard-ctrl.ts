// Some games crouch or dive with Ctrl and run with W. Both keys together close the browser's tab, and a page can only
// ask whether to leave.

/** While Ctrl is held in play, the browser asks before it leaves the page. Returns a function that ends this. */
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
