// Fills the field of a level. Random numbers are drawn in a fixed order, so the same seed gives the same field.
import { anyOf, type Rng } from "../../../core/random";
import { BOMB, type Bubble, type BubbleField, type Cell, makeBubble, STONE } from "./field";
import type { BubbleGoalSpec, BubbleGoalType, BubbleLevel } from "./levels";

/** The probability that a bubble takes the colour of a neighbour. */
const CLUMPING = 0.55;
/** If the goal is to break stones or ice, the field has at least this many. */
const LEAST_BLOCKERS = 4;
const LEAST_MICE = 2;
/** A goal asks for this share of what the field has. */
const ASKED = 0.85;

function takeOne<T>(list: T[], rand: Rng): T {
  return list.splice(Math.floor(rand() * list.length), 1)[0];
}

function asks({ goals }: BubbleLevel, type: BubbleGoalType): boolean {
  return goals.some((goal) => goal.type === type);
}

export function dealField(
  field: BubbleField,
  level: BubbleLevel,
  palette: readonly number[],
  rand: Rng,
): void {
  field.top = rand() < 0.5;
  hangAnimals(field, level.rows, palette, rand);
  hideThings(field, level, rand);
  if (asks(level, "rats")) addUpTo(Math.max(LEAST_MICE, level.pets), field, "pet", rand);
  if (asks(level, "ice")) addUpTo(LEAST_BLOCKERS, field, "ice", rand);
}

function hangAnimals(field: BubbleField, rows: number, palette: readonly number[], rand: Rng): void {
  for (let row = 0; row < rows; row++) {
    field.ensure(row);
    for (let column = 0; column < field.rowLen(row); column++) {
      const near = field.neighbors(row, column).flatMap(([r, c]) => field.at(r, c)?.k ?? []);
      const follows = near.length > 0 && rand() < CLUMPING;
      field.rows[row][column] = makeBubble(anyOf(follows ? near : palette, rand));
    }
  }
}

/** Puts stones, bombs, ice and mice into the field, all below the first row. */
function hideThings(field: BubbleField, level: BubbleLevel, rand: Rng): void {
  const free: Cell[] = [];
  field.each((_, row, column) => {
    if (row > 0) free.push([row, column]);
  });
  const below = free.length;
  const blockers = (share: number, goal: "stone" | "ice") =>
    share > 0 ? Math.max(asks(level, goal) ? LEAST_BLOCKERS : 0, Math.round(below * share)) : 0;
  const hide = (count: number, change: (bubble: Bubble) => Bubble) => {
    for (let i = 0; i < count && free.length > 0; i++) {
      const [row, column] = takeOne(free, rand);
      field.rows[row][column] = change(field.at(row, column)!);
    }
  };
  hide(blockers(level.stoneP, "stone"), () => makeBubble(STONE));
  hide(level.bombs, () => makeBubble(BOMB));
  hide(blockers(level.iceP, "ice"), (bubble) => ({ ...bubble, ice: true }));
  hide(level.pets, (bubble) => ({ ...bubble, pet: true }));
}

/** Adds ice or mice until there are enough for the goal. */
function addUpTo(least: number, field: BubbleField, thing: "ice" | "pet", rand: Rng): void {
  const plain: Bubble[] = [];
  field.each((bubble, row) => {
    if (row > 0 && bubble.k >= 0 && !bubble.ice && !bubble.pet) plain.push(bubble);
  });
  for (let have = field.countWhere((bubble) => bubble[thing]); have < least && plain.length > 0; have++) {
    takeOne(plain, rand)[thing] = true;
  }
}

/** Gives the level's goals, changed to what is possible. If the field has none of the wanted animals, the goal asks
 * for another kind. */
export function possibleGoals(field: BubbleField, { goals, colors }: BubbleLevel): BubbleGoalSpec[] {
  return goals.map((goal) => {
    if (goal.piece === undefined || field.countColor(goal.piece) > 0) return goal;
    for (let step = 1; step < colors; step++) {
      const piece = (goal.piece + step) % colors;
      if (field.countColor(piece) > 0 && !goals.some((other) => other.piece === piece)) {
        return { ...goal, piece };
      }
    }
    return goal;
  });
}

/** Gives the number that a goal asks for on this field. */
export function goalTarget(field: BubbleField, { type, piece }: BubbleGoalSpec): number {
  switch (type) {
    case "collect":
      return Math.max(3, Math.floor(ASKED * field.countColor(piece!)));
    case "rats":
      return Math.max(
        1,
        field.countWhere(({ pet }) => pet),
      );
    case "stone":
      return Math.max(1, Math.floor(ASKED * field.countColor(STONE)));
    case "ice":
      return Math.max(1, Math.floor(ASKED * field.countWhere(({ ice }) => ice)));
    case "score":
      return Math.round((field.count() * 22) / 50) * 50;
    case "clear":
      return 1;
  }
}
