// Shows the chosen animal in its corner of the arena while the lobby is open, or a group of animals to players who can
// only watch. The camera moves slowly before them.
import { Color, type Group, Object3D, type PerspectiveCamera, Vector3 } from "three";
import { BlockChar } from "../../../kit/figures/block-char";
import { CharTroupe } from "../../../kit/figures/char-troupe";
import type { Vec3 } from "../../../level/level-def";
import { STRIKE_TEAM_COLOURS } from "../roster";
import { AGENT_BODY } from "../rules/agent";
import type { StrikeArena } from "../rules/arena";
import { OUTLINE_MATERIALS } from "./outlines";
import type { HeldId } from "./weapon-models";
import { WeaponRack } from "./weapon-rack";

const LOOK_HEIGHT = 0.85;
/** Where the camera is for one animal and for the group. `aside` and `lower` tell how far the picture's middle is from
 * the animal, which leaves room for the card beside or below it. */
const SHOTS = {
  one: {
    wide: { fov: 40, distance: 4.4, above: 0.7, aside: 1.3, lower: 0, sway: 0.6 },
    upright: { fov: 40, distance: 7, above: 0.7, aside: 0, lower: 1.55, sway: 0.6 },
  },
  group: {
    wide: { fov: 40, distance: 4.7, above: 0.8, aside: 0, lower: -0.35, sway: 0.12 },
    upright: { fov: 62, distance: 5.6, above: 3, aside: 0, lower: -1.15, sway: 0.06 },
  },
} as const;
const SWAY_SPEED = 0.35;
/** How far the group stands towards the open side of its place, so that the market is behind it. */
const GROUP_AHEAD = 4;
/** The chosen animal's colours are brighter than in a match, since it may have the sun behind it. */
const BRIGHT = new Color(1.3, 1.27, 1.2);
const PLAIN = new Color(1, 1, 1);
/** Angle by which the chosen animal turns away from the camera. */
const TURN = 0.35;
const EYES = 1.6;
const FARTHEST = 8;
const DIRECTIONS = [Math.PI, Math.PI / 2, -Math.PI / 2, 0];

interface Place {
  readonly sheet: string;
  readonly held: HeldId;
  /** Distances to the right of the group's middle and behind it. An upright window has room for two rows. */
  readonly wide: readonly [right: number, behind: number];
  readonly upright: readonly [right: number, behind: number];
  /** Angle by which the figure turns away from the camera. */
  readonly turn: number;
}

const GROUP: readonly Place[] = [
  { sheet: "rato", held: "rifle", wide: [0, 0], upright: [-0.7, -1], turn: 0.35 },
  { sheet: "esquilo", held: "smg", wide: [-1.3, 0.7], upright: [0.7, -1], turn: 0 },
  { sheet: "rato_rei", held: "escopeta", wide: [1.3, 0.7], upright: [0, 1.7], turn: -0.1 },
  { sheet: "rato_preto", held: "pistola", wide: [-2.6, 1.2], upright: [-1.38, 1.5], turn: 0.5 },
  { sheet: "macaco", held: "sniper", wide: [2.6, 1.2], upright: [1.45, 1.75], turn: -0.4 },
];

/** The middle of the place where attackers start. */
function findAnchor({ depth, minX, minZ, spawns, width, zones }: StrikeArena): Vector3 {
  const zone = zones.atk;
  if (zone) return new Vector3(Math.round((zone.x0 + zone.x1) / 2), 0.5, Math.round((zone.z0 + zone.z1) / 2));
  return spawns.atk[0] ? new Vector3(...spawns.atk[0]) : new Vector3(minX + width / 2, 0.5, minZ + depth / 2);
}

/** The direction in which the camera has most room. */
function freestWay(arena: StrikeArena, { x, z }: Vector3): number {
  let best = -1;
  let angle = 0;
  for (const each of DIRECTIONS) {
    const way: Vec3 = [Math.sin(each), 0, Math.cos(each)];
    const free = arena.rayWorld([x, EYES, z], way, FARTHEST);
    if (free <= best + 0.5) continue;
    best = free;
    angle = each;
  }
  return angle;
}

const shape = ({ aspect }: PerspectiveCamera) => (aspect < 1 ? "upright" : "wide");

export class LobbyView {
  private readonly start: Vector3;
  private readonly freeWay: number;
  /** Where the animals stand, and the direction from there to the camera. */
  private readonly anchor = new Vector3();
  private angle = 0;
  private readonly target = new Vector3();
  /** The sheet of the animal that is shown; null for the group. */
  private sheet: string | null = null;
  private chars: BlockChar[] = [];
  private troupe: CharTroupe | null = null;
  private rack: WeaponRack | null = null;
  private time = 0;

  constructor(
    private readonly root: Group,
    private readonly cam3d: PerspectiveCamera,
    private readonly focus: Vector3,
    arena: StrikeArena,
    private readonly height: number,
  ) {
    this.start = findAnchor(arena);
    this.freeWay = freestWay(arena, this.start);
  }

  /** Shows the animal of this sheet, or the group for null. */
  update(dt: number, sheet: string | null): void {
    this.time += dt;
    if (this.chars.length === 0 || this.sheet !== sheet) this.show(sheet);
    for (const char of this.chars) {
      char.aim = 0.15 * Math.sin(0.8 * this.time) - 0.1;
      char.update(dt);
    }
    this.arrange();
    this.placeCamera();
  }

  clear(): void {
    for (const char of this.chars) char.dispose();
    this.chars = [];
    this.troupe?.dispose();
    this.rack?.dispose();
    this.troupe = this.rack = null;
  }

  private show(sheet: string | null): void {
    this.clear();
    this.sheet = sheet;
    this.angle = this.freeWay;
    this.anchor.copy(this.start);
    if (sheet === null) {
      this.angle += Math.PI;
      this.anchor.x += GROUP_AHEAD * Math.sin(this.freeWay);
      this.anchor.z += GROUP_AHEAD * Math.cos(this.freeWay);
    }
    const places = sheet === null ? GROUP : [{ ...GROUP[0], sheet, turn: TURN }];
    const holders = places.map((place) => ({ grip: new Object3D(), held: place.held, shown: true }));
    this.chars = places.map((place, i) => this.makeChar(place, holders[i].grip));
    // The figures are drawn in the same way as in a match, so that the graphics card is prepared when one begins.
    this.troupe = new CharTroupe(
      this.chars.map((char) => ({
        char,
        band: STRIKE_TEAM_COLOURS[0],
        outline: null,
        tint: sheet === null ? PLAIN : BRIGHT,
        shines: false,
        opacity: 1,
      })),
      OUTLINE_MATERIALS.throughWalls,
    );
    this.rack = new WeaponRack(holders);
    this.root.add(...this.chars.map(({ root }) => root), this.troupe, this.rack);
  }

  private makeChar({ sheet, turn }: Place, grip: Object3D): BlockChar {
    const char = new BlockChar(sheet, this.sheet === null ? AGENT_BODY.h : this.height);
    char.holdItem(grip);
    char.play("idle");
    char.face(this.angle + turn);
    return char;
  }

  /** Puts the animals where they belong in a window of this shape. */
  private arrange(): void {
    const { anchor, angle, cam3d, chars } = this;
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
    for (let i = 0; i < chars.length; i++) {
      const [right, behind] = this.sheet === null ? GROUP[i][shape(cam3d)] : [0, 0];
      const { position } = chars[i].root;
      position.copy(anchor);
      position.x += right * cos - behind * sin;
      position.z -= right * sin + behind * cos;
    }
  }

  private placeCamera(): void {
    const { cam3d, focus, target } = this;
    const shots = SHOTS[this.sheet === null ? "group" : "one"];
    const { above, aside, distance, fov, lower, sway } = shots[shape(cam3d)];
    const orbit = this.angle + sway * Math.sin(SWAY_SPEED * this.time);
    const [sin, cos] = [Math.sin(orbit), Math.cos(orbit)];
    focus.copy(this.anchor).y += LOOK_HEIGHT;
    cam3d.position.set(focus.x + distance * sin, focus.y + above, focus.z + distance * cos);
    cam3d.lookAt(target.set(focus.x - aside * cos, focus.y - lower, focus.z + aside * sin));
    cam3d.fov = fov;
    cam3d.updateProjectionMatrix();
  }
}
