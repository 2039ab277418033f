// The exit of a level: a stone arch with a swirl. The swirl is grey, and turns to a rainbow or to the portal's own
// colour when it opens.
import { Color, DoubleSide, Mesh, ShaderMaterial, Shape, ShapeGeometry, Vector4 } from "three";
import type { EntityDef } from "../../level/level-def";
import { Entity } from "./entity";
import { reliefFigure } from "./relief-figure";

const PIXEL = 1 / 32;

const VERTEX = /* glsl */ `
  varying vec2 vUv;
  void main() {
    vUv = uv;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }
`;

const FRAGMENT = /* glsl */ `
  uniform float t;
  uniform float open;
  uniform vec4 tint;
  varying vec2 vUv;
  const float TAU = 6.28318530718;
  void main() {
    vec2 cell = vec2(44.0, 60.0);
    vec2 uv = (floor(vUv * cell) + 0.5) / cell;
    vec2 p = uv * 2.0 - 1.0;
    float a = atan(p.y, p.x);
    float r = length(vec2(p.x, 0.75 * p.y));
    float stripe = step(0.5, fract(3.0 * a / TAU + 2.0 * r - 0.6 * t));
    float hue = fract(a / TAU + 0.5 * r - 0.12 * t);
    vec3 rainbow = clamp(abs(mod(6.0 * hue + vec3(0.0, 4.0, 2.0), 6.0) - 3.0) - 1.0, 0.0, 1.0);
    vec3 grey = vec3(0.32, 0.30, 0.42) + 0.06 * stripe;
    vec3 own = tint.rgb * (0.75 + 0.25 * sin(TAU * hue));
    vec3 lit = mix(mix(rainbow, own, tint.a), vec3(1.0), mix(0.25, 0.0, tint.a) + mix(0.25, 0.18, tint.a) * stripe);
    gl_FragColor = vec4(mix(grey, lit, open), 0.92);
    #include <colorspace_fragment>
  }
`;

const archGeometry = buildArch();

export class Portal extends Entity {
  open = false;
  private seen = false;
  readonly mat = this.own(
    new ShaderMaterial({
      // While the last number of the tint is 0, the swirl has the colours of the rainbow.
      uniforms: { t: { value: 0 }, open: { value: 0 }, tint: { value: new Vector4(0, 0, 0, 0) } },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      transparent: true,
      side: DoubleSide,
    }),
  );

  constructor(def: EntityDef) {
    super(def);
    this.billboard = true;
    if (def.color) {
      const { r, g, b } = new Color(def.color);
      this.mat.uniforms.tint!.value.set(r, g, b, 1);
    }
    this.obj.add(this.own(reliefFigure("portal_frame", 4)), new Mesh(archGeometry, this.mat));
  }

  setOpen(on: boolean): void {
    this.open = on;
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    const { t, open } = this.mat.uniforms;
    t.value = this.t;
    // A portal that is open from the start is shown open at once, without the change of colours.
    const share = this.seen ? Math.min(1, 2 * dt) : 1;
    this.seen = true;
    open.value += ((this.open ? 1 : 0) - open.value) * share;
  }
}

/** Builds the opening between the stones. Its texture coordinates run from 0 to 1, to the right and up. */
function buildArch(): ShapeGeometry {
  const side = 22 * PIXEL;
  const low = 4 * PIXEL;
  const spring = 46 * PIXEL;
  const shape = new Shape().moveTo(-side, low).lineTo(side, low).lineTo(side, spring);
  shape.absarc(0, spring, side, 0, Math.PI, false).lineTo(-side, low);
  const geometry = new ShapeGeometry(shape, 16);
  const position = geometry.getAttribute("position");
  const uv = geometry.getAttribute("uv");
  for (let i = 0; i < position.count; i++) {
    const up = (position.getY(i) - low) / (spring + side - low);
    uv.setXY(i, (position.getX(i) + side) / (2 * side), up);
  }
  return geometry;
}
