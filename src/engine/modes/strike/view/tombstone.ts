// The badge that a beaten agent leaves. It keeps its size on the screen, so that it can be seen from afar.
import { CanvasTexture, Sprite, SpriteMaterial, SRGBColorSpace } from "three";
import { lastingPen } from "../../../assets/lasting-canvas";

const WIDTH = 128;
const HEIGHT = 96;
const INK = "#141822";
/** Size on the screen, for each block of distance. */
const SIZE = { width: 0.085, height: 0.064 };
/** Distance from the badge's middle down to the place of its name. */
export const BADGE_FOOT = SIZE.height * (68 / HEIGHT - 0.5);

function drawBadge(pen: CanvasRenderingContext2D, colour: string, teamColour: string): void {
  pen.beginPath();
  pen.arc(64, 34, 28, 0, 2 * Math.PI);
  pen.fillStyle = "rgba(16,20,30,0.75)";
  pen.fill();
  pen.strokeStyle = teamColour;
  pen.lineWidth = 5;
  pen.stroke();
  pen.fillStyle = colour;
  pen.fillRect(50, 20, 28, 28);
  pen.strokeStyle = INK;
  pen.lineWidth = 3;
  pen.strokeRect(50, 20, 28, 28);
  pen.strokeStyle = teamColour;
  pen.lineWidth = 5;
  pen.beginPath();
  pen.moveTo(44, 14);
  pen.lineTo(84, 54);
  pen.moveTo(84, 14);
  pen.lineTo(44, 54);
  pen.stroke();
}

export function makeTombstoneSprite(colour: string, teamColour: string): Sprite {
  const pen = lastingPen(WIDTH, HEIGHT);
  drawBadge(pen, colour, teamColour);
  const map = new CanvasTexture(pen.canvas);
  map.colorSpace = SRGBColorSpace;
  const sprite = new Sprite(
    new SpriteMaterial({ map, transparent: true, depthWrite: false, sizeAttenuation: false, fog: false }),
  );
  sprite.scale.set(SIZE.width, SIZE.height, 1);
  sprite.renderOrder = 5;
  return sprite;
}

export function disposeTombstone(sprite: Sprite): void {
  sprite.removeFromParent();
  sprite.material.map!.dispose();
  sprite.material.dispose();
}
