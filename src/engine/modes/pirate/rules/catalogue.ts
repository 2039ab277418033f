// The tables of the pirate game: upgrades and prices, powers, foes, escort boats and bosses.

export const PIRATE_UPGRADES = {
  dmg: { icon: "💥", name: "Canhões", text: "+dano por bala", max: 8, base: 60 },
  rate: { icon: "⚡", name: "Cadência", text: "atira mais rápido", max: 8, base: 70 },
  hull: { icon: "❤️", name: "Casco", text: "+1 coração", max: 3, base: 250 },
  magnet: { icon: "🧲", name: "Ímã", text: "puxa moedas de mais longe", max: 6, base: 80 },
  power: { icon: "⏳", name: "Poderes", text: "poderes duram mais", max: 6, base: 90 },
  coin: { icon: "🪙", name: "Moeda de ouro", text: "cada moeda vale mais", max: 5, base: 150 },
} as const;
export type UpgradeKey = keyof typeof PIRATE_UPGRADES;
export const UPGRADE_KEYS = Object.keys(PIRATE_UPGRADES) as UpgradeKey[];

/** The price of the next level when the player owns `level` levels. */
export function upgradePrice(key: UpgradeKey, level: number): number {
  return Math.round(PIRATE_UPGRADES[key].base * 1.65 ** level);
}

export const MAX_BUOYS = 5;

export function buoyPrice(owned: number): number {
  return 400 + 150 * owned;
}

/** A power of 0 seconds works once, at the moment when it is taken. The weights are the chances to be in a bottle. */
export const PIRATE_POWERS = {
  triple: { icon: "🔥", colour: "#ffb43a", name: "Tiro Triplo", seconds: 8, weight: 0.3 },
  shield: { icon: "🛡️", colour: "#7af0ff", name: "Escudo", seconds: 6, weight: 0.24 },
  magnet: { icon: "🧲", colour: "#ff6ad5", name: "Ímã", seconds: 10, weight: 0.24 },
  bomb: { icon: "💣", colour: "#ff5a3a", name: "Bomba", seconds: 0, weight: 0.1 },
  fleet: { icon: "⛵", colour: "#7affb0", name: "Frota", seconds: 0, weight: 0.12 },
} as const;
export type PowerKey = keyof typeof PIRATE_POWERS;
export const POWER_KEYS = Object.keys(PIRATE_POWERS) as PowerKey[];

export const TIMED_POWERS = ["triple", "shield", "magnet"] as const satisfies readonly PowerKey[];
export type TimedPower = (typeof TIMED_POWERS)[number];

/** `gheart` is the gold heart. */
export type PickupKind = "coin" | "chest" | "bottle" | "buoy" | "heart" | "gheart";

export type FoeTier = 0 | 1 | 2;

/** Foes from the small boat to the big ship. `speed`, `keepOff` and `shotSpeed` belong to the open sea of the survivor
 * variant, `laneSpeed` and `laneReload` to the run variant, where a reload of 0 means that the boat has no
 * cannons. */
export const FOE_TIERS = [
  {
    model: "boat_small",
    openSeaModels: ["boat_small", "ship_light", "boat_small"],
    size: 3,
    hp: 2,
    r: 1.3,
    laneSpeed: 3,
    laneReload: 0,
    speed: 4.4,
    keepOff: 9,
    reload: 3.2,
    shotSpeed: 12,
    coins: 2,
    blast: 1,
  },
  {
    model: "boat_large",
    openSeaModels: ["boat_large", "ship_light", "boat_large"],
    size: 3.6,
    hp: 5,
    r: 1.6,
    laneSpeed: 1.5,
    laneReload: 2.4,
    speed: 3.4,
    keepOff: 14,
    reload: 2.4,
    shotSpeed: 15,
    coins: 4,
    blast: 1,
  },
  {
    model: "ship_dark",
    openSeaModels: ["ship_dark", "ship_dark", "ship_light"],
    size: 6.5,
    hp: 16,
    r: 2.6,
    laneSpeed: 0.5,
    laneReload: 1.8,
    speed: 2.6,
    keepOff: 18,
    reload: 1.8,
    shotSpeed: 16,
    coins: 9,
    blast: 2,
  },
] as const;

export const ROCK_MODELS = [
  "formation_rock",
  "formationLarge_rock",
  "formation_stone",
  "formationLarge_stone",
] as const;
export const WRECK_MODEL = "ship_wreck";

export const ESCORT_KINDS = {
  gunner: {
    icon: "💥",
    colour: "#ff7a3a",
    name: "Canhoneiro",
    hearts: 2,
    seconds: 22,
    model: "ship_light",
    size: 3.1,
    walkers: 3,
  },
  guard: {
    icon: "🛡️",
    colour: "#7af0ff",
    name: "Guardião",
    hearts: 3,
    seconds: 22,
    model: "boat_large",
    size: 2.8,
    walkers: 2,
  },
  collector: {
    icon: "🧲",
    colour: "#ffd23f",
    name: "Coletor",
    hearts: 2,
    seconds: 26,
    model: "boat_small",
    size: 2.2,
    walkers: 1,
  },
  medic: {
    icon: "✚",
    colour: "#5dff9a",
    name: "Médico",
    hearts: 2,
    seconds: 24,
    model: "boat_large",
    size: 2.5,
    walkers: 2,
  },
} as const;
export type EscortKind = keyof typeof ESCORT_KINDS;
export const ESCORT_KEYS = Object.keys(ESCORT_KINDS) as EscortKind[];

/** Places beside the ship. The one straight ahead belongs to the guard alone. */
export const ESCORT_SLOTS = [
  { x: 4.2, z: 1.8 },
  { x: -4.2, z: 1.8 },
  { x: 0, z: -7 },
  { x: 3.4, z: -3.6 },
  { x: -3.4, z: -3.6 },
] as const;
export const GUARD_SLOT = 2;

export const BOSS_NAMES = [
  "Capitão Bigode",
  "Almirante Garra",
  "Barba-Ruiva",
  "Rainha das Marés",
  "Kraken de Ferro",
] as const;
export const BOSS_MODEL = "ship_dark";
export const BOSS_SIZE = 17;
