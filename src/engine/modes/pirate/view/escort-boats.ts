// Draws the escorts: hull, crew, wake, and the ring and tag that tell their kind.
import {
  BoxGeometry,
  Color,
  CylinderGeometry,
  Matrix4,
  MeshBasicMaterial,
  RingGeometry,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { html } from "../../../core/markup";
import { clamp } from "../../../core/maths";
import { icon } from "../../../kit/cards/pieces";
import type { ScreenPlaces } from "../../../kit/screen-places";
import { ESCORT_KEYS, ESCORT_KINDS, ESCORT_SLOTS, type EscortKind } from "../rules/catalogue";
import { isActive } from "../rules/formulas";
import { type EscortBoat, type PirateRun, SHIP_Z } from "../rules/state";
import { Crew, scaledSpots } from "./crew";
import { type Foam, Wake } from "./foam";
import { deckSpots, underFlag } from "./model-shapes";
import { painted } from "./painted-shape";
import { at, pose, type Stamp, type Stamps } from "./stamps";

const COLOURS = Object.fromEntries(
  ESCORT_KEYS.map((kind) => [kind, new Color(ESCORT_KINDS[kind].colour)]),
) as Record<EscortKind, Color>;
const TAG_HEIGHT = 4.2;

interface Figure {
  readonly escort: EscortBoat;
  readonly model: string;
  readonly crew: Crew;
  readonly wake: Wake;
  readonly place: Vector3;
  readonly tag: HTMLElement;
  /** The boat's size as a share of its full one. It grows when the boat appears. */
  scale: number;
  hearts: number;
  seconds: number;
}

const matrix = new Matrix4();
const deck = new Matrix4();

export class EscortBoats {
  private readonly figures = new Map<number, Figure>();
  private readonly rings: Stamp;
  private readonly flags: Stamp;

  constructor(
    private readonly run: PirateRun,
    private readonly stamps: Stamps,
    private readonly foam: Foam,
    private readonly crewScale: number,
    private readonly tagLayer: HTMLElement,
  ) {
    const light = new MeshBasicMaterial({
      transparent: true,
      opacity: 0.75,
      depthWrite: false,
      toneMapped: false,
    });
    this.rings = stamps.add(new RingGeometry(0.52, 0.6, 32).rotateX(-Math.PI / 2), light, {
      castShadow: false,
      receiveShadow: false,
    });
    this.flags = stamps.addPainted(medicFlag());
    for (const { model } of Object.values(ESCORT_KINDS)) stamps.model(underFlag(model, "ally"));
  }

  /** Where an escort is; null once it has left. */
  placeOf(id: number): Vector3 | null {
    return this.figures.get(id)?.place ?? null;
  }

  update(dt: number, now: number, screen: ScreenPlaces): void {
    for (const escort of this.run.escorts) {
      let figure = this.figures.get(escort.id);
      if (!figure) {
        figure = this.build(escort);
        this.figures.set(escort.id, figure);
      }
      this.sail(figure, dt, now);
      this.drawTag(figure);
      screen.pin(figure.tag, figure.place.x, TAG_HEIGHT, figure.place.z);
    }
    for (const { escort, tag } of this.figures.values()) {
      if (!escort.gone) continue;
      tag.remove();
      this.figures.delete(escort.id);
    }
  }

  private build(escort: EscortBoat): Figure {
    const { colour, model, size, walkers } = ESCORT_KINDS[escort.kind];
    const spots = this.crewScale > 0 ? scaledSpots(deckSpots(model), size) : [];
    const tag = document.createElement("div");
    tag.className = "bw-esc";
    tag.style.setProperty("--c", colour);
    this.tagLayer.append(tag);
    return {
      escort,
      model: underFlag(model, "ally"),
      crew: new Crew(spots, walkers, 0.15 * size * this.crewScale, Math.random),
      wake: new Wake(1.3 * size, size / 6, 0.36 * size),
      place: new Vector3(),
      tag,
      scale: 0,
      hearts: -1,
      seconds: -1,
    };
  }

  private sail(figure: Figure, dt: number, now: number): void {
    const { escort, model, crew, wake, place } = figure;
    const { run, stamps } = this;
    figure.scale = Math.min(1, figure.scale + 2 * dt);
    const { scale } = figure;
    const { kind, slot, sink, leave, x } = escort;
    const { size } = ESCORT_KINDS[kind];
    const station = ESCORT_SLOTS[slot];
    const yaw = run.survivor ? run.heading : 0;
    place.set(x, -2 * sink, SHIP_Z + station.z - 26 * leave * leave);
    const lean = 0.04 * (x - run.x - station.x);
    const roll = 0.7 * sink + 0.03 * Math.sin(1.4 * now + slot) - lean;

    crew.animate(dt, 0.1 * Math.sin(1.3 * now + slot));
    if (sink === 0) {
      wake.trail(this.foam, at(x - run.seaX, 0, place.z - run.seaZ, 1, yaw + Math.PI), dt);
    }
    if (sink === 0 && escort.inv > 0 && Math.floor(14 * now) % 2 === 1) return;
    stamps.model(model).put(pose(matrix, at(x, place.y, place.z, scale * size, yaw, roll)));
    pose(deck, at(x, place.y, place.z, scale, yaw, roll));
    crew.draw(stamps, deck);
    if (kind === "medic") this.flags.put(deck);
    if (sink === 0) this.rings.put(pose(matrix, at(x, 0.36, place.z, scale * size)), COLOURS[kind]);
  }

  private drawTag(figure: Figure): void {
    const { escort, tag } = figure;
    const hearts = isActive(escort) ? escort.hp : 0;
    const seconds = Math.ceil(escort.time);
    if (hearts === figure.hearts && seconds === figure.seconds) return;
    figure.hearts = hearts;
    figure.seconds = seconds;
    tag.style.opacity = isActive(escort) ? "1" : "0";
    const row = Array.from(
      { length: escort.maxHp },
      (_, i) => html`<i class="${i < escort.hp ? "" : "off"}">${icon("❤️")}</i>`,
    );
    const share = Math.round(100 * clamp(escort.time / escort.maxTime, 0, 1));
    tag.innerHTML =
      html`<b>${icon(ESCORT_KINDS[escort.kind].icon)} ${row}</b><s><u style="width:${share}%"></u></s>`.text;
  }
}

/** A white board with a green cross on a pole. */
function medicFlag() {
  const parts = [
    painted(new CylinderGeometry(0.05, 0.05, 2.4).translate(0, 1.2, 0), "#6b4123"),
    painted(new BoxGeometry(1.1, 0.9, 0.06).translate(0.55, 2.2, 0), "#ffffff"),
    painted(new BoxGeometry(0.7, 0.2, 0.1).translate(0.55, 2.2, 0), "#27c46a"),
    painted(new BoxGeometry(0.2, 0.7, 0.1).translate(0.55, 2.2, 0), "#27c46a"),
  ];
  return mergeGeometries(parts);
}
