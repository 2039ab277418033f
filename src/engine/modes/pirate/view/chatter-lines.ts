// What crews say, how likely they say it, and whether it replaces a line that still shows.
import type { EscortKind } from "../rules/catalogue";
import type { SpeechKey } from "../rules/events";

interface Chatter {
  readonly chance: number;
  readonly forced?: true;
  readonly lines: readonly string[];
}

/** The lines for each occasion but the arrival of an escort, which depends on the escort's kind. */
export const CHATTER_LINES: Record<Exclude<SpeechKey, "escortArrive">, Chatter> = {
  graze: {
    chance: 0.7,
    lines: [
      "Passou raspando!",
      "Eita, foi por pouco!",
      "Quase virei peixe!",
      "Ufa! Minha peruca!",
      "Tá de brincadeira?!",
    ],
  },
  oneshot: {
    chance: 0.55,
    lines: ["Direto no alvo!", "Nem sentiu!", "Isso é pontaria!", "Tchau, tchau!", "Boa, capitão!"],
  },
  coins: {
    chance: 0.9,
    lines: [
      "Tô rico!",
      "Chuva de ouro!",
      "Hoje tem festa!",
      "Dá pra comprar outro navio!",
      "Brilha, brilha!",
    ],
  },
  heal: {
    chance: 0.6,
    lines: ["Ahh, que alívio!", "Costurei o casco!", "Novinho em folha!", "Isso sim é rum!"],
  },
  hurt: {
    chance: 0.5,
    lines: ["Ai, meu casco!", "Isso doeu no navio!", "Segura as tábuas!", "Quem foi o desastrado?!"],
  },
  boss: {
    chance: 1,
    forced: true,
    lines: ["Lá vem encrenca!", "Esse é dos grandes!", "Capitão, tem um navio enorme!"],
  },
  bossdead: {
    chance: 1,
    forced: true,
    lines: ["Afundou! Ha ha!", "Esse não volta tão cedo!", "Vitória! Rum para todos!"],
  },
  escortLeave: {
    chance: 1,
    forced: true,
    lines: ["Missão cumprida, tchau!", "Meu turno acabou!", "Boa sorte, capitão!", "Fui! Até a próxima!"],
  },
  escortSink: {
    chance: 1,
    forced: true,
    lines: [
      "Glub, glub…",
      "Afundei com estilo!",
      "Digam à minha mãe que eu tentei…",
      "Foi uma honra, capitão!",
    ],
  },
  escortHurt: { chance: 0.4, lines: ["Ai!", "Cuidado aí!", "Tá pegando fogo!"] },
  guard: { chance: 0.35, lines: ["Eu seguro essa!", "Pode vir!", "Aqui não passa!"] },
  medic: {
    chance: 1,
    forced: true,
    lines: ["Hora do curativo!", "Toma o remédio!", "Seu casco agradece!"],
  },
};

export const ESCORT_ARRIVAL_LINES: Record<EscortKind, readonly string[]> = {
  gunner: ["Cheguei pra ajudar! Fogo!", "Cheguei atirando!", "Canhões prontos, capitão!"],
  guard: ["Cheguei pra proteger!", "Atrás de mim, capitão!", "Pode contar comigo!"],
  collector: ["Cheguei! Cadê o ouro?", "Deixa o ouro comigo!", "Cheguei pra ajudar a juntar!"],
  medic: ["Cheguei com curativos!", "Doutor a bordo!", "Quem precisa de ajuda?"],
};
