// Shows the damage of a hit in figures that rise from the foe. One mesh holds all of them; the graphics card moves
// them.
import {
  BufferAttribute,
  CanvasTexture,
  DynamicDrawUsage,
  InstancedBufferAttribute,
  InstancedBufferGeometry,
  Mesh,
  MeshBasicMaterial,
  SRGBColorSpace,
  Vector2,
} from "three";
import { lastingPen } from "../../../assets/lasting-canvas";

const ROOM = 96;
const CELL = 64;
const SECONDS = 0.7;
/** How many points the figures show for a hit point. A ball takes few hit points, and larger figures look like more of
 * a blow. */
const PER_HIT_POINT = 10;

const NUMBERS_VERTEX = /* glsl */ `
attribute vec4 struck;
attribute vec2 figure;
uniform vec2 numberSea;
uniform float numberTime;
`;

/** `struck` holds the place on the sea, the time and the size. `figure` holds the digit, and how far right of the
 * middle it stands. */
const NUMBERS_PLACE = /* glsl */ `
float age = clamp((numberTime - struck.z) / ${SECONDS}, 0.0, 1.0);
float size = age < 1.0 ? struck.w * (1.0 + 0.6 * exp(-14.0 * age)) * min(1.0, 4.0 - 4.0 * age) : 0.0;
vec4 mvPosition = viewMatrix * vec4(struck.x + numberSea.x, 3.0 + 2.6 * sqrt(age), struck.y + numberSea.y, 1.0);
mvPosition.xy += size * (position.xy + vec2(figure.y, 0.0));
gl_Position = projectionMatrix * mvPosition;
vMapUv = vec2((position.x + 0.5 + figure.x) / 10.0, position.y + 0.5);
`;

export class HitNumbers {
  readonly mesh: Mesh<InstancedBufferGeometry, MeshBasicMaterial>;
  private readonly struck = liveAttribute(4);
  private readonly figure = liveAttribute(2);
  private readonly uniforms = { numberSea: { value: new Vector2() }, numberTime: { value: 0 } };
  private next = 0;
  private changed = false;

  constructor() {
    const quad = new InstancedBufferGeometry();
    const corners = [-0.5, -0.5, 0, 0.5, -0.5, 0, 0.5, 0.5, 0, -0.5, 0.5, 0];
    quad.setAttribute("position", new BufferAttribute(new Float32Array(corners), 3));
    quad.setAttribute("uv", new BufferAttribute(new Float32Array(8), 2));
    quad.setIndex([0, 1, 2, 0, 2, 3]);
    quad.setAttribute("struck", this.struck);
    quad.setAttribute("figure", this.figure);
    quad.instanceCount = ROOM;
    const material = new MeshBasicMaterial({
      map: digits(),
      transparent: true,
      depthTest: false,
      depthWrite: false,
      fog: false,
    });
    material.onBeforeCompile = (shader) => {
      Object.assign(shader.uniforms, this.uniforms);
      shader.vertexShader = shader.vertexShader
        .replace("#include <common>", `#include <common>\n${NUMBERS_VERTEX}`)
        .replace("#include <project_vertex>", NUMBERS_PLACE);
    };
    this.mesh = new Mesh(quad, material);
    this.mesh.frustumCulled = false;
    this.mesh.renderOrder = 2;
  }

  /** Shows the damage of a hit at this place on the sea. */
  add(x: number, z: number, damage: number): void {
    const text = String(Math.max(1, Math.round(damage * PER_HIT_POINT)));
    const size = text.length > 2 ? 1.6 : 1.25;
    const aside = Math.random() - 0.5;
    for (let i = 0; i < text.length; i++) {
      const at = this.next;
      this.next = (this.next + 1) % ROOM;
      this.struck.setXYZW(at, x + aside, z, this.uniforms.numberTime.value, size);
      this.figure.setXY(at, Number(text[i]), 0.62 * (i - (text.length - 1) / 2));
    }
    this.changed = true;
  }

  update(dt: number, seaX: number, seaZ: number): void {
    this.uniforms.numberTime.value += dt;
    this.uniforms.numberSea.value.set(seaX, seaZ);
    if (!this.changed) return;
    this.changed = false;
    this.struck.needsUpdate = true;
    this.figure.needsUpdate = true;
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    this.mesh.material.map?.dispose();
    this.mesh.material.dispose();
  }
}

function liveAttribute(size: number): InstancedBufferAttribute {
  const attribute = new InstancedBufferAttribute(new Float32Array(size * ROOM).fill(-99), size);
  attribute.setUsage(DynamicDrawUsage);
  return attribute;
}

/** A picture of all ten digits side by side. */
function digits(): CanvasTexture {
  const pen = lastingPen(10 * CELL, CELL);
  pen.font = `900 ${0.86 * CELL}px "Nunito Variable", Nunito, sans-serif`;
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.lineJoin = "round";
  pen.lineWidth = 0.18 * CELL;
  pen.strokeStyle = "#3a1a24";
  pen.fillStyle = "#fff6d8";
  for (let digit = 0; digit < 10; digit++) {
    const middle = (digit + 0.5) * CELL;
    pen.strokeText(String(digit), middle, 0.54 * CELL);
    pen.fillText(String(digit), middle, 0.54 * CELL);
  }
  const texture = new CanvasTexture(pen.canvas);
  texture.colorSpace = SRGBColorSpace;
  return texture;
}
