// The keys and gamepad buttons of modes that have their own, which the player can't bind.
import { bindings, isGiven } from "../input/bindings";

type Lists<Name extends string> = Readonly<Record<Name, readonly string[]>>;

export class OwnKeys<Name extends string> {
  private heard: Lists<Name> | null = null;
  private settled: unknown = null;

  /** The `spare` codes are for actions that have lost all of theirs. */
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
    const isFree = (code: string) => !isGiven(code);
    const spare = this.spare.filter(isFree);
    const lists = Object.entries<readonly string[]>(this.usual).map(([name, codes]) => {
      const free = codes.filter(isFree);
      return [name, free.length > 0 ? free : spare.splice(0, 1)];
    });
    return Object.fromEntries(lists) as Lists<Name>;
  }
}
