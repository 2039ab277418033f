// The renderer compares each uniform with its last value, number by number, and turns most of these numbers into garbage:
// half of what a frame leaves behind. Matrices and directions differ for nearly every object and are sent unseen.
import type { Color, Matrix3, Matrix4, Vector3, WebGLProgram, WebGLRenderer } from "three";

type Card = WebGL2RenderingContext;
type Matrix = Matrix3 | Matrix4 | Float32Array;

/** What the renderer keeps for a uniform, or for several that belong together. */
interface Uniform {
  readonly addr?: WebGLUniformLocation;
  readonly type?: number;
  /** Arrays have it. */
  readonly size?: number;
  readonly seq?: readonly Uniform[];
  setValue(this: Uniform, card: Card, value: never): void;
}

const { FLOAT_MAT3, FLOAT_MAT4, FLOAT_VEC3 } = WebGL2RenderingContext;
const nine = new Float32Array(9);
const sixteen = new Float32Array(16);

const SENDERS: Readonly<Record<number, Uniform["setValue"]>> = {
  [FLOAT_MAT3](card, value: Matrix) {
    nine.set("elements" in value ? value.elements : value);
    card.uniformMatrix3fv(this.addr!, false, nine);
  },
  [FLOAT_MAT4](card, value: Matrix) {
    sixteen.set("elements" in value ? value.elements : value);
    card.uniformMatrix4fv(this.addr!, false, sixteen);
  },
  [FLOAT_VEC3](card, value: Vector3 | Color | Float32Array) {
    if ("x" in value) card.uniform3f(this.addr!, value.x, value.y, value.z);
    else if ("r" in value) card.uniform3f(this.addr!, value.r, value.g, value.b);
    else card.uniform3fv(this.addr!, value);
  },
};

function simplify(uniform: Uniform): void {
  if (uniform.seq) uniform.seq.forEach(simplify);
  else if (uniform.size === undefined) uniform.setValue = SENDERS[uniform.type!] ?? uniform.setValue;
}

export class PlainUniforms {
  private readonly done = new WeakSet<WebGLProgram>();

  constructor(private readonly renderer: WebGLRenderer) {}

  /** After each picture: it may have brought new programs. */
  update(): void {
    for (const program of this.renderer.info.programs!) {
      // Asking for the uniforms of one that is still being built would hold the page up.
      if (this.done.has(program) || !(program as unknown as { isReady(): boolean }).isReady()) continue;
      this.done.add(program);
      simplify(program.getUniforms() as unknown as Uniform);
    }
  }
}
