// Finds the vertices near a point: all of them sorted by cells of space, in one list.
import { Box3, type BufferAttribute, type InterleavedBufferAttribute, Vector3 } from "three";

type Positions = BufferAttribute | InterleavedBufferAttribute;

/** The result of a search. It is used again for the next one, so only its first `count` entries count. */
export class Neighbours {
  count = 0;
  readonly vertices: number[] = [];
  /** How much each vertex is affected, from 1 at the point to 0 at the radius. */
  readonly weights: number[] = [];
}

export class VertexGrid {
  private readonly low = new Vector3();
  private readonly size = new Vector3();
  /** The place in `list` where each cell's vertices begin, with one more entry for the end. */
  private readonly starts: Uint32Array;
  private readonly list: Uint32Array;

  constructor(
    private readonly positions: Positions,
    private readonly cell: number,
  ) {
    const box = new Box3().setFromBufferAttribute(positions as BufferAttribute);
    this.low.copy(box.min).divideScalar(cell).floor();
    this.size.copy(box.max).divideScalar(cell).floor().sub(this.low).addScalar(1);
    const cells = new Uint32Array(positions.count);
    this.starts = new Uint32Array(this.size.x * this.size.y * this.size.z + 1);
    for (let vertex = 0; vertex < positions.count; vertex++) {
      const x = Math.floor(positions.getX(vertex) / cell) - this.low.x;
      const y = Math.floor(positions.getY(vertex) / cell) - this.low.y;
      const z = Math.floor(positions.getZ(vertex) / cell) - this.low.z;
      cells[vertex] = x + this.size.x * (y + this.size.y * z);
      this.starts[cells[vertex] + 1]++;
    }
    for (let i = 1; i < this.starts.length; i++) this.starts[i] += this.starts[i - 1];
    const next = this.starts.slice();
    this.list = new Uint32Array(positions.count);
    for (let vertex = 0; vertex < cells.length; vertex++) this.list[next[cells[vertex]]++] = vertex;
  }

  near(point: Vector3, radius: number, into: Neighbours): void {
    const { cell, list, low, positions, size, starts } = this;
    const x0 = cellIn(point.x - radius, cell, low.x, size.x);
    const x1 = cellIn(point.x + radius, cell, low.x, size.x);
    const y0 = cellIn(point.y - radius, cell, low.y, size.y);
    const y1 = cellIn(point.y + radius, cell, low.y, size.y);
    const z0 = cellIn(point.z - radius, cell, low.z, size.z);
    const z1 = cellIn(point.z + radius, cell, low.z, size.z);
    const reach = radius * radius;
    into.count = 0;
    for (let z = z0; z <= z1; z++) {
      for (let y = y0; y <= y1; y++) {
        const row = size.x * (y + size.y * z);
        for (let i = starts[row + x0]; i < starts[row + x1 + 1]; i++) {
          const vertex = list[i];
          const x = positions.getX(vertex) - point.x;
          const up = positions.getY(vertex) - point.y;
          const deep = positions.getZ(vertex) - point.z;
          const share = (x * x + up * up + deep * deep) / reach;
          if (share >= 1) continue;
          into.vertices[into.count] = vertex;
          into.weights[into.count++] = 1 - share;
        }
      }
    }
  }
}

function cellIn(at: number, cell: number, low: number, count: number): number {
  return Math.min(count - 1, Math.max(0, Math.floor(at / cell) - low));
}
