// The settings page of the sports.
import { STRENGTH_NAMES } from "../../kit/board/board-texts";
import { STRENGTHS } from "../../kit/board/strength";
import {
  makeSettingsPage,
  type SettingsItem,
  type SettingsRecord,
  switchItem,
} from "../../kit/settings-page";
import { translate } from "../../texts/translate";
import { loadCup, type SportsPrefs, setSportsPref, sportStats, sportsPrefs } from "./records";
import { SPORT_IDS, SPORTS_CATALOGUE } from "./rules/catalogue";

type Switch = { [K in keyof SportsPrefs]: SportsPrefs[K] extends boolean ? K : never }[keyof SportsPrefs];

const BALL_SPEEDS = [
  ["slow", "Lenta"],
  ["normal", "Normal"],
  ["fast", "Rápida"],
] as const;

function name(key: "name" | "name2", label: string, hint: string): SettingsItem {
  return {
    kind: "name",
    label,
    hint,
    get: () => sportsPrefs()[key],
    set: (text) => setSportsPref(key, text),
  };
}

function choice<K extends "level" | "ball">(
  key: K,
  label: string,
  choices: readonly (readonly [SportsPrefs[K], string])[],
): SettingsItem {
  return {
    kind: "choice",
    label,
    choices,
    get: () => sportsPrefs()[key],
    set: (value) => setSportsPref(key, value as SportsPrefs[K]),
  };
}

function toggle(key: Switch, label: string): SettingsItem {
  return switchItem(
    label,
    () => sportsPrefs()[key],
    (on) => setSportsPref(key, on),
  );
}

const ITEMS: readonly SettingsItem[] = [
  name("name", "Seu nome", "Jogador 1"),
  name("name2", "Nome do jogador 2", "Jogador 2"),
  choice(
    "level",
    "Dificuldade da máquina",
    STRENGTHS.map((level) => [level, STRENGTH_NAMES[level]] as const),
  ),
  choice("ball", "Velocidade da bola", BALL_SPEEDS),
  toggle("autoHit", "Raquete (tênis, pingue-pongue, badminton): rebater sozinho"),
  toggle("marker", "Mostrar onde a bola vai cair"),
  toggle("shake", "Tremer a tela nas cortadas"),
];

function records(achievements: SettingsRecord): SettingsRecord[] {
  const sports = SPORT_IDS.map((sport) => {
    const { played, wins, losses } = sportStats(sport);
    const { icon, name: title } = SPORTS_CATALOGUE[sport];
    return { value: played > 0 ? `${wins}·${losses}` : "—", icon, label: translate(title) };
  });
  const cups = SPORT_IDS.reduce((sum, sport) => sum + loadCup(sport).titles, 0);
  return [
    ...sports,
    { value: cups > 0 ? String(cups) : "—", icon: "🏆", label: translate("Copas ganhas") },
    { ...achievements, icon: "⭐" },
  ];
}

export const SPORTS_SETTINGS = makeSettingsPage("sp-settings", () => ITEMS, records, "icone_volei");
