// Draws one moment of a cinematic scene on its small canvas. It needs neither the clock nor the page.
import { clamp, easeInOutQuad, lerp, TAU } from "../../core/maths";
import type { CinematicScene, CinematicSprite } from "../../level/level-def";

export const CANVAS_WIDTH = 320;
export const CANVAS_HEIGHT = 180;

/** One frame of a picture, cut out of its sheet. */
export interface Picture {
  readonly image: CanvasImageSource;
  readonly x: number;
  readonly width: number;
  readonly height: number;
}

/** Gives the picture that a key names at a time of its scene, or null while it isn't loaded. */
type PictureOf = (key: string, time: number) => Picture | null;

const GROUND_TOP = 130;
const LETTERS_A_SECOND = 34;
const FADE_SECONDS = 0.35;
const LIGHT_PORTAL = ["#ff5a5a", "#ffd21f", "#59d14c", "#3fa9ff", "#b46bff"];
const DARK_PORTAL = ["#2a1a40", "#40205a", "#1a1028", "#5a2a70"];
const CONFETTI = ["#59d14c", "#3fa9ff", "#ff5a5a", "#ffd21f"];

export function captionAt(text: string, time: number): string {
  return text.slice(0, Math.floor(LETTERS_A_SECOND * time));
}

export function drawScene(
  pen: CanvasRenderingContext2D,
  scene: CinematicScene,
  time: number,
  pictureOf: PictureOf,
): void {
  const progress = time / scene.t;
  const has = (effect: NonNullable<CinematicScene["fx"]>[number]) => scene.fx?.includes(effect) ?? false;

  pen.save();
  if (has("shake")) pen.translate(Math.round(2 * Math.sin(40 * time)), Math.round(Math.cos(33 * time)));
  drawBackdrop(pen, scene);
  if (has("sparkle")) drawSparkles(pen, time);
  if (scene.portal) drawPortal(pen, scene.portal, time, progress, has("darkportal"));
  for (const sprite of scene.sprites ?? []) drawSprite(pen, sprite, time, scene.t, pictureOf);
  if (has("falling")) drawConfetti(pen, time);
  if (has("rain")) drawRain(pen, time);
  pen.restore();

  if (has("gray")) drainColour(pen, Math.min(1, 0.3 + progress));
  if (has("flash") && progress > 0.75) cover(pen, "#ffffff", Math.min(1, 4 * (progress - 0.75)));
  const light = Math.min(1, time / FADE_SECONDS, (scene.t - time) / FADE_SECONDS);
  if (light < 1) cover(pen, "#000000", 1 - light);
}

function cover(pen: CanvasRenderingContext2D, colour: string, opacity: number): void {
  pen.globalAlpha = clamp(opacity, 0, 1);
  pen.fillStyle = colour;
  pen.fillRect(0, 0, CANVAS_WIDTH, CANVAS_HEIGHT);
  pen.globalAlpha = 1;
}

/** The backdrop is larger than the canvas, so that a shaken picture shows no gap at its edges. */
function drawBackdrop(pen: CanvasRenderingContext2D, { sky, ground }: CinematicScene): void {
  const gradient = pen.createLinearGradient(0, 0, 0, CANVAS_HEIGHT);
  gradient.addColorStop(0, sky[0]);
  gradient.addColorStop(1, sky[1]);
  pen.fillStyle = gradient;
  pen.fillRect(-4, -4, CANVAS_WIDTH + 8, CANVAS_HEIGHT + 8);
  if (!ground) return;
  pen.fillStyle = ground;
  pen.fillRect(-4, GROUND_TOP, CANVAS_WIDTH + 8, CANVAS_HEIGHT - GROUND_TOP + 4);
  pen.fillStyle = "rgba(0, 0, 0, 0.18)";
  for (let x = 0; x < CANVAS_WIDTH; x += 8) pen.fillRect(x, GROUND_TOP, 4, 2);
}

function drawSparkles(pen: CanvasRenderingContext2D, time: number): void {
  pen.fillStyle = "#ffffff";
  for (let n = 0; n < 40; n++) {
    pen.globalAlpha = 0.5 + 0.5 * Math.sin(4 * time + 0.7 * n);
    pen.fillRect((97 * n) % CANVAS_WIDTH, Math.floor(0.7 * ((53 * n) % CANVAS_HEIGHT)), 2, 2);
  }
  pen.globalAlpha = 1;
}

function drawPortal(
  pen: CanvasRenderingContext2D,
  portal: NonNullable<CinematicScene["portal"]>,
  time: number,
  progress: number,
  dark: boolean,
): void {
  const start = portal.r ?? 26;
  const radius = lerp(start, portal.to ?? start, easeInOutQuad(progress));
  if (radius < 1) return;
  const x = portal.x * CANVAS_WIDTH;
  const y = portal.y * CANVAS_HEIGHT;
  const palette = dark ? DARK_PORTAL : LIGHT_PORTAL;
  for (let ring = 6; ring >= 0; ring--) {
    const height = (radius * (ring + 1)) / 7;
    pen.fillStyle = palette[(ring + Math.floor(10 * time)) % palette.length];
    pen.beginPath();
    pen.ellipse(x, y, 0.62 * height, height, 0, 0, TAU);
    pen.fill();
  }
  pen.fillStyle = dark ? "#8a6aa8" : "#ffffff";
  for (let speck = 0; speck < 10; speck++) {
    const angle = 3 * time + (TAU * speck) / 10;
    pen.fillRect(
      Math.round(x + 0.75 * radius * Math.cos(angle)),
      Math.round(y + 1.15 * radius * Math.sin(angle)),
      2,
      2,
    );
  }
}

function drawSprite(
  pen: CanvasRenderingContext2D,
  sprite: CinematicSprite,
  time: number,
  duration: number,
  pictureOf: PictureOf,
): void {
  const { x, y, s = 32, a = 1, to, delay = 0, bob = 0 } = sprite;
  const glide = to ? easeInOutQuad(clamp((time - delay) / Math.max(0.1, duration - delay - 0.3), 0, 1)) : 0;
  const height = lerp(s, to?.s ?? s, glide);
  const opacity = lerp(a, to?.a ?? a, glide);
  if (height <= 0.5 || opacity <= 0.01) return;

  const frames = sprite.frames ?? [];
  const key = frames.length > 0 ? frames[Math.floor(time * (sprite.fps ?? 8)) % frames.length] : sprite.key;
  const picture = key ? pictureOf(key, time) : null;
  if (!picture) return;

  const left = lerp(x, to?.x ?? x, glide) * CANVAS_WIDTH;
  const feet = lerp(y, to?.y ?? y, glide) * CANVAS_HEIGHT + bob * Math.sin(3 * time + 9 * x);
  const drawnHeight = Math.round(height);
  const drawnWidth = Math.round((height * picture.width) / picture.height);
  pen.save();
  pen.globalAlpha = clamp(opacity, 0, 1);
  pen.translate(Math.round(left), Math.round(feet));
  if (sprite.flip) pen.scale(-1, 1);
  pen.drawImage(
    picture.image,
    picture.x,
    0,
    picture.width,
    picture.height,
    -drawnWidth / 2,
    -drawnHeight,
    drawnWidth,
    drawnHeight,
  );
  pen.restore();
}

function drawConfetti(pen: CanvasRenderingContext2D, time: number): void {
  for (let k = 0; k < 14; k++) {
    pen.fillStyle = CONFETTI[k % CONFETTI.length];
    const x = Math.round((71 * k + 6 * Math.sin(time + k)) % CANVAS_WIDTH);
    const y = Math.round((60 * time + 37 * k) % 200) - 10;
    pen.fillRect(x, y, 3, 3);
  }
}

function drawRain(pen: CanvasRenderingContext2D, time: number): void {
  pen.fillStyle = "rgba(180, 200, 255, 0.5)";
  for (let k = 0; k < 60; k++) {
    const x = Math.trunc((53 * k + 40 * time) % CANVAS_WIDTH);
    const y = Math.trunc((29 * k + 260 * time) % CANVAS_HEIGHT);
    pen.fillRect(x, y, 1, 5);
  }
}

/** Moves every pixel toward its own grey. */
function drainColour(pen: CanvasRenderingContext2D, share: number): void {
  const picture = pen.getImageData(0, 0, CANVAS_WIDTH, CANVAS_HEIGHT);
  const { data } = picture;
  for (let i = 0; i < data.length; i += 4) {
    const grey = 0.3 * data[i] + 0.59 * data[i + 1] + 0.11 * data[i + 2];
    data[i] = lerp(data[i], grey, share);
    data[i + 1] = lerp(data[i + 1], grey, share);
    data[i + 2] = lerp(data[i + 2], grey, share);
  }
  pen.putImageData(picture, 0, 0);
}
