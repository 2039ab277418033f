// The one road to the host platform: storage, ads, fullscreen, and what the platform is told about play.
import { makeAdMobPlatform } from "./admob";
import { GAME_CONFIG } from "./config";
import { makeSafeStorage } from "./storage";

export const platform = makeAdMobPlatform(makeSafeStorage(), GAME_CONFIG.android.admob);
