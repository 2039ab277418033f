// The achievements, in the order in which they are listed. The match-3 mode counts what they require.
import { type Achievement, counted } from "../../src/engine/ui/achievements";

export const achievements: readonly Achievement[] = [
  counted("FIRST", "▶", "Primeira fase", "Termine uma fase.", "m3_wins", 1),
  counted("SPECIALS", "💣", "Fábrica de especiais", "Crie 100 especiais.", "m3_specials", 100),
  counted("RAINBOW", "🔥", "Arco-íris", "Solte 10 arco-íris.", "m3_rainbow", 10),
  counted("CASCADE", "⚡", "Cascata", "Faça uma cascata de 6 passos.", "m3_cascade", 6),
  counted("CHEESE", "🪙", "Queijeiro", "Leve 20 queijos até embaixo.", "m3_cheese", 20),
  counted("SCORE", "🏆", "Placar cheio", "Faça 20.000 pontos numa fase.", "m3_score", 20000),
  counted("STARS", "⭐", "Três estrelas", "Ganhe três estrelas 10 vezes.", "m3_3stars", 10),
  counted("KEEPER", "❤️", "Amigo dos bichos", "Vença 30 vezes.", "m3_wins", 30),
];
