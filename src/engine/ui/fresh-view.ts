// A quick second press was meant for what stood there before. So whenever the view changes, no screen and no card takes
// the pointer for a moment; keys and gamepad go on.

const FRESH_MS = 350;

let changes = 0;

/** A screen or card has come, or one that lay over others has gone. */
export function freshView(): void {
  const page = document.documentElement;
  const change = ++changes;
  page.classList.add("fresh-view");
  // Counted from its first picture, which may take a slow phone longer than that.
  requestAnimationFrame(() =>
    setTimeout(() => {
      if (change === changes) page.classList.remove("fresh-view");
    }, FRESH_MS),
  );
}
