// Builds all models into the assets of the games.
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { fileURLToPath } from "node:url";
import { FAMILIES } from "./catalogue";
import { writeGlb } from "./kit/glb";
import type { Modeller } from "./kit/modeller";
import { bakeShade } from "./kit/shade";

/** The games of those models that don't belong to the shipped game. */
const HOMES: Record<string, string> = { FlocksFish: "playground" };

export function modelFile(key: string): string {
  const path = `../../games/${HOMES[key] ?? "brinewake"}/assets/models/${key}.glb`;
  return fileURLToPath(new URL(path, import.meta.url));
}

export function buildModel(key: string, build: () => Modeller): Uint8Array {
  return writeGlb(key, bakeShade(build().triangles));
}

export function makeModels(): void {
  for (const [key, build] of Object.values(FAMILIES).flatMap((recipes) => Object.entries(recipes))) {
    const file = modelFile(key);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, buildModel(key, build));
  }
}
