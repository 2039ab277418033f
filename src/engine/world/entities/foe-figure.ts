// How a foe looks: it has a sprite sheet, or flat enemy pictures if the sheet is missing, and a health bar.
import { Color, DoubleSide, Group, Mesh, MeshBasicMaterial, PlaneGeometry } from "three";
import { artImage, hasArt } from "../../assets/art";
import { hasSheet, SheetSprite, sheetFrame } from "../../assets/sheets";
import { hueShiftedTexture } from "../voxels";
import { FOE_FLAT_FRAMES, type FoeKind } from "./foe-kinds";

const PLAIN = new Color("#ffffff");
const HURT = new Color("#ff8080");
/** A colour brighter than the picture. The foe flashes in it before a charge or a shot. */
const WINDUP = new Color(2.4, 2.2, 1.5);

/** How far a flying foe is drawn behind its place, so that it doesn't cover the face of the hero whom it touches. It
 * always has this much room around it. */
const BEHIND = 0.3;

interface FoeLook {
  t: number;
  facing: number;
  moving: boolean;
  hurtT: number;
  windup: number;
}

export class FoeFigure {
  readonly sprite: SheetSprite;
  private readonly flat: FlatFigure | null = null;
  private readonly bar: HealthBar;
  private tint = PLAIN;

  constructor(
    private readonly kind: FoeKind,
    private readonly sheet: string,
    height: number,
    look: { hue?: number; dark: number; boss: boolean; fly: boolean },
  ) {
    this.sprite = new SheetSprite(sheet, height);
    if (!hasSheet(sheet)) {
      this.sprite.setVisible(false);
      this.flat = new FlatFigure(kind, height, look.hue, look.dark);
      this.sprite.root.add(this.flat.mesh);
    }
    if (look.fly) (this.flat ?? this.sprite).mesh.position.z = -BEHIND;
    this.bar = new HealthBar(height + 0.25, look.boss);
    this.sprite.root.add(this.bar.root);
  }

  showHealth(share: number): void {
    this.bar.show(share);
  }

  update(look: FoeLook, camYaw: number): void {
    this.sprite.face(camYaw, look.facing);
    if (this.flat) {
      this.flat.update(look);
      return;
    }
    this.sprite.setFrame(this.sheetFrame(look));
    const tint = look.hurtT > 0 ? HURT : PLAIN;
    if (tint === this.tint) return;
    this.tint = tint;
    this.sprite.tint(tint);
  }

  dispose(): void {
    this.sprite.dispose();
    this.flat?.dispose();
    this.bar.dispose();
  }

  private sheetFrame({ t, moving }: FoeLook): number {
    const ranged = sheetFrame(this.sheet, moving, t, moving ? 10 : 6);
    if (ranged !== null) return ranged;
    switch (this.kind) {
      case "bat":
      case "firebat":
        return Math.floor(10 * t) % 2;
      case "eye":
        return Math.sin(0.9 * t) > 0.95 ? 1 : 0;
      case "slime":
        return moving ? 2 : Math.sin(4 * t) > 0.6 ? 1 : 0;
      default:
        return moving ? 1 + (Math.floor(4 * t) % 2) : 0;
    }
  }
}

class FlatFigure {
  readonly mesh: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private key = "";

  constructor(
    private readonly kind: FoeKind,
    private readonly height: number,
    private readonly hue: number | undefined,
    private readonly dark: number,
  ) {
    const material = new MeshBasicMaterial({
      transparent: true,
      alphaTest: 0.5,
      side: DoubleSide,
      forceSinglePass: true,
    });
    this.mesh = new Mesh(new PlaneGeometry(1, 1), material);
    this.mesh.scale.set(height, height, 1);
    this.mesh.position.y = height / 2;
    // The material leaves out clear pixels, so the shadow has the outline of the picture.
    this.mesh.castShadow = true;
    this.setFrame(FOE_FLAT_FRAMES[kind].idle[0]);
  }

  setFrame(key: string): void {
    if (key === this.key || !hasArt(key)) return;
    this.key = key;
    const { mesh, height } = this;
    mesh.material.map = hueShiftedTexture(key, this.hue, this.dark);
    const { width, height: rows } = artImage(key);
    mesh.scale.x = ((height * width) / rows) * (mesh.scale.x < 0 ? -1 : 1);
  }

  update({ t, facing, moving, hurtT, windup }: FoeLook): void {
    const { idle, walk, looksLeft = false } = FOE_FLAT_FRAMES[this.kind];
    const list = moving ? walk : idle;
    this.setFrame(list[Math.floor(t * (moving ? 9 : 3)) % list.length]);
    const { scale } = this.mesh;
    scale.x = Math.abs(scale.x) * (looksLeft === facing < 0 ? 1 : -1);
    const flashing = windup > 0 && Math.floor(18 * windup) % 2 === 1;
    this.mesh.material.color.copy(flashing ? WINDUP : hurtT > 0 ? HURT : PLAIN);
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
  }
}

const BAR_WIDTH = 0.66;

class HealthBar {
  readonly root = new Group();
  private readonly back = barQuad(0.7, 0.08, "#2a1630");
  private readonly fill = barQuad(BAR_WIDTH, 0.05, "#ff4d6d");

  constructor(y: number, boss: boolean) {
    this.fill.position.z = 0.001;
    this.fill.renderOrder = 999;
    this.root.position.y = y;
    if (boss) this.root.scale.set(2.2, 1.6, 1);
    this.root.visible = false;
    this.root.add(this.back, this.fill);
  }

  show(share: number): void {
    this.root.visible = true;
    this.fill.scale.x = Math.max(share, 1e-4);
    this.fill.position.x = (-BAR_WIDTH / 2) * (1 - share);
  }

  dispose(): void {
    for (const quad of [this.back, this.fill]) {
      quad.geometry.dispose();
      quad.material.dispose();
    }
  }
}

function barQuad(width: number, height: number, color: string): Mesh<PlaneGeometry, MeshBasicMaterial> {
  const material = new MeshBasicMaterial({ color, depthTest: false, transparent: true, fog: false });
  const quad = new Mesh(new PlaneGeometry(width, height), material);
  quad.renderOrder = 998;
  return quad;
}
