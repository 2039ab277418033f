// A few achievements for levels without a game mode.
import type { Achievement } from "../../src/engine/ui/achievements";

export const achievements: readonly Achievement[] = [
  {
    id: "FIRST_CRYSTAL",
    icon: "icon_gem",
    name: "Primeiro cristal",
    description: "Pegue um cristal.",
    condition: { type: "crystals_total" },
  },
  {
    id: "TURNER",
    icon: "🔄",
    name: "Mundo redondo",
    description: "Gire o mundo 10 vezes.",
    condition: { type: "rotations", count: 10 },
  },
  {
    id: "FINISHER",
    icon: "icon_flag",
    name: "Até o fim",
    description: "Ganhe o ✓ de uma porta da praça.",
    condition: { type: "finishes_total" },
  },
  {
    id: "STAR_HUNTER",
    icon: "star",
    name: "Caça-estrelas",
    description: "Junte 5 estrelas.",
    condition: { type: "stars_total", count: 5 },
  },
  {
    id: "EVERYTHING",
    icon: "icon_trophy",
    name: "Tudo!",
    description: "Desbloqueie todas as outras conquistas.",
    hidden: true,
    condition: { type: "all_achievements" },
  },
];
