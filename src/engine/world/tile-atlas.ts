// One texture that holds the pictures of all blocks of a level, so that a whole chunk is drawn at once.
import { CanvasTexture, NearestFilter, SRGBColorSpace } from "three";
import { artImage, hasArt } from "../assets/art";
import { lastingPen } from "../assets/lasting-canvas";

/** The place of a picture in the texture, from 0 to 1. */
interface TileRegion {
  readonly left: number;
  readonly bottom: number;
  readonly right: number;
  readonly top: number;
}

const PLAIN_SIZE = 32;
const PLAIN_COLOR = "#b9b4c4";
/** The edge of each picture is repeated around it by this many pixels, so that its neighbour never shows. */
const MARGIN = 1;

export class TileAtlas {
  readonly texture: CanvasTexture;
  private readonly regions = new Map<string, TileRegion>();

  constructor(artKeys: ReadonlySet<string>) {
    const pictures = [...artKeys].map((key) => ({ key, image: hasArt(key) ? artImage(key) : null }));
    const largest = Math.max(
      PLAIN_SIZE,
      ...pictures.map(({ image }) => (image ? Math.max(image.naturalWidth, image.naturalHeight) : 0)),
    );
    const place = largest + 2 * MARGIN;
    const columns = Math.max(1, Math.ceil(Math.sqrt(pictures.length)));
    const context = lastingPen(columns * place, Math.max(1, Math.ceil(pictures.length / columns)) * place);
    const { canvas } = context;
    context.fillStyle = PLAIN_COLOR;
    pictures.forEach(({ key, image }, i) => {
      const x = (i % columns) * place + MARGIN;
      const y = Math.floor(i / columns) * place + MARGIN;
      const width = image?.naturalWidth ?? PLAIN_SIZE;
      const height = image?.naturalHeight ?? PLAIN_SIZE;
      if (image) {
        for (const [dx, dy] of EDGES) context.drawImage(image, x + dx * MARGIN, y + dy * MARGIN);
      } else {
        console.warn("[mundo] bloco sem arte:", key);
        context.fillRect(x - MARGIN, y - MARGIN, width + 2 * MARGIN, height + 2 * MARGIN);
      }
      this.regions.set(key, {
        left: x / canvas.width,
        right: (x + width) / canvas.width,
        top: 1 - y / canvas.height,
        bottom: 1 - (y + height) / canvas.height,
      });
    });
    this.texture = new CanvasTexture(canvas);
    this.texture.magFilter = this.texture.minFilter = NearestFilter;
    this.texture.generateMipmaps = false;
    this.texture.colorSpace = SRGBColorSpace;
  }

  /** Gives the place of a picture whose key was given to the constructor. */
  region(artKey: string): TileRegion {
    return this.regions.get(artKey)!;
  }

  dispose(): void {
    this.texture.dispose();
  }
}

/** Each picture is drawn nine times, shifted by one pixel, which repeats its edges. The last copy lies in the right
 * place. */
const EDGES = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
  [0, 0],
] as const;
