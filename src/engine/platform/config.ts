// The build config: the game's game.json, which never changes at run time.
import record from "@game/game.json";

export interface AdUnits {
  /** The application's id, which only the native app's own build reads. */
  readonly appId?: string;
  readonly interstitial?: string;
  readonly rewarded?: string;
  readonly banner?: string;
}

/** The name of a folder in games/. */
type GameFolder = string;

interface GameConfig {
  readonly id: string;
  readonly name: string;
  /** No page shows it. */
  readonly description: string;
  readonly version: string;
  /** An emoji. No page shows it, and the browser's tab has no icon. */
  readonly icon: string;
  /** True for games that are played upright, false for landscape. */
  readonly portrait: boolean;
  /** The game whose pictures, models and sounds this game may use, too. */
  readonly assetsFrom?: GameFolder;
  readonly privacyUrl?: string;
  readonly termsUrl?: string;
  /** False removes the studio's splash screen. */
  readonly studioSplash?: boolean;
  readonly graphics?: "real" | "cartoon" | "pixel";
  /** False removes the dentist's button that changes the graphics style. */
  readonly graphicsToggle?: boolean;
  readonly firebase?: Readonly<Record<string, string>>;
  readonly android: {
    readonly admob?: AdUnits;
    readonly color: string;
    readonly package: string;
  };
}

export const GAME_CONFIG = record as GameConfig;

/** The full storage key of a record of this game: "save" gives "<game id>.save". */
export function storageKey(name: string): string {
  return `${GAME_CONFIG.id}.${name}`;
}
