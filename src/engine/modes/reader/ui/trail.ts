// The person's way through the reader. Each step is an entry in the browser's history, so that the browser's buttons,
// the reader's back button and a reload lead to the same places.
import { amount, fields, readWith } from "../../../core/checks";
import { type Place, place, type Sheet, START, type Tab, type View } from "./places";

interface Step {
  /** The number of steps back to the start. */
  readonly bf: number;
  readonly place: Place;
  /** How far this place was scrolled when the person left it. */
  readonly top: number;
}

const step = fields<Step>({ bf: 0, place: START, top: 0 }, { bf: amount(0), place });

/** Some browsers ignore a step back without an error. After this time the reader no longer waits for it. */
const LONGEST_TRAVEL_MS = 3000;

/** Browsers forget the oldest entries of a long history, and could not go back past them. */
const MOST_STEPS = 40;

export class Trail {
  private at: Step;
  /** What happens when the browser has gone back. Until then no other place opens. */
  private arrival: (() => void) | null = null;
  private travelTimer: ReturnType<typeof setTimeout> | undefined;

  /** `show` draws a place; `scrolled` answers how far the present one is scrolled. */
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

  /** How far the place was scrolled before a reload. */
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
    if (this.at.bf >= MOST_STEPS) this.replaceView(view);
    else this.push({ tab, sub: [...sub, view], sheet: null });
  }

  /** Replaces the present page. The way back stays the same. */
  replaceView(view: View): void {
    const { tab, sub } = this.at.place;
    this.replace({ tab, sub: [...sub.slice(0, -1), view], sheet: null });
  }

  /** If a sheet is already open, this one replaces it. */
  openSheet(sheet: Sheet): void {
    const next = { ...this.at.place, sheet };
    if (this.at.place.sheet) this.replace(next);
    else this.push(next);
  }

  closeSheet(): void {
    if (this.at.place.sheet) this.back();
  }

  /** Goes to a tab. The way back from it leads to the feed. */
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

  /** Stores how far the place is scrolled, for a reload. */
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
