// The player's figure in the world, in one of five looks that the level chooses.
import { Color, Group, type InstancedMesh, Vector3 } from "three";
import { hasArt } from "../assets/art";
import { AnimatedModel, hasModel } from "../assets/models";
import { hasSheet, SheetSprite, sheetFrame } from "../assets/sheets";
import { TAU } from "../core/maths";
import { voxelFigure } from "./entities/voxel-figure";
import { freeBones } from "./model-meshes";
import { PlayerSprite, type ShatterPoint, type SpritePose } from "./player-sprite";

type AvatarModel = "sprite" | "lumo" | "fish" | "thimba" | "sheet";

export interface AvatarPose extends SpritePose {
  /** The direction in which a swimmer heads, in radians. */
  heading: number;
  moving: boolean;
  casting: boolean;
}

const PLAIN = new Color("#ffffff");
const HURT = new Color("#ff7070");
const FLASH_TIME = 0.3;
const POINTS = 70;
const FISH_COLORS = ["#f2a33a", "#ffd58a", "#c86a1a"];
const CLOTH_COLORS = ["#7e4dff", "#f4ead2", "#c9a8ff", "#3a2a4a"];

export class Avatar {
  readonly root = new Group();
  dead = false;

  private readonly lumo: PlayerSprite | null = null;
  private readonly fish: AnimatedModel | null = null;
  private readonly sheet: SheetSprite | null = null;
  private readonly image: InstancedMesh | null = null;
  private flashT = 0;
  private t = 0;

  constructor(
    readonly model: string,
    readonly halfH: number,
    readonly scale = 1,
    readonly key = "icon_player",
  ) {
    switch (drawnModel(model, key)) {
      case "lumo":
        // The sprite is scaled around the body's centre, so it gets a matching half height to stand on the ground.
        this.lumo = new PlayerSprite(halfH / scale);
        this.lumo.root.scale.setScalar(scale);
        this.root.add(this.lumo.root);
        break;
      case "fish":
        this.fish = new AnimatedModel("fish");
        this.fish.play("Move");
        this.fish.root.scale.setScalar(0.395 * scale);
        this.root.add(this.fish.root);
        break;
      case "thimba":
        this.sheet = this.standing(new SheetSprite("thimba", 1.34 * scale));
        break;
      case "sheet":
        this.sheet = this.standing(new SheetSprite(key, 1.1 * scale));
        break;
      default:
        this.image = voxelFigure(key, { maxDepth: 3 }, "icon_player");
        this.image.scale.setScalar(1.4 * scale);
        this.image.position.y = -halfH;
        this.root.add(this.image);
    }
  }

  setColor(color: string | null): void {
    this.lumo?.setColor(color);
  }

  setTool(tool: string | null): void {
    this.lumo?.setTool(tool);
  }

  attack(): void {
    this.lumo?.attack();
  }

  setOcclusion(on: boolean): void {
    this.lumo?.setOcclusion(on);
  }

  hurtFlash(): void {
    this.lumo?.hurtFlash();
    this.flashT = FLASH_TIME;
  }

  reset(): void {
    this.dead = false;
    this.root.visible = true;
    this.root.scale.setScalar(1);
    this.lumo?.reset();
    this.lumo?.root.scale.setScalar(this.scale);
  }

  /** Gives the coloured points into which the figure breaks. */
  shatterPoints(step = 2): ShatterPoint[] {
    if (this.lumo) return this.lumo.shatterPoints(step);
    const colors = this.fish ? FISH_COLORS : CLOTH_COLORS;
    return Array.from({ length: POINTS }, (_, i) => ({
      pos: new Vector3(around(0.3), around(this.halfH), around(0.3)).add(this.root.position),
      color: new Color(colors[i % colors.length]),
    }));
  }

  update(dt: number, pose: AvatarPose): void {
    this.t += dt;
    this.flashT = Math.max(0, this.flashT - dt);
    if (this.lumo) {
      this.lumo.dead = this.dead;
      this.lumo.update(dt, pose);
      return;
    }
    this.root.visible = !this.dead;
    const shown = pose.invuln <= 0 || Math.floor(this.t * 14) % 2 === 1;
    if (this.image) this.updateImage(this.image, pose, shown);
    else if (this.fish) this.updateFish(this.fish, dt, pose, shown);
    else if (this.sheet) this.updateSheet(this.sheet, pose, shown);
  }

  dispose(): void {
    this.root.removeFromParent();
    this.lumo?.dispose();
    if (this.fish) freeBones(this.fish.root);
    this.sheet?.dispose();
    this.image?.dispose();
  }

  private standing(sprite: SheetSprite): SheetSprite {
    sprite.root.position.y = -this.halfH;
    this.root.add(sprite.root);
    return sprite;
  }

  private updateImage(image: InstancedMesh, pose: AvatarPose, shown: boolean): void {
    image.rotation.y = pose.camYaw;
    image.scale.x = Math.abs(image.scale.x) * (pose.facing < 0 ? -1 : 1);
    image.visible = shown;
    image.position.y = -this.halfH + (pose.moving ? Math.abs(Math.sin(12 * this.t)) * 0.06 : 0);
  }

  private updateFish(fish: AnimatedModel, dt: number, pose: AvatarPose, shown: boolean): void {
    fish.update(dt * (pose.moving ? 1.6 : 0.7));
    fish.root.rotation.y = pose.heading + TAU / 2;
    fish.root.visible = shown;
  }

  private updateSheet(sheet: SheetSprite, pose: AvatarPose, shown: boolean): void {
    const moving = pose.moving || pose.pose === "run";
    sheet.face(pose.camYaw, pose.facing);
    sheet.setFrame(this.model === "thimba" ? this.thimbaFrame(pose, moving) : this.sheetFrame(moving));
    sheet.setVisible(shown);
    sheet.tint(this.flashT > 0 ? HURT : PLAIN);
  }

  private thimbaFrame(pose: AvatarPose, moving: boolean): number {
    if (pose.casting) return 5;
    if (pose.pose === "hurt") return 6;
    return moving ? 1 + (Math.floor(9 * this.t) % 4) : 0;
  }

  private sheetFrame(moving: boolean): number {
    return sheetFrame(this.key, moving, this.t, moving ? 12 : 6) ?? Math.floor(8 * this.t);
  }
}

/** Gives the look that is drawn. If the game lacks its pictures or model, the voxel figure stands in. */
function drawnModel(model: string, key: string): AvatarModel {
  switch (model) {
    case "sprite":
      return "sprite";
    case "fish":
      return hasModel("fish") ? "fish" : "sprite";
    case "thimba":
      return hasSheet("thimba") ? "thimba" : "sprite";
    case "sheet":
      return hasSheet(key) ? "sheet" : "sprite";
    default:
      return hasArt("lumo_basic_idle") ? "lumo" : "sprite";
  }
}

const around = (half: number) => (Math.random() * 2 - 1) * half;
