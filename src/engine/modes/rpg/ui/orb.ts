// Draws the round vessels that show the hero's life and resource.

const SIZE = 32;
const DARK = 0xff181018;
const WAVES_A_SECOND = 12;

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

/** The light on the glass, by pixel: above 0 it turns the colour towards white, below 0 towards black. NaN lies
 * outside the vessel. */
const SHINE = Float32Array.from({ length: SIZE * SIZE }, (_, i) => {
  const x = i % SIZE;
  const y = Math.floor(i / SIZE);
  const fromMiddle = Math.hypot(x - 15.5, y - 15.5);
  if (fromMiddle > 15) return Number.NaN;
  const fromLight = (x - 10) ** 2 + (y - 9) ** 2;
  if (fromLight < 8) return 0.6;
  if (fromLight < 26) return 0.22;
  if (fromMiddle > 12.5) return -0.35;
  return x + y > 38 ? -0.2 : 0;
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
  const swell = fraction > 0 && fraction < 1 ? 0.9 : 0;
  for (let x = 0; x < SIZE; x++) {
    const wave = Math.round(swell * Math.sin(x / 3.2 + (3 * step) / WAVES_A_SECOND));
    const surface = 31 - level / 10 + wave;
    for (let y = 0; y < SIZE; y++) {
      const i = x + y * SIZE;
      const shine = SHINE[i];
      const crest = y >= surface && y < surface + 1 && fraction > 0;
      if (Number.isNaN(shine)) orb.pixels[i] = 0;
      else orb.pixels[i] = shaded(y >= surface ? fluid : DARK, crest ? 0.55 : shine);
    }
  }
  orb.context.putImageData(orb.image, 0, 0);
}
