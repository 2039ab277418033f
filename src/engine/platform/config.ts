// The build config: one record per build, written in the game's game.json and never changed at run time.
import record from "@game/game.json";

export interface AdUnits {
  /** Read only by the native app's own build. */
  readonly appId?: string;
  readonly interstitial?: string;
  readonly rewarded?: string;
  readonly banner?: string;
}

/** A folder below games/. */
type GameFolder = string;

interface GameConfig {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly version: string;
  readonly icon: string;
  /** Played upright; else in landscape. */
  readonly portrait: boolean;
  /** Whose assets this game borrows. */
  readonly assetsFrom?: GameFolder;
  readonly privacyUrl?: string;
  readonly termsUrl?: string;
  /** False switches the studio splash off. */
  readonly studioSplash?: boolean;
  readonly graphics?: "real" | "cartoon" | "pixel";
  /** False forbids the player's own choice of graphics style. */
  readonly graphicsToggle?: boolean;
  readonly firebase?: Readonly<Record<string, string>>;
  readonly android: {
    readonly admob?: AdUnits;
    readonly color: string;
    readonly package: string;
  };
}

export const GAME_CONFIG = record as GameConfig;

/** The full key of a per-game record: "save" gives "<game id>.save". */
export function storageKey(name: string): string {
  return `${GAME_CONFIG.id}.${name}`;
}
