// The flat and the voxel pictures of beings and things. Their origin is between the feet.
import {
  DoubleSide,
  Group,
  type InstancedMesh,
  type Material,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  type Texture,
} from "three";
import { artTexture, hasArt } from "../../../assets/art";
import { warnOnce } from "../../../core/warn-once";
import { FigureSheets, SheetWindow } from "../../../kit/figures/figure-sheets";
import { FRAME_PIXELS, SHEET_COLUMNS, SHEET_ROWS, SHEET_SIZE } from "../../../kit/figures/sheet-frames";
import { addSpriteOutline } from "../../../kit/figures/sprite-outline";
import { voxelFigure } from "../../../world/entities/voxel-figure";

/** Size of a sprite's pixel in world units. */
const RESCUE_PIXEL_SIZE = 1 / 30;
const PLAIN_COLOUR = "#b9b4c4";

export const RESCUE_SHEETS = new FigureSheets(
  import.meta.glob<string>("../assets/figures/*.png", { eager: true, query: "?inline", import: "default" }),
);

export interface RescueSprite {
  readonly object: Object3D;
  /** Shows a frame of the picture. Row 0 is the top one. */
  frame(column: number, row?: number, flip?: boolean): void;
  opacity: number;
  dispose(): void;
}

export class SpriteQuad implements RescueSprite {
  readonly object: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private readonly window: SheetWindow | null;
  private colour = "";

  /** Without a texture, the sprite is a plain coloured card. */
  constructor(
    texture: Texture | null,
    columns: number,
    rows: number,
    width: number,
    height: number,
    z: number,
  ) {
    this.window = texture && new SheetWindow(texture, columns, rows);
    const material = new MeshBasicMaterial({
      map: this.window?.texture ?? null,
      color: texture ? "#ffffff" : PLAIN_COLOUR,
      transparent: true,
      alphaTest: 0.4,
      depthWrite: false,
      side: DoubleSide,
      forceSinglePass: true,
      // The flat game's camera is so far away that fog would hide everything.
      fog: false,
    });
    this.object = new Mesh(new PlaneGeometry(width, height).translate(0, height / 2, 0), material);
    this.object.position.z = z;
    this.object.renderOrder = 2 + z;
    this.frame(0);
  }

  frame(column: number, row = 0, flip = false): void {
    this.window?.show(column, row);
    this.object.scale.x = flip ? -1 : 1;
  }

  get opacity(): number {
    return this.object.material.opacity;
  }

  set opacity(opacity: number) {
    this.object.material.opacity = opacity;
  }

  tint(colour: string): void {
    if (colour === this.colour) return;
    this.colour = colour;
    this.object.material.color.set(colour);
  }

  dispose(): void {
    this.object.removeFromParent();
    this.object.geometry.dispose();
    this.object.material.dispose();
    this.window?.texture.dispose();
  }
}

export function makeArtQuad(
  artKey: string,
  columns: number,
  pixelW: number,
  pixelH: number,
  z: number,
): SpriteQuad {
  const known = hasArt(artKey);
  if (!known) warnOnce(`[art] chave inexistente: ${artKey}`);
  const texture = known ? artTexture(artKey) : null;
  return new SpriteQuad(texture, columns, 1, pixelW * RESCUE_PIXEL_SIZE, pixelH * RESCUE_PIXEL_SIZE, z);
}

/** `line` is the colour of a line round the figure. Below it there is none, since feet stand on the ground. */
export function makeSheetQuad(sheet: string, z: number, line?: string): SpriteQuad {
  const size = FRAME_PIXELS * RESCUE_PIXEL_SIZE;
  const quad = new SpriteQuad(RESCUE_SHEETS.texture(sheet), SHEET_COLUMNS, SHEET_ROWS, size, size, z);
  if (line) addSpriteOutline(quad.object.material, line, SHEET_SIZE, () => true).uBelow.value = 0;
  return quad;
}

export class VoxelSprite implements RescueSprite {
  readonly object = new Group();
  private readonly mesh: InstancedMesh;
  /** Voxels share one material with all others. While the thing is see-through, it has its own. */
  private own: Material | null = null;

  constructor(artKey: string, z: number) {
    this.mesh = voxelFigure(artKey, { voxel: RESCUE_PIXEL_SIZE, maxDepth: 3 });
    this.mesh.castShadow = false;
    this.object.add(this.mesh);
    this.object.position.z = z;
  }

  frame(_column: number, _row = 0, flip = false): void {
    this.object.scale.x = flip ? -1 : 1;
  }

  get opacity(): number {
    return this.own?.opacity ?? 1;
  }

  set opacity(opacity: number) {
    if (opacity === this.opacity) return;
    this.own ??= (this.mesh.material as Material).clone();
    this.mesh.material = this.own;
    if (this.own.transparent !== opacity < 1) {
      this.own.transparent = opacity < 1;
      this.own.needsUpdate = true;
    }
    this.own.opacity = opacity;
  }

  dispose(): void {
    this.object.removeFromParent();
    this.mesh.dispose();
    this.own?.dispose();
  }
}

/** Turns a sprite about a point `middle` above its feet. */
export function turnAbout(object: Object3D, x: number, y: number, angle: number, middle: number): void {
  object.rotation.z = angle;
  object.position.x = x + middle * Math.sin(angle);
  object.position.y = y + middle * (1 - Math.cos(angle));
}
