// Lightning: a jagged chain of bars, white inside and coloured outside, that fades quickly.
import { BoxGeometry, Color, type Group, InstancedMesh, Matrix4, Quaternion, Vector3 } from "three";
import { glowing } from "./flat-shapes";

const BARS = 7;
const JITTER = 0.35;
const SECONDS = 0.22;
const CORE = { width: 0.05, colour: new Color("#ffffff") };
const GLOW = { width: 0.14, strength: 0.7 };

const BAR = new BoxGeometry(1, 1, 1);
const AHEAD = new Vector3(1, 0, 0);

const from = new Vector3();
const to = new Vector3();
const along = new Vector3();
const middle = new Vector3();
const size = new Vector3();
const turn = new Quaternion();
const place = new Matrix4();
const tone = new Color();

interface Bolt {
  readonly mesh: InstancedMesh<BoxGeometry, ReturnType<typeof glowing>>;
  left: number;
}

function makeBolt(): Bolt {
  const mesh = new InstancedMesh(BAR, glowing(), 2 * BARS);
  mesh.renderOrder = 4;
  mesh.frustumCulled = false;
  mesh.material.depthTest = false;
  return { mesh, left: 0 };
}

export class Bolts {
  private readonly all: Bolt[] = [];

  constructor(private readonly root: Group) {}

  strike(x1: number, y1: number, z1: number, x2: number, y2: number, z2: number, colour: string): void {
    let bolt = this.all.find(({ left }) => left <= 0);
    if (!bolt) {
      bolt = makeBolt();
      this.all.push(bolt);
    }
    const { mesh } = bolt;
    tone.set(colour).multiplyScalar(GLOW.strength);
    to.set(x1, y1, z1);
    for (let i = 0; i < BARS; i++) {
      from.copy(to);
      const share = (i + 1) / BARS;
      const off = i === BARS - 1 ? 0 : JITTER;
      to.set(jagged(x1, x2, share, off), jagged(y1, y2, share, off), jagged(z1, z2, share, off));
      along.subVectors(to, from);
      const length = along.length() || 0.01;
      turn.setFromUnitVectors(AHEAD, along.divideScalar(length));
      middle.addVectors(from, to).multiplyScalar(0.5);
      mesh.setMatrixAt(i, place.compose(middle, turn, size.set(length, GLOW.width, GLOW.width)));
      mesh.setColorAt(i, tone);
      mesh.setMatrixAt(BARS + i, place.compose(middle, turn, size.set(length, CORE.width, CORE.width)));
      mesh.setColorAt(BARS + i, CORE.colour);
    }
    mesh.instanceMatrix.needsUpdate = true;
    if (mesh.instanceColor) mesh.instanceColor.needsUpdate = true;
    bolt.left = SECONDS;
    this.root.add(mesh);
  }

  update(dt: number): void {
    for (const bolt of this.all) {
      if (bolt.left <= 0) continue;
      bolt.left -= dt;
      bolt.mesh.material.opacity = Math.max(0, bolt.left / SECONDS);
      if (bolt.left <= 0) bolt.mesh.removeFromParent();
    }
  }

  clear(): void {
    for (const bolt of this.all) {
      bolt.left = 0;
      bolt.mesh.removeFromParent();
    }
  }

  dispose(): void {
    this.clear();
    for (const { mesh } of this.all) {
      mesh.material.dispose();
      mesh.dispose();
    }
    this.all.length = 0;
  }
}

function jagged(start: number, end: number, share: number, off: number): number {
  return start + (end - start) * share + (Math.random() * 2 - 1) * off;
}
