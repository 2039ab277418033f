// Where the panels of a HUD leave the picture free.
export interface Room {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

const sizeOf = ({ bottom, left, right, top }: Room) => Math.max(0, right - left) * Math.max(0, bottom - top);

/** Each panel cuts off a strip at that side where the most is left. */
export function freeRoom(whole: Room, panels: Iterable<Room>): Room {
  let free: Room = { left: whole.left, top: whole.top, right: whole.right, bottom: whole.bottom };
  for (const { bottom, left, right, top } of panels) {
    const across = Math.max(left, free.left) < Math.min(right, free.right);
    const down = Math.max(top, free.top) < Math.min(bottom, free.bottom);
    if (!across || !down) continue;
    const rests: Room[] = [
      { ...free, bottom: top },
      { ...free, top: bottom },
      { ...free, left: right },
      { ...free, right: left },
    ];
    free = rests.reduce((best, rest) => (sizeOf(rest) > sizeOf(best) ? rest : best));
  }
  return free;
}
