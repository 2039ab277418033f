// Each card offers exactly what the run and the player's coins allow.
import { expect, test } from "vitest";
import { makeRng } from "../../../core/random";
import { bossIntro } from "../rules/bosses";
import { buoyPrice, MAX_BUOYS, PIRATE_UPGRADES, UPGRADE_KEYS, upgradePrice } from "../rules/catalogue";
import { NO_SWITCHES, PIRATE_DEFAULTS, type PirateConfig, readPirateSave } from "../rules/config";
import { createRun } from "../rules/run";
import { readyCard, resultsCard, shopCard } from "./card-content";

function makeRun(mode: PirateConfig["mode"] = "survivor") {
  return createRun({ ...PIRATE_DEFAULTS, mode }, readPirateSave({}), NO_SWITCHES, makeRng(1));
}

test.each([
  [{ record: true, won: true }, "You survived!"],
  [{ record: true, won: false }, "New record!"],
  [{ record: false, won: false }, "Voyage over"],
])("results %o are headed %s", (outcome, heading) => {
  const card = resultsCard(makeRun(), { value: 300, canDouble: false, ...outcome }).text;
  expect(card).toContain(`<h2>${heading}</h2>`);
  expect(card).toContain("5:00");
  expect(card).not.toContain("double");
  // No boss comes in this run, so no count of bosses shows.
  expect(card).not.toContain("Bosses");
});

test("the results tell why to sail again: what was nearly reached, and what the coins can buy", () => {
  const run = makeRun();
  const goals = (value: number, won = false) =>
    resultsCard(run, { value, record: false, won, canDouble: false })
      .text.match(/<li>.*?<\/li>/gs)!
      .map((goal) => goal.replace(/<[^>]*>/g, "").trim());
  run.save.bestTime = 100;
  run.save.coins = 59;
  expect(goals(50)[0]).toMatch(/Hold out until 1:10: Captain Moustache/);
  // Who sank at 1:10 or while it came isn't asked for what he has reached.
  expect(goals(70)[0]).toMatch(/Next challenge: Captain Moustache/);
  expect(goals(50)[1]).toMatch(/Cannons: only 1 more coin$/);
  expect(goals(95)[0]).toMatch(/Just 6 s short/);
  run.save.coins = 75;
  expect(goals(95)[1]).toMatch(/You can afford: Cannons/);
  run.save.coins = 260;
  run.runCoins = 30;
  expect(goals(95)[1]).toMatch(/You can afford: Hull/);
  // The coins of a first run pay for most items. What helps in the next fight is named first.
  run.runCoins = 260;
  expect(goals(95)[1]).toMatch(/You can afford: Cannons/);
  run.runCoins = 30;
  bossIntro(run);
  run.boss!.hp = 0.31 * run.boss!.maxHp;
  expect(goals(95)[0]).toMatch(/Captain Moustache got away with 31% hull left!/);
  run.boss!.hp = run.boss!.maxHp;
  run.plan.bosses = 1;
  expect(goals(72)[0]).toMatch(/Next challenge: Captain Moustache/);
  run.boss = null;
  run.save.wins = 2;
  expect(goals(300, true)[0]).toMatch(/Wins: 2 · the next one pays 1,500 coins/);
  run.save.bestTime = 300;
  expect(goals(295)[0]).toMatch(/Wins: 2/);
});

test("a player who owns every upgrade is told so, and isn't sent out for coins", () => {
  const run = makeRun();
  run.save.wins = 9;
  for (const key of UPGRADE_KEYS) run.save.up[key] = PIRATE_UPGRADES[key].max;
  const results = resultsCard(run, { value: 300, record: false, won: true, canDouble: false }).text;
  expect(results).toContain("Wins: 9 · next challenge: Captain Moustache");
  expect(results).toContain("Your ship has every upgrade!");
  expect(shopCard(run, "results").text).toContain("Your ship has every upgrade!");
});

test("the run variant shows whole metres, with separated thousands", () => {
  const results = { value: 1234, record: false, won: false, canDouble: true };
  const card = resultsCard(makeRun("run"), results).text;
  expect(card).toContain("1,234 m");
  expect(card).toContain("Bosses");
  expect(card).toContain('data-act="double"');
});

test("a fresh save has no time, an empty vault and one buoy", () => {
  const figures = readyCard(makeRun()).text.replace(/<[^>]*>|\s/g, "");
  expect(figures).toContain("Besttime0:00Treasure0Lifebuoys🛟1");
});

test("the shop marks what can't be bought", () => {
  const run = makeRun();
  run.save.coins = upgradePrice("dmg", 0);
  run.save.up.hull = PIRATE_UPGRADES.hull.max;
  const button = (act: string) =>
    shopCard(run, "ready").text.match(
      new RegExp(`<button[^>]*data-act="buy-${act}"[^>]*>[^]*?</button>`),
    )![0];
  expect(button("dmg")).toContain('aria-disabled="false"');
  expect(button("rate")).toContain('aria-disabled="true"');
  expect(button("hull")).toContain("MAX");
  expect(button("buoy")).toContain(String(buoyPrice(1)));
  run.save.buoys = MAX_BUOYS;
  expect(button("buoy")).toContain("MAX");
});
