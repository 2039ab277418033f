// What is behind and below the beings: flat tiles and wallpaper in the flat game, the block world and its copies in
// the others, and the pictures that the level hangs up.
import {
  type CanvasTexture,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  RepeatWrapping,
} from "three";
import { artImage, artTexture, hasArt } from "../../../assets/art";
import { pixelTexture } from "../../../assets/pixel-texture";
import { warnOnce } from "../../../core/warn-once";
import { PIXELS_PER_UNIT } from "../../../level/constants";
import type { EntityDef } from "../../../level/level-def";
import type { Block } from "../../../world/world";
import { TILE, type TileGrid } from "../rules/tile-grid";
import { type Light, makeGlow, paintGlow } from "./glow";
import type { SideCamera } from "./side-camera";

const DECOR_TAG = "fundo:";
const DEFAULT_WALLPAPER = "rc_parede";
const PLAIN_TILE = "#8a5a34";
const PLAIN_WALL = "#3a2f63";
/** Tiles that are added beyond the level's edges, where small screens have their buttons. */
const MORE_GROUND = 5;
const MORE_SIDE = 8;

/** The light that hung pictures throw on the wall, and how far up the picture its middle is. */
const LIGHTS: Readonly<Record<string, Light & { up: number }>> = {
  rc_lustre: { colour: "#ffa020", strength: 0.6, size: 9, up: 0.05 },
  rc_janela: { colour: "#4f7dff", strength: 0.5, size: 6.5, up: 0.5 },
};
/** Hung pictures that don't shine are as dim as the wall, so that nobody takes them for a being or a thing to throw. */
const DIM = "#b4accc";

/** The picture that an entity hangs up. Null for other entities, and for pictures that don't exist. */
export function decorArt({ tag = "", type }: EntityDef): string | null {
  const art = type === "thing" && tag.startsWith(DECOR_TAG) ? tag.slice(DECOR_TAG.length) : "";
  return hasArt(art) ? art : null;
}

type TilePlace = Pick<Block, "x" | "y">;

/** Where the level is drawn again, in widths of the level. A round one also shows to both sides. */
function copiesOf({ wrap }: TileGrid): readonly number[] {
  return wrap ? [-1, 0, 1] : [0];
}

/** Tiles and hung pictures. A round level has them three times. */
export class Backdrop {
  readonly root = new Group();
  private readonly owned: { dispose(): void }[] = [];
  private glow: CanvasTexture | null = null;

  constructor(
    private readonly grid: TileGrid,
    private readonly flat: boolean,
  ) {}

  addTiles(blocks: readonly Block[]): void {
    const cells = new Map<string, TilePlace[]>();
    for (const block of blocks) {
      if (block.hidden || block.z !== 0) continue;
      const art = tileArt(block);
      const group = cells.get(art) ?? [];
      cells.set(art, group);
      this.spread(block, group);
    }
    for (const [art, group] of cells) this.root.add(this.makeTiles(art, group));
  }

  /** Continues the ground below the level, and its ends to both sides. */
  private spread(block: Block, cells: TilePlace[]): void {
    const { lo, width, wrap, x0 } = this.grid;
    const { x, y } = block;
    const ground = y - 0.5 === lo && this.grid.cell(x, y) === TILE.solid;
    const left = !wrap && x === x0 ? MORE_SIDE : 0;
    const right = !wrap && x === x0 + width - 1 ? MORE_SIDE : 0;
    for (let row = ground ? -MORE_GROUND : 0; row <= 0; row++) {
      for (let column = -left; column <= right; column++) cells.push({ x: x + column, y: y + row });
    }
  }

  private makeTiles(art: string, cells: readonly TilePlace[]): InstancedMesh {
    const copies = copiesOf(this.grid);
    const known = hasArt(art);
    if (!known) warnOnce(`[art] chave inexistente: ${art}`);
    const material = new MeshBasicMaterial({
      map: known ? artTexture(art) : null,
      color: known ? "#ffffff" : PLAIN_TILE,
      transparent: true,
      alphaTest: 0.4,
      depthWrite: false,
      fog: false,
    });
    const tiles = new InstancedMesh(new PlaneGeometry(1, 1), material, cells.length * copies.length);
    const place = new Matrix4();
    let i = 0;
    for (const copy of copies) {
      for (const { x, y } of cells) {
        tiles.setMatrixAt(i++, place.makeTranslation(x + copy * this.grid.width, y, 0));
      }
    }
    tiles.renderOrder = 1;
    tiles.frustumCulled = false;
    this.owned.push(tiles, tiles.geometry, material);
    return tiles;
  }

  hang(art: string, x: number, bottom: number): void {
    const { naturalHeight, naturalWidth } = artImage(art);
    const height = naturalHeight / PIXELS_PER_UNIT;
    const geometry = new PlaneGeometry(naturalWidth / PIXELS_PER_UNIT, height);
    const look = {
      map: artTexture(art),
      color: this.flat && !LIGHTS[art] ? DIM : "#ffffff",
      transparent: true,
      alphaTest: 0.4,
      depthWrite: false,
      fog: !this.flat,
    };
    const material = this.flat ? new MeshBasicMaterial(look) : new MeshLambertMaterial(look);
    this.owned.push(geometry, material);
    for (const copy of copiesOf(this.grid)) {
      const plane = new Mesh(geometry, material);
      plane.position.set(x + copy * this.grid.width, bottom + height / 2, this.flat ? -0.5 : -1.45);
      plane.renderOrder = -5;
      this.root.add(plane);
    }
    if (this.flat) this.shine(art, x, bottom, height);
  }

  private shine(art: string, x: number, bottom: number, height: number): void {
    const light = LIGHTS[art];
    if (!light) return;
    if (!this.glow) {
      this.glow = paintGlow();
      this.owned.push(this.glow);
    }
    for (const copy of copiesOf(this.grid)) {
      const plane = makeGlow(this.glow, light);
      plane.position.set(x + copy * this.grid.width, bottom + light.up * height, -0.6);
      this.root.add(plane);
      this.owned.push(plane.geometry, plane.material);
    }
  }

  dispose(): void {
    this.root.removeFromParent();
    for (const resource of this.owned) resource.dispose();
  }
}

function tileArt({ skin, type }: Block): string {
  if (skin && hasArt(skin)) return skin;
  return type === "wood" ? "rc_prateleira" : "rc_piso";
}

/** The block world as the host draws it, and its copies beside it where the level is round. */
export class WorldCopies {
  private readonly copies: Object3D[];

  constructor(
    private readonly world: Object3D,
    private readonly grid: TileGrid,
    private readonly shown: boolean,
  ) {
    world.visible = shown;
    this.copies = shown && grid.wrap ? [-1, 1].map((side) => this.copy(side)) : [];
  }

  private copy(side: number): Object3D {
    const copy = this.world.clone();
    copy.userData.side = side;
    this.world.parent?.add(copy);
    return copy;
  }

  /** Puts the middle copy at x. */
  place(x: number): void {
    if (!this.shown) return;
    this.world.position.x = x;
    for (const copy of this.copies) copy.position.x = x + (copy.userData.side as number) * this.grid.width;
  }

  dispose(): void {
    this.world.visible = true;
    this.world.position.x = 0;
    for (const copy of this.copies) {
      copy.removeFromParent();
      // Shapes and materials belong to the world. Only the places of things that exist many times were copied.
      copy.traverse((part) => {
        if (part instanceof InstancedMesh) part.dispose();
      });
    }
  }
}

/** The wallpaper fills the view behind everything, and stays in its place while the camera moves. */
export class Wallpaper {
  readonly mesh: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private readonly texture = pixelTexture();

  constructor(
    artKey: string,
    private readonly viewH: number,
  ) {
    const { texture } = this;
    const art = [artKey, DEFAULT_WALLPAPER].find(hasArt);
    if (art) texture.source = artTexture(art, true).source;
    texture.wrapS = texture.wrapT = RepeatWrapping;
    // The picture is decoded already. `needsUpdate` would send it to the graphics card once more.
    texture.version = 1;
    const look = art ? { map: texture } : { color: PLAIN_WALL };
    const material = new MeshBasicMaterial({ ...look, depthWrite: false, fog: false });
    this.mesh = new Mesh(new PlaneGeometry(1, 1), material);
    this.mesh.renderOrder = -10;
  }

  place({ cam3d, x, y }: SideCamera): void {
    const width = this.viewH * Math.max(1, cam3d.aspect) * 2.4 + 4;
    const height = this.viewH * 1.6 + 4;
    this.mesh.position.set(x, y, -1);
    this.mesh.scale.set(width, height, 1);
    this.texture.repeat.set(width, height);
    this.texture.offset.set(fraction(x - width / 2), fraction(y - height / 2 - 0.5));
  }

  dispose(): void {
    this.mesh.removeFromParent();
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
    this.texture.dispose();
  }
}

function fraction(value: number): number {
  return value - Math.floor(value);
}
