// The small round map: a picture of the level from above, turned so that the player always looks up.
import {
  Color,
  type DirectionalLight,
  Fog,
  FogExp2,
  type Object3D,
  OrthographicCamera,
  type Scene,
  SRGBColorSpace,
  type WebGLRenderer,
  WebGLRenderTarget,
} from "three";
import { lastingPen } from "../assets/lasting-canvas";
import type { Flat } from "./views";
import type { MapArea } from "./world-renderer";

export interface MinimapMarker {
  x: number;
  z: number;
  color: string;
  /** The radius in screen pixels. */
  r: number;
}

const WATER = "#06123a";
const MARGIN = 10;
const PICTURE_WIDTH = 1024;
/** The map of a very long level gets fewer pixels per block, since no graphics card could hold a longer picture. */
const MAX_PICTURE_HEIGHT = 2048;
const CAMERA_HEIGHT = 150;

interface MapSource {
  readonly renderer: WebGLRenderer;
  readonly scene: Scene;
  readonly roots: readonly Object3D[];
}

export class Minimap {
  private readonly context: CanvasRenderingContext2D;
  private readonly mapContext = lastingPen();
  private readonly map = this.mapContext.canvas;
  private source: MapSource | null = null;
  private bounds: MapArea = { minX: 0, minZ: 0, maxX: 1, maxZ: 1 };
  /** How many pixels of the picture one block takes. */
  private scale = 1;

  constructor(private readonly canvas: HTMLCanvasElement) {
    this.context = canvas.getContext("2d")!;
  }

  /** Draws a new map of all objects under `roots` within this area. */
  rebuild(renderer: WebGLRenderer, scene: Scene, roots: readonly Object3D[], area: MapArea): void {
    this.source = { renderer, scene, roots };
    this.bounds = {
      minX: area.minX - MARGIN,
      minZ: area.minZ - MARGIN,
      maxX: area.maxX + MARGIN,
      maxZ: area.maxZ + MARGIN,
    };
    const width = this.bounds.maxX - this.bounds.minX;
    const length = this.bounds.maxZ - this.bounds.minZ;
    this.scale = Math.min(PICTURE_WIDTH / width, MAX_PICTURE_HEIGHT / length);
    this.map.width = Math.max(1, Math.round(width * this.scale));
    this.map.height = Math.max(1, Math.round(length * this.scale));
    this.addArea(this.bounds);
  }

  /** Draws a part of the map again after its ground has changed. */
  addArea(area: MapArea): void {
    if (!this.source) return;
    const { minX, minZ, maxX, maxZ } = this.bounds;
    // The part is widened to whole pixels, so that no seam shows between parts.
    const left = Math.max(0, Math.floor((maxX - area.maxX) * this.scale));
    const top = Math.max(0, Math.floor((maxZ - area.maxZ) * this.scale));
    const right = Math.min(this.map.width, Math.ceil((maxX - area.minX) * this.scale));
    const bottom = Math.min(this.map.height, Math.ceil((maxZ - area.minZ) * this.scale));
    if (right <= left || bottom <= top) return;
    const blocksX = (maxX - minX) / this.map.width;
    const blocksZ = (maxZ - minZ) / this.map.height;
    const camera = new OrthographicCamera(
      (-(right - left) * blocksX) / 2,
      ((right - left) * blocksX) / 2,
      ((bottom - top) * blocksZ) / 2,
      (-(bottom - top) * blocksZ) / 2,
      0.1,
      400,
    );
    const x = maxX - ((left + right) / 2) * blocksX;
    const z = maxZ - ((top + bottom) / 2) * blocksZ;
    camera.position.set(x, CAMERA_HEIGHT, z);
    camera.up.set(0, 0, 1);
    camera.lookAt(x, 0, z);
    const pixels = photograph(this.source, camera, right - left, bottom - top);
    this.mapContext.putImageData(tinted(pixels, right - left), left, top);
  }

  /** Gives the place of a world point in pixels of the map. */
  toMap(x: number, z: number): [number, number] {
    const { minX, minZ, maxX, maxZ } = this.bounds;
    return [((maxX - x) / (maxX - minX)) * this.map.width, ((maxZ - z) / (maxZ - minZ)) * this.map.height];
  }

  /** Draws the map around the player, who looks along `angle`. It reaches `halfSize` blocks to each side. */
  draw(pos: Flat, angle: number, halfSize: number, markers: readonly MinimapMarker[]): void {
    const { context } = this;
    const size = this.canvas.width;
    const middle = size / 2;
    const zoom = size / (2 * halfSize);
    context.fillStyle = WATER;
    context.fillRect(0, 0, size, size);
    context.save();
    context.translate(middle, middle);
    context.rotate(angle);
    context.scale(zoom / this.scale, zoom / this.scale);
    const [x, y] = this.toMap(pos.x, pos.z);
    context.drawImage(this.map, -x, -y);
    context.restore();

    const sin = Math.sin(angle);
    const cos = Math.cos(angle);
    for (const { x, z, color, r } of markers) {
      const dx = x - pos.x;
      const dz = z - pos.z;
      const px = middle + (-dx * cos + dz * sin) * zoom;
      const py = middle - (dx * sin + dz * cos) * zoom;
      if (px < -r || py < -r || px > size + r || py > size + r) continue;
      context.fillStyle = color;
      context.beginPath();
      context.arc(px, py, r, 0, Math.PI * 2);
      context.fill();
    }

    context.fillStyle = "#ffd34d";
    context.beginPath();
    context.moveTo(middle, middle - 10);
    context.lineTo(middle + 7, middle + 8);
    context.lineTo(middle - 7, middle + 8);
    context.fill();
  }
}

/** Takes a picture of the objects under the roots, and gives its pixels row by row from the bottom up. */
function photograph(
  { renderer, scene, roots }: MapSource,
  camera: OrthographicCamera,
  width: number,
  height: number,
): Uint8Array {
  const target = new WebGLRenderTarget(width, height);
  target.texture.colorSpace = SRGBColorSpace;
  const pixels = new Uint8Array(width * height * 4);
  const hidden = hideOthers(scene, roots);
  // Shadows exist only near the player's camera, so the map goes without.
  const suns = scene.getObjectsByProperty("isDirectionalLight", true) as DirectionalLight[];
  for (const { shadow } of suns) shadow.intensity = 0;
  const { background, fog } = scene;
  const { autoUpdate } = renderer.shadowMap;
  const previous = renderer.getRenderTarget();
  scene.background = new Color(WATER);
  // The fog is moved out of sight instead of removed, since shaders would have to be compiled again without a fog.
  scene.fog = fog && (fog instanceof FogExp2 ? new FogExp2(fog.color, 0) : new Fog(fog.color, 1e6, 2e6));
  renderer.shadowMap.autoUpdate = false;
  renderer.setRenderTarget(target);
  renderer.render(scene, camera);
  renderer.readRenderTargetPixels(target, 0, 0, width, height, pixels);
  renderer.setRenderTarget(previous);
  renderer.shadowMap.autoUpdate = autoUpdate;
  Object.assign(scene, { background, fog });
  for (const { shadow } of suns) shadow.intensity = 1;
  for (const object of hidden) object.visible = true;
  target.dispose();
  return pixels;
}

/** Hides all objects that are neither wanted nor needed for light, and gives a list of them. */
function hideOthers(scene: Scene, roots: readonly Object3D[]): Object3D[] {
  const hidden: Object3D[] = [];
  const needed = (object: Object3D): boolean =>
    roots.includes(object) || "isLight" in object || object.children.some(needed);
  const visit = (object: Object3D) => {
    if (roots.includes(object) || "isLight" in object || !object.visible) return;
    if (needed(object)) {
      object.children.forEach(visit);
    } else {
      object.visible = false;
      hidden.push(object);
    }
  };
  scene.children.forEach(visit);
  return hidden;
}

/** Turns the picture upright and colours it in the map's deep blue. */
function tinted(pixels: Uint8Array, width: number): ImageData {
  const picture = new ImageData(width, pixels.length / width / 4);
  for (let row = 0; row < picture.height; row++) {
    let from = (picture.height - 1 - row) * width * 4;
    const end = (row + 1) * width * 4;
    for (let i = row * width * 4; i < end; i += 4, from += 4) {
      picture.data[i] = pixels[from] * 0.35;
      picture.data[i + 1] = pixels[from + 1] * 0.55;
      picture.data[i + 2] = pixels[from + 2] * 1.1 + 30;
      picture.data[i + 3] = 255;
    }
  }
  return picture;
}
