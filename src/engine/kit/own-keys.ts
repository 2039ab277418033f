// The keys and gamepad buttons of modes that have their own, which the player can't bind.
import { bindings, isBound, isGiven } from "../input/bindings";

type Lists<Name extends string> = Readonly<Record<Name, readonly string[]>>;

export class OwnKeys<Name extends string> {
  private heard: Lists<Name> | null = null;
  private settled: unknown = null;

  /** The `spare` codes are for actions that have lost all of theirs, the best first. One of these codes may be usual for
   * an action that can do without. That action stands behind the others then. */
  constructor(
    private readonly usual: Lists<Name>,
    private readonly spare: readonly string[],
  ) {}

  /** The codes that work now. One that the player has given to another action, such as Pause, does nothing else. */
  get codes(): Lists<Name> {
    const { keys } = bindings;
    if (!this.heard || this.settled !== keys) this.heard = this.settle();
    this.settled = keys;
    return this.heard;
  }

  private settle(): Lists<Name> {
    const { spare, usual } = this;
    const lists = Object.entries<readonly string[]>(usual);
    const kept = lists.flatMap(([, codes]) =>
      codes.filter((code) => !isGiven(code) && !spare.includes(code)),
    );
    const free = spare.filter((code) => !isBound(code) && !kept.includes(code));
    const lent: string[] = [];
    const whole = lists.map(([name, codes]) => {
      const left = codes.filter((code) => !isGiven(code) && !lent.includes(code));
      if (left.length > 0) return [name, left];
      const next = free.splice(0, 1);
      lent.push(...next);
      return [name, next];
    });
    return Object.fromEntries(whole) as Lists<Name>;
  }
}
