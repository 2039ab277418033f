// The way through the reader, kept in the browser's history: one entry a step, each with the place where it leads. So
// the browser's own buttons, a reload and the reader's back button all agree.
import { amount, fields, readWith } from "../../../core/checks";
import { type Place, place, type Sheet, START, type Tab, type View } from "./places";

interface Step {
  /** How many steps lie behind this one. */
  readonly bf: number;
  readonly place: Place;
  /** How far the place was scrolled when the next one opened. */
  readonly top: number;
}

const step = fields<Step>({ bf: 0, place: START, top: 0 }, { bf: amount(0), place });

/** A browser may refuse to travel without a word: then the wish is forgotten. */
const LONGEST_TRAVEL_MS = 3000;

export class Trail {
  private at: Step;
  /** While the browser travels: what happens when it has arrived. Until then nothing else opens. */
  private arrival: (() => void) | null = null;
  private travelTimer: ReturnType<typeof setTimeout> | undefined;

  /** `show` draws a place, `scrolled` tells how far the present one is. */
  constructor(
    private readonly show: (place: Place, top: number) => void,
    private readonly scrolled: () => number,
    signal: AbortSignal,
  ) {
    this.at = this.readEntry(history.state);
    window.addEventListener("popstate", (event) => this.arrive(event.state), { signal });
  }

  get place(): Place {
    return this.at.place;
  }

  /** Where the page was reloaded. */
  get top(): number {
    return this.at.top;
  }

  get view(): View | undefined {
    return this.at.place.sub.at(-1);
  }

  get canGoBack(): boolean {
    return this.at.bf > 0;
  }

  open(view: View): void {
    const { tab, sub } = this.at.place;
    this.push({ tab, sub: [...sub, view], sheet: null });
  }

  /** In place of the view on top, with the same way back. */
  replaceView(view: View): void {
    const { tab, sub } = this.at.place;
    this.replace({ tab, sub: [...sub.slice(0, -1), view], sheet: null });
  }

  /** A sheet over a sheet takes its place. */
  openSheet(sheet: Sheet): void {
    const next = { ...this.at.place, sheet };
    if (this.at.place.sheet) this.replace(next);
    else this.push(next);
  }

  closeSheet(): void {
    if (this.at.place.sheet) this.back();
  }

  /** From every tab the way back leads to the feed. */
  goTab(tab: Tab): void {
    if (this.arrival) {
      this.arrival = () => this.goTab(tab);
      return;
    }
    this.travel(-this.at.bf, () => {
      if (tab !== "feed") this.push({ ...START, tab });
      else this.replace(START);
    });
  }

  back(steps = 1): void {
    if (this.at.bf >= steps && !this.arrival) this.travel(-steps, () => this.show(this.place, this.top));
  }

  /** A reload leads to where the place is scrolled now. */
  keepTop(): void {
    if (this.arrival) return;
    this.at = { ...this.at, top: this.scrolled() };
    history.replaceState(this.at, "");
  }

  private push(next: Place): void {
    if (this.arrival) return;
    history.replaceState({ ...this.at, top: this.scrolled() }, "");
    this.at = { bf: this.at.bf + 1, place: next, top: 0 };
    history.pushState(this.at, "");
    this.show(next, 0);
  }

  private replace(next: Place): void {
    if (this.arrival) return;
    this.at = { ...this.at, place: next, top: 0 };
    history.replaceState(this.at, "");
    this.show(next, 0);
  }

  private travel(steps: number, then: () => void): void {
    if (steps === 0) {
      then();
      return;
    }
    this.arrival = then;
    history.go(steps);
    this.travelTimer = setTimeout(() => {
      this.arrival = null;
    }, LONGEST_TRAVEL_MS);
  }

  private arrive(state: unknown): void {
    clearTimeout(this.travelTimer);
    const then = this.arrival ?? (() => this.show(this.place, this.top));
    this.arrival = null;
    this.at = this.readEntry(state);
    then();
  }

  private readEntry(state: unknown): Step {
    return readWith(step, state ?? undefined, () => {});
  }
}
