// Lets the player press the die, and then choose one of the tokens that can move, with pointer or keys.
import type { Vector3 } from "three";
import type { Picked } from "../../../kit/board/board-picking";
import type { PointingActs } from "../../../kit/board/board-pointing";
import type { BoardScene } from "../../../kit/board/board-scene";
import { above } from "../piece-board";
import type { LudoMove } from "../rules/ludo";
import { type LudoBoard, TokenView } from "./ludo-board";

const REACH = { die: 1.6, token: 0.6 };

/** What the game tells about its turn, and what happens when the player chooses. */
interface TurnActs {
  /** Somebody may roll or choose now. */
  ready(): boolean;
  /** The moves that the roll allows; null while the die waits to be rolled. */
  options(): readonly LudoMove[] | null;
  roll(): void;
  move(option: LudoMove): void;
}

export class TokenChoice implements PointingActs {
  /** The place of the die for pointer and keys. It lies inside the board, where their marks can't be seen: they would
   * stick out from under the die. */
  readonly diePlace: Vector3;

  constructor(
    private readonly scene: BoardScene,
    private readonly board: LudoBoard,
    private readonly acts: TurnActs,
  ) {
    this.diePlace = above(board.middle, -0.3);
  }

  ready(): boolean {
    return this.acts.ready();
  }

  hoverAt(picked: Picked): Vector3 | null {
    const options = this.acts.options();
    if (!options) return this.isOnDie(picked.floor) ? this.diePlace : null;
    const option = this.optionAt(picked, options);
    return option && this.board.posOf(option.seat, option.piece);
  }

  press(picked: Picked): void {
    const options = this.acts.options();
    const option = options && this.optionAt(picked, options);
    if (!options && this.isOnDie(picked.floor)) this.acts.roll();
    else if (option) this.acts.move(option);
    else this.scene.snd("chess_invalid", "deny");
  }

  /** The keys go from one token that can move to the next. */
  beside(from: Vector3 | null, dx: number, dz: number): Vector3 | null {
    const options = this.acts.options();
    if (!options) return from ? null : this.diePlace.clone();
    const places = options.map(({ seat, piece }) => this.board.posOf(seat, piece));
    const now = from ? places.findIndex((place) => place.distanceTo(from) < 0.01) : -1;
    if (now < 0) return places[0] ?? null;
    return places[(now + (dx + dz > 0 ? 1 : places.length - 1)) % places.length]!;
  }

  private isOnDie(floor: Vector3 | null): boolean {
    const { x, z } = this.board.middle;
    return floor !== null && Math.hypot(floor.x - x, floor.z - z) < REACH.die;
  }

  private optionAt({ floor, sprite }: Picked, options: readonly LudoMove[]): LudoMove | null {
    if (sprite instanceof TokenView) {
      const own = options.find(({ piece, seat }) => seat === sprite.seat && piece === sprite.piece);
      if (own) return own;
    }
    if (!floor) return null;
    let best: LudoMove | null = null;
    let nearest = REACH.token;
    const consider = (option: LudoMove, { x, z }: Vector3) => {
      const distance = Math.hypot(floor.x - x, floor.z - z);
      if (distance >= nearest) return;
      nearest = distance;
      best = option;
    };
    // One token may stand where another would go. Then this square means the token that stands there.
    for (const option of options) consider(option, this.board.posOf(option.seat, option.piece));
    for (const option of options) consider(option, this.board.goalOf(option.seat, option.piece, option.to));
    return best;
  }
}
