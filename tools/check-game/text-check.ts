// Finds texts that players would read in a foreign language, and marks in them that stand for no key.
import { join } from "node:path";
import { MENU_TEXTS } from "../../src/engine/texts/menu-texts";
import { PLAY_TEXTS } from "../../src/engine/texts/play-texts";
import { missingLanguages, type ShownText, writtenLanguages } from "../../src/engine/texts/shown-texts";
import { overlayTexts, type TextEntries, type TextTable } from "../../src/engine/texts/text-table";
import type { LoadModule } from "./game-files";
import { modeFolders } from "./game-folder";
import { instead } from "./nearest";
import type { Tell } from "./shape-check";

/** Gives the names in marks such as "{coin}" and "{coin|coin|coins}". */
const numbersIn = (text: string) => [...text.matchAll(/\{([^{|}]+)/g)].map(([, name = ""]) => name);

export class TextCheck {
  private readonly strings: TextEntries;
  private readonly written: readonly string[];

  constructor(
    private readonly table: TextTable,
    engine: TextEntries,
    private readonly actions: ReadonlySet<string>,
  ) {
    this.strings = overlayTexts(table, engine).strings;
    this.written = writtenLanguages(table, engine);
  }

  /** A file has one message for all its texts that lack languages, with the place of the first of them. */
  check(texts: readonly ShownText[], tell: Tell): void {
    const languages = Object.keys(this.table.languages);
    const lacking = texts.filter(
      ({ path, text }) =>
        this.checkMarks(text, path, tell) &&
        missingLanguages(text, this.strings, languages, this.written).length > 0,
    );
    const [first] = lacking;
    if (!first) return;
    const others = new Set(lacking.map(({ text }) => text)).size - 1;
    const more = others > 0 ? ` and of ${others} more in this file` : "";
    tell(first.path, `texts.ts lacks translations of "${first.text}"${more}`);
  }

  /** The translations can name keys and numbers, too. */
  checkTable(tell: Tell): void {
    for (const [text, translations] of Object.entries(this.table.strings)) {
      const numbers = numbersIn(text);
      // An item's name may need its number in some languages only.
      if (numbers.length === 0) numbers.push("n");
      for (const each of Object.values(translations)) {
        this.checkMarks(each, `.strings.${text}`, tell);
        const wrong = numbersIn(each).find((name) => !numbers.includes(name));
        if (wrong) tell(`.strings.${text}`, `\`{${wrong}}\` isn't in the text that this translates`);
      }
    }
  }

  /** Tells of the first mark that stands for no key. The answer is true if there is none. */
  private checkMarks(text: string, path: string, tell: Tell): boolean {
    const actions = [...text.matchAll(/\[@(\w+)\]/g)].map(([, action = ""]) => action);
    const wrong = actions.find((action) => !this.actions.has(action));
    if (wrong) tell(path, `\`[@${wrong}]\` stands for no key${instead(wrong, [...this.actions])}`);
    return !wrong;
  }
}

/** Gives the engine's own texts, with those of the game's modes. */
export async function engineTexts(root: string, game: string, load: LoadModule): Promise<TextEntries> {
  const modes = await Promise.all(
    modeFolders(game).map((folder) => load(join(root, "src/engine/modes", folder, "texts.ts"))),
  );
  return Object.assign({}, MENU_TEXTS, PLAY_TEXTS, ...modes.map(({ TEXTS }) => TEXTS));
}
