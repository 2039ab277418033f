// Reads out of a level's entities what this game makes of them, and keeps the objects that it shows and hides.
import type { Object3D } from "three";
import type { ModeHost } from "../../contracts/mode";
import type { EntityDef } from "../../level/level-def";
import { translate } from "../../texts/translate";
import type { GatherSpot, Places, Point, Prop, Waypoint } from "./rules/world";

export interface LevelPlaces {
  readonly places: Places;
  /** What the host has built for a prop or a gathering spot. */
  readonly objects: ReadonlyMap<Prop | GatherSpot, Object3D>;
}

export function readPlaces(
  { def, entities }: Pick<ModeHost, "def" | "entities">,
  heroHeight: number,
): LevelPlaces {
  const reader = new PlaceReader();
  for (const { def: entity, obj } of entities) reader.read(entity, obj);
  const { bossSpot, fire, fixedMobs, nodes, npcs, objects, props, stash, waypoints } = reader;
  const [startX, , startZ] = def.start.pos;
  const level = { level: def.id, startX, startZ, heroHeight };
  return { places: { ...level, bossSpot, fire, fixedMobs, nodes, npcs, props, stash, waypoints }, objects };
}

class PlaceReader {
  readonly waypoints: Waypoint[] = [];
  readonly props: Prop[] = [];
  readonly nodes: GatherSpot[] = [];
  readonly fixedMobs: Places["fixedMobs"][number][] = [];
  readonly npcs: Places["npcs"][number][] = [];
  readonly objects = new Map<Prop | GatherSpot, Object3D>();
  stash: Point | null = null;
  fire: Point = [0, 0];
  bossSpot: Places["bossSpot"] = null;

  /** What the game draws itself leaves the scene. */
  read(entity: EntityDef, obj: Object3D): void {
    const [x, , z] = entity.pos;
    const tag = entity.tag ?? "";
    if (entity.type === "npc") {
      const turn = ((entity.rot ?? 0) * Math.PI) / 180;
      const facing = { facingX: Math.sin(turn), facingZ: Math.cos(turn) };
      this.npcs.push({ id: tag, x, z, ...facing, look: entity.look ?? "", name: entity.name ?? "" });
      obj.removeFromParent();
    } else if (entity.type === "checkpoint") {
      this.waypoints.push({ name: tag || translate("Ponto de viagem"), x, z });
      obj.removeFromParent();
    } else if (entity.type === "deco") {
      this.readDeco(tag, x, z, obj);
    }
  }

  private readDeco(tag: string, x: number, z: number, obj: Object3D): void {
    const [kind, id = ""] = tag.split(":", 2);
    switch (kind) {
      case "masmorra":
        this.addProp("door", id, x, z, obj);
        break;
      case "saida":
        this.addProp("exit", "saida", x, z, obj);
        break;
      case "bau_masmorra":
        this.addProp("chest", "bau", x, z, obj);
        break;
      case "coleta": {
        const spot: GatherSpot = { item: id, x, z, ready: true, t: 0 };
        this.nodes.push(spot);
        this.objects.set(spot, obj);
        break;
      }
      case "chefe":
        this.bossSpot = { mob: id, x, z };
        obj.removeFromParent();
        break;
      case "mob":
        this.fixedMobs.push({ mob: id, x, z });
        obj.removeFromParent();
        break;
      case "bau":
        this.stash = [x, z];
        break;
      case "fogueira":
        this.fire = [x, z];
        break;
    }
  }

  private addProp(kind: Prop["kind"], id: string, x: number, z: number, obj: Object3D): void {
    const prop: Prop = { kind, id, x, z, hidden: false };
    this.props.push(prop);
    this.objects.set(prop, obj);
  }
}
