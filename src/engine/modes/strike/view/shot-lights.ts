// The lights of a shot: the beam, the flash at the barrel, the ball of an explosion. All beams are drawn in two
// calls, all flashes in one.
import {
  AdditiveBlending,
  BoxGeometry,
  type BufferGeometry,
  Color,
  DoubleSide,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  Object3D,
  SphereGeometry,
  type Vector3,
} from "three";

const MOST = 96;
const GLOW = { width: 2.6, strength: 0.55 };
const CORE_STRENGTH = 0.95;
const FLASH = { colour: "#fff3a0", seconds: 0.05 };
const BLAST = { colour: "#ffcc55", opacity: 0.7, seconds: 0.45, from: 0.3 };

const WHITE = new Color("#ffffff");
const FLASH_COLOUR = new Color(FLASH.colour);
const shade = new Color();
const last = new Matrix4();

/** Lights that shine for a while and may fade. When all are in use, a new one replaces the oldest. */
class Glows {
  readonly mesh: InstancedMesh;
  private readonly left = new Float32Array(MOST);
  private readonly life = new Float32Array(MOST);
  private readonly colours = Array.from({ length: MOST }, () => new Color());

  constructor(
    geometry: BufferGeometry,
    private readonly fades: boolean,
  ) {
    const material = new MeshBasicMaterial({
      blending: AdditiveBlending,
      transparent: true,
      depthWrite: false,
      fog: false,
    });
    this.mesh = new InstancedMesh(geometry, material, MOST);
    this.mesh.instanceMatrix.setUsage(DynamicDrawUsage);
    this.mesh.frustumCulled = false;
    this.mesh.renderOrder = 8;
    // This call creates the colours' buffer.
    this.mesh.setColorAt(0, WHITE);
    this.clear();
  }

  add(place: Matrix4, colour: Color, strength: number, seconds: number): void {
    const { mesh } = this;
    const i = mesh.count < MOST ? mesh.count++ : this.oldest();
    this.left[i] = this.life[i] = seconds;
    this.colours[i].copy(colour).multiplyScalar(strength);
    mesh.setMatrixAt(i, place);
    mesh.setColorAt(i, this.colours[i]);
    this.changed();
  }

  update(dt: number): void {
    const { colours, left, life, mesh } = this;
    if (mesh.count === 0) return;
    for (let i = mesh.count - 1; i >= 0; i--) {
      left[i] -= dt;
      if (left[i] <= 0) this.remove(i);
      else if (this.fades) mesh.setColorAt(i, shade.copy(colours[i]).multiplyScalar(left[i] / life[i]));
    }
    this.changed();
  }

  clear(): void {
    this.mesh.count = 0;
    this.mesh.visible = false;
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    (this.mesh.material as MeshBasicMaterial).dispose();
    this.mesh.dispose();
  }

  private oldest(): number {
    return this.left.indexOf(Math.min(...this.left));
  }

  /** Removes a light by moving the last one to its place. */
  private remove(i: number): void {
    const { colours, left, life, mesh } = this;
    const end = --mesh.count;
    if (i === end) return;
    left[i] = left[end];
    life[i] = life[end];
    colours[i].copy(colours[end]);
    mesh.getMatrixAt(end, last);
    mesh.setMatrixAt(i, last);
    mesh.setColorAt(i, colours[i]);
  }

  private changed(): void {
    const { mesh } = this;
    mesh.visible = mesh.count > 0;
    mesh.instanceMatrix.needsUpdate = true;
    mesh.instanceColor!.needsUpdate = true;
  }
}

interface Blast {
  readonly ball: Mesh<BufferGeometry, MeshBasicMaterial>;
  radius: number;
  /** Seconds left; at 0 the light can be used again. */
  left: number;
}

export class ShotLights {
  readonly root = new Group();
  /** A beam from 0 to 1 along z. */
  private readonly beam = new BoxGeometry(1, 1, 1).translate(0, 0, 0.5);
  private readonly ball = new SphereGeometry(1, 16, 12);
  private readonly glows = new Glows(this.beam, true);
  private readonly cores = new Glows(this.beam, true);
  private readonly flashes = new Glows(new SphereGeometry(1, 8, 6), false);
  private readonly blasts: Blast[] = [];
  private readonly place = new Object3D();
  private readonly colour = new Color();

  /** Both sizes are in world units. */
  constructor(
    private readonly beamWidth: number,
    private readonly flashRadius: number,
  ) {
    this.root.add(this.glows.mesh, this.cores.mesh, this.flashes.mesh);
  }

  addTracer(from: Vector3, to: Vector3, colour: string, seconds: number): void {
    const { beamWidth, place } = this;
    const glow = beamWidth * GLOW.width;
    place.position.copy(from);
    place.lookAt(to);
    place.scale.set(glow, glow, from.distanceTo(to));
    place.updateMatrix();
    this.glows.add(place.matrix, this.colour.set(colour), GLOW.strength, seconds);
    place.scale.x = place.scale.y = beamWidth;
    place.updateMatrix();
    this.cores.add(place.matrix, WHITE, CORE_STRENGTH, seconds);
  }

  addFlash(at: Vector3): void {
    const { place } = this;
    place.position.copy(at);
    place.rotation.set(0, 0, 0);
    place.scale.setScalar(this.flashRadius);
    place.updateMatrix();
    this.flashes.add(place.matrix, FLASH_COLOUR, 1, FLASH.seconds);
  }

  addBlast(at: Vector3, radius: number): void {
    const blast = this.blasts.find(({ left }) => left <= 0) ?? this.makeBlast();
    blast.radius = radius;
    blast.left = BLAST.seconds;
    blast.ball.position.copy(at);
    blast.ball.visible = true;
    this.grow(blast, 0);
  }

  update(dt: number): void {
    this.glows.update(dt);
    this.cores.update(dt);
    this.flashes.update(dt);
    for (const blast of this.blasts) if (blast.left > 0) this.grow(blast, dt);
  }

  clear(): void {
    for (const lights of [this.glows, this.cores, this.flashes]) lights.clear();
    for (const blast of this.blasts) this.grow(blast, BLAST.seconds);
  }

  dispose(): void {
    this.clear();
    for (const lights of [this.glows, this.cores, this.flashes]) lights.dispose();
    for (const { ball } of this.blasts) ball.material.dispose();
    this.ball.dispose();
  }

  private makeBlast(): Blast {
    const material = new MeshBasicMaterial({
      color: BLAST.colour,
      transparent: true,
      depthWrite: false,
      // The camera may be inside the ball, so its inner side is drawn, too.
      side: DoubleSide,
    });
    const blast = { ball: new Mesh(this.ball, material), radius: 0, left: 0 };
    this.root.add(blast.ball);
    this.blasts.push(blast);
    return blast;
  }

  private grow(blast: Blast, dt: number): void {
    const { ball, radius } = blast;
    blast.left -= dt;
    ball.visible = blast.left > 0;
    const progress = 1 - blast.left / BLAST.seconds;
    ball.scale.setScalar(BLAST.from + progress * radius);
    ball.material.opacity = BLAST.opacity * (1 - progress);
  }
}
