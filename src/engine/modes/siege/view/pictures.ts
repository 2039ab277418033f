// The mode's pictures, by their file names.
import { lastingPen } from "../../../assets/lasting-canvas";
import { PictureSet } from "../../../assets/picture-set";
import type { SpecialId } from "../rules/slabs";

export const SIEGE_PICTURES = new PictureSet(
  import.meta.glob<string>("../assets/pictures/*.png", { eager: true, query: "?inline", import: "default" }),
);

/** These names are used in every frame, so they are put together only once. */
export const STONES = [0, 1, 2, 3].map((n) => `stone_${n}`);
/** The picture of each crest, by its value. Value 0 is rubble. */
export const CRESTS = ["rubble", ...[1, 2, 3, 4, 5, 6].map((value) => `crest_${value}`)];
export const WATERS = ["water_0", "water_1"];

const bosses = new Map<string, string>();

/** Gives the name of a boss's large picture from that of his small one. */
export function bossSpriteName(sprite: string): string {
  let name = bosses.get(sprite);
  if (!name) {
    name = sprite.replace("mob_", "boss_");
    bosses.set(sprite, name);
  }
  return name;
}

const SPECIAL_MARKS: Readonly<Record<SpecialId, string>> = {
  curinga: "sp_curinga",
  ponte: "sp_ponte",
  tunel: "sp_tunel",
  catapulta: "sp_catapulta",
  escudo: "sp_escudo",
  bandeira: "sp_bandeira",
};

export function specialPicture(special: SpecialId): string {
  return SPECIAL_MARKS[special];
}

const ICON = 40;
const icons = new Map<string, string>();

/** Gives the address of a picture that shows only the first cell of a sheet. Until the sheet has loaded, it is the
 * address of the whole sheet. */
export function spriteIconUrl(name: string): string {
  const made = icons.get(name);
  if (made) return made;
  const image = SIEGE_PICTURES.image(name);
  if (!image) return SIEGE_PICTURES.url(name);
  const pen = lastingPen(ICON);
  pen.drawImage(image, 0, 0);
  const url = pen.canvas.toDataURL();
  icons.set(name, url);
  return url;
}
