// Draws the loot on the ground. It floats a little, and rare items have a beam of light over them.
import {
  type Camera,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  type Texture,
} from "three";
import { artTexture, hasArt } from "../../../assets/art";
import { itemIcon, RARITY_COLORS } from "../rules/items";
import type { Valley } from "../rules/valley-record";
import { type GroundLoot, RPG_GROUND_Y } from "../rules/world";
import { glowing } from "./flat-shapes";

/** Loot farther from the camera's target than this is out of the picture. */
const SEEN = 24;
const GOLD_ICON = "it_ouro";
const FLOATS_AT = 0.75;

const PICTURE = new PlaneGeometry(1, 1);
const BEAM = new CylinderGeometry(0.05, 0.12, 3, 6, 1, true).translate(0, 1.5, 0);

interface Shown {
  readonly root: Group;
  readonly icon: Mesh<PlaneGeometry, MeshBasicMaterial>;
  readonly beam: Mesh<CylinderGeometry, MeshBasicMaterial> | null;
  t: number;
}

function itemIconTexture(key: string): Texture {
  return artTexture(hasArt(key) ? key : GOLD_ICON);
}

export class LootView {
  private readonly things = new Map<GroundLoot, Shown>();
  private readonly seen = new Set<GroundLoot>();

  constructor(
    private readonly root: Group,
    private readonly valley: Valley,
  ) {}

  update(dt: number, camera: Camera, focus: { x: number; z: number }): void {
    this.seen.clear();
    for (const loot of this.valley.loot) {
      if (Math.abs(loot.x - focus.x) > SEEN || Math.abs(loot.z - focus.z) > SEEN) continue;
      this.seen.add(loot);
      const shown = this.things.get(loot) ?? this.make(loot);
      shown.t += dt;
      shown.icon.position.y = FLOATS_AT - RPG_GROUND_Y + 0.05 * Math.sin(3 * shown.t);
      shown.icon.quaternion.copy(camera.quaternion);
    }
    for (const loot of this.things.keys()) if (!this.seen.has(loot)) this.remove(loot);
  }

  dispose(): void {
    for (const loot of this.things.keys()) this.remove(loot);
  }

  private make(loot: GroundLoot): Shown {
    const { item } = loot;
    const root = new Group();
    root.position.set(loot.x, RPG_GROUND_Y, loot.z);
    const map = itemIconTexture(item ? itemIcon(this.valley.data, item) : GOLD_ICON);
    const icon = new Mesh(PICTURE, new MeshBasicMaterial({ map, transparent: true, alphaTest: 0.4 }));
    icon.scale.setScalar(item ? 0.6 : 0.45);
    icon.renderOrder = 2;
    root.add(icon);
    let beam: Shown["beam"] = null;
    if (item && item.rarity >= 2) {
      beam = new Mesh(BEAM, glowing(0.35));
      beam.material.color.set(RARITY_COLORS[item.rarity]);
      root.add(beam);
    }
    this.root.add(root);
    const shown = { root, icon, beam, t: 3 * Math.random() };
    this.things.set(loot, shown);
    return shown;
  }

  private remove(loot: GroundLoot): void {
    const { beam, icon, root } = this.things.get(loot)!;
    root.removeFromParent();
    icon.material.dispose();
    beam?.material.dispose();
    this.things.delete(loot);
  }
}
