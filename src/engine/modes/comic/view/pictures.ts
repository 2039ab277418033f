// The book's pictures, by their file names.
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

/** Pictures of food and small signs, which every book can use. */
export const OWN_PICTURES = new PictureSet(
  import.meta.glob<string>("../assets/pictures/*", { eager: true, query: "?inline", import: "default" }),
);

/** Gives the address of a picture for markup. It is empty for a missing picture, about which the book's reader has
 * already told the level's author. */
export function pictureUrl(set: PictureSet, name: string): string {
  return set.has(name) ? set.url(name) : "";
}

const variants = new Map<string, readonly string[]>();

/** Gives the names of all numbered sprites that begin with this prefix: for "peixe" also "peixe_azul_2". */
export function spriteVariants(prefix: string): readonly string[] {
  let names = variants.get(prefix);
  if (!names) {
    names = COMIC_SPRITES.keys.filter((name) => name.startsWith(`${prefix}_`) && /_\d+$/.test(name));
    variants.set(prefix, names);
  }
  return names;
}

/** Gives the width of a sprite that is drawn with this height. Until the sprite has loaded, it is a guess. */
export function spriteWidth(name: string, height: number): number {
  const picture = COMIC_SPRITES.image(name);
  return picture ? (height * picture.width) / picture.height : height * 0.6;
}

/** Loads the pictures of the little games while their first card is read, so that the first frame has all of them. */
export function preloadGamePictures(): void {
  for (const set of [COMIC_SPRITES, COMIC_BACKGROUNDS, OWN_PICTURES])
    for (const name of set.keys) void set.load(name);
}
