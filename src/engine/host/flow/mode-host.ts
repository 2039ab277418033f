// The services that a game mode may ask of the host. A mode's definition names those that it needs.
import type { SoundEngine } from "../../audio/sound-engine";
import type { CameraState } from "../../contracts/camera-state";
import type { MatchEndInfo, ModeHost } from "../../contracts/mode";
import type { BuiltInPlay } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import type { Input } from "../../input/input";
import type { ComponentType } from "../../level/components";
import type { Platform } from "../../platform/adapter";
import type { GameUi } from "../../ui/game-ui";
import type { View } from "../view/view";
import type { AdBreaks } from "./ad-breaks";
import type { Awards } from "./awards";
import { LEVELS_BY_ID } from "./campaign";
import type { LevelChange } from "./level-change";
import type { Menus } from "./menus";
import type { Session } from "./session";

const FAST_WIN_MOVES = 25;

interface ModeRooms {
  readonly level: RunningLevel;
  readonly cam: CameraState;
  readonly input: Input;
  readonly sfx: SoundEngine;
  readonly ui: GameUi;
  readonly platform: Platform;
  readonly view: View;
  readonly ads: AdBreaks;
  readonly awards: Awards;
  readonly change: LevelChange;
  readonly menus: Menus;
  readonly session: Session;
  readonly play: BuiltInPlay;
  readonly slot: { readonly type: ComponentType | null };
}

/** Each service looks up its subsystem when it is called, since some are built after this record. */
export function makeModeHost(rooms: ModeRooms): Omit<ModeHost, "sfx"> {
  return {
    get dom() {
      return rooms.view.pipeline.renderer.domElement;
    },
    get uiEl() {
      return rooms.ui.el;
    },
    get renderer() {
      return rooms.view.pipeline.renderer;
    },
    camera: () => rooms.view.rig.activeCam,
    cam: rooms.cam,
    input: {
      held: (action) => rooms.input.held(action),
      hit: (action) => rooms.input.hit(action),
    },
    menuKeys: rooms.input.menuKeys,
    touch: (action, down) => rooms.input.touch(action, down),
    keys: { held: (code) => rooms.input.keyDown(code), hit: (code) => rooms.input.key(code) },
    device: () => rooms.input.device,
    loop: (channel, name, options) => rooms.sfx.loop(channel, name, options),
    muted: () => rooms.sfx.quiet,
    restMusic: (on) => rooms.sfx.restMusic(on),
    fx: (spec, count) => rooms.view.effects.fxAdd.spawn(spec, count),
    burst: (pos, colour, count) => rooms.view.effects.burst(pos, colour, count, 3),
    pause: () => rooms.menus.pause(),
    settings: () => {
      rooms.menus.pause();
      rooms.menus.openSettings(() => rooms.menus.resume());
    },
    toMenu: () => rooms.menus.restart("menu"),
    toast: (text, colour) => rooms.ui.toast(text, colour),
    achieve: (counter, amount, how) => rooms.awards.achieve(counter, amount, how),
    achievements: () => rooms.menus.openAchievements(),
    shake: (amount) => rooms.view.rig.addShake(amount),
    goto: (levelId) => {
      // A mode's card stays open while the picture fades. Only the first way that is pressed there leads on.
      if (rooms.change.busy) return;
      rooms.play.movesOn(levelId);
      rooms.menus.startLevel(levelId);
    },
    hasLevel: (levelId) => LEVELS_BY_ID.has(levelId),
    adBreak: () => rooms.ads.adBreak(),
    rewardReady: () => rooms.ads.rewardReady(),
    rewarded: () => rooms.ads.rewarded(),
    banner: (show) => rooms.ads.banner(show),
    adsAllowed: rooms.platform.name === "admob" || rooms.platform.name === "crazygames",
    keepWin: (time) => rooms.play.keepWin(time),
    complete: (pos, time) => rooms.play.completeLevel(pos, time),
    markDone: () => rooms.play.markLevelDone(),
    gameover: () => rooms.session.gameOver(),
    stars: (count) => rooms.play.collectStars(count),
    levelNo: () => rooms.level.levelIndex + 1,
    levelName: () => rooms.level.def.name ?? "",
    get world() {
      return rooms.level.world;
    },
    get def() {
      return rooms.level.def;
    },
    get entities() {
      return rooms.level.entities;
    },
    get worldRoot() {
      return rooms.level.worldR.root;
    },
    onMatchEnd: (info) => countMatch(rooms, info),
  };
}

/** Counts a finished match for the achievements, under the name of its mode. Matches between two people don't
 * count. */
function countMatch({ awards, slot }: ModeRooms, { mode, winner, humanSide, moves }: MatchEndInfo): void {
  if (mode === "2p") return;
  awards.achieve(`${slot.type}_games`);
  if (winner !== humanSide) return;
  awards.achieve(`${slot.type}_wins`);
  awards.achieve(`${slot.type}_win_${mode.replace("ai-", "")}`);
  if (moves <= FAST_WIN_MOVES) awards.achieve(`${slot.type}_win_fast`);
}
