// Small matches for tests. Their maps are drawn as text with one character for each cell, beginning at (0, 0): . is
// floor, # a high wall, c a crate, g glass, a and d are where attackers and defenders start.
import { componentDefaults } from "../../../level/components";
import type { EntityDef } from "../../../level/level-def";
import { World } from "../../../world/world";
import { emptyCommand, StrikeAgent, type StrikeCommand } from "./agent";
import { StrikeArena } from "./arena";
import { StrikeMatch } from "./match";
import type { StrikeFx, StrikeMatchConfig } from "./match-record";

const TAGS: Readonly<Record<string, string>> = {
  c: "quebra:caixa:2",
  g: "quebra:vidro:2",
  a: "spawn:atk",
  d: "spawn:def",
};
const CONFIG: StrikeMatchConfig = { ...componentDefaults("strike"), mode: "bomb3" };
const STEP = 1 / 60;

/** `tags` names things and their places on the map: zones, sites, and whatever the characters can't express. */
export function testArena(map: string, tags: Readonly<Record<string, [x: number, z: number]>> = {}) {
  const blocks: World["def"]["blocks"] = [];
  const entities: EntityDef[] = [];
  const put = (tag: string, x: number, z: number) => entities.push({ type: "thing", pos: [x, 1, z], tag });
  for (const [z, row] of map.trim().split(/\s+/).entries()) {
    for (const [x, sign] of [...row].entries()) {
      blocks.push({ type: "stone", from: [x, 0, z], to: [x, sign === "#" ? 3 : 0, z] });
      if (TAGS[sign]) put(TAGS[sign], x, z);
    }
  }
  for (const [tag, at] of Object.entries(tags)) put(tag, ...at);
  return new StrikeArena(new World({ blocks } as unknown as World["def"]), entities);
}

/** Half of all agents are in each team; those of team 0 come first. */
export function testMatch(
  arena: StrikeArena,
  agents: number,
  changes: Partial<StrikeMatchConfig> = {},
  seed = 7,
) {
  /** What the match has reported: the names of the calls with their first words. */
  const told: string[] = [];
  const tell = (name: string) => (first: unknown) => void told.push(`${name} ${first}`);
  const nothing = () => {};
  const fx: StrikeFx = {
    shot: (_shooter, _from, _to, _weapon, kind) => void told.push(`shot ${kind}`),
    hurt: nothing,
    kill: (killer, victim) => void told.push(`kill ${killer?.id ?? "-"} ${victim.id}`),
    broke: ({ kind }) => void told.push(`broke ${kind}`),
    sound: tell("sound"),
    explode: nothing,
    message: (title, _colour, sub) => void told.push(`${title} ${sub ?? ""}`.trim()),
    roundEnd: (team, reason) => void told.push(`round ${team} ${reason}`),
    matchEnd: tell("match"),
    nade: nothing,
  };
  const match = new StrikeMatch({ ...CONFIG, ...changes }, arena, fx, seed);
  for (let id = 0; id < agents; id++)
    match.agents.push(new StrikeAgent(id, `${id}`, id < agents / 2 ? 0 : 1, "rato", id === 0));
  match.start();
  const commands = new Map<StrikeAgent, StrikeCommand>();
  const order = (agent: StrikeAgent, wish: Partial<StrikeCommand>) =>
    commands.set(agent, { ...emptyCommand(), yaw: agent.yaw, ...wish });
  return {
    match,
    told,
    /** Gives an agent commands that hold from now on. Presses count in one step only. */
    order,
    play(seconds: number) {
      for (let left = Math.round(seconds / STEP); left > 0; left--) {
        match.step(STEP, commands);
        for (const command of commands.values()) command.firePress = false;
      }
    },
    /** Ends the time for buying. */
    goLive() {
      match.phaseT = 0;
      match.step(STEP, new Map());
      told.length = 0;
    },
  };
}

export function place({ pos, vel }: StrikeAgent, x: number, z: number): void {
  pos[0] = x;
  pos[1] = 0.5001;
  pos[2] = z;
  vel.fill(0);
}
