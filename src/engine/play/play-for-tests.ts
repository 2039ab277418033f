// Runs the built-in play in tests, without pictures and sounds.
import { Group } from "three";
import { CameraState } from "../contracts/camera-state";
import type { GameState } from "../contracts/game-state";
import type { PlayHost } from "../contracts/play";
import { RunningLevel } from "../contracts/running-level";
import { levelComponents } from "../level/components";
import type { EntityDef, LevelDef } from "../level/level-def";
import { StoredRecord } from "../platform/stored-record";
import { Progress, progressCheck } from "../ui/progress";
import { createEntities } from "../world/entities/factory";
import { World } from "../world/world";
import { box, levelOf } from "../world/world-for-tests";
import { Keys } from "./keys-for-tests";
import { Play } from "./play";

export const FLOOR = box([-30, 0, -2], [30, 0, 2]);

/** Stands in for everything that the play uses and that a test doesn't look at. */
const nothing: unknown = new Proxy(() => nothing, { get: () => nothing });

class Clock {
  state: GameState = "playing";
  stateT = 0;
  timeScale = 1;

  setState(state: GameState, startT = 0): void {
    this.state = state;
    this.stateT = startT;
  }

  slowDown(): void {}
}

export class Stage {
  readonly keys = new Keys();
  readonly clock = new Clock();
  readonly level = new RunningLevel();
  readonly toasts: string[] = [];
  readonly levels = new Map<string, LevelDef>();
  hint: string | null = null;
  prompt: string | null = null;
  /** The id of the level to which the last door led. */
  opened = "";
  /** The id of a level whose mode has stored a win. */
  wonBefore = "";
  readonly progress: Progress;
  readonly play: Play;

  constructor() {
    const stored = new Map<string, string>();
    const storage = {
      getItem: (key: string) => stored.get(key) ?? null,
      setItem: (key: string, value: string) => void stored.set(key, value),
      removeItem: (key: string) => void stored.delete(key),
    };
    this.progress = new Progress([], new StoredRecord("save", "earned", progressCheck, storage));
    const { clock, keys, level, progress, toasts } = this;
    const host = {
      clock,
      level,
      progress,
      cam: new CameraState(),
      input: Object.assign(keys, {
        keyDown: () => false,
        key: () => false,
        touchHeld: () => false,
        device: "keys",
      }),
      sfx: nothing,
      ui: new Proxy(
        {
          toast: (text: string) => void toasts.push(text),
          setHint: (text: string | null) => {
            this.hint = text;
          },
          setPrompt: (text: string | null) => {
            this.prompt = text;
          },
        },
        { get: (target, name) => Reflect.get(target, name) ?? nothing },
      ),
      eui: null,
      extension: null,
      fx: nothing,
      scene: new Group(),
      view: 0,
      gridYaw: () => 0,
      campaign: [],
      hubId: "hub",
      levels: this.levels,
      openLevel: ({ id }: LevelDef) => {
        this.opened = id;
      },
      later: (_: number, action: () => void) => action(),
      hasWon: ({ id }: LevelDef) => id === this.wonBefore,
    };
    this.play = new Play(
      new Proxy(host, {
        get: (target, name) => Reflect.get(target, name) ?? (name in target ? null : nothing),
      }) as unknown as PlayHost,
    );
  }

  load(def: Partial<LevelDef>, ...entities: EntityDef[]): void {
    const { level, play } = this;
    level.def = levelOf([FLOOR], { ...def, entities });
    level.comps = levelComponents(level.def);
    play.rig.load();
    level.world = new World(level.def);
    level.entities = createEntities(entities);
    for (const entity of level.entities) if (entity.def.hidden) entity.alive = false;
    play.load();
  }

  run(seconds: number, frameRate = 60): void {
    for (let i = Math.round(seconds * frameRate); i > 0; i--) {
      this.play.update(1 / frameRate);
      this.keys.pressed.clear();
    }
  }
}
