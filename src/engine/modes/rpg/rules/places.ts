// Reads from the tags of a level's entities what they mean to this game.
import type { EntityDef, LevelDef } from "../../../level/level-def";
import { translate } from "../../../texts/translate";
import type { GatherSpot, Places, Point, Prop, Waypoint } from "./world";

type Listed<K extends keyof Places> = Places[K] extends readonly (infer E)[] ? E[] : never;

export class LevelPlaces {
  readonly places: Places;
  /** The entities that the host draws and that the hero can use, with their records. */
  readonly used = new Map<EntityDef, Prop | GatherSpot>();
  /** The entities that only name a place, or a character or monster that the game draws itself. */
  readonly named = new Set<EntityDef>();

  private readonly waypoints: Waypoint[] = [];
  private readonly props: Prop[] = [];
  private readonly nodes: GatherSpot[] = [];
  private readonly fixedMobs: Listed<"fixedMobs"> = [];
  private readonly npcs: Listed<"npcs"> = [];
  private stash: Point | null = null;
  private fire: Point | null = null;
  private bossSpot: Places["bossSpot"] = null;

  constructor(
    { id, start }: Pick<LevelDef, "id" | "start">,
    entities: readonly EntityDef[],
    heroHeight: number,
  ) {
    for (const entity of entities) this.read(entity);
    const { bossSpot, fire, fixedMobs, nodes, npcs, props, stash, waypoints } = this;
    const [startX, , startZ] = start.pos;
    const level = { level: id, startX, startZ, heroHeight };
    this.places = { ...level, bossSpot, fire, fixedMobs, nodes, npcs, props, stash, waypoints };
  }

  private read(entity: EntityDef): void {
    const { look = "", name = "", rot = 0, tag = "", type } = entity;
    const [x, , z] = entity.pos;
    if (type === "npc") {
      const turn = (rot * Math.PI) / 180;
      const facing = { facingX: Math.sin(turn), facingZ: Math.cos(turn) };
      this.npcs.push({ id: tag, x, z, ...facing, look, name });
      this.named.add(entity);
    } else if (type === "checkpoint") {
      this.waypoints.push({ name: tag || translate("Ponto de viagem"), x, z });
      this.named.add(entity);
    } else if (type === "deco") {
      this.readDeco(entity, tag, x, z);
    }
  }

  private readDeco(entity: EntityDef, tag: string, x: number, z: number): void {
    const [kind, id = ""] = tag.split(":", 2);
    switch (kind) {
      case "masmorra":
        this.addProp(entity, { kind: "door", id, x, z, hidden: false });
        break;
      case "saida":
        this.addProp(entity, { kind: "exit", id: "saida", x, z, hidden: false });
        break;
      case "bau_masmorra":
        this.addProp(entity, { kind: "chest", id: "bau", x, z, hidden: false });
        break;
      case "coleta": {
        const spot: GatherSpot = { item: id, x, z, ready: true, t: 0 };
        this.nodes.push(spot);
        this.used.set(entity, spot);
        break;
      }
      case "chefe":
        this.bossSpot = { mob: id, x, z };
        this.named.add(entity);
        break;
      case "mob":
        this.fixedMobs.push({ mob: id, x, z });
        this.named.add(entity);
        break;
      case "bau":
        this.stash = [x, z];
        break;
      case "fogueira":
        this.fire = [x, z];
        break;
    }
  }

  private addProp(entity: EntityDef, prop: Prop): void {
    this.props.push(prop);
    this.used.set(entity, prop);
  }
}
