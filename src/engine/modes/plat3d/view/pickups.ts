// Draws coins, hearts and cheeses, which turn and bob in the air. All coins take one drawing call.
import {
  BackSide,
  type BufferGeometry,
  Group,
  InstancedMesh,
  MathUtils,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  Vector3,
} from "three";
import { LINE_COLOUR } from "../../../kit/figures/char-skin";
import { BoxMesh } from "../../../world/box-mesh";
import { halo } from "../../../world/entities/glow-ball";
import type { Plat3dCoin, Plat3dPickup } from "../rules/level-objects";
import type { Plat3dRun } from "../rules/run";
import { type Parts, VOXEL_LOOK } from "./parts";
import { cheeseBoxes, cheeseOutline, coinBoxes, heartBoxes } from "./pickup-shapes";

const POP_HEIGHT = 1.4;
const POP_UP_SECONDS = 0.5;
/** Blocks from the hero within which coins are whole, and beyond which there are none to see. Far away they would only be
 * specks. */
const COINS_WHOLE = 30;
const COINS_GONE = 42;
/** The most coins that are in the air from crates at the same time. */
const POPPING = 8;

interface Shown {
  readonly record: Plat3dPickup;
  readonly model: Object3D;
}

export class PickupsView {
  readonly root = new Group();
  private readonly coins: InstancedMesh;
  private readonly hearts: Shown[] = [];
  private readonly heart: BufferGeometry;
  private readonly cheeses: readonly Shown[];
  private readonly place = new Matrix4();
  private readonly size = new Vector3();

  /** `old` names the cheeses that the player has taken in an earlier play. */
  constructor(
    private readonly run: Plat3dRun,
    private readonly parts: Parts,
    old: readonly number[],
  ) {
    const { cheeses, coins } = run.objects;
    // The coins have a material of their own. Shared with single meshes, it would be set up again at each change.
    const look = parts.toon({ vertexColors: true });
    this.coins = parts.own(new InstancedMesh(parts.voxels(coinBoxes), look, coins.length + POPPING));
    // The coins are all over the level, so the mesh is always in sight.
    this.coins.frustumCulled = false;
    this.heart = parts.voxels(heartBoxes);
    this.cheeses = this.buildCheeses(cheeses, old);
    this.root.add(this.coins);
  }

  update(clock: number): void {
    const { coins, hearts } = this.run.objects;
    this.placeCoins(coins, clock);
    // Crates may have released new hearts.
    while (this.hearts.length < hearts.length) this.addHeart(hearts[this.hearts.length]);
    for (const heart of this.hearts) hover(heart, clock, 2, 0.08, 3);
    for (const cheese of this.cheeses) hover(cheese, clock, 1.6, 0.12, 2.2);
  }

  private placeCoins(coins: readonly Plat3dCoin[], clock: number): void {
    const [x, , z] = this.run.hero.pos;
    let shown = 0;
    for (const { pop, pos, taken } of coins) {
      const size = 1 - MathUtils.smoothstep(Math.hypot(pos[0] - x, pos[2] - z), COINS_WHOLE, COINS_GONE);
      if (taken || size === 0) continue;
      const lift =
        pop === undefined
          ? 0.06 * Math.sin(2 * clock + pos[2])
          : POP_HEIGHT * Math.sin(Math.min(1, pop / POP_UP_SECONDS) * Math.PI);
      // A row of coins turns like a wave. In step, all of them would show their thin edges at the same time.
      const turn = 3 * clock + 0.5 * (pos[0] + pos[2]);
      this.place
        .makeRotationY(turn)
        .scale(this.size.setScalar(size))
        .setPosition(pos[0], pos[1] + lift, pos[2]);
      this.coins.setMatrixAt(shown++, this.place);
    }
    this.coins.count = shown;
    this.coins.instanceMatrix.needsUpdate = true;
  }

  private addHeart(record: Plat3dPickup): void {
    const model = new Mesh(this.heart, VOXEL_LOOK);
    this.hearts.push({ record, model });
    this.root.add(model);
  }

  private buildCheeses(cheeses: readonly Plat3dPickup[], old: readonly number[]): Shown[] {
    const { parts } = this;
    const wedge = parts.voxels(cheeseBoxes);
    // One sees a ghost's faces through each other, so they must keep their order.
    const ghostWedge = parts.own(wedge.clone());
    const ghost = parts.toon({ vertexColors: true, color: "#a0b4ff", transparent: true, opacity: 0.55 });
    const outline = parts.own(cheeseOutline());
    const line = parts.own(new MeshBasicMaterial({ color: LINE_COLOUR, side: BackSide }));
    const glow = halo(0.55, "#fff3a0", 0.18);
    // The glow lies behind the cheese. In front, its light would wash out the holes.
    parts.own(glow.material).side = BackSide;
    return cheeses.map((record, idx) => {
      const isOld = old.includes(idx);
      const cheese = isOld ? new Mesh(ghostWedge, ghost) : new BoxMesh(wedge, VOXEL_LOOK);
      // One would see the outline's inside through a cheese that is only a ghost.
      if (!isOld) cheese.add(new Mesh(outline, line));
      cheese.scale.setScalar(1.6);
      cheese.castShadow = true;
      const model = new Group().add(cheese, glow.clone());
      this.root.add(model);
      return { record, model };
    });
  }
}

/** Turns an object and lets it bob at these speeds. */
function hover({ model, record }: Shown, clock: number, turn: number, height: number, speed: number): void {
  const { pos, taken } = record;
  model.visible = !taken;
  model.rotation.y = turn * clock;
  model.position.set(pos[0], pos[1] + height * Math.sin(speed * clock), pos[2]);
}
