// All pixel art by its short name: as an address, a decoded picture, a texture, or raw pixels. Also the steps of
// light for the cartoon look of 3D models.
import {
  DataTexture,
  MeshToonMaterial,
  type MeshToonMaterialParameters,
  NearestFilter,
  RedFormat,
  RepeatWrapping,
  type Texture,
} from "three";
import { decodeImage, registerAssets } from "./asset-files";
import { lastingPen } from "./lasting-canvas";
import { pixelTexture } from "./pixel-texture";

const ENGINE_ART_FILES = import.meta.glob<string>("/assets/pixel/**/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});
const MODE_ART_FILES = import.meta.glob<string>("@modes/assets/pixel/**/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});
const BORROWED_ART_FILES = import.meta.glob<string>("@borrowed/assets/pixel/**/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});
const GAME_ART_FILES = import.meta.glob<string>("@game/assets/pixel/**/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});

/** The address of each picture by its name, for markup and style sheets. */
export const ART_URLS = registerAssets(
  [ENGINE_ART_FILES, MODE_ART_FILES, BORROWED_ART_FILES, GAME_ART_FILES],
  (key) => console.warn("[art] chave repetida em pastas diferentes:", key),
);

const images = new Map<string, HTMLImageElement>();
const textures = new Map<string, Texture>();
const pixels = new Map<string, ImageData>();

/** Settles when every picture has been decoded or has failed. */
export async function preloadArt(): Promise<void> {
  await Promise.all(
    Object.entries(ART_URLS).map(async ([key, url]) => {
      const image = await decodeImage(url);
      if (image) images.set(key, image);
      else console.warn("[art] falhou", key);
    }),
  );
}

export function hasArt(key: string): boolean {
  return images.has(key);
}

/** Gives a decoded picture. Throws if there is none, so ask `hasArt` first where that can be. */
export function artImage(key: string): HTMLImageElement {
  const image = images.get(key);
  if (!image) throw new Error(`[art] chave inexistente: ${key}`);
  return image;
}

/** Gives the picture as a texture that all callers share. With `repeat`, a tiling texture is made for this caller
 * alone. */
export function artTexture(key: string, repeat = false): Texture {
  const cacheKey = repeat ? `${key}:r` : key;
  let texture = textures.get(cacheKey);
  if (!texture) {
    texture = pixelTexture(artImage(key));
    if (repeat) texture.wrapS = texture.wrapT = RepeatWrapping;
    textures.set(cacheKey, texture);
  }
  return texture;
}

/** Gives the picture's pixels, row by row from the top. All callers share them, so they must not be changed. */
export function artPixels(key: string): ImageData {
  let data = pixels.get(key);
  if (!data) {
    const image = artImage(key);
    const { naturalHeight: height, naturalWidth: width } = image;
    const pen = lastingPen(width, height);
    pen.drawImage(image, 0, 0);
    data = pen.getImageData(0, 0, width, height);
    pixels.set(key, data);
  }
  return data;
}

let gradient: DataTexture | undefined;

/** Three steps of light, from dark to full, for cartoon shading. */
export function toonGradient(): DataTexture {
  if (!gradient) {
    gradient = new DataTexture(new Uint8Array([110, 185, 255]), 3, 1, RedFormat);
    gradient.magFilter = NearestFilter;
    gradient.minFilter = NearestFilter;
    gradient.generateMipmaps = false;
    gradient.needsUpdate = true;
  }
  return gradient;
}

export function toonMaterial(options: MeshToonMaterialParameters = {}): MeshToonMaterial {
  return new MeshToonMaterial({ gradientMap: toonGradient(), ...options });
}
