// Sees to it that no key does two things. By default some actions share keys, since few levels use all actions, and a
// key that the player gives to one action can be another one's in exchange. So each level settles anew which of its
// actions hears a shared key.

export type Codes = Readonly<Record<string, readonly string[]>>;

export interface HeardCodes {
  /** The codes of each action. */
  readonly codes: Codes;
  /** All codes of the level's actions. */
  readonly bound: ReadonlySet<string>;
  /** Those among them that the player has chosen. */
  readonly given: ReadonlySet<string>;
  /** The number of actions that still share their only code, since there is none to spare. */
  readonly clashing: number;
}

/** Swimmers rise by both of these. */
const ALIKE: readonly string[] = ["jump", "ascend"];
/** These are bound for all levels at once, so they leave a shared key to what the level is about. */
const YIELDING: readonly string[] = ["pause", "mute"];
/** These keep a shared key before all others. */
const STEERING: readonly string[] = ["left", "right", "forward", "back"];

/** `usual` has the codes that the actions have without a choice of the player. `actions` are those of the level. */
export function settleCodes(lists: Codes, usual: Codes, actions: readonly string[]): HeardCodes {
  const settling = new Settling(lists, usual, actions);
  settling.giveBack();
  settling.giveShared();
  settling.giveSpare();
  const { clashing, codes } = settling;
  const held = actions.flatMap((action) => codes[action].map((code) => ({ action, code })));
  const given = held.filter(({ action, code }) => !usual[action].includes(code));
  const setOf = (list: typeof held) => new Set(list.map(({ code }) => code));
  return { codes, bound: setOf(held), given: setOf(given), clashing };
}

class Settling {
  readonly codes: Record<string, readonly string[]>;
  clashing = 0;

  constructor(
    private readonly lists: Codes,
    private readonly usual: Codes,
    private readonly actions: readonly string[],
  ) {
    this.codes = { ...lists };
  }

  /** Directions get back what an action has taken from them that this level lacks: whoever jumps by the upper arrow
   * elsewhere still moves up by it on a board. What they got for it stays with those who usually have it here. */
  giveBack(): void {
    const absent = Object.keys(this.lists).filter((action) => !this.actions.includes(action));
    for (const action of this.actions) {
      if (!STEERING.includes(action)) continue;
      const own = this.usual[action];
      const isTaken = (code: string) =>
        this.holders(code).length === 0 && absent.some((other) => this.lists[other].includes(code));
      const back = own.filter(isTaken);
      if (back.length === 0) continue;
      const kept = this.codes[action].filter((code) => own.includes(code) || this.holders(code).length === 1);
      const all = [...kept, ...back];
      const ordered = own.filter((code) => all.includes(code));
      this.codes[action] = ordered.length === all.length ? ordered : all;
    }
  }

  /** Gives each shared code to one action. Those without another code come first, since they decide what is left for
   * the others. */
  giveShared(): void {
    const open = new Set(this.actions.flatMap((action) => this.codes[action]));
    for (;;) {
      const shared = [...open].filter((code) => this.isShared(code));
      const code =
        shared.find((each) => this.holders(each).some((action) => this.hasOne(action))) ?? shared[0];
      if (code === undefined) return;
      open.delete(code);
      const holders = this.holders(code);
      const owner = holders.reduce((best, action) =>
        this.claim(action, code) > this.claim(best, code) ? action : best,
      );
      for (const action of holders) if (action !== owner && !areAlike(action, owner)) this.take(action, code);
    }
  }

  /** Gives a code to each action without one: one that nobody has, or that its holder can spare. Only the sound may stay
   * without any. */
  giveSpare(): void {
    const buttons = this.actions.filter((action) => action !== "pause" && !STEERING.includes(action));
    const others = buttons.flatMap((action) => this.usual[action]);
    for (const action of this.actions) {
      if (action === "mute" || this.codes[action].length > 0) continue;
      const own = this.usual[action];
      const [shared] = this.actions.flatMap((other) => (areAlike(action, other) ? this.codes[other] : []));
      const isFree = (code: string) => this.holders(code).length === 0;
      const canSpare = (code: string) =>
        this.holders(code).every((holder) => holder === "mute" || !this.hasOne(holder));
      // The best one isn't the first of its holder, which the player may have chosen. Directions need all of theirs.
      const isSpare = (code: string) =>
        this.holders(code).every(
          (holder) => holder === "mute" || (!STEERING.includes(holder) && this.codes[holder][0] !== code),
        );
      const spare =
        shared ??
        own.find(isSpare) ??
        others.find(isFree) ??
        others.find(isSpare) ??
        Object.values(this.usual).flat().find(isFree) ??
        [...own, ...others].find(canSpare);
      if (spare === undefined) this.clashing++;
      else if (!shared) for (const holder of this.holders(spare)) this.take(holder, spare);
      this.codes[action] = [spare ?? this.lists[action][0] ?? own[0]];
    }
  }

  private holders(code: string): readonly string[] {
    return this.actions.filter((action) => this.codes[action].includes(code));
  }

  private isShared(code: string): boolean {
    const [first, ...others] = this.holders(code);
    return others.some((action) => !areAlike(action, first));
  }

  private hasOne(action: string): boolean {
    return this.codes[action].length === 1;
  }

  /** The higher, the more the action needs the code. In this order count: that it is a direction's usual code, that the
   * action has no other (most of all `confirm`), that the player gave it this one, and that it is a direction. */
  private claim(action: string, code: string): number {
    const need = this.hasOne(action) && !YIELDING.includes(action) ? (action === "confirm" ? 8 : 4) : 0;
    const isUsual = this.usual[action].includes(code);
    const leads = STEERING.includes(action) ? (isUsual ? 16 : 1) : 0;
    return need + 2 * Number(!isUsual) + leads;
  }

  private take(action: string, code: string): void {
    this.codes[action] = this.codes[action].filter((held) => held !== code);
  }
}

function areAlike(action: string, other: string): boolean {
  return ALIKE.includes(action) && ALIKE.includes(other);
}
