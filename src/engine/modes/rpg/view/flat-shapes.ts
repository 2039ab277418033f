// Flat shapes and glowing pictures for effects. Shapes and textures are made once and shared. Each user has its own
// material and disposes of that alone.
import {
  AdditiveBlending,
  type BufferGeometry,
  CanvasTexture,
  CircleGeometry,
  DoubleSide,
  Mesh,
  MeshBasicMaterial,
  NearestFilter,
  NormalBlending,
  PlaneGeometry,
  RingGeometry,
  SRGBColorSpace,
  type Texture,
} from "three";
import { lastingPen } from "../../../assets/lasting-canvas";

export type Flat = Mesh<BufferGeometry, MeshBasicMaterial>;

/** The size of a pixel in the valley, in world units. The sizes of particles are counted in it. */
export const FX_PIXEL = 1 / 32;

const shapes = new Map<string, BufferGeometry>();

function shape(key: string, make: () => BufferGeometry): BufferGeometry {
  let made = shapes.get(key);
  if (!made) {
    made = make();
    shapes.set(key, made);
  }
  return made;
}

/** A ring that lies on the ground. */
export function ringShape(inner: number, outer: number): BufferGeometry {
  const from = Math.round(inner * 20) / 20;
  const to = Math.round(outer * 20) / 20;
  return shape(`ring ${from} ${to}`, () =>
    new RingGeometry(Math.max(0.01, from), Math.max(from + 0.05, to), 40).rotateX(-Math.PI / 2),
  );
}

/** A disc with a radius of 1 that lies on the ground. */
export function discShape(): BufferGeometry {
  return shape("disc", () => new CircleGeometry(1, 36).rotateX(-Math.PI / 2));
}

export function squareShape(): BufferGeometry {
  return shape("square", () => new PlaneGeometry(1, 1));
}

/** A square whose picture points down instead of to the right. */
export function downShape(): BufferGeometry {
  return shape("down", () => new PlaneGeometry(1, 1).rotateZ(-Math.PI / 2));
}

export function glowing(opacity = 1): MeshBasicMaterial {
  return new MeshBasicMaterial({
    transparent: true,
    opacity,
    depthWrite: false,
    side: DoubleSide,
    forceSinglePass: true,
    blending: AdditiveBlending,
  });
}

export function plain(opacity = 1): MeshBasicMaterial {
  const material = glowing(opacity);
  material.blending = NormalBlending;
  return material;
}

export function flat(geometry: BufferGeometry, material: MeshBasicMaterial, order = 1): Flat {
  const mesh = new Mesh(geometry, material);
  mesh.renderOrder = order;
  return mesh;
}

const drawn = new Map<string, Texture>();

function drawnTexture(
  key: string,
  width: number,
  height: number,
  draw: (pen: CanvasRenderingContext2D) => void,
): Texture {
  let texture = drawn.get(key);
  if (!texture) {
    const pen = lastingPen(width, height);
    draw(pen);
    texture = new CanvasTexture(pen.canvas);
    texture.magFilter = NearestFilter;
    texture.minFilter = NearestFilter;
    texture.generateMipmaps = false;
    texture.colorSpace = SRGBColorSpace;
    drawn.set(key, texture);
  }
  return texture;
}

export function whiteTexture(): Texture {
  return drawnTexture("white", 1, 1, (pen) => {
    pen.fillStyle = "#ffffff";
    pen.fillRect(0, 0, 1, 1);
  });
}

export function glowTexture(colour: string): Texture {
  return drawnTexture(colour, 32, 32, (pen) => {
    const light = pen.createRadialGradient(16, 16, 0, 16, 16, 16);
    light.addColorStop(0, "#ffffff");
    light.addColorStop(0.3, colour);
    light.addColorStop(1, "transparent");
    pen.fillStyle = light;
    pen.fillRect(0, 0, 32, 32);
  });
}

export function arrowTexture(colour: string): Texture {
  return drawnTexture(`arrow${colour}`, 32, 8, (pen) => {
    pen.fillStyle = colour;
    pen.fillRect(4, 3, 22, 2);
    drawHead(pen, "#e8e8f0");
    pen.fillStyle = "#f4f4f4";
    pen.fillRect(0, 1, 5, 2);
    pen.fillRect(0, 5, 5, 2);
  });
}

export function boneTexture(): Texture {
  return drawnTexture("bone", 32, 8, (pen) => {
    pen.fillStyle = "#3a3028";
    pen.fillRect(1, 2, 30, 4);
    drawHead(pen, "#ece4d0");
    pen.fillRect(2, 3, 28, 2);
    pen.fillRect(0, 1, 3, 2);
    pen.fillRect(0, 5, 3, 2);
  });
}

function drawHead(pen: CanvasRenderingContext2D, colour: string): void {
  pen.fillStyle = colour;
  pen.beginPath();
  pen.moveTo(31, 4);
  pen.lineTo(25, 0);
  pen.lineTo(25, 8);
  pen.fill();
}

/** The warm light that the hero carries. */
export function warmTexture(): Texture {
  return drawnTexture("warm", 64, 64, (pen) => {
    const light = pen.createRadialGradient(32, 32, 0, 32, 32, 32);
    light.addColorStop(0, "rgba(255,214,150,0.55)");
    light.addColorStop(0.55, "rgba(255,190,120,0.18)");
    light.addColorStop(1, "transparent");
    pen.fillStyle = light;
    pen.fillRect(0, 0, 64, 64);
  });
}

/** Moonlight that has come through a window with bars. */
export function moonTexture(): Texture {
  return drawnTexture("moon", 24, 40, (pen) => {
    pen.fillStyle = "#4f8dff";
    for (const x of [0, 9, 18]) {
      pen.fillRect(x, 0, 6, 18);
      pen.fillRect(x, 21, 6, 19);
    }
  });
}
