// Where the tool aims: at what lies under the pointer, or at what the pointer touches in the mirror.
import { type Camera, Matrix4, Raycaster, Vector2 } from "three";
import type { DentalMirror } from "../mirror/mirror";
import type { Pointer } from "./pointer";
import type { PointerTool } from "./pointer-tool";

export class ToolAim {
  private readonly caster = new Raycaster();
  private readonly inMirror = new Vector2();
  /** The tool aims again only when the camera, the pointer or what stands in its way has changed since. */
  private readonly from = new Matrix4();
  private versions = "";

  constructor(
    private readonly pointer: Pointer,
    private readonly mirror: DentalMirror,
  ) {}

  /** Must be called when blocks have changed. A mouth tells of its changes by itself. */
  renew(): void {
    this.versions = "";
  }

  /** Finds what the tool points at, but only when something has moved: steps come more often than that. */
  update(tool: PointerTool, camera: Camera): void {
    const { mirror, pointer } = this;
    const versions = `${pointer.version} ${tool.surface?.version}`;
    if (versions === this.versions && this.from.equals(camera.matrixWorld)) return;
    this.versions = versions;
    this.from.copy(camera.matrixWorld);
    const reflected = mirror.inside(pointer.at, this.inMirror);
    this.caster.setFromCamera(reflected ?? pointer.at, reflected ? mirror.camera : camera);
    tool.aim(pointer.inside ? this.caster.ray : null);
  }
}
