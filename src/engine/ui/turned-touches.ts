// When a phone is turned, a finger that stays on its glass lies elsewhere in the window, and what it holds would jump
// there. Where the browser doesn't end such touches by itself, they end here.

export function endTurnedTouches(): void {
  /** What the fingers on the screen have pressed. */
  const pressed = new Map<number, EventTarget>();
  const first = { capture: true };
  const press = ({ pointerId, pointerType, target }: PointerEvent) => {
    if (pointerType === "touch" && target) pressed.set(pointerId, target);
  };
  window.addEventListener("pointerdown", press, first);
  for (const end of ["pointerup", "pointercancel"] as const)
    window.addEventListener(end, ({ pointerId }) => pressed.delete(pointerId), first);
  matchMedia("(orientation: portrait)").addEventListener("change", () => {
    for (const [pointerId, target] of pressed) {
      const about = { bubbles: true, pointerId, pointerType: "touch" };
      target.dispatchEvent(new PointerEvent("pointercancel", about));
    }
    pressed.clear();
  });
}
