// How the player wants mouth levels drawn. His choice lapses when a later build has another style of its own.
import { like } from "../../core/checks";
import { GAME_CONFIG, storageKey } from "../../platform/config";
import { platform } from "../../platform/platform";
import { plainTexts } from "../../platform/storage";
import { StoredRecord } from "../../platform/stored-record";

export type GraphicsStyle = "real" | "cartoon" | "pixel";

export const GRAPHICS_STYLES: readonly GraphicsStyle[] = ["real", "cartoon", "pixel"];

export const GRAPHICS_STYLE_LABELS: Readonly<Record<GraphicsStyle, string>> = {
  real: "Realista",
  cartoon: "Cartoon",
  pixel: "Realista pixelado",
};

/** The chosen style, and the default style of the build in which it was chosen. */
const CHOICE = new StoredRecord<string>(
  storageKey("graphics"),
  "own",
  like(""),
  plainTexts(platform.storage),
);
const BUILD_STYLE = GAME_CONFIG.graphics ?? "";

const asStyle = (name: string | undefined) => GRAPHICS_STYLES.find((style) => style === name) ?? null;

export function graphicsToggleAllowed(): boolean {
  return GAME_CONFIG.graphicsToggle !== false;
}

export function storedGraphicsStyle(): GraphicsStyle | null {
  if (graphicsToggleAllowed()) {
    const [style, build] = CHOICE.get().split("|");
    if (asStyle(style) && build === BUILD_STYLE) return asStyle(style);
  }
  return asStyle(BUILD_STYLE);
}

export function storeGraphicsStyle(style: GraphicsStyle): void {
  CHOICE.change(() => `${style}|${BUILD_STYLE}`);
}
