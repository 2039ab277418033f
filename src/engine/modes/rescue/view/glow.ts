// The round light that lamps, windows and the hero throw on the wallpaper.
import {
  AdditiveBlending,
  CanvasTexture,
  Mesh,
  MeshBasicMaterial,
  NearestFilter,
  PlaneGeometry,
} from "three";
import { lastingPen } from "../../../assets/lasting-canvas";

export interface Light {
  readonly colour: string;
  readonly strength: number;
  /** How wide the light is, in blocks. */
  readonly size: number;
}

const GLOW_PIXELS = 96;

/** A round light in steps, as wide as its picture. */
export function paintGlow(): CanvasTexture {
  const context = lastingPen(GLOW_PIXELS);
  const middle = GLOW_PIXELS / 2;
  const steps = 14;
  for (let step = 0; step < steps; step++) {
    // Each ring is a little brighter than the one round it, and the inner ones are thicker.
    const radius = middle * (1 - step / steps);
    context.fillStyle = `rgba(255,255,255,${0.012 + 0.0065 * step})`;
    for (let y = 0; y < GLOW_PIXELS; y++) {
      const half = Math.sqrt(Math.max(0, radius ** 2 - (y + 0.5 - middle) ** 2));
      context.fillRect(Math.round(middle - half), y, Math.round(2 * half), 1);
    }
  }
  const texture = new CanvasTexture(context.canvas);
  texture.magFilter = texture.minFilter = NearestFilter;
  return texture;
}

export function makeGlow(
  glow: CanvasTexture,
  { colour, size, strength }: Light,
): Mesh<PlaneGeometry, MeshBasicMaterial> {
  const material = new MeshBasicMaterial({
    map: glow,
    color: colour,
    opacity: strength,
    transparent: true,
    depthWrite: false,
    blending: AdditiveBlending,
    fog: false,
  });
  const plane = new Mesh(new PlaneGeometry(size, size), material);
  plane.renderOrder = -7;
  return plane;
}
