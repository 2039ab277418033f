// The badge that a beaten agent leaves behind. It keeps its size on the screen, so that it can be read from afar.
import { CanvasTexture, Sprite, SpriteMaterial, SRGBColorSpace } from "three";

const WIDTH = 128;
const HEIGHT = 96;
const INK = "#141822";

function drawBadge(pen: CanvasRenderingContext2D, name: string, colour: string, teamColour: string): void {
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
  pen.font = 'bold 17px "Pixelify Sans"';
  pen.textAlign = "center";
  pen.lineWidth = 4;
  pen.lineJoin = "round";
  pen.strokeStyle = INK;
  pen.strokeText(name, 64, 86, WIDTH - 4);
  pen.fillStyle = teamColour;
  pen.fillText(name, 64, 86, WIDTH - 4);
}

export function makeTombstoneSprite(name: string, colour: string, teamColour: string): Sprite {
  const canvas = document.createElement("canvas");
  canvas.width = WIDTH;
  canvas.height = HEIGHT;
  drawBadge(canvas.getContext("2d")!, name, colour, teamColour);
  const map = new CanvasTexture(canvas);
  map.colorSpace = SRGBColorSpace;
  const sprite = new Sprite(
    new SpriteMaterial({ map, transparent: true, depthWrite: false, sizeAttenuation: false, fog: false }),
  );
  sprite.scale.set(0.085, 0.064, 1);
  sprite.renderOrder = 5;
  return sprite;
}

export function disposeTombstone(sprite: Sprite): void {
  sprite.removeFromParent();
  sprite.material.map!.dispose();
  sprite.material.dispose();
}
