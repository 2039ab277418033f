// Draws what the ship can pick up: coins, chests, bottles, life buoys and hearts. Rare ones glow.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  ExtrudeGeometry,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  RingGeometry,
  Shape,
  TorusGeometry,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { PIRATE_POWERS, type PickupKind, POWER_KEYS, type PowerKey } from "../rules/catalogue";
import type { SeaThing } from "../rules/state";
import { painted } from "./painted-shape";
import { makePowerSigns } from "./power-signs";
import { at, pose, type Stamp, type Stamps } from "./stamps";

const POWER_COLOURS = Object.fromEntries(
  POWER_KEYS.map((key) => [key, new Color(PIRATE_POWERS[key].colour)]),
) as Record<PowerKey, Color>;
const CHEST_GLOW = new Color("#ffd84a");
const BUOY_GLOW = new Color("#ff8a7a");
const GOLD_GLOW = new Color("#ffe27a");
const RED_GLOW = new Color("#ff6a8a");

const matrix = new Matrix4();

export class Pickups {
  private readonly coins: Stamp;
  private readonly glows: Stamp;
  private readonly chests: Stamp;
  private readonly bottles: Stamp;
  private readonly buoys: Stamp;
  private readonly redHearts: Stamp;
  private readonly goldHearts: Stamp;
  private readonly signs: Readonly<Record<PowerKey, Stamp>>;

  constructor(stamps: Stamps) {
    // Polished metal would look brown, since there is nothing here that it could mirror.
    const gold = new MeshStandardMaterial({
      color: "#ffcc33",
      emissive: "#7a5200",
      metalness: 0.1,
      roughness: 0.35,
    });
    this.coins = stamps.add(new CylinderGeometry(0.45, 0.45, 0.14, 16).rotateX(0.85), gold);
    const light = new MeshBasicMaterial({
      vertexColors: true,
      transparent: true,
      depthWrite: false,
      toneMapped: false,
    });
    this.glows = stamps.add(haloShape(), light, { castShadow: false, receiveShadow: false });
    this.chests = stamps.model("chest");
    this.bottles = stamps.model("bottleLarge");
    this.buoys = stamps.addPainted(buoyShape());
    this.signs = makePowerSigns(stamps);
    this.redHearts = stamps.add(
      heartShape(1.15),
      new MeshStandardMaterial({ color: "#ff3a5a", emissive: "#6a0a20", roughness: 0.35 }),
    );
    this.goldHearts = stamps.add(
      heartShape(1.5),
      new MeshStandardMaterial({ color: "#ffd23f", emissive: "#6a4200", metalness: 0.1, roughness: 0.25 }),
    );
  }

  draw(thing: SeaThing): void {
    this.drawers[thing.kind as PickupKind](thing);
  }

  private readonly drawers: Record<PickupKind, (thing: SeaThing) => void> = {
    coin: ({ x, y, z, yaw }) => this.coins.put(pose(matrix, at(x, 0.8 + y, z, 1, yaw))),
    chest: ({ x, y, z, size, look }) => {
      this.chests.put(pose(matrix, at(x, y, z, size, 1.2 * (look - 0.5))));
      this.glow(x, y, z, 1.4, CHEST_GLOW);
    },
    bottle: ({ x, y, z, size, power: held }) => {
      const power = held ?? "triple";
      // The thing lies on its side and was turned about its foot. This moves its middle back over its place.
      const aside = 0.5 * size * Math.sin(1.2);
      this.bottles.put(pose(matrix, at(x + aside, 0.4 + y, z, size, 0, 1.2)));
      this.glow(x, y, z, 1.2, POWER_COLOURS[power]);
      this.signs[power].put(pose(matrix, at(x, 2.6 + y, z, 1)));
    },
    buoy: ({ x, y, z }) => {
      this.buoys.put(pose(matrix, at(x, 0.9 + y, z, 1)));
      this.glow(x, y, z, 1.3, BUOY_GLOW);
    },
    heart: ({ x, y, z, scale, yaw }) => {
      this.redHearts.put(pose(matrix, at(x, 1.1 * scale + y, z, scale, yaw)));
      this.glow(x, y, z, 1.3 * scale, RED_GLOW);
    },
    gheart: ({ x, y, z, scale, yaw }) => {
      this.goldHearts.put(pose(matrix, at(x, 1.1 * scale + y, z, scale, yaw)));
      this.glow(x, y, z, 1.7 * scale, GOLD_GLOW);
    },
  };

  /** The glow becomes larger and smaller as the thing rises and falls. */
  private glow(x: number, y: number, z: number, radius: number, colour: Color): void {
    this.glows.put(pose(matrix, at(x, 0.35, z, radius * (0.85 + 0.4 * y), y)), colour);
  }
}

/** A disc of light on the water with a bright rim. It is flat, so that it never covers the thing in it. */
function haloShape(): BufferGeometry {
  const pool = painted(new CircleGeometry(1.18, 14), "#ffffff", 0.22);
  const rim = painted(new RingGeometry(1.18, 1.3, 14, 1), "#ffffff", 0.85);
  return mergeGeometries([pool, rim]).rotateX(-Math.PI / 2);
}

function heartShape(scale: number): BufferGeometry {
  const outline = new Shape();
  outline.moveTo(0, -0.7);
  outline.bezierCurveTo(-1.2, 0.1, -0.7, 0.9, 0, 0.45);
  outline.bezierCurveTo(0.7, 0.9, 1.2, 0.1, 0, -0.7);
  const heart = new ExtrudeGeometry(outline, {
    depth: 0.3,
    bevelThickness: 0.1,
    bevelSize: 0.1,
    bevelSegments: 2,
    curveSegments: 10,
  });
  return heart.center().scale(scale, scale, scale).rotateX(-0.9);
}

/** A ring of eight parts, red and white in turn. */
function buoyShape(): BufferGeometry {
  const arcs = Array.from({ length: 8 }, (_, index) => {
    const arc = new TorusGeometry(0.75, 0.26, 8, 6, Math.PI / 4).toNonIndexed();
    arc.rotateZ((index * Math.PI) / 4).deleteAttribute("uv");
    arc.computeVertexNormals();
    return painted(arc, index % 2 === 0 ? "#e2483a" : "#ffffff");
  });
  return mergeGeometries(arcs).rotateX(-1.1);
}
