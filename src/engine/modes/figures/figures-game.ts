// Shows all figures of the engine: both chess armies on a board, and the voxel animals in a row beside it. Three
// buttons make them run, jump and cheer.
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
] as const satisfies readonly (keyof ModeHost)[];

const ACTS = [
  { name: "run", label: "Corrida", keys: ["Digit1", "Pad2"] },
  { name: "jump", label: "Pulo", keys: ["Digit2", "Pad0"] },
  { name: "fight", label: "Festa", keys: ["Digit3", "Pad3"] },
] as const;
type Act = (typeof ACTS)[number]["name"];

const GROUND = 0.5;
const BACK_RANK = [4, 2, 3, 5, 6, 3, 2, 4];
/** The size of board and row together, from whichever side the camera looks. */
const SIZE = { width: 17, height: 13 };
const TURN = 0.25;
const PITCH = 0.62;
const JUMP = { seconds: 0.7, height: 1.2 };

export class FiguresGame implements ModeController {
  readonly root = new Group();
  readonly focus = new Vector3(3.5, GROUND, 4.5);
  private readonly chars: BlockChar[] = [];
  private readonly pieces: ChessPieceView[] = [];
  private readonly buttons = document.createElement("div");
  private act: "idle" | "run" | "fight" = "idle";
  /** Seconds into the jump; null on the ground. */
  private jump: number | null = null;

  constructor(private readonly host: Pick<ModeHost, (typeof FIGURES_HOST)[number]>) {
    this.buttons.className = "fg-acts hidden";
    this.buttons.innerHTML = html`${ACTS.map(
      ({ label }, i) => html`<button type="button"><kbd>${i + 1}</kbd>${translate(label)}</button>`,
    )}`.text;
    ACTS.forEach(({ name }, i) => {
      this.buttons.children[i].addEventListener("click", () => this.toggle(name));
    });
    host.uiEl.append(this.buttons);
    for (const [i, sheet] of CHAR_SHEETS.entries()) this.addChar(sheet, i - 2.5, 10);
    for (let file = 0; file < 8; file++) {
      this.addPiece(BACK_RANK[file], 1, file, 7);
      this.addPiece(1, 1, file, 6);
      this.addPiece(1, -1, file, 1);
      this.addPiece(BACK_RANK[file], -1, file, 0);
    }
  }

  /** Shows more in a narrow window, so that all figures stay in the picture. */
  get viewH(): number {
    const { clientWidth, clientHeight } = this.host.dom;
    return Math.max(SIZE.height, (SIZE.width * clientHeight) / clientWidth);
  }

  addChar(sheet: string, x: number, z: number): void {
    const char = new BlockChar(sheet, 1.25);
    char.root.position.set(x, GROUND, z);
    this.root.add(char.root);
    this.chars.push(char);
  }

  addPiece(type: number, side: 1 | -1, x: number, z: number): void {
    const piece = new ChessPieceView(type, side, 1.25, side > 0 ? "#6fb4ff" : "#e2483a");
    piece.facing.set(0, -side);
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
    const { cam } = this.host;
    cam.yaw += TURN * dt;
    cam.pitch = PITCH;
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
