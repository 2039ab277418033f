// Textures whose pixels stay sharp.
import { NearestFilter, SRGBColorSpace, Texture } from "three";

export function pixelTexture(image?: HTMLImageElement): Texture {
  const texture = new Texture(image);
  texture.magFilter = NearestFilter;
  texture.minFilter = NearestFilter;
  texture.generateMipmaps = false;
  texture.colorSpace = SRGBColorSpace;
  texture.needsUpdate = image !== undefined;
  return texture;
}
