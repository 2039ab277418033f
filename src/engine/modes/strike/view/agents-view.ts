// Draws all agents of a match.
import { Group, Mesh, MeshBasicMaterial, type PerspectiveCamera, RingGeometry, Vector3 } from "three";
import { clamp } from "../../../core/maths";
import { CharTroupe } from "../../../kit/figures/char-troupe";
import type { Vec3 } from "../../../level/level-def";
import { AGENT_BODY, type StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import { AgentFigure, type AgentSight } from "./agent-figure";
import { AgentLabels } from "./agent-labels";
import type { AgentPlaces } from "./agent-places";
import { followed, isRevealed, type MatchView } from "./match-view";
import { OUTLINE_MATERIALS } from "./outlines";
import type { Stretch } from "./stretch";
import { WeaponRack } from "./weapon-rack";

/** Distance from which friends show through everything. */
const FAR_FRIEND = 14;
/** Distance from the camera below which friends are hidden. */
const NEAR_FRIEND = 1.7;
/** A wall can push the camera so near to the player's back that it would cover the crosshair. He becomes see-through
 * then. These are the distances at which that begins and ends, and the number of steps between them. */
const FADES = { from: 1.9, to: 1.1, steps: 8 };
/** How much stays visible of a friend who stands between the camera and the player's figure, or before its aim. */
const FAINT_FRIEND = 0.5;
const CHEST = 0.9;
/** Angle between the camera above and where a greeting friend looks. */
const GREETING_YAW = 0.5;
const ABOVE_GROUND = 0.04;

const chest = new Vector3();
const eye = new Vector3();
const inCamera = new Vector3();
/** Where the camera sees the agent whom it follows. */
const hero = new Vector3();

interface Shown {
  readonly match: StrikeMatch;
  readonly human: StrikeAgent;
}

export class AgentsView {
  readonly root = new Group();
  readonly labels: AgentLabels;
  private readonly figures = new Map<StrikeAgent, AgentFigure>();
  /** The ring under the player's figure, by which he finds himself when the camera looks from above. */
  private readonly ring = new Mesh(
    new RingGeometry(0.54, 0.7, 32).rotateX(-Math.PI / 2),
    new MeshBasicMaterial({ color: "#ffe14a" }),
  );
  private readonly third: boolean;
  private troupe: CharTroupe | null = null;
  private rack: WeaponRack | null = null;
  /** What a figure needs to know in this frame. It is written again for each figure. */
  private readonly sight: { -readonly [K in keyof AgentSight]: AgentSight[K] } = {
    revealed: false,
    inTheWay: false,
    throughWalls: false,
    opacity: 1,
    cameraYaw: 0,
    lean: 0,
    greets: false,
    greetingYaw: 0,
  };
  private readonly from = [0, 0, 0] as Vec3;
  private readonly to = [0, 0, 0] as Vec3;

  constructor(
    private readonly cam3d: PerspectiveCamera,
    private readonly places: AgentPlaces,
    private readonly height: number,
    /** Null when the camera is behind the shoulder, among the figures. */
    private readonly stretch: Stretch | null,
  ) {
    this.third = stretch === null;
    this.labels = new AgentLabels(cam3d, this.third, height * (stretch?.[1] ?? 1) - AGENT_BODY.h);
  }

  start({ human, match }: Shown): void {
    this.clear();
    for (const agent of match.agents)
      this.figures.set(agent, new AgentFigure(this.root, agent, human, this.height, this.stretch));
    const figures = [...this.figures.values()];
    this.troupe = new CharTroupe(
      figures.map(({ actor }) => actor),
      OUTLINE_MATERIALS.throughWalls,
    );
    this.rack = new WeaponRack(figures);
    this.labels.start(figures);
    this.root.add(this.troupe, this.rack);
    if (!this.third) this.root.add(this.ring);
  }

  of(agent: StrikeAgent): AgentFigure | undefined {
    return this.figures.get(agent);
  }

  update(dt: number, shown: Shown, { hidesHuman, yaw }: MatchView): void {
    const { human, match } = shown;
    const { ring, sight } = this;
    sight.cameraYaw = yaw;
    ring.visible = human.alive;
    this.places.find(human, ring.position, ABOVE_GROUND);
    const watched = followed(shown);
    this.places.find(watched, hero, CHEST).applyMatrix4(this.cam3d.matrixWorldInverse);
    for (const agent of match.agents) {
      const ally = agent.team === human.team && agent !== human;
      this.places.find(agent, chest, CHEST);
      const far = chest.distanceTo(this.cam3d.position);
      sight.lean = this.third ? 0 : this.leanAt(chest);
      sight.greetingYaw = this.greetingYaw(agent, yaw);
      sight.greets = ally && match.bombMode && match.phase === "buy";
      sight.opacity = 1;
      // While the player aims, his own figure is beside the line of sight and may stay.
      if (this.third && agent === human && !agent.aiming) sight.opacity = opacityAt(far);
      else if (this.third && ally && agent !== watched) sight.opacity = friendOpacity(this.cam3d);
      sight.revealed = isRevealed(match, human, agent);
      sight.inTheWay = agent === human ? hidesHuman : this.third && ally && far < NEAR_FRIEND;
      sight.throughWalls = ally && agent.alive && !sight.inTheWay && this.isCovered(match, watched);
      this.figures.get(agent)?.update(dt, match.time, this.places, sight, !match.bombMode);
    }
  }

  clear(): void {
    for (const figure of this.figures.values()) figure.dispose();
    this.figures.clear();
    this.labels.start([]);
    this.troupe?.dispose();
    this.rack?.dispose();
    this.troupe = this.rack = null;
  }

  dispose(): void {
    this.clear();
    this.ring.geometry.dispose();
    this.ring.material.dispose();
  }

  /** The camera looks down, so that what stands at the picture's sides seems to fall outwards. Gives the angle that makes
   * up for it. */
  private leanAt(place: Vector3): number {
    const { matrixWorld, matrixWorldInverse } = this.cam3d;
    const down = matrixWorld.elements[9];
    inCamera.copy(place).applyMatrix4(matrixWorldInverse);
    return Math.atan((-inCamera.x / inCamera.z) * down);
  }

  /** Where the agent whose chest is at `chest` looks when it greets: at the player, or up to the camera above him. */
  private greetingYaw({ id }: StrikeAgent, cameraYaw: number): number {
    if (!this.third) return id % 2 ? GREETING_YAW : -GREETING_YAW;
    // The ring lies at the player's feet. It is moved with him even where it isn't drawn.
    const { x, z } = this.ring.position;
    return Math.atan2(x - chest.x, z - chest.z) - cameraYaw;
  }

  /** Whether the friend whose chest is at `chest` is hard to see. */
  private isCovered(match: StrikeMatch, watched: StrikeAgent): boolean {
    this.places.find(watched, eye);
    if (this.third && chest.distanceTo(eye) > FAR_FRIEND) return true;
    return !match.arena.see(this.cam3d.position.toArray(this.from), chest.toArray(this.to));
  }
}

function opacityAt(distance: number): number {
  const { from, to } = FADES;
  return inSteps((distance - to) / (from - to));
}

/** The friend's chest is at `chest`. */
function friendOpacity({ matrixWorldInverse }: PerspectiveCamera): number {
  inCamera.copy(chest).applyMatrix4(matrixWorldInverse);
  // The picture's middle, where the player aims, is at 0, and his figure to the left of it.
  const beside = Math.max(hero.z - inCamera.z, hero.x - inCamera.x, inCamera.x);
  return Math.max(FAINT_FRIEND, inSteps(FAINT_FRIEND + beside));
}

function inSteps(opacity: number): number {
  return clamp(Math.ceil(FADES.steps * opacity) / FADES.steps, 0, 1);
}
