// The valley's entry in the table of modes.
import { Group, Vector3 } from "three";
import { defineMode, type ModeController } from "../../contracts/mode";
import { designData } from "../../level/design-data";
import { RPG_HOST, RpgGame } from "./rpg-game";
import { readRpgData } from "./rules/read-data";
import { storyWasCompleted } from "./saves";

export const mode = defineMode({
  type: "rpg",
  upright: true,
  host: RPG_HOST,
  sounds: "same-name",
  build(component, host) {
    const data = readRpgData(designData("rpg"), (place) => console.warn("[rpg] valor inválido em", place));
    if (data) return new RpgGame(data, component, host);
    console.warn(`[rpg] ${host.def.id}: sem design/rpg.json, não há o que jogar`);
    return new BareWorld(host.def.start.pos, component.zoom);
  },
  hasWon: ({ mode: played }) => played !== "treino" && storyWasCompleted(),
});

/** Shows the level without anybody in it, for a game that has no data for the valley. */
class BareWorld implements ModeController {
  readonly root = new Group();
  readonly focus: Vector3;

  constructor(
    start: readonly [number, number, number],
    readonly viewH: number,
  ) {
    this.focus = new Vector3(...start);
  }

  begin(): void {}
  idle(): void {}
  update(): void {}
  updateVisual(): void {}
  dispose(): void {}
}
