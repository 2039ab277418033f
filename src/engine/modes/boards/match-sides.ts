// The two sides of a match, each a person or the machine: whose turn it is, taking back moves, giving up, and
// agreeing on a draw. Chess and checkers share it.
import type { BoardScene } from "../../kit/board/board-scene";
import { STRENGTHS, type Strength } from "../../kit/board/strength";
import type { Side } from "./rules/squares";

export interface SidesSettings {
  mode: "2p" | "ai";
  level: Strength;
  /** The person's army against the machine; 0 draws one for each game. */
  team: Side | 0;
  nameLight: string;
  nameDark: string;
}

/** How a match has ended for the people who played it. Of two people, one always wins or both draw. */
export type MatchResult = "won" | "lost" | "drawn";

/** What the HUD of a match shows of its sides. */
export interface SidesState {
  /** Seconds. */
  readonly matchTime: number;
  readonly playing: boolean;
  /** Whether the match is decided, so that nobody can give it up any more. */
  readonly decided: boolean;
  readonly twoPlayers: boolean;
  /** The machine is thinking. */
  readonly thinking: boolean;
  /** A move is being shown. */
  readonly busy: boolean;
  nameOf(side: Side): string;
}

interface SidesActs<Answer> {
  turn(): Side;
  /** Asks the machine for its move. */
  ask(): Promise<Answer>;
  /** Takes the machine's move; undefined when the machine has failed. */
  answered(answer: Answer | undefined): void;
  /** Takes back this many moves, those of both sides counted, and shows the board as it was. */
  takeBack(plies: number): void;
  nextTurn(): void;
  /** What the player is asked before he gives up; null when he isn't asked. */
  resignQuestion(): string | null;
  drawQuestion(name: string): string;
  /** Ends the match without a last move. */
  finish(winner: Side | 0, how: "resign" | "agreement"): void;
  teamName(side: Side): string;
  personName(): string;
  machineName(level: Strength): string;
}

export class MatchSides<Answer> {
  /** The person's side against the machine. */
  human: Side = 1;
  /** The weakest level that the machine had in this match, since the player may change it at any time. */
  private faced: Strength = "medium";
  /** The machine is thinking. */
  thinking = false;
  /** A move is being shown. */
  busy = false;
  /** The match is decided. Its last move may still be on its way then. */
  decided = false;

  constructor(
    private readonly scene: BoardScene,
    private readonly set: SidesSettings,
    private readonly acts: SidesActs<Answer>,
  ) {}

  get twoPlayers(): boolean {
    return this.set.mode === "2p";
  }

  /** The machine's level now; after the match, the weakest level that the player has faced. */
  get level(): Strength {
    return this.scene.phase === "play" && !this.decided ? this.set.level : this.faced;
  }

  /** Whether the machine has beaten the person. */
  isLost(winner: Side | 0): boolean {
    return winner !== 0 && !this.isHuman(winner);
  }

  resultOf(winner: Side | 0): MatchResult {
    if (winner === 0) return "drawn";
    return this.isLost(winner) ? "lost" : "won";
  }

  isHuman(side: Side): boolean {
    return this.twoPlayers || side === this.human;
  }

  /** A person is to move, and nothing is under way. */
  get ready(): boolean {
    return !this.busy && !this.thinking && this.isHuman(this.acts.turn());
  }

  state(matchTime: number): SidesState {
    return {
      matchTime,
      playing: this.scene.phase === "play",
      decided: this.decided,
      twoPlayers: this.twoPlayers,
      thinking: this.thinking,
      busy: this.busy,
      nameOf: (side) => this.nameOf(side),
    };
  }

  begin(): void {
    this.human = this.twoPlayers ? 1 : this.set.team || (Math.random() < 0.5 ? 1 : -1);
    this.faced = this.set.level;
    this.busy = false;
    this.decided = false;
    this.stop();
  }

  /** Ends whatever could still change how the match ends. */
  decide(): void {
    this.decided = true;
    this.stop();
    this.scene.cards.close();
  }

  /** Ignores the answer if the machine is still thinking. */
  stop(): void {
    this.thinking = false;
    this.scene.current.renew();
  }

  /** Lets the machine think, if it is to move. */
  handOver(): void {
    this.thinking = !this.isHuman(this.acts.turn());
    if (!this.thinking) return;
    const { level } = this.set;
    if (STRENGTHS.indexOf(level) < STRENGTHS.indexOf(this.faced)) this.faced = level;
    void this.scene.current.wait(this.acts.ask(), (answer) => {
      if (this.scene.phase !== "play") return;
      this.thinking = false;
      this.acts.answered(answer);
    });
  }

  /** Plays the sound of a win, a loss or a draw, shortly after the last move. */
  soundEnd(winner: Side | 0): void {
    const sound = winner === 0 ? "chess_draw" : this.isLost(winner) ? "chess_lose" : "chess_win";
    this.scene.after(0.5, () => this.scene.snd(sound, "checkpoint"));
  }

  nameOf(side: Side): string {
    const { acts, set } = this;
    if (this.twoPlayers) return (side > 0 ? set.nameLight : set.nameDark) || acts.teamName(side);
    return side === this.human ? acts.personName() : acts.machineName(this.level);
  }

  /** Lets the two players change sides for the next match. The stored settings stay as they are. */
  swapSides(): void {
    const { set } = this;
    if (this.twoPlayers) [set.nameLight, set.nameDark] = [set.nameDark, set.nameLight];
    else if (set.team !== 0) set.team = set.team === 1 ? -1 : 1;
  }

  useTool(name: string): void {
    if (this.scene.phase !== "play" || this.decided) return;
    if (name === "undo") this.undo();
    else if (name === "resign") this.askToResign();
    else if (name === "draw") {
      const other = this.nameOf(-this.acts.turn() as Side);
      this.scene.cards.confirm(this.acts.drawQuestion(other), () => this.acts.finish(0, "agreement"));
    }
  }

  private undo(): void {
    if (this.busy) return;
    const plies = !this.twoPlayers && this.isHuman(this.acts.turn()) ? 2 : 1;
    this.stop();
    this.scene.waits.clear();
    this.acts.takeBack(plies);
    this.acts.nextTurn();
  }

  private askToResign(): void {
    const question = this.acts.resignQuestion();
    const resign = () => {
      const loser = this.twoPlayers ? this.acts.turn() : this.human;
      this.acts.finish(-loser as Side, "resign");
    };
    if (question === null) resign();
    else this.scene.cards.confirm(question, resign);
  }
}
