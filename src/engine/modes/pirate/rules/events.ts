// What happens in a run, for picture, sound and cards. The event records are used again, so read them before calling
// `clear`.
import type { PickupKind } from "./catalogue";

/** What a banner announces. The event's `name` and `count` are filled into its text. */
export type BannerKey =
  | "buoy" // count: buoys now owned
  | "heart"
  | "goldHeart"
  | "medicHeart"
  | "escort" // name: the escort's kind
  | "boss" // name: the boss's name, count: its level
  | "bossSunk" // name: the boss's name
  | "stronger"
  | "siege";

/** What a crew may talk about. The lines for `escortArrive` depend on the kind of the boat that speaks. */
export type SpeechKey =
  | "graze"
  | "oneshot"
  | "coins"
  | "heal"
  | "hurt"
  | "boss"
  | "bossdead"
  | "escortArrive"
  | "escortLeave"
  | "escortSink"
  | "escortHurt"
  | "guard"
  | "medic";

type CounterKey = "bw_kills" | "bw_boss" | "bw_revive" | "bw_coins" | "bw_dist";

/** A blank record for each type of event. The events' types are derived from this table. */
const BLANKS = {
  /** `fallback` is the sound to play when `name` has no clip; empty when there is none. */
  sound: () => ({ type: "sound" as const, name: "", pitch: 1, volume: 1, fallback: "" }),
  /** `count` drops or splinters of one colour, without a sound. */
  splash: () => ({ type: "splash" as const, x: 0, z: 0, colour: "", count: 0 }),
  /** An explosion adds flying pieces only. Its sound and the shaking of the camera are separate events. */
  explosion: () => ({ type: "explosion" as const, x: 0, z: 0, size: 1 }),
  shake: () => ({ type: "shake" as const, amount: 0 }),
  /** A ball took `damage` hit points from the foe or boss with this id and did not sink it. */
  hit: () => ({ type: "hit" as const, id: 0, x: 0, z: 0, damage: 0 }),
  /** The ship picked something up. */
  taken: () => ({ type: "taken" as const, kind: "coin" as PickupKind }),
  /** Coins that are in the vault already and may fly to the counter. */
  gain: () => ({ type: "gain" as const, amount: 0, x: 0, z: 0 }),
  banner: () => ({ type: "banner" as const, text: "siege" as BannerKey, name: "", count: 0 }),
  /** `escort` is the id of the speaking escort, 0 when the ship's or the boss's crew speaks. */
  say: () => ({ type: "say" as const, line: "graze" as SpeechKey, escort: 0 }),
  /** `how` is "max" when only a higher value counts. */
  achieve: () => ({
    type: "achieve" as const,
    counter: "bw_kills" as CounterKey,
    amount: 0,
    how: "add" as "add" | "max",
  }),
  /** The save record should be written now. */
  save: () => ({ type: "save" as const }),
  /** The ship has gone down. The continue offer or the results follow. */
  sunk: () => ({ type: "sunk" as const }),
  /** The survivor variant's goal is reached. The results follow. */
  won: () => ({ type: "won" as const }),
};

type EventType = keyof typeof BLANKS;
export type EventOf<K extends EventType> = ReturnType<(typeof BLANKS)[K]>;
export type PirateEvent = EventOf<EventType>;

export class EventQueue {
  /** All events since the last `clear`, in the order in which they happened. */
  readonly list: PirateEvent[] = [];
  private readonly spare: { [K in EventType]?: PirateEvent[] } = {};
  private handedOut = 0;

  /** Hands out the events, with those that are added meanwhile, and clears the list. If `show` fails, the next call goes
   * on behind that event. Otherwise it would come back in every frame, and nothing behind it would ever happen. */
  handOut(show: (event: PirateEvent) => void): void {
    while (this.handedOut < this.list.length) show(this.list[this.handedOut++]);
    this.clear();
  }

  clear(): void {
    this.handedOut = 0;
    for (const event of this.list) {
      let spare = this.spare[event.type];
      if (!spare) {
        spare = [];
        this.spare[event.type] = spare;
      }
      spare.push(event);
    }
    this.list.length = 0;
  }

  sound(name: string, pitch = 1, volume = 1, fallback = ""): void {
    const event = this.next("sound");
    event.name = name;
    event.pitch = pitch;
    event.volume = volume;
    event.fallback = fallback;
  }

  splash(x: number, z: number, colour: string, count: number): void {
    const event = this.next("splash");
    event.x = x;
    event.z = z;
    event.colour = colour;
    event.count = count;
  }

  explosion(x: number, z: number, size: number): void {
    const event = this.next("explosion");
    event.x = x;
    event.z = z;
    event.size = size;
  }

  shake(amount: number): void {
    this.next("shake").amount = amount;
  }

  hit(id: number, x: number, z: number, damage: number): void {
    const event = this.next("hit");
    event.id = id;
    event.x = x;
    event.z = z;
    event.damage = damage;
  }

  taken(kind: PickupKind): void {
    this.next("taken").kind = kind;
  }

  gain(amount: number, x: number, z: number): void {
    const event = this.next("gain");
    event.amount = amount;
    event.x = x;
    event.z = z;
  }

  banner(text: BannerKey, name = "", count = 0): void {
    const event = this.next("banner");
    event.text = text;
    event.name = name;
    event.count = count;
  }

  say(line: SpeechKey, escort = 0): void {
    const event = this.next("say");
    event.line = line;
    event.escort = escort;
  }

  achieve(counter: CounterKey, amount: number, how: "add" | "max" = "add"): void {
    const event = this.next("achieve");
    event.counter = counter;
    event.amount = amount;
    event.how = how;
  }

  save(): void {
    this.next("save");
  }

  sunk(): void {
    this.next("sunk");
  }

  won(): void {
    this.next("won");
  }

  private next<K extends EventType>(type: K): EventOf<K> {
    const event = (this.spare[type]?.pop() ?? BLANKS[type]()) as EventOf<K>;
    this.list.push(event);
    return event;
  }
}
