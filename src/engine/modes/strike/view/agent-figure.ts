// One agent as the player sees it: the animal with its band and weapon, its outline, and the badge that it leaves.
import { Group, Object3D, type Sprite, type Vector3 } from "three";
import { damp, wrapAngle } from "../../../core/maths";
import { BlockChar } from "../../../kit/figures/block-char";
import type { Actor } from "../../../kit/figures/char-troupe";
import { rosterColour, STRIKE_TEAM_COLOURS } from "../roster";
import type { StrikeAgent } from "../rules/agent";
import type { AgentPlaces } from "./agent-places";
import { OUTLINE_MATERIALS } from "./outlines";
import type { Stretch } from "./stretch";
import { disposeTombstone, makeTombstoneSprite } from "./tombstone";
import { type HeldId, muzzleAt } from "./weapon-models";
import type { Holder } from "./weapon-rack";

/** How the player sees an agent in this frame. */
export interface AgentSight {
  /** Whether the player's team knows where the agent is. */
  readonly revealed: boolean;
  /** Whether the figure is where the camera is, so that it must be hidden. */
  readonly inTheWay: boolean;
  /** Whether the figure shows through walls, as friends do that are hidden or far away. */
  readonly throughWalls: boolean;
  /** Below 1 the figure is see-through, since it is between the camera and what the camera shows. */
  readonly opacity: number;
  /** Direction of the camera round the vertical axis, in radians. */
  readonly cameraYaw: number;
  /** Angle by which the figure leans sideways, so that it looks upright at the picture's sides too. */
  readonly lean: number;
  /** Whether the figure turns to the player while it stands still. */
  readonly greets: boolean;
  /** Where a greeting figure looks: angle from the direction of the camera, in radians. */
  readonly greetingYaw: number;
}

const RUNS_FROM = 0.4;
const GREETING_RATE = 6;
const EASY_RUN = 4;
const KNEELING = 1;
const RISING = 2;
const FALLING = 5;
const CROUCHED = 0.78;
const RECOIL = { seconds: 0.07, pitch: 0.18 };
const RELOADING_PITCH = -0.6;
/** More than three flashes a second are dangerous for some people. */
const FLASHES_PER_SECOND = 3;
const calm = globalThis.matchMedia?.("(prefers-reduced-motion: reduce)");
const TINTS = { safe: "#a0c0ff", plain: "#ffffff" } as const;
const GRENADE_SLOT = 3;
/** With the camera behind the player's shoulder, his body would hide his own weapon. So it is in the hand nearer to the
 * camera, larger, and further out. */
const OWN_WEAPON = { at: [-0.1, 0.08, 0.05], size: 1.5 } as const;

/** Seconds in which a beaten agent throws up its arms, before its badge appears. */
const FALL_SECONDS = 0.6;
const BADGE = { height: 0.35, opacity: 0.9, seconds: 5 };

export class AgentFigure implements Holder {
  /** Seconds since the agent was beaten; 0 while it stands. */
  deadT = 0;
  /** Whether the figure was drawn in this frame. */
  shown = false;
  held: HeldId | "" = "";
  readonly grip = new Object3D();
  readonly actor: Actor;
  readonly teamColour: string;
  private readonly char: BlockChar;
  /** Holds the figure and faces the camera, so that the figure can be stretched in the camera's directions. */
  private readonly stand = new Group();
  /** How far the figure has turned to greet, from 0 to 1. */
  private greeting = 0;
  private badge: Sprite | null = null;
  /** Whether the player has seen the agent fall. */
  private fallSeen = false;

  constructor(
    private readonly root: Group,
    readonly agent: StrikeAgent,
    human: StrikeAgent,
    height: number,
    /** Null when the camera is behind the player's shoulder. His own figure has no outline then, since that would cover
     * the view. */
    stretch: Stretch | null,
  ) {
    const ally = agent.team === human.team;
    this.teamColour = STRIKE_TEAM_COLOURS[ally ? 0 : 1];
    this.char = new BlockChar(agent.sheet, height);
    if (agent === human && !stretch) {
      this.char.holdItem(this.grip, "L");
      this.grip.position.set(...OWN_WEAPON.at);
      this.grip.scale.setScalar(OWN_WEAPON.size);
    } else this.char.holdItem(this.grip);
    this.actor = {
      char: this.char,
      band: this.teamColour,
      outline:
        agent === human
          ? stretch
            ? OUTLINE_MATERIALS.own
            : null
          : OUTLINE_MATERIALS[ally ? "ally" : "enemy"],
      tint: TINTS.plain,
      shines: false,
      opacity: 1,
    };
    if (stretch) this.stand.scale.set(...stretch);
    root.add(this.stand.add(this.char.root));
  }

  fall(seen: boolean): void {
    this.deadT = Number.EPSILON;
    this.fallSeen = seen;
  }

  update(dt: number, time: number, places: AgentPlaces, sight: AgentSight, fades: boolean): void {
    if (this.agent.alive) this.showAlive(dt, time, places, sight);
    else this.showBeaten(dt, sight, fades);
  }

  /** Writes the place of the barrel's end in the world. Null when nobody can see the barrel. */
  muzzle(into: Vector3): Vector3 | null {
    if (!this.shown || !this.held) return null;
    return this.grip.localToWorld(into.set(...muzzleAt(this.held)));
  }

  /** Writes the place this far above the feet of a figure that stands. */
  findOver(into: Vector3, above: number): Vector3 {
    const { position, rotation } = this.stand;
    return into.set(0, above, 0).applyEuler(rotation).add(position);
  }

  /** Writes the place of the agent's badge. False when there is none. */
  findBadge(into: Vector3): boolean {
    if (!this.badge?.visible) return false;
    into.copy(this.badge.position);
    return true;
  }

  dispose(): void {
    this.char.dispose();
    this.stand.removeFromParent();
    if (this.badge) disposeTombstone(this.badge);
  }

  private showAlive(
    dt: number,
    time: number,
    places: AgentPlaces,
    { cameraYaw, greetingYaw, greets, inTheWay, lean, opacity, revealed, throughWalls }: AgentSight,
  ): void {
    const { agent, char } = this;
    this.deadT = 0;
    if (this.badge) this.badge.visible = false;
    places.find(agent, this.stand.position);
    this.stand.rotation.set(0, cameraYaw, lean);
    this.shown = char.root.visible = revealed && !inTheWay;
    if (!this.shown) return;
    this.actor.shines = throughWalls;
    this.actor.opacity = opacity;
    this.greeting = damp(this.greeting, greets && agent.speedNow() <= RUNS_FROM ? 1 : 0, GREETING_RATE, dt);
    const yaw = agent.yaw + Math.PI - cameraYaw;
    char.face(yaw + this.greeting * wrapAngle(greetingYaw - yaw));
    this.pose();
    char.body.scale.y = agent.crouching ? CROUCHED : 1;
    const tinted = calm?.matches || (time * FLASHES_PER_SECOND) % 1 >= 0.5;
    this.actor.tint = TINTS[agent.invuln > 0 && tinted ? "safe" : "plain"];
    char.update(dt, Math.max(0.5, agent.speedNow() / EASY_RUN));
    this.hold();
  }

  private pose(): void {
    const { agent, char } = this;
    const busy = agent.useT > 0;
    if (busy) char.pose("run", KNEELING);
    else if (agent.grounded) char.play(agent.speedNow() > RUNS_FROM ? "run" : "idle");
    else char.pose("run", agent.vel[1] > 0 ? RISING : FALLING);
    const recoil = agent.shotT < RECOIL.seconds ? RECOIL.pitch : 0;
    char.aim = busy ? null : agent.pitch + recoil + (agent.reloading > 0 ? RELOADING_PITCH : 0);
  }

  private hold(): void {
    const { gun, slot, useT } = this.agent;
    // A weapon can't be see-through. It is hidden once the figure is less than half visible.
    const empty = useT > 0 || this.actor.opacity < 0.5;
    this.held = empty ? "" : slot === GRENADE_SLOT ? "granada" : (gun?.id ?? "");
  }

  private showBeaten(dt: number, { inTheWay, revealed }: AgentSight, fades: boolean): void {
    const { char } = this;
    if (this.deadT > 0) this.deadT += dt;
    char.aim = null;
    this.actor.shines = false;
    this.shown = char.root.visible =
      this.deadT > 0 && this.deadT < FALL_SECONDS && (revealed || this.fallSeen) && !inTheWay;
    if (this.shown) {
      char.play("death");
      char.update(dt);
    } else if (this.deadT >= FALL_SECONDS && this.fallSeen) this.showBadge(fades);
  }

  private showBadge(fades: boolean): void {
    const { agent } = this;
    if (!this.badge) {
      this.badge = makeTombstoneSprite(rosterColour(agent.sheet), this.teamColour);
      this.root.add(this.badge);
    }
    const [x, y, z] = agent.pos;
    const left = fades ? BADGE.seconds - this.deadT : 1;
    this.badge.position.set(x, y + BADGE.height, z);
    this.badge.visible = left > 0;
    this.badge.material.opacity = Math.min(BADGE.opacity, left * BADGE.opacity);
  }
}
