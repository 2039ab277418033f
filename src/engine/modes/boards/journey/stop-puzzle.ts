// The mate puzzle of a stop. The player has three tries; the journey goes on whether he solves it or not.
import { translate } from "../../../texts/translate";
import { MateTask } from "../puzzles/mate-task";
import { CHESS_PUZZLES } from "../puzzles/puzzles-store";
import type { ChessPuzzle } from "../rules/puzzles";
import type { VariantMove } from "../rules/variant";
import { puzzleCard } from "./cards";
import { stopPuzzleHud } from "./hud";
import type { Journey, Visit } from "./journey";
import type { JourneyRun } from "./rules/run";
import { rollOffers, SALTS, seededRng } from "./rules/run";

const TRIES = 3;
const CRUMBS = 15;

/** The puzzle that this run meets at this stop; undefined in a game without puzzles. */
export function puzzleOf(run: JourneyRun): ChessPuzzle | undefined {
  const deep = CHESS_PUZZLES.filter(({ mate }) => mate === 2);
  const pool = deep.length > 0 ? deep : CHESS_PUZZLES;
  return pool[Math.floor(seededRng(run, run.stop + SALTS.choice)() * pool.length)];
}

export class StopPuzzle {
  private readonly task: MateTask;

  constructor(
    private readonly journey: Journey,
    private readonly visit: Visit,
    puzzle: ChessPuzzle,
  ) {
    this.task = new MateTask(puzzle, journey.scene, journey.view, {
      show: (position) => journey.faceBoard(position),
      changed: () => this.refresh(),
      judged: (solves) => this.count(solves),
      solved: () => this.end(true),
      missed: () => this.missed(),
    });
    this.task.tries = visit.run.tries ?? 0;
  }

  begin(): void {
    this.task.begin();
    if (this.task.tries >= TRIES) this.end(false);
  }

  ready(): boolean {
    return !this.task.thinking;
  }

  play(move: VariantMove): void {
    this.task.play(move);
  }

  useTool(name: string): void {
    const { scene, view } = this.journey;
    if (name === "resign" && scene.phase === "play" && !view.busy) this.end(false);
  }

  private count(solves: boolean): void {
    const { journey, task } = this;
    const { run } = this.visit;
    if (solves) {
      run.crumbs += this.crumbs;
      run.offer = rollOffers(run, run.stop + SALTS.puzzle, false);
      journey.host.achieve("puzzles_solved", 1);
    } else run.tries = task.tries;
    journey.save();
  }

  private get crumbs(): number {
    return this.visit.stop.crumbs ?? CRUMBS;
  }

  private missed(): string | null {
    const { tries } = this.task;
    const left = TRIES - tries;
    if (left > 0) return translate("Restam {n} tentativas", { n: left });
    this.end(false);
    return null;
  }

  private refresh(): void {
    const { scene, total, view } = this.journey;
    const { text, tries } = this.task;
    view.refreshMarks();
    const ready = scene.phase === "play" && !view.busy;
    scene.writeHud(stopPuzzleHud({ ...this.visit, total, text, tries, most: TRIES, ready }));
  }

  private end(solved: boolean): void {
    const { journey } = this;
    const { run, stop } = this.visit;
    const { cards, current, waits } = journey.scene;
    journey.scene.phase = "over";
    current.renew();
    waits.clear();
    this.task.thinking = false;
    if (!solved) run.tries = TRIES;
    journey.scene.snd(solved ? "chess_win" : "chess_lose", "checkpoint");
    journey.save();
    this.refresh();
    cards.bind(cards.open("chess-result", puzzleCard(stop, solved, this.crumbs)), {
      on: () => (solved ? journey.showMap() : journey.completeStop()),
    });
  }
}
