// What each event of the rules makes the player hear, see and read, and what it counts for achievements.
import { Vector3 } from "three";
import type { ModeHost } from "../../contracts/mode";
import { translate } from "../../texts/translate";
import { type Plat3dEvent, type Plat3dRun, takenCheeses } from "./rules/run";

type Amount = number | ((amount: number) => number);

interface Effects {
  /** The sound, and the engine's sound that replaces it in games without it. */
  readonly sound?: readonly [clip: string, fallback: string];
  readonly vol?: Amount;
  readonly pitch?: Amount;
  readonly burst?: readonly [colour: string, count: number];
  /** How far above its place the burst of particles begins. */
  readonly lift?: number;
  readonly toast?: readonly [text: string, colour: string];
  readonly counter?: string;
  readonly shake?: number;
}

const GOLD = "#ffd23a";
const higherEachTime = (jump: number) => 1 + 0.15 * jump;

const EFFECTS: Readonly<Record<Plat3dEvent["what"], Effects>> = {
  jump: { sound: ["sp_jump", "jump"], pitch: higherEachTime },
  thirdJump: { sound: ["p3_jump3", "jump"], pitch: higherEachTime },
  longJump: { sound: ["p3_long", "dash"] },
  spin: { sound: ["p3_spin", "dash"] },
  pound: { sound: ["p3_pound", "land"], burst: ["#e8dcc0", 18], shake: 0.35 },
  land: { sound: ["sp_land", "land"], vol: (impact) => (impact > 6 ? Math.min(1, impact / 20) : 0) },
  head: { sound: ["p3_head", "land"], vol: 0.5 },
  heartOut: { sound: ["p3_box", "heart"] },
  coin: {
    sound: ["p3_coin", "crystal"],
    pitch: (coins) => 1 + 0.04 * (coins % 5),
    burst: [GOLD, 6],
    counter: "land_coins",
  },
  life: { sound: ["p3_1up", "heart"], toast: ["+1 vida!", "#7aff8a"] },
  heart: { sound: ["p3_heart", "heart"] },
  cheese: { sound: ["p3_cheese", "crystal"], burst: ["#fff3a0", 30], counter: "land_cheeses" },
  spring: { sound: ["p3_spring", "bounce"] },
  check: { sound: ["p3_check", "checkpoint"], toast: ["Ponto de controle!", GOLD] },
  stomp: { sound: ["p3_stomp", "bounce"], burst: ["#ffffff", 12], lift: 0.4, counter: "land_stomps" },
  hurt: { sound: ["p3_hurt", "hurt"], shake: 0.25 },
  death: { sound: ["p3_die", "death"] },
  respawn: { toast: ["Vidas: {n}", "#ffb0a0"] },
  flag: { sound: ["p3_flag", "portal"], toast: ["Chegada!", GOLD], counter: "land_levels" },
  flagTop: { sound: ["p3_flag", "portal"], toast: ["No topo do mastro!", GOLD], counter: "land_levels" },
  allCheese: { counter: "land_all_cheese" },
  complete: {},
  gameover: {},
};

type Shower = Pick<ModeHost, "sfx" | "burst" | "toast" | "achieve" | "shake">;

const place = new Vector3();
const resolved = (value: Amount = 1, amount: number) => (typeof value === "number" ? value : value(amount));

export function showEvent(host: Shower, run: Plat3dRun, { amount, at, what }: Plat3dEvent): void {
  const { burst, counter, lift = 0, pitch, shake, sound, toast, vol } = EFFECTS[what];
  const volume = resolved(vol, amount);
  if (sound && volume > 0) {
    host.sfx(
      sound[0],
      { ...(vol !== undefined && { vol: volume }), pitch: resolved(pitch, amount) },
      sound[1],
    );
  }
  if (burst) host.burst(place.set(at[0], at[1] + lift, at[2]), ...burst);
  if (toast) host.toast(translate(toast[0], { n: amount }), toast[1]);
  if (what === "cheese") {
    const { length } = run.objects.cheeses;
    host.toast(`${translate("Queijo Dourado!")} ${takenCheeses(run).length}/${length}`, GOLD);
  }
  if (counter) host.achieve(counter);
  if (shake) host.shake(shake);
}
