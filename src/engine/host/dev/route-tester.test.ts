import { expect, test } from "vitest";
import { type RouteGame, RouteTester, type SimResult } from "./route-tester";

/** A runner on an endless floor, with the level's end at u = 5. */
class Floor implements RouteGame {
  u = 0;
  frames = 0;
  readonly campaignLength = 1;
  readonly body = { vy: 0, pose: "idle" };

  constructor(readonly testRoute: string[] = []) {}

  get currentLevel() {
    return { id: "floor", testRoute: this.testRoute };
  }

  sim(seconds: number, hold: readonly string[] = []): SimResult {
    for (let frame = Math.round(seconds * 60); frame > 0 && this.u < 5; frame--) {
      this.frames++;
      if (hold.includes("ArrowRight")) this.u += 0.1;
      if (hold.includes("ArrowLeft")) this.u -= 0.1;
    }
    const state = this.u < 5 ? "playing" : "complete";
    return { state, view: 0, x: 0, y: 1, z: 0, u: this.u, grounded: true, hp: 3, color: null, unlocked: [] };
  }

  restartForTest(): void {
    this.u = 0;
  }

  loadCampaignLevel(): void {}

  runInfo() {
    return { stars: "1/2", percent: 50 };
  }
}

test("a route stops where the level is complete, and says what happened", () => {
  const result = new RouteTester(new Floor(["  walk   2 ", "fly 9", "walk 6", "walk 0"])).run();
  expect(result).toMatchObject({ id: "floor", ok: true, stars: "1/2", percent: 50 });
  expect(result.log).toHaveLength(5);
  expect(result.log[0]).toContain("  walk   2 ");
  expect(result.log[1]).toBe("?? comando desconhecido: fly 9");
  expect(result.log[3]).toContain("→ complete");
  expect(result.log[4]).toBe("estrelas 1/2 · conclusão 50%");
});

test("a level without a route fails its run", () => {
  expect(new RouteTester(new Floor()).runAll()).toEqual([
    { id: "floor", ok: false, log: ["fase sem testRoute"], stars: "1/2", percent: 50 },
  ]);
});
