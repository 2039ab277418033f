// Rewrites a mouth level's components for the style in which the player wants it drawn, before they are read.
import type { ComponentDef } from "../../level/components";
import type { GraphicsStyle } from "./graphics-choice";

/** The post-processing that each style brings. The cartoon has none. */
const CHAINS: Record<GraphicsStyle, ComponentDef | null> = {
  real: {
    type: "postfx",
    bloom: true,
    bloomStrength: 0.12,
    bloomThreshold: 1.4,
    bloomRadius: 0.35,
    temperature: 3,
    tint: 2,
    vignette: 0.38,
    vignetteSmooth: 0.7,
    lens: 0,
    exposure: 0.9,
    maxPixelRatio: 2,
  },
  pixel: {
    type: "postfx",
    bloom: false,
    temperature: 3,
    tint: 2,
    vignette: 0.3,
    lens: 0,
    exposure: 0.95,
    pixel: true,
    pixelScale: 3,
    levels: 22,
    dither: 0.55,
  },
  cartoon: null,
};

export function applyGraphicsStyle(components: ComponentDef[], style: GraphicsStyle | null): void {
  const find = (type: string) => components.find((component) => component.type === type);
  const mouth = find("mouth3d");
  if (!mouth || !style) return;
  mouth.style = style === "cartoon" ? "cartoon" : "real";
  const environment = find("environment");
  if (environment) environment.light = style === "cartoon" ? 0.6 : 0.15;
  const old = components.findIndex((component) => component.type === "postfx");
  if (old >= 0) components.splice(old, 1);
  const chain = CHAINS[style];
  if (chain) components.push({ ...chain });
}
