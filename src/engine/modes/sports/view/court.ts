// Builds everything that stands still on a court, in the court's coordinates. All shapes of one material become one
// mesh, so that a court needs only a few draw calls.
import {
  BoxGeometry,
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type MeshLambertMaterialParameters,
  PlaneGeometry,
  RingGeometry,
  type Texture,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { artTexture, hasArt } from "../../../assets/art";
import { pixelTexture } from "../../../assets/pixel-texture";

const CHALK = "#fffaf0";
const FLAT = -Math.PI / 2;
const RING_PARTS = 40;

let blank: Texture | undefined;

/** Gives a picture as a texture that all courts share. A missing picture is blank. */
export function sportsTexture(name: string, repeat = false): Texture {
  if (hasArt(name)) return artTexture(name, repeat);
  blank ??= pixelTexture();
  return blank;
}

/** The way in which shapes are drawn. Floors, paint and marks lie on the ground, solids throw shadows, and one can see
 * through sheets. */
type Kind = "paint" | "mark" | "floor" | "solid" | "sheet";

const LOOKS: Readonly<
  Record<
    Kind,
    { readonly order: number; readonly shadow: boolean; readonly look: MeshLambertMaterialParameters }
  >
> = {
  // Floors and marks must cover the ground from any distance, but never the rings and shadows that lie on them.
  floor: {
    order: 0.25,
    shadow: false,
    look: { depthWrite: false, polygonOffset: true, polygonOffsetFactor: -1 },
  },
  // Paint covers large parts of the ground. It is drawn before the athletes' rings, which it would hide otherwise.
  paint: {
    order: -2,
    shadow: false,
    look: { transparent: true, depthWrite: false, polygonOffset: true, polygonOffsetFactor: -1.5 },
  },
  mark: {
    order: 0.5,
    shadow: false,
    look: { transparent: true, depthWrite: false, polygonOffset: true, polygonOffsetFactor: -2 },
  },
  solid: { order: 0, shadow: true, look: {} },
  sheet: {
    order: 2,
    shadow: false,
    look: { transparent: true, alphaTest: 0.3, side: DoubleSide, forceSinglePass: true },
  },
};

interface Batch {
  readonly kind: Kind;
  readonly picture: string;
  readonly shapes: BufferGeometry[];
}

interface Paint {
  readonly colour?: ColorRepresentation;
  readonly opacity?: number;
  /** The height above the ground. Marks that are added later cover earlier ones, even at the same height. */
  readonly y?: number;
}

/** How often a picture is repeated along the length and the height of a face. */
type Repeat = readonly [along: number, up: number];

interface FloorPlan {
  readonly repeat?: Repeat;
  readonly tint?: ColorRepresentation;
  readonly x?: number;
  readonly y?: number;
  readonly z?: number;
}

export interface NetPlan {
  /** Half the width of the net. */
  readonly reach: number;
  readonly low: number;
  readonly high: number;
  readonly tape: number;
  readonly post: string;
  readonly thick: number;
}

export interface GoalPlan {
  readonly x: number;
  /** Half the width of the goal. */
  readonly half: number;
  readonly high: number;
  readonly deep: number;
  readonly thick: number;
  readonly colour: string;
  /** The size of the net's picture. */
  readonly cell: number;
  /** The colour of the net. It is white when absent. */
  readonly net?: ColorRepresentation;
}

export class Court {
  readonly root = new Group();
  private readonly batches = new Map<string, Batch>();
  private readonly own: { dispose(): void }[] = [];

  /** Adds a rectangle on the ground. Given are its middle, its length along x and its width along z. */
  mark(x: number, z: number, length: number, width: number, paint: Paint = {}): void {
    this.flat(new PlaneGeometry(length, width), x, z, paint);
  }

  /** Adds a ring on the ground, or a part of one. Angles begin at x and grow towards -z. */
  ring(
    x: number,
    z: number,
    inner: number,
    outer: number,
    paint: Paint = {},
    from = 0,
    sweep = 2 * Math.PI,
  ): void {
    this.flat(new RingGeometry(inner, outer, RING_PARTS, 1, from, sweep), x, z, paint);
  }

  /** Lays any shape on the ground. It must lie in the xy plane. */
  flat(
    shape: BufferGeometry,
    x: number,
    z: number,
    { colour = CHALK, opacity = 0.95, y = 0.012 }: Paint,
  ): void {
    this.add("mark", "", shape.rotateX(FLAT).translate(x, y, z), colour, opacity);
  }

  /** Adds a floor. Its picture is repeated once a block, unless `repeat` says otherwise. */
  floor(
    picture: string,
    length: number,
    width: number,
    { repeat = [length, width], tint = "#ffffff", x = 0, y = 0.006, z = 0 }: FloorPlan = {},
  ): void {
    const shape = tiled(new PlaneGeometry(length, width), repeat);
    this.add("floor", picture, shape.rotateX(FLAT).translate(x, y, z), tint);
  }

  box(
    x: number,
    y: number,
    z: number,
    size: readonly [x: number, y: number, z: number],
    colour: ColorRepresentation,
  ): void {
    this.solid(new BoxGeometry(...size).translate(x, y, z), colour);
  }

  /** Adds a box whose six faces show a picture. With `turned`, its length lies along z. */
  pictured(
    x: number,
    y: number,
    z: number,
    size: readonly [length: number, height: number, thick: number],
    picture: string,
    repeat: Repeat = [1, 1],
    turned = false,
  ): void {
    const shape = tiled(new BoxGeometry(...size), repeat);
    if (turned) shape.rotateY(Math.PI / 2);
    this.solid(shape.translate(x, y, z), "#ffffff", picture);
  }

  solid(shape: BufferGeometry, colour: ColorRepresentation, picture = ""): void {
    this.add("solid", picture, shape, colour);
  }

  /** Adds an upright sheet that one can see through, across the court or along it. */
  sheet(
    x: number,
    y: number,
    z: number,
    wide: number,
    high: number,
    picture: string,
    repeat: Repeat,
    along = false,
    tint?: ColorRepresentation,
  ): void {
    const shape = tiled(new PlaneGeometry(wide, high), repeat);
    if (!along) shape.rotateY(Math.PI / 2);
    this.gauze(shape.translate(x, y, z), picture, tint);
  }

  gauze(shape: BufferGeometry, picture: string, tint: ColorRepresentation = "#ffffff"): void {
    this.add("sheet", picture, shape, tint);
  }

  // Things that several sports have.

  /** Adds the lines around a court. `length` and `width` are half of its measures. */
  frame(length: number, width: number, line: number, colour: ColorRepresentation = CHALK): void {
    for (const end of [-1, 1]) {
      this.mark(0, end * width, 2 * length + line, line, { colour });
      this.mark(end * length, 0, line, 2 * width, { colour });
    }
  }

  /** Paints a rectangle of the ground, measured like a mark. */
  paint(x: number, z: number, length: number, width: number, { colour = CHALK, opacity = 1 }: Paint): void {
    const shape = new PlaneGeometry(length, width).rotateX(FLAT).translate(x, 0.008, z);
    this.add("paint", "", shape, colour, opacity);
  }

  /** Paints the ground around a court. `court` and `ground` are half of their lengths and widths. */
  surround(
    court: readonly [x: number, z: number],
    ground: readonly [x: number, z: number],
    paint: Paint,
  ): void {
    const [length, width] = court;
    const [farX, farZ] = ground;
    for (const end of [-1, 1]) {
      this.paint((end * (length + farX)) / 2, 0, farX - length, 2 * farZ, paint);
      this.paint(0, (end * (width + farZ)) / 2, 2 * length, farZ - width, paint);
    }
  }

  net({ reach, low, high, tape, post, thick }: NetPlan): void {
    const cell = 0.3;
    this.sheet(0, (low + high) / 2, 0, 2 * reach, high - low, "rede_escura", [
      (2 * reach) / cell,
      (high - low) / cell,
    ]);
    this.box(0, high - tape / 2, 0, [0.04, tape, 2 * reach], CHALK);
    for (const end of [-1, 1]) {
      this.box(0, (high + 0.12) / 2, end * reach, [thick, high + 0.12, thick], post);
    }
  }

  /** Adds low walls around a field. `x`, `z` and `mouth` are half measures. The ends are open for a goal that is
   * `mouth` wide. */
  walls(x: number, z: number, picture: string, mouth = 0): void {
    const board = (atX: number, atZ: number, long: number, turned: boolean) =>
      this.pictured(atX, 0.225, atZ, [long, 0.45, 0.2], picture, [long / 1.9, 1], turned);
    for (const end of [-1, 1]) {
      board(0, end * z, 2 * x, false);
      if (mouth === 0) {
        board(end * x, 0, 2 * z, true);
        continue;
      }
      for (const half of [-1, 1]) board(end * x, (half * (mouth + z)) / 2, z - mouth, true);
    }
  }

  /** Adds a goal at each end. */
  goals({ x, half, high, deep, thick, colour, cell, net }: GoalPlan): void {
    const picture = "rede_volei";
    for (const end of [-1, 1]) {
      for (const side of [-1, 1]) {
        this.box(end * x, high / 2, side * half, [thick, high, thick], colour);
        const repeat = [deep / cell, high / cell] as const;
        this.sheet(end * (x + deep / 2), high / 2, side * half, deep, high, picture, repeat, true, net);
      }
      this.box(end * x, high, 0, [thick, thick, 2 * half + thick], colour);
      const across = [(2 * half) / cell, high / cell] as const;
      this.sheet(end * (x + deep), high / 2, 0, 2 * half, high, picture, across, false, net);
      const roof = tiled(new PlaneGeometry(deep, 2 * half), [deep / cell, (2 * half) / cell]);
      this.gauze(roof.rotateX(FLAT).translate(end * (x + deep / 2), high, 0), picture, net);
    }
  }

  /** Adds a part of the court that can fade by itself. The caller must build it, and call its `finish`. */
  piece(): Court {
    const piece = new Court();
    this.own.push(piece);
    this.root.add(piece.root);
    return piece;
  }

  /** Makes a piece transparent. 1 is solid. It works only for pieces of solids and sheets. */
  fade(opacity: number): void {
    for (const { material } of this.root.children as Mesh<BufferGeometry, MeshLambertMaterial>[]) {
      material.opacity = opacity;
      material.transparent = opacity < 1;
      material.depthWrite = opacity === 1;
      // The graphics card uses other programs for transparent materials than for solid ones.
      material.needsUpdate = true;
    }
  }

  // What moves on the court.

  /** Adds a picture that its owner moves, and turns to the camera. */
  billboard(
    picture: string,
    width: number,
    height: number,
    order = 3,
  ): Mesh<PlaneGeometry, MeshBasicMaterial> {
    const shape = new PlaneGeometry(width, height);
    const look = new MeshBasicMaterial({
      map: sportsTexture(picture),
      alphaTest: 0.4,
      transparent: true,
      side: DoubleSide,
      forceSinglePass: true,
    });
    const mesh = new Mesh(shape, look);
    mesh.renderOrder = order;
    this.own.push(shape, look);
    this.root.add(mesh);
    return mesh;
  }

  /** Adds a flat sign on the ground that its owner moves. */
  sign(shape: BufferGeometry, look: MeshBasicMaterial, order = 1): Mesh<BufferGeometry, MeshBasicMaterial> {
    const mesh = new Mesh(shape.rotateX(FLAT), look);
    look.transparent = true;
    look.depthWrite = false;
    look.polygonOffset = true;
    look.polygonOffsetFactor = -4;
    mesh.renderOrder = order;
    this.own.push(shape, look);
    this.root.add(mesh);
    return mesh;
  }

  /** Builds the meshes. It must be called when everything that stands still was added. */
  finish(): void {
    for (const { kind, picture, shapes } of this.batches.values()) {
      const { order, shadow, look } = LOOKS[kind];
      const material = new MeshLambertMaterial({ ...look, vertexColors: true });
      if (picture) material.map = sportsTexture(picture, true);
      const shape = mergeGeometries(shapes);
      for (const part of shapes) part.dispose();
      const mesh = new Mesh(shape, material);
      mesh.renderOrder = order;
      mesh.castShadow = shadow;
      mesh.receiveShadow = true;
      this.own.push(shape, material);
      this.root.add(mesh);
    }
    this.batches.clear();
  }

  dispose(): void {
    this.root.removeFromParent();
    for (const each of this.own) each.dispose();
  }

  private add(
    kind: Kind,
    picture: string,
    shape: BufferGeometry,
    colour: ColorRepresentation,
    opacity = 1,
  ): void {
    const { r, g, b } = new Color(colour);
    const corners = shape.getAttribute("position").count;
    const colours = Array.from({ length: corners }, () => [r, g, b, opacity]).flat();
    shape.setAttribute("color", new Float32BufferAttribute(colours, 4));
    const key = `${kind} ${picture}`;
    const batch = this.batches.get(key) ?? { kind, picture, shapes: [] };
    this.batches.set(key, batch);
    batch.shapes.push(shape);
  }
}

/** Makes a shape repeat its picture. */
export function tiled<T extends BufferGeometry>(shape: T, [along, up]: Repeat): T {
  const uv = shape.getAttribute("uv");
  for (let i = 0; i < uv.count; i++) uv.setXY(i, uv.getX(i) * along, uv.getY(i) * up);
  return shape;
}
