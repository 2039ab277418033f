// The achievements, in the order in which they are listed. The pirate mode counts what they require.
import { type Achievement, counted } from "../../src/engine/ui/achievements";

export const achievements: readonly Achievement[] = [
  counted("ZARPOU", "⛵", "Primeira viagem", "Navegue 200 m numa viagem.", "bw_dist", 200),
  counted("LONGE", "🧭", "Mar aberto", "Navegue 1.000 m numa viagem.", "bw_dist", 1000),
  counted("LENDA", "🏆", "Lenda dos sete mares", "Navegue 1.200 m numa viagem.", "bw_dist", 1200),
  counted("CHEFE", "☠️", "Afundou o chefe", "Derrote um chefe.", "bw_boss", 1),
  counted("CHEFES", "🏴‍☠️", "Caçador de capitães", "Derrote 10 chefes.", "bw_boss", 10),
  counted("CANHAO", "💥", "Canhoneiro", "Afunde 100 barcos.", "bw_kills", 100),
  counted("COFRE", "🪙", "Cofre cheio", "Junte 5.000 moedas.", "bw_coins", 5000),
  counted("MELHORA", "⚓", "Estaleiro", "Compre 10 melhorias.", "bw_upgrades", 10),
  counted("VOLTOU", "🛟", "Não afunda nunca", "Volte depois de afundar.", "bw_revive", 1),
];
