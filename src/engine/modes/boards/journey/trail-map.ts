// The journey's trail as it is seen: the hero, who waits at each stop ahead, and checks on those behind.
import { type CanvasTexture, Sprite, SpriteMaterial, type Vector3 } from "three";
import { yawToward } from "../../../kit/board/board-camera";
import type { BoardSprite } from "../../../kit/board/board-sprite";
import { emojiBadgeTexture } from "../../../kit/board/emoji-badge";
import { above, type PieceBoard } from "../piece-board";
import { heroOf, STOP_KINDS } from "./rules/catalogue";
import type { JourneyFile } from "./rules/journey-file";
import type { JourneyRun } from "./rules/run";
import { Trail } from "./trail";

/** The hero stops so far before a node's figure. */
const BEFORE = 0.9;
const ON_DISC = 0.12;
const BESIDE_TRAIL = 0.75 * Math.PI;

export class TrailMap {
  private readonly trail: Trail;
  private hero: BoardSprite | null = null;
  /** The figure of each stop ahead. */
  private readonly npcs = new Map<number, BoardSprite>();
  private readonly checks: Sprite[] = [];
  private checkPicture: CanvasTexture | null = null;

  constructor(
    private readonly data: JourneyFile,
    private readonly board: PieceBoard,
  ) {
    const { cfg, scene, squares } = board;
    this.trail = new Trail(data, squares.center, cfg.boardY - 1);
    scene.root.add(this.trail.mesh);
  }

  show({ hero, stop: here }: JourneyRun): void {
    this.clear();
    const { cfg, figures, scene } = this.board;
    this.data.stops.forEach(({ kind, scale, sheet, tint }, i) => {
      const place = this.node(i + 1);
      if (i < here) {
        // Where he stands it would lie over him.
        if (i < here - 1) this.check(place);
        return;
      }
      const h = cfg.pieceHeight * scale;
      const figure = figures.add(sheet, { h, badge: STOP_KINDS[kind].icon, ...(tint && { tint }) });
      this.stand(figure, place, this.node(i));
      this.npcs.set(i, figure);
    });
    this.hero = figures.add(heroOf(hero).sheet, { ring: cfg.ringLight });
    this.stand(this.hero, this.node(here), this.node(here + 1));
    scene.camera.lookAt.copy(this.node(here));
    const ahead = this.node(here + 1)
      .clone()
      .sub(this.node(here));
    if (ahead.lengthSq() > 0) scene.camera.face(yawToward(ahead.x, ahead.z) + BESIDE_TRAIL);
  }

  /** The hero goes to whoever waits at the next stop. */
  walk(stop: number, arrived: () => void): void {
    const { hero } = this;
    if (!hero) return;
    if (stop > 0) this.check(this.node(stop));
    const from = hero.root.position.clone();
    const goal = above(this.node(stop + 1), ON_DISC);
    const way = goal.clone().sub(from).normalize();
    this.board.figures.tween(hero, from, goal.addScaledVector(way, -BEFORE), false, () => {
      this.npcs.get(stop)?.facing.set(-way.x, -way.z).normalize();
      arrived();
    });
  }

  /** Who waited there makes way. */
  open(stop: number): void {
    const npc = this.npcs.get(stop);
    if (!npc) return;
    npc.dying = true;
    npc.play("death", true);
    this.board.scene.host.burst(above(npc.root.position, 0.6), "#ffffff", 16);
  }

  clear(): void {
    for (const figure of [...this.npcs.values(), this.hero]) {
      if (figure && !figure.dead) this.board.figures.remove(figure);
    }
    this.npcs.clear();
    this.hero = null;
    for (const check of this.checks) {
      check.removeFromParent();
      check.material.dispose();
    }
    this.checks.length = 0;
  }

  /** Every frame: the camera goes with the hero. */
  follow(dt: number): void {
    if (this.hero)
      this.board.scene.camera.lookAt.lerp(above(this.hero.root.position, 0.5), 1 - Math.exp(-4 * dt));
  }

  dispose(): void {
    this.clear();
    this.checkPicture?.dispose();
    this.trail.dispose();
  }

  private node(k: number): Vector3 {
    const { nodes } = this.trail;
    return nodes[Math.min(k, nodes.length - 1)]!;
  }

  private stand(figure: BoardSprite, at: Vector3, toward: Vector3): void {
    figure.root.position.copy(above(at, ON_DISC));
    const way = toward.clone().sub(at);
    if (way.lengthSq() > 0) figure.facing.set(way.x, way.z).normalize();
  }

  private check(at: Vector3): void {
    this.checkPicture ??= emojiBadgeTexture("✓", 64, "rgba(95,224,138,0.9)");
    const check = new Sprite(
      new SpriteMaterial({ map: this.checkPicture, transparent: true, depthTest: false }),
    );
    check.scale.setScalar(0.45);
    check.renderOrder = 4;
    check.position.copy(above(at, 0.5));
    this.board.scene.root.add(check);
    this.checks.push(check);
  }
}
