// What a level of blocks has on its teeth beside the blocks themselves: a dark line round them, finer enamel, finer dirt.
import { type Camera, PerspectiveCamera, type Vector3 } from "three";
import type { RunningLevel } from "../../contracts/running-level";
import { BlockDirt } from "./block-dirt";
import { BlockEnamel } from "./block-enamel";
import { frameTooth, toothMiddle } from "./block-frame";
import { BlockOutline, OUTLINED } from "./block-outline";

export class BlockTeeth {
  private readonly outlines: readonly BlockOutline[];
  private readonly enamel: BlockEnamel;
  private readonly dirt: BlockDirt;
  private readonly middle: Vector3;
  /** The camera whose picture is moved. */
  private moved: PerspectiveCamera | null = null;

  constructor({ def, levelRoot, world, worldR }: RunningLevel) {
    this.outlines = OUTLINED.map((part) => new BlockOutline(def, part));
    this.enamel = new BlockEnamel(world);
    this.middle = toothMiddle(def);
    this.dirt = new BlockDirt(world, worldR.root, this.enamel);
    levelRoot.add(...this.outlines, this.enamel, this.dirt);
  }

  update(camera: Camera): void {
    this.dirt.update();
    if (camera instanceof PerspectiveCamera) this.place(camera);
  }

  dispose(): void {
    this.moved?.clearViewOffset();
    for (const part of [...this.outlines, this.enamel, this.dirt]) part.dispose();
  }

  private place(camera: PerspectiveCamera): void {
    if (camera !== this.moved) this.moved?.clearViewOffset();
    this.moved = camera;
    frameTooth(camera, this.middle);
  }
}
