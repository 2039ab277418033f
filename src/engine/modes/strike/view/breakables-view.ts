// Draws crates, doors and glass. All things of one kind and height take one call.
import {
  BoxGeometry,
  Group,
  InstancedMesh,
  MeshLambertMaterial,
  type MeshToonMaterial,
  Object3D,
} from "three";
import { artTexture, hasArt, toonMaterial } from "../../../assets/art";
import { warnOnce } from "../../../core/warn-once";
import { shareShadowMaterial } from "../../../world/instanced-shadows";
import type { StrikeArena } from "../rules/arena";
import type { Breakable } from "../rules/arena-things";

type Kind = Breakable["kind"];

const PICTURES = { caixa: "rf_caixa", porta: "rf_porta" } as const;
const PLAIN = "#b08050";
/** Widths in blocks. Doors and glass leave a little air at their sides. */
const WIDTHS: Readonly<Record<Kind, number>> = { caixa: 1, porta: 0.96, vidro: 0.96 };
/** How far a hit pushes a thing that doesn't break. */
const SHOVE = 0.03;

function pictured(kind: keyof typeof PICTURES): MeshToonMaterial {
  const key = PICTURES[kind];
  if (hasArt(key)) return toonMaterial({ map: artTexture(key, true) });
  warnOnce(`[shooter] sem arte: ${key}`);
  return toonMaterial({ color: PLAIN });
}

/** The box of a kind and height. A crate's picture is one block high, so tall crates repeat it. */
function makeBox(kind: Kind, height: number): BoxGeometry {
  const geometry = new BoxGeometry(WIDTHS[kind], height, WIDTHS[kind]);
  if (kind !== "caixa") return geometry;
  const uv = geometry.getAttribute("uv");
  const normal = geometry.getAttribute("normal");
  for (let i = 0; i < uv.count; i++) if (normal.getY(i) === 0) uv.setY(i, uv.getY(i) * height);
  return geometry;
}

class Stack {
  readonly mesh: InstancedMesh;
  private readonly hp: number[];
  private readonly place = new Object3D();

  constructor(
    private readonly all: readonly Breakable[],
    kind: Kind,
    private readonly height: number,
  ) {
    const material =
      kind === "vidro"
        ? new MeshLambertMaterial({ color: "#bfe8ff", transparent: true, opacity: 0.32, depthWrite: false })
        : pictured(kind);
    this.mesh = new InstancedMesh(makeBox(kind, height), material, all.length);
    this.mesh.castShadow = kind !== "vidro";
    shareShadowMaterial(this.mesh);
    this.mesh.receiveShadow = true;
    this.hp = all.map(() => Number.NaN);
    this.update();
  }

  update(): void {
    const { all, hp, mesh } = this;
    for (let i = 0; i < all.length; i++) {
      if (all[i].hp === hp[i]) continue;
      const hit = all[i].hp < hp[i];
      hp[i] = all[i].hp;
      this.put(i, hit ? SHOVE : 0);
      mesh.instanceMatrix.needsUpdate = true;
    }
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    (this.mesh.material as MeshToonMaterial).dispose();
    this.mesh.dispose();
  }

  private put(i: number, shove: number): void {
    const { broken, kind, max, min } = this.all[i];
    const { mesh, place } = this;
    const [x, z] = [(min[0] + max[0]) / 2, (min[2] + max[2]) / 2];
    const aside = () => shove * (2 * Math.random() - 1);
    place.position.set(x + aside(), (min[1] + max[1]) / 2, z + aside());
    // Crates are turned a little, so that they don't stand in perfect rows.
    place.rotation.y =
      kind === "caixa" && this.height === 1 ? ((((13 * x + 7 * z) % 5) + 5) % 5) * 0.06 - 0.12 : 0;
    place.scale.setScalar(broken ? 0 : 1);
    place.updateMatrix();
    mesh.setMatrixAt(i, place.matrix);
  }
}

export class BreakablesView {
  readonly root = new Group();
  private readonly stacks: readonly Stack[];

  constructor({ breakables }: Pick<StrikeArena, "breakables">) {
    const byShape = new Map<string, Breakable[]>();
    for (const each of breakables) {
      const shape = `${each.kind}:${each.max[1] - each.min[1]}`;
      byShape.set(shape, [...(byShape.get(shape) ?? []), each]);
    }
    this.stacks = [...byShape.values()].map(
      (all) => new Stack(all, all[0].kind, all[0].max[1] - all[0].min[1]),
    );
    for (const { mesh } of this.stacks) this.root.add(mesh);
  }

  update(): void {
    for (const stack of this.stacks) stack.update();
  }

  dispose(): void {
    for (const stack of this.stacks) stack.dispose();
  }
}
