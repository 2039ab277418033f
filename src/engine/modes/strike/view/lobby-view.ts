// Shows the chosen animal in its corner of the arena while the lobby is open. The camera moves slowly before it.
import { type Group, Object3D, type PerspectiveCamera, Vector3 } from "three";
import { BlockChar } from "../../../kit/figures/block-char";
import { CharTroupe } from "../../../kit/figures/char-troupe";
import type { Vec3 } from "../../../level/level-def";
import { STRIKE_TEAM_COLOURS } from "../roster";
import type { StrikeArena } from "../rules/arena";
import { OUTLINE_MATERIALS } from "./outlines";
import { WeaponRack } from "./weapon-rack";

const FOV = 40;
const DISTANCE = 4.4;
const LOOK_HEIGHT = 0.85;
const ABOVE = 0.7;
/** How far the figure is beside the picture's middle, where the card is. */
const ASIDE = 1.3;
/** In an upright window the figure is above the card and farther away. */
const UPRIGHT = { distance: 7, lower: 1.55 };
const SWAY = { angle: 0.6, speed: 0.35 };
/** Angle by which the figure turns away from the camera. */
const TURN = 0.75;
const EYES = 1.6;
const FARTHEST = 8;
const DIRECTIONS = [Math.PI, Math.PI / 2, -Math.PI / 2, 0];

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

export class LobbyView {
  private readonly anchor: Vector3;
  private readonly angle: number;
  private readonly target = new Vector3();
  private preview: BlockChar | null = null;
  private troupe: CharTroupe | null = null;
  private rack: WeaponRack | null = null;
  private time = 0;

  constructor(
    private readonly root: Group,
    private readonly camera: PerspectiveCamera,
    private readonly focus: Vector3,
    arena: StrikeArena,
    private readonly height: number,
  ) {
    this.anchor = findAnchor(arena);
    this.angle = freestWay(arena, this.anchor);
  }

  update(dt: number, sheet: string): void {
    this.time += dt;
    const preview = this.show(sheet);
    preview.play("idle");
    preview.aim = 0.15 * Math.sin(0.8 * this.time) - 0.1;
    preview.update(dt);
    preview.face(this.angle + TURN);
    this.placeCamera();
  }

  clear(): void {
    this.preview?.dispose();
    this.troupe?.dispose();
    this.rack?.dispose();
    this.preview = this.troupe = this.rack = null;
  }

  private show(sheet: string): BlockChar {
    if (this.preview?.sheet === sheet) return this.preview;
    this.clear();
    const preview = new BlockChar(sheet, this.height);
    const grip = new Object3D();
    preview.holdItem(grip);
    preview.root.position.copy(this.anchor);
    // The figure is drawn in the same way as in a match, so that the graphics card is prepared when one begins.
    this.troupe = new CharTroupe(
      [
        {
          char: preview,
          band: STRIKE_TEAM_COLOURS[0],
          outline: null,
          tint: "#ffffff",
          shines: false,
          opacity: 1,
        },
      ],
      OUTLINE_MATERIALS.throughWalls,
    );
    this.rack = new WeaponRack([{ grip, held: "rifle", shown: true }]);
    this.root.add(preview.root, this.troupe, this.rack);
    this.preview = preview;
    return preview;
  }

  private placeCamera(): void {
    const { camera, focus, target } = this;
    const orbit = this.angle + SWAY.angle * Math.sin(SWAY.speed * this.time);
    const [sin, cos] = [Math.sin(orbit), Math.cos(orbit)];
    focus.copy(this.anchor).y += LOOK_HEIGHT;
    const upright = camera.aspect < 1;
    const distance = upright ? UPRIGHT.distance : DISTANCE;
    const aside = upright ? 0 : ASIDE;
    camera.position.set(focus.x + distance * sin, focus.y + ABOVE, focus.z + distance * cos);
    camera.lookAt(
      target.set(focus.x - aside * cos, focus.y - (upright ? UPRIGHT.lower : 0), focus.z + aside * sin),
    );
    camera.fov = FOV;
    camera.updateProjectionMatrix();
  }
}
