// An emoji or a short text as a texture: badges over figures, and marks on a board.
import { CanvasTexture, SRGBColorSpace } from "three";

/** For signs without colours of their own, which would vanish on their disc. */
const INK = "#2b1a12";

/** With a colour for `disc` it stands on a filled circle. The texture is the caller's to dispose of. */
export function emojiBadgeTexture(text: string, size = 64, disc = ""): CanvasTexture {
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = size;
  const context = canvas.getContext("2d")!;
  if (disc) {
    context.fillStyle = disc;
    context.beginPath();
    context.arc(size / 2, size / 2, size / 2 - 2, 0, 2 * Math.PI);
    context.fill();
  }
  context.fillStyle = INK;
  context.font = `${Math.round(size * 0.7)}px "Segoe UI Emoji", "Apple Color Emoji", "Noto Color Emoji", sans-serif`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillText(text, size / 2, size / 2 + size * 0.04);
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  return texture;
}
