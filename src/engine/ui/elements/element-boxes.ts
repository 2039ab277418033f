// The elements of the screens that are filled while the game runs, sorted by what they show.

const BOX_KINDS = [
  "timer",
  "score",
  "stats",
  "achStats",
  "achList",
  "board",
  "combo",
  "effects",
  "zone",
  "tutorialBox",
  "levelSelect",
  "teethMap",
] as const;

export type BoxKind = (typeof BOX_KINDS)[number];

export class ElementBoxes {
  private readonly lists = Object.fromEntries(BOX_KINDS.map((kind) => [kind, []])) as unknown as Readonly<
    Record<BoxKind, HTMLElement[]>
  >;

  add(kind: BoxKind, box: HTMLElement): void {
    this.lists[kind].push(box);
  }

  of(kind: BoxKind): readonly HTMLElement[] {
    return this.lists[kind];
  }

  clear(): void {
    for (const kind of BOX_KINDS) this.lists[kind].length = 0;
  }
}

/** Writes a text into an element unless it stands there already. */
export function setText(element: Element, text: string): void {
  if (element.textContent !== text) element.textContent = text;
}
