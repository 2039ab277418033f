// The looks of ice hockey: a frozen pond in the snow.
import type { Mesh } from "three";
import { GOAL, type HockeySport, RINK, SWING } from "../../rules/hockey";
import type { MovingPart, SportLook, Stage } from "../sport-look";

const RED = { colour: "#d8443a", opacity: 0.8 };
const BLUE = { colour: "#3a6ad8", opacity: 0.8 };
/** A cold tint on the snow around the rink. Fresh snow would be as bright as the ice. */
const SNOW = { colour: "#9fbfe6", opacity: 0.4 };
const ICE = "#a4cdf0";
const CREASE = { colour: "#7ab8f0", opacity: 0.8 };
const NET = "#2858a8";
const STICKS = ["taco_hoquei", "taco_hoquei_2"] as const;
const STICK_SIZE = 0.62;

export const HOCKEY_LOOK: SportLook<HockeySport> = {
  viewH: 11,
  sheetKey: "disco",
  ballSize: 0.36,
  ballFrames: 1,
  trailTint: "#2858b8",
  ballOnTop: true,
  court(court) {
    const { line, circle, crease } = RINK;
    const { mouth, high, deep } = GOAL;
    const width = 8.6;
    court.paint(0, -7, 25, 5, SNOW);
    court.paint(0, 6, 25, 3, SNOW);
    for (const end of [-1, 1]) court.paint(end * 10.35, 0, 4.3, 9, SNOW);
    court.floor("gelo", 16.4, 9, { repeat: [8.2, 4.5], tint: ICE });
    court.mark(0, 0, 0.14, width, RED);
    court.ring(0, 0, circle - 0.08, circle, BLUE);
    for (const end of [-1, 1]) {
      court.mark(end * 2.6, 0, 0.14, width, BLUE);
      court.ring(end * line, 0, 0, crease, CREASE, (end * Math.PI) / 2, Math.PI);
      court.mark(end * line, 0, 0.06, width, RED);
    }
    court.goals({ x: line, half: mouth, high, deep, thick: 0.07, colour: RED.colour, cell: 0.16, net: NET });
    court.walls(8.3, 4.6, "tabuas");
  },
  parts: (stage) => [new Sticks(stage)],
};

/** The sticks of the skaters. Each is on the side to which its skater looks. */
class Sticks implements MovingPart {
  private readonly sticks: readonly Mesh[];

  constructor(private readonly stage: Stage) {
    this.sticks = stage.match.athletes.map(({ team }) =>
      stage.court.billboard(STICKS[team], STICK_SIZE, STICK_SIZE),
    );
  }

  update(yaw: number): void {
    const rightX = Math.cos(yaw);
    const rightZ = -Math.sin(yaw);
    this.stage.match.athletes.forEach((athlete, i) => {
      const stick = this.sticks[i];
      const feet = this.stage.feet(athlete);
      const { look } = athlete;
      const length = Math.hypot(look.x, look.z) || 1;
      const x = look.x / length;
      const z = look.z / length;
      const side = this.stage.hand(athlete);
      const away = Math.max(0, x * rightZ - z * rightX);
      const aside = (0.18 + 0.32 * away) * side;
      const phase = athlete.swing > 0 ? Math.sin((1 - athlete.swing / SWING) * Math.PI) : 0;
      const ahead = 0.28 - 0.2 * phase;
      stick.position.set(
        feet.x + x * ahead + rightX * aside,
        feet.y + 0.3 + 0.25 * phase,
        feet.z + z * ahead + rightZ * aside,
      );
      stick.quaternion.copy(this.stage.facing);
      stick.rotateZ(0.8 * phase * side);
      stick.scale.x = side;
    });
  }
}
