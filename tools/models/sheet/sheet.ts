// Draws a contact sheet of models in the light of the game: ?models=key,key. Each row shows one model from both
// ends, from above with its bow up and down, and small, at the size that a phone shows it.
import {
  ACESFilmicToneMapping,
  Box3,
  CircleGeometry,
  Color,
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  PCFShadowMap,
  PerspectiveCamera,
  Scene,
  Vector3,
  WebGLRenderer,
} from "three";
import { GLTFLoader } from "three/addons/loaders/GLTFLoader.js";

const FILES = import.meta.glob<string>("../../../games/*/assets/models/*.glb", {
  eager: true,
  query: "?url",
  import: "default",
});

const ROW = 300;
const DEGREE = Math.PI / 180;
/** Narrow, so that near and far parts keep their proportions. */
const FIELD_OF_VIEW = 8 * DEGREE;

/** Where the camera stands: how far round the model, and how high. */
const VIEWS = [
  { width: 340, turn: 145, rise: 28 },
  { width: 340, turn: -35, rise: 28 },
  { width: 300, turn: 0, rise: 62 },
  { width: 300, turn: 180, rise: 62 },
  { width: 170, turn: 20, rise: 62, atGameSize: true },
];

/** Longest side of a model in the game, in metres; the pirate game shows 15.6 pixels a metre on a phone. */
const GAME_SIZES: Record<string, number> = {
  ship_light: 7,
  ship_dark: 6.5,
  ship_wreck: 7,
  boat_small: 3,
  boat_large: 3.6,
  formation_rock: 4.3,
  formation_stone: 4.3,
  formationLarge_rock: 4.3,
  formationLarge_stone: 4.3,
  tower: 4.6,
  palm_detailed_long: 3.4,
  palm_detailed_short: 3.4,
  chest: 1.6,
  bottleLarge: 1.4,
  cannonBall: 0.6,
  pirate_captain: 0.95,
  pirate_crew: 0.95,
  pirate_officer: 0.95,
};
const PIXELS_PER_METRE = 15.6;

async function showModels(keys: readonly string[]): Promise<void> {
  const width = VIEWS.reduce((sum, view) => sum + view.width, 0);
  const renderer = new WebGLRenderer({ antialias: true, preserveDrawingBuffer: true });
  renderer.setPixelRatio(devicePixelRatio);
  renderer.setSize(width, ROW * keys.length);
  renderer.setScissorTest(true);
  renderer.shadowMap.enabled = true;
  renderer.shadowMap.type = PCFShadowMap;
  renderer.toneMapping = ACESFilmicToneMapping;
  document.body.append(renderer.domElement);

  for (const [row, key] of keys.entries()) {
    const { scene, size, triangles } = await stage(key);
    let x = 0;
    for (const view of VIEWS) {
      const y = ROW * (keys.length - 1 - row);
      renderer.setViewport(x, y, view.width, ROW);
      renderer.setScissor(x, y, view.width, ROW);
      renderer.render(scene, cameraFor(view, size, GAME_SIZES[key] ?? 1.5));
      x += view.width;
    }
    const label = document.createElement("p");
    label.style.top = `${row * ROW + 8}px`;
    label.textContent = `${key} · ${triangles} triangles`;
    document.body.append(label);
  }
}

/** The model, one unit tall or long, on a calm sea under the game's lights. */
async function stage(key: string) {
  const file = Object.entries(FILES).find(([path]) => path.endsWith(`/${key}.glb`));
  if (!file) throw new Error(`There is no model "${key}".`);
  const { scene: model } = await new GLTFLoader().loadAsync(file[1]);
  const bounds = new Box3().setFromObject(model);
  const middle = bounds.getCenter(new Vector3());
  const size = bounds.getSize(new Vector3());
  let triangles = 0;
  model.traverse((node) => {
    if (!(node instanceof Mesh)) return;
    node.castShadow = true;
    node.receiveShadow = true;
    triangles += node.geometry.index.count / 3;
  });
  model.position.set(-middle.x, -bounds.min.y, -middle.z);
  const scale = 1 / Math.max(...size.toArray());
  const holder = new Group().add(model);
  holder.scale.setScalar(scale);

  const sea = new Mesh(
    new CircleGeometry(60, 40),
    new MeshStandardMaterial({ color: "#2fb0c4", roughness: 0.9 }),
  );
  sea.rotation.x = -90 * DEGREE;
  sea.receiveShadow = true;

  const sun = new DirectionalLight("#fff3d6", 2.4);
  sun.position.set(-1.2, 2.5, 0.8);
  sun.castShadow = true;
  sun.shadow.mapSize.set(1024, 1024);
  Object.assign(sun.shadow.camera, { left: -1, right: 1, bottom: -1, top: 1, near: 0.1, far: 6 });
  sun.shadow.bias = -0.004;

  const scene = new Scene().add(holder, sea, sun, new HemisphereLight("#fff6e0", "#2a6a80", 1.4));
  scene.background = new Color("#2fb0c4");
  return { scene, size: size.multiplyScalar(scale), triangles };
}

function cameraFor(view: (typeof VIEWS)[number], size: Vector3, gameSize: number): PerspectiveCamera {
  const camera = new PerspectiveCamera(FIELD_OF_VIEW / DEGREE, view.width / ROW, 1, 200);
  const target = new Vector3(0, size.y / 2, 0);
  const [turn, rise] = [view.turn * DEGREE, view.rise * DEGREE];
  const flat = Math.cos(rise);
  camera.position.set(Math.sin(turn) * flat, Math.sin(rise), Math.cos(turn) * flat).add(target);
  camera.lookAt(target);
  camera.updateMatrixWorld();
  // What the corners of the model's box span as seen from here.
  const span = new Box3();
  for (const x of [-0.5, 0.5]) {
    for (const y of [0, 1]) {
      for (const z of [-0.5, 0.5]) {
        span.expandByPoint(new Vector3(x, y, z).multiply(size).applyMatrix4(camera.matrixWorldInverse));
      }
    }
  }
  const { x: wide, y: high } = span.getSize(new Vector3());
  const shown = view.atGameSize
    ? ROW / (PIXELS_PER_METRE * gameSize)
    : 1.08 * Math.max(high, wide / camera.aspect);
  camera.translateZ(shown / (2 * Math.tan(FIELD_OF_VIEW / 2)) - 1);
  return camera;
}

const keys = new URLSearchParams(location.search).get("models")?.split(",") ?? [];
showModels(keys).then(
  () => document.body.classList.add("done"),
  (error: unknown) => {
    document.body.classList.add("done");
    throw error;
  },
);
