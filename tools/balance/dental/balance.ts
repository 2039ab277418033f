// Plays the dentist's three patients with a patient and a clumsy player, on the models for phones. Each should take
// two to five minutes, need every tool, and be possible without a loss.
import { MathUtils, Vector3 } from "three";
import { findComponent } from "../../../src/engine/level/components";
import type { LevelDef } from "../../../src/engine/level/level-def";
import { Mouth } from "../../../src/engine/modes/dental/mouth/mouth";
import { readSpots } from "../../../src/engine/modes/dental/mouth/spots";
import { mouthViewpoints, widestOpening } from "../../../src/engine/modes/dental/mouth/viewpoints";
import { PointerTool } from "../../../src/engine/modes/dental/tool/pointer-tool";
import { readTools, toolLayers } from "../../../src/engine/modes/dental/tool/tools";
import { readJsonFile } from "../../lib/read-json.mjs";
import { type Cleaned, Player, SKILLS, type Skill } from "./player";

type Style = "cartoon" | "real";

/** The levels, each in both styles: the player can switch, and the two mouths have other shapes. */
export const PATIENTS = ["primeira-limpeza", "adeus-aparelho", "resgate-do-dente"].flatMap(
  (id): [id: string, style: Style][] => [
    [id, "cartoon"],
    [id, "real"],
  ],
);
const SHORTEST = 110;
const LONGEST = 310;
/** How far players turn the camera, in degrees, where the level's limit is wider. */
const WIDEST = 60;

function readLevel(id: string): LevelDef {
  const file = new URL(`../../../games/playground/levels/${id}.json`, import.meta.url);
  return { ...(readJsonFile(file) as LevelDef), id };
}

/** Places from which the player looks: the corners of the camera's range, and its middle. */
function eyesOf(def: LevelDef, start: Vector3): Vector3[] {
  const follow = findComponent(def.components ?? [], "cameraFollow");
  if (!follow) return [];
  const far = Math.hypot(follow.distance, follow.height);
  const level = Math.atan2(follow.height, follow.distance);
  const yaw = MathUtils.degToRad(Math.min(follow.yawLimit || WIDEST, WIDEST));
  const tilts = [0, MathUtils.degToRad(follow.pitchUp), -MathUtils.degToRad(follow.pitchDown)];
  return [0, yaw, -yaw].flatMap((turn) =>
    tilts.map((tilt) => {
      const flat = Math.cos(level + tilt) * far;
      const y = Math.sin(level + tilt) * far;
      return new Vector3(Math.sin(turn) * flat, y, Math.cos(turn) * flat).add(start);
    }),
  );
}

interface Played {
  readonly cleaned: Cleaned;
  readonly goal: number;
  readonly unused: readonly string[];
  readonly hearts: number;
}

export function playPatient(id: string, style: Style, skill: Skill): Played {
  const def = readLevel(id);
  const components = def.components ?? [];
  const start = new Vector3(...def.start.pos);
  const cleaning = findComponent(components, "cleaning");
  const options = findComponent(components, "mouth3d");
  if (!cleaning || !options) throw new Error(`${def.id} has no mouth to clean`);
  const health = findComponent(components, "health");
  const hasMirror = readTools(cleaning).some(({ mode }) => mode === "mirror");
  const opening = widestOpening(def);
  const mouth = new Mouth(
    { ...options, style },
    {
      drawn: null,
      coarsePointer: true,
      viewpoints: mouthViewpoints(findComponent(components, "cameraFollow"), start),
      spots: readSpots(def.mouthSpots ?? [], def.id),
      hasMirror,
      widest: opening,
    },
  );
  mouth.setOpenAtOnce(opening);
  const tool = new PointerTool(null, cleaning, mouth.paint);
  const eyes = eyesOf(def, start).map((at) => ({ at, inMirror: false }));
  if (hasMirror) eyes.push(...mouth.innerViews().map((at) => ({ at, inMirror: true })));
  const cleaned = new Player(mouth, tool, eyes, skill, health?.invuln ?? 1.3).clean();
  const working = tool.tools.filter((each) => toolLayers(each).length > 0 || each.mode === "suction");
  const unused = working.filter(({ name }) => !cleaned.tools.has(name)).map(({ name }) => name);
  mouth.dispose();
  return { cleaned, goal: cleaning.goal, unused, hearts: health?.max ?? 1 };
}

export async function balance(): Promise<boolean> {
  let good = true;
  for (const [id, style] of PATIENTS) {
    for (const skill of SKILLS) {
      const { cleaned, goal, hearts, unused } = playPatient(id, style, skill);
      const { hurts, percent, seconds, tools } = cleaned;
      const holds =
        percent >= goal && seconds >= SHORTEST && seconds <= LONGEST && unused.length === 0 && hurts < hearts;
      good &&= holds;
      const shares = [...tools].map(([name, time]) => `${name} ${time.toFixed(0)}`).join(", ");
      const fault = unused.length > 0 ? `, never used: ${unused.join(", ")}` : "";
      console.log(
        `${holds ? "ok  " : "FAIL"} ${id}, ${style}, ${skill.name}: ${seconds.toFixed(0)} s to ${percent} %, hurt ${hurts} of ${hearts} (${shares}${fault})`,
      );
    }
  }
  return good;
}
