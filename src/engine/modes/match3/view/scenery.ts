// Draws what lies behind the board: sky, hills and clouds, and the animals that rise behind the title.
import { makeRng } from "../../../core/random";
import { ANIMAL_PICTURES } from "./animals";
import { prepare, star } from "./shapes";
import { type Match3Land, type Match3Theme, themeOf } from "./themes";

type Context = CanvasRenderingContext2D;

const CLOUDS = 4;
const CLOUD = { width: 172, height: 70, middle: [78, 40] } as const;
const NIGHT_CLOUD = 0.3;
const FLOATING = 14;

/** The animals that watch from both sides of the board. They sit low and between the things of the land, which still
 * show. `aside` tells how far from the window's edge each one sits, as a share of the free room, and `foot` how low, as
 * a share of the window. */
const WATCHERS = [
  { aside: 0.64, foot: 0.96, size: 0.7 },
  { aside: 0.35, foot: 0.985, size: 1 },
] as const;
/** Where the board leaves less room than this beside it, nobody watches. */
const LEAST_ROOM = 130;

export class Scenery {
  private land: HTMLCanvasElement | null = null;
  private cloud: HTMLCanvasElement | null = null;
  private width = 0;
  private height = 0;

  private readonly isNight: boolean;

  constructor(private readonly name: Match3Land) {
    this.isNight = themeOf(name).stars !== undefined;
  }

  fit(width: number, height: number, ratio: number): void {
    this.width = width;
    this.height = height;
    this.land = prepare(width, height, ratio, (context) => paintLand(context, width, height, this.name));
    this.cloud = prepare(CLOUD.width, CLOUD.height, ratio, paintCloud);
  }

  draw(context: Context, time: number): void {
    const { width, height, land, cloud } = this;
    if (!land || !cloud) return;
    context.drawImage(land, 0, 0, width, height);
    context.globalAlpha = this.isNight ? NIGHT_CLOUD : 1;
    for (let i = 0; i < CLOUDS; i++) {
      const x = ((time * (8 + 3 * i) + 380 * i) % (width + 300)) - 150;
      const y = height * (0.08 + 0.07 * i);
      context.drawImage(cloud, x - CLOUD.middle[0], y - CLOUD.middle[1], CLOUD.width, CLOUD.height);
    }
    context.globalAlpha = 1;
  }

  /** Draws animals on the hills beside the board. They hop while `joy`, from 0 to 1, lasts. `room` is how wide the
   * window is on each side of the board. */
  drawWatchers(context: Context, time: number, joy: number, room: number, animals: readonly string[]): void {
    if (room < LEAST_ROOM) return;
    const { width, height } = this;
    const largest = Math.min(0.36 * room, 0.15 * height);
    for (let i = 0; i < 2 * WATCHERS.length; i++) {
      const { aside, foot, size } = WATCHERS[i >> 1];
      const picture = ANIMAL_PICTURES.image(animals[i % animals.length]);
      if (!picture) continue;
      const wide = size * largest;
      const tall = (wide * picture.naturalHeight) / picture.naturalWidth;
      const x = i % 2 === 0 ? aside * room : width - aside * room;
      const y = foot * height;
      const hop = joy * Math.abs(Math.sin(9 * time + 2 * i));
      const breath = 0.02 * Math.sin(2 * time + 2 * i);
      context.fillStyle = SHADOW;
      ellipse(context, x, y, (0.46 - 0.12 * hop) * wide, 0.09 * wide);
      context.drawImage(
        picture,
        x - (0.5 - breath / 2) * wide,
        y - (1 + breath + 0.25 * hop) * tall,
        (1 - breath) * wide,
        (1 + breath) * tall,
      );
    }
  }

  /** Draws the animals that rise behind the title again and again. */
  drawFloating(context: Context, time: number, animals: readonly string[]): void {
    const { width, height } = this;
    context.save();
    context.globalAlpha = 0.85;
    for (let i = 0; i < FLOATING; i++) {
      const picture = ANIMAL_PICTURES.image(animals[i % animals.length]);
      if (!picture) continue;
      const size = 46 + 14 * (i % 4);
      const tall = (size * picture.naturalHeight) / picture.naturalWidth;
      const x = (((137.5 * i) % 100) / 100) * width + 18 * Math.sin(time + i);
      const y = height + 80 - ((time * (18 + 7 * (i % 5)) + 97 * i) % (height + 160));
      context.translate(x, y);
      context.rotate(0.25 * Math.sin(0.8 * time + i));
      context.drawImage(picture, -size / 2, -tall / 2, size, tall);
      context.rotate(-0.25 * Math.sin(0.8 * time + i));
      context.translate(-x, -y);
    }
    context.restore();
  }
}

function ellipse(context: Context, x: number, y: number, rx: number, ry: number): void {
  context.beginPath();
  context.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  context.fill();
}

interface Hill {
  /** The middle and the radii of the hill, as shares of the window. */
  readonly x: number;
  readonly y: number;
  readonly rx: number;
  readonly ry: number;
}

/** How far below the ridge things stand, as a share of the window. The board would hide them on the ridge itself. */
const BELOW_RIDGE = 0.075;

/** Things never get smaller than this, or they would be lost beside the board of a phone that is held sideways. */
const SMALLEST_THING = 0.85;

/** Pale hills on the horizon. */
const RANGE: readonly Hill[] = [
  { x: 0.04, y: 1, rx: 0.26, ry: 0.36 },
  { x: 0.34, y: 1, rx: 0.24, ry: 0.27 },
  { x: 0.62, y: 1, rx: 0.22, ry: 0.3 },
  { x: 0.94, y: 1, rx: 0.3, ry: 0.4 },
];
const TUFTS = 46;
const LIGHT = "rgba(255,255,255,0.5)";
const SHADE = "rgba(20,50,60,0.25)";
const SHADOW = "rgba(20,30,60,0.28)";

const FAR_HILL: Hill = { x: 0.2, y: 1.02, rx: 0.6, ry: 0.22 };
const NEAR_HILL: Hill = { x: 0.85, y: 1.05, rx: 0.65, ry: 0.2 };

function paintLand(context: Context, width: number, height: number, name: Match3Land): void {
  const { sky, hill, hill2, near, far, range = hill2, stars = 0 } = themeOf(name);
  const gradient = context.createLinearGradient(0, 0, 0, height);
  gradient.addColorStop(0, sky[0]);
  gradient.addColorStop(1, sky[1]);
  context.fillStyle = gradient;
  context.fillRect(0, 0, width, height);
  if (stars > 0) paintNight(context, width, height, stars);
  else paintSun(context, width, height);
  paintRange(context, width, height, range);
  const rise = ({ x, y, rx, ry }: Hill, colour: string, things: Match3Theme["near"]) => {
    context.fillStyle = colour;
    ellipse(context, x * width, y * height, rx * width, ry * height);
    paintTufts(context, width, height, { x, y, rx, ry });
    for (const { thing, at, scale } of things) {
      const top = y - ry * Math.sqrt(1 - ((at - x) / rx) ** 2);
      const size = scale * Math.min(1.3, Math.max(SMALLEST_THING, height / 800));
      context.save();
      context.translate(at * width, (top + BELOW_RIDGE) * height);
      context.scale(size, size);
      thing(context);
      context.restore();
    }
  };
  rise(FAR_HILL, hill2, far);
  rise(NEAR_HILL, hill, near);
}

function paintSun(context: Context, width: number, height: number): void {
  const [x, y] = [0.12 * width, 0.27 * height];
  for (const [radius, colour] of [
    [62, "rgba(255,255,255,0.16)"],
    [46, "rgba(255,255,255,0.2)"],
    [32, "#fff4b8"],
  ] as const) {
    context.fillStyle = colour;
    ellipse(context, x, y, radius, radius);
  }
}

/** Paints the range with trees along its ridge. It is one path, since overlaps would be darker otherwise. */
function paintRange(context: Context, width: number, height: number, colour: string): void {
  const rng = makeRng(3);
  context.beginPath();
  for (const { x, y, rx, ry } of RANGE) {
    context.moveTo((x + rx) * width, y * height);
    context.ellipse(x * width, y * height, rx * width, ry * height, 0, 0, 2 * Math.PI);
    for (let i = 0; i < 16; i++) {
      const angle = Math.PI * (1.15 + 0.7 * rng());
      const radius = (6 + 8 * rng()) * Math.max(0.9, height / 600);
      const at = (x + rx * Math.cos(angle)) * width;
      const top = (y + ry * Math.sin(angle)) * height;
      context.moveTo(at + radius, top);
      context.ellipse(at, top, radius, 1.25 * radius, 0, 0, 2 * Math.PI);
    }
  }
  context.fillStyle = colour;
  context.globalAlpha = 0.34;
  context.fill();
  context.globalAlpha = 1;
}

/** Paints a bright ridge and short strokes of light and shade on a hill. */
function paintTufts(context: Context, width: number, height: number, { x, y, rx, ry }: Hill): void {
  const rng = makeRng(11);
  context.save();
  // Light of this kind is weaker on dark hills.
  context.globalCompositeOperation = "overlay";
  context.lineCap = "round";
  context.lineWidth = 4;
  context.strokeStyle = LIGHT;
  context.beginPath();
  context.ellipse(x * width, y * height, rx * width, ry * height - 2, 0, Math.PI, 2 * Math.PI);
  context.stroke();
  context.lineWidth = 2.5;
  for (let i = 0; i < TUFTS; i++) {
    const aside = 1.9 * rng() - 0.95;
    const ridge = y - ry * Math.sqrt(1 - aside ** 2);
    const at = (x + rx * aside) * width;
    const top = (ridge + 0.02 + (1 - ridge) * rng()) * height;
    context.strokeStyle = i % 3 === 0 ? LIGHT : SHADE;
    context.beginPath();
    context.moveTo(at - 5, top);
    context.quadraticCurveTo(at, top - 4, at + 5, top);
    context.stroke();
  }
  context.restore();
}

function paintNight(context: Context, width: number, height: number, stars: number): void {
  const rng = makeRng(7);
  context.fillStyle = "#ffffff";
  for (let i = 0; i < stars; i++) {
    context.globalAlpha = 0.25 + 0.6 * rng();
    star(context, rng() * width, rng() * 0.75 * height, 4, 1.5 + 3 * rng(), 0.8);
  }
  context.globalAlpha = 1;
  const [x, y] = [0.82 * width, 0.19 * height];
  context.fillStyle = "#fff2c0";
  ellipse(context, x, y, 26, 26);
  context.fillStyle = "#ecd9a0";
  for (const [dx, dy, radius] of [
    [-8, -6, 5],
    [7, 4, 7],
    [-5, 11, 4],
  ] as const) {
    ellipse(context, x + dx, y + dy, radius, radius);
  }
}

/** Paints a cloud over its shade. Each is one path, since it would be whiter where its parts overlap. */
function paintCloud(context: Context): void {
  const [x, y] = CLOUD.middle;
  for (const [colour, lower] of [
    ["rgba(150,195,235,0.35)", 6],
    ["rgba(255,255,255,0.72)", 0],
  ] as const) {
    context.fillStyle = colour;
    context.beginPath();
    for (const [dx, dy, rx, ry] of [
      [0, 0, 70, 22],
      [40, -12, 45, 22],
      [-35, -6, 38, 18],
    ] as const) {
      context.moveTo(x + dx + rx, y + dy + lower);
      context.ellipse(x + dx, y + dy + lower, rx, ry, 0, 0, 2 * Math.PI);
    }
    context.fill();
  }
}
