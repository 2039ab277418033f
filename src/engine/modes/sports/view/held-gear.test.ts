import { Object3D, Quaternion, Vector3 } from "three";
import { expect, test } from "vitest";
import type { Athlete } from "../rules/athlete";
import { SPORTS_STEP } from "../rules/ball-sport";
import { PLAIN_CHAR } from "../rules/roster";
import { silentHost } from "../rules/silent-host";
import { makeSport } from "../rules/sports";
import { lookOf } from "./looks";
import type { Stage } from "./sport-look";

test.each(["tennis", "pingpong", "badminton"] as const)(
  "in %s, the racket is where the ball is struck",
  (sport) => {
    const match = makeSport(sport, silentHost(3), [[PLAIN_CHAR], [PLAIN_CHAR]]);
    const rackets = match.athletes.map(() => new Object3D());
    let made = 0;
    const stage = {
      match,
      athleteH: 1.6,
      facing: new Quaternion(),
      court: { billboard: () => rackets[made++] },
      feet: ({ x, y, z }: Athlete) => new Vector3(x, y, z),
    } as unknown as Stage;
    const [gear] = lookOf(sport).parts!(stage);
    match.resetServe(0);
    let strokes = 0;
    for (let seconds = 0; seconds < 120 && strokes < 20; seconds += SPORTS_STEP) {
      const { rally } = match;
      match.step(SPORTS_STEP, []);
      if (match.state === "dead") match.resetServe(0);
      if (match.rally <= rally) continue;
      strokes++;
      gear.update(0.5);
      const { position } = rackets[match.athletes.indexOf(match.last!)];
      expect(position.distanceTo(new Vector3().copy(match.ball.p))).toBeLessThan(0.4);
    }
    expect(strokes).toBe(20);
  },
);
