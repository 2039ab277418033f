// The weapons, and what can be bought. Names and infos are source texts.

export interface Weapon {
  readonly name: string;
  readonly dmg: number;
  /** How many times more damage a hit on the head does. */
  readonly head: number;
  /** Seconds between two shots. */
  readonly rate: number;
  readonly pellets: number;
  readonly mag: number;
  readonly reserve: number;
  readonly reload: number;
  /** Distance beyond which the damage becomes less, down to the share `falloffMin`. */
  readonly range: number;
  readonly falloffMin: number;
  /** Whether the weapon fires as long as the trigger is held. */
  readonly auto: boolean;
  /** Half the angle in radians within which shots scatter: when standing, and below, what running and each shot
   * add. */
  readonly spread: number;
  readonly moveSpread: number;
  readonly bloom: number;
  /** The view's angle in degrees while aiming. */
  readonly zoomFov: number;
  readonly scope: boolean;
  /** Factor of the carrier's speed. */
  readonly speed: number;
  readonly sound: string;
  readonly tracer: string;
}

export const STRIKE_WEAPONS = {
  pistola: {
    name: "Pistola Ricota",
    dmg: 26,
    head: 3,
    rate: 0.17,
    pellets: 1,
    mag: 12,
    reserve: 36,
    reload: 1.5,
    range: 25,
    falloffMin: 0.8,
    auto: false,
    spread: 0.008,
    moveSpread: 0.03,
    bloom: 0.012,
    zoomFov: 55,
    scope: false,
    speed: 1,
    sound: "rf_pistol",
    tracer: "#ffe9a0",
  },
  smg: {
    name: "Ratatá SMG",
    dmg: 22,
    head: 2.5,
    rate: 0.075,
    pellets: 1,
    mag: 25,
    reserve: 75,
    reload: 2.2,
    range: 18,
    falloffMin: 0.75,
    auto: true,
    spread: 0.02,
    moveSpread: 0.025,
    bloom: 0.006,
    zoomFov: 55,
    scope: false,
    speed: 1,
    sound: "rf_smg",
    tracer: "#ffe9a0",
  },
  escopeta: {
    name: "Escopeta Parmesão",
    dmg: 15,
    head: 2,
    rate: 0.9,
    pellets: 9,
    mag: 6,
    reserve: 24,
    reload: 2.4,
    range: 8,
    falloffMin: 0.35,
    auto: false,
    spread: 0.075,
    moveSpread: 0.02,
    bloom: 0,
    zoomFov: 60,
    scope: false,
    speed: 0.95,
    sound: "rf_shotgun",
    tracer: "#ffd27a",
  },
  rifle: {
    name: "Rifle Cheddar",
    dmg: 38,
    head: 4,
    rate: 0.1,
    pellets: 1,
    mag: 25,
    reserve: 75,
    reload: 2.5,
    range: 45,
    falloffMin: 0.85,
    auto: true,
    spread: 0.004,
    moveSpread: 0.06,
    bloom: 0.009,
    zoomFov: 45,
    scope: false,
    speed: 0.92,
    sound: "rf_rifle",
    tracer: "#fff3c0",
  },
  sniper: {
    name: "Sniper Gorgonzola",
    dmg: 150,
    head: 1.6,
    rate: 1.4,
    pellets: 1,
    mag: 5,
    reserve: 10,
    reload: 3.4,
    range: 99,
    falloffMin: 1,
    auto: false,
    spread: 0.06,
    moveSpread: 0.12,
    bloom: 0,
    zoomFov: 18,
    scope: true,
    speed: 0.85,
    sound: "rf_sniper",
    tracer: "#bfe9ff",
  },
} as const satisfies Record<string, Weapon>;

export type WeaponId = keyof typeof STRIKE_WEAPONS;
/** What can beat an agent. */
export type KillerId = WeaponId | "granada" | "cheesebomb";

/** The goods in the order of the menu and of its number keys. */
export const STRIKE_SHOP = [
  { id: "smg", price: 950, name: "Ratatá SMG", info: "Rápida, perto" },
  { id: "escopeta", price: 1300, name: "Escopeta Parmesão", info: "Bem de perto" },
  { id: "rifle", price: 2900, name: "Rifle Cheddar", info: "Todo alcance" },
  { id: "sniper", price: 4500, name: "Sniper Gorgonzola", info: "Um tiro, longe" },
  { id: "colete", price: 400, name: "Colete leve", info: "+25 escudo" },
  { id: "colete_pesado", price: 1000, name: "Colete pesado", info: "+50 escudo" },
  { id: "granada", price: 300, name: "Granada de queijo", info: "Explode e quebra caixas" },
] as const;

export type ShopItemId = (typeof STRIKE_SHOP)[number]["id"];
