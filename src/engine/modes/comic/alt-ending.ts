// The alternative ending: it leads from scene to scene, and in each from balloon to balloon.
import type { ModeHost } from "../../contracts/mode";
import { sceneMarkup } from "./cards/scene";
import { BOOK } from "./content";
import type { ComicLayer } from "./view/comic-layer";

export class AltEnding {
  private scene = 0;
  /** The last visible balloon of the scene. */
  private sceneStep = 0;

  constructor(
    private readonly layer: ComicLayer,
    private readonly sfx: ModeHost["sfx"],
    private readonly end: () => void,
  ) {}

  /** Opens a scene. After the last one comes the end. */
  renderScene(index = 0): void {
    const { altEnding } = BOOK.meta;
    const scene = altEnding[index];
    this.scene = index;
    this.sceneStep = 0;
    if (!scene) {
      this.end();
      return;
    }
    this.layer.set("scene", () => sceneMarkup(scene, index + 1, altEnding.length));
    this.showScene();
  }

  sceneNext(): void {
    const balloons = BOOK.meta.altEnding[this.scene]?.balloons ?? [];
    if (this.sceneStep >= balloons.length - 1) {
      this.renderScene(this.scene + 1);
      return;
    }
    this.sceneStep++;
    this.sfx("ui_move", { vol: 0.5 });
    this.showScene();
  }

  /** Shows the balloons so far. Must also be called when the scene was drawn again. */
  showScene(): void {
    this.layer.el.querySelectorAll(".wg-say").forEach((balloon, i) => {
      balloon.classList.toggle("on", i <= this.sceneStep);
    });
  }
}
