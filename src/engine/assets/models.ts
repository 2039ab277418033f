// 3D models by their short name. Each is loaded once and handed out as independent copies, with a player for its
// animations.
import {
  type AnimationAction,
  type AnimationClip,
  AnimationMixer,
  BoxGeometry,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
} from "three";
import { GLTFLoader } from "three/addons/loaders/GLTFLoader.js";
import { clone } from "three/addons/utils/SkeletonUtils.js";
import { registerAssets } from "./asset-files";

const ENGINE_MODEL_FILES = import.meta.glob<string>("/assets/models/*.glb", {
  eager: true,
  query: "?url&inline",
  import: "default",
});
const BORROWED_MODEL_FILES = import.meta.glob<string>("@borrowed/assets/models/*.glb", {
  eager: true,
  query: "?url&inline",
  import: "default",
});
const GAME_MODEL_FILES = import.meta.glob<string>("@game/assets/models/*.glb", {
  eager: true,
  query: "?url&inline",
  import: "default",
});

/** The address of each model by its name. */
const MODEL_URLS = registerAssets([ENGINE_MODEL_FILES, BORROWED_MODEL_FILES, GAME_MODEL_FILES]);

interface ModelCopy {
  /** The copy itself, which belongs to the caller. */
  root: Object3D;
  /** The animations, which all copies share. */
  clips: readonly AnimationClip[];
}

const models = new Map<string, ModelCopy>();

/** Settles when every model has been loaded or has failed. */
export async function preloadModels(): Promise<void> {
  const loader = new GLTFLoader();
  await Promise.all(
    Object.entries(MODEL_URLS).map(async ([key, url]) => {
      try {
        const { scene, animations } = await loader.loadAsync(url);
        models.set(key, { root: scene, clips: animations });
      } catch (error) {
        console.warn("[models] falhou", key, error);
      }
    }),
  );
}

export function hasModel(key: string): boolean {
  return models.has(key);
}

/** Makes a copy with its own bones. If there is no such model, it gives a magenta wire box that nobody overlooks. */
export function cloneModel(key: string): ModelCopy {
  const model = models.get(key);
  if (!model) {
    const material = new MeshBasicMaterial({ color: "#ff3cac", wireframe: true });
    return { root: new Mesh(new BoxGeometry(0.6, 0.6, 0.6), material), clips: [] };
  }
  const root = clone(model.root);
  root.traverse((node) => {
    if (!(node instanceof Mesh)) return;
    node.castShadow = true;
    node.frustumCulled = false;
  });
  return { root, clips: model.clips };
}

/** Finds an animation by its name, in small or capital letters, also behind the armature's name ("Armature|Run"). */
export function findClip(clips: readonly AnimationClip[], name: string): AnimationClip | undefined {
  const wanted = name.toLowerCase();
  return clips.find((clip) => {
    const own = clip.name.toLowerCase();
    return own === wanted || own.endsWith(`|${wanted}`);
  });
}

export class AnimatedModel {
  readonly root: Object3D;
  readonly clips: readonly AnimationClip[];
  readonly mixer: AnimationMixer;
  readonly actions = new Map<string, AnimationAction>();
  current = "";

  constructor(modelKey: string) {
    const { root, clips } = cloneModel(modelKey);
    this.root = root;
    this.clips = clips;
    this.mixer = new AnimationMixer(root);
  }

  /** Starts an animation unless it runs already. "*" stands for the model's first one, if none has that name. */
  play(name: string, fade = 0.25): void {
    if (name === this.current) return;
    const clip = findClip(this.clips, name) ?? (name === "*" ? this.clips[0] : undefined);
    if (!clip) return;
    let action = this.actions.get(name);
    if (!action) {
      action = this.mixer.clipAction(clip);
      this.actions.set(name, action);
    }
    action.reset().play();
    const before = this.actions.get(this.current);
    if (before && before !== action) action.crossFadeFrom(before, fade, false);
    this.current = name;
  }

  update(delta: number): void {
    this.mixer.update(delta);
  }
}
