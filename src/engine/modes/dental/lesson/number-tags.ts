// The numbers on the teeth: they follow their teeth over the picture, and hide with them behind lips and cheeks.
import { type Camera, Matrix4, type Mesh, Raycaster, Vector3 } from "three";
import { clamp } from "../../../core/maths";
import type { Mouth } from "../mouth/mouth";
import { toothInfo } from "./tooth-names";

/** How wide open the mouth must be. */
const NUMBERS_FROM = 0.6;
/** From here back one tooth stands behind the other. */
const BACK_TEETH = 5;
/** From the biting edge, in ways to the middle: the crown stays free for what is put on it. */
const TO_GUM = 1.9;
/** Of its width, by which a number steps aside. */
const ASIDE = 0.6;
const RAYS_A_FRAME = 7;

interface NumberTag {
  readonly mesh: Mesh;
  readonly element: HTMLElement;
  readonly n: number;
  /** Something other than teeth and gums is before it. */
  covered: boolean;
  /** Where its tooth is, in pixels of the canvas. */
  x: number;
  y: number;
  /** As it was placed last. */
  left: number;
  top: number;
  depth: number;
}

export class NumberTags {
  on = true;
  /** By their numbers: each tooth follows the one before it in its row. */
  private readonly tags: readonly NumberTag[];
  private width = 0;
  private height = 0;
  private readonly caster = new Raycaster();
  private readonly eye = new Vector3();
  private readonly spot = new Vector3();
  /** Rays are sent only while camera and jaw move, and until each tooth had its own after that. */
  private readonly seenFrom = new Matrix4();
  private seenOpen = -1;
  private raysLeft = 0;
  private lastRay = 0;

  constructor(
    parent: HTMLElement,
    private readonly mouth: Mouth,
  ) {
    const tags = [...mouth.parts].flatMap(([part, mesh]) => {
      const tooth = toothInfo(part);
      if (!tooth) return [];
      const element = document.createElement("div");
      element.className = `edu-num q${tooth.quadrant}`;
      element.textContent = String(tooth.n);
      element.hidden = true;
      parent.append(element);
      mesh.geometry.computeBoundingSphere();
      return [{ mesh, element, n: tooth.n, covered: false, x: 0, y: 0, left: 0, top: 0, depth: 0 }];
    });
    this.tags = tags.sort((a, b) => a.n - b.n);
  }

  /** Each frame: the nearest number lies on top. */
  update(canvas: HTMLCanvasElement, camera: Camera): void {
    const { eye, mouth, spot } = this;
    const { clientHeight, clientWidth } = canvas;
    const numbers = this.on && mouth.open > NUMBERS_FROM;
    eye.setFromMatrixPosition(camera.matrixWorld);
    this.measure();
    // Lips that move are slow to hit.
    if (numbers && !mouth.moving) this.findCovered(camera);
    let before: NumberTag | null = null;
    for (const tag of this.tags) {
      const { element, mesh } = tag;
      mesh.localToWorld(spot.copy(mesh.geometry.boundingSphere!.center).multiplyScalar(TO_GUM));
      const far = spot.distanceTo(eye);
      spot.lerp(eye, 0.5 / far).project(camera);
      const inView = Math.abs(spot.x) <= 1 && Math.abs(spot.y) <= 1 && Math.abs(spot.z) <= 1;
      const show = numbers && mesh.visible && !tag.covered && inView;
      if (element.hidden === show) element.hidden = !show;
      if (!show) continue;
      tag.x = Math.round(((spot.x + 1) / 2) * clientWidth);
      tag.y = Math.round(((1 - spot.y) / 2) * clientHeight);
      const x = tag.x + (before ? this.aside(tag, before) : 0);
      before = tag;
      const depth = Math.round(1000 - 10 * far);
      if (x === tag.left && tag.y === tag.top && depth === tag.depth) continue;
      Object.assign(tag, { left: x, top: tag.y, depth });
      element.style.cssText = `left: ${x}px; top: ${tag.y}px; z-index: ${depth}`;
    }
  }

  /** As large as the page draws them on this screen. */
  private measure(): void {
    const element = this.tags[0]?.element;
    if (!element || element.hidden) return;
    this.width = element.offsetWidth;
    this.height = element.offsetHeight;
  }

  private findCovered({ matrixWorld }: Camera): void {
    const { eye, mouth, spot, tags } = this;
    if (!this.seenFrom.equals(matrixWorld) || this.seenOpen !== mouth.open) {
      this.seenFrom.copy(matrixWorld);
      this.seenOpen = mouth.open;
      this.raysLeft = tags.length;
    }
    for (let i = 0; i < RAYS_A_FRAME && this.raysLeft > 0; i++) {
      this.raysLeft--;
      this.lastRay = (this.lastRay + 1) % tags.length;
      const tag = tags[this.lastRay];
      // The biting edge shows longest.
      spot.setFromMatrixPosition(tag.mesh.matrixWorld);
      const far = spot.distanceTo(eye);
      this.caster.set(eye, spot.sub(eye).normalize());
      const hit = mouth.paint.raycast(this.caster.ray);
      tag.covered = hit !== null && hit.distance < far && hit.entry.options.blocker === true;
    }
  }

  /** Where the back teeth hide each other, their numbers go outwards and inwards in turns. */
  private aside({ n, x, y }: NumberTag, before: NumberTag): number {
    if (n % 10 < BACK_TEETH || this.width === 0) return 0;
    const overlap = Math.min(
      1 - Math.abs(x - before.x) / this.width,
      1 - Math.abs(y - before.y) / this.height,
    );
    const outwards = n < 20 || n > 40 ? -1 : 1;
    const way = n % 2 === 1 ? outwards : -outwards;
    return Math.round(way * ASIDE * this.width * clamp(4 * overlap, 0, 1));
  }
}
