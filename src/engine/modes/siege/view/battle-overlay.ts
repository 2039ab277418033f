// Draws what lies over a battle: the bars with names and health, flying texts, dust and banners.
import { translate } from "../../../texts/translate";
import type { DominoSiegeBattle } from "../rules/battle";
import { BOSS, PLAYER } from "../rules/field";
import { BANNER_LIFE, FLOAT_LIFE } from "./effects";
import { SIEGE_VIEW_W } from "./layout";
import type { TextLook } from "./lettering";
import { Phrase, word } from "./phrases";
import type { Scene } from "./scene";

const GOLD = "#ffd23f";
const CAPTION: TextLook = { size: 8, colour: GOLD, align: "left", widest: 120 };
const ROUND: TextLook = { size: 7, colour: "#fff", align: "right" };
const BOSS_NAME: TextLook = { size: 7, colour: "#ff9ec7", align: "left", widest: 94 };
const HEALTH: TextLook = { size: 9, colour: "#fff" };
const RATS: TextLook = { size: 7, colour: "#fff", align: "left", widest: 24 };
const BONUS: TextLook = { size: 7, colour: "#c9f2f4", align: "left" };
const HAND_COUNT: TextLook = { size: 9, colour: "#fff", align: "right" };

const siegeTitle = new Phrase((n) => translate("CERCO {n}", { n }));
const roundTitle = new Phrase((n) => translate("RODADA {n}", { n }));
const rats = new Phrase((hp, most) => `${hp}/${most}`);
const boss = new Phrase((hp, most) => `${hp}/${most}`);
const shield = new Phrase((n) => String(n));
const flag = new Phrase((n) => `+${n}`);
const handCount = new Phrase((n) => String(n));
const BACK_STEP = 5;

export function drawStrips(scene: Scene, battle: DominoSiegeBattle): void {
  const { layout, letters, playback, stage } = scene;
  const { hands, maxHp, round, spec } = battle;
  const siege = spec.mode === "cerco";

  const left = Math.floor(layout.view.x);
  const width = Math.ceil(layout.fieldRight) - left;
  const right = left + width;
  const top = Math.floor(layout.view.y);
  stage.rect("rgba(20,12,24,0.85)", left, top, width, 14 - top);
  stage.rect("#fff", left + 6, 4, 2, 7);
  stage.rect("#fff", left + 10, 4, 2, 7);
  letters.write(siege ? siegeTitle.of(spec.n) : word("DUELO NA PONTE"), left + 26, 7.5, CAPTION);
  letters.write(roundTitle.of(round), right - 6, 7.5, ROUND);

  const [ratsHp, bossHp] = playback.dispHp;
  stage.rect("rgba(20,12,24,0.55)", left, 14, width, 12);
  letters.write(capitals(spec.boss.name), left + 5, 20.5, BOSS_NAME);
  stage.bar(right - 112, 16, 106, bossHp / maxHp[BOSS], "#e2483a");
  letters.write(boss.of(bossHp, maxHp[BOSS]), right - 59, 20.6, HEALTH);

  // The panel below a battle covers the camp's foot.
  const y = siege ? (layout.landscape ? 305 : 301) : 298;
  letters.write(word("RATOS"), left + 5, y + 2, RATS);
  stage.bar(left + 32, y - 3, 70, ratsHp / maxHp[PLAYER], "#e0a322");
  letters.write(rats.of(ratsHp, maxHp[PLAYER]), left + 67, y + 1.6, HEALTH);
  if (battle.shield > 0) {
    stage.picture("sp_escudo", left + 106, y - 4);
    letters.write(shield.of(battle.shield), left + 119, y + 2, BONUS);
  }
  if (battle.flag > 0) {
    stage.picture("sp_bandeira", left + 132, y - 4);
    letters.write(flag.of(battle.flag), left + 145, y + 2, BONUS);
  }

  // In a narrow window, the board would cover the archer on the right tower, so it hangs beside him.
  const covers = siege && spec.towers.length > 1 && right < 280;
  if (covers) drawBossHand(scene, hands[BOSS].length, 186, 5);
  else drawBossHand(scene, hands[BOSS].length, right, 10);
}

/** Draws how many slabs the boss holds: their number and their backs, on a board that hangs from his health bar. */
function drawBossHand({ letters, stage }: Scene, slabs: number, right: number, mostBacks: number): void {
  const backs = Math.min(mostBacks, slabs);
  const left = right - 6 - BACK_STEP * backs;
  const numberW = slabs < 10 ? 9 : 14;
  stage.rect("#1d1430", left - numberW - 2, 26, right - 4 - left + numberW, 14);
  for (let i = 0; i < backs; i++) {
    const x = left + BACK_STEP * i;
    stage.rect("#2f6fd0", x, 28, 4, 9);
    stage.rect("#6fb4ff", x, 28, 4, 1);
    stage.rect(GOLD, x + 1, 31, 2, 3);
  }
  letters.write(handCount.of(slabs), left - 2, 32.5, HAND_COUNT);
}

const inCapitals = new Map<string, string>();

function capitals(key: string): string {
  const text = word(key);
  let capital = inCapitals.get(text);
  if (!capital) {
    capital = text.toUpperCase();
    inCapitals.set(text, capital);
  }
  return capital;
}

// Effects

const FADE = 0.3;
const RISE = 14;
const BANNER_FULL = 32;
const BANNER_GROWS = 0.15;
const BIG = 14;
const SMALL = 8;

/** The looks of flying texts, by colour. There are few colours, so each look is made once and kept. */
const floatLooks = new Map<string, { readonly big: TextLook; readonly small: TextLook }>();
const bannerLooks = new Map<string, TextLook>();

function floatLook(colour: string, big: boolean): TextLook {
  let looks = floatLooks.get(colour);
  if (!looks) {
    looks = { big: { size: BIG, colour, widest: 206 }, small: { size: SMALL, colour, widest: 206 } };
    floatLooks.set(colour, looks);
  }
  return big ? looks.big : looks.small;
}

function bannerLook(colour: string): TextLook {
  let look = bannerLooks.get(colour);
  if (!look) {
    look = { size: 16, colour, widest: 200 };
    bannerLooks.set(colour, look);
  }
  return look;
}

export function drawEffects({ letters, playback, screen }: Scene): void {
  const { floats, parts } = playback.effects;
  for (const { colour, life, max, size, x, y } of parts) {
    if (life < 0) continue;
    screen.context.globalAlpha = 1 - life / max;
    screen.rect(colour, x, y, size, size);
  }
  screen.context.globalAlpha = 1;
  for (const { big, colour, t, text, x, y } of floats) {
    const alpha = Math.min(1, (FLOAT_LIFE - t) / FADE);
    letters.write(text, x, y - RISE * t, floatLook(colour, big), alpha);
  }
}

/** Must be drawn last, over everything else. */
export function drawBanner({ layout, letters, playback, screen }: Scene, { spec }: DominoSiegeBattle): void {
  const { banner } = playback.effects;
  if (!banner) return;
  const { colour, t, text } = banner;
  const middle = spec.mode === "ponte" ? 140 : 190;
  const h = BANNER_FULL * Math.min(1, t / BANNER_GROWS);
  const alpha = Math.min(1, (BANNER_LIFE - t) / FADE);
  screen.context.globalAlpha = alpha;
  const left = layout.view.x;
  const width = layout.fieldRight - left;
  screen.rect("rgba(110,20,30,0.92)", left, middle - h / 2, width, h);
  screen.rect(GOLD, left, middle - h / 2, width, 1);
  screen.rect(GOLD, left, middle + h / 2 - 1, width, 1);
  screen.context.globalAlpha = 1;
  letters.write(text, SIEGE_VIEW_W / 2, middle, bannerLook(colour), alpha, Math.min(1, h / BANNER_FULL));
}
