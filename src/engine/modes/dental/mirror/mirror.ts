// The dental mirror: a small mirror in the mouth, and a window on the screen with what it sees. One can work in it.
import {
  ACESFilmicToneMapping,
  type Camera,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  PerspectiveCamera,
  type Scene,
  SRGBColorSpace,
  TorusGeometry,
  Vector2,
  Vector3,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from "three";
import { FullScreenQuad } from "three/addons/postprocessing/Pass.js";
import { toonMaterial } from "../../../assets/art";
import { lightTarget } from "../../../assets/light-target";
import { html } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { Mouth } from "../mouth/mouth";
import { toolPicture } from "../tool/tool-picture";

const FROM_TOP = 64;
/** On upright phones the HUD has two rows, so the window stands lower. */
const FROM_TOP_UPRIGHT = 116;
const FROM_RIGHT = 18;
/** On phones held sideways, the buttons that turn the head reach up to here from the bottom. */
const FROM_BOTTOM = 146;
const UP = new Vector3(0, 1, 0);
/** The place in front of the mouth from which the mirror shows the lips. */
const BEFORE_LIPS = new Vector3(0, -0.5, 6.5);
const LIPS_AT = new Vector3(0, -0.5, 1.5);

export class DentalMirror {
  readonly camera = new PerspectiveCamera(58, 1, 0.02, 60);
  private on = false;
  private mouth: Mouth | null = null;
  /** Whether the mirror is in the mouth, and not before the lips. */
  private within = false;
  private readonly model = new Group();
  private readonly stem = new Mesh(
    new CylinderGeometry(0.04, 0.04, 2.2, 8),
    toonMaterial({ color: "#c9d3dc" }),
  );
  /** The mirror's view is drawn into this picture first: drawn straight to the screen, every material would be set up
   * again in each frame. */
  private readonly picture: WebGLRenderTarget;
  private readonly shown: MeshBasicMaterial;
  private readonly square: FullScreenQuad;
  private readonly frame = document.createElement("div");
  private label = "";
  private place = "";
  /** Two corners of the window in normalised device coordinates. */
  private readonly low = new Vector2(9, 9);
  private readonly high = new Vector2(9, 9);
  private readonly size = new Vector2();
  private readonly toViewer = new Vector3();
  private readonly lips = new Vector3();

  constructor(
    private readonly renderer: WebGLRenderer,
    private readonly scene: Scene,
    private readonly ui: HTMLElement,
  ) {
    this.picture = lightTarget(renderer, 4);
    this.shown = round(new MeshBasicMaterial({ map: this.picture.texture, depthTest: false }));
    this.square = new FullScreenQuad(this.shown);
    // The glass is no true metal, since metal is black where nothing can be mirrored.
    const glass = new CylinderGeometry(0.42, 0.42, 0.04, 24).rotateX(Math.PI / 2);
    const disc = new Mesh(glass, toonMaterial({ color: "#e8f2f8", emissive: "#5f7684" }));
    const rim = new Mesh(new TorusGeometry(0.43, 0.035, 8, 24), toonMaterial({ color: "#9aa4ae" }));
    this.model.add(disc, rim, this.stem);
    for (const part of [disc, rim, this.stem]) part.raycast = () => {};
    this.model.visible = false;
    scene.add(this.model);
    this.frame.className = "mirror-pip hidden";
    this.frame.addEventListener("pointerdown", (event) => {
      event.stopPropagation();
      if ((event.target as Element).closest("button")) this.close();
    });
    ui.append(this.frame);
  }

  put(mouth: Mouth, point: Vector3): void {
    const { look, pos } = mouth.mirrorPose(point);
    this.camera.position.copy(pos);
    this.camera.lookAt(look);
    this.camera.updateMatrixWorld();
    const ahead = look.clone().sub(pos).normalize();
    this.model.position.copy(pos).addScaledVector(ahead, -0.08);
    this.model.lookAt(look);
    this.model.updateMatrixWorld();
    this.model.visible = this.on = true;
    this.mouth = mouth;
    this.within = true;
  }

  /** Moves the mirror along with the head. */
  moveBy(way: Vector3): void {
    for (const part of [this.camera, this.model]) {
      part.position.add(way);
      part.updateMatrixWorld();
    }
  }

  /** Holds the mirror before the patient, so that he sees his smile. Called in each frame, since his head may move. */
  showSmile(mouth: Mouth): void {
    const { group } = mouth;
    this.mouth = mouth;
    this.within = false;
    group.localToWorld(this.camera.position.copy(BEFORE_LIPS));
    this.camera.lookAt(group.localToWorld(this.lips.copy(LIPS_AT)));
    this.camera.updateMatrixWorld();
    this.model.visible = false;
    this.on = true;
  }

  close(): void {
    this.mouth = null;
    this.on = this.model.visible = false;
    this.frame.classList.add("hidden");
  }

  /** Gives the pointer's place in the window's own coordinates, or null if it is outside. */
  inside({ x, y }: Vector2, into: Vector2): Vector2 | null {
    const { high, low } = this;
    if (!this.on || x < low.x || x > high.x || y < low.y || y > high.y) return null;
    into.set(((x - low.x) / (high.x - low.x)) * 2 - 1, ((y - low.y) / (high.y - low.y)) * 2 - 1);
    return into.length() <= 1 ? into : null;
  }

  /** Draws the window over the finished picture. */
  draw(visible: boolean, viewer: Camera): void {
    const shown = this.on && visible;
    this.frame.classList.toggle("hidden", !shown);
    if (!shown) {
      this.low.set(9, 9);
      this.high.set(9, 9);
      return;
    }
    const { clientHeight: height, clientWidth: width } = this.renderer.domElement;
    const top = height > width ? FROM_TOP_UPRIGHT : FROM_TOP;
    const side = Math.round(Math.min(0.44 * height, 0.34 * width, height - top - FROM_BOTTOM));
    const left = width - side - FROM_RIGHT;
    this.low.set((left / width) * 2 - 1, 1 - ((top + side) / height) * 2);
    this.high.set(((left + side) / width) * 2 - 1, 1 - (top / height) * 2);
    this.turnStem(viewer);
    this.drawSquare(left, height - top - side, side, width);
    this.placeFrame(left, top, side);
  }

  dispose(): void {
    this.frame.remove();
    this.picture.dispose();
    this.shown.dispose();
    this.square.dispose();
    this.model.removeFromParent();
    for (const part of this.model.children) {
      if (!(part instanceof Mesh)) continue;
      part.geometry.dispose();
      part.material.dispose();
    }
  }

  /** Turns the handle so that it comes out of the mouth towards the player. */
  private turnStem(viewer: Camera): void {
    const { stem, toViewer } = this;
    toViewer.setFromMatrixPosition(viewer.matrixWorld);
    this.model.worldToLocal(toViewer).normalize();
    stem.position.copy(toViewer).multiplyScalar(1.15);
    stem.quaternion.setFromUnitVectors(UP, toViewer);
  }

  /** Draws the view into its square. `x` and `y` count from the bottom left, in pixels of the page. */
  private drawSquare(x: number, y: number, side: number, width: number): void {
    const { model, renderer, size } = this;
    // In the pixelated style the drawing buffer counts coarse pixels.
    renderer.getSize(size);
    const scale = size.x / width;
    const pixels = Math.round(side * scale * renderer.getPixelRatio());
    if (this.picture.width !== pixels) this.picture.setSize(pixels, pixels);
    const { autoClear, outputColorSpace, shadowMap, toneMapping, toneMappingExposure } = renderer;
    const { autoUpdate } = shadowMap;
    const { visible } = model;
    renderer.autoClear = true;
    shadowMap.autoUpdate = model.visible = false;
    renderer.setRenderTarget(this.picture);
    this.mouth?.showOutside(false, this.within);
    renderer.render(this.scene, this.camera);
    this.mouth?.showOutside(true, this.within);
    model.visible = visible;
    renderer.setRenderTarget(null);
    renderer.autoClear = false;
    renderer.toneMapping = ACESFilmicToneMapping;
    renderer.toneMappingExposure = 1.1;
    renderer.outputColorSpace = SRGBColorSpace;
    renderer.setScissorTest(true);
    renderer.setScissor(x * scale, y * scale, side * scale, side * scale);
    renderer.setViewport(x * scale, y * scale, side * scale, side * scale);
    this.square.render(renderer);
    renderer.setScissorTest(false);
    renderer.setViewport(0, 0, size.x, size.y);
    shadowMap.autoUpdate = autoUpdate;
    Object.assign(renderer, { autoClear, outputColorSpace, toneMapping, toneMappingExposure });
  }

  private placeFrame(left: number, top: number, side: number): void {
    const label = translate("Espelho");
    if (label !== this.label) {
      this.label = label;
      this.frame.innerHTML =
        html`<span><img src="${toolPicture("mirror")}" alt="" /> ${label}</span><button>✕</button>`.text;
    }
    const zoom = Number.parseFloat(getComputedStyle(this.ui).getPropertyValue("--z")) || 1;
    const place = `left: ${left / zoom}px; top: ${top / zoom}px; width: ${side / zoom}px; height: ${side / zoom}px`;
    if (place === this.place) return;
    this.place = place;
    this.frame.style.cssText = place;
  }
}

/** Cuts a material to the circle inside its square. */
function round(material: MeshBasicMaterial): MeshBasicMaterial {
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace(
      "#include <map_fragment>",
      "if (distance(vMapUv, vec2(0.5)) > 0.5) discard;\n#include <map_fragment>",
    );
  };
  return material;
}
