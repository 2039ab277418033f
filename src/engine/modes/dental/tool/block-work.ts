// The work on a level's blocks: dirt is worn away or treated, and what was drilled can be filled.
import { Vector3 } from "three";
import type { Block } from "../../../world/world";
import type { BlockHit } from "./block-ray";
import type { WorkEvent } from "./events";
import type { ToolDef } from "./tools";

const FILL_REACH = 1.4;
const BESIDE = 0.6;

export class BlockWork {
  readonly dirt: readonly Block[];
  private readonly fillable: readonly Block[];
  private readonly live: Set<Block>;
  private readonly filled = new Set<Block>();
  /** How far the work on a block is: 0 to 1 while it is cleaned, 1 to 2 while it is filled. */
  private readonly wear = new Map<Block, number>();
  private cleaned = 0;

  constructor(
    blocks: readonly Block[],
    private readonly tools: readonly ToolDef[],
  ) {
    const listed = (fill: boolean) =>
      new Set(tools.filter(({ mode }) => (mode === "fill") === fill).flatMap(({ groups }) => groups));
    const cleans = listed(false);
    const fills = listed(true);
    this.dirt = blocks.filter(({ group, hidden }) => group !== undefined && !hidden && cleans.has(group));
    this.fillable = this.dirt.filter(({ group }) => fills.has(group!));
    this.live = new Set(this.dirt);
  }

  /** A block that is to be filled counts twice: once to clean it, once to fill it. */
  get total(): number {
    return this.dirt.length + this.fillable.length;
  }

  get done(): number {
    return this.cleaned + this.filled.size;
  }

  isLive(block: Block): boolean {
    return this.live.has(block);
  }

  colorOf({ group }: Block): string {
    const tool = this.tools.find(({ groups, mode }) => mode !== "fill" && groups.includes(group ?? ""));
    return tool?.color ?? "#ffffff";
  }

  clean(tool: ToolDef, hit: Block, { point }: BlockHit, radius: number, dt: number): WorkEvent[] {
    const events: WorkEvent[] = [];
    for (const block of radius > 0 ? this.around(hit, point, radius + 0.5) : [hit]) {
      const share = (dt / tool.time) * (block === hit ? 1 : BESIDE);
      const wear = Math.min(1, (this.wear.get(block) ?? 0) + share);
      this.wear.set(block, wear);
      if (wear < 1) continue;
      this.cleaned++;
      this.live.delete(block);
      const at = new Vector3(block.x, block.y, block.z);
      const event = { type: "clean", group: block.group!, block, at, color: this.colorOf(block) } as const;
      if (tool.mode === "paint") events.push({ ...event, fill: tool.skin });
      else {
        block.hidden = true;
        events.push(event);
      }
    }
    return events;
  }

  /** Finds the cleaned block that the player means: the ray goes through its empty cell and hits what lies behind. */
  toFill({ groups }: ToolDef, { point }: BlockHit): Block | null {
    let best: Block | null = null;
    let nearest = FILL_REACH;
    for (const block of this.fillable) {
      if (!block.hidden || this.filled.has(block) || !groups.includes(block.group!)) continue;
      const far = distance(block, point);
      if (far >= nearest) continue;
      best = block;
      nearest = far;
    }
    return best;
  }

  fill(tool: ToolDef, block: Block, dt: number): WorkEvent[] {
    const wear = Math.max(1, this.wear.get(block) ?? 1) + dt / tool.time;
    this.wear.set(block, wear);
    if (wear < 2) return [];
    this.filled.add(block);
    block.hidden = false;
    const at = new Vector3(block.x, block.y, block.z);
    return [{ type: "clean", group: block.group!, block, at, color: "#ffffff", fill: tool.skin }];
  }

  private around(hit: Block, point: Vector3, reach: number): Block[] {
    const near = [...this.live].filter(
      (block) => block.group === hit.group && distance(block, point) <= reach,
    );
    return near.includes(hit) ? near : [hit, ...near];
  }
}

function distance({ x, y, z }: Block, point: Vector3): number {
  return Math.hypot(x - point.x, y - point.y, z - point.z);
}
