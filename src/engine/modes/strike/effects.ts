// What a match makes the player hear, see and read, and what it counts for his achievements.
import { Vector3 } from "three";
import type { ModeHost } from "../../contracts/mode";
import type { Vec3 } from "../../level/level-def";
import { translate } from "../../texts/translate";
import type { StrikeAgent } from "./rules/agent";
import { distanceOf } from "./rules/distance";
import type { StrikeMatch } from "./rules/match";
import type { StrikeFx } from "./rules/match-record";
import { STRIKE_WEAPONS } from "./rules/weapons";
import type { StrikeHud } from "./ui/hud";
import { isRevealed } from "./view/match-view";
import type { StrikeScene } from "./view/strike-scene";
import { STRIKE_VISUAL } from "./visual-prefs";

/** Distance in blocks beyond which nothing is heard, and the share of the volume that is left there. */
const HEARING = 45;
const FAINTEST = 0.06;

const HIT_SPARKS = {
  world: ["#c8b89a", 3],
  break: ["#b08050", 4],
  agent: ["#ffd23a", 5],
  head: ["#ffd23a", 9],
} as const;
const TRACER = { seconds: 0.192, own: 0.128 };
/** Share of a shotgun's pellets that leave a beam when they hit nothing. */
const STRAY_BEAMS = 0.4;
const KICKS: Readonly<Record<string, number>> = { sniper: 0.12, escopeta: 0.1 };
const KICK = 0.03;

const BLASTS = {
  big: { cheese: 80, fire: 50, radius: 9, vol: 1, shake: 0.8, felt: 30 },
  small: { cheese: 30, fire: 16, radius: 4.5, vol: 0.8, shake: 0.4, felt: 15 },
} as const;

interface MatchScene {
  readonly host: Pick<ModeHost, "sfx" | "burst" | "toast" | "achieve" | "markDone" | "shake">;
  readonly hud: StrikeHud;
  readonly scene: StrikeScene;
  readonly match: () => StrikeMatch;
  /** The place from which the player listens. */
  readonly ear: () => Vec3;
  readonly heard: (at: Vec3, shooter: StrikeAgent) => void;
  readonly ended: () => void;
}

export function makeFx(human: StrikeAgent, room: MatchScene): StrikeFx {
  const { host, hud } = room;
  const { agents, bomb, lights } = room.scene;
  const start = new Vector3();
  const end = new Vector3();
  let criedAt = -1;

  const sound = (key: string, at: Vec3 | null, volume = 1, fallback?: string) => {
    const near = at ? Math.max(FAINTEST, 1 - distanceOf(at, room.ear()) / HEARING) : 1;
    host.sfx(key, { vol: volume * near, pitch: 0.94 + 0.12 * Math.random() }, fallback);
  };
  const plain = (key: string, vol: number, fallback: string) => host.sfx(key, { vol }, fallback);

  return {
    sound,

    shot(shooter, from, to, weaponId, kind) {
      const own = shooter === human;
      const weapon = STRIKE_WEAPONS[weaponId];
      room.heard(from, shooter);
      end.set(...to);
      if (!agents.of(shooter)?.muzzle(start)) start.set(...from);
      if (kind !== "none" || weapon.pellets === 1 || Math.random() < STRAY_BEAMS) {
        const colour = STRIKE_VISUAL.get().tracer || weapon.tracer;
        lights.addTracer(start, end, colour, own ? TRACER.own : TRACER.seconds);
      }
      lights.addFlash(start);
      if (kind !== "none") {
        const [colour, count] = HIT_SPARKS[kind];
        host.burst(end, colour, count);
      }
      if (own) host.shake(KICKS[weaponId] ?? KICK);
    },

    hurt(victim, attacker, amount, head) {
      if (attacker === human) {
        hud.hitMarker(head);
        if (head) plain("rf_head", 0.8, "land");
        else plain("rf_hit", 0.5, "land");
      }
      if (victim !== human) return;
      // All pellets of one shot are one cry.
      const { time } = room.match();
      if (time !== criedAt) plain("hurt", 0.4, "hurt");
      criedAt = time;
      hud.hurt();
      host.shake(Math.min(0.3, amount / 200));
    },

    kill(killer, victim, weaponId, head) {
      hud.feed.add(killer, victim, weaponId, head, human);
      agents.of(victim)?.fall(isRevealed(room.match(), human, victim));
      sound("rf_death", victim.pos, 0.8, "death");
      if (killer === human && victim !== human) {
        plain("rf_kill", 0.8, "crystal");
        host.achieve("rf_kills", 1, "add");
        if (head) host.achieve("rf_heads", 1, "add");
      }
      if (victim !== human) return;
      const by =
        killer && killer !== human
          ? translate("Abatido por {n}", { n: killer.name })
          : translate("Você caiu");
      host.toast(by, "#ff8080");
    },

    broke({ kind, max, min }) {
      const glass = kind === "vidro";
      const middle: Vec3 = [(min[0] + max[0]) / 2, (min[1] + max[1]) / 2, (min[2] + max[2]) / 2];
      host.burst(end.set(...middle), glass ? "#d8f2ff" : "#b08050", 18);
      sound(glass ? "rf_glass" : "rf_wood", middle, 0.9, "land");
    },

    explode(center, big) {
      const { cheese, felt, fire, radius, shake, vol } = BLASTS[big ? "big" : "small"];
      end.set(...center);
      host.burst(end, "#ffcc33", cheese);
      host.burst(end, "#ff7a3a", fire);
      lights.addBlast(end, radius);
      sound("rf_boom", center, vol, "death");
      host.shake(Math.max(0, shake * (1 - distanceOf(center, human.pos) / felt)));
    },

    message(title, colour, sub, vars) {
      hud.banner(title, colour, sub, vars);
    },

    roundEnd(team, reason) {
      if (room.match().tied) {
        hud.banner("EMPATE!", undefined, reason);
        plain("rf_go", 0.8, "crystal");
        return;
      }
      const won = team === human.team;
      hud.banner(won ? "RODADA VENCIDA" : "RODADA PERDIDA", won ? "#7aff8a" : "#ff6b6b", reason);
      if (!won) {
        plain("rf_lose", 0.8, "hurt");
        return;
      }
      plain("rf_win", 0.8, "crystal");
      host.achieve("rf_rounds", 1, "add");
      // The win of the match is stored with its last round, since the player may leave before the result shows.
      if (room.match().winner === null) return;
      host.achieve("rf_wins", 1, "add");
      host.markDone();
    },

    matchEnd: () => room.ended(),

    nade(grenade, remove) {
      if (remove) bomb.remove(grenade);
      else bomb.add(grenade);
    },
  };
}
