// One scene of the alternative ending: its background and its actors, whose balloons appear one by one.

import { html, type Markup } from "../../../core/markup";
import { RIGHT } from "../../../core/signs";
import { translate } from "../../../texts/translate";
import type { AltEndingScene } from "../rules/book";
import { COMIC_BACKGROUNDS, pictureUrl } from "../view/pictures";
import { behind, button } from "./book-cards";
import { actors } from "./game-scene";
import "./scene.css";

export function sceneMarkup(
  { bg, actors: cast, balloons }: AltEndingScene,
  number: number,
  count: number,
): Markup {
  const place = pictureUrl(COMIC_BACKGROUNDS, bg);
  return html`
    ${behind(place, "soft")}
    <div class="wg-scene" data-tap="scenenext">
      ${behind(place)}
      ${actors(cast)}
      ${balloons.map(
        ({ text, x, y, w, tail }) =>
          html`<div class="wg-say ${tail}" style="left:${x}%;top:${y}%;width:${w}%">${translate(text)}</div>`,
      )}
    </div>
    <div class="wg-nav">
      <b>${translate("Final alternativo")} · ${number}/${count}</b>${button("scenenext", RIGHT, "main")}
    </div>`;
}
