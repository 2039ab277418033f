// How people play soccer and ice hockey. They run at the goal, shoot near it, and run after the ball.
import type { Athlete } from "../../../../src/engine/modes/sports/rules/athlete";
import type { CarrySport } from "../../../../src/engine/modes/sports/rules/carry-sport";
import { far, type Tactics } from "../person";

interface GoalHabits {
  /** Distance from the field's middle to the goal. */
  readonly goal: number;
  /** Distance from the goal at which the person stops. */
  readonly stop: number;
  readonly range: number;
  readonly tackle: number;
}

export function goalTactics({ goal, stop, range, tackle }: GoalHabits): Tactics<CarrySport> {
  return (match, me, person, input, dt) => {
    if (match.state !== "rally") return;
    const { how } = person;
    const ball = person.eye(match, dt);
    const { carrier } = match;
    const end = match.attackX(me.team, goal);
    const forward = Math.sign(end);
    if (carrier === me) {
      const behindOwnGoal = -forward * me.x > goal && Math.abs(me.z) < 1.2;
      person.run(
        me,
        input,
        behindOwnGoal ? { x: me.x, z: me.z < 0 ? -2 : 2 } : { x: end - forward * stop, z: 0 },
      );
      const rival = how.aims ? inTheWay(match, me, forward) : undefined;
      if (rival) input.z += rival.z > me.z ? -0.9 : 0.9;
      if (far(me, { x: end, z: 0 }) < range && person.taps(how.aims ? 5 : 2.5, dt)) {
        input.hit = true;
        if (how.aims) input.z = ball.z > 0 ? -0.9 : 0.9;
      } else if (rival && person.taps(1.5, dt)) {
        input.jump = true;
        input.x = input.z = 0;
      }
      return;
    }
    const ours = carrier?.team === me.team;
    person.run(
      me,
      input,
      ours
        ? { x: ball.x + 3 * forward, z: ball.z > 0 ? -2 : 2 }
        : { x: ball.x + person.slipX, z: ball.z + person.slipZ },
    );
    if (!carrier || ours || far(me, carrier) >= tackle || !person.taps(how.aims ? 2 : 1, dt)) return;
    input.dive = true;
    input.x = carrier.x - me.x;
    input.z = carrier.z - me.z;
  };
}

export function inTheWay(match: CarrySport, me: Athlete, forward: number): Athlete | undefined {
  const rivals = match.team(me.team === 0 ? 1 : 0);
  return rivals.find((rival) => far(rival, me) < 1.5 && (rival.x - me.x) * forward > 0);
}
