// The book's pictures, by their own names.
import { PictureSet } from "../../../assets/picture-set";

export const PAGE_IMAGES = new PictureSet(
  import.meta.glob<string>("@game/assets/comic/pages/*", {
    eager: true,
    query: "?inline",
    import: "default",
  }),
);
export const COMIC_SPRITES = new PictureSet(
  import.meta.glob<string>("@game/assets/comic/sprites/*", {
    eager: true,
    query: "?inline",
    import: "default",
  }),
);
export const COMIC_BACKGROUNDS = new PictureSet(
  import.meta.glob<string>("@game/assets/comic/backgrounds/*", {
    eager: true,
    query: "?inline",
    import: "default",
  }),
);

/** What the mode itself brings, whatever the book: food and small signs. */
export const OWN_PICTURES = new PictureSet(
  import.meta.glob<string>("../assets/pictures/*", { eager: true, query: "?inline", import: "default" }),
);

/** Address for markup; empty for a picture that nobody drew, which the book's reader has told already. */
export function pictureUrl(set: PictureSet, name: string): string {
  return set.has(name) ? set.url(name) : "";
}

const variants = new Map<string, readonly string[]>();

/** The numbered sprites that begin so: "peixe" has "peixe_azul_2". */
export function spriteVariants(prefix: string): readonly string[] {
  let names = variants.get(prefix);
  if (!names) {
    names = COMIC_SPRITES.keys.filter((name) => name.startsWith(`${prefix}_`) && /_\d+$/.test(name));
    variants.set(prefix, names);
  }
  return names;
}

/** Width of a sprite that is drawn so high, and a fair guess until it is decoded. */
export function spriteWidth(name: string, height: number): number {
  const picture = COMIC_SPRITES.image(name);
  return picture ? (height * picture.width) / picture.height : height * 0.6;
}

/** The little games draw what is decoded; asked for while their cards are read, all is there in the first frame. */
export function preloadGamePictures(): void {
  for (const set of [COMIC_SPRITES, COMIC_BACKGROUNDS, OWN_PICTURES])
    for (const name of set.keys) void set.load(name);
}
