// The journey's trail as the player sees it: the hero, a figure at each stop ahead, and a check mark on each stop
// behind.
import { type CanvasTexture, Sprite, SpriteMaterial, Vector3 } from "three";
import { damp } from "../../../core/maths";
import { yawToward } from "../../../kit/board/board-camera";
import type { BoardSprite } from "../../../kit/board/board-sprite";
import { emojiBadgeTexture } from "../../../kit/board/emoji-badge";
import { windowBox } from "../../../ui/window-box";
import { freeSpace, type Space } from "../free-space";
import { above, type PieceBoard } from "../piece-board";
import { heroOf, STOP_KINDS } from "./rules/catalogue";
import type { JourneyFile } from "./rules/journey-file";
import type { JourneyRun } from "./rules/run";
import { Trail } from "./trail";

/** The distance at which the hero stops before the figure that waits for him. */
const BEFORE = 1.3;
const ON_DISC = 0.12;
/** What a figure on the trail takes up beside its middle, above its head and below its feet. */
const ROOM = { aside: 0.6, above: 0.5, below: 0.4 };
/** Figures on the trail are larger than on the board by this factor, since they don't hide each other. */
const LARGER = 1.66;
/** How much nearer to the viewer than its disc's middle the next figure stands, clear of the hero who comes to it. */
const FORWARD = 0.3;
const BESIDE_TRAIL = 0.75 * Math.PI;
const PANELS = ".jr-bar, .jr-next, .chess-tools";
/** The card of a stop and the ribbon that stands out above it. */
const CARD = ".bg-stop, .bg-stop > h2";
/** How high the free part of an upright window must be to show the next two stops, as a share of the window's width. */
const TWO_STOPS = 0.6;

export class TrailMap {
  private readonly trail: Trail;
  private hero: BoardSprite | null = null;
  /** Number of stops behind the hero. */
  private here = 0;
  private readonly middle = new Vector3();
  /** How far the middle of the free part of the window is beside and above the window's middle, as shares of its
   * height. */
  private readonly free = { beside: 0, up: 0 };
  /** The window's size and the open card when `free` was measured. */
  private width = 0;
  private height = 0;
  private card: HTMLElement | null = null;
  /** How many of the stops ahead the view shows together with the hero. */
  private ahead = 1;
  /** What covers parts of the window. */
  private covers: readonly Space[] = [];
  private readonly spot = new Vector3();
  /** The figure of each stop ahead. */
  private readonly npcs = new Map<number, BoardSprite>();
  private readonly checks: Sprite[] = [];
  private checkPicture: CanvasTexture | null = null;

  constructor(
    private readonly data: JourneyFile,
    private readonly pieces: PieceBoard,
  ) {
    const { cfg, scene, squares } = pieces;
    this.trail = new Trail(data, squares.center, cfg.boardY - 1);
    scene.root.add(this.trail.root);
  }

  show({ hero, stop: here }: JourneyRun): void {
    this.clear();
    this.trail.root.visible = true;
    this.here = here;
    const { cfg, figures, scene } = this.pieces;
    const height = cfg.pieceHeight * LARGER;
    this.data.stops.forEach(({ kind, scale, sheet, tint }, i) => {
      const place = this.node(i + 1);
      if (i < here) {
        // The hero hides the check mark of the stop where he stands.
        if (i < here - 1) this.check(place);
        return;
      }
      const h = height * scale;
      const badge = STOP_KINDS[kind].icon;
      const forward = i === here ? FORWARD : 0;
      const figure = figures.add(sheet, { h, badge, forward, sign: false, ...(tint && { tint }) });
      figure.root.position.copy(above(place, ON_DISC));
      this.npcs.set(i, figure);
    });
    this.hero = figures.add(heroOf(hero).sheet, { h: height, ring: cfg.ringLight, sign: false });
    this.hero.root.position.copy(above(this.node(here), ON_DISC));
    const ahead = this.node(here + 1)
      .clone()
      .sub(this.node(here));
    if (ahead.lengthSq() > 0) scene.camera.face(yawToward(ahead.x, ahead.z) + BESIDE_TRAIL);
    this.measure();
    scene.camera.lookAt.copy(this.wayAhead(this.hero, scene.camera.yawWant));
  }

  /** Lets the hero walk to the figure at the next stop. */
  walk(stop: number, arrived: () => void): void {
    const { hero } = this;
    if (!hero) return;
    if (stop > 0) this.check(this.node(stop));
    const from = hero.root.position.clone();
    const goal = above(this.node(stop + 1), ON_DISC);
    const way = goal.clone().sub(from).normalize();
    this.pieces.figures.tween(hero, from, goal.addScaledVector(way, -BEFORE), false, arrived);
  }

  /** Removes the figure that waited at a stop, so that the hero can pass. */
  open(stop: number): void {
    const npc = this.npcs.get(stop);
    if (!npc) return;
    npc.dying = true;
    npc.play("death", true);
    this.pieces.scene.host.burst(above(npc.root.position, 0.6), "#ffffff", 16);
  }

  /** Lets the hero walk right to a stop whose figure has left. After a puzzle no map is shown, and he is there at once. */
  enter(stop: number, arrived: () => void): void {
    const { hero, npcs } = this;
    const { figures } = this.pieces;
    const npc = npcs.get(stop - 1);
    if (npc && !npc.dead) figures.remove(npc);
    npcs.delete(stop - 1);
    if (hero) figures.tween(hero, hero.root.position, above(this.node(stop), ON_DISC), false, arrived);
    else arrived();
  }

  /** Removes what only the map shows. In a battle there is nothing but the garden round the board. */
  clear(): void {
    this.trail.root.visible = false;
    for (const figure of [...this.npcs.values(), this.hero]) {
      if (figure && !figure.dead) this.pieces.figures.remove(figure);
    }
    this.npcs.clear();
    this.hero = null;
    for (const check of this.checks) {
      check.removeFromParent();
      check.material.dispose();
    }
    this.checks.length = 0;
  }

  /** Moves the camera along with the hero. Called in every frame. */
  follow(dt: number): void {
    const { camera, cards, glide, host } = this.pieces.scene;
    const { clientHeight, clientWidth } = host.dom;
    const resized = clientWidth !== this.width || clientHeight !== this.height;
    if (resized || cards.overlay !== this.card) this.measure();
    if (this.hero) camera.lookAt.lerp(this.wayAhead(this.hero, host.cam.yaw), 1 - Math.exp(-4 * glide));
    const next = this.npcs.get(this.here);
    for (const figure of this.npcs.values()) {
      // A figure that a panel or the window's edge would cut shrinks until it is gone.
      const size = damp(figure.root.scale.x, figure === next || this.showsWhole(figure) ? 1 : 0, 10, dt);
      figure.root.scale.setScalar(size);
      figure.root.visible = size > 0.05;
    }
  }

  private showsWhole({ height: tall, root, top }: BoardSprite): boolean {
    const { covers, height, spot, width } = this;
    const { camera, host } = this.pieces.scene;
    spot.copy(root.position).project(host.camera());
    const unit = height / camera.viewH;
    const x = ((1 + spot.x) / 2) * width;
    const y = ((1 - spot.y) / 2) * height;
    const left = x - ROOM.aside * unit;
    const right = x + ROOM.aside * unit;
    const head = y - (tall * top + ROOM.above) * unit;
    const feet = y + ROOM.below * unit;
    if (left < 0 || right > width || head < 0 || feet > height) return false;
    for (const { bottom, left: from, right: to, top: upper } of covers) {
      if (left < to && right > from && head < bottom && feet > upper) return false;
    }
    return true;
  }

  private measure(): void {
    const { cards, host, hud } = this.pieces.scene;
    this.width = host.dom.clientWidth;
    this.height = host.dom.clientHeight;
    const opens = cards.overlay !== this.card && cards.overlay?.classList.contains("enter");
    this.card = cards.overlay;
    // A card that opens is still moving. It is measured where it will rest, and then begins to move anew.
    this.card?.classList.remove("enter");
    const whole = windowBox(host.dom);
    const height = whole.height || 1;
    const card = [...(this.card?.querySelectorAll(CARD) ?? [])];
    this.covers = [...hud.querySelectorAll(PANELS), ...card].map(windowBox);
    if (opens) this.card?.classList.add("enter");
    const { bottom, left, right, top } = freeSpace(whole, this.covers);
    // In an upright window, the card of a stop would cut the figure behind whoever waits there. If there is little room
    // above the card, the hero himself matters more.
    const upright = card.length > 0 && this.height > this.width;
    this.ahead = upright && bottom - top > TWO_STOPS * this.width ? 2 : 1;
    this.free.beside = (left + right - whole.left - whole.right) / 2 / height;
    this.free.up = (whole.top + whole.bottom - top - bottom) / 2 / height;
  }

  /** The point that the camera must look at so that the hero and the stops ahead stand in the middle of the part that
   * no panel covers. */
  private wayAhead({ root }: BoardSprite, yaw: number): Vector3 {
    const { camera } = this.pieces.scene;
    const sin = Math.sin(yaw);
    const cos = Math.cos(yaw);
    const across = -this.free.beside * camera.viewH;
    const away = (-this.free.up * camera.viewH) / Math.sin(camera.pitchWant);
    this.middle.lerpVectors(root.position, this.node(this.here + this.ahead), 0.5);
    this.middle.x += across * cos - away * sin;
    this.middle.y = root.position.y + 0.5;
    this.middle.z -= across * sin + away * cos;
    return this.middle;
  }

  dispose(): void {
    this.clear();
    this.checkPicture?.dispose();
    this.trail.dispose();
  }

  private node(k: number): Vector3 {
    const { nodes } = this.trail;
    return nodes[Math.min(k, nodes.length - 1)];
  }

  private check(at: Vector3): void {
    this.checkPicture ??= emojiBadgeTexture("✓", 64, "rgba(95,224,138,0.9)");
    const check = new Sprite(
      new SpriteMaterial({ map: this.checkPicture, transparent: true, depthTest: false }),
    );
    check.scale.setScalar(0.45);
    check.renderOrder = 4;
    check.position.copy(above(at, 0.5));
    this.pieces.scene.root.add(check);
    this.checks.push(check);
  }
}
