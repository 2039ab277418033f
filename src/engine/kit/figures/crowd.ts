// Draws many flat figures in few calls: all parts that look alike, of all figures below the same parent, take one
// call. Each part stays a mesh of its own figure, and is drawn alone only while the figure is see-through.
import {
  type BufferGeometry,
  DataTexture,
  DynamicDrawUsage,
  InstancedBufferAttribute,
  InstancedMesh,
  Matrix4,
  type Mesh,
  MeshBasicMaterial,
  Object3D,
  Sprite,
  type Texture,
} from "three";
import { pixelTexture } from "../../assets/pixel-texture";

export type CrowdPart = Mesh<BufferGeometry, MeshBasicMaterial> | Sprite;

export interface CrowdFigure {
  readonly root: Object3D;
  /** How near the figure is to the camera; larger is nearer. */
  readonly nearness: number;
  /** Children of the root. Parts that look alike may differ in colour and in the offset of their map. */
  readonly parts: readonly CrowdPart[];
}

const FIRST_ROOM = 8;
/** Puts solid pixels before see-through ones that have the same place in the drawing order. */
const EARLIER = 0.1;

const crowds = new WeakMap<Object3D, Crowd>();
const place = new Matrix4();

/** From now on the figure is drawn together with others that have the same parent, also after it moves to another
 * one. */
export function joinCrowds(figure: CrowdFigure): void {
  const { root } = figure;
  let crowd: Crowd | undefined;
  root.addEventListener("added", () => {
    const ground = root.parent!;
    crowd = crowds.get(ground) ?? new Crowd(ground);
    crowd.join(figure);
  });
  root.addEventListener("removed", () => crowd?.leave(figure));
}

const isSolid = ({ material }: CrowdPart) => material.opacity === 1;

/** Sorts the list itself. Few figures have changed places since the last picture, and the built-in sorting makes
 * garbage. */
function sortFarthestFirst(figures: CrowdFigure[]): void {
  for (let i = 1; i < figures.length; i++) {
    const figure = figures[i];
    let to = i;
    for (; to > 0 && figures[to - 1].nearness > figure.nearness; to--) figures[to] = figures[to - 1];
    figures[to] = figure;
  }
}

class Crowd extends Object3D {
  private readonly figures: CrowdFigure[] = [];
  /** The looks by their picture, or by their shape where they have no picture. */
  private readonly looks = new Map<object, Look>();

  constructor(private readonly ground: Object3D) {
    super();
    crowds.set(ground, this);
    ground.add(this);
  }

  join(figure: CrowdFigure): void {
    this.figures.push(figure);
    // The look is made now, so that the renderer can prepare it before the first picture.
    for (const part of figure.parts) if (isSolid(part)) this.lookOf(part);
  }

  leave(figure: CrowdFigure): void {
    this.figures.splice(this.figures.indexOf(figure), 1);
    if (this.figures.length > 0) return;
    crowds.delete(this.ground);
    this.removeFromParent();
    for (const look of this.looks.values()) look.dispose();
  }

  /** The renderer calls this before each picture, when all figures have taken their places. */
  override updateMatrixWorld(force?: boolean): void {
    for (const look of this.looks.values()) look.clear();
    sortFarthestFirst(this.figures);
    for (const figure of this.figures) if (figure.root.visible) this.put(figure);
    for (const look of this.looks.values()) look.show();
    super.updateMatrixWorld(force);
  }

  private put({ parts, root }: CrowdFigure): void {
    root.updateMatrix();
    for (const part of parts) {
      const together = isSolid(part);
      part.material.visible = !together;
      if (!together || !part.visible) continue;
      part.updateMatrix();
      this.lookOf(part).put(place.multiplyMatrices(root.matrix, part.matrix), part.material);
    }
  }

  private lookOf(part: CrowdPart): Look {
    const key = part.material.map?.source ?? part.geometry;
    let look = this.looks.get(key);
    if (!look) {
      look = new Look(part);
      this.looks.set(key, look);
      this.add(look.mesh);
    }
    return look;
  }
}

class Look {
  readonly mesh: InstancedMesh<BufferGeometry, MeshBasicMaterial>;
  private count = 0;
  private tints!: InstancedBufferAttribute;
  private frames!: InstancedBufferAttribute;

  constructor(part: CrowdPart) {
    this.mesh = new InstancedMesh(part.geometry.clone(), sharedMaterial(part), 0);
    this.mesh.renderOrder = part.renderOrder - EARLIER;
    this.makeRoom(FIRST_ROOM);
  }

  clear(): void {
    this.count = 0;
  }

  put(at: Matrix4, { color, map }: CrowdPart["material"]): void {
    const { count, mesh } = this;
    if (count === mesh.instanceMatrix.count) this.makeRoom(2 * count);
    at.toArray(mesh.instanceMatrix.array, 16 * count);
    color.toArray(this.tints.array, 3 * count);
    if (map) {
      this.frames.setXY(count, map.offset.x, map.offset.y);
      // The version is above 0 once the picture has been decoded.
      mesh.material.map!.version = map.version;
    }
    this.count++;
  }

  show(): void {
    const { count, mesh } = this;
    mesh.count = count;
    mesh.visible = count > 0;
    if (count === 0) return;
    mesh.computeBoundingSphere();
    for (const values of [mesh.instanceMatrix, this.tints, this.frames]) values.needsUpdate = true;
  }

  dispose(): void {
    this.mesh.dispose();
    this.mesh.geometry.dispose();
    this.mesh.material.map?.dispose();
    this.mesh.material.dispose();
  }

  private makeRoom(room: number): void {
    const { mesh } = this;
    // Frees the small buffers on the graphics card. The mesh stays and gets larger ones.
    mesh.dispose();
    mesh.geometry.dispose();
    mesh.instanceMatrix = grown(mesh.instanceMatrix, 16, room);
    this.tints = grown(this.tints, 3, room);
    this.frames = grown(this.frames, 2, room);
    mesh.geometry.setAttribute("tint", this.tints).setAttribute("frame", this.frames);
  }
}

function grown(
  old: InstancedBufferAttribute | undefined,
  size: number,
  room: number,
): InstancedBufferAttribute {
  const values = new Float32Array(size * room);
  if (old) values.set(old.array);
  const attribute = new InstancedBufferAttribute(values, size);
  attribute.setUsage(DynamicDrawUsage);
  return attribute;
}

/** A further texture of the same picture. A clone would send the picture to the graphics card again. */
function windowBeside(map: Texture): Texture {
  const window = map instanceof DataTexture ? new DataTexture() : pixelTexture();
  window.source = map.source;
  window.colorSpace = map.colorSpace;
  window.repeat.copy(map.repeat);
  return window;
}

const DECLARED = /* glsl */ `
  #include <common>
  attribute vec3 tint;
  attribute vec2 frame;
  varying vec3 vTint;
`;
const CHOSEN = /* glsl */ `
  vTint = tint;
  #ifdef USE_MAP
    vMapUv = (mapTransform * vec3(MAP_UV, 0.0)).xy + frame;
  #endif
`;
/** Turns instances to the camera in the way in which the renderer turns sprites. */
const FACING = /* glsl */ `
  mat4 own = modelMatrix * instanceMatrix;
  vec4 mvPosition = viewMatrix * own[3];
  mvPosition.xy += position.xy * vec2(length(own[0].xyz), length(own[1].xyz));
  gl_Position = projectionMatrix * mvPosition;
`;

/** The material for all parts that look like this one. Colour and frame come from each part. */
function sharedMaterial(part: CrowdPart): MeshBasicMaterial {
  const own = part.material;
  const { depthTest, map, transparent } = own;
  const facing = part instanceof Sprite;
  const material = facing
    ? new MeshBasicMaterial({ depthTest, transparent })
    : (own.clone() as MeshBasicMaterial);
  material.visible = true;
  material.map = map && windowBeside(map);
  material.onBeforeCompile = (shader, renderer) => {
    own.onBeforeCompile(shader, renderer);
    shader.vertexShader = shader.vertexShader
      .replace("#include <common>", DECLARED)
      .replace("#include <uv_vertex>", CHOSEN);
    if (facing) shader.vertexShader = shader.vertexShader.replace("#include <project_vertex>", FACING);
    shader.fragmentShader = shader.fragmentShader.replace(
      "uniform vec3 diffuse;",
      "varying vec3 vTint;\n#define diffuse vTint",
    );
  };
  material.customProgramCacheKey = () => `${own.customProgramCacheKey()}:crowd${facing}`;
  return material;
}
