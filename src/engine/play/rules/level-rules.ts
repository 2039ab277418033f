// Runs the rules of a level: it counts items, waits for events, tests conditions and starts actions.
import type {
  ItemDef,
  LevelRule,
  RuleAction,
  RuleCondition,
  RuleEvents,
  RuleTest,
} from "../../level/rule-def";

export interface RulesHost {
  /** Gives the value of a game variable, whose name begins with "$". */
  gameVar(name: string): number;
  act(action: RuleAction): void;
  itemsChanged(): void;
  /** Is called when one event has started more rules than any level needs. */
  runaway(): void;
}

/** Rules can start events, which start rules again, but not deeper than this. */
const DEEPEST = 9;
/** One event can't start more rules than this. Rules that start several others would otherwise run for minutes, even
 * within the limit above. */
const RUNS_PER_EVENT = 500;

const TESTS: Readonly<Record<RuleTest, (a: number, b: number) => boolean>> = {
  ">=": (a, b) => a >= b,
  ">": (a, b) => a > b,
  "==": (a, b) => a === b,
  "!=": (a, b) => a !== b,
  "<": (a, b) => a < b,
  "<=": (a, b) => a <= b,
};

const isTest = (op: string): op is RuleTest => Object.hasOwn(TESTS, op);

export class LevelRules {
  /** How many of each item the player has. */
  readonly items = new Map<string, number>();
  private readonly rules: readonly LevelRule[];
  /** Rules that may run only once and have run. */
  private readonly done = new Set<LevelRule>();
  /** How many seconds each "every" rule has waited. */
  private readonly timers = new Map<LevelRule, number>();
  /** The seconds since the start. They begin right before 0, since a rule may wait for that moment. */
  private t = -Number.MIN_VALUE;
  private depth = 0;
  private runs = 0;

  constructor(
    rules: readonly LevelRule[],
    items: readonly ItemDef[],
    private readonly host: RulesHost,
  ) {
    this.rules = rules.filter((rule) => !rule.off);
    for (const { id, start = 0 } of items) this.items.set(id, start);
  }

  count(id: string): number {
    return this.items.get(id) ?? 0;
  }

  add(id: string, n: number): void {
    if (!id || !Number.isFinite(n)) return;
    this.items.set(id, Math.max(0, this.count(id) + n));
    this.host.itemsChanged();
    this.fire("change");
  }

  /** Gives the value of a game variable or the number of an item. */
  value(name: string): number {
    return name.startsWith("$") ? this.host.gameVar(name) : this.count(name);
  }

  /** Tells whether all conditions hold. A condition with an unknown operator never holds. */
  check(conditions: readonly RuleCondition[] = []): boolean {
    return conditions.every(
      ({ var: name, op, value }) => isTest(op) && TESTS[op](this.value(name), Number(value)),
    );
  }

  fire(event: keyof RuleEvents, ...args: readonly string[]): void {
    if (this.depth >= DEEPEST) return;
    if (this.depth === 0) this.runs = 0;
    this.depth++;
    try {
      for (const rule of this.rules) if (matches(rule, event, args)) this.wake(rule);
    } finally {
      this.depth--;
    }
  }

  run(actions: readonly RuleAction[]): void {
    for (const action of actions) {
      const n = Number(action.n ?? 1);
      if (action.type === "give") this.add(String(action.item ?? ""), n);
      else if (action.type === "take") this.add(String(action.item ?? ""), -n);
      else this.host.act(action);
    }
  }

  /** Gives the codes of all keys for which rules wait. */
  keys(): string[] {
    const codes = this.rules.map(({ when }) => (when.type === "key" ? when.key : undefined));
    return [...new Set(codes)].filter((code) => code !== undefined);
  }

  update(dt: number): void {
    const before = this.t;
    this.t += dt;
    this.runs = 0;
    for (const rule of this.rules) {
      const { type, seconds = 0 } = rule.when;
      if (type === "after" && before < seconds && seconds <= this.t) this.wake(rule);
      else if (type === "every" && seconds > 0 && this.waited(rule, seconds, dt)) this.wake(rule);
    }
  }

  private waited(rule: LevelRule, seconds: number, dt: number): boolean {
    const waited = (this.timers.get(rule) ?? 0) + dt;
    const over = waited >= seconds;
    this.timers.set(rule, over ? waited - seconds : waited);
    return over;
  }

  private wake(rule: LevelRule): void {
    if (this.done.has(rule) || this.runs > RUNS_PER_EVENT || !this.check(rule.if)) return;
    if (this.runs++ === RUNS_PER_EVENT) {
      this.host.runaway();
      return;
    }
    // This comes first, since the rule's own actions may start it again.
    if (rule.once) this.done.add(rule);
    this.run(rule.do ?? []);
  }
}

function matches({ when }: LevelRule, event: string, args: readonly string[]): boolean {
  if (when.type !== event) return false;
  if (event === "key") return when.key !== undefined && args.includes(when.key);
  return !when.target || args.includes(when.target);
}
