// Plays a level's own route of simple commands and tells whether it leads to the end.
import type { GameState } from "../../contracts/game-state";

export interface SimResult {
  state: GameState;
  view: number;
  x: number;
  y: number;
  z: number;
  /** The player's position along the screen. */
  u: number;
  grounded: boolean;
  hp: number;
  color: string | null;
  unlocked: string[];
}

/** What the tester needs of the game. */
export interface RouteGame {
  sim(seconds: number, hold?: readonly string[], press?: readonly string[]): SimResult;
  restartForTest(): void;
  runInfo(): { stars: string; percent: number };
  loadCampaignLevel(index: number): void;
  readonly currentLevel: { readonly id: string; readonly testRoute?: readonly string[] | undefined };
  readonly campaignLength: number;
  /** The player's body. `vy` and `pose` tell whether it is in the air or on a wall. */
  readonly body: { readonly vy: number; readonly pose: string };
}

export interface RouteResult {
  id: string;
  /** True if the run ended with the level completed. */
  ok: boolean;
  log: string[];
  stars: string;
  percent: number;
}

const FRAME = 1 / 60;
const JUMP = "Space";
const ARROWS: Readonly<Record<string, string>> = { left: "ArrowLeft", right: "ArrowRight" };
/** Only a bouncing block throws the player up faster than this. */
const BOUNCE_SPEED = 15;

export class RouteTester {
  constructor(private readonly game: RouteGame) {}

  walk(u: number): void {
    for (let frame = 0; frame < 900; frame++) {
      const at = this.game.sim(0);
      if (Math.abs(u - at.u) < 0.15 || at.state !== "playing") break;
      this.game.sim(FRAME, [toward(u, at)]);
    }
    this.game.sim(0.25);
  }

  jump(u: number): void {
    let at = this.game.sim(0);
    at = this.game.sim(FRAME, [toward(u, at), JUMP], [JUMP]);
    for (let frame = 0; frame < 300; frame++) {
      const hold = frame * FRAME < 0.45 ? [JUMP] : [];
      if (Math.abs(at.u - u) > 0.1) hold.push(toward(u, at));
      at = this.game.sim(FRAME, hold);
      if (frame > 5 && at.grounded) break;
    }
    this.game.sim(0.2);
  }

  press(code: string): void {
    this.game.sim(FRAME, [], [code]);
    this.game.sim(0.6);
  }

  /** Jumps off the bouncing block at `u`, and goes on toward `next` once the player is above `height`. */
  bounce(u: number, next: number, height: number): void {
    const { game } = this;
    let at = game.sim(0);
    at = game.sim(FRAME, [toward(u, at), JUMP], [JUMP]);
    let bounced = false;
    for (let frame = 0; frame < 400; frame++) {
      bounced ||= game.body.vy > BOUNCE_SPEED;
      const goal = bounced && at.y >= height ? next : u;
      const hold = frame < 20 ? [JUMP] : [];
      if (Math.abs(at.u - goal) > 0.1) hold.push(toward(goal, at));
      at = game.sim(FRAME, hold);
      if (bounced && at.grounded && game.body.vy <= 0 && Math.abs(at.u - u) > 0.6) break;
    }
    game.sim(0.3);
  }

  climb(side: string, height: number): void {
    const { game } = this;
    const arrow = ARROWS[side] ?? "ArrowRight";
    let at = game.sim(FRAME, [arrow, JUMP], [JUMP]);
    for (let frame = 0; frame < 900; frame++) {
      if (at.y > height) {
        game.sim(0.5, [arrow]);
        break;
      }
      const { vy, pose } = game.body;
      if (pose === "wall" && vy < 1) at = game.sim(FRAME, [JUMP], [JUMP]);
      else at = game.sim(FRAME, vy > 0 ? [arrow, JUMP] : [arrow]);
    }
    game.sim(0.3);
  }

  dash(side: string): void {
    const arrow = ARROWS[side] ?? "ArrowRight";
    this.game.sim(FRAME, [arrow, JUMP], [JUMP]);
    for (let frame = 0; frame < 300; frame++) {
      if (this.game.sim(FRAME, frame < 25 ? [arrow, JUMP] : [arrow]).grounded) break;
    }
    this.game.sim(0.3);
  }

  route(lines: readonly string[]): RouteResult {
    const { game } = this;
    const log: string[] = [];
    for (const line of lines) {
      if (!this.command(line)) log.push(`?? comando desconhecido: ${line}`);
      const at = game.sim(0);
      log.push(
        `${line.padEnd(22)} → ${at.state} v${at.view} u=${at.u} y=${at.y} hp=${at.hp} cor=${at.color ?? "-"}`,
      );
      if (at.state === "complete" || at.state === "gameover") break;
    }
    const { state } = game.sim(0.5);
    const { stars, percent } = game.runInfo();
    log.push(`estrelas ${stars} · conclusão ${percent}%`);
    return { id: game.currentLevel.id, ok: state === "complete", log, stars, percent };
  }

  /** Plays the loaded level's route from its start. */
  run(): RouteResult {
    const { game } = this;
    game.restartForTest();
    game.sim(0.3);
    const { id, testRoute } = game.currentLevel;
    if (testRoute?.length) return this.route(testRoute);
    return { id, ok: false, log: ["fase sem testRoute"], ...game.runInfo() };
  }

  runAll(): RouteResult[] {
    return Array.from({ length: this.game.campaignLength }, (_, index) => {
      this.game.loadCampaignLevel(index);
      return this.run();
    });
  }

  /** Runs one line of the route. Answers false if it isn't a command. */
  private command(line: string): boolean {
    const [word, a = "", b = "", c = ""] = line.trim().split(/\s+/);
    if (word === "walk") this.walk(Number(a));
    else if (word === "jump") this.jump(Number(a));
    else if (word === "press") this.press(a);
    else if (word === "wait") this.game.sim(Number(a));
    else if (word === "bounce") this.bounce(Number(a), Number(b), Number(c));
    else if (word === "climb") this.climb(a, Number(b));
    else if (word === "dash") this.dash(a);
    else return false;
    return true;
  }
}

function toward(goal: number, at: SimResult): string {
  return at.u < goal ? "ArrowRight" : "ArrowLeft";
}
