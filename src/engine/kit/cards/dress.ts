// Dresses every screen of the page in paper, ribbons and blocks to press while a mode wants it (class `dressed`). What
// style sheets can't hold is made here from the tables: colours and icons as their variables.
import { EMOJI_ICONS, ICONS } from "./icons";
import { PAINTS } from "./paints";
import { type Cutout, cssUrl, cutout, svg } from "./shapes";
import "./cards.css";
import "./menus.css";

interface Look {
  /** Pictures beside the common ones, by name; one of the same name takes its place. */
  readonly icons?: Readonly<Record<string, Cutout>>;
  /** Which of them is drawn in place of an emoji. */
  readonly emoji?: Readonly<Record<string, string>>;
}

/** A mode may dress the page before the last one has taken its look off. */
let wearers = 0;

/** Puts the look on the page and gives what takes it off. */
export function dressPage({ icons = {}, emoji = {} }: Look = {}): () => void {
  const page = document.documentElement;
  const style = document.createElement("style");
  style.textContent = rules({ ...ICONS, ...icons }, { ...EMOJI_ICONS, ...emoji });
  document.head.append(style);
  wearers++;
  page.classList.add("dressed");
  return () => {
    style.remove();
    wearers--;
    page.classList.toggle("dressed", wearers > 0);
  };
}

function rules(icons: Readonly<Record<string, Cutout>>, emoji: Readonly<Record<string, string>>): string {
  const variables = [
    ...Object.entries(PAINTS).map(([name, colour]) => `--${name}:${colour}`),
    ...Object.entries(icons).map(([name, icon]) => `--i-${name}:${cssUrl(iconSvg(icon))}`),
    `--i-ribbon:${cssUrl(ribbonSvg())}`,
  ];
  const byEmoji = Object.entries(emoji).map(
    ([sign, name]) => `.dressed [data-icon="${sign}"]{--icon:var(--i-${name});--away:transparent}`,
  );
  return `.dressed{${variables.join(";")}}${byEmoji.join("")}`;
}

function iconSvg(icon: Cutout): string {
  return svg("-1 -1 34 34", cutout(icon));
}

/** For `border-image`: the edges stay as they are while the middle stretches. */
function ribbonSvg(): string {
  const { night0: ink, red0: dark, red1: face, red2: light } = PAINTS;
  return svg(
    "0 0 140 48",
    `<g stroke="${ink}" stroke-width="3" stroke-linejoin="round" fill="${dark}">
      <path d="M2,13H32V45H2L11,29Z"/><path d="M138,13H108V45H138L129,29Z"/>
    </g>
    <path d="M20,38H33V46ZM120,38H107V46Z" fill="${ink}"/>
    <path d="M19.5,2.5H120.5V38.5H19.5Z" fill="${face}" stroke="${ink}" stroke-width="3"/>
    <path d="M21,4H119V7H21Z" fill="${light}"/><path d="M21,34H119V37H21Z" fill="${dark}"/>`,
    ` width="140" height="48" preserveAspectRatio="none"`,
  );
}
