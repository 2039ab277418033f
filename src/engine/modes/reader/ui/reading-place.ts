/** Keeps the person's place in a chapter when its lines break elsewhere: on a phone that was turned, or with larger
 * letters. Call what it returns when the page has been scrolled. */
export function keepPlace(main: HTMLElement, text: HTMLElement): () => void {
  /** In letters, so that it also changes with their size. */
  const lineLength = () => text.clientWidth / Number.parseFloat(getComputedStyle(text).fontSize);
  let line = lineLength();
  /** How much of the text has been scrolled away. The verses flow on without a break, so these are the same words
   * however long the lines are. */
  let share = 0;
  new ResizeObserver(() => {
    const next = lineLength();
    // Behind a menu, the page has no size. The sign of a saved verse changes the text's height alone.
    if (!next || next === line) return;
    line = next;
    main.scrollTop = share * text.clientHeight;
  }).observe(text);
  return () => {
    // A shorter text may scroll the page before its place is restored.
    if (line && lineLength() === line) share = main.scrollTop / text.clientHeight;
  };
}
