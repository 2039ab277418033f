// The variant chess as it is seen and pressed: pieces, rocks, traps and fog, and how every kind of move is played out.
// The puzzles and the journey bring the positions and the turns. The light side is always the person.
import {
  type CanvasTexture,
  DodecahedronGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  Vector3,
} from "three";
import { type BoardMark, boardDotMesh, boardTileMesh } from "../../../kit/board/board-marks";
import { boardPrefs } from "../../../kit/board/board-prefs";
import type { BoardSprite } from "../../../kit/board/board-sprite";
import { emojiBadgeTexture } from "../../../kit/board/emoji-badge";
import { translate } from "../../../texts/translate";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { KING, KNIGHT, NINJA, QUEEN, VariantBoard, type VariantMove } from "../rules/variant";
import { type PieceView, SquareBoard } from "../square-board";
import { Arrow } from "./arrow";
import { Fog } from "./fog";

const GOLD = "#ffe27a";
const ORANGE = "#ff6b4a";
/** An attacker stops so far from his victim. */
const REACH = 0.62;
/** Seconds. */
const AFTERMATH = 0.8;

/** Figures by kind. */
const PIECE_STEMS = [
  "peao",
  "peao",
  "cavalo",
  "bispo",
  "torre",
  "dama",
  "rei",
  "ninja",
  "arqueira",
  "mago",
  "escudo",
  "bomba",
  "toupeira",
];

export function pieceSheet(piece: number): string {
  return `${PIECE_STEMS[Math.abs(piece)] ?? "peao"}_${piece > 0 ? "claro" : "escuro"}`;
}

/** How a foe's king differs from any other. */
export interface DarkKing {
  readonly sheet?: string;
  readonly tint?: string;
  readonly scale?: number;
  readonly badge?: string;
}

function above({ x, y, z }: Vector3, height: number): Vector3 {
  return new Vector3(x, y + height, z);
}

function emptied(group: Group): void {
  for (const child of [...group.children] as Mesh[]) {
    child.removeFromParent();
    child.geometry.dispose();
    (child.material as MeshBasicMaterial).dispose();
  }
}

export abstract class VariantBoardView extends SquareBoard {
  board = new VariantBoard();
  /** Of the side to move. */
  legal: VariantMove[] = [];
  lastMove: VariantMove | null = null;
  darkKing: DarkKing = {};
  /** The light side sees only what its pieces see. */
  fog = false;

  private readonly rockGroup = new Group();
  private readonly fogSheet = new Fog(this.squares);
  private trapTex: CanvasTexture | null = null;
  private arrow: Arrow | null = null;

  constructor(cfg: BoardsConfig, host: BoardsHost) {
    super(cfg, host);
    this.root.add(this.rockGroup, this.fogSheet.mesh);
    this.lookAt.copy(this.squares.center);
  }

  /** Whether the person may act now. */
  protected abstract humanTurn(): boolean;
  /** The person has picked a legal move. */
  protected abstract chooseMove(move: VariantMove): void;
  /** Marks of the game's own, over the others. */
  protected extraMarks(): void {}
  /** Hears of every press first; true takes it. */
  protected onSquare(_square: number): boolean {
    return false;
  }
  /** Whether a press there would be taken. */
  protected trickHover(_square: number): boolean {
    return false;
  }

  protected sheetOf(piece: number): string {
    return (piece === -KING && this.darkKing.sheet) || pieceSheet(piece);
  }

  protected badgeOf(_square: number, piece: number): string | undefined {
    return piece === -KING ? this.darkKing.badge : undefined;
  }

  override dispose(): void {
    super.dispose();
    this.dropArrow();
    emptied(this.rockGroup);
    this.fogSheet.dispose();
    this.trapTex?.dispose();
  }

  // What stands on the board.

  protected makeSprite(square: number, piece: number): PieceView {
    const { scale = 1, tint } = piece === -KING ? this.darkKing : {};
    const badge = this.badgeOf(square, piece);
    return this.addPiece(this.sheetOf(piece), square, Math.sign(piece), {
      h: this.cfg.pieceHeight * scale,
      ...(tint && { tint }),
      ...(badge && { badge }),
    });
  }

  syncSprites(): void {
    this.clearSprites();
    this.dropArrow();
    this.board.b.forEach((piece, square) => {
      if (piece !== 0) this.makeSprite(square, piece);
    });
    this.syncRocks();
    this.applyFog();
  }

  protected syncRocks(): void {
    emptied(this.rockGroup);
    this.board.rocks.forEach((rock, square) => {
      if (!rock) return;
      const material = new MeshLambertMaterial({ color: "#8d8a84", flatShading: true });
      const mesh = new Mesh(new DodecahedronGeometry(0.38), material);
      mesh.position.copy(above(this.squares.pos(square), 0.25));
      mesh.rotation.set(0.7 * square, 1.3 * square, 0);
      mesh.scale.set(1, 0.75, 1);
      mesh.castShadow = true;
      this.rockGroup.add(mesh);
    });
  }

  /** What the light side sees: round its pieces, and wherever they can go. */
  protected visibleSet(): Set<number> {
    const seen = new Set<number>();
    for (let square = 0; square < 64; square++) {
      const near = (other: number) =>
        Math.abs((other & 7) - (square & 7)) <= 1 && Math.abs((other >> 3) - (square >> 3)) <= 1;
      if (this.board.b.some((piece, other) => piece > 0 && near(other))) seen.add(square);
    }
    for (const { to } of this.board.pseudo(1)) seen.add(to);
    return seen;
  }

  applyFog(): void {
    const seen = this.fog ? this.visibleSet() : null;
    for (const sprite of this.sprites as PieceView[]) {
      sprite.root.visible = !seen || sprite.side > 0 || seen.has(sprite.square);
    }
    this.fogSheet.cover(seen);
  }

  // Marks.

  protected tile(square: number, colour: string, opacity: number, lift: number): void {
    this.mark(boardTileMesh(colour, opacity, 1), this.squares.pos(square), lift);
  }

  protected override refreshMarks(): void {
    this.clearMarks();
    const { board, lastMove, selected } = this;
    const { hintColor } = this.cfg;
    if (lastMove) {
      this.tile(lastMove.from, GOLD, 0.3, 0.006);
      this.tile(lastMove.to, GOLD, 0.42, 0.006);
    }
    if (board.inCheck() && (!this.fog || board.turn > 0)) {
      this.tile(board.king(board.turn), "#ff3b3b", 0.55, 0.008);
    }
    board.traps.forEach((side, square) => {
      if (side > 0) this.mark(this.trapMark(), this.squares.pos(square), 0.009);
    });
    if (selected >= 0) {
      this.tile(selected, hintColor, 0.55, 0.009);
      if (boardPrefs().hints) this.markTargets(hintColor);
    }
    this.extraMarks();
  }

  private markTargets(plain: string): void {
    for (const { from, to, captured, swap } of this.legal) {
      if (from !== this.selected) continue;
      const colour = swap ? "#5fb4ff" : captured ? ORANGE : plain;
      this.mark(boardDotMesh(colour, 0.14, swap || captured !== 0), this.squares.pos(to), 0.01);
    }
  }

  private trapMark(): BoardMark {
    this.trapTex ??= emojiBadgeTexture("🪤", 64);
    const material = new MeshBasicMaterial({ map: this.trapTex, transparent: true, depthWrite: false });
    return new Mesh(new PlaneGeometry(0.7, 0.7).rotateX(-Math.PI / 2), material);
  }

  // The board under the pointer.

  protected override canClick(): boolean {
    return super.canClick() && this.humanTurn();
  }

  protected override canLeave(square: number): boolean {
    return this.legal.some(({ from }) => from === square);
  }

  protected override isTarget(square: number): boolean {
    return this.moveTo(square) !== undefined;
  }

  protected override pieceOn(square: number): number {
    return this.board.b[square]!;
  }

  private moveTo(square: number): VariantMove | undefined {
    return this.legal.find(({ from, to }) => from === this.selected && to === square);
  }

  protected override hoverAt(floor: Vector3 | null, sprite: BoardSprite | null): Vector3 | null {
    const square = this.cellOf(floor, sprite);
    if (square >= 0 && this.trickHover(square)) return this.squares.pos(square);
    return super.hoverAt(floor, sprite);
  }

  protected override onPick(floor: Vector3 | null, sprite: BoardSprite | null): void {
    const square = this.cellOf(floor, sprite);
    if (square < 0 || this.onSquare(square)) return;
    const move = this.moveTo(square);
    if (move) {
      this.chooseMove(move);
      return;
    }
    this.pressPiece(square);
  }

  // Moves.

  /** Makes the move on the board and shows it; `done` runs when all have settled. */
  protected animateMove(move: VariantMove, done: (move: VariantMove) => void): void {
    const { from, to } = move;
    const mover = this.spriteAt(from);
    const other = move.captured !== 0 || move.swap ? this.spriteAt(to) : null;
    this.board.make(move);
    this.lastMove = move;
    this.selected = -1;
    this.busy = true;
    this.clearMarks();
    const end = () => this.endMove(move, mover, done);
    if (!mover) end();
    else if (move.shoot && other) this.shoot(mover, other, end);
    else if (move.swap && other) this.swap(mover, other, end);
    else this.travel(move, mover, other, end);
  }

  private travel(
    { from, to, piece }: VariantMove,
    mover: PieceView,
    victim: PieceView | null,
    end: () => void,
  ): void {
    const kind = Math.abs(piece);
    const hops = kind === KNIGHT || kind === NINJA || (kind === KING && Math.abs(to - from) > 9);
    this.snd(hops ? "chess_jump" : "chess_go", "dash", { vol: 0.7 });
    mover.square = to;
    const [start, goal] = [this.squares.pos(from), this.squares.pos(to)];
    if (!victim) {
      this.tween(mover, start, goal, hops, end);
      return;
    }
    const way = new Vector3().subVectors(goal, start).setY(0).normalize();
    const stop = goal.clone().addScaledVector(way, -REACH);
    this.tween(mover, start, stop, hops, () => {
      this.strike(mover, victim, () => this.tween(mover, stop, goal, false, end));
    });
  }

  private swap(mover: PieceView, partner: PieceView, end: () => void): void {
    const [from, to] = [mover.square, partner.square];
    mover.square = to;
    partner.square = from;
    this.snd("jr_swap", "crystal");
    const [start, goal] = [this.squares.pos(from), this.squares.pos(to)];
    this.host.burst(above(start, 0.6), "#9b7bff", 16);
    this.tween(partner, goal, start, true, () => this.faceAhead(partner));
    this.tween(mover, start, goal, true, end);
  }

  private shoot(archer: PieceView, victim: PieceView, end: () => void): void {
    const [from, to] = [above(archer.root.position, 0.8), above(victim.root.position, 0.7)];
    archer.play("fight", true);
    this.snd("jr_arrow", "dash");
    this.arrow = new Arrow(from, to, () => this.strike(null, victim, end));
    this.root.add(this.arrow.mesh);
  }

  protected override visual(dt: number): void {
    super.visual(dt);
    const { arrow } = this;
    if (!arrow?.update(dt)) return;
    this.dropArrow();
    arrow.hit();
  }

  private dropArrow(): void {
    this.arrow?.dispose();
    this.arrow = null;
  }

  private endMove(move: VariantMove, mover: PieceView | null, done: (move: VariantMove) => void): void {
    const place = this.squares.pos(move.to);
    const exploded = move.boom !== null && move.boom.length > 0;
    if (exploded) this.showExplosion(move.boom!, place);
    if (move.trapped && mover) this.showTrap(mover, place);
    if (mover && !mover.dying) {
      if (move.promo) {
        mover.setSheet(this.sheetOf(QUEEN * mover.side));
        this.host.burst(above(place, 0.8), GOLD, 30);
        this.snd("chess_promote", "crystal");
      }
      this.faceAhead(mover);
    }
    this.snd("chess_place", "land", { pitch: 0.9 + Math.random() * 0.2 });
    this.after(exploded || move.trapped ? AFTERMATH : 0, () => {
      this.busy = false;
      this.applyFog();
      done(move);
    });
  }

  private showExplosion(squares: readonly number[], centre: Vector3): void {
    this.host.burst(above(centre, 0.5), "#ff8a2a", 60);
    this.snd("jr_boom", "explode");
    for (const square of squares) {
      this.host.burst(above(this.squares.pos(square), 0.7), GOLD, 14);
      this.fall(this.spriteAt(square));
    }
  }

  private showTrap(mover: PieceView, place: Vector3): void {
    this.fall(mover);
    this.host.burst(above(place, 0.4), "#c8a060", 24);
    this.snd("chess_hit", "hurt");
    this.banner(`🪤 ${translate("Caiu na ratoeira!")}`);
  }

  private fall(sprite: PieceView | null): void {
    if (!sprite || sprite.dying) return;
    sprite.dying = true;
    sprite.play("death", true);
  }
}
