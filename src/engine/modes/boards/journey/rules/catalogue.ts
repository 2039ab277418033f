// All pieces, cheeses, tricks and heroes of the journey. Their order must stay, since the seeded draws of stored runs
// depend on it. The texts are the keys of their translations.

interface PieceEntry {
  readonly name: string;
  readonly desc: string;
  /** The piece's letter in a stop's rows and in the effects of events. */
  readonly letter: string;
  /** Price in crumbs. */
  readonly price: number;
}

/** By the code of a piece on the board. */
export const JOURNEY_PIECES: Readonly<Record<number, PieceEntry>> = {
  1: {
    letter: "p",
    name: "Peão",
    price: 8,
    desc: "Anda 1 para a frente (2 na primeira vez) e captura na diagonal. Na última fileira vira dama — e continua dama no exército!",
  },
  2: { letter: "n", name: "Cavalo", price: 18, desc: "Pula em L, por cima de tudo (até das pedras)." },
  3: { letter: "b", name: "Bispo", price: 18, desc: "Anda quanto quiser na diagonal." },
  4: { letter: "r", name: "Torre", price: 26, desc: "Anda quanto quiser em linha reta." },
  5: { letter: "q", name: "Dama", price: 48, desc: "Anda quanto quiser em qualquer direção." },
  6: {
    letter: "k",
    name: "Rei",
    price: 0,
    desc: "Anda 1 casa. Se levar xeque-mate, a batalha está perdida.",
  },
  7: {
    letter: "j",
    name: "Rato Ninja",
    price: 28,
    desc: "Pula em L como o cavalo e também anda 1 casa na diagonal.",
  },
  8: {
    letter: "a",
    name: "Rata Arqueira",
    price: 26,
    desc: "Anda 1 casa em linha reta. Atira em quem estiver a 2 casas em linha reta (com a do meio livre) sem sair do lugar.",
  },
  9: {
    letter: "m",
    name: "Rato Mago",
    price: 24,
    desc: "Anda até 2 casas na diagonal ou TROCA de lugar com uma peça amiga do lado (menos rei e mago).",
  },
  10: {
    letter: "h",
    name: "Hamster Escudo",
    price: 20,
    desc: "Anda 1 casa para qualquer lado. Peão nenhum consegue capturá-lo.",
  },
  11: {
    letter: "x",
    name: "Esquilo Bombardeiro",
    price: 16,
    desc: "Anda 1 casa em linha reta e captura também na diagonal. Quando é capturado, EXPLODE e leva junto as peças em volta (menos os reis).",
  },
  12: {
    letter: "t",
    name: "Toupeira",
    price: 24,
    desc: "Anda até 3 casas em linha reta passando POR BAIXO de tudo (pula peças e pedras).",
  },
};

export const PIECE_BY_LETTER: ReadonlyMap<string, number> = new Map(
  Object.entries(JOURNEY_PIECES).map(([code, { letter }]) => [letter, Number(code)]),
);

interface Entry {
  readonly name: string;
  readonly icon: string;
  readonly desc: string;
}

/** Cheeses. Each works for the whole run. */
export const JOURNEY_CHEESES = {
  parmesao: {
    name: "Parmesão Antigo",
    icon: "🧀",
    desc: "Em cada batalha, um peão seu começa como cavalo.",
  },
  suico: {
    name: "Queijo Suíço",
    icon: "🕳️",
    desc: "Seus peões também andam 1 casa para o lado (pelos furinhos).",
  },
  cheddar: { name: "Cheddar Dourado", icon: "🟧", desc: "Seus peões viram dama uma fileira antes." },
  mussarela: { name: "Mussarela Elástica", icon: "🤸", desc: "Seu rei também pula em L para fugir." },
  brie: { name: "Brie da Sorte", icon: "🍀", desc: "+50% de migalhas em cada vitória." },
  gorgonzola: {
    name: "Gorgonzola Fedido",
    icon: "🤢",
    desc: "O inimigo começa cada batalha sem 2 peões (fugiram do cheiro).",
  },
  provolone: { name: "Provolone Defumado", icon: "❤️", desc: "+1 coração máximo (e cura 1)." },
  gouda: { name: "Gouda do Caçador", icon: "🪤", desc: "Ganha 1 Ratoeira a cada desafio na trilha." },
  roquefort: {
    name: "Roquefort Mofado",
    icon: "💀",
    desc: "Migalhas em dobro nas batalhas, mas peça capturada MORRE de vez, até veterana.",
  },
} as const satisfies Record<string, Entry>;

export type CheeseId = keyof typeof JOURNEY_CHEESES;
export const CHEESE_IDS = Object.keys(JOURNEY_CHEESES) as CheeseId[];

/** Tricks. A trick is used up when it is played. */
export const JOURNEY_TRICKS = {
  trap: {
    name: "Ratoeira",
    icon: "🪤",
    price: 12,
    desc: "Arma uma ratoeira numa casa vazia: a primeira peça inimiga (menos o rei) que parar nela é pega.",
  },
  tunnel: {
    name: "Toca Secreta",
    icon: "🕳️",
    price: 14,
    desc: "Leva uma peça sua (menos o rei) para qualquer casa vazia da sua metade do tabuleiro.",
  },
  shout: {
    name: "Grito de Guerra",
    icon: "📣",
    price: 18,
    desc: "Neste turno você joga DUAS vezes seguidas, se o primeiro lance não acabar a batalha.",
  },
  undo: {
    name: "Volta no Tempo",
    icon: "⏪",
    price: 10,
    desc: "Desfaz o seu último lance (e a resposta do inimigo).",
  },
} as const satisfies Record<string, Entry & { price: number }>;

export type TrickId = keyof typeof JOURNEY_TRICKS;
export const TRICK_IDS = Object.keys(JOURNEY_TRICKS) as TrickId[];

interface HeroEntry {
  readonly name: string;
  readonly sheet: string;
  readonly desc: string;
  readonly army: readonly number[];
  readonly crumbs: number;
  readonly cheeses: readonly CheeseId[];
  readonly tricks: Readonly<Partial<Record<TrickId, number>>>;
  /** The boss stop that has to be won first; empty for none. */
  readonly unlock: string;
}

export const JOURNEY_HEROES = {
  queijada: {
    name: "Sir Queijada",
    sheet: "rei_claro",
    desc: "Equilibrado: torre, cavalo, bispo e 4 peões.",
    army: [6, 4, 2, 3, 1, 1, 1, 1],
    crumbs: 10,
    cheeses: [],
    tricks: { undo: 1 },
    unlock: "",
  },
  ladra: {
    name: "Rata Ladra",
    sheet: "dama_claro",
    desc: "Exército pequeno e rápido (2 cavalos), mais migalhas e o Brie da Sorte.",
    army: [6, 2, 2, 1, 1, 1, 1],
    crumbs: 30,
    cheeses: ["brie"],
    tricks: { trap: 1 },
    unlock: "sapo",
  },
  toupeira: {
    name: "Mestre Toupeira",
    sheet: "toupeira_claro",
    desc: "Duas toupeiras que passam por baixo de tudo, um bispo e 4 peões.",
    army: [6, 12, 12, 3, 1, 1, 1, 1],
    crumbs: 15,
    cheeses: [],
    tricks: { tunnel: 1 },
    unlock: "barata",
  },
} as const satisfies Record<string, HeroEntry>;

export type HeroId = keyof typeof JOURNEY_HEROES;

/** The hero with that id, or Sir Queijada if there is none. */
export function heroOf(id: string): HeroEntry {
  return Object.hasOwn(JOURNEY_HEROES, id) ? JOURNEY_HEROES[id as HeroId] : JOURNEY_HEROES.queijada;
}

/** The pieces that can join the army, each with its weight in the draw. */
export const RECRUIT_WEIGHTS = [
  [1, 5],
  [2, 3],
  [3, 3],
  [4, 2],
  [7, 2],
  [8, 2],
  [9, 2],
  [10, 2],
  [11, 2],
  [12, 2],
  [5, 1],
] as const;

export const STOP_KINDS = {
  duel: { icon: "⚔️", name: "Duelo" },
  elite: { icon: "💀", name: "Elite" },
  boss: { icon: "👑", name: "Chefe" },
  shop: { icon: "🛒", name: "Loja" },
  rest: { icon: "🔥", name: "Descanso" },
  puzzle: { icon: "🧩", name: "Enigma" },
  event: { icon: "❓", name: "Evento" },
} as const;

export type StopKind = keyof typeof STOP_KINDS;
