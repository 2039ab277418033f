// One page on the reading screen: its picture and the texts of its balloons. It tells where the camera must look.
import { html, type Markup } from "../../../core/markup";
import { makeDiv } from "../../../ui/pieces";
import type { Box, ComicPage, PageBalloon } from "../rules/book";
import {
  balloonLook,
  type CameraShot,
  cameraShot,
  cameraTarget,
  closeUp,
  isTooSmall,
  letteringBox,
  letterSize,
  pageSize,
  type Size,
  WHOLE_PAGE,
} from "../rules/page-layout";
import type { ReadStep } from "../rules/reading";
import type { ReadingMode } from "../rules/save";
import { PAGE_IMAGES } from "./pictures";

const SHRINKS = 12;
const SHRINK = 0.9;
/** A text may be this many times higher than its box, and its longest word this many times wider than its lines. */
const TALLER = 1.25;
const WIDER = 1.02;

const percent = (part: number) => `${part * 100}%`;

/** The place counts from below, so that a balloon that is too low for its text grows upwards, away from its tail. */
function placed([x, y, width, height]: Box): string {
  return `left:${percent(x)};bottom:${percent(1 - y - height)};width:${percent(width)};height:${percent(height)}`;
}

function lettering(balloon: PageBalloon, text: string): Markup {
  return html`<div class="wg-bl" style="${placed(letteringBox(balloon))}"><span>${text}</span></div>`;
}

const windowSize = (): Size => ({ width: window.innerWidth, height: window.innerHeight });

export class PageView {
  readonly el = makeDiv("wg-page");
  private readonly boxes: readonly HTMLElement[];
  private readonly spot: HTMLElement;
  private size: Size = { width: 0, height: 0 };
  /** The size of the letters in each balloon, so that its text fits. */
  private letters: number[] = [];

  constructor(
    private readonly page: ComicPage,
    private readonly steps: readonly ReadStep[],
    textOf: (balloon: PageBalloon) => string,
  ) {
    const texts = page.balloons.map((balloon) => lettering(balloon, textOf(balloon)));
    this.el.innerHTML = html`<div class="wg-veil"><div class="wg-spot"></div></div>${texts}`.text;
    this.boxes = [...this.el.querySelectorAll<HTMLElement>(".wg-bl")];
    this.spot = this.el.querySelector<HTMLElement>(".wg-spot")!;
    if (PAGE_IMAGES.has(page.img)) void this.showPicture(page.img);
  }

  private async showPicture(img: string): Promise<void> {
    const picture = await PAGE_IMAGES.load(img);
    if (!picture) return;
    picture.alt = "";
    picture.draggable = false;
    this.el.prepend(picture);
  }

  /** Lays the page out for the size of the window and for the reader's size of letters. */
  fit(textScale: number): void {
    this.size = pageSize(windowSize(), this.page.aspect);
    this.el.style.width = `${this.size.width}px`;
    this.el.style.height = `${this.size.height}px`;
    const letters = this.page.balloons.map((balloon) => letterSize(balloon, this.size.height, textScale));
    this.letters = letters;
    const write = (i: number) => {
      // A balloon that has come closer grows with its text, so it would fit any size.
      this.boxes[i]!.classList.remove("close");
      this.boxes[i]!.style.fontSize = `${letters[i]}px`;
    };
    letters.forEach((_, i) => {
      write(i);
    });
    // In each round all texts are measured before any is changed, so that the browser lays out the page only once.
    for (let round = 0; round < SHRINKS; round++) {
      const tooLarge = letters.flatMap((_, i) => (overflows(this.boxes[i]) ? [i] : []));
      if (tooLarge.length === 0) return;
      for (const i of tooLarge) {
        letters[i] *= SHRINK;
        write(i);
      }
    }
  }

  /** Shows the balloons up to this step. Gives the camera's place. */
  show(step: number, mode: ReadingMode): CameraShot {
    const { page, steps } = this;
    this.boxes.forEach((box, i) => {
      const { on, fresh, dim } = balloonLook(page, steps, step, i, mode);
      box.classList.toggle("on", on);
      box.classList.toggle("new", fresh);
      box.classList.toggle("dim", dim);
    });
    const target = mode === "panel" ? cameraTarget(page, steps[step], windowSize()) : null;
    this.spot.classList.toggle("on", target !== null && page.panels.length > 1);
    if (target) this.spot.style.cssText = placed(target);
    const shot = target ? cameraShot(target, this.size, windowSize()) : WHOLE_PAGE;
    this.bringCloser(steps[step].balloon, shot);
    return shot;
  }

  private bringCloser(balloon: number, shot: CameraShot): void {
    this.el.style.setProperty("--zoomed", String(shot.zoom));
    this.boxes.forEach((box, i) => {
      const close =
        i === balloon && closeUp(this.page.balloons[i], this.letters[i], this.size, shot, windowSize());
      box.classList.toggle("close", Boolean(close));
      box.classList.toggle("said", i !== balloon && isTooSmall(this.letters[i], shot));
      box.style.scale = close ? String(close.scale) : "";
      box.style.translate = close ? `${close.x}px ${close.y}px` : "";
    });
  }

  /** Hides the page slowly. It stays where it was seen, although the camera has already moved to the next page. */
  leave(before: CameraShot, now: CameraShot): void {
    this.el.classList.add("wg-out");
    const zoom = before.zoom / now.zoom;
    this.el.style.transform = `translate(${-now.x}px, ${-now.y}px) scale(${zoom}) translate(${before.x}px, ${before.y}px)`;
  }
}

/** Whether the text is larger than its box. The text itself is measured, since `scrollHeight` ignores what a centred
 * text has above the box. */
function overflows(box: HTMLElement): boolean {
  const text = box.firstElementChild as HTMLElement;
  return text.offsetHeight > TALLER * box.clientHeight || text.scrollWidth > WIDER * text.clientWidth;
}
