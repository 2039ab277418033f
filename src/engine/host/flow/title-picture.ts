// A drawn title picture that covers the 3D scene. It is one still picture, or two of which the second shows under the
// pointer.
import { ART_URLS, hasArt } from "../../assets/art";
import type { SoundEngine } from "../../audio/sound-engine";
import type { StateClock } from "../../contracts/game-state";
import { uiConfig } from "../../ui/screens-config";
import type { TitleArt } from "../../ui/screens-types";
import type { View } from "../view/view";

type Ellipse = readonly [x: number, y: number, radiusX: number, radiusY: number];

const HOT_PORTRAIT: Ellipse = [0.5, 0.27, 0.45, 0.17];
const HOT_LANDSCAPE: Ellipse = [0.64, 0.48, 0.24, 0.3];
const TAP_SECONDS = 2.5;

interface TitlePictureHost {
  readonly clock: StateClock;
  readonly sfx: SoundEngine;
  readonly view: View;
  readonly container: HTMLElement;
}

const isPortrait = () => window.innerHeight > window.innerWidth;

export class TitlePicture {
  private layer: HTMLElement | null = null;
  private shown = "";
  private open = false;
  private hot = false;
  private tapped = 0;
  private still = "";

  /** The address switch `title3d` shows the 3D scene in place of the picture. */
  private readonly sceneWanted = new URLSearchParams(location.search).has("title3d");

  constructor(private readonly host: TitlePictureHost) {}

  /** The title picture that the game has chosen, or null. */
  get art(): TitleArt | null {
    const { art } = uiConfig.title;
    return art && !this.sceneWanted && hasArt(art.land[0]) ? art : null;
  }

  /** True while the picture covers the scene, which then isn't drawn. */
  get covering(): boolean {
    return this.host.clock.state === "title" && (this.art !== null || this.still !== "");
  }

  update(dt: number): void {
    const onTitle = this.host.clock.state === "title";
    this.updateStill(onTitle);
    const art = onTitle ? this.art : null;
    if (this.layer) this.layer.hidden = art === null;
    if (art) this.updateArt(art, dt);
  }

  private updateArt(art: TitleArt, dt: number): void {
    this.layer ??= this.makeLayer();
    this.tapped = Math.max(0, this.tapped - dt);
    const open = this.hot || this.tapped > 0;
    if (open && !this.open) this.host.sfx.fx("fx_suction", { vol: 0.15, pitch: 1.4 });
    this.open = open;
    const set = this.pickSet(art);
    const key = set[open ? 1 : 0];
    if (key === this.shown) return;
    this.shown = key;
    this.layer.style.backgroundImage = `url("${ART_URLS[key]}")`;
    this.layer.classList.toggle("port", set !== art.land);
  }

  private pickSet({ land, port, tall }: TitleArt): TitleArt["land"] {
    if (!isPortrait()) return land;
    if (tall && window.innerWidth / window.innerHeight > 0.6) return tall;
    return port ?? land;
  }

  /** Makes the layer once. It and its listeners stay as long as the page. */
  private makeLayer(): HTMLElement {
    const layer = document.createElement("div");
    layer.className = "title-art";
    layer.style.cssText = "position:absolute;inset:0;background:#000 center/cover no-repeat";
    this.host.view.pipeline.renderer.domElement.after(layer);
    window.addEventListener("pointermove", (event) => {
      this.hot = this.isHot(event.clientX / window.innerWidth, event.clientY / window.innerHeight);
    });
    window.addEventListener("pointerdown", ({ target }) => {
      if (target instanceof Element && !target.closest("button, .el")) this.tapped = TAP_SECONDS;
    });
    return layer;
  }

  private isHot(x: number, y: number): boolean {
    const hot = this.art?.hot;
    const [centreX, centreY, radiusX, radiusY] = isPortrait()
      ? (hot?.port ?? HOT_PORTRAIT)
      : (hot?.land ?? HOT_LANDSCAPE);
    return ((x - centreX) / radiusX) ** 2 + ((y - centreY) / radiusY) ** 2 <= 1;
  }

  private updateStill(onTitle: boolean): void {
    const { stillImage = "" } = uiConfig.title;
    const still = onTitle && hasArt(stillImage) ? stillImage : "";
    if (still === this.still) return;
    this.still = still;
    const { container, view } = this.host;
    const canvas = view.pipeline.renderer.domElement;
    canvas.style.visibility = still ? "hidden" : "";
    container.style.background = still ? `#000 url("${ART_URLS[still]}") center / cover no-repeat` : "";
  }
}
