// How people play basketball. With the ball they run to the hoop and jump; without it they stand between its carrier
// and their own hoop.
import type { BasketSport } from "../../../../src/engine/modes/sports/rules/basket";
import { far, type Tactics } from "../person";
import { inTheWay } from "./goal";

export const basketTactics: Tactics<BasketSport> = (match, me, person, input, dt) => {
  if (match.state !== "rally") return;
  const { how } = person;
  const ball = person.eye(match, dt);
  const { carrier, flight } = match;
  const hoop = { x: match.attackX(me.team, 7.3), z: 0 };
  const forward = Math.sign(hoop.x);
  if (carrier === me) {
    person.run(me, input, hoop);
    const rival = how.aims ? inTheWay(match, me, forward) : undefined;
    if (rival) input.z += rival.z > me.z ? -0.9 : 0.9;
    if (far(me, hoop) < 4 && person.taps(how.aims ? 5 : 2.5, dt)) input.hit = true;
    else if (rival && person.taps(1.5, dt)) {
      input.jump = true;
      input.x = input.z = 0;
    }
    return;
  }
  const theirs = carrier !== null && carrier.team !== me.team;
  if (theirs && how.aims) {
    const share = 0.8 / (far(carrier, { x: -hoop.x, z: 0 }) || 1);
    person.run(me, input, {
      x: carrier.x + (-hoop.x - carrier.x) * share,
      z: carrier.z * (1 - share),
    });
    input.jump = carrier.airborne && far(carrier, me) < 1.3;
    return;
  }
  const shot = flight && !flight.done && flight.team !== me.team && far(flight.shooter, me) < 1.3;
  if (shot && how.aims && person.taps(4, dt)) input.jump = true;
  person.run(
    me,
    input,
    carrier && !theirs
      ? { x: ball.x + 3 * forward, z: ball.z > 0 ? -2 : 2 }
      : { x: ball.x + person.slipX, z: ball.z + person.slipZ },
  );
  if (!theirs || far(me, carrier) >= 0.95 || !person.taps(1, dt)) return;
  input.dive = true;
  input.x = carrier.x - me.x;
  input.z = carrier.z - me.z;
};
