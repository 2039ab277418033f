// A foe that comes for the player: its state and its picture. The play in play/foes/ moves it and makes it shoot. The
// enemies of the side view are something else: see enemy.ts.
import { Vector3 } from "three";
import type { EntityDef } from "../../level/level-def";
import { Entity } from "./entity";
import { FoeFigure } from "./foe-figure";
import { FOE_HUES, type FoeTraits, foeKind, foeTraits } from "./foe-kinds";

const HURT_TIME = 0.25;
const DEATH_TIME = 0.35;

export class Foe extends Entity implements FoeTraits {
  readonly kind: string;
  readonly boss: boolean;
  readonly cfg: FoeTraits["cfg"];
  readonly maxHp: number;
  readonly shot: FoeTraits["shot"];
  readonly fireRate: number;
  readonly shootRange: number;
  readonly speedMul: number;
  readonly radius: number;
  hp: number;
  /** The place of its feet. */
  readonly at: Vector3;

  // The play writes the following fields.
  facing = 1;
  moving = false;
  readonly wander = new Vector3();
  wanderT = 0;
  hurtT = 0;
  /** 0 while the foe is alive, then the seconds since the last hit. */
  dying = 0;
  shotT = 0.6 + Math.random() * 0.8;
  spinA = 0;
  burstN = 0;
  burstT = 0;
  bossPhase = 0;
  /** Seconds left until a charge or a shot. `windupMax` is the whole time that the preparation takes. */
  windup = 0;
  windupMax = 0;
  armed = false;
  charge = 0;
  chargeCd = 1.5;
  readonly chargeDir = new Vector3();

  private readonly home: Vector3;
  private readonly figure: FoeFigure;

  constructor(def: EntityDef) {
    super(def);
    const traits = foeTraits(def);
    this.kind = traits.kind;
    this.boss = traits.boss;
    this.cfg = traits.cfg;
    this.maxHp = this.hp = traits.maxHp;
    this.shot = traits.shot;
    this.fireRate = traits.fireRate;
    this.shootRange = traits.shootRange;
    this.speedMul = traits.speedMul;

    const kind = foeKind(def.kind);
    const dark = this.boss && def.hue !== undefined ? 0.8 : 1;
    const look = { hue: def.hue ?? FOE_HUES[kind], dark, boss: this.boss, fly: this.cfg.fly };
    this.figure = this.own(new FoeFigure(kind, this.cfg.sheet, this.cfg.height, look));
    this.radius = Math.max(0.3, 0.4 * this.figure.sprite.width);
    this.obj.add(this.figure.sprite.root);

    const [x, y, z] = def.pos;
    this.home = new Vector3(x, y - 0.5 + (this.cfg.fly ? 0.9 : 0), z);
    this.at = this.home.clone();
    this.obj.position.copy(this.at);
  }

  center(into = new Vector3()): Vector3 {
    return into.set(this.at.x, this.at.y + this.cfg.height / 2, this.at.z);
  }

  /** Gives true if this hit was the last one. */
  hit(damage: number): boolean {
    if (this.dying > 0) return false;
    this.hp -= damage;
    this.hurtT = HURT_TIME;
    this.figure.showHealth(Math.max(0, this.hp / this.maxHp));
    if (this.hp > 0) return false;
    this.dying = 0.001;
    return true;
  }

  /** Lets a defeated foe live again, where it first stood. */
  revive(): void {
    this.hp = this.maxHp;
    this.dying = 0;
    this.at.copy(this.home);
    this.figure.showHealth(1);
  }

  override update(dt: number, camYaw: number): void {
    super.update(dt, camYaw);
    this.obj.position.copy(this.at);
    if (this.cfg.fly) this.obj.position.y += 0.08 * Math.sin(3 * this.t);
    this.figure.update(this, camYaw);
    this.stretch();
    if (this.hurtT > 0) this.hurtT -= dt;
    if (this.dying > 0) this.fade(dt);
  }

  /** Makes the foe swell before an attack, and flattens it during a charge. */
  private stretch(): void {
    const size = this.windup > 0 ? 1 + 0.16 * (1 - this.windup / this.windupMax) : 1;
    const charging = this.charge > 0;
    this.obj.scale.set(size * (charging ? 1.12 : 1), size * (charging ? 0.9 : 1), size);
  }

  private fade(dt: number): void {
    this.dying += dt;
    this.obj.scale.setScalar(Math.max(0, 1 - 3 * this.dying));
    if (this.dying <= DEATH_TIME) return;
    this.alive = false;
    this.obj.visible = false;
  }
}
