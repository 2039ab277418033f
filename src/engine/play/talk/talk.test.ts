import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { NpcTrade } from "../../level/rule-def";
import type { Foe } from "../../world/entities/foe";
import type { Npc } from "../../world/entities/npc";
import { Stage } from "../play-for-tests";
import { answerOf } from "./conversations";

beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

const trade: NpcTrade = {
  need: "coin",
  needN: 2,
  give: "key",
  okLines: ["ok"],
  missLines: ["miss"],
  doneLines: ["done"],
};

test.each([
  ["nothing to say", {}, false, 0, "…", false],
  ["a trade that costs too much", { trade }, false, 1, "miss", false],
  ["a trade that the player can pay", { trade }, false, 2, "ok", true],
  ["a trade that was made before", { trade }, true, 2, "done", false],
  ["a trade that can be made again", { trade: { ...trade, once: false } }, true, 2, "ok", true],
  ["a gift", { trade: { give: "key" }, lines: ["hi"] }, false, 0, "hi", true],
] as const)("a character answers about %s", (_, def, traded, coins, line, deals) => {
  const answer = answerOf(def as Parameters<typeof answerOf>[0], traded, () => coins);
  expect([answer.lines, answer.deal !== undefined]).toEqual([[line], deals]);
});

test("a trade with wrong numbers gives nothing away", () => {
  const stage = new Stage();
  const wrong = { need: "coin", needN: "2", give: "key" } as unknown as NpcTrade;
  stage.load({}, { type: "npc", pos: [1, 1, 0], trade: wrong });
  stage.play.conversations.talkTo(stage.level.entities[0] as Npc);
  stage.play.talk.advance();
  expect([stage.play.talk.open, stage.play.rules.count("key")]).toEqual([false, 0]);
});

test("a trade happens after the last line, and what a rule says then is shown, too", () => {
  const stage = new Stage();
  stage.load(
    {
      items: [{ id: "coin", start: 3 }],
      rules: [{ when: { type: "talk", target: "bo" }, do: [{ type: "say", text: "!" }] }],
    },
    { type: "npc", tag: "bo", pos: [1, 1, 0], trade: { ...trade, okLines: ["a", "b"] } },
  );
  const press = () => {
    stage.keys.pressed.add("interact");
    stage.run(1 / 60);
    const { dialogOpen, items } = stage.play;
    return [dialogOpen, items.coin, items.key ?? 0];
  };
  expect([press(), press(), press(), press()]).toEqual([
    [true, 3, 0],
    [true, 3, 0],
    [true, 1, 1],
    [false, 1, 1],
  ]);
  expect((stage.level.entities[0] as Npc).line).toBe(-1);
});

test("a trade that wins the level ends it, although the trader has a shop, too", () => {
  const stage = new Stage();
  stage.load(
    { rules: [{ when: { type: "change" }, do: [{ type: "win" }] }] },
    { type: "npc", pos: [1, 1, 0], trade: { give: "key" }, shop: [{ id: "vida", name: "Heart", price: 1 }] },
  );
  stage.play.conversations.talkTo(stage.level.entities[0] as Npc);
  stage.play.talk.advance();
  expect(stage.clock.state).toBe("complete");
});

test("nobody walks on the spot while somebody speaks", () => {
  const stage = new Stage();
  stage.load({}, { type: "foe", pos: [9, 1, 2] });
  const { keys, level, play } = stage;
  const [foe] = level.entities as Foe[];
  const drawn = vi.spyOn(play.rig.lumo, "update");
  keys.hold("right");
  stage.run(0.3);
  foe.moving = true;
  const look = () => {
    play.updateVisual(0);
    play.rig.updateFigure(0, false, play.dialogOpen);
    return [drawn.mock.lastCall?.[1].pose, foe.moving];
  };
  expect(look()).toEqual(["run", true]);
  play.talk.say(["hi"], "");
  expect(look()).toEqual(["idle", false]);
});
