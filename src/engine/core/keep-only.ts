/** Removes the items that don't pass. It changes the list itself, since a new one in every frame would be garbage. */
export function keepOnly<T>(list: T[], passes: (item: T) => boolean): void {
  let kept = 0;
  for (const item of list) if (passes(item)) list[kept++] = item;
  list.length = kept;
}
