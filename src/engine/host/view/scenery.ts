// What a level shows besides its blocks: low-poly scenery, fish, bubbles, and lights on things that glow.
import { PointLight, type Scene, Vector3 } from "three";
import type { ComponentOf } from "../../level/components";
import type { SchoolDef, Vec3 } from "../../level/level-def";
import { BubbleColumns } from "../../world/bubble-columns";
import { CHARACTER_LAYER } from "../../world/character-layer";
import { Lanternfish } from "../../world/entities/lanternfish";
import { LightOrb } from "../../world/entities/light-orb";
import { Thing } from "../../world/entities/props";
import { FishFlocks } from "../../world/fish-flocks";
import { Scene3d } from "../../world/scene3d";
import type { CameraRig } from "./camera-rig";
import type { ViewHost } from "./view-host";

/** Each light makes every material more expensive to draw, so there are few. */
const MOST_LIGHTS = 8;

/** One of the lights, and the glowing thing for which it shines in this frame. */
interface LightUse {
  readonly light: PointLight;
  /** The thing's squared distance from the camera. It is infinite while the light is free. */
  far: number;
  color: string;
}

/** The height over the ground at which a lamp is carried or stands. */
const HELD = 0.8;

export class Scenery {
  flocks: FishFlocks | null = null;
  bubbles: BubbleColumns | null = null;
  /** A small, fixed set of lights. They move to the glowing things that are nearest to the camera. */
  glowLights: readonly PointLight[] = [];

  private glow: ComponentOf<"glow"> | null = null;
  private nearest: LightUse[] = [];
  private readonly place = new Vector3();
  private readonly eye = new Vector3();

  constructor(
    private readonly host: Pick<ViewHost, "cutscenes" | "level" | "player" | "sfx">,
    private readonly scene: Scene,
    private readonly rig: CameraRig,
  ) {}

  load(): void {
    this.loadSea();
    this.loadFlocks();
    this.loadBubbles();
    this.loadGlow();
  }

  update(dt: number): void {
    this.flocks?.update(dt, this.host.player().player);
    this.bubbles?.update(dt);
    if (this.glow) this.updateGlow(this.glow);
  }

  private loadSea(): void {
    const { level } = this.host;
    level.sea?.dispose();
    level.sea = null;
    const component = level.comp("scene3d");
    if (!component || !level.def.scene3d) return;
    level.sea = new Scene3d(level.def.scene3d, { lambert: component.lambert });
    level.levelRoot.add(level.sea.group);
  }

  private loadFlocks(): void {
    const { level } = this.host;
    this.flocks?.dispose();
    this.flocks = null;
    const component = level.comp("flock");
    if (!component) return;
    const { sea } = level;
    const stored = level.def.scene3d?.flocks;
    const schools = stored?.length ? stored : [schoolAt(level.def.start.pos, component.count)];
    const solid = sea && level.comp("scene3d")?.collision;
    this.flocks = new FishFlocks(
      schools,
      component,
      solid ? (point, r) => sea.collideSphere(point, r) : null,
    );
    level.levelRoot.add(this.flocks.group);
  }

  private loadBubbles(): void {
    const { level, sfx } = this.host;
    this.bubbles?.dispose();
    this.bubbles = null;
    const component = level.comp("bubbles");
    if (!component) return;
    const stored = level.def.scene3d?.bubbles;
    this.bubbles = new BubbleColumns(
      stored?.length ? stored : emittersAround(level.def.start.pos, component),
    );
    this.bubbles.onBurst = () => {
      if (Math.random() < 0.3) sfx.fx("sea_bubbles", { vol: 0.15 });
    };
    level.levelRoot.add(this.bubbles.points);
  }

  private loadGlow(): void {
    for (const light of this.glowLights) light.removeFromParent();
    this.glow = this.host.level.comp("glow");
    this.glowLights = Array.from({ length: Math.min(MOST_LIGHTS, this.glow?.count ?? 0) }, () => {
      const light = new PointLight(this.glow?.color, 0, 5, 2);
      light.layers.enable(CHARACTER_LAYER);
      this.scene.add(light);
      return light;
    });
    this.nearest = this.glowLights.map((light) => ({ light, far: 0, color: "" }));
  }

  private updateGlow({ color, intensity, distance }: ComponentOf<"glow">): void {
    const fromAbove = this.rig.camKind === "cameraIso";
    if (fromAbove) this.eye.copy(this.rig.focus);
    else this.eye.setFromMatrixPosition(this.rig.activeCam.matrixWorld);
    for (const use of this.nearest) use.far = Number.POSITIVE_INFINITY;
    const { ctrl, player } = this.host.player();
    // A walking player carries a light. A swimmer sees by what glows around her.
    const carried = fromAbove && ctrl === "grid" && !this.host.cutscenes.playerHidden;
    if (carried) this.claim(color, this.place.set(player.x, player.y + HELD, player.z));
    for (const entity of this.host.level.entities) {
      if (!entity.alive) continue;
      if (entity instanceof LightOrb) {
        this.place.copy(entity.at);
        this.place.y += 0.5;
        this.claim(entity.kind ? entity.color : color);
      } else if (entity instanceof Lanternfish) {
        this.claim(color, entity.lureWorld(this.place));
      } else if (entity instanceof Thing && entity.glow) {
        this.place.fromArray(entity.pos).y += HELD;
        this.claim(entity.glow);
      }
    }
    for (const { light, far } of this.nearest) {
      light.intensity = far === Number.POSITIVE_INFINITY ? 0 : intensity;
      light.distance = distance;
    }
  }

  /** Gives a place one of the lights if it is nearer than the farthest one that has a light so far. */
  private claim(color: string, place = this.place): void {
    const { nearest } = this;
    const far = place.distanceToSquared(this.eye);
    const last = nearest[nearest.length - 1];
    if (!last || far >= last.far) return;
    last.far = far;
    last.light.position.copy(place);
    if (last.color !== color) last.light.color.set(color);
    last.color = color;
    for (let i = nearest.length - 1; i > 0 && nearest[i - 1].far > far; i--) {
      nearest[i] = nearest[i - 1];
      nearest[i - 1] = last;
    }
  }
}

function schoolAt([x, y, z]: Vec3, size: number): SchoolDef {
  return { center: [x, y + 2, z], size, spawnBounds: [6, 2, 6], minSpeed: 0.3, maxSpeed: 1, radius: 10 };
}

function emittersAround([x, y, z]: Vec3, { emitters, spread }: ComponentOf<"bubbles">): Vec3[] {
  const around = () => (Math.random() * 2 - 1) * spread;
  return Array.from({ length: emitters }, () => [x + around(), y - 1, z + around()]);
}
