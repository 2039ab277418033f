// Shows all figures of the engine: both chess armies on a board, and the voxel animals in a row beside it. Three
// buttons make them run, jump and cheer, and on a phone a fourth one pauses.
import "./figures.css";
import { Group, Vector3 } from "three";
import type { ModeController, ModeHost } from "../../contracts/mode";
import { html } from "../../core/markup";
import { ChessPieceView } from "../../kit/board/chess-piece-view";
import { BlockChar } from "../../kit/figures/block-char";
import { CHAR_SHEETS } from "../../kit/figures/char-palettes";
import { translate } from "../../texts/translate";

export const FIGURES_HOST = [
  "uiEl",
  "dom",
  "cam",
  "camera",
  "keys",
  "pause",
] as const satisfies readonly (keyof ModeHost)[];

const ACTS = [
  { name: "run", label: "Corrida", keys: ["Digit1", "Pad2"] },
  { name: "jump", label: "Pulo", keys: ["Digit2", "Pad0"] },
  { name: "fight", label: "Festa", keys: ["Digit3", "Pad3"] },
] as const;
type Act = (typeof ACTS)[number]["name"];

const GROUND = 0.5;
const BACK_RANK = [4, 2, 3, 5, 6, 3, 2, 4];
/** Where the animals' rows are, how much of the world the camera shows at least, where it looks, and how steeply down.
 * The level's name and the buttons cover no figure. */
const WIDE = { rows: [11], width: 17, height: 12.5, middle: 3.3, pitch: 0.62 } as const;
const TALL = { rows: [10, 12], width: 11.5, height: 19, middle: 5, pitch: 0.85 } as const;
/** The distance between two animals of a row. */
const GAP = 1.15;
const MIDDLE = 3.5;
/** How far the camera swings to each side, and how fast. */
const SWING = { angle: 0.24, speed: 0.4 };
const JUMP = { seconds: 0.7, height: 1.2 };

export class FiguresGame implements ModeController {
  readonly root = new Group();
  readonly focus = new Vector3(MIDDLE, GROUND, WIDE.middle);
  private readonly chars: BlockChar[] = [];
  private readonly pieces: ChessPieceView[] = [];
  private readonly buttons = document.createElement("div");
  private act: "idle" | "run" | "fight" = "idle";
  private layout: typeof WIDE | typeof TALL = WIDE;
  private t = 0;
  /** Seconds into the jump; null on the ground. */
  private jump: number | null = null;

  constructor(private readonly host: Pick<ModeHost, (typeof FIGURES_HOST)[number]>) {
    this.buttons.className = "fg-acts hidden";
    this.buttons.innerHTML = html`${ACTS.map(
      ({ label }, i) => html`<button type="button"><kbd>${i + 1}</kbd>${translate(label)}</button>`,
    )}
      <button type="button" class="fg-pause" aria-label="${translate("pausa")}">II</button>`.text;
    ACTS.forEach(({ name }, i) => {
      this.buttons.children[i].addEventListener("click", () => this.toggle(name));
    });
    this.buttons.lastElementChild!.addEventListener("click", host.pause);
    host.uiEl.append(this.buttons);
    for (const sheet of CHAR_SHEETS) this.addChar(sheet, 0, 0);
    this.lineUp();
    // The pawns stand two squares ahead, so that nobody hides them.
    for (let file = 0; file < 8; file++) {
      this.addPiece(BACK_RANK[file], 1, file, 7);
      this.addPiece(1, 1, file, 5);
      this.addPiece(1, -1, file, 2);
      this.addPiece(BACK_RANK[file], -1, file, 0);
    }
  }

  /** Shows more in a narrow window, so that all figures stay in the picture. */
  get viewH(): number {
    const { clientWidth, clientHeight } = this.host.dom;
    return Math.max(this.layout.height, (this.layout.width * clientHeight) / clientWidth);
  }

  /** Puts the animals into one row, or into two in a narrow window. */
  private lineUp(): void {
    const { chars } = this;
    const { rows } = this.layout;
    const most = Math.ceil(chars.length / rows.length);
    for (const [i, { root }] of chars.entries()) {
      const row = Math.floor(i / most);
      const last = Math.min(most, chars.length - row * most) - 1;
      root.position.x = MIDDLE + ((i % most) - last / 2) * GAP;
      root.position.z = rows[row];
    }
  }

  addChar(sheet: string, x: number, z: number): void {
    const char = new BlockChar(sheet, 1.5);
    char.root.position.set(x, GROUND, z);
    this.root.add(char.root);
    this.chars.push(char);
  }

  addPiece(type: number, side: 1 | -1, x: number, z: number): void {
    const piece = new ChessPieceView(type, side, 1.4, side > 0 ? "#6fb4ff" : "#e2483a");
    piece.turnToViewer(0, true);
    piece.root.position.set(x, GROUND, z);
    this.root.add(piece.root);
    this.pieces.push(piece);
  }

  /** Removes all figures. */
  clear(): void {
    for (const figure of [...this.chars, ...this.pieces]) figure.dispose();
    this.chars.length = 0;
    this.pieces.length = 0;
  }

  begin(): void {
    this.buttons.classList.remove("hidden");
  }

  idle(): void {
    this.buttons.classList.add("hidden");
  }

  start(act: Act | "idle"): void {
    if (act === "jump") this.jump ??= 0;
    else this.act = act;
    for (const [i, { name }] of ACTS.entries()) {
      this.buttons.children[i].classList.toggle("on", name === this.act);
    }
  }

  update(): void {
    for (const { name, keys } of ACTS) if (keys.some((key) => this.host.keys.hit(key))) this.toggle(name);
  }

  updateVisual(dt: number): void {
    const { cam, dom } = this.host;
    const layout = dom.clientWidth < dom.clientHeight ? TALL : WIDE;
    if (layout !== this.layout) {
      this.layout = layout;
      this.focus.z = layout.middle;
      this.lineUp();
    }
    this.t += dt;
    cam.yaw = SWING.angle * Math.sin(SWING.speed * this.t);
    cam.pitch = layout.pitch;
    const share = this.stepJump(dt);
    const height = JUMP.height * Math.sin(Math.PI * share);
    for (const char of this.chars) {
      if (share > 0) char.pose("run", share < 0.6 ? 2 : 5);
      else char.play(this.act);
      char.root.position.y = GROUND + height;
      char.update(dt);
    }
    const camera = this.host.camera();
    for (const piece of this.pieces) {
      piece.play(this.act);
      piece.turnToViewer(cam.yaw);
      piece.hop = height;
      piece.update(dt, camera, cam.yaw);
    }
  }

  dispose(): void {
    this.clear();
    this.buttons.remove();
  }

  /** The same act again ends it. */
  private toggle(act: Act): void {
    this.start(act === this.act ? "idle" : act);
  }

  /** How much of the jump is over, 0 on the ground. */
  private stepJump(dt: number): number {
    if (this.jump === null) return 0;
    this.jump += dt;
    if (this.jump >= JUMP.seconds) this.jump = null;
    return (this.jump ?? 0) / JUMP.seconds;
  }
}
