// Small flying things: pieces of an explosion, splinters and drops, puffs of smoke.
import { Color, IcosahedronGeometry, Matrix4, MeshStandardMaterial } from "three";
import { pose, type Stamp, type Stamps, type Stance } from "./stamps";

const ROOM = 400;
/** The colours of an explosion from its middle outwards. Evenly mixed they would look like fruit. */
const FIRE = ["#ffe066", "#ffd34a", "#ff8a2a", "#ff8a2a", "#ff4a2a", "#5a4a46"] as const;
const GOLDEN_ANGLE = 2.4;

interface DebrisBit extends Stance {
  vx: number;
  vy: number;
  vz: number;
  /** Share of its speed that a piece loses to the air in a second. */
  drag: number;
  gravity: number;
  /** The size that the piece had at first. */
  fullSize: number;
  life: number;
  /** Seconds at its end in which the piece shrinks to nothing. */
  fade: number;
  readonly colour: Color;
}

const matrix = new Matrix4();

export class Debris {
  private readonly stamp: Stamp;
  private readonly bits: DebrisBit[] = [];
  private readonly colours = new Map<string, Color>();
  private next = 0;

  constructor(stamps: Stamps) {
    const material = new MeshStandardMaterial({ flatShading: true, roughness: 1 });
    material.onBeforeCompile = (shader) => {
      // Fire and foam are a little brighter than the light makes them.
      shader.fragmentShader = shader.fragmentShader.replace(
        "#include <emissivemap_fragment>",
        "totalEmissiveRadiance += 0.35 * diffuseColor.rgb;",
      );
    };
    this.stamp = stamps.add(new IcosahedronGeometry(1, 0), material, { receiveShadow: false });
    for (let i = 0; i < ROOM; i++) this.bits.push(restingBit());
  }

  explode(x: number, z: number, size: number): void {
    const count = Math.ceil(14 * size);
    // A larger explosion has more pieces instead of larger ones.
    const piece = size ** 0.5;
    for (let i = 0; i < count; i++) {
      const out = i / count;
      const reach = (0.2 + 2.2 * out) * size;
      const angle = GOLDEN_ANGLE * i;
      const bit = this.take(FIRE[Math.floor(out * FIRE.length)]);
      bit.x = x + 0.3 * reach * Math.cos(angle);
      bit.y = 0.8 + 0.8 * size * Math.random();
      bit.z = z + 0.3 * reach * Math.sin(angle);
      bit.vx = 5 * reach * Math.cos(angle);
      bit.vy = (4 + 5 * Math.random()) * (0.7 + 0.3 * size) * (1.3 - 0.5 * out);
      bit.vz = 5 * reach * Math.sin(angle);
      bit.drag = 4;
      bit.gravity = 9;
      bit.fullSize = (0.85 - 0.5 * out + 0.15 * Math.random()) * piece;
      bit.life = 0.65 + 0.35 * Math.random();
      bit.fade = 0.45;
    }
  }

  splash(x: number, z: number, colour: string, count: number): void {
    for (let i = 0; i < count; i++) {
      const bit = this.take(colour);
      bit.x = x;
      bit.y = 0.8;
      bit.z = z;
      bit.vx = 7 * (Math.random() - 0.5);
      bit.vy = 3 + 5 * Math.random();
      bit.vz = 7 * (Math.random() - 0.5);
      bit.drag = 0;
      bit.gravity = 18;
      bit.fullSize = 0.18 + 0.15 * Math.random();
      bit.life = 0.5 + 0.3 * Math.random();
      bit.fade = 0.25;
    }
  }

  smoke(x: number, z: number, vx: number, vz: number): void {
    for (let i = 0; i < 3; i++) {
      const bit = this.take("#ffffff");
      bit.x = x + 0.5 * (Math.random() - 0.5);
      bit.y = 1.2 + 0.4 * Math.random();
      bit.z = z + 0.5 * (Math.random() - 0.5);
      bit.vx = vx * (0.5 + Math.random());
      bit.vy = 0.8;
      bit.vz = vz * (0.5 + Math.random());
      bit.drag = 6;
      bit.gravity = -1;
      bit.fullSize = 0.2 + 0.2 * Math.random();
      bit.life = 0.35 + 0.2 * Math.random();
      bit.fade = 0.3;
    }
  }

  /** Lets smoke, and after it fire, rise from a hull at this place. */
  burn(x: number, y: number, z: number, fire: boolean): void {
    const bit = this.take(fire ? "#ff8a2a" : "#5a4a46");
    bit.x = x;
    bit.y = y;
    bit.z = z;
    bit.vx = Math.random() - 0.5;
    bit.vy = fire ? 2 : 3.5;
    bit.vz = 1 + Math.random();
    bit.drag = 0.6;
    bit.gravity = -2;
    bit.fullSize = 0.9 + 0.6 * Math.random();
    bit.life = fire ? 0.6 : 1.4;
    bit.fade = bit.life;
  }

  /** Moves all pieces. (seaDx, seaDz) is the way of the water in this frame, which carries them along. */
  update(dt: number, seaDx: number, seaDz: number): void {
    for (const bit of this.bits) {
      if (bit.life <= 0) continue;
      bit.life -= dt;
      if (bit.life <= 0 || bit.y <= -1) {
        bit.life = 0;
        continue;
      }
      const kept = Math.max(0, 1 - bit.drag * dt);
      bit.vx *= kept;
      bit.vz *= kept;
      bit.vy -= bit.gravity * dt;
      bit.x += bit.vx * dt + seaDx;
      bit.y += bit.vy * dt;
      bit.z += bit.vz * dt + seaDz;
      bit.yaw += 4 * dt;
      bit.pitch += 4 * dt;
      bit.size = bit.fullSize * Math.min(1, bit.life / bit.fade);
      this.stamp.put(pose(matrix, bit), bit.colour);
    }
  }

  clear(): void {
    for (const bit of this.bits) bit.life = 0;
  }

  /** A piece to use. When all are flying, it is the oldest one. */
  private take(colour: string): DebrisBit {
    const bit = this.bits[this.next];
    this.next = (this.next + 1) % ROOM;
    let known = this.colours.get(colour);
    if (!known) {
      known = new Color(colour);
      this.colours.set(colour, known);
    }
    bit.colour.copy(known);
    bit.yaw = 6 * Math.random();
    bit.pitch = 6 * Math.random();
    return bit;
  }
}

function restingBit(): DebrisBit {
  return {
    x: 0,
    y: 0,
    z: 0,
    vx: 0,
    vy: 0,
    vz: 0,
    drag: 0,
    gravity: 0,
    size: 0,
    fullSize: 0,
    yaw: 0,
    roll: 0,
    pitch: 0,
    life: 0,
    fade: 1,
    colour: new Color(),
  };
}
