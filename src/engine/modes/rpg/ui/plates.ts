// What is written over figures and things: names, life bars and quest marks, with the names of loot and the rising
// numbers. All of it is drawn in every frame.
import { artImage, hasArt } from "../../../assets/art";
import { translate } from "../../../texts/translate";
import { GOLD } from "../rules/colours";
import { dungeonDone } from "../rules/dungeons";
import { npcMark } from "../rules/quests";
import { difficulty, headOf } from "../rules/state";
import { dist } from "../rules/units";
import type { Valley } from "../rules/valley-record";
import type { GatherSpot, Prop, RpgUnit, Waypoint } from "../rules/world";
import { LootNames } from "./loot-names";
import { drawSign } from "./pixel-signs";
import { RisingNumbers } from "./rising-numbers";
import type { UiHost } from "./ui-host";
import { FONTS, REACH, WorldPen } from "./world-pen";

/** How far from the hero names and bars still show. */
const SIGHT = { unit: 22, npc: 20, npcName: 4, waypoint: 6, prop: 7, node: 4 } as const;
/** How far apart two champions have to be for both names to show, in window pixels. A pack needs only one. */
const NAME = { across: 170, down: 70 };
const HAND = "ui_mao";
const HAND_SIZE = 16;
const CREAM = "#e8e2d4";
/** The colour of waypoints and exits. */
const NEAR_BLUE = "#9ac4ff";

type Place = { readonly x: number; readonly z: number };

export class Plates {
  readonly pen: WorldPen;
  readonly loot: LootNames;
  readonly numbers: RisingNumbers;
  private readonly hover: UiHost["hover"];
  private readonly words = new Map<string, string>();
  /** What champions are called, by the name of their kind. */
  private readonly champions = new Map<string, string>();
  /** Lines that tell a level, by their key and by the level. */
  private readonly levelWords = new Map<string, string[]>();
  /** The places of the champions' names in this frame, as x and y in turns. */
  private readonly championPlaces: number[] = [];

  constructor(
    private readonly v: Valley,
    host: Pick<UiHost, "hover" | "cam" | "screenOf">,
  ) {
    this.hover = host.hover;
    this.pen = new WorldPen(host);
    this.loot = new LootNames(v, this.pen);
    this.numbers = new RisingNumbers(v, host.hover, this.pen);
  }

  /** Has to run when the language has changed. */
  forgetWords(): void {
    this.words.clear();
    this.champions.clear();
    this.levelWords.clear();
    this.loot.forget();
  }

  draw(dt: number): void {
    const { hover, loot, numbers, pen } = this;
    const { heroUnit, npcs, phase, places, units } = this.v;
    if (pen.clear()) loot.forget();
    loot.shown.clear();
    if (!heroUnit || (phase !== "play" && phase !== "dead")) {
      numbers.clear();
      return;
    }
    pen.begin();
    this.championPlaces.length = 0;
    for (const unit of units) if (unit !== heroUnit && !unit.dead) this.drawUnit(unit);
    for (const npc of npcs) if (!npc.hidden) this.drawNpc(npc);
    for (const wp of places.waypoints) this.drawWaypoint(wp);
    for (const prop of places.props) if (!prop.hidden) this.drawProp(prop);
    for (const node of places.nodes) if (node.ready) this.drawNode(node);
    loot.draw(hover.loot);
    numbers.draw(dt);
  }

  private drawUnit(unit: RpgUnit): void {
    if (this.away(unit) > SIGHT.unit) return;
    const { pen } = this;
    const { boss, champion, faction, hp, maxHp } = unit;
    const hovered = unit === this.hover.unit;
    const head = headOf(unit) + 0.12;
    pen.at(unit.x, head, unit.z);
    if (faction === 0) this.bar(32, 5, 0.6, hp / maxHp, "#5fd07a");
    else if (!boss && this.hasBar(unit, hovered)) {
      this.bar(36, 6, 0.65, hp / maxHp, champion ? "#5a8cff" : "#d0303a");
    }
    if (!hovered && !boss && !champion) return;
    const name = champion ? this.championName(unit.name) : this.word(unit.name);
    const colour = boss ? "#ffb040" : champion ? "#7aa0ff" : CREAM;
    const font = boss ? FONTS.boss : FONTS.name;
    const showsLevel = hovered && !boss;
    const lines = showsLevel ? 2 : 1;
    pen.atFree(unit.x, head, unit.z, pen.widthOf(name, font), lines * font.size + REACH);
    if (!hovered && !boss && !this.hasRoomForName()) return;
    const above = -4 - font.size / 2;
    pen.writeAtSpot(name, above, colour, font);
    if (showsLevel)
      pen.writeAtSpot(this.levelWord("Nível {n}", unit.lvl), above - font.size, "#b8b0a0", FONTS.name);
  }

  /** Answers whether a champion's name has room here. Champions come in packs, and their names would cover each
   * other and the fight. */
  private hasRoomForName(): boolean {
    const { championPlaces } = this;
    const { x, y } = this.pen.spot;
    for (let i = 0; i < championPlaces.length; i += 2) {
      const across = Math.abs(championPlaces[i] - x);
      if (across < NAME.across && Math.abs(championPlaces[i + 1] - y) < NAME.down) return false;
    }
    championPlaces.push(x, y);
    return true;
  }

  private hasBar({ hp, maxHp }: RpgUnit, hovered: boolean): boolean {
    const { bars } = this.v.prefs;
    return hovered || bars === "always" || (bars === "hurt" && hp < maxHp);
  }

  private bar(width: number, height: number, dark: number, part: number, colour: string): void {
    const { context, spot } = this.pen;
    context.fillStyle = dark === 0.6 ? "rgba(0,0,0,.6)" : "rgba(0,0,0,.65)";
    context.fillRect(spot.x - width / 2, spot.y - 1, width, height);
    context.fillStyle = colour;
    context.fillRect(spot.x - width / 2 + 1, spot.y, (width - 2) * Math.max(0, part), height - 2);
  }

  private drawNpc(npc: RpgUnit): void {
    const away = this.away(npc);
    if (away > SIGHT.npc) return;
    const { pen } = this;
    const mark = npcMark(this.v, npc.npc);
    const head = headOf(npc) + 0.15;
    if (mark) {
      pen.atFree(npc.x, head, npc.z, pen.widthOf(mark, FONTS.mark), FONTS.mark.size);
      const bob = 2 * Math.sin(4 * this.v.time);
      pen.writeAtSpot(mark, bob - 27, mark === "?" ? "#7aff9a" : GOLD, FONTS.mark);
    }
    if (away > SIGHT.npcName && npc !== this.hover.unit) return;
    this.drawName(this.word(npc.name), npc, head, "#e8d8a8", mark ? 6 : -4);
  }

  private drawWaypoint(wp: Waypoint): void {
    if (wp !== this.hover.wp && this.away(wp) > SIGHT.waypoint) return;
    const known = this.v.hero?.wps.includes(wp.name);
    this.drawName(this.word(wp.name), wp, 1.6, known ? NEAR_BLUE : "#888");
  }

  private drawProp(prop: Prop): void {
    if (prop !== this.hover.prop && this.away(prop) > SIGHT.prop) return;
    if (prop.kind === "exit") this.drawName(this.word("Saída"), prop, 2.1, NEAR_BLUE);
    else if (prop.kind === "chest") this.drawName(this.word("Baú da masmorra"), prop, 2.1, GOLD);
    else this.drawDoor(prop);
  }

  private drawDoor({ id, x: doorX, z }: Prop): void {
    const { pen } = this;
    const dungeon = this.v.data.dungeons.find((each) => each.id === id);
    const name = this.word(dungeon?.name ?? id);
    const done = dungeonDone(this.v, id);
    const level = (dungeon?.mlevel ?? 1) + difficulty(this.v).lvl;
    const line = done
      ? this.word("Completa · entrar de novo")
      : this.levelWord("Masmorra · nível {n}", level);
    const nameWidth = pen.widthOf(name, FONTS.name);
    const lineBelow = FONTS.name.size + 3;
    const wide = Math.max(nameWidth, pen.widthOf(line, FONTS.name));
    pen.atFree(doorX, 2.1, z, wide, REACH, lineBelow + REACH);
    const x = pen.writeAtSpot(name, 0, done ? GOLD : "#ff8a6a", FONTS.name);
    if (done) drawSign(pen.context, "done", x + nameWidth / 2 + 5, pen.spot.y, 2);
    pen.writeAtSpot(line, lineBelow, CREAM, FONTS.name);
  }

  private drawNode(node: GatherSpot): void {
    const hovered = node === this.hover.node;
    if (!hovered && this.away(node) > SIGHT.node) return;
    const { consumables, questItems } = this.v.data;
    const thing = consumables.get(node.item) ?? questItems.get(node.item);
    const name = this.word(thing?.name ?? node.item);
    const x = this.drawName(name, node, 1.5, hovered ? "#fff" : "#9aff8a");
    this.drawHand(x - this.pen.widthOf(name, FONTS.name) / 2);
  }

  /** Writes a name at this height over somebody or something, and answers where its middle is. */
  private drawName(name: string, { x, z }: Place, y: number, colour: string, below = 0): number {
    const { pen } = this;
    pen.atFree(x, y, z, pen.widthOf(name, FONTS.name));
    return pen.writeAtSpot(name, below, colour, FONTS.name);
  }

  /** Draws a hand before a text that starts here. It tells that this can be picked. */
  private drawHand(left: number): void {
    if (!hasArt(HAND)) return;
    const { context, spot } = this.pen;
    context.imageSmoothingEnabled = false;
    context.drawImage(artImage(HAND), left - HAND_SIZE - 3, spot.y - HAND_SIZE / 2, HAND_SIZE, HAND_SIZE);
  }

  private away(thing: Place): number {
    return dist(thing, this.v.heroUnit!);
  }

  private championName(kind: string): string {
    let name = this.champions.get(kind);
    if (name === undefined) {
      name = `${translate("Campeão")} ${translate(kind)}`;
      this.champions.set(kind, name);
    }
    return name;
  }

  private levelWord(key: string, level: number): string {
    let words = this.levelWords.get(key);
    if (!words) {
      words = [];
      this.levelWords.set(key, words);
    }
    words[level] ??= translate(key, { n: level });
    return words[level];
  }

  private word(key: string): string {
    let word = this.words.get(key);
    if (word === undefined) {
      word = translate(key);
      this.words.set(key, word);
    }
    return word;
  }
}
