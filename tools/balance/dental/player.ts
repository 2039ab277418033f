// A simulated player who cleans a mouth. He goes for the nearest dirt in sight, looks from another side when there is
// none, and uses the tools in the order of the bar.
import { type Mesh, Ray, Vector3 } from "three";
import { makeRng } from "../../../src/engine/core/random";
import {
  DIRT_FAINTEST,
  DIRT_LAYER_INDEX,
  type DirtLayer,
} from "../../../src/engine/modes/dental/dirt/dirt-kinds";
import { isShownInScene } from "../../../src/engine/modes/dental/dirt/dirt-layers";
import type { Mouth } from "../../../src/engine/modes/dental/mouth/mouth";
import type { PointerTool } from "../../../src/engine/modes/dental/tool/pointer-tool";
import { toolLayers } from "../../../src/engine/modes/dental/tool/tools";

export interface Skill {
  readonly name: string;
  /** Speed of the tool in units a second. */
  readonly speed: number;
  /** Seconds to aim at the next dirt, and below, to turn the view and to choose a tool. */
  readonly aim: number;
  readonly turn: number;
  readonly choose: number;
  /** How far beside its goal the tool is. */
  readonly jitter: number;
}

export const SKILLS: readonly Skill[] = [
  { name: "patient", speed: 3.2, aim: 0.25, turn: 1.3, choose: 1.2, jitter: 0.03 },
  { name: "clumsy", speed: 2.2, aim: 0.45, turn: 2, choose: 2.2, jitter: 0.09 },
];

export interface Cleaned {
  /** Share of all dirt that can be seen from some side. Nobody looks for the rest. */
  readonly seen: number;
  readonly seconds: number;
  readonly percent: number;
  readonly hurts: number;
  /** Seconds for which each tool worked, by its name. */
  readonly tools: ReadonlyMap<string, number>;
}

export interface Eye {
  readonly at: Vector3;
  /** Whether the place was seen in the dental mirror. */
  readonly inMirror: boolean;
}

interface Place {
  readonly at: Vector3;
  readonly mesh: Mesh;
}

/** Dirt thinner than this shows as single spots that nobody looks for. */
const DRAWN = 0.3;
/** A line of sight that ends farther than this from the dirt has met something before it. */
const SAME_PLACE = 0.05;
const DT = 1 / 60;
const LONGEST = 20 * 60;
const ROUNDS = 3;
const WET = new Set(["spray", "scraper", "drill"]);

export class Player {
  private readonly at = new Vector3(0, 0, 1);
  private readonly ray = new Ray();
  private readonly draw = makeRng(7);
  private readonly worked = new Map<string, number>();
  /** Dirt that can't be reached from a side, so that the player has given it up. */
  private readonly given = new Set<string>();
  private eye = 0;
  private seconds = 0;
  private hurts = 0;
  private invuln = 0;
  private fluid = 0;

  constructor(
    private readonly mouth: Mouth,
    private readonly tool: PointerTool,
    private readonly eyes: readonly Eye[],
    private readonly skill: Skill,
    private readonly hurtPause: number,
  ) {}

  clean(): Cleaned {
    const { tool } = this;
    const seen = this.seenShare(tool.tools.flatMap(toolLayers));
    for (let round = 0; round < ROUNDS && !this.done; round++) {
      for (let i = 0; i < tool.tools.length && !this.done; i++) {
        const layers = toolLayers(tool.tools[i]);
        if (layers.length === 0 || this.dirtOf(layers).length === 0) continue;
        tool.current = i;
        this.seconds += this.skill.choose;
        this.useUp(layers);
      }
    }
    const { hurts, seconds, worked } = this;
    return { seen, seconds, percent: tool.percent, hurts, tools: worked };
  }

  private get done(): boolean {
    return this.tool.percent >= this.tool.goal || this.seconds > LONGEST;
  }

  /** Uses a tool until no more of its dirt is in sight. */
  private useUp(layers: readonly DirtLayer[]): void {
    this.given.clear();
    for (let goal = this.find(layers); goal && !this.done; goal = this.find(layers)) this.rub(goal);
  }

  /** Looks from one side after the other until dirt is in sight. This includes the time for taking, placing and
   * putting away the mirror. */
  private find(layers: readonly DirtLayer[]): Place | null {
    const dirt = this.dirtOf(layers);
    for (let turns = 0; turns < this.eyes.length; turns++) {
      const goal = this.nextOf(dirt);
      if (goal) {
        if (turns > 0 && this.eyes[this.eye].inMirror) this.seconds += 2 * this.skill.choose;
        return goal;
      }
      this.eye = (this.eye + 1) % this.eyes.length;
      // Moving the mirror takes less time than turning the patient's head.
      this.seconds += this.eyes[this.eye].inMirror ? this.skill.aim : this.skill.turn;
    }
    return null;
  }

  private seenShare(layers: readonly DirtLayer[]): number {
    const dirt = this.dirtOf(layers);
    const seen = dirt.filter((place) => this.eyes.some(({ at }) => this.isSeen(place, at)));
    return seen.length / dirt.length;
  }

  private isSeen({ at, mesh }: Place, eye: Vector3): boolean {
    const hit = this.mouth.paint.raycast(this.look(at, eye));
    return hit !== null && hit.entry.mesh === mesh && hit.point.distanceTo(at) < SAME_PLACE;
  }

  private nextOf(dirt: readonly Place[]): Place | null {
    const near = dirt
      .filter((place) => !this.given.has(this.keyOf(place)))
      .sort((a, b) => a.at.distanceToSquared(this.at) - b.at.distanceToSquared(this.at));
    for (const place of near) {
      if (this.isSeen(place, this.eyes[this.eye].at)) return place;
      this.given.add(this.keyOf(place));
    }
    return null;
  }

  private rub(goal: Place): void {
    const { at, mouth, skill, tool } = this;
    const { hurts, model, name } = tool.tool;
    const far = at.distanceTo(goal.at);
    // A sharp tool is lifted over the gum instead of being drawn across it.
    if (far > (hurts ? 0.15 : 1.2)) {
      this.seconds += skill.aim + far / 12;
      at.copy(goal.at);
    }
    const wobble = new Vector3();
    const patience = hurts ? 2 : 7;
    for (let step = 0, idle = 0; step < 240 && idle < patience && !this.done; step++) {
      const left = at.distanceTo(goal.at);
      if (left > 1e-4) at.lerp(goal.at, Math.min(1, (skill.speed * DT) / left));
      wobble
        .set(this.draw(), this.draw(), this.draw())
        .subScalar(0.5)
        .multiplyScalar(2 * skill.jitter);
      tool.aim(this.look(wobble.add(at)));
      const hurt = tool.work(DT, true, false).some(({ type }) => type === "hurt");
      this.invuln -= DT;
      if (hurt && this.invuln <= 0) {
        this.hurts++;
        this.invuln = this.hurtPause;
      }
      mouth.update(DT);
      this.seconds += DT;
      this.worked.set(name, (this.worked.get(name) ?? 0) + DT);
      this.drain(tool.loaded && WET.has(model));
      if (tool.loaded) idle = 0;
      else if (left < 0.02 || hurts) idle++;
    }
    if (hurts || at.distanceTo(goal.at) < 0.02) this.given.add(this.keyOf(goal));
  }

  /** Uses the suction in time, in levels that have it. */
  private drain(wet: boolean): void {
    const suction = this.tool.tools.find(({ mode }) => mode === "suction");
    if (!suction) return;
    this.fluid += (0.006 + (this.mouth.bleeding ? 0.03 : 0) + (wet ? 0.07 : 0)) * DT;
    if (this.fluid < 0.75) return;
    this.fluid = 0;
    this.seconds += 2 * this.skill.choose + 1.5;
    this.worked.set(suction.name, (this.worked.get(suction.name) ?? 0) + 1.5);
  }

  private look(at: Vector3, from = this.eyes[this.eye].at): Ray {
    const { ray } = this;
    ray.origin.copy(from);
    ray.direction.copy(at).sub(ray.origin).normalize();
    return ray;
  }

  private keyOf({ at }: Place): string {
    return `${this.eye} ${at.x.toFixed(1)} ${at.y.toFixed(1)} ${at.z.toFixed(1)}`;
  }

  private dirtOf(layers: readonly DirtLayer[]): Place[] {
    const places: Place[] = [];
    for (const { dirt, done, mesh, options } of this.mouth.paint.entries) {
      if (dirt.length === 0 || done || !isShownInScene(mesh)) continue;
      const positions = mesh.geometry.getAttribute("position");
      for (let vertex = 0; vertex < positions.count; vertex += options.removable ? 97 : 3) {
        const isSeen = layers.some((layer) => {
          const index = DIRT_LAYER_INDEX[layer];
          return dirt[index >> 2].array[vertex * 4 + (index & 3)] > Math.max(DRAWN, DIRT_FAINTEST[index]);
        });
        if (!isSeen) continue;
        places.push({
          at: new Vector3().fromBufferAttribute(positions, vertex).applyMatrix4(mesh.matrixWorld),
          mesh,
        });
      }
    }
    return places;
  }
}
