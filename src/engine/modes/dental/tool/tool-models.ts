// The fourteen tools as small models, with the handle up and the working tip at y 0. What spins is a mesh of its own.
// A dark line round them parts white bristles from white teeth.
import {
  BackSide,
  BoxGeometry,
  type BufferGeometry,
  Color,
  CylinderGeometry,
  Float32BufferAttribute,
  Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { toonMaterial } from "../../../assets/art";

interface Part {
  readonly shape: () => BufferGeometry;
  readonly color: string;
  readonly at: readonly [x: number, y: number, z: number];
  /** The part's turn about z, in radians. */
  readonly tilt: number;
  readonly spins?: boolean;
}

/** A part as it looks from the front: a disc or a bar. */
export interface ToolOutline {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  readonly color: string;
  readonly tilt: number;
  readonly round: boolean;
  readonly spins: boolean;
}

const box = (w: number, h: number, d: number, color: string, y: number, x = 0, z = 0, tilt = 0): Part => ({
  shape: () => new BoxGeometry(w, h, d),
  color,
  at: [x, y, z],
  tilt,
});
const rod = (r: number, h: number, color: string, y: number, x = 0, tilt = 0): Part => ({
  shape: () => new CylinderGeometry(r, r, h, 8),
  color,
  at: [x, y, 0],
  tilt,
});
const spinning = (part: Part): Part => ({ ...part, spins: true });

const GLASS: Part = {
  shape: () => new CylinderGeometry(0.22, 0.22, 0.03, 20).rotateX(Math.PI / 2),
  color: "#e8f2f8",
  at: [0, 0.05, 0],
  tilt: 0,
};

const LINE = 0.05;
export const LINE_COLOR = "#1d1430";

const PARTS: Readonly<Record<string, readonly Part[]>> = {
  brush: [
    ...[-0.12, 0, 0.12].flatMap((x) =>
      [-0.06, 0.06].map((z) => box(0.09, 0.22, 0.09, x === 0 ? "#bfe8ff" : "#ffffff", 0.11, x, z)),
    ),
    box(0.42, 0.08, 0.26, "#2fa8ff", 0.26),
    box(0.12, 1.5, 0.1, "#2fa8ff", 0.95, 0.12),
    box(0.14, 0.5, 0.12, "#ffffff", 1.45, 0.12),
  ],
  scraper: [
    box(0.05, 0.16, 0.05, "#e8eef4", 0.08, 0.06),
    box(0.16, 0.05, 0.05, "#e8eef4", 0.17),
    rod(0.04, 0.9, "#c9d3dc", 0.62),
    rod(0.09, 0.9, "#7fd6c9", 1.5),
  ],
  drill: [
    spinning(rod(0.03, 0.26, "#f4f4f4", 0.13)),
    spinning(box(0.1, 0.03, 0.03, "#c0c8d0", 0.13)),
    box(0.22, 0.2, 0.22, "#d6dde4", 0.36),
    rod(0.1, 1.4, "#e9eef2", 1.15),
    rod(0.11, 0.18, "#ffb02e", 0.6),
    rod(0.07, 0.5, "#9aa4ae", 2.05),
  ],
  sponge: [box(0.5, 0.3, 0.36, "#ffd84a", 0.15), box(0.5, 0.08, 0.36, "#3fbf5f", 0.34)],
  spray: [
    rod(0.05, 0.3, "#c9d3dc", 0.15),
    rod(0.11, 1.1, "#e9eef2", 0.8),
    box(0.14, 0.24, 0.3, "#2fa8ff", 1.1, 0, 0.18),
  ],
  filler: [
    box(0.18, 0.06, 0.12, "#f4f4f4", 0.04),
    rod(0.035, 0.6, "#c9d3dc", 0.38),
    rod(0.1, 1.1, "#5a6cff", 1.2),
    box(0.14, 0.1, 0.14, "#9fe8ff", 1.8),
  ],
  polisher: [
    spinning(rod(0.09, 0.12, "#7fd6ff", 0.06)),
    spinning(rod(0.05, 0.13, "#3a8ab0", 0.06)),
    box(0.16, 0.16, 0.16, "#d6dde4", 0.2),
    rod(0.09, 1.3, "#e9eef2", 0.95),
    rod(0.1, 0.16, "#5fd48a", 0.45),
  ],
  tweezers: [
    ...[-0.05, 0.05].map((x) => rod(0.025, 1.2, "#d6dde4", 0.65, x, 1.2 * x)),
    box(0.22, 0.12, 0.12, "#7fd6c9", 1.3),
  ],
  pliers: [
    ...[-0.04, 0.04].map((x) => box(0.07, 0.22, 0.07, "#c9d3dc", 0.11, x)),
    box(0.22, 0.14, 0.1, "#aab4be", 0.3),
    ...[-0.09, 0.09].map((x) => box(0.06, 1.2, 0.07, "#ff7a4a", 0.95, x, 0, 0.6 * x)),
  ],
  mirror: [GLASS, rod(0.025, 0.7, "#c9d3dc", 0.45), rod(0.07, 1.1, "#9aa4ae", 1.3)],
  forceps: [
    ...[-0.06, 0.06].map((x) => box(0.08, 0.26, 0.12, "#c9d3dc", 0.13, x)),
    box(0.24, 0.12, 0.12, "#aab4be", 0.33),
    ...[-0.08, 0.08].map((x) => box(0.07, 1.3, 0.08, "#9aa4ae", 1, x, 0, 0.5 * x)),
  ],
  gauze: [
    box(0.36, 0.08, 0.3, "#fbfbf6", 0.06),
    box(0.3, 0.05, 0.26, "#eeeee6", 0.12),
    rod(0.025, 1.1, "#d6dde4", 0.7),
  ],
  implant: [
    ...[0, 1, 2, 3, 4].map((k) => rod(0.07 - 0.006 * k, 0.04, "#b8c2cc", 0.03 + 0.06 * k)),
    rod(0.03, 0.4, "#9aa4ae", 0.45),
    rod(0.09, 1, "#5fd48a", 1.1),
  ],
  suction: [
    rod(0.06, 0.35, "#e8f4ff", 0.18, 0, 0.5),
    rod(0.07, 1.2, "#cfe6ff", 0.9),
    rod(0.09, 0.5, "#7fb6e8", 1.7),
  ],
};

export function isToolModel(model: string): boolean {
  return Object.hasOwn(PARTS, model);
}

/** Gives a model's parts. An unknown model has none. */
const partsOf = (model: string): readonly Part[] => (isToolModel(model) ? PARTS[model] : []);

/** Gives a tool's look from the front. Its button shows the working end. */
export function toolOutlines(model: string): readonly ToolOutline[] {
  return partsOf(model).map(({ at: [x, y], color, shape, spins = false, tilt }) => {
    const geometry = shape();
    geometry.computeBoundingBox();
    const { max, min } = geometry.boundingBox!;
    geometry.dispose();
    const [w, h] = [max.x - min.x, max.y - min.y];
    const round = geometry.type !== "BoxGeometry" && Math.abs(w - h) < 0.01;
    return { x, y, w, h, color, tilt, round, spins };
  });
}

/** Makes a part and puts it in place. `grown` makes it that much thicker in every direction. */
function placed({ at, color, shape, tilt }: Part, grown = 0): BufferGeometry {
  const geometry = shape();
  if (grown > 0) {
    geometry.computeBoundingBox();
    const { x, y, z } = geometry.boundingBox!.getSize(new Vector3());
    geometry.scale(1 + grown / x, 1 + grown / y, 1 + grown / z);
  }
  geometry.rotateZ(tilt).translate(...at);
  const { r, g, b } = new Color(color);
  const { count } = geometry.getAttribute("position");
  const colors = Array.from({ length: count }, () => [r, g, b]).flat();
  return geometry.setAttribute("color", new Float32BufferAttribute(colors, 3));
}

function merged(parts: readonly Part[], material: Material, grown = 0): Mesh {
  const pieces = parts.map((part) => placed(part, grown));
  const mesh = new Mesh(mergeGeometries(pieces), material);
  for (const piece of pieces) piece.dispose();
  mesh.raycast = () => {};
  return mesh;
}

export class ToolModel {
  readonly root = new Group();
  readonly spin: Mesh | null;
  // Even metal is toon-shaded, since real metal would be black where nothing can be mirrored.
  private readonly material = toonMaterial({ vertexColors: true });
  private readonly line = new MeshBasicMaterial({ color: LINE_COLOR, side: BackSide });

  constructor(model: string) {
    const parts = partsOf(model);
    const body = this.build(parts.filter(({ spins }) => !spins));
    if (body) body.castShadow = true;
    this.spin = this.build(parts.filter(({ spins }) => spins));
    for (const mesh of [body, this.spin]) if (mesh) this.root.add(mesh);
  }

  dispose(): void {
    this.root.removeFromParent();
    this.root.traverse((part) => {
      if (part instanceof Mesh) part.geometry.dispose();
    });
    this.material.dispose();
    this.line.dispose();
  }

  /** Makes one mesh of the parts, with their dark line behind it. */
  private build(parts: readonly Part[]): Mesh | null {
    if (parts.length === 0) return null;
    return merged(parts, this.material).add(merged(parts, this.line, LINE));
  }
}
