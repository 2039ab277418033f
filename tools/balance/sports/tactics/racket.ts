// How people play the racket sports. They run to where the ball will come, and aim away from the rival.
import type { RacketSport } from "../../../../src/engine/modes/sports/rules/racket-sport";
import { far, type Tactics } from "../person";

/** `home` is the place where they wait, `reach` how near the ball must be for a stroke. */
export function racketTactics(home: number, reach: number): Tactics<RacketSport<string>> {
  return (match, me, person, input) => {
    const { how } = person;
    const { p } = match.ball;
    const side = match.side(me.team);
    if (match.state === "serve" && match.server === me) {
      input.hit = match.serveT > 1 + how.think;
      input.z = input.hit && how.aims ? 0.8 * Math.sign(person.aim) : 0;
    }
    input.hitHeld = how.holds === true;
    if (match.state !== "rally") return;
    const theirs = match.lastTeam !== me.team;
    if (person.plans()) {
      const point = theirs && person.since > how.late ? match.meet(me) : null;
      person.goal = point
        ? { x: point.x + side * 0.3 + person.slipX, z: point.z + person.slipZ }
        : { x: side * home, z: 0 };
    }
    person.run(me, input, person.goal);
    const distance = far(me, p);
    if (theirs && distance < reach + 0.5 && person.ready) input.hit = true;
    if (theirs && how.aims && distance < reach + 0.05 && p.y < 2.25) {
      const rival = match.team(me.team === 0 ? 1 : 0)[0];
      input.z = rival.z > 0 ? -0.9 : 0.9;
      input.x = -side * person.aim * 0.8;
    }
  };
}
