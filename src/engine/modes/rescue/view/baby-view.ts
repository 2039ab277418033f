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
  bege: new Color(2, 1.75, 1.45),
  cinza: new Color(1.5, 1.55, 1.85),
  branco: new Color(2.2, 2.15, 2.2),
  caramelo: new Color(2.2, 1.45, 0.8),
};
const PLAIN = "#ffffff";
/** Colour in which waiting babies flash now and then, so that players find them. */
const GLINT = "#fff6c0";

export function makeBabyView(stage: Stage, baby: RescueBaby): Actor {
  return stage.visual === "blocos" ? new BlockBaby(stage, baby) : new FlatBaby(stage, baby);
}

class FlatBaby implements Actor {
  private readonly sprite: SpriteQuad;
  private readonly shadow: GroundShadow;
  private readonly motion: BabyMotion;

  constructor(
    private readonly stage: Stage,
    private readonly baby: RescueBaby,
  ) {
    const art = `rc_filhote_${baby.colour}`;
    this.sprite = makeArtQuad(hasArt(art) ? art : "rc_filhote_bege", 5, 16, 12, 0.2);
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
  }

  private column(now: number): number {
    const { body, state, t } = this.baby;
    if (state === "loose" && !body.grounded) return 4;
    if (this.motion.running) return 2 + (Math.floor(10 * now + 0.7 * this.baby.home.x) % 2);
    return t % 3 > 2.8 ? 1 : 0;
  }

  dispose(): void {
    this.sprite.dispose();
    this.shadow.dispose();
  }
}

class BlockBaby implements Actor {
  private readonly figure: SideFigure;
  private readonly shadow: GroundShadow;
  private readonly motion: BabyMotion;

  constructor(
    stage: Stage,
    private readonly baby: RescueBaby,
  ) {
    this.figure = new SideFigure(stage, "rato", 0.5);
    this.figure.char.tint(BABY_TINTS[baby.colour] ?? PLAIN);
    // The disc below the baby is its shadow. Real shadows of a whole line would add a hundred drawing calls.
    this.figure.char.root.traverse((part) => {
      part.castShadow = false;
    });
    this.shadow = new GroundShadow(stage, 0.2);
    this.motion = new BabyMotion(stage, baby);
  }

  update(dt: number): void {
    const { baby, figure, motion } = this;
    const { body, face, state } = baby;
    motion.update(dt);
    if (state === "loose" && !body.grounded) figure.char.pose("run", 5);
    else figure.char.play(motion.running ? "run" : "idle");
    figure.update(dt, 1.4, face);
    figure.place(motion.x, motion.y, 0.15, state !== "saved");
    this.shadow.place(motion.x, motion.y, state !== "enter" && state !== "saved");
  }

  dispose(): void {
    this.figure.dispose();
    this.shadow.dispose();
  }
}
