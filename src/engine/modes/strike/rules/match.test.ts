import { expect, test } from "vitest";
import { fullGun } from "./agent";
import { place, testArena, testMatch } from "./match-for-tests";

const MARKET = `
  a.........
  a.........
  a.........
  .........d
  .........d
  .........d`;
const TAGS = { "site:A:4,1,6,4": [5, 2], "zona:atk:0,0,1,5": [0, 0], "zona:def:8,0,9,5": [9, 0] } as const;

function market(changes: Parameters<typeof testMatch>[2] = {}) {
  const stage = testMatch(testArena(MARKET, TAGS as never), 6, changes);
  const { match } = stage;
  return {
    ...stage,
    attackers: match.agents.filter(({ team }) => team === match.teamOf("atk")),
    defenders: match.agents.filter(({ team }) => team === match.teamOf("def")),
    /** All agents of a team fall, and the next round begins. */
    lose(team: 0 | 1) {
      stage.goLive();
      for (const agent of match.agents)
        if (agent.team === team) match.damage(agent, null, 999, false, "granada");
      stage.play(5.1);
    },
  };
}

test("each lost round pays more until one is won, and after the change of sides everybody begins again", () => {
  const { lose, match, told } = market({ roundsToWin: 6 });
  const money = () => [match.agents[0].money, match.agents[3].money];
  expect([money(), told]).toEqual([[800, 800], ["Rodada {n} Fase de compra"]]);
  const balance = [
    [2700, 3800],
    [5100, 6800],
    [8000, 9000],
    [9000, 9000],
  ];
  for (const expected of balance) {
    lose(0);
    expect(money()).toEqual(expected);
  }
  expect(match.lossStreak).toEqual([4, 0]);
  match.agents[0].money = 0;
  lose(1);
  expect([match.round, match.sides, match.lossStreak]).toEqual([6, ["def", "atk"], [0, 0]]);
  expect([money(), told.at(-1)]).toEqual([[800, 800], "Rodada {n} Troca de lado!"]);
  expect(match.agents.filter(({ hasBomb }) => hasBomb).map(({ side }) => side)).toEqual(["atk"]);
  lose(0);
  lose(1);
  expect(match.lossStreak).toEqual([0, 1]);
});

test("survivors keep their things with full ammunition, and the others begin with the pistol", () => {
  const { lose, match } = market();
  const [winner, fallen] = [match.agents[0], match.agents[3]];
  for (const agent of [winner, fallen])
    Object.assign(agent, { primary: { id: "rifle", mag: 1, reserve: 2 }, armor: 30, nades: 1 });
  winner.pistol.mag = 0;
  lose(1);
  expect(winner).toMatchObject({
    primary: fullGun("rifle"),
    pistol: fullGun("pistola"),
    armor: 30,
    nades: 1,
  });
  expect(fallen).toMatchObject({ primary: null, armor: 0, nades: 0, slot: 2 });
});

test("the last round also pays, and the match ends four seconds later", () => {
  const { lose, match, told } = market({ roundsToWin: 1 });
  expect(told).toEqual(["Rodada {n} Fase de compra"]);
  lose(0);
  expect([match.phase, match.winner, match.score]).toEqual(["end", 1, [0, 1]]);
  expect(match.agents[3].money).toBe(3800);
  expect(told.at(-1)).toBe("match 1");
  const long = market();
  long.goLive();
  long.play(99.9);
  expect(long.match.phase).toBe("live");
  long.play(0.2);
  expect(long.told.at(-1)).toBe("round 1 Tempo esgotado");
});

test("the bomb must be planted on a site without a pause, and after that neither the clock nor deaths decide the round", () => {
  const { attackers, defenders, goLive, match, order, play, told } = market();
  goLive();
  const carrier = attackers.find(({ hasBomb }) => hasBomb)!;
  order(carrier, { use: true });
  play(5);
  expect(match.bomb.state).toBe("carried");
  place(carrier, 5, 2);
  // Up there nobody could defuse it.
  carrier.pos[1] = 2.5;
  expect(match.arena.siteAt(carrier.pos)).toBe(null);
  carrier.pos[1] = 0.5;
  play(3.9);
  order(carrier, {});
  play(0.1);
  expect([match.bomb.state, carrier.useT]).toEqual(["carried", 0]);
  order(carrier, { use: true });
  play(4.1);
  expect([match.bomb.state, match.bomb.site?.name]).toEqual(["planted", "A"]);
  match.phaseT = 0.01;
  for (const agent of attackers) match.damage(agent, null, 999, false, "granada");
  play(30);
  expect(match.phase).toBe("live");
  // The explosion damages through walls, and pays nobody.
  place(defenders[0], 8, 2);
  play(10.1);
  expect(told.at(-1)).toBe(`round ${match.teamOf("atk")} Cheesebomb explodiu`);
  expect([defenders[0].alive, match.bomb.state]).toEqual([false, "exploded"]);
  expect(attackers[0].money).toBe(3800);
  expect(defenders[0].money).toBe(2700);
});

test("a defuser who is interrupted after half the time only needs the other half, and before that he must begin again", () => {
  const { attackers, defenders, goLive, match, order, play, told } = market();
  goLive();
  const carrier = attackers.find(({ hasBomb }) => hasBomb)!;
  place(carrier, 5, 2);
  order(carrier, { use: true });
  play(4.1);
  order(carrier, {});
  const [defender] = defenders;
  place(defender, 5, 3.5);
  const defuse = (seconds: number) => {
    order(defender, { use: true, my: 1 });
    play(seconds);
    const done = defender.useT;
    order(defender, {});
    play(0.1);
    return done;
  };
  expect([defuse(3), match.bomb.saved]).toEqual([expect.closeTo(3), 0]);
  expect([defuse(4), match.bomb.saved]).toEqual([expect.closeTo(4), 3.5]);
  expect([defuse(3.4), match.bomb.state]).toEqual([expect.closeTo(6.9), "planted"]);
  defuse(3.6);
  expect([match.bomb.state, told.at(-1)]).toEqual(["defused", "round 1 Bomba desarmada"]);
  // The attackers planted the bomb and lost the round.
  expect([carrier.money, defender.money]).toEqual([800 + 1900 + 300, 3800]);
});

test("the bomb falls to the floor below its carrier, and only attackers pick it up", () => {
  const { attackers, defenders, goLive, match, order, play } = market();
  const carrier = attackers.find(({ hasBomb }) => hasBomb)!;
  const friend = attackers.find(({ hasBomb }) => !hasBomb)!;
  expect(match.bomb.pos).toEqual(carrier.pos);
  goLive();
  place(carrier, 5, 2);
  carrier.pos[1] = 1.6;
  match.damage(carrier, null, 999, false, "granada");
  expect([match.bomb.state, match.bomb.pos]).toEqual(["dropped", [5, 0.5, 2]]);
  place(defenders[0], 5, 2);
  order(defenders[0], {});
  // The crate below it has been broken.
  match.bomb.pos[1] = 1.5;
  play(0.1);
  expect([match.bomb.state, match.bomb.pos]).toEqual(["dropped", [5, 0.5, 2]]);
  place(friend, 5, 1);
  order(friend, {});
  play(0.1);
  expect([match.bomb.state, friend.hasBomb]).toEqual(["carried", true]);
});

test("a grenade does less damage at a distance, half to its thrower, and none behind a wall", () => {
  const stage = testMatch(testArena(`${".".repeat(9)}\n....#....\n${".".repeat(9)}`), 6);
  const { match, order, play } = stage;
  stage.goLive();
  const [thrower, friend, , near, behind, far] = match.agents;
  place(thrower, 2, 1);
  place(friend, 2, 2);
  place(near, 1, 1);
  place(behind, 5, 1);
  place(far, 8, 1);
  thrower.nades = 1;
  thrower.slot = 3;
  order(thrower, { firePress: true, aimDir: [0, -1, 0] });
  play(1 / 60);
  expect([thrower.nades, thrower.slot, match.nades.length]).toEqual([0, 2, 1]);
  // Puts the explosion at the feet of the thrower and the friend.
  match.nades[0].t = 0;
  Object.assign(match.nades[0].pos, [2, 1.3, 1]);
  match.nades[0].vel.fill(0);
  play(1 / 60);
  const lost = [thrower, friend, near, behind, far].map(({ hp }) => 100 - hp);
  expect(lost).toEqual([47, 0, expect.any(Number), 0, 0]);
  expect(Math.abs(lost[2] - 79)).toBeLessThanOrEqual(1);
  expect(thrower.kills).toBe(0);
});

test("an enemy shows while the player's team sees him and a moment longer, but not behind a wall", () => {
  const { match, play } = testMatch(testArena("......\n#####.\n......"), 2);
  const [human, enemy] = match.agents;
  place(human, 0, 0);
  place(enemy, 4, 0);
  play(0.2);
  expect([human.seenT, enemy.seenT > 0]).toEqual([0, true]);
  place(enemy, 0, 2);
  play(0.1);
  expect(enemy.seenT).toBeGreaterThan(0);
  play(0.4);
  expect(enemy.seenT).toBe(0);
});

test("in the long fight agents come back armed after four seconds, and a draw is told as such", () => {
  const { match, play, told } = testMatch(testArena(MARKET, TAGS as never), 6, {
    mode: "mayhem",
    mayhemTime: 10,
  });
  const [human, , , enemy] = match.agents;
  expect(human).toMatchObject({
    primary: { id: "rifle", mag: 25, reserve: 150 },
    armor: 25,
    nades: 1,
    slot: 1,
  });
  match.damage(human, enemy, 999, false, "rifle");
  expect(human.alive).toBe(true);
  play(2.1);
  match.mayhemPick = "smg";
  match.damage(human, enemy, 999, false, "rifle");
  match.damage(enemy, human, 999, false, "rifle");
  expect([match.score, human.money, match.canBuy(human)]).toEqual([[1, 1], 800, false]);
  play(3.9);
  expect(human.alive).toBe(false);
  play(0.2);
  expect([human.alive, human.primary?.id]).toEqual([true, "smg"]);
  play(4);
  expect([match.winner, match.tied, told.at(-1)]).toEqual([0, true, "round 0 Tempo esgotado"]);
  // After the end, a hit changes nothing any more.
  human.invuln = 0;
  match.damage(human, enemy, 999, false, "granada");
  expect(match.score).toEqual([1, 1]);
  play(3.1);
  expect(told.at(-1)).toBe("match 0");
});

test("agents can only buy in their own zone and before the round, and nothing twice", () => {
  const { goLive, match } = market();
  const [agent] = match.agents;
  const buy = (id: string) => match.buy(agent, id);
  agent.money = 9000;
  expect(["rifle", "colete", "colete_pesado", "granada"].map(buy)).toEqual([true, true, true, true]);
  expect(agent).toMatchObject({ money: 9000 - 2900 - 400 - 1000 - 300, armor: 50, nades: 1, slot: 1 });
  expect(["rifle", "colete", "colete_pesado", "granada", "toString"].some(buy)).toBe(false);
  agent.money = 949;
  expect(buy("smg")).toBe(false);
  agent.money = 950;
  place(agent, 5, 2);
  expect(buy("smg")).toBe(false);
  place(agent, 0, 2);
  goLive();
  expect(buy("smg")).toBe(false);
});
