// Finds lines of three or more, and the special tiles that long or crossing lines earn.
import { type BoardState, type Match3Special, RAINBOW, SPECIAL } from "./board-state";
import { emptyPlan, type Match3ClearPlan } from "./clear-plan";

const SHORTEST = 3;

export interface Match3Run {
  /** The cells of the line, from left to right or from top to bottom. */
  readonly cells: readonly number[];
  readonly dir: "h" | "v";
}

/** Lines of the same kind that cross each other. */
export interface Match3Group {
  readonly runs: readonly Match3Run[];
  readonly cells: ReadonlySet<number>;
}

function runsAlong(board: BoardState, dir: Match3Run["dir"]): Match3Run[] {
  const [lines, length] = dir === "h" ? [board.rows, board.cols] : [board.cols, board.rows];
  const kind = (line: number, k: number) => (dir === "h" ? board.kindAt(line, k) : board.kindAt(k, line));
  const index = (line: number, k: number) => (dir === "h" ? board.idx(line, k) : board.idx(k, line));
  const runs: Match3Run[] = [];
  for (let line = 0; line < lines; line++) {
    for (let start = 0; start < length; ) {
      const same = kind(line, start);
      let end = start + 1;
      while (same >= 0 && end < length && kind(line, end) === same) end++;
      if (end - start >= SHORTEST) {
        runs.push({ dir, cells: Array.from({ length: end - start }, (_, k) => index(line, start + k)) });
      }
      start = end;
    }
  }
  return runs;
}

export function findGroups(board: BoardState): Match3Group[] {
  let groups: Match3Group[] = [];
  for (const run of [...runsAlong(board, "h"), ...runsAlong(board, "v")]) {
    const touched = groups.filter(({ cells }) => run.cells.some((i) => cells.has(i)));
    groups = groups.filter((group) => !touched.includes(group));
    groups.push({
      runs: [run, ...touched.flatMap(({ runs }) => runs)],
      cells: new Set([...run.cells, ...touched.flatMap(({ cells }) => [...cells])]),
    });
  }
  return groups;
}

/** Gives what the lines on the board clear, or null without a line. A special appears in one of the `preferred` cells
 * if that cell belongs to its group. */
export function matchClear(board: BoardState, preferred: readonly number[]): Match3ClearPlan | null {
  const groups = findGroups(board);
  if (groups.length === 0) return null;
  const plan = emptyPlan(true);
  for (const group of groups) {
    plan.hits.push(...group.cells);
    plan.size = Math.max(plan.size, group.cells.size);
    addNeighbours(board, group, plan.adj);
    const sp = earned(group);
    const idx = sp === SPECIAL.none ? undefined : placeFor(board, group, sp, preferred);
    if (idx === undefined) continue;
    const kind = sp === SPECIAL.rainbow ? RAINBOW : board.cells[group.runs[0].cells[0]].tile!.kind;
    plan.creates.push({ idx, kind, sp });
  }
  return plan;
}

function addNeighbours(board: BoardState, { cells }: Match3Group, into: Set<number>): void {
  for (const i of cells) {
    const [r, c] = board.rc(i);
    for (const [nr, nc] of [
      [r + 1, c],
      [r - 1, c],
      [r, c + 1],
      [r, c - 1],
    ] as const) {
      if (board.at(nr, nc) && !cells.has(board.idx(nr, nc))) into.add(board.idx(nr, nc));
    }
  }
}

function longest({ runs }: Match3Group): Match3Run {
  return runs.reduce((best, run) => (run.cells.length > best.cells.length ? run : best));
}

function along({ runs }: Match3Group, dir: Match3Run["dir"]): number[] {
  return runs.flatMap((run) => (run.dir === dir ? run.cells : []));
}

function earned(group: Match3Group): Match3Special {
  const { cells, dir } = longest(group);
  if (cells.length >= 5) return SPECIAL.rainbow;
  if (along(group, "h").length > 0 && along(group, "v").length > 0) return SPECIAL.bomb;
  if (cells.length < 4) return SPECIAL.none;
  // A stripe clears the row or column that crosses its line.
  return dir === "h" ? SPECIAL.column : SPECIAL.row;
}

function placeFor(
  board: BoardState,
  group: Match3Group,
  sp: Match3Special,
  preferred: readonly number[],
): number | undefined {
  const free = (i: number) => board.cells[i].ice === 0 && board.cells[i].crate === 0;
  const wanted = preferred.find((i) => group.cells.has(i) && free(i));
  if (wanted !== undefined) return wanted;
  if (sp === SPECIAL.bomb) {
    const upright = along(group, "v");
    const crossing = along(group, "h").find((i) => upright.includes(i) && free(i));
    if (crossing !== undefined) return crossing;
  }
  const { cells } = longest(group);
  const middle = cells[Math.floor(cells.length / 2)];
  return free(middle) ? middle : [...group.cells].find(free);
}
