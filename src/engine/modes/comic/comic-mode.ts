// The definition by which the host finds the playable comic.
import { defineMode } from "../../contracts/mode";
import { COMIC_HOST, ComicBook } from "./comic-book";
import { SAVE } from "./content";

export const mode = defineMode({
  type: "comic",
  upright: true,
  host: COMIC_HOST,
  sounds: "same-name",
  build: (component, host) => new ComicBook(component, host),
  hasWon: () => SAVE.get().endings.length > 0,
});
