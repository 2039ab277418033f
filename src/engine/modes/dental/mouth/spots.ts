// The problems that a level paints into its mouth, as far as they can be understood.
import { warnOnce } from "../../../core/warn-once";
import { isDirtLayer } from "../dirt/dirt-kinds";
import type { MouthSpot } from "./mouth";

const PART = /^([UL][1-7][DE]|lingua|gengivaCima|gengivaBaixo)$/;

function isSpot(entry: unknown): entry is MouthSpot {
  if (typeof entry !== "object" || entry === null) return false;
  const { a, layer, p, part, r } = entry as Partial<Record<keyof MouthSpot, unknown>>;
  return (
    typeof part === "string" &&
    PART.test(part) &&
    typeof layer === "string" &&
    isDirtLayer(layer) &&
    Array.isArray(p) &&
    p.length === 3 &&
    [...p, r, a].every((value) => Number.isFinite(value))
  );
}

export function readSpots(entries: readonly unknown[], level: string): MouthSpot[] {
  return entries.filter((entry, i): entry is MouthSpot => {
    const fine = isSpot(entry);
    if (!fine) warnOnce(`[boca] ${level}: mouthSpots[${i}] ignorado: parte, camada ou números desconhecidos`);
    return fine;
  });
}
