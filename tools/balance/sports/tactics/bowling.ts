// How people bowl. A beginner stays where his turn begins, others walk to their place first.
import { clamp } from "../../../../src/engine/core/maths";
import { type BowlingSport, SWING } from "../../../../src/engine/modes/sports/rules/bowling";
import type { Tactics } from "../person";

const SPOT = 0.1;
const GOOD_POWER = 0.75;

export const bowlingTactics: Tactics<BowlingSport> = (match, me, person, input) => {
  const { how } = person;
  if (match.server !== me || match.state !== "serve") return;
  if (match.phase === "power") {
    const miss = Math.abs(match.power - GOOD_POWER);
    input.hit = match.aimT > 0.3 && miss < 0.1 + person.random() * how.slip;
  } else if (how.aims && Math.abs(me.z - SPOT) > 0.05) {
    input.z = Math.sign(SPOT - me.z);
  } else {
    const wrong = person.slipX * 0.05;
    const middle = clamp(Math.atan2(match.deck.targetZ() - me.z, 11) + wrong, -SWING, SWING);
    const wanted = how.aims ? match.wantedAngle(me, wrong) : middle;
    // The press comes late by a part of the reaction time, so the arrow has moved on.
    input.hit = match.serveT > 0.8 && Math.abs(match.angle - wanted) < how.late * 0.024 + 0.003;
  }
};
