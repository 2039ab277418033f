// How machines play dodgeball. With the ball they walk to the line and throw, and they keep away from a rival who has
// it.
import { clamp } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import type { Athlete, AthleteInput } from "./athlete";
import type { DodgeballSport } from "./dodgeball";

export class DodgeballMachine {
  constructor(
    private readonly match: DodgeballSport,
    private readonly random: Rng,
    private readonly bell: () => number,
  ) {}

  steer(athlete: Athlete, input: AthleteInput, dt: number): void {
    const { ai, skill } = athlete;
    ai.think -= dt;
    if (this.match.carrier === athlete) {
      this.carry(athlete, input);
      return;
    }
    if (this.dodges(athlete)) {
      input.dive = true;
      input.x = 0.3 * this.bell();
      input.z = athlete.z > this.match.ball.p.z ? 1 : -1;
      return;
    }
    if (ai.think <= 0) {
      ai.think = 0.08 + 1.8 * (1 - skill);
      this.choosePlace(athlete);
    }
    this.match.goTo(athlete, input, ai.tx, ai.tz);
  }

  /** Walks to the edge that is nearest to the rivals, waits a moment, and throws. */
  private carry(athlete: Athlete, input: AthleteInput): void {
    const { ai, skill, team } = athlete;
    const { match, random } = this;
    if (match.holdT > 0.5 + 0.6 * (1 - skill) + ai.wait) {
      ai.wait = 0.8 * random();
      const across = match.team(team).some((mate) => match.isOut(mate) !== match.isOut(athlete));
      if (across && random() < 0.22) input.jump = true;
      else input.hit = true;
    }
    const { side, near } = match.zone(athlete);
    const edge = match.isOut(athlete) ? near : 0.9;
    match.goTo(athlete, input, side * edge, 0.7 * athlete.z);
  }

  /** Whether the athlete dodges the ball. It decides that only once for each throw. */
  private dodges(athlete: Athlete): boolean {
    const { ai, skill } = athlete;
    const { live, target, rally, ball } = this.match;
    if (!live || target !== athlete || athlete.dive !== 0 || ai.seen === rally) return false;
    if (Math.hypot(ball.p.x - athlete.x, ball.p.z - athlete.z) >= 2.4) return false;
    ai.seen = rally;
    return this.random() < Math.max(0.06, 0.9 * (skill - 0.45));
  }

  private choosePlace(athlete: Athlete): void {
    const { ai, slot, team } = athlete;
    const { match, bell } = this;
    const { p } = match.ball;
    const { carrier } = match;
    const { side, near, far } = match.zone(athlete);
    if (!carrier && !match.live && this.fetches(athlete)) {
      ai.tx = side * clamp(side * p.x, near, far);
      ai.tz = p.z;
    } else if (match.isOut(athlete)) {
      ai.tx = match.middle(athlete);
      ai.tz = clamp(p.z + 1.2 * bell(), -3.5, 3.5);
    } else if (carrier && carrier.team !== team) {
      const away = athlete.z >= carrier.z ? 1.5 : -1.5;
      ai.tx = side * (3.85 + 2 * this.random() - 1);
      ai.tz = clamp(athlete.z + away + bell(), -3.4, 3.4);
    } else {
      ai.tx = match.middle(athlete) + 0.8 * bell();
      ai.tz = 2.2 * (slot - 1) + 0.6 * bell();
    }
  }

  /** Whether this athlete gets the loose ball. He must be the nearest machine of those who may go there. */
  private fetches(athlete: Athlete): boolean {
    const { p } = this.match.ball;
    const distance = (mate: Athlete) => Math.hypot(p.x - mate.x, p.z - mate.z);
    if (!this.match.inZone(athlete, p.x)) return false;
    return this.match
      .team(athlete.team)
      .every(
        (mate) =>
          mate === athlete ||
          mate.human >= 0 ||
          !this.match.inZone(mate, p.x) ||
          distance(mate) >= distance(athlete),
      );
  }
}
