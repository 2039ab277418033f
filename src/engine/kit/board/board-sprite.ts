// A figure of a board game or an athlete: a flat picture with a line round it. It can carry a badge and a sign of its
// kind, and leaves the board by itself after it has fallen.
import {
  type Camera,
  type ColorRepresentation,
  type Mesh,
  Sprite,
  SpriteMaterial,
  type Vector2,
  Vector3,
} from "three";
import { Billboard, boardFooting, type Footing } from "../figures/billboard";
import { SHEET_SIZE, sheetAnims } from "../figures/sheet-frames";
import { addSpriteOutline } from "../figures/sprite-outline";
import { boardPrefs } from "./board-prefs";
import { BOARD_SHEETS, figureCovers, figureTop } from "./board-sheets";
import { emojiBadgeTexture } from "./emoji-badge";
import { PieceTypeIcon } from "./piece-type-icon";

const BOARD_ANIMS = sheetAnims(14, 14);
const AWAY = new Vector3();
const ABOVE_HEAD = 0.27;
const BADGE = { disc: "#2b1f45", rim: "#ffd23f" };
/** Seconds that a figure stands still before it turns to the viewer. Between two leaps it looks ahead. */
const TURN_AFTER = 0.25;
/** Seconds that a fallen figure lies still, and the rate at which it fades afterwards. */
const REST_SECONDS = 0.25;
const FADES_PER_SECOND = 2.5;
/** How much farther from the camera a fallen figure lies, since its attacker comes to stand on the same place. */
const BEHIND = 0.1;

export interface BoardSpriteOptions {
  /** Height in world units. */
  readonly h: number;
  /** What the figure stands on, as far as it differs from other figures of its height. */
  readonly footing?: Partial<Footing>;
  readonly tint?: ColorRepresentation;
  /** Colour of the ring under the figure. Without it the figure never has a ring. */
  readonly ring?: ColorRepresentation;
  /** How much nearer to the viewer than its place the figure stands. */
  readonly forward?: number;
  /** An emoji or a short text over the figure's head. */
  readonly badge?: string;
  /** False for figures that are no pieces, so that no sign tells their kind. */
  readonly sign?: false;
}

export class BoardSprite extends Billboard {
  /** Set with the animation `death`. The figure then fades, and is `dead` once it can't be seen. */
  dying = false;
  dead = false;

  private badge: Sprite | null = null;
  private readonly typeIcon = new PieceTypeIcon(this);
  /** Whether the figure may ever have a ring. */
  private readonly ringable: boolean;
  private readonly forward: number;

  constructor(
    public sheet: string,
    options: BoardSpriteOptions,
  ) {
    const footing = { ...boardFooting(options.h), ...options.footing };
    super(BOARD_SHEETS.texture(sheet), options.h, BOARD_ANIMS, footing);
    const line = sheet.endsWith("_escuro") ? "#fff3d6" : "#2b1a12";
    addSpriteOutline(this.mesh.material, line, SHEET_SIZE, () => boardPrefs().outline);
    this.ringable = options.ring !== undefined;
    this.forward = options.forward ?? 0;
    if (options.ring !== undefined) super.setRing(options.ring);
    if (options.tint !== undefined) this.setTint(options.tint);
    if (options.badge) this.setBadge(options.badge);
    if (options.sign !== false) this.typeIcon.set(sheet);
  }

  /** The mesh that a pointer's ray can hit. */
  get pickMesh(): Mesh {
    return this.mesh;
  }

  /** Share of the picture's height that the figure fills. */
  get top(): number {
    return figureTop(this.sheet);
  }

  /** Whether the figure covers this place of its frame. The rest is air. */
  covers({ x, y }: Vector2): boolean {
    return figureCovers(this.sheet, this.row, x, y);
  }

  /** The sound that the figure makes when it is struck. */
  get squeak(): string {
    return "chess_squeak";
  }

  setSheet(key: string): void {
    this.sheet = key;
    this.showSheet(BOARD_SHEETS.texture(key));
    this.typeIcon.set(key);
  }

  /** Multiplies the picture's colours by this one. */
  setTint(colour: ColorRepresentation): void {
    this.mesh.material.color.set(colour);
  }

  override setRing(colour: ColorRepresentation | null): void {
    if (this.ringable) super.setRing(colour);
  }

  /** Turns a figure that stands still towards the viewer. `yaw` is the camera's. */
  turnToViewer(yaw: number, atOnce = false): void {
    if (atOnce || (this.anim === "idle" && this.animT > TURN_AFTER))
      this.facing.set(Math.sin(yaw), Math.cos(yaw));
  }

  /** Sets the badge; an empty text removes it. */
  setBadge(text: string): void {
    this.dropBadge();
    if (!text) return;
    const map = emojiBadgeTexture(text, 64, BADGE.disc, BADGE.rim);
    this.badge = new Sprite(new SpriteMaterial({ map, depthTest: false, transparent: true }));
    this.badge.scale.setScalar(0.42);
    this.badge.renderOrder = 4;
    this.placeBadge(this.badge);
    this.root.add(this.badge);
  }

  setGhost(alpha: number): void {
    this.fade = alpha;
  }

  override update(dt: number, camera: Camera, yaw: number): void {
    if (this.dying) this.leave(dt);
    super.update(dt, camera, yaw);
    const { position } = this.mesh;
    const { aside } = this.typeIcon;
    const x = -aside * Math.cos(yaw);
    const z = aside * Math.sin(yaw);
    this.ground.position.set(x, 0, z);
    position.x = x + this.forward * Math.sin(yaw);
    position.z = z + this.forward * Math.cos(yaw);
    if (this.dying) position.addScaledVector(camera.getWorldDirection(AWAY), BEHIND);
    if (this.badge) this.placeBadge(this.badge);
    this.typeIcon.update(yaw, this.dying);
  }

  override dispose(): void {
    super.dispose();
    this.dropBadge();
  }

  private leave(dt: number): void {
    super.setRing(null);
    const still = this.animT + dt - this.length - REST_SECONDS;
    if (still <= 0) return;
    this.fade = Math.max(0, 1 - still * FADES_PER_SECOND);
    this.dead = this.fade === 0;
  }

  /** Puts the badge above the head as the viewer sees it. Seen from high up, a badge straight above the figure would
   * cover its face. */
  protected placeBadge(badge: Sprite): void {
    const above = this.height * this.top + ABOVE_HEAD;
    badge.position.set(0, above, 0).applyQuaternion(this.mesh.quaternion).add(this.mesh.position);
  }

  private dropBadge(): void {
    if (!this.badge) return;
    this.badge.removeFromParent();
    this.badge.material.map?.dispose();
    this.badge.material.dispose();
    this.badge = null;
  }
}
