// The moonlight in a dungeon: it shines through the windows and lies on the floor before them.
import { Group, Matrix4, PlaneGeometry } from "three";
import type { Entity } from "../../../world/entities/entity";
import { RPG_GROUND_Y } from "../rules/world";
import { flat, glowing, glowTexture, moonTexture } from "./flat-shapes";

const WINDOW = "rpg_luar";
/** How strong the glow on the wall is, how wide, and how high above the window's foot its middle lies. */
const GLOW = { strength: 0.35, size: 2.6, height: 0.6 };
/** How strong the light on the floor is, how wide and long, and how far it lies from the wall, in world units. */
const BEAM = { strength: 0.25, width: 1.1, length: 2, away: 1 };
/** How far the light on the floor moves aside for each unit that it is away from the wall, since the moon stands aside. */
const SLANT = 0.3;

const GLOW_SHAPE = new PlaneGeometry(GLOW.size, GLOW.size).translate(0, GLOW.height, 0.15);
const BEAM_SHAPE = new PlaneGeometry(BEAM.width, BEAM.length)
  .rotateX(-Math.PI / 2)
  .translate(0, 0, BEAM.away + BEAM.length / 2)
  .applyMatrix4(new Matrix4().makeShear(0, 0, 0, 0, SLANT, 0));

export class Moonlight {
  readonly root = new Group();
  private readonly beam = glowing(BEAM.strength);
  private readonly glow = glowing(GLOW.strength);

  constructor(entities: readonly Entity[]) {
    this.beam.map = moonTexture();
    this.glow.map = glowTexture("#3f7fff");
    for (const { def, obj } of entities) {
      if (def.type !== "deco" || def.key !== WINDOW) continue;
      const beam = flat(BEAM_SHAPE, this.beam);
      const glow = flat(GLOW_SHAPE, this.glow);
      for (const light of [beam, glow]) {
        light.position.copy(obj.position);
        light.rotation.y = obj.rotation.y;
      }
      beam.position.y = RPG_GROUND_Y + 0.025;
      this.root.add(beam, glow);
    }
  }

  dispose(): void {
    this.beam.dispose();
    this.glow.dispose();
  }
}
