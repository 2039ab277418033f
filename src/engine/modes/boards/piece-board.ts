// The pieces and marks of a game on 64 squares as the player sees them, and how a piece moves and takes another.
import { type ColorRepresentation, type Sprite, Vector3 } from "three";
import { BoardFigures, type Gait } from "../../kit/board/board-figures";
import {
  type BoardMark,
  BoardMarks,
  boardDotMesh,
  boardEdgeMesh,
  boardTileMesh,
  MARK_RIM,
} from "../../kit/board/board-marks";
import type { BoardScene } from "../../kit/board/board-scene";
import { BoardSprite, type BoardSpriteOptions } from "../../kit/board/board-sprite";
import { BoardFrame } from "./board-frame";
import { BoardSquares } from "./board-squares";
import type { BoardsConfig } from "./boards-host";
import { FOOTING } from "./footing";
import { Rivals } from "./rivals";
import { PAWN } from "./rules/squares";

const GOLD = "#ffe27a";
const LAST = "#ffbf2e";
const EDGE = "#d9730d";
const CHECK = "#ff3b3b";
const PREY = "#ff6b4a";
const EAGER = { seconds: 0.24, height: 0.28 };
const BADGE = { aside: 0.26, up: 0.2 };
/** A piece stands this much nearer to the viewer than its square's middle. Seen from high up it would otherwise seem to
 * stand in the row behind. */
const FORWARD = 0.22;
/** An attacker stops this far from its victim, in squares. */
const REACH = 0.62;
/** Chess pieces are larger than a level's other figures by these factors. A pawn fills only half of its frame. */
const PAWN_LARGER = 1.32;
const LARGER = 1.09;

export class PieceView extends BoardSprite {
  constructor(
    sheet: string,
    public square: number,
    /** 1 for the light army, -1 for the dark one. */
    readonly side: number,
    options: BoardSpriteOptions & { readonly ring: ColorRepresentation },
  ) {
    super(sheet, { ...options, footing: FOOTING, forward: FORWARD });
  }

  /** Puts the badge beside the piece's feet. Above its head it would hide the piece behind. */
  protected override placeBadge(badge: Sprite): void {
    badge.position.set(-BADGE.aside, 0, 0).applyQuaternion(this.mesh.quaternion);
    badge.position.x += this.mesh.position.x;
    badge.position.y += BADGE.up;
    badge.position.z += this.mesh.position.z;
  }

  override get squeak(): string {
    return this.side < 0 ? "chess_squeak_low" : super.squeak;
  }
}

export function above({ x, y, z }: Vector3, height: number): Vector3 {
  return new Vector3(x, y + height, z);
}

export class PieceBoard {
  readonly squares: BoardSquares;
  readonly figures: BoardFigures;
  readonly rivals: Rivals;
  private readonly marks = new BoardMarks();
  private readonly frame: BoardFrame;
  /** The piece that was just chosen. It jumps once; `t` is the seconds since then. */
  private eager: { readonly view: PieceView; t: number } | null = null;

  constructor(
    readonly cfg: BoardsConfig,
    readonly scene: BoardScene,
    gait?: Gait,
  ) {
    this.squares = new BoardSquares(cfg);
    this.figures = new BoardFigures(scene, cfg, gait);
    this.rivals = new Rivals(scene, this.squares.center, cfg);
    this.frame = new BoardFrame(this.squares.center, 8);
    scene.root.add(this.frame.root, this.marks.root);
    scene.camera.lookAt.copy(this.squares.center);
  }

  /** All pieces on the board, also those that are falling. */
  *pieces(): Generator<PieceView> {
    for (const sprite of this.figures.all) if (sprite instanceof PieceView) yield sprite;
  }

  /** Puts a piece on each square whose code isn't 0. All other pieces are removed. */
  place(
    codes: Int8Array | readonly number[],
    sheetOf: (code: number) => string,
    optionsOf?: (code: number) => Partial<BoardSpriteOptions>,
  ): void {
    this.figures.clear();
    codes.forEach((code, square) => {
      if (code !== 0) this.add(sheetOf(code), square, Math.sign(code), optionsOf?.(code));
    });
  }

  /** Height of a chess piece. */
  heightOf(code: number): number {
    return this.cfg.pieceHeight * (Math.abs(code) === PAWN ? PAWN_LARGER : LARGER);
  }

  add(sheet: string, square: number, side: number, options: Partial<BoardSpriteOptions> = {}): PieceView {
    const { pieceHeight, ringLight, ringDark } = this.cfg;
    const ring = side > 0 ? ringLight : ringDark;
    const view = this.figures.keep(new PieceView(sheet, square, side, { h: pieceHeight, ring, ...options }));
    view.root.position.copy(this.squares.pos(square));
    return view;
  }

  at(square: number): PieceView | null {
    for (const piece of this.pieces()) if (!piece.dying && piece.square === square) return piece;
    return null;
  }

  /** Turns the camera behind an army. */
  aimBehind(side: number): void {
    this.scene.camera.aim(this.squares.yawFor(side));
  }

  /** Lets all pieces of an army cheer. */
  cheer(side: number): void {
    for (const piece of this.pieces()) if (piece.side === side) piece.play("fight", true);
  }

  /** Shows a move to another square. A piece that stands in the way is struck down first. */
  move(mover: PieceView, victim: PieceView | null, to: number, hops: boolean, done: () => void): void {
    const { figures } = this;
    const [start, end] = [this.squares.pos(mover.square), this.squares.pos(to)];
    mover.square = to;
    this.scene.snd(hops ? "chess_jump" : "chess_go", "dash", { vol: 0.7 });
    if (!victim) {
      figures.tween(mover, start, end, hops, done);
      return;
    }
    const there = victim.root.position;
    const way = new Vector3().subVectors(there, start).setY(0).normalize();
    const stop = there.clone().addScaledVector(way, -REACH);
    figures.tween(mover, start, stop, hops, () => {
      figures.strike(mover, victim, () => figures.tween(mover, stop, end, false, done));
    });
  }

  /** Ends a move with its sound. A pawn that was promoted gets the sheet and the height of its new piece. */
  settle(mover: PieceView | null, promotedTo = "", height = this.cfg.pieceHeight): void {
    if (mover && promotedTo) this.promote(mover, promotedTo, height);
    this.scene.snd("chess_place", "land", { pitch: 0.9 + Math.random() * 0.2 });
  }

  choose(square: number): void {
    const view = this.at(square);
    this.eager = view && { view, t: 0 };
    this.scene.snd("chess_select", "ui_select", { pitch: 0.9 + Math.random() * 0.25 });
  }

  // Marks. Later ones lie on top.

  clearMarks(): void {
    this.marks.clear();
  }

  tile(square: number, colour: string, opacity: number, lift?: number): void {
    this.marks.add(boardTileMesh(colour, opacity, 1), this.squares.pos(square), lift);
  }

  /** Marks a square with a dot, or with a ring where a piece can be taken. */
  dot(square: number, colour: string, radius: number, ring = false): void {
    this.marks.add(boardDotMesh(colour, radius, ring), this.squares.pos(square), 0.01);
  }

  mark(mark: BoardMark, square: number, lift: number): void {
    this.marks.add(mark, this.squares.pos(square), lift);
  }

  /** Marks a move. Its two squares get an edge, since gold alone can't be seen on pale squares. */
  markMove(from: number, to: number): void {
    for (const square of [from, to]) {
      this.tile(square, LAST, square === to ? 0.75 : 0.5);
      this.marks.add(boardEdgeMesh(EDGE), this.squares.pos(square), 0.007);
    }
  }

  markCheck(square: number): void {
    this.tile(square, CHECK, 0.55, 0.008);
  }

  markTarget(square: number, takes: boolean, radius = 0.14): void {
    if (takes) this.dot(square, PREY, radius, true);
    else this.marks.addTarget(this.cfg.hintColor, radius, this.squares.pos(square), 0.01);
  }

  markChosen(square: number): void {
    this.tile(square, this.cfg.hintColor, 0.55, 0.009);
    this.marks.add(boardEdgeMesh(MARK_RIM), this.squares.pos(square), 0.0095);
  }

  /** Call it in every frame. */
  update(dt: number): void {
    this.figures.update(dt);
    this.rivals.update(dt);
    const { eager } = this;
    if (!eager) return;
    eager.t += dt;
    const over = eager.t >= EAGER.seconds || this.figures.moving;
    eager.view.hop = over ? 0 : Math.sin((Math.PI * eager.t) / EAGER.seconds) * EAGER.height;
    if (over) this.eager = null;
  }

  dispose(): void {
    this.figures.clear();
    this.rivals.clear();
    this.marks.clear();
    this.frame.dispose();
  }

  private promote(piece: PieceView, sheet: string, height: number): void {
    piece.setSheet(sheet);
    piece.height = height;
    this.scene.host.burst(above(piece.root.position, 0.8), GOLD, 30);
    this.scene.snd("chess_promote", "crystal");
  }
}
