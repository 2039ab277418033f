// A bright, angular ball in a soft halo. Light orbs and the lures of lanternfish look so.
import {
  AdditiveBlending,
  type BufferGeometry,
  Color,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  Mesh,
  MeshBasicMaterial,
  SphereGeometry,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";

/** The sizes of a halo's shells. Together they fade toward the rim. */
const SHELLS = [1, 0.82, 0.64];

/** The shells of a halo with radius 1. All halos share this shape. */
const shells = mergeGeometries(SHELLS.map((radius) => new SphereGeometry(radius, 16, 12)));

type Halo = Mesh<BufferGeometry, MeshBasicMaterial>;

/** Gives a soft glow, whose material belongs to the caller. `opacity` is that of its middle. */
export function halo(radius: number, color: string, opacity: number): Halo {
  const material = new MeshBasicMaterial({
    color,
    transparent: true,
    opacity: opacity / SHELLS.length,
    blending: AdditiveBlending,
    depthWrite: false,
    // Fog would be added to what is behind the glow, as a pale disc.
    fog: false,
  });
  const glow = new Mesh(shells, material);
  glow.scale.setScalar(radius);
  return glow;
}

export class GlowBall {
  readonly root = new Group();
  private readonly core: Mesh<IcosahedronGeometry, MeshBasicMaterial>;
  private readonly halo: Halo;

  constructor(
    coreRadius: number,
    coreColor: string,
    haloRadius: number,
    haloColor: string,
    haloOpacity: number,
  ) {
    this.core = new Mesh(
      cutGem(coreRadius, coreColor, haloColor),
      new MeshBasicMaterial({ vertexColors: true, fog: false }),
    );
    this.halo = halo(haloRadius, haloColor, haloOpacity);
    this.root.add(this.core, this.halo);
  }

  dispose(): void {
    this.core.geometry.dispose();
    this.core.material.dispose();
    this.halo.material.dispose();
  }
}

/** Colours each face of the ball by its height, from the halo's colour below to the core's above. */
function cutGem(radius: number, light: string, dark: string): IcosahedronGeometry {
  const gem = new IcosahedronGeometry(radius, 0);
  const position = gem.getAttribute("position");
  const colors: number[] = [];
  const color = new Color();
  for (let i = 0; i < position.count; i += 3) {
    const height = (position.getY(i) + position.getY(i + 1) + position.getY(i + 2)) / (3 * radius);
    color.set(dark).lerp(new Color(light), Math.min(1, Math.max(0, 0.55 + 0.6 * height)));
    for (let corner = 0; corner < 3; corner++) colors.push(color.r, color.g, color.b);
  }
  return gem.setAttribute("color", new Float32BufferAttribute(colors, 3)) as IcosahedronGeometry;
}
