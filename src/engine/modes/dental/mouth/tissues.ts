// The materials of one mouth in the style in which it is drawn, and what they share. Frees all of it.
import {
  BackSide,
  BufferAttribute,
  type BufferGeometry,
  Color,
  DataTexture,
  DoubleSide,
  FrontSide,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshPhysicalMaterial,
  type MeshPhysicalMaterialParameters,
  MeshStandardMaterial,
  MeshToonMaterial,
  type MeshToonMaterialParameters,
  type Object3D,
  RedFormat,
  type Texture,
} from "three";
import { patchDirtMaterial } from "../dirt/dirt-material";
import { type Bump, bumpTexture } from "./bump-textures";
import { drawCrumb, drawTooth, endAtGum } from "./drawn-tissues";
import { pushOut } from "./face-shader";
import type { MouthOptions } from "./options";

interface Tissue {
  readonly color: string;
  readonly cartoon: string;
  /** How rough the tissue is in the plain physical style. */
  readonly roughness: number;
  readonly bothSides?: boolean;
  readonly vertexColors?: boolean;
  readonly real: MeshPhysicalMaterialParameters;
  readonly bump?: readonly [kind: Bump, size: number, seed: number, scale: number];
}

const WET: MeshPhysicalMaterialParameters = {
  roughness: 0.4,
  clearcoat: 0.6,
  clearcoatRoughness: 0.2,
  sheen: 0.3,
  sheenColor: "#ff9aa6",
};

const TISSUES = {
  enamel: {
    color: "#ffffff",
    cartoon: "#ffffff",
    roughness: 0.32,
    vertexColors: true,
    real: {
      roughness: 0.22,
      clearcoat: 1,
      clearcoatRoughness: 0.06,
      sheen: 0.25,
      sheenColor: "#dfe8f0",
      sheenRoughness: 0.4,
      ior: 1.62,
      specularIntensity: 0.7,
    },
  },
  gum: {
    color: "#e2868e",
    cartoon: "#ff7f9c",
    roughness: 0.55,
    bothSides: true,
    real: { roughness: 0.45, clearcoat: 0.7, clearcoatRoughness: 0.18, sheen: 0.4, sheenColor: "#ffb0b8" },
    bump: ["stipple", 256, 3, 1.2],
  },
  tongue: {
    color: "#d9727c",
    cartoon: "#ff5d7c",
    roughness: 0.7,
    real: { roughness: 0.62, clearcoat: 0.45, clearcoatRoughness: 0.3, sheen: 0.5, sheenColor: "#ffc4c8" },
    bump: ["papillae", 512, 5, 2.2],
  },
  lip: {
    color: "#a8464f",
    cartoon: "#f23a5c",
    roughness: 0.5,
    bothSides: true,
    real: { roughness: 0.5, clearcoat: 0.25, clearcoatRoughness: 0.3, sheen: 0.25, sheenColor: "#e07a86" },
    bump: ["lines", 256, 7, 1.6],
  },
  skin: {
    color: "",
    cartoon: "#ffc49c",
    roughness: 0.6,
    bothSides: true,
    vertexColors: true,
    real: {
      roughness: 0.68,
      sheen: 0.25,
      sheenColor: "#ffd8c8",
      sheenRoughness: 0.7,
      specularIntensity: 0.35,
    },
    bump: ["pores", 512, 9, 0.8],
  },
  mucosa: {
    color: "#b4505c",
    cartoon: "#d02a52",
    roughness: 0.55,
    bothSides: true,
    vertexColors: true,
    real: WET,
  },
  palate: {
    color: "#de8a92",
    cartoon: "#ff94ab",
    roughness: 0.6,
    bothSides: true,
    real: { roughness: 0.45, clearcoat: 0.6, clearcoatRoughness: 0.2 },
    bump: ["rugae", 256, 11, 2.5],
  },
  food: { color: "#c99a58", cartoon: "#ffad33", roughness: 0.8, real: { roughness: 0.8 } },
  uvula: { color: "#d86a76", cartoon: "#ff6d8a", roughness: 0.5, real: WET },
} as const satisfies Record<string, Tissue>;

type TissueKind = keyof typeof TISSUES;
export type TissueMaterial = MeshToonMaterial | MeshStandardMaterial;

const CREAM = new Color("#fff3da");
const WHITE = new Color("#ffffff");
const REFLECTION = 0.3;
/** The cartoon's light has three equal bands. */
const CARTOON_BANDS = [90, 90, 175, 175, 255, 255];

export class Tissues {
  private readonly textures: Texture[] = [];
  private readonly materials = new Set<Material>();
  /** The materials whose pieces look the same when they are drawn together. */
  readonly plainMaterials = new Set<Material>();
  private readonly shared = new Map<string, TissueMaterial>();
  private ramp: DataTexture | null = null;
  private line: MeshBasicMaterial | null = null;
  private toothLine: Material | null = null;
  private backToothLine: Material | null = null;
  private boldLine: MeshBasicMaterial | null = null;
  private farMaterial: TissueMaterial | null = null;
  private whiteness = 1;

  constructor(
    private readonly options: MouthOptions,
    private reflections: Texture | null,
    /** The bands of toon light. It is null where there is no page, and so no canvas for textures. */
    private readonly toon: Texture | null,
  ) {}

  get flat(): boolean {
    return this.options.style === "toon" || this.options.style === "cartoon";
  }

  /** Gives the material that everybody shares. */
  of(kind: TissueKind, dirt = false): TissueMaterial {
    const key = `${kind}${dirt}`;
    let material = this.shared.get(key);
    if (!material) {
      material = this.make(kind, dirt);
      this.shared.set(key, material);
    }
    return material;
  }

  /** Makes a new material that its owner may change. */
  make(kind: TissueKind, dirt = false): TissueMaterial {
    const drawn = this.options.style === "cartoon";
    const material = this.keep(this.plain(TISSUES[kind], kind));
    if (drawn && kind === "enamel") drawTooth(material);
    if (drawn && kind === "food") drawCrumb(material);
    return dirt ? patchDirtMaterial(material, drawn) : material;
  }

  metal(): TissueMaterial {
    const { style } = this.options;
    if (this.flat) return this.keepPlain(this.toonMaterial({ color: "#c9d2dc" }));
    if (style === "pbr") {
      return this.keepPlain(new MeshStandardMaterial({ color: "#d6dde4", metalness: 0.9, roughness: 0.3 }));
    }
    return this.keepPlain(
      new MeshPhysicalMaterial({
        color: "#dfe5ea",
        metalness: 1,
        roughness: 0.2,
        clearcoat: 0.6,
        envMap: this.reflections,
        envMapIntensity: 1.2,
      }),
    );
  }

  /** Gives the material of a piece that waits to be put in place. */
  ghost(): Material {
    return this.keep(
      new MeshBasicMaterial({ color: "#5fd4ff", transparent: true, opacity: 0.42, depthWrite: false }),
    );
  }

  rubber(color: string): Material {
    return this.keepPlain(new MeshStandardMaterial({ color, roughness: 0.4 }));
  }

  outline(): Material {
    this.line ??= this.newOutline();
    return this.line;
  }

  /** Gives the line round a tooth. It is wider round back teeth, since it parts one from the next behind it. */
  toothOutline(back: boolean): Material {
    if (back) {
      this.backToothLine ??= endAtGum(this.newOutline(0.038));
      return this.backToothLine;
    }
    this.toothLine ??= endAtGum(this.newOutline());
    return this.toothLine;
  }

  /** Gives the line round what is seen from further away than the teeth. */
  private boldOutline(): MeshBasicMaterial {
    this.boldLine ??= this.newOutline(0.09);
    return this.boldLine;
  }

  newOutline(width = 0.022): MeshBasicMaterial {
    return this.keepPlain(pushOut(new MeshBasicMaterial({ color: "#2a0812", side: BackSide }), width));
  }

  /** Colours a cartoon's teeth: cream while all dirt is left, and white without any. */
  whiten(share: number): void {
    if (share === this.whiteness || this.options.style !== "cartoon") return;
    this.whiteness = share;
    this.of("enamel", true).color.lerpColors(CREAM, WHITE, share);
  }

  /** Makes this the owner of a material that knows nothing of a single piece, such as its dirt. */
  keepPlain<M extends Material>(material: M): M {
    this.plainMaterials.add(material);
    return this.keep(material);
  }

  /** Makes this the owner of a material. */
  keep<M extends Material>(material: M): M {
    this.materials.add(material);
    // A triangle that is seen edge-on has no exact depth. It is moved back, since single pixels of what lies behind the
    // skin would else show on it.
    material.polygonOffset = true;
    material.polygonOffsetFactor = 1;
    return material;
  }

  /** Makes a mesh. In the cartoon it gets a dark outline. */
  mesh(
    geometry: BufferGeometry,
    material: Material,
    parent: Object3D,
    shadows = true,
    outline = this.outline(),
  ): Mesh {
    const mesh = new Mesh(geometry, material);
    mesh.castShadow = mesh.receiveShadow = shadows && !this.flat;
    parent.add(mesh);
    if (shadows && this.options.style === "cartoon") {
      const line = new Mesh(geometry, outline);
      line.raycast = () => {};
      line.renderOrder = -1;
      mesh.add(line);
    }
    return mesh;
  }

  /** Makes a cartoon's mesh that is seen from further away than the teeth, such as a shirt. */
  farMesh(geometry: BufferGeometry, color: string, parent: Object3D): Mesh {
    if (!this.farMaterial) {
      this.farMaterial = this.keepPlain(this.make("skin"));
      this.farMaterial.vertexColors = true;
      tint(this.farMaterial, "#ffffff");
    }
    const { r, g, b } = new Color(color);
    const { count } = geometry.getAttribute("position");
    const colors = new Float32Array(3 * count).map((_, i) => [r, g, b][i % 3]);
    geometry.setAttribute("color", new BufferAttribute(colors, 3));
    const mesh = this.mesh(geometry, this.farMaterial, parent, true, this.boldOutline());
    mesh.raycast = () => {};
    return mesh;
  }

  /** Changes what all reflecting materials reflect. */
  reflect(surroundings: Texture): void {
    this.reflections = surroundings;
    for (const material of this.materials) {
      if (material instanceof MeshPhysicalMaterial && material.envMap) material.envMap = surroundings;
    }
  }

  dispose(): void {
    for (const material of this.materials) material.dispose();
    for (const texture of this.textures) texture.dispose();
    this.ramp?.dispose();
  }

  private plain(tissue: Tissue, kind: TissueKind): TissueMaterial {
    const { skin, style } = this.options;
    const side = tissue.bothSides ? DoubleSide : FrontSide;
    const color = kind === "skin" ? skin : tissue.color;
    const vertexColors = tissue.vertexColors === true;
    if (style === "toon") return this.toonMaterial({ color, vertexColors, side });
    if (style === "cartoon") {
      return this.toonMaterial({
        color: kind === "skin" ? skin : tissue.cartoon,
        vertexColors: vertexColors && kind !== "skin",
        side,
        gradientMap: this.cartoonRamp(),
      });
    }
    if (style === "pbr") {
      return new MeshStandardMaterial({ color, vertexColors, side, roughness: tissue.roughness });
    }
    const material = new MeshPhysicalMaterial({ color, vertexColors, side, ...tissue.real });
    // A material's strength of reflection counts only if it holds the map itself.
    material.envMap = this.reflections;
    material.envMapIntensity = REFLECTION;
    if (tissue.bump && this.toon) {
      const [bump, size, seed, scale] = tissue.bump;
      material.bumpMap = bumpTexture(bump, size, seed);
      material.bumpScale = scale;
      this.textures.push(material.bumpMap);
    }
    return material;
  }

  private toonMaterial(options: MeshToonMaterialParameters): MeshToonMaterial {
    return new MeshToonMaterial({ gradientMap: this.toon, ...options });
  }

  private cartoonRamp(): DataTexture {
    if (!this.ramp) {
      this.ramp = new DataTexture(new Uint8Array(CARTOON_BANDS), CARTOON_BANDS.length, 1, RedFormat);
      this.ramp.needsUpdate = true;
    }
    return this.ramp;
  }
}

export function tint(material: Material, color: string): void {
  (material as Material & { color: Color }).color.set(color);
}
