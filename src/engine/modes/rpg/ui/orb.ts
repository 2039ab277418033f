// Draws the round vessels that show the hero's life and resource.

const SIZE = 32;
const MIDDLE = 15.5;
const RADIUS = 15.6;
const WAVES_A_SECOND = 12;
/** The colour of the glass above the fluid, in the order of the picture's bytes. */
const GLASS = 0x34202c;
/** The fluid's surface is seen from a little above: it is this much as deep as it is wide. */
const TILT = 0.17;
const SURFACE = { face: 0.22, edge: 0.5 };
/** Bubbles rise in these columns, with their own speed in pixels a wave. */
const BUBBLES = [
  { x: 10, speed: 0.5, from: 4 },
  { x: 21, speed: 0.3, from: 15 },
  { x: 17, speed: 0.4, from: 24 },
] as const;
const BUBBLE = 0.45;

interface Painted {
  readonly context: CanvasRenderingContext2D;
  readonly image: ImageData;
  readonly pixels: Uint32Array;
  /** What the canvas shows at the moment, so that it is painted only when something changes. */
  level: number;
  step: number;
  colour: string;
}

const painted = new WeakMap<HTMLCanvasElement, Painted>();

/** The light on the vessel, by pixel: above 0 it turns the colour towards white, below 0 towards black. NaN lies
 * outside the vessel. */
const SHINE = Float32Array.from({ length: SIZE * SIZE }, (_, i) => {
  const across = ((i % SIZE) - MIDDLE) / RADIUS;
  const down = (Math.floor(i / SIZE) - MIDDLE) / RADIUS;
  const out = Math.hypot(across, down);
  if (out > 1) return Number.NaN;
  const fromCorner = Math.abs(Math.atan2(down, across) + 0.75 * Math.PI);
  if (out > 0.62 && out < 0.8 && fromCorner < 0.42) return 0.75;
  if (out > 0.9) return across + down > 0.9 ? -0.1 : -0.5;
  const light = 0.62 * Math.sqrt(1 - out * out) - 0.5 * across - 0.6 * down;
  return light > 0.86 ? 0.16 : light > 0.5 ? 0 : light > 0.12 ? -0.2 : -0.38;
});

function start(canvas: HTMLCanvasElement): Painted {
  canvas.width = SIZE;
  canvas.height = SIZE;
  const context = canvas.getContext("2d")!;
  const image = context.createImageData(SIZE, SIZE);
  const orb = { context, image, pixels: new Uint32Array(image.data.buffer), level: -1, step: -1, colour: "" };
  painted.set(canvas, orb);
  return orb;
}

function shaded(colour: number, shine: number): number {
  const aim = shine > 0 ? 255 : 0;
  const share = Math.abs(shine);
  const channel = (shift: number) => {
    const value = (colour >> shift) & 255;
    return Math.round(value + (aim - value) * share) << shift;
  };
  return (0xff000000 | channel(0) | channel(8) | channel(16)) >>> 0;
}

/** Turns "#rrggbb" into a number with the colours in the order of the picture's bytes. */
function bytesOf(colour: string): number {
  const value = Number.parseInt(colour.slice(1), 16);
  return ((value & 255) << 16) | (value & 0xff00) | (value >> 16);
}

/** Paints the vessel, filled from the bottom to this fraction. `time` in seconds moves the waves. */
export function paintOrb(canvas: HTMLCanvasElement, fraction: number, colour: string, time: number): void {
  const orb = painted.get(canvas) ?? start(canvas);
  const level = Math.round(fraction * 310);
  const step = Math.floor(time * WAVES_A_SECOND);
  if (level === orb.level && step === orb.step && colour === orb.colour) return;
  orb.level = level;
  orb.step = step;
  orb.colour = colour;
  const fluid = bytesOf(colour);
  const swell = fraction > 0 && fraction < 1 ? 0.6 : 0;
  const surface = SIZE - 1 - level / 10;
  const width = Math.sqrt(Math.max(0, RADIUS ** 2 - (surface - MIDDLE) ** 2));
  for (let x = 0; x < SIZE; x++) {
    const wave = swell * Math.sin(x / 3.2 + (3 * step) / WAVES_A_SECOND);
    const inside = width ** 2 - (x - MIDDLE) ** 2;
    const half = fraction > 0 && inside > 0 ? TILT * Math.sqrt(inside) : 0;
    const front = Math.round(surface + half + wave);
    const back = Math.round(surface - half + wave);
    for (let y = 0; y < SIZE; y++) {
      const i = x + y * SIZE;
      const shine = SHINE[i];
      if (Number.isNaN(shine)) orb.pixels[i] = 0;
      else if (y < back || fraction === 0) orb.pixels[i] = shaded(GLASS, shine);
      else if (y > front) orb.pixels[i] = shaded(fluid, shine);
      else orb.pixels[i] = shaded(fluid, Math.max(shine, y === front ? SURFACE.edge : SURFACE.face));
    }
  }
  for (const { from, speed, x } of BUBBLES) {
    const y = SIZE - 3 - Math.floor((from + speed * step) % (SIZE - 4));
    if (fraction > 0 && y > surface + 4) orb.pixels[x + y * SIZE] = shaded(fluid, BUBBLE);
  }
  orb.context.putImageData(orb.image, 0, 0);
}
