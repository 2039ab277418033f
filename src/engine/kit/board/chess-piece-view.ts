// A chess piece that is made from its kind and army. The board games play with pieces of their own.
import type { ColorRepresentation } from "three";
import { chessSheet } from "./board-sheets";
import { BoardSprite } from "./board-sprite";

export class ChessPieceView extends BoardSprite {
  /** The piece's square, from 0 to 63, for whoever moves the piece. */
  square = 0;

  /** `type` is 1 for a pawn to 6 for a king, `side` 1 for the light army and -1 for the dark one. */
  constructor(
    public type: number,
    readonly side: number,
    height: number,
    ring: ColorRepresentation,
  ) {
    super(chessSheet(type, side), { h: height, ring, footing: { shadow: 0.34 } });
  }

  /** Changes the piece when a pawn is promoted. */
  setType(type: number): void {
    this.type = type;
    this.setSheet(chessSheet(type, this.side));
  }
}
