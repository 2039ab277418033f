// Texts that name the match's keys, which are fixed, by what is printed on them.
import { keyLabel } from "../../../input/key-names";
import { translate } from "../../../texts/translate";
import { glyphChanges } from "../../../ui/glyphs";
import { matchKey } from "../own-keys";

const nameOf = (letter: string) => keyLabel(matchKey(`Key${letter}`));

const known = new Map<string, string>();
let knownAt = 0;

/** Translates a text in which names such as "WASD", "Q/E" or "B" stand for keys. The HUD asks in every frame, so each
 * text is only put together again when the keys have changed. */
export function keyText(source: string): string {
  const changes = glyphChanges();
  if (changes !== knownAt) known.clear();
  knownAt = changes;
  const text = translate(source);
  const before = known.get(text);
  if (before !== undefined) return before;
  const named = text.replace(/\b(?:WASD|[A-Z](?:\/[A-Z])*)\b/g, (names) => names.replace(/[A-Z]/g, nameOf));
  known.set(text, named);
  return named;
}
