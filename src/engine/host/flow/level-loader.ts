// Turns a level definition into the running level. Each part of the engine loads its own share, in a fixed order.
import type { BuiltInPlay } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import type { Delays } from "../../core/delays";
import { clamp } from "../../core/maths";
import { listenFor } from "../../input/bindings";
import { levelComponents } from "../../level/components";
import type { LevelDef } from "../../level/level-def";
import type { GameUi } from "../../ui/game-ui";
import { modeKeys } from "../../ui/settings-hook";
import { markCharacter } from "../../world/character-layer";
import { createEntities } from "../../world/entities/factory";
import { Foe } from "../../world/entities/foe";
import { Npc } from "../../world/entities/npc";
import { World } from "../../world/world";
import { WorldRenderer } from "../../world/world-renderer";
import type { View } from "../view/view";
import { CAMPAIGN_LEVELS } from "./campaign";
import type { ExtensionSlot } from "./extension-slot";
import { builtInKeys } from "./level-keys";
import type { ModeSlot } from "./mode-slot";

/** Worlds with more blocks than this are built bit by bit, round the camera. */
const STREAM_ABOVE = 5000;
const FIRST_RADIUS = 28;

interface LoaderHost {
  readonly level: RunningLevel;
  readonly timers: Delays;
  readonly ui: GameUi;
  readonly view: View;
  readonly play: BuiltInPlay;
  readonly slot: ModeSlot;
  readonly extension: ExtensionSlot;
}

export class LevelLoader {
  constructor(private readonly host: LoaderHost) {}

  /** An index past either end loads the level at that end. */
  loadCampaignLevel(index: number): void {
    const inside = clamp(index, 0, CAMPAIGN_LEVELS.length - 1);
    this.loadDef(CAMPAIGN_LEVELS[inside], inside);
  }

  /** Loads a level. `index` is its place in the campaign, -1 outside it. The caller then shows the title or starts
   * play. */
  loadDef(def: LevelDef, index: number): void {
    const { level, play, extension, slot, timers, view } = this.host;
    timers.clear();
    level.incomplete = true;
    this.clearLevel();
    level.def = def;
    level.levelIndex = index;
    level.comps = structuredClone(levelComponents(def));
    extension.prepare();
    view.loadCamera();
    play.rig.load();
    this.buildWorld();
    this.placeEntities();
    view.load();
    slot.load();
    extension.load();
    this.fitOverlay();
    play.load();
    level.incomplete = false;
    play.rig.lumo.reset();
    play.refreshHud();
  }

  /** Frees what the last level built on the graphics card. */
  private clearLevel(): void {
    const { entities, levelRoot, worldR } = this.host.level;
    for (const entity of entities) entity.dispose();
    worldR?.dispose();
    levelRoot.clear();
  }

  /** Shows only the parts of HUD and touch controls that the level has a use for. */
  fitOverlay(): void {
    const { level, play, slot, ui, view } = this.host;
    const { camKind, turn } = view.rig;
    const { ctrl, isoFree } = play.rig;
    const mode = slot.controller();
    const keys = mode ? modeKeys(mode.settings ?? {}) : builtInKeys(level, ctrl, isoFree, turn !== null);
    listenFor(keys);
    const turns = level.has("swivelRotation") || camKind === "cameraIso";
    const colors = level.has("colorPowers");
    ui.setHudParts({
      gems: colors,
      hearts: level.has("health"),
      compass: turns && camKind !== "cameraFollow" && mode === null,
    });
    ui.touch.setParts({ actions: keys.actions, turn });
    ui.touch.fourWay = ctrl === "grid" || ctrl === "swim";
    ui.touch.el.classList.toggle("t-pointer", ctrl === "pointer");
  }

  private buildWorld(): void {
    const { level } = this.host;
    const { def } = level;
    level.world = new World(def);
    const stream = level.world.blocks.length > STREAM_ABOVE;
    level.worldR = new WorldRenderer(level.world, undefined, { stream });
    if (stream) {
      level.worldR.prewarmDecor();
      level.worldR.stream(def.start.pos[0], def.start.pos[2], FIRST_RADIUS, Number.POSITIVE_INFINITY);
    }
    level.levelRoot.add(level.worldR.root);
  }

  private placeEntities(): void {
    const { level } = this.host;
    level.entities = createEntities(level.def.entities, { weather: level.def.weather?.type });
    for (const entity of level.entities) {
      if (entity instanceof Npc || entity instanceof Foe) markCharacter(entity.obj);
      if (entity.def.hidden) entity.alive = entity.obj.visible = false;
      level.levelRoot.add(entity.obj);
    }
  }
}
