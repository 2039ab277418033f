// What the game's folder says about its look: a look.json there replaces whole groups of the engine's visual config.
import { overrideVisualConfig, type VisualConfig } from "../engine/level/constants";

const LOOKS = import.meta.glob<Partial<VisualConfig>>("@game/look.json", { eager: true, import: "default" });

export function applyLook(): void {
  for (const look of Object.values(LOOKS)) overrideVisualConfig(look);
}
