// The small picture of each little game in the list: its background with what the player meets there.
import { html, type Markup } from "../../../core/markup";
import { MINIGAMES } from "../mini-games";
import type { SceneActor } from "../rules/book";
import { COMIC_BACKGROUNDS, COMIC_SPRITES, OWN_PICTURES, pictureUrl } from "../view/pictures";
import "./game-scene.css";

/** A picture, its middle and its foot as shares of the scene, its height, and whether it is mirrored. */
type Figure = readonly [sprite: string, x: number, y: number, h: number, flip?: boolean];

const FIGURES: Readonly<Record<string, readonly Figure[]>> = {
  anzol: [
    ["peixe_bravo_1", 18, 52, 27],
    ["lixo_4", 84, 42, 26],
    ["peixe_roxo_3", 82, 88, 27, true],
    ["wrigglet_anzol", 50, 80, 56],
  ],
  canto: [
    ["pinto_canta", 27, 80, 62, true],
    ["wrigglet_feliz", 80, 82, 52],
    ["minhoca_2", 48, 104, 34],
    ["minhoca_3", 63, 104, 36],
  ],
  dieta: [
    ["food_burger", 20, 36, 24],
    ["food_melon", 78, 32, 24],
    ["food_salad", 88, 66, 24],
    ["food_donut", 12, 74, 24],
    ["pinto_feliz", 50, 94, 58],
  ],
  fuga: [
    ["wrigglet_anda", 24, 92, 36],
    ["pinto_paixao_anda", 68, 92, 66],
  ],
  toca: [
    ["hole", 24, 62, 13],
    ["hole", 76, 66, 13],
    ["minhoca_5", 24, 57, 36],
    ["pinto_paixao", 76, 61, 46],
    ["hole", 50, 96, 17],
    ["minhoca_3", 50, 89, 50],
  ],
};

/** Draws figures into a scene. Their places and sizes are percentages of it. */
export function actors(cast: readonly SceneActor[]): Markup[] {
  return cast.map(({ sprite, x, y, h, flip }) => {
    const url = pictureUrl(COMIC_SPRITES, sprite) || pictureUrl(OWN_PICTURES, sprite);
    return html`
      <div class="wg-actor" style="left:${x}%;bottom:${100 - y}%;height:${h}%">
        <img class="${flip && "flip"}" src="${url}" alt="" draggable="false">
      </div>`;
  });
}

export function gameScene(id: string): Markup {
  const back = pictureUrl(COMIC_BACKGROUNDS, MINIGAMES[id].background);
  const cast = FIGURES[id].map(([sprite, x, y, h, flip = false]) => ({ sprite, x, y, h, flip }));
  return html`<i class="wg-shot" style="background-image: url(${back})">${actors(cast)}</i>`;
}
