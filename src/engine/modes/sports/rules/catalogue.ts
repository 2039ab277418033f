// The nine sports: their teams, their ways of counting, what the player can choose, and their texts.
import type { CountKind } from "./match-host";
import type { RosterChar } from "./roster";

export const SPORT_IDS = [
  "volley",
  "soccer",
  "basket",
  "tennis",
  "pingpong",
  "badminton",
  "hockey",
  "dodgeball",
  "bowling",
] as const;
export type SportId = (typeof SPORT_IDS)[number];

export type Scoring = "rally" | "pingpong" | "tennis" | "goals" | "basket" | "bowling";
export type CourtView = "side" | "back";

/** What a button does while the player doesn't have the ball. `both` names its two uses for lists that show them
 * together. */
interface WithoutLabel {
  readonly does: string;
  readonly both: string;
}

export type AthleteValue = keyof Pick<RosterChar, "speed" | "jump" | "power" | "control">;

export type TouchButton = "hit" | "jump" | "dive" | "special";

/** The labels of the touch buttons. A sport only has the buttons that are named here. */
interface TouchLabels extends Partial<Readonly<Record<TouchButton, string>>> {
  readonly hit: string;
  /** Other labels for buttons that do something else while the player doesn't have the ball. */
  readonly without?: Partial<Readonly<Record<TouchButton, WithoutLabel>>>;
  /** Buttons that are of use only while the player has the ball, or only while he doesn't. */
  readonly only?: Partial<Readonly<Record<TouchButton, "with" | "without">>>;
}

export interface SportDef {
  readonly icon: string;
  readonly name: string;
  /** The id of the level that plays this sport. */
  readonly level: string;
  /** The sizes of a team that the player can choose. The first is the default. */
  readonly sizes: readonly number[];
  readonly cupSize: number;
  readonly scoring: Scoring;
  /** The targets of a set or match that the player can choose. */
  readonly points: readonly number[];
  readonly pointsDef: number;
  readonly pointsLabel: string;
  /** A match goes to the winner of most of this many sets. The list is empty for sports without sets. */
  readonly sets: readonly number[];
  /** The athletes' values that make a difference in this sport. */
  readonly values: readonly AthleteValue[];
  /** True when the jump button strikes, since nobody jumps in this sport. */
  readonly spaceHits: boolean;
  readonly dive: boolean;
  /** The views that the player can choose. The first is the default. Two players who play against each other see the
   * court from the side, if the sport has that view. */
  readonly views: readonly [CourtView, ...CourtView[]];
  /** Half the length and half the width of what the camera must show. */
  readonly area: readonly [x: number, z: number];
  /** The height of the athletes, as a share of the usual one. */
  readonly scale: number;
  /** `{n}` in it stands for the points that the player has chosen. */
  readonly rules: string;
  readonly touch: TouchLabels;
  /** What one player's keys do, and those of two. The keys' names are filled in. */
  readonly keys1: string;
  readonly keys2: string;
  /** The same for players without mates, where their keys do something else. */
  readonly alone?: { readonly keys1: string; readonly keys2: string };
  /** The text that asks a person to serve. It is empty for sports without a serve. */
  readonly serve: string;
  /** The rows of the results table. */
  readonly stats: readonly (readonly [label: string, kind: CountKind])[];
  /** True when the longest rally counts as a record. */
  readonly rally: boolean;
}

/** The label of buttons that pass. An athlete without a mate shoots instead. */
export const PASS = "Passe";
const TEAM_KEYS_2P =
  "J1: {ways1} · {hit1} chuta/arremessa · {jump1} passa · {dive1} carrinho/roubo   |   J2: {ways2} · {hit2} chuta · {jump2} passa · {dive2} carrinho";
const PINGPONG_KEYS_1P =
  "{ways} andam · {hits} ou clique: bater (bola alta = cortada) · {special}: bola cortada";
const PINGPONG_KEYS_2P =
  "J1: {ways1} anda · {hits1} bate · {special1} cortada   |   J2: {ways2} · {hits2} bate · {special2} cortada";

export const SPORTS_CATALOGUE: Readonly<Record<SportId, SportDef>> = {
  volley: {
    icon: "🏐",
    name: "Vôlei de praia",
    level: "volei",
    sizes: [2, 1],
    cupSize: 2,
    scoring: "rally",
    points: [7, 11, 15, 21],
    pointsDef: 11,
    pointsLabel: "Pontos por set",
    sets: [1, 3],
    values: ["speed", "jump", "power", "control"],
    spaceHits: false,
    dive: true,
    views: ["side", "back"],
    area: [8.6, 4.4],
    scale: 1,
    rules: "Não deixe a bola cair do seu lado! Até 3 toques por time; pule perto da rede para cortar.",
    touch: { hit: "Bater", jump: "Pular (salto)", dive: "Mergulho" },
    keys1: "{ways} andam · {jump} pula · {hit} ou clique: bater (no ar = cortada) · {dive}: mergulho",
    keys2:
      "J1: {ways1} · {jump1} pula · {hit1} bate · {dive1} mergulha   |   J2: {ways2} · {jump2} pula · {hit2} bate · {dive2} mergulha",
    serve: "aperte BATER para sacar (pulando = saque viagem)",
    stats: [
      ["Cortadas (vôlei)", "spike"],
      ["Bloqueios", "block"],
      ["Aces", "ace"],
      ["Mergulhos", "dive"],
    ],
    rally: true,
  },
  pingpong: {
    icon: "🏓",
    name: "Pingue-pongue",
    level: "pingpong",
    sizes: [1],
    cupSize: 1,
    scoring: "pingpong",
    points: [11, 21],
    pointsDef: 11,
    pointsLabel: "Pontos por set",
    sets: [1, 3, 5],
    values: ["speed", "power", "control"],
    spaceHits: true,
    dive: false,
    views: ["back", "side"],
    area: [4.6, 3],
    scale: 0.92,
    rules: "Rebata depois de UM quique do seu lado. {n} pontos, com 2 de diferença.",
    touch: { hit: "Bater", special: "Cortada" },
    keys1: PINGPONG_KEYS_1P,
    keys2: PINGPONG_KEYS_2P,
    serve: "aperte BATER para sacar",
    stats: [
      ["Cortadas", "smash"],
      ["Aces", "ace"],
    ],
    rally: true,
  },
  soccer: {
    icon: "⚽",
    name: "Futebol",
    level: "futebol",
    sizes: [3, 2],
    cupSize: 3,
    scoring: "goals",
    points: [3, 5, 7],
    pointsDef: 5,
    pointsLabel: "Gols para vencer",
    sets: [],
    values: ["speed", "power", "control"],
    spaceHits: false,
    dive: true,
    views: ["side", "back"],
    area: [10.4, 6.2],
    scale: 1,
    rules: "Campo cercado, a bola nunca sai! Conduza, passe e chute no gol. Sem a bola, dê o carrinho.",
    touch: {
      hit: "Chutar",
      jump: PASS,
      dive: "Carrinho",
      without: { hit: { does: "Carrinho", both: "Chutar / carrinho" } },
      only: { jump: "with" },
    },
    keys1: "{ways} andam · {hit} ou clique: chutar (sem a bola: carrinho) · {jump}: passe · {dive}: carrinho",
    keys2: TEAM_KEYS_2P,
    serve: "",
    stats: [
      ["Gols", "goal"],
      ["Chutes", "shot"],
      ["Passes", "pass"],
      ["Desarmes", "tackle"],
    ],
    rally: false,
  },
  tennis: {
    icon: "🎾",
    name: "Tênis",
    level: "tenis",
    sizes: [1],
    cupSize: 1,
    scoring: "tennis",
    points: [2, 3, 4, 6],
    pointsDef: 3,
    pointsLabel: "Games por set",
    sets: [1, 3],
    values: ["speed", "power", "control"],
    spaceHits: true,
    dive: false,
    views: ["back", "side"],
    area: [8.4, 4.6],
    scale: 1,
    rules: "Saque na diagonal, dentro do quadrado. Rebata no ar ou depois de UM quique. 15, 30, 40, game!",
    touch: { hit: "Bater", special: "Balão" },
    keys1: "{ways} andam · {hits} ou clique: bater (bola alta = smash) · {special}: balão",
    keys2:
      "J1: {ways1} anda · {hits1} bate · {special1} balão   |   J2: {ways2} · {hits2} bate · {special2} balão",
    serve: "aperte BATER para sacar",
    stats: [
      ["Aces", "ace"],
      ["Smashes", "smash"],
    ],
    rally: true,
  },
  basket: {
    icon: "🏀",
    name: "Basquete",
    level: "basquete",
    sizes: [2, 1, 3],
    cupSize: 2,
    scoring: "basket",
    points: [11, 15, 21],
    pointsDef: 11,
    pointsLabel: "Pontos para vencer",
    sets: [],
    values: ["speed", "jump", "control"],
    spaceHits: false,
    dive: true,
    views: ["side", "back"],
    area: [9.6, 5.8],
    scale: 1,
    rules: "Drible até a cesta e arremesse! De fora do arco vale 3. Pule para dar toco e pegar o rebote.",
    touch: {
      hit: "Arremessar (basquete)",
      jump: PASS,
      dive: "Arrancada (basquete)",
      without: {
        hit: { does: "Roubar", both: "Arremessar / roubar" },
        jump: { does: "Pular (salto)", both: "Passe / pulo" },
        dive: { does: "Roubar", both: "Arrancada / roubo" },
      },
    },
    keys1:
      "{ways} andam · {hit} ou clique: arremessar (sem a bola: roubar) · {jump}: passe/pular · {dive}: arrancada",
    keys2: TEAM_KEYS_2P,
    alone: {
      keys1:
        "{ways} andam · {hit} ou clique: arremessar (sem a bola: roubar) · {jump}: pular · {dive}: arrancada",
      keys2:
        "J1: {ways1} · {hit1} arremessa · {jump1} pula · {dive1} rouba   |   J2: {ways2} · {hit2} arremessa · {jump2} pula · {dive2} rouba",
    },
    serve: "",
    stats: [
      ["Cestas", "goal"],
      ["Cestas de 3", "three"],
      ["Enterradas", "dunk"],
      ["Tocos", "block"],
      ["Roubos", "steal"],
    ],
    rally: false,
  },
  badminton: {
    icon: "🏸",
    name: "Badminton",
    level: "badminton",
    sizes: [1],
    cupSize: 1,
    scoring: "rally",
    points: [11, 15, 21],
    pointsDef: 15,
    pointsLabel: "Pontos por set",
    sets: [1, 3],
    values: ["speed", "power", "control"],
    spaceHits: true,
    dive: false,
    views: ["back", "side"],
    area: [6.2, 4],
    scale: 1,
    rules:
      "A peteca não pode cair do seu lado! Ela sai rápida e cai devagar. Pontuação corrida: quem ganha o ponto saca.",
    touch: { hit: "Bater", special: "Clear" },
    keys1: "{ways} andam · {hits} ou clique: bater (peteca alta = smash) · {special}: clear (alto e fundo)",
    keys2:
      "J1: {ways1} anda · {hits1} bate · {special1} clear   |   J2: {ways2} · {hits2} bate · {special2} clear",
    serve: "aperte BATER para sacar (na diagonal)",
    stats: [
      ["Smashes", "smash"],
      ["Aces", "ace"],
    ],
    rally: true,
  },
  hockey: {
    icon: "🏒",
    name: "Hóquei na lagoa",
    level: "hoquei",
    sizes: [3, 2],
    cupSize: 3,
    scoring: "goals",
    points: [3, 5, 7],
    pointsDef: 5,
    pointsLabel: "Gols para vencer",
    sets: [],
    values: ["speed", "power", "control"],
    spaceHits: false,
    dive: true,
    views: ["side", "back"],
    area: [9.2, 5.2],
    scale: 1,
    rules:
      "Lagoa congelada, sem goleiro! Os patins escorregam: freie antes. Dá para passar por trás do golzinho. Sem o disco, dê o tranco.",
    touch: {
      hit: "Chutar",
      jump: PASS,
      dive: "Tranco",
      without: { hit: { does: "Tranco", both: "Chutar / tranco" } },
      only: { jump: "with", dive: "without" },
    },
    keys1: "{ways} patinam · {hit} ou clique: chutar (sem o disco: tranco) · {jump}: passe · {dive}: tranco",
    keys2: TEAM_KEYS_2P,
    serve: "",
    stats: [
      ["Gols", "goal"],
      ["Chutes", "shot"],
      ["Passes", "pass"],
      ["Trancos", "tackle"],
    ],
    rally: false,
  },
  dodgeball: {
    icon: "🔥",
    name: "Queimada",
    level: "queimada",
    sizes: [3, 2],
    cupSize: 3,
    scoring: "goals",
    points: [1, 2, 3],
    pointsDef: 2,
    pointsLabel: "Rodadas para vencer",
    sets: [],
    values: ["speed", "power", "control"],
    spaceHits: false,
    dive: true,
    views: ["side", "back"],
    area: [10, 5.4],
    scale: 1,
    rules:
      "Acerte os rivais com a bola para queimar! Queimado vai para o cemitério, atrás do outro time, e volta se queimar alguém de lá. Agarre a bola no ar para se defender.",
    touch: {
      hit: "Arremessar",
      jump: PASS,
      dive: "Esquivar",
      without: { hit: { does: "Agarrar", both: "Arremessar / agarrar" } },
      only: { jump: "with", dive: "without" },
    },
    keys1:
      "{ways} andam · {hit} ou clique: arremessar (sem a bola: agarrar) · {jump}: passe · {dive}: esquivar",
    keys2:
      "J1: {ways1} · {hit1} arremessa/agarra · {jump1} passa · {dive1} esquiva   |   J2: {ways2} · {hit2} arremessa · {jump2} passa · {dive2} esquiva",
    serve: "",
    stats: [
      ["Queimados", "burn"],
      ["Defesas", "catch"],
      ["Esquivas", "dodge"],
      ["Voltas do cemitério", "back"],
    ],
    rally: false,
  },
  bowling: {
    icon: "🎳",
    name: "Boliche",
    level: "boliche",
    sizes: [1],
    cupSize: 1,
    scoring: "bowling",
    points: [3, 5, 10],
    pointsDef: 5,
    pointsLabel: "Frames",
    sets: [],
    values: [],
    spaceHits: true,
    dive: false,
    views: ["back"],
    area: [7.2, 2.6],
    scale: 1,
    rules:
      "Derrube os 10 pinos! Escolha o lugar, trave a seta e acerte a força. Strike vale as 2 bolas seguintes, spare a seguinte.",
    touch: { hit: "Jogar (boliche)" },
    keys1: "{sides}: lugar · {hits} ou clique: trava a seta, depois a força · rolando, {sides} dão efeito",
    keys2: "J1: {sides1} lugar e efeito · {hits1} joga   |   J2: {sides2} lugar e efeito · {hits2} joga",
    serve: "BATER trava a seta, BATER de novo joga (rolando, o direcional dá efeito)",
    stats: [
      ["Strikes", "strike"],
      ["Spares", "spare"],
      ["Canaletas", "gutter"],
    ],
    rally: false,
  },
};
