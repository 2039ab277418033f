// The tool at work: what it touches, what it wears away there, and how clean everything is. It knows no page.
import type { Ray, Vector3 } from "three";
import { clamp } from "../../../core/maths";
import type { World } from "../../../world/world";
import {
  DIRT_COLORS,
  DIRT_FROM_ABOVE,
  DIRT_LAYER_INDEX,
  DIRT_LAYERS,
  type DirtLayer,
} from "../dirt/dirt-kinds";
import type { DirtLayers, SurfaceHit } from "../dirt/dirt-layers";
import { type BlockHit, raycastBlocks } from "./block-ray";
import { BlockWork } from "./block-work";
import type { ToolEvent } from "./events";
import { type Cleaning, readTools, splitList, type ToolDef, toolLayers } from "./tools";

const SCRUB_PAUSE = 0.06;
const FILL_PAUSE = 0.08;
const WRONG_PAUSE = 1.6;
/** A tool reports its success each time that this much of a layer is gone. */
const EVENT_AMOUNT = 6;
const FOREIGN = 0.12;
/** In the progress, a mouth counts as much as this many blocks. */
const MOUTH_WEIGHT = 60;
const FILL_COLOR = "#9fe8ff";

export class PointerTool {
  readonly tools: readonly ToolDef[];
  current = 0;
  /** What the tool touches: a block, a place in the mouth, or neither. */
  hit: BlockHit | null = null;
  surfaceHit: SurfaceHit | null = null;
  /** The tool wears something away in this step. */
  loaded = false;
  readonly radius: number;
  private readonly blocks: BlockWork;
  private readonly sensitive: ReadonlySet<string>;
  private readonly cleans: readonly DirtLayer[];
  private readonly fills: boolean;
  private readonly removed = new Map<DirtLayer, number>();
  private readonly sampled = new Float64Array(DIRT_LAYERS.length);
  private wrongT = 0;
  private scrubT = 0;

  constructor(
    private readonly world: World | null,
    private readonly config: Cleaning | null,
    readonly surface: DirtLayers | null,
  ) {
    this.tools = readTools(config);
    this.blocks = new BlockWork(world?.blocks ?? [], config ? this.tools : []);
    this.sensitive = new Set(splitList(config?.sensitive ?? ""));
    this.radius = Math.max(0.05, config?.radius || 0.25);
    const cleaning = this.tools.filter(({ mode }) => mode !== "fill");
    this.cleans = [...new Set(cleaning.flatMap(toolLayers))];
    this.fills = this.tools.some(({ mode }) => mode === "fill");
  }

  get tool(): ToolDef {
    return this.tools[this.current];
  }

  get touches(): boolean {
    return this.hit !== null || this.surfaceHit !== null;
  }

  get goal(): number {
    return this.config ? clamp(this.config.goal || 100, 1, 100) : 101;
  }

  get nothingToClean(): boolean {
    return this.blocks.total === 0 && this.mouthProgress.total === 0;
  }

  get percent(): number {
    const { done, total } = this.blocks;
    const mouth = this.mouthProgress;
    if (this.config && mouth.total > 0) {
      const share = mouth.done / mouth.total;
      if (total === 0) return Math.floor(100 * share + 1e-6);
      return Math.floor(((done + MOUTH_WEIGHT * share) / (total + MOUTH_WEIGHT)) * 100);
    }
    return total === 0 ? 100 : Math.floor((done / total) * 100);
  }

  /** Finds what lies under the pointer. Of a block and a mouth, the nearer one counts. */
  aim(ray: Ray | null): void {
    this.hit = ray && this.world && raycastBlocks(this.world, ray.origin, ray.direction);
    this.surfaceHit = (ray && this.surface?.raycast(ray)) ?? null;
    if (!ray || !this.hit || !this.surfaceHit) return;
    if (this.surfaceHit.distance < this.hit.point.distanceTo(ray.origin)) this.hit = null;
    else this.surfaceHit = null;
  }

  /** Works for one step. `down` is true while the button is held, `pressed` only in the first step of a press. */
  work(dt: number, down: boolean, pressed: boolean): ToolEvent[] {
    this.wrongT = Math.max(0, this.wrongT - dt);
    this.loaded = false;
    if (!down) return NOTHING;
    const events: ToolEvent[] = [];
    if (this.surfaceHit) this.workSurface(this.surfaceHit, dt, pressed, events);
    else if (this.hit) this.workBlock(this.hit, dt, pressed, events);
    return events;
  }

  /** The cursor is green where the tool helps, orange where another one would, and red where it hurts. */
  cursorColor(): string {
    const { config, hit, surface, surfaceHit, tool } = this;
    if (!config) return "#ffffff";
    if (surfaceHit && surface) {
      if (tool.mode === "mirror" || tool.mode === "suction") return "#bfe8ff";
      const sampled = surface.sample(surfaceHit, this.radius, this.sampled);
      const layers = toolLayers(tool);
      if (layers.some((layer) => sampled[DIRT_LAYER_INDEX[layer]] > 0.02)) {
        return tool.mode === "fill" ? FILL_COLOR : "#5dff8a";
      }
      if (this.foreignLayer(layers)) return "#ffb02e";
      return tool.hurts && surfaceHit.entry.options.sensitive ? "#ff4a5a" : "#ffffff";
    }
    const block = hit && this.world?.get(hit.cell.x, hit.cell.y, hit.cell.z);
    if (!block) return "#ffffff";
    if (tool.mode === "fill") return FILL_COLOR;
    if (this.blocks.isLive(block)) return tool.groups.includes(block.group!) ? "#5dff8a" : "#ffb02e";
    return tool.hurts && this.sensitive.has(block.skin ?? "") ? "#ff4a5a" : "#ffffff";
  }

  private get mouthProgress(): { done: number; total: number } {
    return this.surface?.progress(this.cleans, this.fills) ?? NO_PROGRESS;
  }

  private workSurface(hit: SurfaceHit, dt: number, pressed: boolean, events: ToolEvent[]): void {
    const { config, radius, surface, tool } = this;
    const { press, sensitive } = hit.entry.options;
    if (pressed && press) events.push({ type: "press", group: press });
    if (!config || !surface || tool.mode === "suction") return;
    if (tool.mode === "mirror") {
      if (pressed) events.push({ type: "mirror", at: hit.point });
      return;
    }
    const layers = toolLayers(tool);
    const sampled = surface.sample(hit, radius, this.sampled);
    const amount = layers.reduce((sum, layer) => sum + sampled[DIRT_LAYER_INDEX[layer]], 0);
    const foreign = this.foreignLayer(layers);
    this.scrub(dt, SCRUB_PAUSE, hit.point, hit.normal, this.scrubColor(layers, amount, foreign), events);
    if (amount > 0.01) {
      this.loaded = true;
      for (const layer of layers) this.wear(layer, hit, dt, events);
    } else if (foreign) this.wrong(foreign, events);
    else if (tool.hurts && sensitive) events.push({ type: "hurt" });
  }

  private wear(layer: DirtLayer, hit: SurfaceHit, dt: number, events: ToolEvent[]): void {
    const { mode, time } = this.tool;
    const removed = (this.removed.get(layer) ?? 0) + this.surface!.work(hit, layer, this.radius, dt / time);
    this.removed.set(layer, removed < EVENT_AMOUNT ? removed : 0);
    if (removed < EVENT_AMOUNT) return;
    const group = layer === "buraco" ? "carie" : layer;
    const color = mode === "fill" ? "#ffffff" : DIRT_COLORS[DIRT_LAYER_INDEX[layer]];
    events.push({ type: "clean", group, at: hit.point, color });
  }

  /** Gives the uppermost dirt at the last sample that this tool can't remove. */
  private foreignLayer(own: readonly DirtLayer[]): DirtLayer | null {
    return (
      DIRT_FROM_ABOVE.find(
        (layer) => this.sampled[DIRT_LAYER_INDEX[layer]] > FOREIGN && !own.includes(layer),
      ) ?? null
    );
  }

  private scrubColor(layers: readonly DirtLayer[], amount: number, foreign: DirtLayer | null): string {
    if (this.tool.mode === "fill") return FILL_COLOR;
    const sampledOf = (layer: DirtLayer) => this.sampled[DIRT_LAYER_INDEX[layer]];
    const shown =
      amount > 0.02
        ? layers.reduce((best, layer) => (sampledOf(layer) > sampledOf(best) ? layer : best))
        : foreign;
    return shown ? DIRT_COLORS[DIRT_LAYER_INDEX[shown]] : "#ffffff";
  }

  private workBlock(hit: BlockHit, dt: number, pressed: boolean, events: ToolEvent[]): void {
    const { blocks, config, tool } = this;
    const block = this.world?.get(hit.cell.x, hit.cell.y, hit.cell.z);
    if (!block) return;
    if (pressed && block.group) events.push({ type: "press", group: block.group });
    if (!config) return;
    const live = blocks.isLive(block);
    if (tool.mode === "fill") {
      const target = blocks.toFill(tool, hit);
      this.scrub(dt, FILL_PAUSE, hit.point, hit.normal, FILL_COLOR, events);
      if (target) {
        this.loaded = true;
        events.push(...blocks.fill(tool, target, dt));
      } else if (live) this.wrong(block.group!, events);
      return;
    }
    this.scrub(dt, SCRUB_PAUSE, hit.point, hit.normal, live ? blocks.colorOf(block) : "#ffffff", events);
    if (!live) {
      if (tool.hurts && this.sensitive.has(block.skin ?? "")) events.push({ type: "hurt" });
    } else if (!tool.groups.includes(block.group!)) this.wrong(block.group!, events);
    else {
      this.loaded = true;
      events.push(...blocks.clean(tool, block, hit, Math.max(0, config.radius || 0), dt));
    }
  }

  private scrub(
    dt: number,
    pause: number,
    at: Vector3,
    normal: Vector3,
    color: string,
    events: ToolEvent[],
  ): void {
    this.scrubT -= dt;
    if (this.scrubT > 0) return;
    this.scrubT = pause;
    events.push({ type: "scrub", at, normal, color, model: this.tool.model });
  }

  /** Reports that another tool is needed, and which one. */
  private wrong(group: string, events: ToolEvent[]): void {
    if (this.wrongT > 0) return;
    this.wrongT = WRONG_PAUSE;
    const right = this.tools.find(({ groups, mode }) =>
      group === "buraco" ? mode === "fill" : mode !== "fill" && groups.includes(group),
    );
    events.push({ type: "wrong", tool: this.tool, right });
  }
}

const NOTHING: ToolEvent[] = [];
const NO_PROGRESS = { done: 0, total: 0 };
