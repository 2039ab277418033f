// The lesson: numbers on the teeth, the name of the one pointed at, and problems to put on them and treat.
import { type Camera, type Mesh, Raycaster, Vector2, Vector3 } from "three";
import { html, type Markup } from "../../../core/markup";
import { colon, translate } from "../../../texts/translate";
import { picture } from "../../../ui/pieces";
import type { DirtLayer } from "../dirt/dirt-kinds";
import type { SurfaceHit } from "../dirt/dirt-layers";
import type { Mouth } from "../mouth/mouth";
import { toolPicture } from "../tool/tool-picture";
import { HeardTeeth } from "./heard-teeth";
import "./edu-overlay.css";
import { NumberTags } from "./number-tags";
import { TOOTH_NAMES, toothInfo } from "./tooth-names";

interface Problem {
  readonly layer: DirtLayer;
  readonly label: string;
  readonly radius: number;
}

const EDU_PROBLEMS: readonly Problem[] = [
  { layer: "carie", label: "Cárie", radius: 0.14 },
  { layer: "placa", label: "Placa", radius: 0.3 },
  { layer: "tartaro", label: "Tártaro", radius: 0.26 },
  { layer: "mancha", label: "Mancha", radius: 0.28 },
  { layer: "saburra", label: "Saburra (língua)", radius: 0.6 },
];
const PAGE_CLASS = "edu-game";
const QUADRANT_NAMES = ["superior direito", "superior esquerdo", "inferior esquerdo", "inferior direito"];

const numbered = (names: readonly string[]) =>
  names.map((name, i) => html`${i > 0 ? " · " : ""}<b>${i + 1}</b> ${translate(name)}`);

function lessonMarkup(): Markup {
  return html`<div class="edu-top">
      <button class="edu-nums on">${picture("lesson_numbers")} ${translate("Números")}</button>
      <button class="edu-leg">${picture("lesson_key")} ${translate("Legenda")}</button>
      <button class="edu-put">${picture("lesson_carie")} ${translate("Problema")}</button>
    </div>
    <div class="edu-info" hidden></div>
    <div class="edu-legend" hidden>
      <b>${translate("Numeração dos dentes (FDI)")}</b><br />
      ${translate("1º número = quadrante")}${colon()}${numbered(QUADRANT_NAMES)}<br />
      ${translate("2º número = dente, do meio para trás")}${colon()}${numbered([...TOOTH_NAMES, "Siso"])}<br />
      <small>${translate("Direito e esquerdo são do paciente (o contrário de quem olha).")}</small>
    </div>
    <div class="edu-bar">
      <span>${translate("Pôr problema")}${colon()}</span>
      ${EDU_PROBLEMS.map(
        ({ label, layer }, i) =>
          html`<button data-p="${i}">${picture(`lesson_${layer}`)} ${translate(label)}</button>`,
      )}
      <button data-p="-1" class="on"><img src="${toolPicture("brush")}" alt="" /> ${translate("Tratar")}</button>
    </div>`;
}

export class DentalEduOverlay {
  /** A tooth counts as heard when the player has pressed it, since he then reads its name. */
  readonly heard: HeardTeeth;
  /** True once the player has put a problem on a tooth or the tongue. */
  private hasProblems = false;
  private readonly root = document.createElement("div");
  private readonly info: HTMLElement;
  private readonly legend: HTMLElement;
  private readonly numbers: NumberTags;
  private pending: Problem | null = null;
  private shown = true;
  private readonly caster = new Raycaster();
  private readonly listening = new AbortController();

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly mouth: Mouth,
    private readonly camera: () => Camera,
    private readonly sound: () => void,
  ) {
    this.heard = new HeardTeeth(mouth);
    this.root.className = "edu-mode";
    this.root.innerHTML = lessonMarkup().text;
    this.info = this.root.querySelector<HTMLElement>(".edu-info")!;
    this.legend = this.root.querySelector<HTMLElement>(".edu-legend")!;
    this.numbers = new NumberTags(this.root, mouth);
    this.root.addEventListener("pointerdown", (event) => this.choose(event));
    const { signal } = this.listening;
    canvas.addEventListener("pointermove", (event) => this.point(event), { signal });
    // A finger that taps sends no move before it.
    canvas.addEventListener("pointerdown", (event) => this.point(event), { signal });
    // The lesson hears a press before the tool does, since a press that puts a problem must not clean.
    window.addEventListener("pointerdown", (event) => this.paint(event), { signal, capture: true });
    document.body.append(this.root);
    document.body.classList.add(PAGE_CLASS);
  }

  /** Tells whether the player would lose something if the lesson began anew. */
  get isBegun(): boolean {
    return this.hasProblems || this.heard.any;
  }

  setVisible(show: boolean): void {
    if (show === this.shown) return;
    this.shown = show;
    this.root.hidden = !show;
  }

  /** Places the numbers, in each frame. */
  update(): void {
    if (this.shown) this.numbers.update(this.canvas, this.camera());
  }

  dispose(): void {
    this.listening.abort();
    this.root.remove();
    document.body.classList.remove(PAGE_CLASS);
  }

  private say(markup: Markup): void {
    this.info.innerHTML = markup.text;
    this.info.hidden = false;
  }

  private choose(event: Event): void {
    const button = (event.target as Element).closest("button");
    if (!button) return;
    event.stopPropagation();
    if (button.matches(".edu-nums")) this.numbers.on = button.classList.toggle("on");
    else if (button.matches(".edu-leg")) this.showLegend(!button.matches(".on"));
    else if (button.matches(".edu-put")) this.unfold(!this.legend.hidden || !button.matches(".on"));
    else this.take(Number(button.dataset.p));
  }

  private showLegend(show: boolean): void {
    this.legend.hidden = !show;
    this.root.querySelector(".edu-leg")!.classList.toggle("on", show);
  }

  /** Shows or hides the problems in a low window, where they take the legend's place. Whoever hides them treats again. */
  private unfold(open: boolean): void {
    this.showLegend(false);
    if (!open) this.take(-1);
    else {
      this.root.querySelector(".edu-put")!.classList.add("on");
      this.sound();
    }
  }

  /** Takes a problem to put on teeth, or none to treat them. */
  private take(index: number): void {
    this.pending = EDU_PROBLEMS[index] ?? null;
    this.root.querySelector(".edu-put")!.classList.toggle("on", this.pending !== null);
    for (const button of this.root.querySelectorAll<HTMLElement>("[data-p]"))
      button.classList.toggle("on", Number(button.dataset.p) === index);
    this.sound();
  }

  private pick({ clientX, clientY }: PointerEvent): SurfaceHit | null {
    const { height, left, top, width } = this.canvas.getBoundingClientRect();
    const at = new Vector2(((clientX - left) / width) * 2 - 1, 1 - ((clientY - top) / height) * 2);
    this.caster.setFromCamera(at, this.camera());
    return this.mouth.paint.raycast(this.caster.ray);
  }

  private point(event: PointerEvent): void {
    if (this.shown) this.name(this.pick(event), event.type === "pointerdown");
  }

  private name(hit: SurfaceHit | null, pressed: boolean): void {
    const part = hit ? this.mouth.partOf(hit.entry.mesh) : "";
    const tooth = toothInfo(part);
    if (pressed) this.heard.add(part);
    if (tooth) this.say(html`<b>${tooth.n}</b> — ${tooth.name} <small>${this.heard.count}</small>`);
    else this.info.hidden = true;
  }

  private paint(event: PointerEvent): void {
    const { mouth, pending } = this;
    if (!this.shown || !pending || event.button !== 0 || event.target !== this.canvas) return;
    const hit = this.pick(event);
    if (!hit) return;
    event.stopPropagation();
    const { mesh } = hit.entry;
    const part = mouth.partOf(mesh);
    const forTongue = pending.layer === "saburra";
    if (!part || forTongue !== (part === "lingua")) {
      this.say(html`${translate(forTongue ? "Saburra fica na língua." : "Clique num dente.")}`);
      return;
    }
    const { x, y, z } = nearestVertex(mesh, mesh.worldToLocal(hit.point.clone()));
    this.hasProblems = true;
    mouth.applySpot({ part, layer: pending.layer, p: [x, y, z], r: pending.radius, a: 1 });
    this.name(hit, true);
    this.sound();
  }
}

/** Gives the vertex next to a point. On a phone's coarse teeth a small hole between two vertices would not show. */
function nearestVertex({ geometry }: Mesh, point: Vector3): Vector3 {
  const positions = geometry.getAttribute("position");
  const vertex = new Vector3();
  const nearest = new Vector3();
  let least = Infinity;
  for (let i = 0; i < positions.count; i++) {
    const far = vertex.fromBufferAttribute(positions, i).distanceToSquared(point);
    if (far >= least) continue;
    least = far;
    nearest.copy(vertex);
  }
  return nearest;
}
