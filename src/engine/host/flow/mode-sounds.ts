// What plays when a game mode asks for a sound that has no clip.
import type { SoundEngine } from "../../audio/sound-engine";
import type { ModeHost, SoundFallback } from "../../contracts/mode";

/** Gives a mode its way to play sounds: the clip of that name, or else what `way` says. */
export function soundWith(sfx: SoundEngine, way: SoundFallback): ModeHost["sfx"] {
  switch (way) {
    case "same-name":
      return (name, options, fallback) => {
        if (!sfx.fx(name, options)) sfx.play(fallback ?? name, options);
      };
    case "crystal":
      return (name, options, fallback) => {
        if (!sfx.fx(name, options)) sfx.play(fallback ?? "crystal", options);
      };
    case "clip-then-crystal":
      return (name, options, fallback) => {
        if (!sfx.fx(name, options) && fallback && !sfx.fx(fallback, options)) sfx.play("crystal", options);
      };
    case "none":
      return (name, options) => {
        sfx.fx(name, options);
      };
  }
}
