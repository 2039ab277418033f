// Turns the game's data file into data that the rules can rely on. Entries that can't be read or that name unknown
// ids are reported and left out.
import { type Report, readWith } from "../../../core/checks";
import type {
  ClassDef,
  DungeonDef,
  MonsterDef,
  QuestGoal,
  RpgData,
  RpgQuest,
  RpgSkill,
  Table,
  Weights,
} from "./data";
import { DATA_CHECK } from "./data-checks";

interface Ids {
  has(id: string): boolean;
}

/** Gives null when there is nothing to play with: no data, or no class that is complete. */
export function readRpgData(value: unknown, warn: Report): RpgData | null {
  if (value === undefined) return null;
  const read = readWith(DATA_CHECK, value, warn);
  const links = new Links(warn);

  const weapons = table(read.weapons);
  const armors = table(read.armors);
  const bases = new Set([...weapons.keys(), ...armors.keys()]);
  const consumables = table(read.consumables);
  const questItems = table(read.questItems);
  const npcs = table(read.npcs);
  const monsters = links.monsters(table(read.monsters));
  const skills = links.skills(table(read.skills), monsters);
  const classes = links.classes(table(read.classes), skills, weapons);
  if (classes.size === 0) return null;

  const dungeons = read.dungeons.flatMap((dungeon, i) => {
    const place = `dungeons[${i}]`;
    if (!links.holds(monsters, dungeon.boss, `${place}.boss`)) return [];
    return [{ ...dungeon, mobs: links.weights(monsters, dungeon.mobs, `${place}.mobs`) }];
  });
  const things = new Set([...bases, ...consumables.keys(), ...questItems.keys()]);
  const quests = links.quests(read.quests, { npcs, monsters, questItems, things, dungeons: ids(dungeons) });

  return {
    ...read,
    classes,
    skills,
    weapons,
    armors,
    consumables,
    questItems,
    npcs,
    monsters,
    uniques: read.uniques.filter(({ base }, i) => links.holds(bases, base, `uniques[${i}].base`)),
    bosses: read.bosses.filter(({ mob }, i) => links.holds(monsters, mob, `bosses[${i}].mob`)),
    zones: read.zones.map((zone, i) => ({
      ...zone,
      mobs: links.weights(monsters, zone.mobs, `zones[${i}].mobs`),
    })),
    dungeons: dungeons.map(
      (dungeon, i): DungeonDef => ({
        ...dungeon,
        quest: links.optional(ids(quests), dungeon.quest, `dungeons[${i}].quest`),
      }),
    ),
    quests,
  };
}

function table<T>(entries: Readonly<Record<string, T>>): Table<T> {
  return new Map(Object.entries(entries));
}

function ids(list: readonly { readonly id: string }[]): Set<string> {
  return new Set(list.map(({ id }) => id));
}

/** The ids that quests may name. */
interface QuestWorld {
  readonly npcs: Ids;
  readonly monsters: Ids;
  readonly questItems: Ids;
  readonly things: Ids;
  readonly dungeons: Ids;
}

/** Checks that the ids which entries name exist, and reports those that don't. */
class Links {
  constructor(private readonly warn: Report) {}

  holds(known: Ids, id: string, place: string): boolean {
    if (known.has(id)) return true;
    this.warn(`${place}: ${id}`);
    return false;
  }

  optional(known: Ids, id: string | undefined, place: string): string | undefined {
    return id !== undefined && this.holds(known, id, place) ? id : undefined;
  }

  only(known: Ids, list: readonly string[], place: string): string[] {
    return list.filter((id, i) => this.holds(known, id, `${place}[${i}]`));
  }

  weights(known: Ids, list: Weights, place: string): Weights {
    return list.filter(([id], i) => this.holds(known, id, `${place}[${i}]`));
  }

  monsters(all: Table<MonsterDef>): Table<MonsterDef> {
    return mapTable(all, (monster, id) => ({
      ...monster,
      summon: this.optional(all, monster.summon, `monsters.${id}.summon`),
    }));
  }

  skills(all: Table<RpgSkill>, monsters: Ids): Table<RpgSkill> {
    return mapTable(all, (skill, id) =>
      skill.kind !== "summon" || this.holds(monsters, skill.mob ?? "", `skills.${id}.mob`)
        ? skill
        : undefined,
    );
  }

  classes(all: Table<ClassDef>, skills: Ids, weapons: Ids): Table<ClassDef> {
    return mapTable(all, (each, id) => {
      const place = `classes.${id}`;
      const [basic, ...others] = this.only(skills, each.skills, `${place}.skills`);
      if (basic === undefined || !this.holds(weapons, each.start, `${place}.start`)) return undefined;
      return { ...each, skills: [basic, ...others] };
    });
  }

  quests(all: readonly RpgQuest[], world: QuestWorld): RpgQuest[] {
    const whole = all.flatMap((quest, i): RpgQuest[] => {
      const place = `quests[${i}]`;
      const goal = this.goal(quest.goal, world, `${place}.goal`);
      if (!goal || !this.holds(world.npcs, quest.giver, `${place}.giver`)) return [];
      if (quest.dungeon !== undefined && !this.holds(world.dungeons, quest.dungeon, `${place}.dungeon`))
        return [];
      const turnin = this.optional(world.npcs, quest.turnin, `${place}.turnin`);
      const ally = this.optional(world.monsters, quest.reward.ally, `${place}.reward.ally`);
      return [{ ...quest, goal, turnin, reward: { ...quest.reward, ally } }];
    });
    // A quest that was left out must not lock the quests that require it.
    const left = ids(whole);
    return whole.map((quest) => ({
      ...quest,
      requires: this.optional(left, quest.requires, `quests.${quest.id}.requires`),
    }));
  }

  private goal(goal: QuestGoal, world: QuestWorld, place: string): QuestGoal | undefined {
    const known = {
      kill: world.monsters,
      boss: world.monsters,
      collect: world.questItems,
      talk: world.npcs,
      bring: world.things,
      // Waypoints stand in the levels, so their names can't be checked here.
      reach: undefined,
    }[goal.type];
    if (known && !this.holds(known, goal.target, `${place}.target`)) return undefined;
    const from = this.only(world.monsters, goal.from ?? [], `${place}.from`);
    if (goal.type !== "collect") return goal;
    return from.length > 0 ? { ...goal, from } : undefined;
  }
}

/** Changes each entry by `read`, and leaves out those for which it gives undefined. */
function mapTable<T>(all: Table<T>, read: (entry: T, id: string) => T | undefined): Table<T> {
  const left = new Map<string, T>();
  for (const [id, each] of all) {
    const entry = read(each, id);
    if (entry !== undefined) left.set(id, entry);
  }
  return left;
}
