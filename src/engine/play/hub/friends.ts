// The characters whom the player has helped. Each waits at the door of its level, and moves into the hub once the
// player has talked to it.
import { Vector3 } from "three";
import type { PlayHost } from "../../contracts/play";
import { translate } from "../../texts/translate";
import { markCharacter } from "../../world/character-layer";
import type { Door } from "../../world/entities/door";
import { createEntity } from "../../world/entities/factory";
import { Npc } from "../../world/entities/npc";
import type { Doors } from "./doors";
import { frontOf } from "./doors";
import { type FriendRecord, HUB } from "./hub-record";

const MOVES_AFTER_MS = 500;

interface FriendsPlay {
  readonly host: PlayHost;
  readonly doors: Doors;
  save(): void;
}

export class Friends {
  private readonly waiting = new Map<Npc, string>();
  private readonly spot = new Vector3();

  constructor(private readonly play: FriendsPlay) {}

  place(friends: Readonly<Record<string, FriendRecord>>): void {
    this.waiting.clear();
    for (const npc of this.play.host.level.entities) {
      const { showFriend } = npc.def;
      if (showFriend && !friends[showFriend]?.met) npc.alive = npc.obj.visible = false;
    }
    for (const friend of Object.values(friends)) if (!friend.met) this.placeAtDoor(friend);
  }

  talkedTo(npc: Npc): void {
    const { host } = this.play;
    const id = this.waiting.get(npc);
    if (id === undefined) return;
    this.waiting.delete(npc);
    HUB.change((save) => {
      if (save.friends[id]) save.friends[id].met = true;
      return save;
    });
    const n = translate(npc.name || "Morador");
    host.ui.toast(translate("{n} agora é seu amigo! Vai morar na vila.", { n }), "#7fff9a");
    host.sfx.play("heart");
    host.later(MOVES_AFTER_MS, () => this.moveIn(npc, id));
  }

  private moveIn(npc: Npc, id: string): void {
    const { host, save } = this.play;
    npc.alive = npc.obj.visible = false;
    host.burst(this.spot.fromArray(npc.pos), "#ffffff", 30, 4);
    for (const entity of host.level.entities) {
      if (entity.def.showFriend === id) entity.alive = entity.obj.visible = true;
    }
    save();
  }

  /** Tells the player which door is open next. After all levels are completed, there is nothing to tell. */
  private wordsOnTheWay(door: Door): string[] {
    const { doors } = this.play;
    const next = doors.nextOpen(door);
    if (next) {
      const f = doors.nameOf(next);
      return [translate("Já pode procurar o próximo portal aberto: {f}. Te vejo na vila!", { f })];
    }
    if (!doors.anyLeft) return [];
    return ["Os portais daqui acabaram. Procure a ponte para a próxima ilha! Te vejo na vila!"];
  }

  private placeAtDoor({ id, level, look, name, thanks }: FriendRecord): void {
    const { doors, host } = this.play;
    const door = doors.all.find((each) => each.level === level);
    const front = door && frontOf(door.pos, host.level.world);
    if (!front) return;
    const lines = thanks.length > 0 ? thanks : ["Lumo! Você me salvou lá dentro. Muito obrigado!"];
    const [x, y, z] = front;
    const def = {
      type: "npc",
      pos: [x + 1, y, z] as [number, number, number],
      name,
      lines: [...lines, ...this.wordsOnTheWay(door)],
    };
    const npc = createEntity(look ? { ...def, look } : def);
    if (!(npc instanceof Npc)) return;
    markCharacter(npc.obj);
    host.level.levelRoot.add(npc.obj);
    host.level.entities.push(npc);
    this.waiting.set(npc, id);
  }
}
