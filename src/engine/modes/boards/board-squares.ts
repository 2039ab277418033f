// Where the squares of an 8 by 8 board lie in the level's world.
import { Vector3 } from "three";
import type { BoardsConfig } from "./boards-host";
import { fileOf, onBoard, rankOf, squareIndex } from "./rules/squares";

type Place = Pick<BoardsConfig, "boardX" | "boardY" | "boardZ" | "files">;

export class BoardSquares {
  readonly center: Vector3;

  constructor(private readonly board: Place) {
    this.center = this.cell(3.5, 3.5);
  }

  /** Files and ranks from 0 to 7; fractions lie between squares. */
  cell(file: number, rank: number): Vector3 {
    const { boardX, boardY, boardZ, files } = this.board;
    return files === "z"
      ? new Vector3(boardX + rank, boardY, boardZ + file)
      : new Vector3(boardX + file, boardY, boardZ - rank);
  }

  pos(square: number): Vector3 {
    return this.cell(fileOf(square), rankOf(square));
  }

  /** The square at a point of the world, or -1. */
  at(x: number, z: number): number {
    const { boardX, boardZ, files } = this.board;
    const [across, along] = [Math.round(x - boardX), Math.round(z - boardZ)];
    const [file, rank] = files === "z" ? [along, across] : [across, -along];
    return onBoard(file, rank) ? squareIndex(file, rank) : -1;
  }

  /** The camera's yaw from behind an army. */
  yawFor(side: number): number {
    const ahead = this.cell(0, 1).sub(this.cell(0, 0)).multiplyScalar(side);
    return Math.atan2(-ahead.x, -ahead.z);
  }

  /** The square beside a place, for the arrow keys. Without a place it is one in the middle. */
  beside(from: Vector3 | null, dx: number, dz: number): Vector3 | null {
    if (!from) return this.cell(3, 3);
    const square = this.at(from.x + dx, from.z + dz);
    return square < 0 ? null : this.pos(square);
  }
}
