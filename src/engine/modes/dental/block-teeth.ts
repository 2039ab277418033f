// What a level of blocks has on its teeth beside the blocks themselves: a dark line round them, finer enamel, finer dirt.
import { type Camera, PerspectiveCamera } from "three";
import type { RunningLevel } from "../../contracts/running-level";
import { BlockDirt } from "./block-dirt";
import { BlockEnamel } from "./block-enamel";
import { BlockOutline } from "./block-outline";

/** A narrow window shows the tooth lower, by this share of its height. */
const LOWER = 0.095;
const NARROW = 0.8;

export class BlockTeeth {
  private readonly outline: BlockOutline;
  private readonly enamel: BlockEnamel;
  private readonly dirt: BlockDirt;
  /** The camera whose picture is moved. */
  private moved: PerspectiveCamera | null = null;

  constructor({ def, levelRoot, world, worldR }: RunningLevel) {
    this.outline = new BlockOutline(def);
    this.enamel = new BlockEnamel(world);
    this.dirt = new BlockDirt(world, worldR.root, this.enamel);
    levelRoot.add(this.outline, this.enamel, this.dirt);
  }

  update(camera: Camera): void {
    this.dirt.update();
    if (camera instanceof PerspectiveCamera) this.place(camera);
  }

  dispose(): void {
    this.moved?.clearViewOffset();
    for (const part of [this.outline, this.enamel, this.dirt]) part.dispose();
  }

  private place(camera: PerspectiveCamera): void {
    const { aspect } = camera;
    const narrow = aspect < NARROW;
    if (narrow === (this.moved === camera)) return;
    this.moved?.clearViewOffset();
    this.moved = narrow ? camera : null;
    if (narrow) camera.setViewOffset(aspect, 1, 0, -LOWER, aspect, 1);
  }
}
