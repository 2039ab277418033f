// Draws the babies, flat or made of blocks.
import { Color } from "three";
import { hasArt } from "../../../assets/art";
import type { RescueBaby } from "../rules/state";
import { BabyMotion } from "./baby-motion";
import { GroundShadow } from "./ground-shadow";
import { SideFigure } from "./side-figure";
import { makeArtQuad, type SpriteQuad } from "./sprites";
import type { Actor, Stage } from "./stage";

/** Factors for the grey mouse's colours. Babies made of blocks are lighter than grass and earth, so that players find
 * them. */
const BABY_TINTS: Readonly<Record<string, Color>> = {
  bege: new Color(2.6, 2.2, 1.6),
  cinza: new Color(1.8, 1.9, 2.5),
  branco: new Color(2.7, 2.7, 2.8),
  caramelo: new Color(2.8, 1.6, 0.7),
};
const PLAIN = "#ffffff";
/** Colour in which waiting flat babies flash now and then, so that players find them. */
const GLINT = "#fff6c0";
/** How high above a baby's feet its heart hangs. */
const HEART_HEIGHT = { flat: 0.45, blocks: 1 };
/** How much larger the head of a baby made of blocks is than a grown mouse's. */
const HEAD = 1.5;

export function makeBabyView(stage: Stage, baby: RescueBaby): Actor {
  return stage.visual === "blocos" ? new BlockBaby(stage, baby) : new FlatBaby(stage, baby);
}

class FlatBaby implements Actor {
  private readonly sprite: SpriteQuad;
  private readonly heart: BabyHeart;
  private readonly shadow: GroundShadow;
  private readonly motion: BabyMotion;

  constructor(
    private readonly stage: Stage,
    private readonly baby: RescueBaby,
  ) {
    const art = `rc_filhote_${baby.colour}`;
    this.sprite = makeArtQuad(hasArt(art) ? art : "rc_filhote_bege", 5, 16, 12, 0.2);
    this.heart = new BabyHeart(stage, baby, HEART_HEIGHT.flat);
    this.shadow = new GroundShadow(stage, 0.2);
    this.motion = new BabyMotion(stage, baby);
    stage.root.add(this.sprite.object);
  }

  update(dt: number, now: number): void {
    const { baby, motion, sprite } = this;
    const { home, state } = baby;
    sprite.object.visible = state !== "saved";
    motion.update(dt);
    sprite.frame(this.column(now), 0, baby.face < 0);
    sprite.object.position.set(this.stage.camera.near(motion.x), motion.y, 0.2);
    sprite.tint(state === "wait" && Math.sin(6 * now + home.x) > 0.6 ? GLINT : PLAIN);
    this.shadow.place(motion.x, motion.y, state !== "enter" && state !== "saved");
    this.heart.beat(now, motion);
  }

  private column(now: number): number {
    const { body, state, t } = this.baby;
    if (state === "loose" && !body.grounded) return 4;
    if (this.motion.running) return 2 + (Math.floor(10 * now + 0.7 * this.baby.home.x) % 2);
    return t % 3 > 2.8 ? 1 : 0;
  }

  dispose(): void {
    this.sprite.dispose();
    this.heart.dispose();
    this.shadow.dispose();
  }
}

class BlockBaby implements Actor {
  private readonly figure: SideFigure;
  private readonly heart: BabyHeart;
  private readonly shadow: GroundShadow;
  private readonly motion: BabyMotion;

  constructor(
    stage: Stage,
    private readonly baby: RescueBaby,
  ) {
    this.figure = new SideFigure(stage, "rato", 0.5);
    this.heart = new BabyHeart(stage, baby, HEART_HEIGHT.blocks);
    this.figure.tint(BABY_TINTS[baby.colour] ?? BABY_TINTS.cinza);
    this.figure.openEyes();
    this.figure.char.joints.neck.scale.setScalar(HEAD);
    // The disc below the baby is its shadow. Real shadows of a whole chain would add a hundred drawing calls.
    this.figure.char.root.traverse((part) => {
      part.castShadow = false;
    });
    this.shadow = new GroundShadow(stage, 0.2);
    this.motion = new BabyMotion(stage, baby);
  }

  update(dt: number, now: number): void {
    const { baby, figure, motion } = this;
    const { body, face, state } = baby;
    motion.update(dt);
    if (state === "loose" && !body.grounded) figure.char.pose("run", 5);
    else figure.char.play(motion.running ? "run" : "idle");
    figure.update(dt, 1.4, face, state === "wait");
    figure.place(motion.x, motion.y, 0.15, state !== "saved");
    this.shadow.place(motion.x, motion.y, state !== "enter" && state !== "saved");
    this.heart.beat(now, motion);
  }

  dispose(): void {
    this.figure.dispose();
    this.heart.dispose();
    this.shadow.dispose();
  }
}

/** It beats over a baby that still has to join the chain. Without it, the baby would be hard to find in high grass, and
 * could be taken for a cat. */
class BabyHeart {
  private readonly sprite = makeArtQuad("heart", 1, 14, 13, 0.3);

  constructor(
    private readonly stage: Stage,
    private readonly baby: RescueBaby,
    private readonly height: number,
  ) {
    stage.root.add(this.sprite.object);
  }

  beat(now: number, { x, y }: BabyMotion): void {
    const { baby, height, sprite, stage } = this;
    sprite.object.visible = baby.state === "wait" || baby.state === "loose";
    sprite.object.scale.setScalar(0.9 + 0.15 * Math.sin(5 * now + baby.home.x));
    sprite.object.position.set(stage.camera.near(x), y + height, 0.3);
  }

  dispose(): void {
    this.sprite.dispose();
  }
}
