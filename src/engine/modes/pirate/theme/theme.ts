// Dresses every screen of the page for the pirate game while the document has the class `bw-game`. What style
// sheets can't hold is made here from the tables: colours, icons, logo and ribbon as their variables.
import { EMOJI_ICONS, ICONS, type IconName, iconSvg } from "./icons";
import { brineSvg, wakeSvg } from "./logo";
import { PAINTS } from "./paints";
import { buoySceneSvg, emblemSvg, ribbonSvg } from "./pictures";
import { cssUrl } from "./shapes";
import "./pieces.css";
import "./title.css";
import "./menus.css";

function themeRules(): string {
  const pictures = {
    brine: brineSvg(),
    wake: wakeSvg(),
    emblem: emblemSvg(),
    ribbon: ribbonSvg(),
    "buoy-scene": buoySceneSvg(),
  };
  const variables = [
    ...Object.entries(PAINTS).map(([name, colour]) => `--${name}:${colour}`),
    ...(Object.keys(ICONS) as IconName[]).map((name) => `--i-${name}:${cssUrl(iconSvg(name))}`),
    ...Object.entries(pictures).map(([name, picture]) => `--i-${name}:${cssUrl(picture)}`),
  ];
  const icons = Object.entries(EMOJI_ICONS).map(
    ([emoji, name]) => `.bw-game [data-icon="${emoji}"]{--icon:var(--i-${name});--away:9em}`,
  );
  return `.bw-game{${variables.join(";")}}${icons.join("")}`;
}

/** Puts the theme on the page and gives back what takes it off. */
export function wearTheme(survivor: boolean): () => void {
  const page = document.documentElement;
  const style = document.createElement("style");
  style.textContent = themeRules();
  document.head.append(style);
  page.classList.add("bw-game");
  page.classList.toggle("bw-survival", survivor);
  return () => {
    style.remove();
    page.classList.remove("bw-game", "bw-survival");
  };
}
