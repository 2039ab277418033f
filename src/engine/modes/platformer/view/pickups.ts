// Coins, hearts and cheeses as they turn and bob in the air. All coins are one drawing.
import {
  type BufferGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  SphereGeometry,
} from "three";
import type { Plat3dCoin, Plat3dPickup } from "../rules/level-objects";
import type { Plat3dRun } from "../rules/run";
import { type Parts, VOXEL_LOOK } from "./parts";
import { cheeseBoxes, coinBoxes, heartBoxes } from "./pickup-shapes";

const POP_HEIGHT = 1.4;
const POP_UP_SECONDS = 0.5;

export class PickupsView {
  readonly root = new Group();
  private readonly coins: InstancedMesh;
  private readonly hearts: Mesh[] = [];
  private readonly heart: BufferGeometry;
  private readonly cheeses: readonly Group[];
  private readonly place = new Matrix4();

  /** Cheeses named in `old` were taken in an earlier play. */
  constructor(
    private readonly run: Plat3dRun,
    private readonly parts: Parts,
    old: readonly number[],
  ) {
    const { cheeses, coins, crates } = run.objects;
    const most = crates.reduce((sum, { left }) => sum + left, coins.length);
    this.coins = parts.own(new InstancedMesh(parts.voxels(coinBoxes), VOXEL_LOOK, Math.max(1, most)));
    // They lie all over the level.
    this.coins.frustumCulled = false;
    this.heart = parts.voxels(heartBoxes);
    this.cheeses = this.buildCheeses(cheeses, old);
    this.root.add(this.coins, ...this.cheeses);
  }

  update(clock: number): void {
    const { cheeses, coins, hearts } = this.run.objects;
    this.placeCoins(coins, clock);
    while (this.hearts.length < hearts.length) this.addHeart();
    for (const [i, heart] of this.hearts.entries()) hover(heart, hearts[i], clock, 2, 0.08, 3);
    for (const [i, cheese] of this.cheeses.entries()) hover(cheese, cheeses[i], clock, 1.6, 0.12, 2.2);
  }

  private placeCoins(coins: readonly Plat3dCoin[], clock: number): void {
    let shown = 0;
    for (const { pop, pos, taken } of coins) {
      if (taken) continue;
      const lift =
        pop === undefined
          ? 0.06 * Math.sin(2 * clock + pos[2])
          : POP_HEIGHT * Math.sin(Math.min(1, pop / POP_UP_SECONDS) * Math.PI);
      this.place.makeRotationY(3 * clock + 0.3 * pos[0]).setPosition(pos[0], pos[1] + lift, pos[2]);
      this.coins.setMatrixAt(shown++, this.place);
    }
    this.coins.count = shown;
    this.coins.instanceMatrix.needsUpdate = true;
  }

  private addHeart(): void {
    const heart = new Mesh(this.heart, VOXEL_LOOK);
    this.hearts.push(heart);
    this.root.add(heart);
  }

  private buildCheeses(cheeses: readonly Plat3dPickup[], old: readonly number[]): Group[] {
    const { parts } = this;
    const wedge = parts.voxels(cheeseBoxes);
    const ghost = parts.toon({ vertexColors: true, color: "#a0b4ff", transparent: true, opacity: 0.55 });
    const glow = parts.own(new SphereGeometry(0.55, 12, 8));
    const light = parts.own(
      new MeshBasicMaterial({ color: "#fff3a0", transparent: true, opacity: 0.18, depthWrite: false }),
    );
    return cheeses.map((_, idx) => {
      const cheese = new Mesh(wedge, old.includes(idx) ? ghost : VOXEL_LOOK);
      cheese.scale.setScalar(1.6);
      cheese.castShadow = true;
      return new Group().add(cheese, new Mesh(glow, light));
    });
  }
}

/** Turns and bobs at these speeds. */
function hover(
  object: Group | Mesh,
  { pos, taken }: Plat3dPickup,
  clock: number,
  turn: number,
  height: number,
  speed: number,
): void {
  object.visible = !taken;
  object.rotation.y = turn * clock;
  object.position.set(pos[0], pos[1] + height * Math.sin(speed * clock), pos[2]);
}
