// The board of ludo as the player sees it: its ground, the mice on their places, and the marks under them.
import { Mesh, MeshBasicMaterial, PlaneGeometry, Vector3 } from "three";
import { BoardFigures } from "../../../kit/board/board-figures";
import { BoardMarks, boardDotMesh, boardTileMesh } from "../../../kit/board/board-marks";
import type { BoardScene } from "../../../kit/board/board-scene";
import { BoardSprite, type BoardSpriteOptions } from "../../../kit/board/board-sprite";
import { BoardFrame } from "../board-frame";
import type { BoardsConfig } from "../boards-host";
import {
  type Cell,
  HOME,
  type LudoMove,
  type LudoState,
  PIECES,
  SEATS,
  tokenCell,
  YARD,
} from "../rules/ludo";
import { seatSheet } from "./ludo-cards";
import { LUDO_PALETTE, ludoBoardTexture, waitingPlace } from "./ludo-pictures";

export const CELLS = 15;
const MIDDLE: Cell = [7, 7];
/** Tokens that share a cell stand this far from its middle. */
const SPREAD = 0.22;
/** How high and how fast the tokens hop that can move. */
const HOPS = { height: 0.22, pace: 5 };
/** A token stands this much nearer to the viewer than its place's middle. Seen from high up it would otherwise reach
 * far into the row behind. */
const FORWARD = 0.35;
/** Tokens that are home stand this many times as far from the board's middle as the spots of the rules, since the die
 * lies between them. */
const ROUND_DIE = 1.45;

export class TokenView extends BoardSprite {
  constructor(
    readonly seat: number,
    readonly piece: number,
    options: BoardSpriteOptions,
  ) {
    super(seatSheet(seat), { ...options, forward: FORWARD });
  }
}

export class LudoBoard {
  readonly middle: Vector3;
  readonly figures: BoardFigures;
  private readonly ground: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private readonly frame: BoardFrame;
  private readonly marks = new BoardMarks();
  /** The tokens that can move. They hop in their places, since a mark can't be seen on ground of its own colour. */
  private readonly eager: TokenView[] = [];
  private time = 0;

  constructor(
    scene: BoardScene,
    private readonly cfg: BoardsConfig,
    private state: LudoState,
  ) {
    this.middle = this.at(MIDDLE);
    this.figures = new BoardFigures(scene, cfg);
    this.ground = new Mesh(
      new PlaneGeometry(CELLS, CELLS).rotateX(-Math.PI / 2),
      new MeshBasicMaterial({ map: ludoBoardTexture() }),
    );
    this.ground.position.copy(this.middle).y += 0.004;
    this.frame = new BoardFrame(this.middle, CELLS);
    scene.root.add(this.frame.root, this.ground, this.marks.root);
    this.show(state);
  }

  // Places.

  at([column, row]: Cell, up = 0): Vector3 {
    const { boardX, boardY, boardZ } = this.cfg;
    return new Vector3(boardX + column, boardY + up, boardZ - CELLS + 1 + row);
  }

  posOf(seat: number, piece: number, position = this.state.pos[seat][piece]): Vector3 {
    if (position < 0) return this.at(waitingPlace(seat, piece));
    const point = this.goalOf(seat, piece, position);
    if (position >= HOME) return point;
    const cell = tokenCell(seat, piece, position);
    const there = this.tokensOn(cell);
    if (there.length < 2) return point;
    const place = there.findIndex((token) => token.seat === seat && token.piece === piece);
    const angle = (2 * Math.PI * place) / there.length;
    return point.add(new Vector3(Math.cos(angle) * SPREAD, 0, Math.sin(angle) * SPREAD));
  }

  /** Where a token arrives that moves to this position. */
  goalOf(seat: number, piece: number, position: number): Vector3 {
    const point = this.at(tokenCell(seat, piece, position));
    return position < HOME ? point : point.sub(this.middle).multiplyScalar(ROUND_DIE).add(this.middle);
  }

  /** The points over which a token goes, cell by cell. */
  wayOf({ seat, piece, from, to }: LudoMove): Vector3[] {
    if (from < 0) return [this.posOf(seat, piece, YARD), this.goalOf(seat, piece, 0)];
    return Array.from({ length: to - from + 1 }, (_, i) => this.goalOf(seat, piece, from + i));
  }

  private tokensOn([column, row]: Cell): { seat: number; piece: number }[] {
    return SEATS.flatMap((seat) =>
      PIECES.filter((piece) => {
        const position = this.state.pos[seat][piece];
        if (position < 0 || position >= HOME) return false;
        const [c, r] = tokenCell(seat, piece, position);
        return c === column && r === row;
      }).map((piece) => ({ seat, piece })),
    );
  }

  // Tokens.

  /** Puts up the tokens of a match, in place of those of the last one. */
  show(state: LudoState): void {
    this.state = state;
    this.figures.clear();
    for (const seat of SEATS) if (state.active[seat]) for (const piece of PIECES) this.addToken(seat, piece);
  }

  addToken(seat: number, piece: number): TokenView {
    const ring = LUDO_PALETTE[seat];
    const tint = seatSheet(seat) === "peao_claro" && { tint: ring };
    const token = new TokenView(seat, piece, { h: this.cfg.pieceHeight * 0.85, ring, ...tint });
    token.root.position.copy(this.posOf(seat, piece));
    return this.figures.keep(token);
  }

  tokenOf(seat: number, piece: number): TokenView | null {
    return this.tokens.find((token) => token.seat === seat && token.piece === piece) ?? null;
  }

  /** Tokens that share a cell make room for each other. */
  relayout(): void {
    for (const token of this.tokens) {
      if (!this.figures.moves(token)) token.root.position.copy(this.posOf(token.seat, token.piece));
    }
  }

  private get tokens(): TokenView[] {
    return this.figures.all.filter((sprite) => sprite instanceof TokenView && !sprite.dying) as TokenView[];
  }

  // Marks.

  clearMarks(): void {
    this.marks.clear();
    for (const token of this.eager) token.hop = 0;
    this.eager.length = 0;
  }

  /** Marks the tokens that can move. With `hints` it also marks the cells where they would land. */
  markMoves(moves: readonly LudoMove[], hints: boolean): void {
    this.clearMarks();
    for (const { seat, piece, to, hit } of moves) {
      this.marks.add(boardTileMesh(LUDO_PALETTE[seat], 0.5, 0.9), this.posOf(seat, piece), 0.01);
      const token = this.tokenOf(seat, piece);
      if (token) this.eager.push(token);
      if (!hints) continue;
      const target = this.goalOf(seat, piece, to);
      if (hit) this.marks.add(boardDotMesh("#ff6b4a", 0, true), target, 0.012);
      else this.marks.addTarget(this.cfg.hintColor, 0.18, target, 0.012);
    }
  }

  /** Call it in every frame. */
  update(dt: number): void {
    this.time += dt;
    for (const token of this.eager) token.hop = Math.abs(Math.sin(this.time * HOPS.pace)) * HOPS.height;
    this.figures.update(dt);
  }

  dispose(): void {
    this.figures.clear();
    this.marks.clear();
    this.frame.dispose();
    this.ground.geometry.dispose();
    this.ground.material.map?.dispose();
    this.ground.material.dispose();
  }
}
