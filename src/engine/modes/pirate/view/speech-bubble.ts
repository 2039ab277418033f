// The speech bubble over a ship. Only one line shows at a time.
import type { Vector3 } from "three";
import { anyOf } from "../../../core/random";
import type { ScreenPlaces } from "../../../kit/screen-places";
import { translate } from "../../../texts/translate";
import { ESCORT_KINDS, GUARD_SLOT } from "../rules/catalogue";
import type { SpeechKey } from "../rules/events";
import type { PirateRun } from "../rules/state";
import { CHATTER_LINES, ESCORT_ARRIVAL_LINES } from "./chatter-lines";
import type { Crew } from "./crew";

const SHOWN_MS = 2600;
const QUIET_START_MS = 5000;

/** Who speaks, and how high over that place the bubble is. */
interface Speaker {
  /** The speaker's place; null once he has left the sea. */
  place(): Vector3 | null;
  readonly height: number;
  readonly colour?: string;
  /** Whether the speaker is on the player's ship. */
  readonly aboard?: boolean;
  /** Whether the speaker is on the boat ahead of the player's ship. */
  readonly ahead?: boolean;
}

/** Distance from the middle of the player's ship to the water behind it. */
const ASTERN = 3.9;
/** In the lane the window ends behind the ship, so the crew's words are on its deck. */
const ON_DECK = -1.5;

/** Where speakers may be. */
interface SpeakingSea {
  readonly shipPlace: Vector3;
  readonly shipCrew: Crew;
  escortPlace(id: number): Vector3 | null;
}

export class SpeechBubble {
  private bubble: HTMLElement | null = null;
  private speaker: Speaker | null = null;
  private occasion: SpeechKey | null = null;
  private until = 0;
  private nextSay = 0;
  /** Whether the bubble of the player's crew is below the ship in the picture. It is behind the sailing ship, so that
   * it covers nothing that the ship comes to. */
  private isBelow = true;

  constructor(
    private readonly run: PirateRun,
    private readonly sea: SpeakingSea,
    private readonly layer: HTMLElement,
  ) {
    this.reset();
  }

  /** Call it when a new run begins. The crew says nothing for a while. */
  reset(): void {
    this.hide();
    this.nextSay = performance.now() + QUIET_START_MS;
  }

  say(event: SpeechKey, escortId: number): void {
    const { run } = this;
    const { chatter } = run.config;
    if (chatter <= 0 || run.phase !== "play") return;
    const escort = run.escorts.find((boat) => boat.id === escortId);
    const entry = CHATTER_LINES[event === "escortArrive" ? "escortLeave" : event];
    const now = performance.now();
    if (!entry.forced) {
      const chance = entry.chance * Math.min(1, chatter);
      if (this.bubble || now < this.nextSay || Math.random() > chance) return;
    }
    const lines = event === "escortArrive" && escort ? ESCORT_ARRIVAL_LINES[escort.kind] : entry.lines;
    const aboutBoss = event === "boss" || event === "bossdead";
    this.show(
      anyOf(lines, Math.random),
      escort
        ? {
            place: () => this.sea.escortPlace(escortId),
            height: 4.4,
            colour: ESCORT_KINDS[escort.kind].colour,
            ahead: escort.slot === GUARD_SLOT,
          }
        : this.pickSpeaker(event),
    );
    this.occasion = event;
    this.until = now + SHOWN_MS;
    const pause = aboutBoss ? 3000 : 9000 / Math.max(0.3, chatter);
    this.nextSay = now + pause + 4000 * Math.random();
  }

  update(screen: ScreenPlaces): void {
    if (!this.bubble || !this.speaker) return;
    const place = this.speaker.place();
    const disproved = this.occasion === "graze" && this.run.invuln > 0;
    if (!place || disproved || performance.now() > this.until) {
      this.hide();
      return;
    }
    const isBelow = this.speaker.aboard === true && this.findSide();
    this.bubble.classList.toggle("below", isBelow);
    if (isBelow) {
      const { x, z } = this.sea.shipPlace;
      screen.pin(this.bubble, x, 0, z + (this.run.survivor ? ASTERN : ON_DECK), 80, 96);
    } else screen.pin(this.bubble, place.x, place.y + this.speaker.height, place.z, 80, 96);
  }

  /** Finds out whether the water behind the ship is below it in the picture. While the ship sails to the side, the
   * bubble stays where it is. */
  private findSide(): boolean {
    const { boss, heading } = this.run;
    const ahead = Math.cos(heading);
    // A boss's balls come from above, wherever the ship sails.
    if (boss || ahead > 0.3) this.isBelow = true;
    else if (ahead < -0.3) this.isBelow = false;
    return this.isBelow;
  }

  hide(): void {
    this.bubble?.remove();
    this.bubble = null;
    this.speaker = null;
  }

  private show(line: string, speaker: Speaker): void {
    this.hide();
    const bubble = document.createElement("div");
    bubble.className = "bw-say";
    if (speaker.colour) {
      bubble.classList.add("escort");
      bubble.classList.toggle("ahead", speaker.ahead === true);
      bubble.style.setProperty("--bc", speaker.colour);
    }
    bubble.textContent = translate(line);
    this.layer.append(bubble);
    this.bubble = bubble;
    this.speaker = speaker;
  }

  /** Somebody on the player's deck. When a boss appears, the last one aboard reports him, and the captain speaks when
   * he is gone. */
  private pickSpeaker(event: SpeechKey): Speaker {
    const { walkers } = this.sea.shipCrew;
    let index = Math.floor(Math.random() * walkers.length);
    if (event === "boss") index = walkers.length - 1;
    if (event === "bossdead") index = 0;
    const walker = walkers[index];
    if (walker) return { place: () => walker.seen, height: 1.5, aboard: true };
    return { place: () => this.sea.shipPlace, height: 2.8, aboard: true };
  }
}
