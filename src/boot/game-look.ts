// Applies the look of the game's folder: each group in its look.json replaces one of the engine's visual config.
import { overrideVisualConfig, type VisualConfig } from "../engine/level/constants";

const LOOKS = import.meta.glob<Partial<VisualConfig>>("@game/look.json", { eager: true, import: "default" });

export function applyLook(): void {
  for (const look of Object.values(LOOKS)) overrideVisualConfig(look);
}
