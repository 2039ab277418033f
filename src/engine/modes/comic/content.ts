// The book of this build, and the reader's progress in it.
import { designData } from "../../level/design-data";
import { deviceStorage } from "../../platform/storage";
import { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";
import { MINIGAMES } from "./mini-games";
import { type PageBalloon, readContent } from "./rules/book";
import { comicSaveCheck } from "./rules/save";
import { COMIC_BACKGROUNDS, COMIC_SPRITES, PAGE_IMAGES } from "./view/pictures";

export const BOOK = readContent(
  designData("book"),
  {
    page: (name) => PAGE_IMAGES.has(name),
    sprite: (name) => COMIC_SPRITES.has(name),
    background: (name) => COMIC_BACKGROUNDS.has(name),
    game: (id) => Object.hasOwn(MINIGAMES, id),
  },
  (place) => console.warn("[comic] ignorado no livro:", place),
);

export const SAVE = new StoredRecord(
  BOOK.saveKey,
  "earned",
  comicSaveCheck(BOOK.pages.length),
  deviceStorage,
);

/** Gives the text of a balloon in the reader's language. */
export function balloonText({ text }: PageBalloon): string {
  const { fixes } = BOOK.meta;
  return translate(Object.hasOwn(fixes, text) ? fixes[text] : text);
}
