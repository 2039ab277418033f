import { expect, test } from "vitest";
import type { StrikeAgent, StrikeCommand } from "./agent";
import { StrikeBot } from "./bots";
import { place, testArena, testMatch } from "./match-for-tests";

const FIELD = Array(40).fill(".".repeat(40)).join("\n");

/** One bot at (20, 30) that looks toward -z, and one enemy at the given place. All other agents are out. */
function watch(
  enemyAt: [x: number, z: number],
  things: Readonly<Record<string, [number, number]>> = {},
  inPicture?: () => boolean,
) {
  const stage = testMatch(testArena(FIELD, things), 6);
  stage.goLive();
  const { match } = stage;
  const [enemy, , , bot] = match.agents;
  for (const agent of match.agents) agent.alive = agent === enemy || agent === bot;
  place(enemy, ...enemyAt);
  place(bot, 20, 30);
  bot.yaw = 0;
  // Without a site, attackers have no goal and only look round.
  bot.side = "atk";
  const bots = new StrikeBot(match, "normal", inPicture);
  /** Seconds until the bot shoots. */
  const shootsAfter = (longest = 1) => {
    for (let i = 0; i < 60 * longest; i++) {
      const command = bots.think(bot, 1 / 60);
      if (command.fire) return i / 60;
      // The bot turns its eyes and stands still.
      bot.yaw = command.yaw;
    }
    return null;
  };
  return { ...stage, bots, bot, enemy, shootsAfter };
}

test("a bot shoots at an enemy whom it sees, also through panes, after its time to react", () => {
  for (const things of [{}, { "quebra:vidro:3": [20, 25] }] as const) {
    const after = watch([20, 20], things as never).shootsAfter();
    expect(after).toBeGreaterThan(0.28);
    expect(after).toBeLessThan(0.56);
  }
  expect(watch([20, 20], { "quebra:caixa:3": [20, 25] }).shootsAfter()).toBeNull();
});

test("a bot outside the player's picture shoots at him only if he has hurt it", () => {
  const { bot, enemy, match, shootsAfter } = watch([20, 20], {}, () => false);
  expect(enemy.human).toBe(true);
  expect(shootsAfter()).toBeNull();
  match.damage(bot, enemy, 1, false, "rifle");
  expect(shootsAfter()).not.toBeNull();
});

test("a bot outside the player's picture doesn't shoot past him at his friend", () => {
  const { match, shootsAfter } = watch([20, 20], {}, () => false);
  const [, friend] = match.agents;
  friend.alive = true;
  place(friend, 20, 15);
  expect(shootsAfter()).toBeNull();
  place(friend, 28, 15);
  expect(shootsAfter()).not.toBeNull();
});

test("a bot without a round left pulls no trigger", () => {
  const { bot, shootsAfter } = watch([20, 20]);
  bot.pistol.mag = bot.pistol.reserve = 0;
  expect(shootsAfter()).toBeNull();
});

test("a bot notices somebody behind it only if he is close or has hurt it", () => {
  expect(watch([20, 36]).shootsAfter(0.3)).toBeNull();
  const seen = (prepare: (stage: ReturnType<typeof watch>) => void, at: [number, number] = [20, 36]) => {
    const stage = watch(at);
    prepare(stage);
    stage.bots.think(stage.bot, 1 / 60);
    return stage.bots.think(stage.bot, 1 / 60).aimDir !== undefined;
  };
  expect(seen(() => {})).toBe(false);
  expect(seen(() => {}, [20, 32.5])).toBe(true);
  expect(seen(({ bot, enemy, match }) => match.damage(bot, enemy, 1, false, "rifle"))).toBe(true);
});

test("a bot turns to a shot that it hears, but not to one that is too far away", () => {
  const turned = (distance: number) => {
    const { bot, bots, enemy } = watch([39, 39], { "quebra:caixa:3": [38, 39] });
    enemy.alive = false;
    bots.think(bot, 1 / 60);
    bots.hear([20 - distance, 1.8, 30], enemy);
    for (let i = 0; i < 60; i++) bot.yaw = bots.think(bot, 1 / 60).yaw;
    return Math.abs(bot.yaw - Math.PI / 2) < 0.3;
  };
  expect([turned(27), turned(30)]).toEqual([true, false]);
});

/** The map for six bots: attackers in the open with both sites, defenders behind walls. */
const PEN = `
  ..............
  ..............
  ..............
  ..............
  ....aaa.......
  .......#####..
  .......#ddd#..
  .......#####..`;

function crowd(map = PEN, seed = 7) {
  const sites = { "site:A:0,0,4,3": [0, 0], "site:B:9,0,13,3": [0, 0] };
  const zones = { "zona:atk:4,4,6,4": [0, 0], "zona:def:8,6,10,6": [0, 0] };
  const stage = testMatch(testArena(map, { ...sites, ...zones } as never), 6, {}, seed);
  const { match } = stage;
  const bots = new StrikeBot(match, "normal");
  const commands = new Map<StrikeAgent, StrikeCommand>();
  return {
    ...stage,
    run(seconds: number) {
      for (let i = 0; i < 60 * seconds; i++) {
        for (const agent of match.agents) commands.set(agent, bots.think(agent, 1 / 60));
        match.step(1 / 60, commands);
      }
    },
  };
}

test("the same seed gives the same match", () => {
  const tale = (seed: number) => {
    const { match, run } = crowd(PEN.replaceAll("#", "."), seed);
    run(40);
    return JSON.stringify(match.agents.map(({ hp, kills, money, pos }) => [hp, kills, money, pos]));
  };
  expect(tale(3)).toBe(tale(3));
  expect(tale(3)).not.toBe(tale(4));
});

test("attackers pick up the bomb that was dropped, and plant it", () => {
  const { goLive, match, run } = crowd();
  goLive();
  run(1);
  match.damage(match.bomb.carrier!, null, 999, false, "granada");
  expect(match.bomb.state).toBe("dropped");
  run(15);
  expect(match.bomb.state).toBe("planted");
});

test("defenders who reach the bomb defuse it", () => {
  const { goLive, match, run, told } = crowd(
    PEN.replaceAll("a", "x").replaceAll("d", "a").replaceAll("x", "d"),
  );
  goLive();
  match.bomb.carrier!.hasBomb = false;
  Object.assign(match.bomb, { state: "planted", carrier: null, timer: 40, pos: [2, 0.5, 2] });
  run(15);
  expect(told).toContain(`round ${match.teamOf("def")} Bomba desarmada`);
});

test("bots first buy a vest and a grenade, and later the best that they can pay", () => {
  const shop = (round: number, money: number) => {
    const { match, run } = crowd();
    match.round = round;
    for (const agent of match.agents) agent.money = money;
    run(4);
    return match.agents;
  };
  for (const { armor, money, nades, primary } of shop(1, 800)) {
    expect(primary).toBeNull();
    expect(money).toBe(800 - 16 * armor - 300 * nades);
  }
  for (const { armor, money, primary } of shop(2, 4000))
    expect([primary?.id, armor, money]).toEqual(["rifle", 50, 100]);
});

test("a bot that comes back has forgotten where it was going and looking", () => {
  const { bot, bots, enemy } = watch([39, 39]);
  enemy.alive = false;
  bots.think(bot, 1 / 60);
  bot.alive = false;
  bots.think(bot, 1 / 60);
  bot.spawn([5, 0.5, 5], Math.PI, false);
  expect(bots.think(bot, 1 / 60).yaw).toBe(Math.PI);
});

test("after a fight, a hunter looks for a new way from where it stands then", () => {
  const rows = FIELD.split("\n");
  rows[28] = `${".".repeat(14)}${"#".repeat(13)}${".".repeat(13)}`;
  const stage = testMatch(testArena(rows.join("\n")), 6, { mode: "mayhem" });
  const { match } = stage;
  const [enemy, prey, , bot] = match.agents;
  for (const agent of match.agents) agent.alive = agent === prey || agent === bot;
  place(prey, 20, 5);
  place(bot, 34, 30);
  bot.yaw = Math.PI;
  const bots = new StrikeBot(match, "normal");
  bots.think(bot, 1 / 60);
  // The fight leads it behind the wall.
  place(bot, 20, 29.1);
  place(enemy, 20, 34);
  enemy.alive = true;
  for (let i = 0; i < 12; i++) bots.think(bot, 1 / 60);
  enemy.alive = false;
  for (let i = 0; i < 45; i++) match.step(1 / 60, new Map([[bot, bots.think(bot, 1 / 60)]]));
  expect(Math.abs(bot.pos[0] - 20)).toBeGreaterThan(2);
});
