// How people play beach volleyball. They run below the ball, go to the net when their mate sets it, and jump when it
// comes down.
import { BALL_RADIUS, leapOf, makeForecast } from "../../../../src/engine/modes/sports/rules/beach-sport";
import type { VolleySport } from "../../../../src/engine/modes/sports/rules/volley";
import { far, type Tactics } from "../person";

const ahead = makeForecast();

export const volleyTactics: Tactics<VolleySport> = (match, me, person, input) => {
  const { how } = person;
  const { p, v } = match.ball;
  const side = match.side(me.team);
  if (match.state === "serve" && match.server === me) {
    input.hit = match.serveT > 1 + how.think;
    input.z = input.hit && how.aims ? 0.8 * Math.sign(person.aim) : 0;
  }
  if (match.state !== "rally") return;

  if (person.plans()) {
    const comes = (p.x * side > 0 || v.x * side > 0) && match.predict(1.2, ahead) && ahead.x * side > 0.1;
    if (comes && match.last !== me && person.since > how.late) {
      person.goal = { x: ahead.x + person.slipX, z: ahead.z + person.slipZ };
    } else if (match.last === me && match.touches === 1 && match.team(me.team).length > 1) {
      person.goal = { x: side * 1.6, z: me.z };
    } else {
      person.goal = match.home(me);
    }
  }
  person.run(me, input, person.goal);

  const distance = far(me, p);
  const theirs = match.lastTeam !== me.team;
  if (theirs && how.aims && distance < 0.85 && p.y < 2.25) {
    const rival = match.team(me.team === 0 ? 1 : 0)[0];
    input.z = rival.z > 0 ? -0.9 : 0.9;
    input.x = -side * person.aim * 0.8;
  }
  const { y } = match.future(leapOf(me).seconds + person.slipX * 0.25, ahead);
  const set = !theirs && match.last !== me && v.y < 0 && y > 1.9 && y < 2.75;
  if (set && person.grabs && me.y === 0 && Math.abs(me.x) < 3.4 && distance < 1) input.jump = true;
  input.hit = me.airborne;
  if (me.airborne && distance < 0.85 && p.y - BALL_RADIUS < me.y + 1.65) {
    input.z = person.aim;
    input.x = how.aims ? -side * 0.6 : 0;
  }
};
