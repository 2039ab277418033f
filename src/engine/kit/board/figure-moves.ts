// Moves figures from one place to another, running or in a hop.
import type { Vector3 } from "three";
import { easeInOutQuad } from "../../core/maths";
import type { BoardSprite } from "./board-sprite";

export interface Tween {
  readonly s: BoardSprite;
  readonly from: Vector3;
  readonly to: Vector3;
  /** Seconds since the move began. */
  t: number;
  readonly dur: number;
  /** Height of the hop; 0 for running. */
  readonly arc: number;
  readonly done?: () => void;
}

/** Moves all figures on. Those that have arrived are removed from the list, and their `done` is called. */
export function moveFigures(tweens: Tween[], dt: number): void {
  if (tweens.length === 0) return;
  // The loop uses a copy, since a figure that arrives may start another move or clear the board.
  for (const tween of [...tweens]) {
    if (!tweens.includes(tween)) continue;
    const { s, from, to, dur, arc, done } = tween;
    tween.t += dt;
    const share = Math.min(1, tween.t / dur);
    s.root.position.lerpVectors(from, to, easeInOutQuad(share));
    s.hop = Math.sin(Math.PI * share) * arc;
    if (share < 1) continue;
    tweens.splice(tweens.indexOf(tween), 1);
    s.hop = 0;
    s.play("idle");
    done?.();
  }
}
