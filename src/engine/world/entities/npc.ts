// A character to talk to. A mark floats above its head while nobody talks to it.
import { type InstancedMesh, Mesh, MeshBasicMaterial, OctahedronGeometry, Vector3 } from "three";
import { hasArt } from "../../assets/art";
import { hasSheet, SheetSprite, sheetFrame } from "../../assets/sheets";
import type { EntityDef } from "../../level/level-def";
import { Entity } from "./entity";
import { voxelFigure } from "./voxel-figure";

const SHEET_LOOK = "sheet:";

export class Npc extends Entity {
  readonly name: string;
  readonly sprite: SheetSprite | null = null;
  /** The number of the line that the character is saying, or -1. */
  line = -1;
  traded = false;

  private readonly sheet: string = "";
  private readonly mark = new Mesh(
    this.own(new OctahedronGeometry(0.12)),
    this.own(new MeshBasicMaterial({ color: "#ffd21f" })),
  );

  constructor(def: EntityDef) {
    super(def);
    this.name = def.name ?? "";
    const look = def.look ?? `${SHEET_LOOK}farmer`;
    const sheet = look.startsWith(SHEET_LOOK) ? look.slice(SHEET_LOOK.length) : "";
    if (sheet && hasSheet(sheet)) {
      this.sheet = sheet;
      this.sprite = this.own(new SheetSprite(sheet, 1.5));
      this.obj.add(this.sprite.root);
    } else {
      this.billboard = true;
      this.obj.add(this.own(plainCharacter(look)));
    }
    this.mark.position.y = 1.85;
    this.obj.add(this.mark);
  }

  /** Gives the place of the character's speech bubble. */
  head(into = new Vector3()): Vector3 {
    this.obj.getWorldPosition(into).y += 1.9;
    return into;
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    if (this.sprite) {
      this.sprite.face(camYaw, 1);
      this.sprite.setFrame(sheetFrame(this.sheet, false, this.t, 6) ?? Math.floor(1.5 * this.t) % 2);
    }
    this.mark.visible = this.line < 0;
    this.mark.position.y = 1.85 + 0.06 * Math.sin(4 * this.t);
    this.mark.rotation.y += 2 * dt;
  }
}

function plainCharacter(look: string): InstancedMesh {
  if (hasArt(look)) return voxelFigure(look, { maxDepth: 3 });
  // The figure is enlarged to the size of the player, who is drawn with the same picture.
  const figure = voxelFigure("icon_player", { maxDepth: 3 });
  figure.scale.setScalar(1.4);
  return figure;
}
