// Dresses every screen of the page in paper, ribbons and thick buttons (class `dressed`). Style sheets can't read the
// tables of colours and icons, so this file writes them into CSS variables.
import { EMOJI_ICONS, ICONS } from "./icons";
import { PAINTS } from "./paints";
import { type Cutout, cssUrl, cutout, svg } from "./shapes";
import "./cards.css";
import "./menus.css";

type Icons = Readonly<Record<string, Cutout>>;
/** The name of the icon that replaces each emoji. */
type IconsByEmoji = Readonly<Record<string, string>>;

/** Adds the look to the page. It stays until the page closes. */
export function dressPage(): void {
  const paints = Object.entries(PAINTS).map(([name, colour]) => `--${name}:${colour}`);
  addRules(`.dressed{${paints.join(";")};--i-ribbon:${cssUrl(ribbonSvg())}}${iconRules(ICONS, EMOJI_ICONS)}`);
  document.documentElement.classList.add("dressed");
}

/** Adds a mode's icons, which replace common ones of the same name or emoji. Returns a function that removes them. */
export function addIcons(icons: Icons, emoji: IconsByEmoji): () => void {
  const style = addRules(iconRules(icons, emoji));
  return () => style.remove();
}

function addRules(rules: string): HTMLStyleElement {
  const style = document.createElement("style");
  style.textContent = rules;
  document.head.append(style);
  return style;
}

function iconRules(icons: Icons, emoji: IconsByEmoji): string {
  const variables = Object.entries(icons).map(([name, icon]) => `--i-${name}:${cssUrl(iconSvg(icon))}`);
  const byEmoji = Object.entries(emoji).map(
    ([sign, name]) => `.dressed [data-icon="${sign}"]{--icon:var(--i-${name});--away:transparent}`,
  );
  return `.dressed{${variables.join(";")}}${byEmoji.join("")}`;
}

function iconSvg(icon: Cutout): string {
  return svg("-1 -1 34 34", cutout(icon));
}

/** A ribbon for `border-image`, whose ends keep their shape while the middle stretches. */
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
    ` preserveAspectRatio="none"`,
  );
}
