// The sound of each event: the mode's own clip, or the engine's sound in games without it.
import type { ModeHost } from "../../contracts/mode";
import type { RescueEvent, RescueEventName } from "./rules/state";

interface EventSound {
  readonly key: string;
  readonly vol: number;
  readonly fallback: string;
  readonly pitch?: number;
}

const SOUNDS: Partial<Record<RescueEventName, EventSound>> = {
  jump: { key: "rc_jump", vol: 0.5, fallback: "jump" },
  land: { key: "rc_land", vol: 0.25, fallback: "land" },
  pick: { key: "rc_pick", vol: 0.6, fallback: "crystal" },
  inside: { key: "rc_pop", vol: 0.5, fallback: "crystal" },
  foeBack: { key: "rc_pop", vol: 0.4, fallback: "crystal", pitch: 0.8 },
  aim: { key: "rc_spit", vol: 0.35, fallback: "toggle", pitch: 0.7 },
  spit: { key: "rc_spit", vol: 0.5, fallback: "toggle" },
  pop: { key: "rc_pop", vol: 0.35, fallback: "crystal", pitch: 1.5 },
  grab: { key: "rc_grab", vol: 0.5, fallback: "toggle" },
  vanish: { key: "rc_pop", vol: 0.5, fallback: "crystal", pitch: 0.7 },
  throw: { key: "rc_throw", vol: 0.6, fallback: "dash" },
  stun: { key: "rc_bonk", vol: 0.6, fallback: "hurt" },
  break: { key: "rc_break", vol: 0.6, fallback: "hurt" },
  die: { key: "rc_die", vol: 0.7, fallback: "death" },
  save: { key: "rc_save", vol: 0.7, fallback: "crystal" },
  clear: { key: "rc_clear", vol: 0.7, fallback: "crystal" },
};

/** The pitch rises as the chain of babies grows, and varies when babies come home. */
function pitchOf({ amount, name }: RescueEvent): number {
  if (name === "pick") return 1 + 0.06 * amount;
  if (name === "inside") return 1.2 + 0.3 * Math.random();
  return SOUNDS[name]?.pitch ?? 1;
}

export function playEvent(sfx: ModeHost["sfx"], event: RescueEvent): void {
  const sound = SOUNDS[event.name];
  if (sound) sfx(sound.key, { vol: sound.vol, pitch: pitchOf(event) }, sound.fallback);
}
