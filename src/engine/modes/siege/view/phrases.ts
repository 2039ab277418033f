// Texts that stand in the picture all the time: translated once, not in every frame.
import { getLanguage, translate } from "../../../texts/translate";

const words = new Map<string, string>();
let language = "";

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

/** A text that tells one or two numbers, put together anew when they change. */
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
