// Shows the variant chess, takes the player's presses, and plays out every kind of move. The puzzles and the journey
// bring the positions and the turns. The player is always the light side.
import {
  type CanvasTexture,
  DodecahedronGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  type Vector3,
} from "three";
import { BoardPointing } from "../../../kit/board/board-pointing";
import { boardPrefs } from "../../../kit/board/board-prefs";
import type { BoardScene } from "../../../kit/board/board-scene";
import { emojiBadgeTexture } from "../../../kit/board/emoji-badge";
import { translate } from "../../../texts/translate";
import type { BoardsConfig } from "../boards-host";
import { above, PieceBoard, type PieceView } from "../piece-board";
import { KING, KNIGHT, QUEEN } from "../rules/squares";
import { NINJA, VariantBoard, type VariantMove } from "../rules/variant";
import { SquareChoice } from "../square-choice";
import { Arrow } from "./arrow";
import { Fog } from "./fog";

const GOLD = "#ffe27a";
const SWAP = "#5fb4ff";
/** Seconds that an explosion or a trap stays in sight before play goes on. */
const AFTERMATH = 0.8;

/** Names of the figures' sheets, by the kind of piece. */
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

/** How this enemy's king differs from an ordinary one. */
export interface DarkKing {
  readonly sheet?: string;
  readonly tint?: string;
  readonly scale?: number;
  readonly badge?: string;
}

function emptied(group: Group): void {
  for (const child of [...group.children] as Mesh[]) {
    child.removeFromParent();
    child.geometry.dispose();
    (child.material as MeshBasicMaterial).dispose();
  }
}

/** What the puzzles and the journey bring to the board. */
interface VariantActs {
  /** Whether the person may act now. */
  ready(): boolean;
  /** The person has picked a legal move. */
  play(move: VariantMove): void;
  /** Draws the game's own marks over the others. */
  extraMarks?(): void;
  /** Called first at every press. Returns true if the press needs no other answer. */
  take?(square: number): boolean;
  /** Whether `take` would return true for this square. */
  takes?(square: number): boolean;
  badgeOf?(square: number, piece: number): string | undefined;
}

export class VariantBoardView {
  board = new VariantBoard();
  /** Legal moves of the side to move. */
  legal: VariantMove[] = [];
  lastMove: Pick<VariantMove, "from" | "to"> | null = null;
  darkKing: DarkKing = {};
  /** The light side sees only what its pieces see. */
  fog = false;
  /** A move is being shown. */
  busy = false;
  readonly pieces: PieceBoard;
  readonly choice: SquareChoice<VariantMove>;
  readonly pointing: BoardPointing;

  private readonly rockGroup = new Group();
  private readonly fogSheet: Fog;
  private trapTex: CanvasTexture | null = null;
  private arrow: Arrow | null = null;

  constructor(
    cfg: BoardsConfig,
    private readonly scene: BoardScene,
    private readonly acts: VariantActs,
  ) {
    this.pieces = new PieceBoard(cfg, scene);
    this.choice = new SquareChoice(this.pieces, {
      ready: () => !this.busy && acts.ready(),
      legal: () => this.legal,
      landing: ({ to }) => to,
      pieceOn: (square) => this.board.b[square],
      play: ([move]) => acts.play(move),
      changed: () => this.refreshMarks(),
      take: (square) => acts.take?.(square) ?? false,
      takes: (square) => acts.takes?.(square) ?? false,
    });
    this.pointing = new BoardPointing(scene, this.pieces.figures, this.choice, cfg.boardY);
    this.fogSheet = new Fog(this.pieces.squares);
    scene.root.add(this.rockGroup, this.fogSheet.mesh);
  }

  dispose(): void {
    this.pieces.dispose();
    this.dropArrow();
    emptied(this.rockGroup);
    this.fogSheet.dispose();
    this.trapTex?.dispose();
  }

  /** Call it in every frame. */
  update(dt: number): void {
    this.pieces.update(dt);
    const { arrow } = this;
    if (!arrow?.update(dt)) return;
    this.dropArrow();
    arrow.hit();
  }

  /** Shows another position from its start. */
  show(board: VariantBoard, darkKing: DarkKing = {}, fog = false): void {
    this.board = board;
    this.darkKing = darkKing;
    this.fog = fog;
    this.legal = board.legal();
    this.lastMove = null;
    this.choice.selected = -1;
    this.busy = false;
    this.syncSprites();
  }

  // What stands on the board.

  private sheetOf(piece: number): string {
    return (piece === -KING && this.darkKing.sheet) || pieceSheet(piece);
  }

  addPiece(square: number): void {
    const piece = this.board.b[square];
    const { badge: sign, scale = 1, tint } = piece === -KING ? this.darkKing : {};
    const badge = this.acts.badgeOf?.(square, piece) ?? sign;
    this.pieces.add(this.sheetOf(piece), square, Math.sign(piece), {
      h: this.pieces.heightOf(piece) * scale,
      ...(tint && { tint }),
      ...(badge && { badge }),
    });
  }

  syncSprites(): void {
    this.pieces.figures.clear();
    this.dropArrow();
    this.board.b.forEach((piece, square) => {
      if (piece !== 0) this.addPiece(square);
    });
    this.syncRocks();
    this.applyFog();
  }

  private syncRocks(): void {
    emptied(this.rockGroup);
    this.board.rocks.forEach((rock, square) => {
      if (!rock) return;
      const material = new MeshLambertMaterial({ color: "#8d8a84", flatShading: true });
      const mesh = new Mesh(new DodecahedronGeometry(0.38), material);
      mesh.position.copy(above(this.pieces.squares.pos(square), 0.25));
      mesh.rotation.set(0.7 * square, 1.3 * square, 0);
      mesh.scale.set(1, 0.75, 1);
      mesh.castShadow = true;
      this.rockGroup.add(mesh);
    });
  }

  /** The squares that the light side sees: those around its pieces, and those where its pieces can go. */
  private visibleSet(): Set<number> {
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
    for (const sprite of this.pieces.pieces()) {
      sprite.root.visible = !seen || sprite.side > 0 || seen.has(sprite.square);
    }
    this.fogSheet.cover(seen);
  }

  // Marks.

  refreshMarks(): void {
    const { acts, board, choice, lastMove, pieces } = this;
    pieces.clearMarks();
    if (this.busy) return;
    if (lastMove) pieces.markMove(lastMove.from, lastMove.to);
    if (board.inCheck() && (!this.fog || board.turn > 0)) pieces.markCheck(board.king(board.turn));
    board.traps.forEach((side, square) => {
      if (side > 0) pieces.mark(this.trapMark(), square, 0.009);
    });
    if (choice.selected >= 0) {
      pieces.markChosen(choice.selected);
      if (boardPrefs().hints) this.markTargets();
    }
    acts.extraMarks?.();
  }

  private markTargets(): void {
    for (const { captured, swap, to } of this.choice.moves) {
      if (swap) this.pieces.dot(to, SWAP, 0, true);
      else this.pieces.markTarget(to, captured !== 0);
    }
  }

  private trapMark() {
    this.trapTex ??= emojiBadgeTexture("🪤", 64);
    const material = new MeshBasicMaterial({ map: this.trapTex, transparent: true, depthWrite: false });
    return new Mesh(new PlaneGeometry(0.7, 0.7).rotateX(-Math.PI / 2), material);
  }

  // Moves.

  /** Makes the move on the board and shows it. `done` runs when all pieces have arrived, unless the player has given up or
   * left meanwhile. */
  play(move: VariantMove, done: () => void): void {
    const { from, to } = move;
    const mover = this.pieces.at(from);
    const other = move.captured !== 0 || move.swap ? this.pieces.at(to) : null;
    this.board.make(move);
    this.lastMove = move;
    this.choice.selected = -1;
    this.busy = true;
    this.pieces.clearMarks();
    const end = () => this.endMove(move, mover, done);
    if (!mover) end();
    else if (move.shoot && other) this.shoot(mover, other, end);
    else if (move.swap && other) this.swap(mover, other, end);
    else this.travel(move, mover, other, end);
  }

  private travel(
    { from, piece, to }: VariantMove,
    mover: PieceView,
    victim: PieceView | null,
    end: () => void,
  ) {
    const kind = Math.abs(piece);
    const hops = kind === KNIGHT || kind === NINJA || (kind === KING && Math.abs(to - from) > 9);
    this.pieces.move(mover, victim, to, hops, end);
  }

  private swap(mover: PieceView, partner: PieceView, end: () => void): void {
    const [from, to] = [mover.square, partner.square];
    mover.square = to;
    partner.square = from;
    this.scene.snd("jr_swap", "crystal");
    const [start, goal] = [this.pieces.squares.pos(from), this.pieces.squares.pos(to)];
    this.scene.host.burst(above(start, 0.6), "#9b7bff", 16);
    this.pieces.figures.tween(partner, goal, start, true);
    this.pieces.figures.tween(mover, start, goal, true, end);
  }

  private shoot(archer: PieceView, victim: PieceView, end: () => void): void {
    const [from, to] = [above(archer.root.position, 0.8), above(victim.root.position, 0.7)];
    archer.facing.set(to.x - from.x, to.z - from.z).normalize();
    archer.play("fight", true);
    this.scene.snd("jr_arrow", "dash");
    this.arrow = new Arrow(from, to, () => this.pieces.figures.strike(null, victim, end));
    this.scene.root.add(this.arrow.mesh);
  }

  private dropArrow(): void {
    this.arrow?.dispose();
    this.arrow = null;
  }

  private endMove(move: VariantMove, mover: PieceView | null, done: () => void): void {
    const exploded = move.boom !== null && move.boom.length > 0;
    if (exploded) this.showExplosion(move.boom!, this.pieces.squares.pos(move.to));
    if (move.trapped && mover) this.showTrap(mover);
    const stands = mover && !mover.dying ? mover : null;
    const queen = move.promo && stands ? this.sheetOf(QUEEN * stands.side) : "";
    this.pieces.settle(stands, queen, this.pieces.heightOf(QUEEN));
    this.scene.after(exploded || move.trapped ? AFTERMATH : 0, () => {
      this.busy = false;
      this.applyFog();
      if (this.scene.phase === "play") done();
    });
  }

  private showExplosion(squares: readonly number[], centre: Vector3): void {
    this.scene.host.burst(above(centre, 0.5), "#ff8a2a", 60);
    this.scene.snd("jr_boom", "explode");
    for (const square of squares) {
      this.scene.host.burst(above(this.pieces.squares.pos(square), 0.7), GOLD, 14);
      this.fall(this.pieces.at(square));
    }
  }

  private showTrap(mover: PieceView): void {
    this.fall(mover);
    this.scene.host.burst(above(mover.root.position, 0.4), "#c8a060", 24);
    this.scene.snd("chess_hit", "hurt");
    this.scene.banner.show(`🪤 ${translate("Caiu na ratoeira!")}`);
  }

  private fall(sprite: PieceView | null): void {
    if (!sprite || sprite.dying) return;
    sprite.dying = true;
    sprite.play("death", true);
  }
}
