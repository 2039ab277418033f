// The platform that the game runs on: storage, ads, fullscreen, and the calls that tell the platform about play.
import { makeAdMobPlatform } from "./admob";
import { GAME_CONFIG } from "./config";
import { makeSafeStorage } from "./storage";

export const platform = makeAdMobPlatform(makeSafeStorage(), GAME_CONFIG.android.admob);
