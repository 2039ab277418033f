// The minimap in the corner of levels that have one.
import type { Scene, Vector3, WebGLRenderer } from "three";
import type { ComponentOf } from "../../level/components";
import { Foe } from "../../world/entities/foe";
import { Lanternfish } from "../../world/entities/lanternfish";
import { LightOrb } from "../../world/entities/light-orb";
import { Minimap, type MinimapMarker } from "../../world/minimap";
import type { ViewHost } from "./view-host";

export class CornerMap {
  /** The minimap is made when it gets its first canvas. */
  minimap: Minimap | null = null;

  private component: ComponentOf<"minimap"> | null = null;
  private dirty = true;
  private frame = 0;
  private readonly markers: MinimapMarker[] = [];
  /** The marker records are used again in every frame. */
  private readonly records: MinimapMarker[] = [];

  constructor(
    private readonly host: Pick<ViewHost, "clock" | "level" | "cam" | "player" | "ui" | "eui">,
    private readonly renderer: WebGLRenderer,
    private readonly scene: Scene,
  ) {}

  load(): void {
    this.component = this.host.level.comp("minimap");
    this.dirty = true;
  }

  updateMinimap(): void {
    const { component } = this;
    const { level, cam } = this.host;
    const canvas = this.canvas();
    if (!component || !canvas) return;
    this.minimap ??= new Minimap(canvas);
    if (this.dirty) this.rebuild(this.minimap);
    // A map of this size is drawn in every second frame only.
    this.frame++;
    if (this.frame % 2 === 1) return;
    const { ctrl, player, heading } = this.host.player();
    const angle = ctrl === "swim" ? heading : cam.yaw + Math.PI;
    this.markers.length = 0;
    for (const entity of level.entities) {
      if (!entity.alive) continue;
      if (entity instanceof LightOrb) this.mark(entity.at, "#5ff4ff", 5);
      else if (entity instanceof Lanternfish || entity instanceof Foe) this.mark(entity.at, "#ff4d6a", 7);
    }
    this.minimap.draw(player, angle, component.size, this.markers);
  }

  private canvas(): HTMLCanvasElement | null {
    const { clock, eui, ui } = this.host;
    const own = eui === null && this.component !== null && clock.state === "playing";
    const canvas = ui.minimap(own ? this.component!.pixels : null);
    return eui?.minimapCanvas ?? canvas;
  }

  private rebuild(minimap: Minimap): void {
    this.dirty = false;
    const { def, world, worldR, sea } = this.host.level;
    const { min, max } = def.scene3d?.bounds ?? world.bounds;
    const roots = sea ? [worldR.root, sea.group] : [worldR.root];
    // The world hides ground that is far from the camera. The map needs it, so it is shown until the next picture.
    worldR.setFocus(0, 0, Infinity);
    worldR.onBuilt = (area) => {
      worldR.setFocus(0, 0, Infinity);
      minimap.addArea(area);
    };
    minimap.rebuild(this.renderer, this.scene, roots, {
      minX: min[0],
      minZ: min[2],
      maxX: max[0],
      maxZ: max[2],
    });
  }

  private mark({ x, z }: Vector3, color: string, r: number): void {
    const place = this.markers.length;
    this.records[place] ??= { x, z, color, r };
    const marker = this.records[place];
    marker.x = x;
    marker.z = z;
    marker.color = color;
    marker.r = r;
    this.markers.push(marker);
  }
}
