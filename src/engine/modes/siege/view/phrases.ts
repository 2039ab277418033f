// Texts that the picture shows in every frame. They are translated only when the language changes.
import { getLanguage, translate } from "../../../texts/translate";

const words = new Map<string, string>();
let language = "";

/** Gives the translation of a source text. */
export function word(key: string): string {
  if (language !== getLanguage()) {
    language = getLanguage();
    words.clear();
  }
  let text = words.get(key);
  if (text === undefined) {
    text = translate(key);
    words.set(key, text);
  }
  return text;
}

/** A text with one or two numbers. It is only put together again when a number or the language changes. */
export class Phrase {
  private text = "";
  private language = "";
  private a = Number.NaN;
  private b = Number.NaN;

  constructor(private readonly make: (a: number, b: number) => string) {}

  of(a: number, b = 0): string {
    if (a !== this.a || b !== this.b || this.language !== getLanguage()) {
      this.a = a;
      this.b = b;
      this.language = getLanguage();
      this.text = this.make(a, b);
    }
    return this.text;
  }
}
