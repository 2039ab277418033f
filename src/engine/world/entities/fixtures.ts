// Things that stay in their place while the player uses them: flags, levers, signs and patches of dirt.
import { DoubleSide, Mesh, MeshBasicMaterial, PlaneGeometry } from "three";
import { artImage, artTexture, hasArt } from "../../assets/art";
import type { EntityDef } from "../../level/level-def";
import { Entity } from "./entity";
import { voxelFigure } from "./voxel-figure";

export class Checkpoint extends Entity {
  activated = false;
  private readonly lowered = this.own(voxelFigure("flag_off", { maxDepth: 2 }));
  private readonly raised = this.own(voxelFigure("flag_on", { maxDepth: 2 }));

  constructor(def: EntityDef) {
    super(def);
    this.billboard = true;
    this.raised.visible = false;
    this.obj.add(this.lowered, this.raised);
  }

  activate(): void {
    this.activated = true;
    this.lowered.visible = false;
    this.raised.visible = true;
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    if (this.activated) this.raised.rotation.y = 0.12 * Math.sin(4 * this.t);
  }
}

export class Lever extends Entity {
  /** The group of blocks that the lever shows and hides. */
  readonly group: string;
  on = false;
  private readonly offFigure = this.own(voxelFigure("lever_off", { maxDepth: 3 }));
  private readonly onFigure = this.own(voxelFigure("lever_on", { maxDepth: 3 }));

  constructor(def: EntityDef) {
    super(def);
    this.group = def.group ?? "";
    this.billboard = true;
    this.onFigure.visible = false;
    this.obj.add(this.offFigure, this.onFigure);
  }

  toggle(): void {
    this.on = !this.on;
    this.onFigure.visible = this.on;
    this.offFigure.visible = !this.on;
  }
}

export class Sign extends Entity {
  readonly text: string;

  constructor(def: EntityDef) {
    super(def);
    this.text = def.text ?? "";
    this.billboard = true;
    this.obj.add(this.own(voxelFigure("sign", { maxDepth: 2 })));
  }
}

const PLAIN_DIRT = "deco_rock_1";

/** A patch of dirt that gets smaller each time it is swept. */
export class Dirt extends Entity {
  hp: number;
  readonly maxHp: number;
  private readonly patch: Mesh;
  private readonly width: number;
  private readonly height: number;

  constructor(def: EntityDef) {
    super(def);
    this.hp = this.maxHp = def.hp ?? 2;
    this.billboard = true;
    const number = 1 + (Math.abs(Math.round(7 * this.pos[0] + 3 * this.pos[2])) % 3);
    const key = def.skin ?? `sujeira_${number}`;
    const drawn = hasArt(key);
    // A game without pictures of dirt shows a brown stone.
    const picture = drawn ? key : PLAIN_DIRT;
    const { width, height } = hasArt(picture) ? artImage(picture) : { width: 16, height: 10 };
    this.patch = new Mesh(
      this.own(new PlaneGeometry(1, 1)),
      this.own(
        new MeshBasicMaterial({
          map: hasArt(picture) ? artTexture(picture) : null,
          color: drawn ? "#ffffff" : "#b9783f",
          transparent: true,
          alphaTest: 0.5,
          side: DoubleSide,
          forceSinglePass: true,
        }),
      ),
    );
    this.width = Math.min(1.6, width / 20);
    this.height = (this.width * height) / width;
    this.resize(this.width, this.height);
    this.obj.add(this.patch);
  }

  /** Makes a patch that was swept away whole again. */
  revive(): void {
    this.hp = this.maxHp;
    this.resize(this.width, this.height);
  }

  /** Sweeps the patch once. Gives true when it is gone. */
  sweep(): boolean {
    if (!this.alive) return false;
    this.hp--;
    const keep = 0.6 + 0.4 * Math.max(0.35, this.hp / this.maxHp);
    this.resize(this.patch.scale.x * keep, this.patch.scale.y * keep);
    if (this.hp > 0) return false;
    this.alive = false;
    this.obj.visible = false;
    return true;
  }

  private resize(width: number, height: number): void {
    this.patch.scale.set(width, height, 1);
    this.patch.position.y = height / 2;
  }
}
