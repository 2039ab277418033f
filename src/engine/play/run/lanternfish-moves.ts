// How lanternfish move. They turn to a player who is near, and some follow. They bite if the player stays too long or
// touches the lure.
import { Vector3 } from "three";
import type { PlayHost } from "../../contracts/play";
import { wrapAngle } from "../../core/maths";
import type { Lanternfish } from "../../world/entities/lanternfish";
import type { Hardships } from "../hardships";
import type { PlayerRig } from "../player-rig";
import type { Run } from "./arcade-state";

const SEES_FROM = 3.2;
const HOME_FROM = 0.3;
const CHASE_SPEED = 1.1;
const HOME_SPEED = 0.6;
const TURN = 2;
/** A swimmer can't get nearer to the fish's body than this. */
const BODY = 1.1;
const LURE = 0.6;
/** The fish bites when it has seen the player for this many seconds. */
export const PATIENCE = 2.5;

interface FishPlay {
  readonly host: PlayHost;
  readonly rig: PlayerRig;
  readonly hardships: Hardships;
  readonly run: Run;
}

export class LanternfishMoves {
  private readonly lure = new Vector3();

  constructor(private readonly play: FishPlay) {}

  update(fish: Lanternfish, dt: number): void {
    const { hardships, rig, run } = this.play;
    const { player } = rig;
    const toLure = fish.lureWorld(this.lure).distanceTo(player);
    const alert = Math.min(toLure, fish.at.distanceTo(player)) < (fish.def.alert ?? SEES_FROM);
    if (alert !== fish.alert) this.notice(fish, alert);
    fish.danger = Math.max(0, fish.danger + (alert ? dt : -dt));
    if (alert) run.eng.danger = Math.max(run.eng.danger, fish.danger);
    this.swim(fish, dt);
    if (rig.ctrl === "swim") this.keepOff(fish);
    if (toLure >= LURE && fish.danger <= PATIENCE) return;
    fish.danger = 0;
    fish.attacking = true;
    fish.model.play("attacking");
    hardships.damage(1, Math.sign(player.x - fish.at.x) || 1);
  }

  private notice(fish: Lanternfish, alert: boolean): void {
    const { host } = this.play;
    if (alert) host.sfx.playFile("sea_monster_alert", 0.6);
    else if (!fish.attacking) host.showAchievements(host.progress.escaped());
    fish.setAlert(alert);
  }

  private swim(fish: Lanternfish, dt: number): void {
    const { player } = this.play.rig;
    const chases = fish.alert && Boolean(fish.def.chase);
    const goal = chases ? player : fish.home;
    const dx = goal.x - fish.at.x;
    const dy = goal.y - fish.at.y;
    const dz = goal.z - fish.at.z;
    const distance = Math.hypot(dx, dy, dz);
    if (distance > HOME_FROM && (!fish.alert || chases)) {
      turn(fish, dx, dz, dt);
      const step = ((fish.alert ? CHASE_SPEED : HOME_SPEED) * dt) / distance;
      fish.at.set(fish.at.x + dx * step, fish.at.y + dy * step, fish.at.z + dz * step);
    } else if (fish.alert) {
      turn(fish, player.x - fish.at.x, player.z - fish.at.z, dt);
    }
    fish.place();
  }

  private keepOff({ at }: Lanternfish): void {
    const { rig } = this.play;
    const { swimmer } = rig;
    const distance = Math.hypot(swimmer.x - at.x, swimmer.y - at.y, swimmer.z - at.z);
    if (distance >= BODY || distance === 0) return;
    const push = (BODY - distance) / distance;
    rig.pushSwimmer((swimmer.x - at.x) * push, (swimmer.y - at.y) * push, (swimmer.z - at.z) * push);
  }
}

function turn(fish: Lanternfish, dx: number, dz: number, dt: number): void {
  fish.heading += wrapAngle(Math.atan2(dx, dz) - fish.heading) * Math.min(1, TURN * dt);
}
