// Reads the wheel. A mouse sends one event for each notch. A touchpad sends some sixty small ones for one stroke of two
// fingers, which mustn't count as sixty notches.

import { clamp } from "../core/maths";

/** Pixels of a touchpad's stroke that zoom as much as one notch. */
const NOTCH = 80;
/** The same for two fingers that pinch on a touchpad. Browsers tell it as a wheel turned with Ctrl. */
const PINCH_NOTCH = 10;
/** Most mice turn by at least so many pixels with each event. A touchpad's stroke begins with fewer. */
const MOUSE = 30;
/** On a Mac, a mouse that is turned slowly sends only some four pixels for a notch, but never fewer than this. */
const SLOW_MOUSE = 2.5;
/** After a pause of so many milliseconds, another stroke or notch begins. */
const PAUSE_MS = 70;

/** How far the wheel has turned, in pixels, below 0 if upwards. */
function pixelsOf({ deltaMode, deltaX, deltaY, shiftKey }: WheelEvent): number {
  // With Shift, some browsers turn the wheel's direction to the side.
  const way = deltaY || (shiftKey ? deltaX : 0);
  // Firefox tells a mouse's notch in whole lines, and some touchpads in parts of them.
  return deltaMode === 0 ? way : clamp(way, -1, 1) * NOTCH;
}

export class Wheel {
  private last = Number.NEGATIVE_INFINITY;
  private smooth = false;
  /** Whether the stroke or notch that goes on has been counted. */
  private counted = false;

  /** 1 or -1 for each notch of a mouse, otherwise 0. This is for what has no parts, such as tools, so a whole stroke on a
   * touchpad counts once. */
  step(event: WheelEvent): number {
    const pixels = pixelsOf(event);
    const starts = event.timeStamp - this.last > PAUSE_MS;
    // Events without any way count here, too: on a Mac, a stroke that runs out has more and more of them.
    this.last = event.timeStamp;
    if (starts) this.smooth = this.counted = false;
    if (pixels === 0) return 0;
    this.smooth ||= Math.abs(pixels) < MOUSE;
    if (this.smooth && this.counted) return 0;
    this.counted = true;
    return Math.sign(pixels);
  }

  /** How many notches to zoom by. Here each event of a touchpad is a part of one. */
  notches(event: WheelEvent): number {
    const step = this.step(event);
    const pixels = pixelsOf(event);
    if (step !== 0 && !event.ctrlKey && Math.abs(pixels) > SLOW_MOUSE) return step;
    return clamp(pixels / (event.ctrlKey ? PINCH_NOTCH : NOTCH), -1, 1);
  }
}
