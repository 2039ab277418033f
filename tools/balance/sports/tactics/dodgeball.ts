// How people play dodgeball. They run to the line and throw, and raise their hands when a ball comes.
import type { DodgeballSport } from "../../../../src/engine/modes/sports/rules/dodgeball";
import { far, type Tactics } from "../person";

export const dodgeballTactics: Tactics<DodgeballSport> = (match, me, person, input, dt) => {
  if (match.state !== "rally") return;
  const ball = person.eye(match, dt);
  const { carrier } = match;
  const { side, near } = match.zone(me);
  if (carrier === me) {
    const edge = side * near;
    person.run(me, input, { x: edge, z: me.z });
    if (Math.abs(edge - me.x) >= 0.6 && match.holdT <= 2) return;
    input.hit = true;
    input.x = input.z = 0;
  } else if (!carrier && !match.live && match.inZone(me, ball.x)) {
    person.run(me, input, ball);
  } else if (match.live && match.liveTeam !== me.team && far(me, match.ball.p) < 2.6) {
    input.hit = person.grabs;
  } else if (carrier && carrier.team !== me.team) {
    person.run(me, input, { x: match.side(me.team) * 5, z: Math.max(-2, Math.min(2, -ball.z)) });
  }
};
