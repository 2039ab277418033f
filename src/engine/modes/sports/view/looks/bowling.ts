// The looks of bowling: three lanes in a hall without a roof. The middle one is played on.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  Float32BufferAttribute,
  type Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  Shape,
  ShapeGeometry,
  SphereGeometry,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { type BowlingSport, LANE } from "../../rules/bowling";
import type { Court } from "../court";
import type { MovingPart, SportLook, Stage } from "../sport-look";
import { addLounge } from "./bowling-lounge";

/** The lanes run up to the light behind the pins. */
const LENGTH = 15.25;
const MIDDLE = -0.375;
const WIDTH = 2 * LANE.width;
const HALL = 5.82;
/** The shelf on which the balls come back. */
const SHELF = { x: -4.6, z: 4.4, length: 3, height: 0.5, width: 0.7 };
const BALLS = ["#7a4fc0", "#e8503c", "#3fa0e0", "#f0b030", "#40b070"];
/** The carpet on the hall's floor, with dots and triangles. */
const CARPET = { x: -3.5, z: 4, length: 22, width: 19, colour: "#463a78" };
const CONFETTI = { apart: 1.3, colours: ["#ff8a5a", "#5ad0c0", "#ffd05a", "#8a78e0"] };
const GOLD = new Color("#ffd84a");
const HOT = new Color("#ff7a3a");
/** The places of the marks on the lane, which form an arrow. */
const DARTS = [-2, -1, 0, 1, 2].map((n) => ({ x: -1.6 + (2 - Math.abs(n)) * 0.45, z: n * 0.22 }));

const PIN = { width: 0.36, height: 0.83, lying: 0.15 };
/** The light behind the pins, in strips from the floor up. Only the lane that is played on is lit. */
const GLOW = { x: 7.28, strip: 0.3, lit: ["#7ff0e4", "#3cc4cf", "#2790b4", "#1f6394"], dark: "#2c2752" };
/** The bar for the power stands to the left of the bowler, since ball and arrow are on his right. */
const BAR = { width: 0.26, height: 1.5, edge: 0.08, frame: 0.16, aside: -0.85, up: 1 };

export const BOWLING_LOOK: SportLook<BowlingSport> = {
  viewH: 8,
  sheetKey: "bola_boliche",
  ballSize: 0.36,
  ballFrames: 4,
  court(court, spectators) {
    layCarpet(court);
    addShelf(court);
    addLounge(court, spectators);
    for (const lane of [-1, 0, 1]) addLane(court, lane * LANE.apart, lane === 0 ? "#ffffff" : "#c8c0b0");
    for (const { x, z } of DARTS) {
      court.flat(new CircleGeometry(0.13, 3).scale(1.8, 1, 1), x, z, {
        colour: "#5a3220",
        opacity: 1,
        y: 0.014,
      });
    }
    court.mark(LANE.foul, 0, 0.05, WIDTH, { colour: "#d8443a", opacity: 1, y: 0.014 });
    court.box(7.4, 0.7, 0, [0.2, 1.4, HALL], "#1a1a22");
    for (const lane of [-1, 0, 1]) addGlow(court, lane);
    court.pictured(7.1, 1.4, 0, [HALL, 0.5, 0.4], "mascara_boliche", [6, 1], true);
  },
  parts: (stage) => [new Pins(stage), new AimArrow(stage), new PowerBar(stage)],
};

function addGlow(court: Court, lane: number): void {
  const { dark, lit, strip, x } = GLOW;
  lit.forEach((colour, i) => {
    const y = (i + 0.5) * strip;
    court.box(x, y, lane * LANE.apart, [0.06, strip, LANE.apart - 0.16], lane === 0 ? colour : dark);
  });
}

function layCarpet(court: Court): void {
  const { x, z, length, width, colour } = CARPET;
  court.floor("", length, width, { x, z, y: 0.003, tint: colour });
  const { apart, colours } = CONFETTI;
  let n = 0;
  for (let atX = x - length / 2 + 1; atX < x + length / 2; atX += apart) {
    for (let atZ = z - width / 2 + 1; atZ < z + width / 2; atZ += apart) {
      n++;
      if (Math.abs(atZ) < HALL / 2 + 0.2) continue;
      const shape = new CircleGeometry(0.13, n % 3 === 0 ? 3 : 8).rotateZ(n);
      const paint = { colour: colours[(n * 7) % colours.length], opacity: 0.5, y: 0.006 };
      court.flat(shape, atX + 0.4 * Math.sin(5 * n), atZ + 0.4 * Math.cos(3 * n), paint);
    }
  }
}

function addShelf(court: Court): void {
  const { x, z, length, height, width } = SHELF;
  court.box(x, height / 2, z, [length, height, width], "#d8443a");
  court.box(x, height + 0.04, z, [length + 0.12, 0.08, width + 0.12], "#fff0d8");
  BALLS.forEach((colour, i) => {
    const ball = new SphereGeometry(0.22, 10, 8);
    court.solid(ball.translate(x + (i - 2) * 0.54, height + 0.28, z), colour);
  });
}

function addLane(court: Court, z: number, tint: string): void {
  court.floor("pista_boliche", LENGTH, WIDTH, {
    repeat: [LENGTH / 2, WIDTH / 2],
    tint,
    x: MIDDLE,
    z,
    y: 0.01,
  });
  for (const side of [-1, 1]) {
    court.mark(MIDDLE, z + side * LANE.gutter, LENGTH, 0.26, { colour: "#3a3a46", opacity: 1, y: 0.008 });
  }
}

class Pins implements MovingPart {
  private readonly billboards: readonly Mesh[];

  constructor(private readonly stage: Stage<BowlingSport>) {
    const { pins } = stage.match.deck;
    this.billboards = pins.map(() => stage.court.billboard("pino", PIN.width, PIN.height, 2));
  }

  update(): void {
    const { match, facing } = this.stage;
    match.deck.pins.forEach(({ x, z, up, gone, rot }, i) => {
      const billboard = this.billboards[i];
      billboard.visible = !gone;
      billboard.position.set(x, up ? PIN.height / 2 : PIN.lying, z);
      billboard.quaternion.copy(facing);
      if (!up) billboard.rotateZ(Math.PI / 2 + rot);
    });
  }
}

/** The arrow on the lane before the bowler. It swings to show the direction, and its length shows the power. */
class AimArrow implements MovingPart {
  private readonly arrow: Mesh<BufferGeometry, MeshBasicMaterial>;

  constructor(private readonly stage: Stage<BowlingSport>) {
    const look = new MeshBasicMaterial({ opacity: 0.85, vertexColors: true });
    this.arrow = stage.court.sign(arrowShape(), look, 2);
  }

  update(): void {
    const { match } = this.stage;
    const { arrow } = this;
    arrow.visible = match.state === "serve";
    if (!arrow.visible) return;
    const feet = this.stage.feet(match.server!);
    const powered = match.phase === "power";
    arrow.position.set(feet.x + 0.5, 0.012, feet.z);
    arrow.rotation.y = -match.angle;
    arrow.scale.x = powered ? 0.6 + 0.8 * match.power : 1;
    arrow.material.color.copy(powered ? HOT : GOLD);
  }
}

/** The shape of the arrow. It has a dark edge, since gold can hardly be seen on wood. */
function arrowShape(): BufferGeometry {
  return mergeGeometries([shaded(arrowOutline(0.045), 0.12), shaded(arrowOutline(0), 1)]);
}

function arrowOutline(rim: number): ShapeGeometry {
  const shaft = 0.06 + rim;
  const head = 0.16 + 1.8 * rim;
  const neck = 1.6 - rim;
  const shape = new Shape();
  shape
    .moveTo(-rim, -shaft)
    .lineTo(neck, -shaft)
    .lineTo(neck, -head)
    .lineTo(1.95 + 2 * rim, 0);
  shape.lineTo(neck, head).lineTo(neck, shaft).lineTo(-rim, shaft);
  return new ShapeGeometry(shape);
}

function shaded(shape: ShapeGeometry, light: number): ShapeGeometry {
  const corners = shape.getAttribute("position").count;
  return shape.setAttribute("color", new Float32BufferAttribute(new Array(3 * corners).fill(light), 3));
}

/** The bar beside the bowler that shows the power. It fills from below, and is green when weak and red when full. */
class PowerBar implements MovingPart {
  private readonly frame: Mesh;
  private readonly back: Mesh;
  private readonly bar: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private readonly up = new Vector3();

  constructor(private readonly stage: Stage<BowlingSport>) {
    const { width, height } = BAR;
    const plate = (margin: number, color: string, order: number) =>
      // A sign lies on the ground, but these two must stand upright.
      stage.court.sign(
        new PlaneGeometry(width + margin, height + margin).rotateX(Math.PI / 2),
        new MeshBasicMaterial({ color, depthTest: false }),
        order,
      );
    this.frame = plate(BAR.frame, "#fffaf0", 5);
    this.back = plate(BAR.edge, "#22222a", 6);
    this.bar = plate(0, "#ffffff", 7) as Mesh<PlaneGeometry, MeshBasicMaterial>;
  }

  update(yaw: number): void {
    const { match, facing } = this.stage;
    const { back, bar, frame, up } = this;
    frame.visible = back.visible = bar.visible = match.state === "serve" && match.phase === "power";
    if (!bar.visible) return;
    const feet = this.stage.feet(match.server!);
    back.position.set(feet.x + Math.cos(yaw) * BAR.aside, BAR.up, feet.z - Math.sin(yaw) * BAR.aside);
    back.quaternion.copy(facing);
    frame.position.copy(back.position);
    frame.quaternion.copy(facing);
    bar.quaternion.copy(facing);
    bar.scale.y = Math.max(0.02, match.power);
    up.set(0, 1, 0).applyQuaternion(facing);
    bar.position.copy(back.position).addScaledVector(up, (-BAR.height / 2) * (1 - bar.scale.y));
    bar.material.color.setHSL(0.3 * (1 - match.power), 0.9, 0.55);
  }
}
