// Makes the moves of a battle, the player's and the machine's, and finds out which ones the player has.
import type { ModeHost } from "../../contracts/mode";
import { countEvent } from "./counters";
import type { BattlePlayback } from "./playback";
import type { DominoSiegeBattle, SiegeMove } from "./rules/battle";
import type { SiegeEvent } from "./rules/events";
import { BOSS, PLAYER } from "./rules/field";
import { autoTurn } from "./rules/machine";
import { buzz } from "./siege-controls";
import { letGoOfSlab, type SiegeState } from "./siege-state";
import { SIEGE_AUTOPLAY } from "./switches";

const AUTOPLAY_DELAY = 0.4;
const AUTOPLAY_NOISE = 0.2;

export class SiegeMoves {
  /** For how many seconds the machine has waited with its turn. */
  private bossWait = 0;

  constructor(
    private readonly state: SiegeState,
    private readonly playback: BattlePlayback,
    private readonly host: Pick<ModeHost, "achieve">,
    /** How many seconds the boss waits before he moves. */
    private readonly bossDelay: number,
    /** Called as soon as the battle is decided. The player sees it later, and may leave before. */
    private readonly decided: (board: DominoSiegeBattle) => void,
  ) {}

  /** True while the player may lay a slab. */
  get isMyTurn(): boolean {
    const { board, phase } = this.state;
    const on = phase === "play" && board?.state === "play" && !board.roundOver;
    return on && board.turn === PLAYER && this.playback.idle;
  }

  /** Finds out which moves the player has. Must be called after slabs were dealt. */
  find(board: DominoSiegeBattle): void {
    const { state } = this;
    this.bossWait = 0;
    letGoOfSlab(state);
    state.moves = board.turn === PLAYER && !board.roundOver ? board.moves(PLAYER) : [];
    state.playable = new Set(state.moves.map(({ tile }) => tile));
  }

  playMove(move: SiegeMove): void {
    const { board } = this.state;
    if (!board || !this.isMyTurn) return;
    buzz(15);
    this.push(board, board.play(move));
  }

  /** Draws from the pile, or passes when it is empty. */
  buyOrPass(): void {
    const { board, moves } = this.state;
    if (!board || !this.isMyTurn || moves.length > 0) return;
    this.push(board, board.pile.length > 0 ? board.draw() : board.pass());
  }

  /** Must be called in every frame in which nothing is left to show. */
  playMachine(board: DominoSiegeBattle, dt: number): void {
    const { turn } = board;
    if (turn === PLAYER && !SIEGE_AUTOPLAY) return;
    this.bossWait += dt;
    if (this.bossWait < (turn === BOSS ? this.bossDelay : AUTOPLAY_DELAY)) return;
    this.push(board, autoTurn(board, turn, turn === BOSS ? board.spec.boss.noise : AUTOPLAY_NOISE));
  }

  private push(board: DominoSiegeBattle, events: readonly SiegeEvent[]): void {
    this.playback.push(events);
    for (const event of events) countEvent(event, this.host);
    if (board.state !== "play") this.decided(board);
    this.find(board);
  }
}
