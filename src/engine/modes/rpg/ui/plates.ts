// What is written over figures and items: names, life bars, quest marks and rising numbers. All of it is drawn in
// every frame, on one canvas that covers the window.
import { artImage, hasArt } from "../../../assets/art";
import { clamp } from "../../../core/maths";
import type { ScreenPlace } from "../../../kit/screen-places";
import { translate } from "../../../texts/translate";
import { windowBox } from "../../../ui/window-box";
import { GOLD } from "../rules/colours";
import { dungeonDone } from "../rules/dungeons";
import { itemName, RARITY_COLORS } from "../rules/items";
import { npcMark } from "../rules/quests";
import { difficulty, headOf } from "../rules/state";
import { dist } from "../rules/units";
import type { Valley } from "../rules/valley-record";
import type { GroundLoot, Prop, Unit } from "../rules/world";
import { drawSign } from "./pixel-signs";
import type { UiHost } from "./ui-host";

/** How far from the hero names and bars still show. */
const SIGHT = { unit: 22, npc: 20, npcName: 4, waypoint: 6, prop: 7, node: 4, loot: 16 } as const;
/** How many items on the ground have their names over them, unless the player asks for all. */
const MOST_NAMES = 6;
/** For each step of rarity an item counts as this much nearer. */
const RARITY_REACH = 2;
const MOST_RATIO = 2;
/** The pixels of the letters are sharp only in sizes that are a multiple of this, in pixels of the screen. */
const SHARP = 8;

class Font {
  /** The size in window pixels. */
  size = 0;
  css = "";
  /** The widths of the texts that were measured in this font. */
  readonly widths = new Map<string, number>();

  constructor(
    private readonly least: number,
    private readonly face: string,
  ) {}

  /** Chooses the smallest sharp size on a screen that has this many pixels for each pixel of the window. */
  fit(ratio: number): void {
    this.size = (Math.ceil((this.least * ratio) / SHARP) * SHARP) / ratio;
    this.css = `${this.size}px ${this.face}, monospace`;
    this.widths.clear();
  }
}

/** How far the middle of a letter is above its foot, as a share of the font's size. */
const MIDDLE = 0.33;
/** Bold letters of these fonts run together at small sizes. */
const NAME_FONT = new Font(12, '"Pixelify Sans"');
const BOSS_FONT = new Font(16, '"Pixelify Sans"');
const MARK_FONT = new Font(56, "Silkscreen");
const NUMBER_FONT = new Font(16, "Silkscreen");
const BIG_NUMBER_FONT = new Font(24, "Silkscreen");
const FONTS = [NAME_FONT, BOSS_FONT, MARK_FONT, NUMBER_FONT, BIG_NUMBER_FONT] as const;
/** The least room between a name and the window's edge. */
const EDGE = 8;
/** How far names reach above and below the point where they are drawn. */
const REACH = 14;
/** How far apart two champions have to be for both names to show, in window pixels. A pack needs only one. */
const NAME = { across: 170, down: 70 };
const HAND = "ui_mao";
const HAND_SIZE = 16;
const OUTLINE = "#120a10";
/** How wide the outline's line is. Half of it lies under the letters. */
const OUTLINE_WIDTH = 5;
const CREAM = "#e8e2d4";
const MOST_POPUPS = 60;
const POPUP_TIME = 1;
/** How many world units a number rises in a second. */
const RISE = 0.9;
/** Numbers that appear this near to each other stand one above the other, this far apart, in world units. */
const BESIDE = 0.8;
const NUMBER_HEIGHT = 0.4;
/** Over somebody whose name shows, numbers begin this much higher. */
const NAME_HEIGHT = 0.9;
/** The colour of waypoints and exits. */
const NEAR_BLUE = "#9ac4ff";

/** The name of an item on the ground, with its box in window pixels. */
interface Label {
  readonly text: string;
  readonly colour: string;
  x: number;
  y: number;
  readonly w: number;
  readonly h: number;
}

/** A number or word that rises. */
interface Popup {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly text: string;
  readonly colour: string;
  readonly big: boolean;
  /** Seconds since it appeared. */
  age: number;
}

type Host = Pick<UiHost, "hover" | "cam" | "screenOf">;

function isBeside(thing: { readonly x: number; readonly z: number } | null, x: number, z: number): boolean {
  return thing !== null && Math.abs(thing.x - x) + Math.abs(thing.z - z) < BESIDE;
}

export class Plates {
  readonly canvas = document.createElement("canvas");
  /** The names of items that this frame shows, with their boxes. */
  readonly labelRects = new Map<GroundLoot, Label>();
  /** Whether the player asks for the names of all items. */
  showLabels = false;

  private readonly context: CanvasRenderingContext2D;
  private readonly spot: ScreenPlace = { x: 0, y: 0 };
  private readonly words = new Map<string, string>();
  /** What champions are called, by the name of their kind. */
  private readonly champions = new Map<string, string>();
  /** Lines that tell a level, by their key and by the level. */
  private readonly levelWords = new Map<string, string[]>();
  private readonly popups: Popup[] = [];
  private labels = new WeakMap<GroundLoot, Label>();
  /** The distances of the nearest items, the farthest of them first. */
  private readonly nearest = new Float64Array(MOST_NAMES);
  /** How many items have got their names in this frame. */
  private named = 0;
  /** The places of the champions' names in this frame, as x and y in turns. */
  private readonly championPlaces: number[] = [];
  private width = 0;
  private height = 0;
  private ratio = 0;
  private blank = true;
  /** What lies over the names, and its boxes, or null until they are measured. */
  private covers: readonly Element[] = [];
  private coverBoxes: readonly DOMRect[] | null = null;
  /** How far the whole picture still moves before this frame is shown. */
  private slipX = 0;
  private slipY = 0;

  constructor(
    private readonly v: Valley,
    private readonly host: Host,
  ) {
    this.canvas.className = "rpg-cv";
    this.context = this.canvas.getContext("2d")!;
  }

  /** Has to run when the language has changed. */
  forgetWords(): void {
    this.words.clear();
    this.champions.clear();
    this.levelWords.clear();
    this.labels = new WeakMap();
  }

  /** Hides the names that one of these elements would cover. */
  hideUnder(covers: readonly Element[]): void {
    this.covers = covers;
    this.coverBoxes = null;
  }

  popup(x: number, y: number, z: number, text: string, colour: string, big = false): void {
    const { popups, v } = this;
    if (!v.prefs.numbers && colour !== GOLD) return;
    const named = isBeside(this.host.hover.unit, x, z) || isBeside(v.bossNear, x, z);
    let height = named ? y + NAME_HEIGHT : y;
    for (const other of popups) {
      if (!isBeside(other, x, z)) continue;
      const now = other.y + RISE * other.age;
      if (Math.abs(now - height) < NUMBER_HEIGHT) height = now + NUMBER_HEIGHT;
    }
    popups.push({ x: x + (Math.random() - 0.5) * 0.4, y: height, z, text, colour, big, age: 0 });
    if (popups.length > MOST_POPUPS) popups.shift();
  }

  draw(dt: number): void {
    this.fit();
    this.clear();
    const { heroUnit, loot, npcs, phase, places, units } = this.v;
    if (!heroUnit || (phase !== "play" && phase !== "dead")) {
      this.popups.length = 0;
      return;
    }
    this.blank = false;
    this.coverBoxes ??= this.covers.map(windowBox);
    this.lookAhead();
    this.championPlaces.length = 0;
    for (const unit of units) if (unit !== heroUnit && !unit.dead) this.drawUnit(unit);
    for (const npc of npcs) if (!npc.hidden) this.drawNpc(npc);
    for (const wp of places.waypoints) {
      if (wp !== this.host.hover.wp && this.away(wp) > SIGHT.waypoint) continue;
      const known = this.v.hero?.wps.includes(wp.name);
      const name = this.word(wp.name);
      this.atFree(wp.x, 1.6, wp.z, this.widthOf(name, NAME_FONT));
      this.text(name, 0, known ? NEAR_BLUE : "#888", NAME_FONT);
    }
    for (const prop of places.props) if (!prop.hidden) this.drawProp(prop);
    for (const node of places.nodes) {
      const hovered = node === this.host.hover.node;
      if (!node.ready || (!hovered && this.away(node) > SIGHT.node)) continue;
      const { consumables, questItems } = this.v.data;
      const thing = consumables.get(node.item) ?? questItems.get(node.item);
      const name = this.word(thing?.name ?? node.item);
      const width = this.widthOf(name, NAME_FONT);
      this.atFree(node.x, 1.5, node.z, width);
      const x = this.text(name, 0, hovered ? "#fff" : "#9aff8a", NAME_FONT);
      this.drawHand(x - width / 2);
    }
    this.findNearest(loot);
    for (const thing of loot) this.drawLoot(thing);
    this.drawPopups(dt);
  }

  private fit(): void {
    const ratio = Math.min(MOST_RATIO, window.devicePixelRatio || 1);
    const { innerHeight: height, innerWidth: width } = window;
    if (width === this.width && height === this.height && ratio === this.ratio) return;
    this.width = width;
    this.height = height;
    this.ratio = ratio;
    this.canvas.width = Math.round(width * ratio);
    this.canvas.height = Math.round(height * ratio);
    this.context.setTransform(ratio, 0, 0, ratio, 0, 0);
    this.context.lineJoin = "round";
    this.context.lineWidth = OUTLINE_WIDTH;
    for (const font of FONTS) font.fit(ratio);
    this.labels = new WeakMap();
    this.coverBoxes = null;
  }

  private clear(): void {
    if (this.blank) return;
    this.context.clearRect(0, 0, this.width, this.height);
    this.labelRects.clear();
    this.blank = true;
  }

  /** The camera moves only after this canvas is drawn. Its target will then be in the middle of the window, which
   * tells how far everything moves. */
  private lookAhead(): void {
    const { x, y, z } = this.host.cam.target;
    const { spot } = this;
    this.host.screenOf(x, y, z, spot);
    this.slipX = this.width / 2 - spot.x;
    this.slipY = this.height / 2 - spot.y;
  }

  private drawUnit(unit: Unit): void {
    if (this.away(unit) > SIGHT.unit) return;
    const { boss, champion, faction, hp, maxHp } = unit;
    const hovered = unit === this.host.hover.unit;
    const head = headOf(unit) + 0.12;
    this.at(unit.x, head, unit.z);
    if (faction === 0) this.bar(32, 5, 0.6, hp / maxHp, "#5fd07a");
    else if (!boss && this.hasBar(unit, hovered)) {
      this.bar(36, 6, 0.65, hp / maxHp, champion ? "#5a8cff" : "#d0303a");
    }
    if (!hovered && !boss && !champion) return;
    const name = champion ? this.championName(unit.name) : this.word(unit.name);
    const colour = boss ? "#ffb040" : champion ? "#7aa0ff" : CREAM;
    const font = boss ? BOSS_FONT : NAME_FONT;
    const showsLevel = hovered && !boss;
    const lines = showsLevel ? 2 : 1;
    this.atFree(unit.x, head, unit.z, this.widthOf(name, font), lines * font.size + REACH);
    if (!hovered && !boss && !this.hasRoomForName()) return;
    const above = -4 - font.size / 2;
    this.text(name, above, colour, font);
    if (showsLevel) this.text(this.levelWord("Nível {n}", unit.lvl), above - font.size, "#b8b0a0", NAME_FONT);
  }

  /** Answers whether a champion's name has room here. Champions come in packs, and their names would cover each
   * other and the fight. */
  private hasRoomForName(): boolean {
    const { championPlaces, spot } = this;
    for (let i = 0; i < championPlaces.length; i += 2) {
      const across = Math.abs(championPlaces[i] - spot.x);
      if (across < NAME.across && Math.abs(championPlaces[i + 1] - spot.y) < NAME.down) return false;
    }
    championPlaces.push(spot.x, spot.y);
    return true;
  }

  private hasBar({ hp, maxHp }: Unit, hovered: boolean): boolean {
    const { bars } = this.v.prefs;
    return hovered || bars === "always" || (bars === "hurt" && hp < maxHp);
  }

  private bar(width: number, height: number, dark: number, part: number, colour: string): void {
    const { context, spot } = this;
    context.fillStyle = dark === 0.6 ? "rgba(0,0,0,.6)" : "rgba(0,0,0,.65)";
    context.fillRect(spot.x - width / 2, spot.y - 1, width, height);
    context.fillStyle = colour;
    context.fillRect(spot.x - width / 2 + 1, spot.y, (width - 2) * Math.max(0, part), height - 2);
  }

  private drawNpc(npc: Unit): void {
    const away = this.away(npc);
    if (away > SIGHT.npc) return;
    const mark = npcMark(this.v, npc.npc);
    const head = headOf(npc) + 0.15;
    if (mark) {
      this.atFree(npc.x, head, npc.z, this.widthOf(mark, MARK_FONT), MARK_FONT.size);
      const bob = 2 * Math.sin(4 * this.v.time);
      this.text(mark, bob - 27, mark === "?" ? "#7aff9a" : GOLD, MARK_FONT);
    }
    if (away > SIGHT.npcName && npc !== this.host.hover.unit) return;
    const name = this.word(npc.name);
    this.atFree(npc.x, head, npc.z, this.widthOf(name, NAME_FONT));
    this.text(name, mark ? 6 : -4, "#e8d8a8", NAME_FONT);
  }

  private drawProp(prop: Prop): void {
    if (prop !== this.host.hover.prop && this.away(prop) > SIGHT.prop) return;
    if (prop.kind !== "exit" && prop.kind !== "chest") {
      this.drawDoor(prop);
      return;
    }
    const name = this.word(prop.kind === "exit" ? "Saída" : "Baú da masmorra");
    this.atFree(prop.x, 2.1, prop.z, this.widthOf(name, NAME_FONT));
    this.text(name, 0, prop.kind === "exit" ? NEAR_BLUE : GOLD, NAME_FONT);
  }

  private drawDoor({ id, x: doorX, z }: Prop): void {
    const dungeon = this.v.data.dungeons.find((each) => each.id === id);
    const name = this.word(dungeon?.name ?? id);
    const done = dungeonDone(this.v, id);
    const level = (dungeon?.mlevel ?? 1) + difficulty(this.v).lvl;
    const line = done
      ? this.word("Completa · entrar de novo")
      : this.levelWord("Masmorra · nível {n}", level);
    const nameWidth = this.widthOf(name, NAME_FONT);
    const lineBelow = NAME_FONT.size + 3;
    const wide = Math.max(nameWidth, this.widthOf(line, NAME_FONT));
    this.atFree(doorX, 2.1, z, wide, REACH, lineBelow + REACH);
    const x = this.text(name, 0, done ? GOLD : "#ff8a6a", NAME_FONT);
    if (done) drawSign(this.context, "done", x + nameWidth / 2 + 5, this.spot.y, 2);
    this.text(line, lineBelow, CREAM, NAME_FONT);
  }

  /** Draws a hand before a text that starts here. It tells that this can be picked. */
  private drawHand(left: number): void {
    if (!hasArt(HAND)) return;
    const { context, spot } = this;
    context.imageSmoothingEnabled = false;
    context.drawImage(artImage(HAND), left - HAND_SIZE - 3, spot.y - HAND_SIZE / 2, HAND_SIZE, HAND_SIZE);
  }

  /** Finds out how near an item has to be for its name to show. More names would hide the fight. */
  private findNearest(loot: readonly GroundLoot[]): void {
    const { nearest } = this;
    this.named = 0;
    nearest.fill(SIGHT.loot);
    if (this.showLabels) return;
    for (const thing of loot) {
      if (!this.hasLabel(thing)) continue;
      const way = this.wayTo(thing);
      // The nearer item takes the place of the farthest one.
      if (way >= nearest[0]) continue;
      nearest[0] = way;
      nearest.sort();
      nearest.reverse();
    }
  }

  /** Gives an item's distance from the hero. Rare items count as nearer. */
  private wayTo(loot: GroundLoot): number {
    return this.away(loot) - RARITY_REACH * (loot.item?.rarity ?? 0);
  }

  /** Answers whether an item is near enough for its name. Items in a heap are all equally near, so their names are
   * counted too. */
  private isNear(loot: GroundLoot): boolean {
    return this.showLabels || (this.wayTo(loot) <= this.nearest[0] && this.named++ < MOST_NAMES);
  }

  private drawLoot(loot: GroundLoot): void {
    const hovered = loot === this.host.hover.loot;
    if (this.away(loot) > SIGHT.loot) return;
    if (!hovered && !(this.hasLabel(loot) && this.isNear(loot))) return;
    const label = this.labels.get(loot) ?? this.makeLabel(loot);
    const { context } = this;
    const { y } = this.atFree(loot.x, 0.95, loot.z, label.w);
    const x = this.keepIn(label.w / 2);
    label.x = x - label.w / 2;
    label.y = y - label.h / 2;
    this.stack(label);
    this.labelRects.set(loot, label);
    context.fillStyle = hovered ? "rgba(60,40,20,.92)" : "rgba(10,6,10,.78)";
    context.fillRect(label.x, label.y, label.w, label.h);
    this.write(label.text, x, label.y + label.h / 2, label.colour, NAME_FONT, false);
  }

  /** Moves a name up until it covers no other name. */
  private stack(label: Label): void {
    let free = false;
    while (!free) {
      free = true;
      for (const other of this.labelRects.values()) {
        const beside = label.x >= other.x + other.w || other.x >= label.x + label.w;
        if (beside || Math.abs(label.y - other.y) >= label.h) continue;
        label.y = other.y - label.h - 1;
        free = false;
      }
    }
  }

  private hasLabel({ item }: GroundLoot): boolean {
    if (this.showLabels || this.v.prefs.labels === "all" || !item) return true;
    return item.rarity > 0 || item.kind !== "equip";
  }

  private makeLabel(loot: GroundLoot): Label {
    const { gold, item, quest } = loot;
    const count = item?.n ?? 1;
    const text = item
      ? itemName(this.v.data, item) + (count > 1 ? ` ×${count}` : "")
      : `${gold} ${translate("ouro")}`;
    const colour = quest ? "#7aff9a" : item ? RARITY_COLORS[item.rarity] : GOLD;
    const label = { text, colour, x: 0, y: 0, w: this.widthOf(text, NAME_FONT) + 10, h: NAME_FONT.size + 4 };
    this.labels.set(loot, label);
    return label;
  }

  private drawPopups(dt: number): void {
    const { popups } = this;
    let kept = 0;
    for (const popup of popups) {
      popup.age += dt;
      if (popup.age > POPUP_TIME) continue;
      popups[kept++] = popup;
      this.context.globalAlpha = Math.min(1, 2 * (POPUP_TIME - popup.age));
      const font = popup.big ? BIG_NUMBER_FONT : NUMBER_FONT;
      this.atFree(popup.x, popup.y + RISE * popup.age, popup.z, this.widthOf(popup.text, font));
      this.text(popup.text, 0, popup.colour, font);
    }
    popups.length = kept;
    this.context.globalAlpha = 1;
  }

  private away(thing: { readonly x: number; readonly z: number }): number {
    return dist(thing, this.v.heroUnit!);
  }

  /** Sets where the next text or bar is drawn: at this point of the world. */
  private at(x: number, y: number, z: number): ScreenPlace {
    const { spot } = this;
    this.host.screenOf(x, y, z, spot);
    spot.x += this.slipX;
    spot.y += this.slipY;
    return spot;
  }

  /** Does the same for a text of this width that reaches so far above and below the point. A text that would be cut or
   * covered there is drawn outside the window. */
  private atFree(x: number, y: number, z: number, wide: number, above = REACH, below = REACH): ScreenPlace {
    const { height, width } = this;
    const spot = this.at(x, y, z);
    const inWindow = spot.x >= 0 && spot.x <= width && spot.y >= above && spot.y + below <= height;
    if (!inWindow || this.isCovered(wide / 2, above, below)) spot.y = -height;
    return spot;
  }

  private isCovered(half: number, above: number, below: number): boolean {
    const { y } = this.spot;
    const x = this.keepIn(half);
    for (const { bottom, left, right, top } of this.coverBoxes!) {
      if (x + half > left && x - half < right && y + below > top && y - above < bottom) return true;
    }
    return false;
  }

  /** Writes a text, and answers where its middle is. */
  private text(text: string, below: number, colour: string, font: Font): number {
    const x = this.keepIn(this.widthOf(text, font) / 2);
    this.write(text, x, this.spot.y + below, colour, font, true);
    return x;
  }

  /** Writes a text round this point. It starts on a whole pixel of the screen, since it would be blurred otherwise. */
  private write(text: string, x: number, y: number, colour: string, font: Font, outlined: boolean): void {
    const { context, ratio } = this;
    const left = Math.round((x - this.widthOf(text, font) / 2) * ratio) / ratio;
    const foot = Math.round((y + MIDDLE * font.size) * ratio) / ratio;
    context.font = font.css;
    if (outlined) {
      context.strokeStyle = OUTLINE;
      context.strokeText(text, left, foot);
    }
    context.fillStyle = colour;
    context.fillText(text, left, foot);
  }

  /** Gives the middle of something this wide, moved so far that the window's edge doesn't cut it. */
  private keepIn(half: number): number {
    return clamp(this.spot.x, half + EDGE, this.width - half - EDGE);
  }

  private widthOf(text: string, { css, widths }: Font): number {
    let width = widths.get(text);
    if (width === undefined) {
      this.context.font = css;
      width = this.context.measureText(text).width;
      widths.set(text, width);
    }
    return width;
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
