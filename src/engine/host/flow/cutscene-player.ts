// Plays a `cinematic`, the story that a hub tells in drawn scenes, over everything else. A level's `cutscene` is played
// by cutscenes.ts.
import { ART_URLS } from "../../assets/art";
import { SHEET_FRAME_WIDTHS, SHEET_URLS, sheetFrame } from "../../assets/sheets";
import { firstPad } from "../../input/gamepad";
import { codeOf } from "../../input/input";
import type { CinematicScene } from "../../level/level-def";
import { translate } from "../../texts/translate";
import { CANVAS_HEIGHT, CANVAS_WIDTH, captionAt, drawScene, type Picture } from "./cinematic-drawing";
import { makeSkipButton } from "./skip-button";

const SHEET = "sheet:";
const SKIP_KEYS = new Set(["Escape", "Enter", "Space"]);
const SKIP_PAD_BUTTONS = [1, 9];
const LONGEST_FRAME = 0.1;
const FADE_MS = 420;

function element(tag: string, name: string): HTMLElement {
  const made = document.createElement(tag);
  made.className = name;
  return made;
}

export class CutscenePlayer {
  private readonly layer = element("div", "cinematic");
  private readonly caption = element("p", "cinematic-caption");
  private readonly typed = element("span", "");
  /** The letters that aren't typed yet. They are there but invisible, so that the text box doesn't grow. */
  private readonly untyped = element("span", "untyped");
  private readonly pen: CanvasRenderingContext2D;
  private readonly images = new Map<string, HTMLImageElement>();
  private scene = 0;
  private time = 0;
  private last = 0;
  private request = 0;
  private done = false;

  constructor(
    private readonly parent: HTMLElement,
    private readonly scenes: readonly CinematicScene[],
    private readonly onDone: () => void,
  ) {
    const canvas = document.createElement("canvas");
    canvas.width = CANVAS_WIDTH;
    canvas.height = CANVAS_HEIGHT;
    this.pen = canvas.getContext("2d", { willReadFrequently: true })!;
    this.pen.imageSmoothingEnabled = false;
    this.caption.append(this.typed, this.untyped);
    this.caption.hidden = true;
    this.layer.append(
      canvas,
      this.caption,
      makeSkipButton(() => this.finish()),
    );
    for (const sprite of scenes.flatMap((each) => each.sprites ?? [])) {
      for (const key of [sprite.key, ...(sprite.frames ?? [])]) if (key) this.loadImage(key);
    }
  }

  play(): void {
    this.parent.append(this.layer);
    window.addEventListener("keydown", this.onKey, true);
    this.last = performance.now();
    this.request = requestAnimationFrame(this.frame);
  }

  /** Ends the story now. A second call does nothing. */
  finish(): void {
    if (this.done) return;
    this.done = true;
    cancelAnimationFrame(this.request);
    window.removeEventListener("keydown", this.onKey, true);
    this.layer.classList.add("leaving");
    setTimeout(() => this.layer.remove(), FADE_MS);
    this.onDone();
  }

  private readonly onKey = (event: KeyboardEvent): void => {
    if (!SKIP_KEYS.has(codeOf(event))) return;
    // The key belongs to the story alone: the game below must not react to it.
    event.preventDefault();
    event.stopImmediatePropagation();
    // The key press that started the story may still be held and must not end it.
    if (!event.repeat) this.finish();
  };

  private readonly frame = (now: number): void => {
    this.time += Math.min(LONGEST_FRAME, (now - this.last) / 1000);
    this.last = now;
    const pad = firstPad();
    let scene = this.scenes[this.scene];
    while (scene && this.time >= scene.t) {
      this.scene++;
      this.time = 0;
      scene = this.scenes[this.scene];
    }
    if (!scene || SKIP_PAD_BUTTONS.some((button) => pad?.buttons[button]?.pressed)) {
      this.finish();
      return;
    }
    drawScene(this.pen, scene, this.time, this.pictureOf);
    this.type(translate(scene.text ?? ""));
    this.request = requestAnimationFrame(this.frame);
  };

  private type(text: string): void {
    const shown = captionAt(text, this.time);
    if (shown === this.typed.textContent) return;
    this.typed.textContent = shown;
    this.untyped.textContent = text.slice(shown.length);
    this.caption.hidden = shown === "";
  }

  private loadImage(key: string): void {
    const url = key.startsWith(SHEET) ? SHEET_URLS[key.slice(SHEET.length)] : ART_URLS[key];
    if (!url || this.images.has(key)) return;
    const image = new Image();
    image.src = url;
    this.images.set(key, image);
  }

  private readonly pictureOf = (key: string, time: number): Picture | null => {
    const image = this.images.get(key);
    if (!image?.complete || image.naturalHeight === 0) return null;
    const { naturalWidth, naturalHeight: height } = image;
    if (!key.startsWith(SHEET)) return { image, x: 0, width: naturalWidth, height };
    const sheet = key.slice(SHEET.length);
    const width = SHEET_FRAME_WIDTHS[sheet] ?? height;
    return { image, x: (sheetFrame(sheet, false, time) ?? 0) * width, width, height };
  };
}
