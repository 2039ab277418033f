// The small figures on a deck: where they stand, and how they walk from spot to spot.
import { Matrix4, Vector3 } from "three";
import { clamp } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import type { DeckSpot } from "./deck-spots";
import { at, pose, type Stamps } from "./stamps";

const CREW_MODELS = ["pirate_crew", "pirate_officer", "pirate_crew", "pirate_captain"] as const;

/** The model of a crew's member: the captain first, then the others in turn. */
function crewModel(index: number): string {
  return index === 0 ? "pirate_captain" : CREW_MODELS[index % CREW_MODELS.length];
}

interface CrewWalker {
  readonly model: string;
  readonly speed: number;
  readonly bob: number;
  x: number;
  y: number;
  z: number;
  to: DeckSpot;
  wait: number;
  yaw: number;
  /** Where the figure was last drawn, in sea coordinates. */
  readonly seen: Vector3;
}

/** The spots nearest to a figure that looks for its next one, nearest first. */
const nearest: DeckSpot[] = [];
const CHOICE = 6;
const ARRIVED = 0.05;

const figure = new Matrix4();

export class Crew {
  readonly walkers: CrewWalker[] = [];
  private slide = 0;
  private time = 0;

  constructor(
    private readonly spots: readonly DeckSpot[],
    count: number,
    private readonly size: number,
    private readonly random: Rng,
  ) {
    for (const spot of spread(spots, count, random)) {
      this.walkers.push({
        model: crewModel(this.walkers.length),
        speed: size * (0.9 + 0.5 * random()),
        bob: 6 * random(),
        x: spot.x,
        y: spot.y,
        z: spot.z,
        to: spot,
        wait: 2 * random(),
        yaw: 6 * random(),
        seen: new Vector3(),
      });
    }
  }

  /** Moves the crew. `slideGoal` is how far the deck's tilt makes all of them slip sideways. */
  animate(dt: number, slideGoal: number): void {
    this.time += dt;
    this.slide += (slideGoal - this.slide) * Math.min(1, 5 * dt);
    for (const walker of this.walkers) this.walk(walker, dt);
  }

  draw(stamps: Stamps, ship: Matrix4): void {
    const { slide, time } = this;
    for (const walker of this.walkers) {
      const walking = distance(walker, walker.to) >= ARRIVED;
      const step = 9 * time + walker.bob;
      const lift = walking ? 0.05 * Math.abs(Math.sin(step)) : 0.01 * Math.sin(2 * time + walker.bob);
      const roll = walking ? 0.1 * Math.sin(step) : -0.15 * slide;
      pose(figure, at(walker.x + slide, walker.y + lift, walker.z, this.size, walker.yaw, roll));
      figure.premultiply(ship);
      walker.seen.setFromMatrixPosition(figure);
      stamps.model(walker.model).put(figure);
    }
  }

  private walk(walker: CrewWalker, dt: number): void {
    const { to } = walker;
    const way = distance(walker, to);
    if (way < ARRIVED) {
      walker.wait -= dt;
      if (walker.wait > 0) return;
      walker.to = this.nextSpot(walker);
      walker.wait = 0.4 + 2.2 * this.random();
      return;
    }
    const share = Math.min(1, (walker.speed * dt) / way);
    const course = Math.atan2(to.x - walker.x, to.z - walker.z);
    walker.x += (to.x - walker.x) * share;
    walker.y += (to.y - walker.y) * share;
    walker.z += (to.z - walker.z) * share;
    walker.yaw += (course - walker.yaw) * Math.min(1, 8 * dt);
  }

  /** One of the six nearest spots, chosen at random. */
  private nextSpot(walker: CrewWalker): DeckSpot {
    nearest.length = 0;
    for (const spot of this.spots) {
      if (spot === walker.to || distance(walker, spot) <= 0.2) continue;
      let rank = nearest.length;
      while (rank > 0 && distance(walker, nearest[rank - 1]) > distance(walker, spot)) rank--;
      if (rank === CHOICE) continue;
      for (let i = Math.min(nearest.length, CHOICE - 1); i > rank; i--) nearest[i] = nearest[i - 1];
      nearest[rank] = spot;
    }
    return nearest[Math.floor(this.random() * nearest.length)] ?? walker.to;
  }
}

function distance(a: DeckSpot, b: DeckSpot): number {
  return Math.sqrt((a.x - b.x) ** 2 + (a.y - b.y) ** 2 + (a.z - b.z) ** 2);
}

/** Chooses up to `count` spots that are as far apart as possible. The first is random. */
export function spread(spots: readonly DeckSpot[], count: number, random: Rng): DeckSpot[] {
  const left = [...spots];
  const chosen: DeckSpot[] = [];
  while (chosen.length < count && left.length > 0) {
    let best = Math.floor(random() * left.length);
    let farthest = -1;
    for (const [index, spot] of chosen.length > 0 ? left.entries() : []) {
      const room = Math.min(...chosen.map((other) => distance(spot, other)));
      if (room > farthest) {
        farthest = room;
        best = index;
      }
    }
    chosen.push(...left.splice(best, 1));
  }
  return chosen;
}

/** The spots on a ship of this size. The given ones are measured on a shape with sides of 1. */
export function scaledSpots(spots: readonly DeckSpot[], size: number): DeckSpot[] {
  return spots.map(({ x, y, z }) => ({ x: x * size, y: y * size, z: z * size }));
}

/** How far a crew slips when its ship moves sideways at this speed. */
export function slideAt(speed: number): number {
  return clamp(-0.09 * speed, -0.6, 0.6);
}
