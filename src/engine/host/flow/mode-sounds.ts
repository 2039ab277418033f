// How the sounds of a game mode fall back.
import type { SoundEngine } from "../../audio/sound-engine";
import type { ModeHost, SoundFallback } from "../../contracts/mode";

/** A sound with a clip of its own plays that; without one it falls back in the way that its mode chose. */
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
