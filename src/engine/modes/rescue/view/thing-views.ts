// Draws what is no animal: cups and vases, the burrow, and the crocodiles' bubbles.
import type { RescueItem, Spot } from "../rules/state";
import { GroundShadow } from "./ground-shadow";
import { makeArtQuad, type RescueSprite, type SpriteQuad, turnAbout, VoxelSprite } from "./sprites";
import type { Actor, Stage } from "./stage";

const ITEM_MIDDLE = 0.25;

export class ItemView implements Actor {
  private readonly sprite: RescueSprite;
  private readonly shadow: GroundShadow;
  private readonly flat: boolean;

  constructor(
    private readonly stage: Stage,
    private readonly item: RescueItem,
  ) {
    const art = `rc_${item.kind}`;
    this.flat = stage.visual === "pixel";
    this.sprite = this.flat ? makeArtQuad(art, 1, 16, 16, 0.35) : new VoxelSprite(art, 0);
    this.shadow = new GroundShadow(stage, 0.2);
    stage.root.add(this.sprite.object);
  }

  update(_dt: number, now: number): void {
    const { item, shadow, sprite, stage } = this;
    const { body, home, state } = item;
    const idle = state === "idle";
    const bob = idle ? 0.08 * Math.abs(Math.sin(3 * now + home.x)) : 0;
    const spin = state === "fly" ? -18 * now * Math.sign(body.vx) : 0;
    sprite.object.visible = state !== "gone";
    turnAbout(sprite.object, stage.camera.near(body.seenX), body.seenY + bob, spin, ITEM_MIDDLE);
    sprite.object.rotation.y = idle && !this.flat ? 0.5 * Math.sin(1.5 * now + home.x) : 0;
    shadow.place(body.seenX, body.seenY, idle || state === "fly");
  }

  dispose(): void {
    this.sprite.dispose();
    this.shadow.dispose();
  }
}

export class BurrowView implements Actor {
  private readonly sprite: RescueSprite;

  constructor(
    private readonly stage: Stage,
    private readonly door: Spot,
  ) {
    const flat = stage.visual === "pixel";
    this.sprite = flat ? makeArtQuad("rc_toca", 2, 32, 48, 0.1) : new VoxelSprite("icone_toca", -0.6);
    this.sprite.object.position.y = door.y;
    stage.root.add(this.sprite.object);
  }

  /** The burrow lights up when the hero brings babies. */
  update(): void {
    const { camera, state } = this.stage;
    this.sprite.frame(state.chain.length > 0 || state.clear > 0 ? 1 : 0);
    this.sprite.object.position.x = camera.near(this.door.x);
  }

  dispose(): void {
    this.sprite.dispose();
  }
}

/** Draws the bubbles. It keeps as many sprites as there were bubbles at a time. */
export class BubbleViews implements Actor {
  private readonly sprites: SpriteQuad[] = [];

  constructor(private readonly stage: Stage) {}

  update(): void {
    const { camera, root, state } = this.stage;
    const { sprites } = this;
    while (sprites.length < state.bubbles.length) {
      const sprite = makeArtQuad("rc_bolha", 1, 12, 12, 0.4);
      root.add(sprite.object);
      sprites.push(sprite);
    }
    for (let i = 0; i < sprites.length; i++) {
      const { object } = sprites[i];
      const bubble = state.bubbles[i];
      object.visible = bubble !== undefined;
      if (bubble) object.position.set(camera.near(bubble.x), bubble.y, 0.4);
    }
  }

  dispose(): void {
    for (const sprite of this.sprites) sprite.dispose();
  }
}
