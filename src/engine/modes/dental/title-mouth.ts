// Behind the title the mouth opens for a pointer that comes near it, or after a tap.
import { type Camera, Vector2, Vector3 } from "three";
import type { Mouth } from "./mouth/mouth";

const NEAR = 0.42;
const TAP_SECONDS = 2.5;

export class TitleMouth {
  private readonly at = new Vector2(9, 9);
  private readonly spot = new Vector3();
  private tap = 0;
  private wanted = false;
  private readonly listening = new AbortController();

  constructor(private readonly canvas: HTMLCanvasElement) {
    const { signal } = this.listening;
    window.addEventListener("pointermove", (event) => this.follow(event), { signal });
    window.addEventListener(
      "pointerdown",
      (event) => {
        this.follow(event);
        if (!(event.target instanceof Element && event.target.closest("button"))) this.tap = TAP_SECONDS;
      },
      { signal },
    );
    // A finger is near the mouth only while it touches the screen.
    const leave = ({ pointerType }: PointerEvent) => pointerType !== "mouse" && this.at.set(9, 9);
    window.addEventListener("pointerup", leave, { signal });
    window.addEventListener("pointercancel", leave, { signal });
  }

  /** Answers whether the mouth begins to open. */
  update(dt: number, mouth: Mouth, camera: Camera): boolean {
    this.tap = Math.max(0, this.tap - dt);
    const { clientHeight, clientWidth } = this.canvas;
    const { x, y } = this.spot.set(0, -0.6, 1.2).project(camera);
    const far = Math.hypot(((this.at.x - x) * clientWidth) / clientHeight, this.at.y - y);
    const want = far < NEAR || this.tap > 0;
    // Asked in every frame, since a game may have left the mouth open.
    mouth.setOpen(want ? 1 : 0);
    const begins = want && !this.wanted;
    this.wanted = want;
    return begins;
  }

  dispose(): void {
    this.listening.abort();
  }

  private follow({ clientX, clientY }: PointerEvent): void {
    const { height, left, top, width } = this.canvas.getBoundingClientRect();
    this.at.set(((clientX - left) / width) * 2 - 1, 1 - ((clientY - top) / height) * 2);
  }
}
