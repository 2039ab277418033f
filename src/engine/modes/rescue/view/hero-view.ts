// Draws the hero, as a flat figure or, in the block world, as a voxel one.
import { BoxGeometry, Color, Mesh, MeshLambertMaterial } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import type { RescueState } from "../rules/state";
import { drawLine } from "./figure-line";
import { makeGlow, paintGlow } from "./glow";
import { GroundShadow } from "./ground-shadow";
import { SideFigure } from "./side-figure";
import { makeSheetQuad, RESCUE_SHEETS, type SpriteQuad } from "./sprites";
import { type Actor, blinksOff, type Stage } from "./stage";

const DEFAULT_HERO = "rato";
/** Factors that make the voxel hero's colours lighter, so that he stands out from grass and bricks, cats and
 * babies. */
const BRIGHTER = new Color(1.85, 1.8, 1.6);
/** The red scarf that the flat hero wears too. Its sizes are those of the figure's torso. */
const SCARF = mergeGeometries([
  new BoxGeometry(8.4, 2.2, 6.6).translate(0, 4.3, 0.2),
  new BoxGeometry(2.6, 3.8, 1).translate(1.6, 1.8, 3),
]);
/** Like the figure, the scarf has some light of its own. */
const SCARF_COLOURS = { color: "#e0303a", emissive: "#70101a" };
/** The cool light round the flat hero and the bright line along his body, by which he is found at once before dark
 * wallpaper and among warm furniture. */
const HALO = { colour: "#4f7dff", strength: 0.45, size: 4.2 };
const OUTLINE = "#fff4dc";
/** Share of a frame below the figure's feet. */
const SINK = 0.12;

export function makeHeroView(stage: Stage, sheet: string): Actor {
  const hero = sheet || DEFAULT_HERO;
  const flat = stage.visual !== "blocos" && RESCUE_SHEETS.has(hero);
  return flat ? new FlatHero(stage, hero) : new BlockHero(stage, hero);
}

function isRunning({ hero }: RescueState): boolean {
  return Math.abs(hero.vx) > 0.5;
}

function isShown({ invuln }: RescueState, now: number): boolean {
  return invuln === 0 || !blinksOff(now, 14);
}

class FlatHero implements Actor {
  private readonly sprite: SpriteQuad;
  private readonly shadow: GroundShadow;
  private readonly glow = paintGlow();
  private readonly halo = makeGlow(this.glow, HALO);
  /** Seconds for which the hero has been celebrating. He goes on after the rules have ended. */
  private cheer = 0;

  constructor(
    private readonly stage: Stage,
    sheet: string,
  ) {
    this.sprite = makeSheetQuad(sheet, 0.3, OUTLINE);
    this.shadow = new GroundShadow(stage, 0.32);
    stage.root.add(this.sprite.object, this.halo);
  }

  update(dt: number, now: number): void {
    const { camera, state } = this.stage;
    const { dead, face, hero } = state;
    if (state.clear > 0) this.cheer += dt;
    this.sprite.frame(this.column(now), face > 0 ? 2 : 3);
    this.sprite.object.position.set(camera.near(hero.seenX), hero.seenY - SINK, 0.3);
    this.sprite.object.visible = isShown(state, now);
    this.halo.position.set(this.sprite.object.position.x, hero.seenY + 0.5, -0.55);
    this.shadow.place(hero.seenX, hero.seenY, dead === 0);
  }

  private column(now: number): number {
    const { state } = this.stage;
    const { dead, hero } = state;
    if (dead > 0) return 20 + Math.min(8, Math.floor(10 * dead));
    if (state.clear > 0) return 14 + (Math.floor(10 * this.cheer) % 6);
    if (!hero.grounded) return hero.vy > 0 ? 7 : 11;
    return isRunning(state) ? 6 + (Math.floor(14 * now) % 8) : Math.floor(6 * now) % 6;
  }

  dispose(): void {
    this.sprite.dispose();
    this.shadow.dispose();
    this.halo.removeFromParent();
    for (const resource of [this.halo.geometry, this.halo.material, this.glow]) resource.dispose();
  }
}

class BlockHero implements Actor {
  private readonly figure: SideFigure;
  private readonly shadow: GroundShadow;
  private readonly scarf = new Mesh(SCARF, new MeshLambertMaterial(SCARF_COLOURS));
  private readonly scarfLine: ReturnType<typeof drawLine>;

  constructor(
    private readonly stage: Stage,
    sheet: string,
  ) {
    this.figure = new SideFigure(stage, sheet, 1);
    this.figure.tint(BRIGHTER);
    this.figure.openEyes();
    this.figure.char.joints.torso.add(this.scarf);
    this.scarfLine = drawLine(this.scarf);
    this.shadow = new GroundShadow(stage, 0.32);
  }

  update(dt: number, now: number): void {
    const { state } = this.stage;
    const { clear, dead, face, hero } = state;
    const { char } = this.figure;
    const resting = hero.grounded && !isRunning(state);
    if (dead > 0) char.play("death");
    else if (clear > 0 && hero.grounded) char.play("fight");
    else if (hero.grounded) char.play(resting ? "idle" : "run");
    else char.pose("run", 2);
    this.figure.update(dt, Math.max(0.6, Math.abs(hero.vx) / 4), face, resting);
    this.figure.place(hero.seenX, hero.seenY, 0, isShown(state, now));
    this.shadow.place(hero.seenX, hero.seenY, dead === 0);
  }

  dispose(): void {
    this.figure.dispose();
    this.shadow.dispose();
    this.scarf.material.dispose();
    this.scarfLine.material.dispose();
  }
}
