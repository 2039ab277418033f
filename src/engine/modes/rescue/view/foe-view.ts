// Draws cats and crocodiles.
import type { RescueFoe } from "../rules/state";
import { GroundShadow } from "./ground-shadow";
import { LIT_EYES, SideFigure } from "./side-figure";
import {
  makeArtQuad,
  makeSheetQuad,
  RESCUE_SHEETS,
  type RescueSprite,
  turnAbout,
  VoxelSprite,
} from "./sprites";
import { type Actor, blinksOff, type Stage } from "./stage";

/** The line round a cat whose fur is as dark as its surroundings. */
const MOONLIGHT = "#d0ccf0";
const DARK_CATS: ReadonlySet<string> = new Set(["gato_preto", "gato_bruxo"]);
const SPIN_RATE = 10;
const CAT_MIDDLE = 0.5;
const CROC_MIDDLE = 0.3;

export function makeFoeView(stage: Stage, foe: RescueFoe): Actor {
  if (foe.kind === "croc") return new Croc(stage, foe);
  const flat = stage.visual !== "blocos" && RESCUE_SHEETS.has(foe.sheet);
  return flat ? new FlatCat(stage, foe) : new BlockCat(stage, foe);
}

function hasShadow({ state }: RescueFoe): boolean {
  return state !== "gone" && state !== "stun";
}

/** The figure's opacity. A foe that has just appeared blinks and harms nobody. */
function opacityOf({ spawn }: RescueFoe, now: number): number {
  return spawn > 0 ? 0.35 + 0.4 * Math.abs(Math.sin(12 * now)) : 1;
}

function placeSprite({ camera }: Stage, { object }: RescueSprite, foe: RescueFoe, y: number, middle: number) {
  const { body, state, t } = foe;
  const angle = state === "stun" ? SPIN_RATE * t * (Math.sign(body.vx) || 1) : 0;
  turnAbout(object, camera.near(body.seenX), y, angle, middle);
}

class FlatCat implements Actor {
  private readonly sprite: RescueSprite;
  private readonly shadow: GroundShadow;
  /** How far the figure's feet are below the foe's box. */
  private readonly sink: number;

  constructor(
    private readonly stage: Stage,
    private readonly foe: RescueFoe,
  ) {
    this.sprite = makeSheetQuad(foe.sheet, 0.25, DARK_CATS.has(foe.sheet) ? MOONLIGHT : undefined);
    this.shadow = new GroundShadow(stage, 0.34);
    this.sink = stage.visual === "pixel" ? 0.1 : 0;
    stage.root.add(this.sprite.object);
  }

  update(_dt: number, now: number): void {
    const { foe, shadow, sprite, stage } = this;
    const { body, dir, state } = foe;
    sprite.object.visible = state !== "gone";
    sprite.frame(this.column(), dir > 0 ? 2 : 3);
    sprite.opacity = opacityOf(foe, now);
    placeSprite(stage, sprite, foe, body.seenY - this.sink, CAT_MIDDLE);
    shadow.place(body.seenX, body.seenY, hasShadow(foe));
  }

  private column(): number {
    const { anim, body, state, t } = this.foe;
    if (state === "stun") return 20 + Math.min(8, Math.floor(10 * t));
    return body.grounded ? 6 + (Math.floor(12 * anim) % 8) : 9;
  }

  dispose(): void {
    this.sprite.dispose();
    this.shadow.dispose();
  }
}

class BlockCat implements Actor {
  private readonly figure: SideFigure;
  private readonly shadow: GroundShadow;

  constructor(
    stage: Stage,
    private readonly foe: RescueFoe,
  ) {
    const dark = DARK_CATS.has(foe.sheet);
    this.figure = new SideFigure(stage, foe.sheet, 1.05, dark ? MOONLIGHT : undefined);
    if (dark) this.figure.openEyes(LIT_EYES);
    this.shadow = new GroundShadow(stage, 0.34);
  }

  update(dt: number, now: number): void {
    const { figure, foe, shadow } = this;
    const { body, dir, spawn, state, t } = foe;
    if (state === "stun") figure.char.play("death");
    else if (body.grounded) figure.char.play("run");
    else figure.char.pose("run", 2);
    figure.char.spin(state === "stun" ? SPIN_RATE * t : 0);
    figure.update(dt, 1.2, dir);
    figure.place(body.seenX, body.seenY, -0.1, state !== "gone" && !(spawn > 0 && blinksOff(now, 12)));
    shadow.place(body.seenX, body.seenY, hasShadow(foe));
  }

  dispose(): void {
    this.figure.dispose();
    this.shadow.dispose();
  }
}

class Croc implements Actor {
  private readonly sprite: RescueSprite;
  private readonly shadow: GroundShadow;
  private readonly voxels: boolean;

  constructor(
    private readonly stage: Stage,
    private readonly foe: RescueFoe,
  ) {
    this.voxels = stage.visual === "blocos";
    this.sprite = this.voxels ? new VoxelSprite("icone_croco", 0) : makeArtQuad("rc_croco", 3, 38, 20, 0.25);
    this.shadow = new GroundShadow(stage, 0.5);
    stage.root.add(this.sprite.object);
  }

  update(_dt: number, now: number): void {
    const { foe, shadow, sprite, stage } = this;
    const { anim, body, dir, state, t } = foe;
    const aims = state === "aim";
    sprite.object.visible = state !== "gone";
    sprite.frame(aims ? 2 : Math.floor(6 * anim) % 2, 0, dir < 0);
    if (this.voxels) sprite.object.scale.y = aims ? 1 + 0.12 * Math.sin(30 * t) : 1;
    sprite.opacity = opacityOf(foe, now);
    placeSprite(stage, sprite, foe, body.seenY, CROC_MIDDLE);
    shadow.place(body.seenX, body.seenY, hasShadow(foe));
  }

  dispose(): void {
    this.sprite.dispose();
    this.shadow.dispose();
  }
}
