// Lips, face and the cavity behind them: shaped again with every opening of the jaw.
import {
  BackSide,
  BufferAttribute,
  BufferGeometry,
  Color,
  Float32BufferAttribute,
  type Group,
  type Mesh,
  Vector3,
  Vector4,
} from "three";
import { clamp } from "../../../core/maths";
import type { DirtLayers } from "../dirt/dirt-layers";
import { addBust } from "./bust";
import { cutAtLips, drawLips, EYES, type FaceTraits, fadeIntoSkin, HEAD } from "./face-shader";
import { CAVITY_DEPTH, CAVITY_WIDTH, cavityShape } from "./inner-shapes";
import { bell, smoothstep } from "./noise";
import type { MouthDetail, MouthOptions } from "./options";
import { personOf } from "./people";
import type { Tissues } from "./tissues";

/** A cut through a lip: the height of its edge, half its thickness, its depth, and where its front lies. */
interface LipSection {
  readonly y: number;
  readonly r: number;
  readonly d: number;
  readonly z: number;
}

/** The name by which level rules know a press on the lips. */
export const LIPS = "labios";
const BLINK_EVERY = 3.8;
const BLINK_SECONDS = 0.09;

const FACE_WIDTH = 19;
const FACE_MIDDLE = -0.5;
/** The lips sink this far into the skin beyond their corners; else one would look behind their ends from the side. */
const LIP_TUCK = 0.09;

function noseZ(x: number, y: number): number {
  return 1.4 * Math.exp(-(x * x + ((y - 5.2) / 1.2) ** 2));
}

function faceZ(x: number, y: number): number {
  const groove = 0.07 * bell(x / 0.22) * smoothstep(1.2, 2.2, y) * smoothstep(3.4, 2.6, y);
  const chin = 0.35 * Math.exp(-((x / 1.6) ** 2 + ((y + 5.9) / 1.2) ** 2));
  return 1.3 - 0.045 * x * x - 0.028 * (y + 1) ** 2 + noseZ(x, y) - groove + chin;
}

const at = new Vector3();
/** From this share of the way to its outline on, a drawn head turns away to the back. */
const ROUND_FROM = 0.68;

/** Answers 1 on the outline of an oval whose lower corners are a little full, as cheeks are. */
const fullOval = (x: number, y: number) => (Math.abs(x) ** 2.3 + Math.abs(y) ** 2.3) ** (1 / 2.3);

/** Moves a point of the face sheet onto a drawn head, which has cheeks, a chin and a crown. */
function roundHead(point: Vector3, width: number, open: number): void {
  const { x } = point;
  const up = point.y - HEAD.middle;
  const out =
    up < 0 ? fullOval(x / width, up / (HEAD.chin + HEAD.jaw * open)) : Math.hypot(x / width, up / HEAD.crown);
  const turn = (out - ROUND_FROM) / (1 - ROUND_FROM);
  if (turn <= 0) return;
  const bend = Math.min(turn, Math.PI / 2);
  const share = (ROUND_FROM + (1 - ROUND_FROM) * Math.sin(bend)) / out;
  const before = faceZ(x, point.y) - noseZ(x, point.y);
  point.x *= share;
  point.y = HEAD.middle + up * share;
  point.z += faceZ(point.x, point.y) - noseZ(point.x, point.y) - before;
  point.z -= 2.6 * (1 - Math.cos(bend)) + 3 * (turn - bend);
}

/** The corners of closed lips lie this much higher than their middle, since straight lips look cross. */
const SMILE = 0.34;

/** A smile already shows the upper teeth: the upper lip and the corners move first, and then the jaw. */
const upperLift = (open: number) => 1.35 * (1 - (1 - open) ** 4);

const lipHalfWidth = (open: number) => 2.45 + 0.35 * Math.min(1, 2.5 * open);

const smileOf = (open: number) => SMILE * (1 - open);

/** Gives the cut through a lip at a place. The lips meet at their corners, and everywhere when closed. `full` says how
 * thick they are; an open mouth stretches them thin. */
function lipLine(x: number, upper: boolean, open: number, full: number): LipSection {
  const w = Math.max(0, 1 - (x / lipHalfWidth(open)) ** 2);
  const corner = (1 - w) ** 3;
  const smile = smileOf(open) * (1 - w);
  if (upper) {
    const y = smile + 0.06 - 0.04 * corner - 0.1 * smoothstep(0.1, 0, open) + upperLift(open) * w ** 0.65;
    const bow = 0.07 * bell((Math.abs(x) - 0.42) / 0.26) - 0.05 * bell(x / 0.14);
    const z = faceZ(x, y + 0.4) + 0.42 * w ** 0.5 + 0.14 * corner;
    const thin = 1 - 0.42 * open;
    return { y, r: thin * full * (0.36 * w ** 0.38 + 0.05 + bow), d: thin * (0.42 * w ** 0.3 + 0.08), z };
  }
  const y = smile - 0.02 + 0.04 * corner - 4.35 * open * w ** 0.78;
  const z = faceZ(x, y - 0.4) + 0.45 * w ** 0.5 + 0.14 * corner - 0.1 * open * w ** 0.3;
  return { y, r: full * (0.42 * w ** 0.36 + 0.06), d: 0.46 * w ** 0.3 + 0.08, z };
}

export class Face {
  private readonly lips: readonly [upper: Mesh, lower: Mesh];
  readonly skin: Mesh;
  private readonly cavity: Mesh;
  private readonly lipColumns: number;
  private readonly lipSegments: number;
  /** Where each vertex of the face lies while the mouth is closed. */
  private readonly rest: Float32Array;
  private readonly columns: number;
  private readonly triangles: Uint32Array;
  private readonly inside: Uint8Array;
  /** Half the width of a drawn head. Other faces fill the picture. */
  private readonly headWidth: number | null;
  private readonly lipsFull: number;
  private readonly traits: FaceTraits;
  private time = 0;
  private hasTrees = false;

  constructor(
    parent: Group,
    surroundings: Group,
    options: MouthOptions,
    detail: MouthDetail,
    tissues: Tissues,
    private readonly dirt: DirtLayers,
  ) {
    const person = personOf(options.seed);
    const drawn = options.style === "cartoon";
    this.headWidth = drawn ? person.width : null;
    this.lipsFull = person.lips.full;
    this.traits = {
      gap: new Vector4(1, 0, 0, 0),
      look: new Vector3(),
      hair: new Color(person.hair),
      eyes: new Color(person.eyes),
      form: new Vector4(
        person.width,
        person.cut === "bald" ? 20 : 4.9,
        person.nose,
        Number(person.moustache ?? false),
      ),
      marks: new Vector4(
        Number(person.freckles ?? false),
        Number(person.glasses ?? false),
        Number(person.wrinkles ?? false),
        person.brows,
      ),
    };
    this.cavity = tissues.mesh(cavityShape(), tissues.make("mucosa"), parent, false);
    (this.cavity.material as { side: number }).side = BackSide;
    this.cavity.receiveShadow = !detail.flat;
    dirt.add(this.cavity, { sensitive: true, blocker: true });

    [this.lipColumns, this.lipSegments] = detail.pick([120, 32], [90, 24], [48, 14]) as [number, number];
    const lip = (upper: boolean) => {
      const material = tissues.make("lip");
      if (drawn) drawLips(material, options.skin, person.lips.red, this.traits.gap, upper);
      else fadeIntoSkin(material, options.skin, this.traits.gap);
      const mesh = tissues.mesh(this.lipSheet(upper), material, parent);
      // Their material draws their line; an outline would show as dots along it.
      mesh.clear();
      dirt.add(mesh, { sensitive: true, blocker: true, dynamic: true, press: LIPS });
      return mesh;
    };
    this.lips = [lip(true), lip(false)];

    const step = detail.pick(0.085, 0.11, 0.16);
    this.columns = 2 * Math.round(5.7 / step);
    const rows = 2 * Math.round(3.3 / step);
    const count = (this.columns + 1) * (rows + 1);
    this.rest = new Float32Array(3 * count);
    this.inside = new Uint8Array(count);
    const geometry = this.faceSheet(rows, options.skin, drawn);
    this.triangles = Uint32Array.from(geometry.index!.array);
    const material = cutAtLips(tissues.make("skin"), this.traits, drawn ? "cartoon" : "face");
    this.skin = tissues.mesh(geometry, material, parent);
    const line = this.skin.children[0] as Mesh | undefined;
    if (line) line.material = cutAtLips(tissues.newOutline(0.09), this.traits, "outline");
    dirt.add(this.skin, { blocker: true, dynamic: true });
    if (drawn) addBust(surroundings, person, options.skin, tissues);
  }

  has(mesh: Mesh): boolean {
    return mesh === this.skin || this.lips.includes(mesh);
  }

  /** Lets the eyes blink, and look at a point while the mouth is open. */
  update(dt: number, open: number, watched: Vector3): void {
    this.time = (this.time + dt) % BLINK_EVERY;
    const lids = Math.max(0, 1 - Math.abs(this.time - BLINK_EVERY / 2) / BLINK_SECONDS);
    const follows = Math.min(1, 2 * open);
    const aside = clamp(0.06 * watched.x, -0.2, 0.2);
    const up = clamp(0.05 * (watched.y - EYES.y), -0.32, 0);
    this.traits.look.set(follows * aside, follows * up, lids);
  }

  /** Builds the search trees for rays when the jaw rests, and drops them while it moves. */
  setTrees(on: boolean): void {
    if (on === this.hasTrees) return;
    this.hasTrees = on;
    for (const mesh of [...this.lips, this.skin]) this.dirt.rebuildTree(mesh, on);
  }

  reshape(open: number): void {
    this.traits.gap.set(lipHalfWidth(open), open, smileOf(open), upperLift(open));
    this.shapeLip(this.lips[0], true, open);
    this.shapeLip(this.lips[1], false, open);
    this.shapeFace(open);
    this.cavity.scale.set(CAVITY_WIDTH, 3.9 + 1.8 * open, CAVITY_DEPTH);
    this.cavity.position.set(0, -0.1 - 1.4 * open, -3.4);
  }

  /** Builds a lip. The upper one is a mirrored lower one, so its triangles are mirrored too. */
  private lipSheet(upper: boolean): BufferGeometry {
    const { lipColumns, lipSegments } = this;
    const uvs: number[] = [];
    const index: number[] = [];
    for (let column = 0; column < lipColumns; column++) {
      for (let segment = 0; segment < lipSegments; segment++) {
        uvs.push(column / (lipColumns - 1), (segment / (lipSegments - 1)) * 0.5);
        // The lip is open at the back of its outer edge, which lies in the skin.
        if (column === lipColumns - 1 || segment === lipSegments - 1) continue;
        const a = lipSegments * column + segment;
        const b = a + 1;
        const c = a + lipSegments;
        const d = b + lipSegments;
        index.push(...(upper ? [a, b, c, b, d, c] : [a, c, b, b, c, d]));
      }
    }
    const geometry = new BufferGeometry();
    const positions = new Float32Array(lipColumns * lipSegments * 3);
    geometry.setAttribute("position", new BufferAttribute(positions, 3));
    geometry.setAttribute("uv", new Float32BufferAttribute(uvs, 2));
    geometry.setIndex(index);
    return geometry;
  }

  /** Builds the face, with finer triangles near the mouth. */
  private faceSheet(rows: number, skin: string, drawn: boolean): BufferGeometry {
    const { columns, rest } = this;
    const spread = (share: number) => 0.3 * share + 0.7 * share ** 3;
    const top = drawn ? 17 : 8.5;
    const uvs: number[] = [];
    const colors: number[] = [];
    const index: number[] = [];
    const base = new Color(skin);
    const flush = new Color("#d98a80");
    const color = new Color();
    for (let row = 0, i = 0; row <= rows; row++) {
      for (let column = 0; column <= columns; column++, i++) {
        const up = -1 + (2 * row) / rows;
        const x = FACE_WIDTH * spread(-1 + (2 * column) / columns);
        const y = FACE_MIDDLE + (up < 0 ? 13.5 : top) * spread(up);
        rest.set([x, y, faceZ(x, y) - (drawn ? noseZ(x, y) : 0)], 3 * i);
        uvs.push(((x + 13) / 26) * 3, ((y + 14) / 22) * 3);
        color.copy(base).lerp(flush, 0.25 * Math.exp(-((x / 3.2) ** 2 + ((y + 0.4) / 2.2) ** 2)));
        colors.push(color.r, color.g, color.b);
        if (row === rows || column === columns) continue;
        const above = i + columns + 1;
        index.push(i, i + 1, above, i + 1, above + 1, above);
      }
    }
    const geometry = new BufferGeometry();
    geometry.setAttribute("position", new BufferAttribute(new Float32Array(rest.length), 3));
    geometry.setAttribute("uv", new Float32BufferAttribute(uvs, 2));
    geometry.setAttribute("color", new Float32BufferAttribute(colors, 3));
    geometry.setIndex(new BufferAttribute(Uint32Array.from(index), 1));
    return geometry;
  }

  private shapeLip({ geometry }: Mesh, upper: boolean, open: number): void {
    const positions = geometry.getAttribute("position");
    const half = lipHalfWidth(open);
    const sign = upper ? 1 : -1;
    for (let column = 0, i = 0; column < this.lipColumns; column++) {
      // Columns stand closer together at the corners, where the lips bend most.
      const share = -1 + (2 * column) / (this.lipColumns - 1);
      const x = (half + LIP_TUCK) * (0.4 * share + 0.6 * Math.sin((Math.PI / 2) * share));
      const { y, r, d, z: front } = lipLine(x, upper, open, this.lipsFull);
      const z = front - 5 * Math.max(0, Math.abs(x) - half);
      for (let segment = 0; segment < this.lipSegments; segment++, i++) {
        const turn = (2 * Math.PI * segment) / this.lipSegments;
        const deep = Math.sin(turn);
        const up = 0.92 * r + r * Math.cos(turn);
        positions.setXYZ(i, x, y + sign * up, z - 0.55 * d + d * deep * (deep > 0 ? 1 : 0.7));
      }
    }
    refresh(geometry);
  }

  private shapeFace(open: number): void {
    const { geometry } = this.skin;
    const { columns, inside, rest } = this;
    const positions = geometry.getAttribute("position");
    const half = lipHalfWidth(open);
    const bands = Array.from({ length: columns + 1 }, (_, column) => {
      const x = rest[3 * column];
      if (Math.abs(x) >= half + 0.12) return null;
      const upper = lipLine(x, true, open, this.lipsFull);
      const lower = lipLine(x, false, open, this.lipsFull);
      return { bottom: lower.y - 1.35 * lower.r, top: upper.y + 1.35 * upper.r };
    });
    for (let i = 0; i < inside.length; i++) {
      const x = rest[3 * i];
      const y = rest[3 * i + 1];
      const z = rest[3 * i + 2];
      const weight = bell(Math.max(0, Math.abs(x) - 0.55 * half) / 1.8) * open;
      const down = weight * smoothstep(0.3, -1.2, y);
      const moved = y < 0.3 ? y - 4.2 * down : y + 0.18 * weight * smoothstep(3.5, 0.3, y);
      at.set(x, moved, y < 0 ? z - 0.3 * down : z);
      if (this.headWidth !== null) roundHead(at, this.headWidth, open);
      positions.setXYZ(i, at.x, at.y, at.z);
      const band = bands[i % (columns + 1)];
      inside[i] = band && moved > band.bottom && moved < band.top ? 1 : 0;
    }
    this.openFace(geometry.index!);
    refresh(geometry);
  }

  /** Leaves out the triangles that lie wholly between the lips. */
  private openFace(index: BufferAttribute): void {
    const { inside, triangles } = this;
    const shown = index.array as Uint32Array;
    let count = 0;
    for (let i = 0; i < triangles.length; i += 3) {
      const a = triangles[i];
      const b = triangles[i + 1];
      const c = triangles[i + 2];
      if (inside[a] && inside[b] && inside[c]) continue;
      shown[count++] = a;
      shown[count++] = b;
      shown[count++] = c;
    }
    // The unused rest of the list still counts for normals and bounds, but draws nothing.
    shown.fill(0, count);
    index.needsUpdate = true;
    this.skin.geometry.setDrawRange(0, count);
  }
}

function refresh(geometry: BufferGeometry): void {
  geometry.getAttribute("position").needsUpdate = true;
  geometry.computeVertexNormals();
  geometry.computeBoundingSphere();
  geometry.computeBoundingBox();
}
