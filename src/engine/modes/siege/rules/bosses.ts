// The eight bosses who defend the castles, in the order of the sieges.

interface Boss {
  readonly id: string;
  readonly name: string;
  readonly sprite: string;
  /** What his power does. `{n}` stands for `every`. */
  readonly power: string;
  /** Set when his power works at intervals, counted in his turns. */
  readonly every?: number;
  /** How easily this boss misses his best move. With 0 he never does. */
  readonly noise: number;
  /** The number of archer towers beside his castle. */
  readonly towers: number;
  /** Set when his power only works in front of his castle, not on the bridge. */
  readonly castleOnly?: true;
  /** Replaces `power` when the player meets this boss again after beating all of them. */
  readonly again?: string;
}

const SIEGE_BOSSES = [
  {
    id: "capataz",
    name: "Gato Capataz",
    sprite: "mob_gato_capataz",
    power: "Sem poder: aprenda a cercar!",
    noise: 0.9,
    towers: 0,
    castleOnly: true,
    again: "Sem poder, mas já conhece seus truques",
  },
  {
    id: "preto",
    name: "Gato Preto",
    sprite: "mob_gato_preto",
    power: "Sombra: a cada {n} turnos joga duas vezes",
    every: 5,
    noise: 0.7,
    towers: 0,
  },
  {
    id: "bruxo",
    name: "Gato Bruxo",
    sprite: "mob_gato_bruxo",
    power: "Maldição: a cada {n} turnos sua ponta vira escombro",
    every: 4,
    noise: 0.6,
    towers: 0,
  },
  {
    id: "sapo",
    name: "Lorde Sapo",
    sprite: "mob_lorde_sapo",
    power: "Veneno: brasão ímpar que você joga te dá 1 de dano",
    noise: 0.55,
    towers: 1,
  },
  {
    id: "castor",
    name: "Rei Castor",
    sprite: "mob_rei_castor",
    power: "Represa: a cada {n} turnos põe uma pedra na frente da sua ponta",
    every: 4,
    noise: 0.5,
    towers: 1,
    castleOnly: true,
  },
  {
    id: "bandido",
    name: "Chefe Bandido",
    sprite: "mob_chefe_bandido",
    power: "Ladrão: a cada {n} turnos rouba uma laje da sua bolsa",
    every: 6,
    noise: 0.45,
    towers: 1,
  },
  {
    id: "arqueiro",
    name: "Gato Arqueiro",
    sprite: "mob_gato_esqueleto_arqueiro",
    power: "Chuva de flechas: duas torres atiram em você",
    noise: 0.42,
    towers: 2,
    castleOnly: true,
  },
  {
    id: "esqueleto",
    name: "Gato Esqueleto",
    sprite: "mob_gato_esqueleto",
    power: "Renascer: volta uma vez com um terço da vida",
    noise: 0.38,
    towers: 1,
  },
] as const satisfies readonly Boss[];

export type BossId = (typeof SIEGE_BOSSES)[number]["id"];
export type SiegeBoss = Boss & { readonly id: BossId };

export const SIEGE_BOSS_COUNT = SIEGE_BOSSES.length;

/** The share of the usual health for bosses who have a strong power. */
export const SIEGE_BOSS_HP_FACTORS: Partial<Record<BossId, number>> = { arqueiro: 0.85, esqueleto: 0.7 };

/** Whether all bosses are beaten with this siege. After it the first boss comes again, and is stronger. */
export function isLastCastle(siege: number): boolean {
  return siege % SIEGE_BOSS_COUNT === 0;
}

export function bossOf(siege: number): SiegeBoss {
  return SIEGE_BOSSES[(siege - 1) % SIEGE_BOSS_COUNT];
}
