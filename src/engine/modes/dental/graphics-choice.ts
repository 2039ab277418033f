// How the player wants mouth levels drawn. His choice lapses when a later build has another style of its own.
import { GAME_CONFIG, storageKey } from "../../platform/config";
import { platform } from "../../platform/platform";

export type GraphicsStyle = "real" | "cartoon" | "pixel";

export const GRAPHICS_STYLES: readonly GraphicsStyle[] = ["real", "cartoon", "pixel"];

export const GRAPHICS_STYLE_LABELS: Readonly<Record<GraphicsStyle, string>> = {
  real: "Realista",
  cartoon: "Cartoon",
  pixel: "Realista pixelado",
};

const GRAPHICS_KEY = storageKey("graphics");
const BUILD_STYLE = GAME_CONFIG.graphics ?? "";

const asStyle = (name: string | undefined) => GRAPHICS_STYLES.find((style) => style === name) ?? null;

export function graphicsToggleAllowed(): boolean {
  return GAME_CONFIG.graphicsToggle !== false;
}

export function storedGraphicsStyle(): GraphicsStyle | null {
  if (graphicsToggleAllowed()) {
    const [style, build] = (platform.storage.getItem(GRAPHICS_KEY) ?? "").split("|");
    if (asStyle(style) && build === BUILD_STYLE) return asStyle(style);
  }
  return asStyle(BUILD_STYLE);
}

export function storeGraphicsStyle(style: GraphicsStyle): void {
  platform.storage.setItem(GRAPHICS_KEY, `${style}|${BUILD_STYLE}`);
}
