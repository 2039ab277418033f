// The services that the built-in play may ask of the host.
import { Vector3 } from "three";
import type { SoundEngine } from "../../audio/sound-engine";
import type { CameraState } from "../../contracts/camera-state";
import type { PlayHost } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import type { Delays } from "../../core/delays";
import type { Input } from "../../input/input";
import { levelComponents } from "../../level/components";
import type { GameUi } from "../../ui/game-ui";
import type { Progress } from "../../ui/progress";
import type { GameClock } from "../game-clock";
import type { View } from "../view/view";
import type { Awards } from "./awards";
import { CAMPAIGN_LEVELS, HUB_LEVEL_ID, LEVELS_BY_ID, raiseCampaignProgress } from "./campaign";
import type { ElementMenus } from "./element-menus";
import type { ExtensionSlot } from "./extension-slot";
import type { LevelChange } from "./level-change";
import type { LevelLoader } from "./level-loader";
import type { ModeSlot } from "./mode-slot";
import type { PlayEntry } from "./play-entry";

interface PlayRooms {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly cam: CameraState;
  readonly input: Input;
  readonly sfx: SoundEngine;
  readonly ui: GameUi;
  readonly progress: Progress;
  readonly timers: Delays;
  readonly view: View;
  readonly awards: Awards;
  readonly elementMenus: ElementMenus;
  readonly loader: LevelLoader;
  readonly change: LevelChange;
  readonly playEntry: PlayEntry;
  readonly extension: ExtensionSlot;
  readonly slot: ModeSlot;
}

export function makePlayHost(rooms: PlayRooms): PlayHost {
  const { awards, cam, clock, input, level, progress, sfx, timers, ui } = rooms;
  const { effects, pipeline, rig } = rooms.view;
  const spot = new Vector3();
  return {
    clock,
    level,
    cam,
    input,
    sfx,
    ui,
    progress,
    fx: effects.fx,
    get extension() {
      return rooms.extension.current();
    },
    get eui() {
      return rooms.elementMenus.eui;
    },
    screenPoint(pos, into = { x: 0, y: 0 }) {
      const { x, y } = spot.copy(pos).project(rig.activeCam);
      into.x = ((x + 1) / 2) * window.innerWidth;
      into.y = ((1 - y) / 2) * window.innerHeight;
      return into;
    },
    setDarkness: (share) => pipeline.post?.setDarkness(share),
    fitOverlay: () => rooms.loader.fitOverlay(),
    scene: pipeline.scene,
    get view() {
      return rig.view;
    },
    set view(view) {
      rig.view = view;
    },
    gridYaw: () => rig.gridYaw(),
    showPlayer: () => rig.enterPlay(true),
    shake: (amount) => rig.addShake(amount),
    burst: (pos, colour, count, spread) => effects.burst(pos, colour, count, spread),
    dust: (pos, count) => effects.dust(pos, count),
    blood: (pos, count, dir, spread) => effects.blood(pos, count, dir, spread),
    showAchievements: (list) => awards.show(list),
    queueAchievements: (list) => awards.queue(list),
    setLastRecord: (record) => rooms.elementMenus.setLastRecord(record),
    later: (ms, action) => timers.later(ms, action),
    campaign: CAMPAIGN_LEVELS,
    levels: LEVELS_BY_ID,
    openLevel(target) {
      // The camera shows a new level before play starts. It doesn't show the hub again, nor the level after the
      // tutorial.
      const direct = target.id === HUB_LEVEL_ID || level.has("tutorial");
      void rooms.change.run(() => rooms.playEntry.start(target, direct));
    },
    hubId: HUB_LEVEL_ID,
    raiseCampaignProgress,
    hasWon: (target) => rooms.slot.hasWon(levelComponents(target), progress.d.stats.counters ?? {}),
  };
}
