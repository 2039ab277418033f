// The doors of the hub: what each one still requires, what its sign says, and where the player stands in front of it.
import type { PlayHost } from "../../contracts/play";
import type { LevelDef, Vec3 } from "../../level/level-def";
import { translate } from "../../texts/translate";
import { Door } from "../../world/entities/door";
import { cellOf } from "../../world/views";
import type { World } from "../../world/world";
import type { Rules } from "../rules/rules";

const FRONT: readonly (readonly [number, number])[] = [
  [0, 2],
  [2, 0],
  [0, -2],
  [-2, 0],
  [1, 1],
];

interface DoorsPlay {
  readonly host: PlayHost;
  readonly rules: Rules;
}

export class Doors {
  constructor(private readonly play: DoorsPlay) {}

  get all(): Door[] {
    return this.play.host.level.entities.filter((entity) => entity instanceof Door);
  }

  levelBehind({ level }: Door): LevelDef | undefined {
    return this.play.host.levels.get(level);
  }

  nameOf(door: Door): string {
    return translate(door.def.label ?? this.levelBehind(door)?.name ?? door.level);
  }

  /** Gives texts of what the player lacks to open this door. The list is empty if the door is open. */
  missing({ def }: Door): string[] {
    const { host, rules } = this.play;
    const { needItems = {}, needLevel, needLevels = [], needStars = 0 } = def;
    const isDone = (id: string) => host.progress.level(id).done;
    const texts: string[] = [];
    if (needLevel && !isDone(needLevel)) {
      texts.push(translate("concluir {f}", { f: translate(host.levels.get(needLevel)?.name ?? needLevel) }));
    }
    const open = needLevels.filter((id) => !isDone(id)).length;
    if (open > 0) texts.push(translate("concluir mais {n} fases desta ilha", { n: open }));
    const stars = needStars - host.progress.summary().stars;
    if (stars > 0) texts.push(translate("{n} estrelas", { n: stars }));
    for (const [item, n] of Object.entries(needItems)) {
      const short = n - rules.count(item);
      if (short > 0) texts.push(`${short} ${translate(rules.nameOf(item), { n: short }).toLowerCase()}`);
    }
    return texts;
  }

  refresh(): void {
    const { progress } = this.play.host;
    for (const door of this.all) {
      const behind = this.levelBehind(door);
      const { done, stars } = progress.level(door.level);
      const total = behind?.entities.filter(({ type }) => type === "star").length ?? 0;
      const open = behind !== undefined && this.missing(door).length === 0;
      door.setStatus(open, done, stars.length, total, this.nameOf(door));
    }
  }

  /** Marks levels as completed whose modes have stored a win before the doors had ticks. It pays no reward. */
  countOldWins(): void {
    const { host } = this.play;
    for (const door of this.all) {
      const behind = this.levelBehind(door);
      if (!behind || host.progress.level(behind.id).done || !host.hasWon(behind)) continue;
      host.queueAchievements(host.progress.complete(behind.id));
    }
  }

  /** Tells whether a level behind one of the doors isn't completed yet. */
  get anyLeft(): boolean {
    const { progress } = this.play.host;
    return this.all.some((door) => this.levelBehind(door) && !progress.level(door.level).done);
  }

  /** Gives the nearest open door whose level isn't completed. */
  nextOpen(from: Door): Door | undefined {
    const { progress } = this.play.host;
    const [x, , z] = from.pos;
    const distance = ({ pos }: Door) => Math.hypot(pos[0] - x, pos[2] - z);
    return this.all
      .filter((door) => door !== from && door.alive && door.open && !progress.level(door.level).done)
      .sort((a, b) => distance(a) - distance(b))[0];
  }
}

/** Gives a free place on the ground in front of something, or null if there is none. */
export function frontOf([x, y, z]: Vec3, world: World): Vec3 | null {
  for (const [dx, dz] of FRONT) {
    const floor = world.floorBelow(cellOf(x + dx), cellOf(z + dz), y + 0.5);
    if (
      floor === null ||
      floor <= y - 2 ||
      world.solid3(cellOf(x + dx), cellOf(floor + 0.5), cellOf(z + dz))
    ) {
      continue;
    }
    return [x + dx, Math.round(floor + 0.5), z + dz];
  }
  return null;
}
