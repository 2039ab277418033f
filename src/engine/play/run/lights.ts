// Lights to collect. They give time and points, fly to a player who is near, and come back after a while.
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import type { LightOrb } from "../../world/entities/light-orb";
import { viewU } from "../../world/views";
import type { PlayerRig } from "../player-rig";
import type { Rules } from "../rules/rules";
import { comboOf, type Run, takeLight } from "./arcade-state";

const PULLS_FROM = 2.5;
const MAGNET_PULLS_FROM = 9;
const PULL_SPEED = 9;
const REACH = 0.75;
const RETURNS_AFTER = 8;
const KIND_TOASTS: Readonly<Record<string, string>> = {
  gold: "Luz dourada!",
  magnet: "Ímã!",
  shield: "Escudo!",
};

interface LightsPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly run: Run;
  readonly rules: Pick<Rules, "fire">;
}

export class Lights {
  constructor(private readonly play: LightsPlay) {}

  update(light: LightOrb, dt: number): void {
    if (!light.alive) {
      this.wait(light, dt);
      return;
    }
    const { host, rig, run } = this.play;
    const { player } = rig;
    const dx = light.at.x - player.x;
    const dz = light.at.z - player.z;
    // In the side view the depth doesn't matter.
    const away = rig.ctrl === "platformer" ? viewU(dx, dz, host.view) : Math.hypot(dx, dz);
    const distance = Math.hypot(away, light.at.y - player.y);
    const pullsFrom = run.eng.magnetT > 0 ? MAGNET_PULLS_FROM : PULLS_FROM;
    if (distance < pullsFrom && light.kind !== "magnet") light.pull(player, dt, PULL_SPEED);
    if (distance <= REACH) this.take(light);
  }

  private wait(light: LightOrb, dt: number): void {
    if (light.respawnT <= 0 || light.hiddenByRule) return;
    light.respawnT -= dt;
    if (light.respawnT > 0) return;
    light.alive = light.obj.visible = true;
    light.reset();
  }

  private take(light: LightOrb): void {
    const { host, rig, rules, run } = this.play;
    const { eng } = run;
    const { timer } = run.comps;
    const timeLeft = timer ? eng.time : 0;
    const seconds = takeLight(eng, light.kind, timer, run.zone.mult);
    const combo = comboOf(eng);
    host.showAchievements(host.progress.light({ gold: light.kind === "gold", timeLeft, combo }));
    rig.swimmer.hurryUp();
    light.alive = light.obj.visible = false;
    light.respawnT = RETURNS_AFTER;
    host.sfx.playFile("sea_light", 0.5);
    host.burst(light.at, light.color, 26, 3);
    if (timer) this.showGain(light, seconds);
    if (combo > 1) host.ui.toast(`combo ×${combo}`, "#9ad8ff");
    const news = light.kind === "gold" && timer ? "Luz dourada! +{n} s" : KIND_TOASTS[light.kind];
    if (news) host.ui.toast(translate(news, { n: Math.round(seconds) }), light.color);
    rules.fire("change");
  }

  private showGain(light: LightOrb, seconds: number): void {
    const { eui, screenPoint } = this.play.host;
    if (!eui) return;
    const { x, y } = screenPoint(light.at);
    eui.pop(`+${Math.round(seconds)}s`, (100 * x) / innerWidth, (100 * y) / innerHeight);
  }
}
