// The eight cats that hold the castles, in the order in which the sieges meet them.

interface Boss {
  readonly id: string;
  readonly name: string;
  readonly sprite: string;
  readonly power: string;
  /** How easily he misses his best move. With 0 he never does. */
  readonly noise: number;
  /** How many archer towers stand beside his castle. */
  readonly towers: number;
  /** His power only works in front of his castle, not on the bridge. */
  readonly castleOnly?: true;
  /** The text in place of `power` when the player has beaten all bosses and meets him again. */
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
    power: "Sombra: a cada 5 turnos joga duas vezes",
    noise: 0.7,
    towers: 0,
  },
  {
    id: "bruxo",
    name: "Gato Bruxo",
    sprite: "mob_gato_bruxo",
    power: "Maldição: a cada 4 turnos sua ponta vira escombro",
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
    power: "Represa: a cada 4 turnos põe uma pedra na frente da sua ponta",
    noise: 0.5,
    towers: 1,
    castleOnly: true,
  },
  {
    id: "bandido",
    name: "Chefe Bandido",
    sprite: "mob_chefe_bandido",
    power: "Ladrão: a cada 6 turnos rouba uma laje da sua bolsa",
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

/** These bosses have a strong power, and less health in return. */
export const SIEGE_BOSS_HP_FACTORS: Partial<Record<BossId, number>> = { arqueiro: 0.85, esqueleto: 0.7 };

/** Whether all bosses are beaten with this siege. The next one begins anew with the first boss, who is stronger. */
export function isLastCastle(siege: number): boolean {
  return siege % SIEGE_BOSS_COUNT === 0;
}

export function bossOf(siege: number): SiegeBoss {
  return SIEGE_BOSSES[(siege - 1) % SIEGE_BOSS_COUNT];
}
