// Sprite sheets by their short name. A sheet is a row of animation frames.
import {
  type ColorRepresentation,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  RepeatWrapping,
  type Texture,
} from "three";
import { decodeImage, registerAssets } from "./asset-files";
import { pixelTexture } from "./pixel-texture";

const ENGINE_SHEET_FILES = import.meta.glob<string>("/assets/sheets/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});
const BORROWED_SHEET_FILES = import.meta.glob<string>("@borrowed/assets/sheets/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});
const GAME_SHEET_FILES = import.meta.glob<string>("@game/assets/sheets/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});

type Range = readonly [first: number, last: number];

interface SheetMeta {
  /** The width of a frame in pixels. */
  readonly fw?: number;
  readonly idle?: Range;
  readonly walk?: Range;
}

const META_FILES = import.meta.glob<Readonly<Record<string, SheetMeta>>>(
  ["/assets/sheets/*.json", "@borrowed/assets/sheets/*.json", "@game/assets/sheets/*.json"],
  { eager: true, import: "default" },
);

/** The address of each sheet by its name. */
export const SHEET_URLS = registerAssets([ENGINE_SHEET_FILES, BORROWED_SHEET_FILES, GAME_SHEET_FILES]);

/** The ranges of frames by the sheet's name, from the metadata files beside the sheets. */
export const SHEET_META: Readonly<Record<string, SheetMeta>> = Object.assign(
  {},
  ...Object.values(META_FILES),
);

/** The width of a frame in pixels, by the sheet's name. */
export const SHEET_FRAME_WIDTHS: Readonly<Record<string, number>> = {
  thimba: 28,
  slime: 20,
  zombie: 18,
  skeleton: 18,
  boss: 34,
  bat: 18,
  firebat: 18,
  archer: 18,
  eye: 16,
  minotaur: 26,
  witch: 30,
  farmer: 18,
  ...Object.fromEntries(Object.entries(SHEET_META).flatMap(([key, { fw }]) => (fw ? [[key, fw]] : []))),
};

const images = new Map<string, HTMLImageElement>();

/** Settles when every sheet has been decoded or has failed. */
export async function preloadSheets(): Promise<void> {
  await Promise.all(
    Object.entries(SHEET_URLS).map(async ([key, url]) => {
      const image = await decodeImage(url);
      if (image) images.set(key, image);
    }),
  );
}

export function hasSheet(key: string): boolean {
  return images.has(key);
}

/** Gives the frame to show after `t` seconds, or null if the sheet has no ranges. */
export function sheetFrame(sheet: string, moving: boolean, t: number, fps = 8): number | null {
  const meta = SHEET_META[sheet];
  const range = (moving && meta?.walk) || meta?.idle;
  if (!range) return null;
  const [first, last] = range;
  return first + (Math.floor(t * fps) % (last - first + 1));
}

/** A flat figure that stands upright in the world and shows the frames of a sheet. */
export class SheetSprite {
  /** The figure's parent. Its origin is at the figure's feet. */
  readonly root = new Group();
  readonly frames: number;
  readonly width: number;
  readonly tex: Texture;
  readonly mat: MeshBasicMaterial;
  readonly mesh: Mesh;
  /** True while the frames are drawn mirrored. It takes effect with the next `setFrame`. */
  flipped = false;

  constructor(
    readonly key: string,
    readonly height: number,
  ) {
    const image = images.get(key);
    const frameWidth = SHEET_FRAME_WIDTHS[key] ?? image?.height ?? 16;
    this.frames = image ? Math.max(1, Math.round(image.width / frameWidth)) : 1;
    this.width = (height * frameWidth) / (image?.height ?? 16);
    this.tex = pixelTexture(image);
    this.tex.wrapS = RepeatWrapping;
    this.tex.repeat.set(1 / this.frames, 1);
    this.mat = new MeshBasicMaterial({
      map: this.tex,
      transparent: true,
      alphaTest: 0.5,
      side: DoubleSide,
      forceSinglePass: true,
    });
    this.mesh = new Mesh(new PlaneGeometry(this.width, height), this.mat);
    this.mesh.position.y = height / 2;
    this.mesh.castShadow = true;
    this.root.add(this.mesh);
  }

  /** Shows a frame. Any whole number is allowed, since it wraps around the row. */
  setFrame(index: number): void {
    const whole = Math.floor(index) % this.frames;
    const frame = whole < 0 ? whole + this.frames : whole;
    this.tex.repeat.x = (this.flipped ? -1 : 1) / this.frames;
    this.tex.offset.x = (this.flipped ? frame + 1 : frame) / this.frames;
  }

  /** Turns the figure to the camera, and makes it look left or right. */
  face(yaw: number, dirX: number): void {
    this.root.rotation.y = yaw;
    this.flipped = dirX < 0;
  }

  setVisible(on: boolean): void {
    this.mesh.visible = on;
  }

  tint(colour: ColorRepresentation): void {
    this.mat.color.set(colour);
  }

  dispose(): void {
    this.root.removeFromParent();
    this.mesh.geometry.dispose();
    this.mat.dispose();
    this.tex.dispose();
  }
}
