// The pirate game's look for the page, with its own logo and title (class `bw-game`).
import { cssUrl } from "../../../kit/cards/shapes";
import { brineSvg, wakeSvg } from "./logo";
import { buoySceneSvg, emblemSvg } from "./pictures";
import "./title.css";

function pictureRules(): string {
  const pictures = { brine: brineSvg(), wake: wakeSvg(), emblem: emblemSvg(), "buoy-scene": buoySceneSvg() };
  const variables = Object.entries(pictures).map(([name, picture]) => `--i-${name}:${cssUrl(picture)}`);
  return `.bw-game{${variables.join(";")}}`;
}

/** Adds the look to the page. Returns a function that removes it. */
export function wearTheme(survivor: boolean): () => void {
  const page = document.documentElement;
  const style = document.createElement("style");
  style.textContent = pictureRules();
  document.head.append(style);
  page.classList.add("bw-game");
  page.classList.toggle("bw-survival", survivor);
  return () => {
    style.remove();
    page.classList.remove("bw-game", "bw-survival");
  };
}
