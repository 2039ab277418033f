// The lamps of a mouth in each style, and what the wet surfaces mirror.
import {
  AmbientLight,
  DirectionalLight,
  type Group,
  HemisphereLight,
  type Light,
  PMREMGenerator,
  PointLight,
  SpotLight,
  type Vector3Tuple,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from "three";
import { RoomEnvironment } from "three/addons/environments/RoomEnvironment.js";
import type { MouthOptions } from "./options";

type AimedLight = DirectionalLight | SpotLight;

function aim(light: AimedLight, parent: Group, from: Vector3Tuple, at: Vector3Tuple): AimedLight {
  light.position.set(...from);
  light.target.position.set(...at);
  parent.add(light, light.target);
  return light;
}

const CENTRE: Vector3Tuple = [0, 0, 0];

export class MouthLights {
  /** The dentist's lamp: the only one that casts shadows. */
  private readonly lamp: SpotLight | null = null;
  private readonly all: Light[] = [];

  /** `reflects` tells whether the mouth mirrors a room, which also lights it from all sides. */
  constructor(style: MouthOptions["style"], reflects: boolean, group: Group, jaw: Group) {
    if (style === "cartoon") {
      this.all.push(aim(new DirectionalLight("#ffffff", 1.5), group, [-3, 7, 12], CENTRE));
      this.add(new AmbientLight("#ffe4ec", 0.6), group);
      return;
    }
    if (style === "toon") {
      this.all.push(aim(new DirectionalLight("#fff4ea", 1.6), group, [-2, 6, 12], CENTRE));
      return;
    }
    const real = style === "real";
    this.lamp = new SpotLight("#fff6ec", real ? 260 : 300, 60, 0.42, 0.65, 2);
    this.lamp.castShadow = true;
    this.lamp.shadow.mapSize.set(2048, 2048);
    this.lamp.shadow.bias = -0.0004;
    this.lamp.shadow.normalBias = 0.02;
    this.lamp.shadow.radius = 4;
    this.lamp.shadow.autoUpdate = false;
    this.all.push(aim(this.lamp, group, [1.2, 5, 16], [0, -0.8, -2]));
    this.add(new HemisphereLight("#ffe9e4", "#5a2a2e", real ? 0.22 : 0.75), group);
    if (!real) return;
    if (!reflects) this.add(new AmbientLight("#ffffff", 1.5), group);
    const inner = new PointLight("#ffd4cc", 1.6, 7, 2);
    inner.position.set(0, -0.6, 0.6);
    this.add(inner, jaw);
    this.all.push(aim(new DirectionalLight("#cfe0ff", 0.25), group, [-8, 3, -2], CENTRE));
  }

  /** Asks for new shadows, after something has moved. */
  redrawShadows(): void {
    if (this.lamp) this.lamp.shadow.needsUpdate = true;
  }

  dispose(): void {
    for (const light of this.all) light.dispose();
  }

  private add(light: Light, parent: Group): void {
    this.all.push(light);
    parent.add(light);
  }
}

export function studioReflections(renderer: WebGLRenderer): WebGLRenderTarget {
  const generator = new PMREMGenerator(renderer);
  const room = new RoomEnvironment();
  const target = generator.fromScene(room, 0.04);
  room.dispose();
  generator.dispose();
  return target;
}
