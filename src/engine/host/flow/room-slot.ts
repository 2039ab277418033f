// The room that a mode adds to the built-in play, while levels of its controller are played.
import type { PlayRoom, RoomDefinition, RoomHost } from "../../contracts/play-room";
import type { RunningLevel } from "../../contracts/running-level";

const FILES = import.meta.glob<RoomDefinition>("@modes/*-room.ts", { eager: true, import: "room" });

export class RoomSlot {
  private room: PlayRoom | null = null;
  private definition: RoomDefinition | null = null;

  /** `host` is asked for when a room is built, and then everything stands. */
  constructor(
    private readonly level: RunningLevel,
    private readonly host: () => RoomHost,
  ) {}

  current(): PlayRoom | null {
    return this.room;
  }

  get upright(): boolean {
    return this.definition?.upright === true;
  }

  /** The level is about to load. */
  prepare(): void {
    this.wanted()?.prepare(this.level.comps);
  }

  load(): void {
    const definition = this.wanted();
    if (definition !== this.definition) {
      this.room?.dispose();
      this.definition = definition;
      this.room = definition?.build(this.host()) ?? null;
    }
    this.room?.load();
  }

  private wanted(): RoomDefinition | null {
    return Object.values(FILES).find(({ type }) => this.level.has(type)) ?? null;
  }
}
