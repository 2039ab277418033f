// Draws the playground's comic book: pages, sprites and backgrounds. It writes the places of panels and balloons into
// the book's data; everything else there (chapters, games, the other ending, the album) is edited by hand.
import { mkdirSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { readJsonFile } from "../lib/read-json.mjs";
import { runPackage } from "../lib/run-package";
import type { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";
import { MODE_PICTURES } from "./mode-pictures";
import { BACKGROUNDS, drawPages } from "./pages";
import { SPRITES } from "./sprites";

const at = (path: string) => fileURLToPath(new URL(`../../${path}`, import.meta.url));
const FOLDERS = {
  pages: at("games/playground/assets/comic/pages"),
  sprites: at("games/playground/assets/comic/sprites"),
  backgrounds: at("games/playground/assets/comic/backgrounds"),
  /** Pictures that belong to the mode itself, whatever the book. */
  pictures: at("src/engine/modes/comic/assets/pictures"),
} as const;
type Folder = keyof typeof FOLDERS;

export const BOOK_FILE = at("games/playground/design/book.json");

export interface ComicPicture {
  readonly folder: Folder;
  readonly name: string;
  readonly picture: Picture;
}

export function comicPictures(): ComicPicture[] {
  const all = (folder: Folder, drawings: Readonly<Record<string, () => Picture>>) =>
    Object.entries(drawings).map(([name, draw]) => ({ folder, name, picture: draw() }));
  const pages = drawPages().map(({ picture, data }) => ({
    folder: "pages" as const,
    name: data.img,
    picture,
  }));
  return [
    ...pages,
    ...all("sprites", SPRITES),
    ...all("backgrounds", BACKGROUNDS),
    ...all("pictures", MODE_PICTURES),
  ];
}

export const comicFile = ({ folder, name }: ComicPicture): string => `${FOLDERS[folder]}/${name}.png`;

export function makeComic(): void {
  for (const drawn of comicPictures()) {
    mkdirSync(FOLDERS[drawn.folder], { recursive: true });
    writeFileSync(comicFile(drawn), encodePng(drawn.picture));
  }
  const data = readJsonFile(BOOK_FILE) as { book: object; meta: object };
  data.book = { pages: drawPages().map((page) => page.data) };
  writeFileSync(BOOK_FILE, JSON.stringify(data));
  runPackage("biome", ["format", "--write", BOOK_FILE], { stdio: "ignore" });
}
