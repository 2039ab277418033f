// The texts that only the shipped game has. The Portuguese text is the key.
import type { TextTable } from "../../src/engine/texts/text-table";

export const GAME_TEXTS: TextTable = {
  languages: { pt: "Português", en: "English", es: "Español", fr: "Français", zh: "中文" },
  default: "en",
  strings: {
    // Title and menus
    Brinewake: { en: "Brinewake", es: "Brinewake", fr: "Brinewake", zh: "怒海破浪" },
    "Brinewake Survival": {
      en: "Brinewake Survival",
      es: "Brinewake Supervivencia",
      fr: "Brinewake Survie",
      zh: "怒海破浪：生存",
    },
    BRINE: { en: "BRINE", es: "BRINE", fr: "BRINE", zh: "怒海" },
    WAKE: { en: "WAKE", es: "WAKE", fr: "WAKE", zh: "破浪" },
    "Desvie, atire e afunde os capitães!": {
      en: "Dodge, shoot and sink the captains!",
      es: "¡Esquiva, dispara y hunde a los capitanes!",
      fr: "Esquive, tire et coule les capitaines !",
      zh: "闪避、开火，击沉敌方船长！",
    },
    CONQUISTAS: { en: "ACHIEVEMENTS", es: "LOGROS", fr: "SUCCÈS", zh: "成就" },
    CONFIGURAÇÕES: { en: "SETTINGS", es: "AJUSTES", fr: "RÉGLAGES", zh: "设置" },
    SAIR: { en: "QUIT", es: "SALIR", fr: "QUITTER", zh: "退出" },
    PAUSA: { en: "PAUSED", es: "PAUSA", fr: "PAUSE", zh: "暂停" },

    // Achievements
    "Primeira viagem": { en: "First voyage", es: "Primer viaje", fr: "Premier voyage", zh: "初次出海" },
    "Navegue 200 m numa viagem.": {
      en: "Sail 200 m in one voyage.",
      es: "Navega 200 m en un solo viaje.",
      fr: "Navigue sur 200 m en un seul voyage.",
      zh: "单次出海航行200米。",
    },
    "Mar aberto": { en: "Open sea", es: "Mar abierto", fr: "Haute mer", zh: "茫茫大海" },
    "Navegue 1.000 m numa viagem.": {
      en: "Sail 1,000 m in one voyage.",
      es: "Navega 1000 m en un solo viaje.",
      fr: "Navigue sur 1 000 m en un seul voyage.",
      zh: "单次出海航行1000米。",
    },
    "Lenda dos sete mares": {
      en: "Legend of the seven seas",
      es: "Leyenda de los siete mares",
      fr: "Légende des sept mers",
      zh: "七海传奇",
    },
    "Navegue 1.200 m numa viagem.": {
      en: "Sail 1,200 m in one voyage.",
      es: "Navega 1200 m en un solo viaje.",
      fr: "Navigue sur 1 200 m en un seul voyage.",
      zh: "单次出海航行1200米。",
    },
    "Afundou o chefe": { en: "Boss sunk", es: "Jefe hundido", fr: "Boss coulé", zh: "击沉首领" },
    "Derrote um chefe.": {
      en: "Defeat a boss.",
      es: "Derrota a un jefe.",
      fr: "Bats un boss.",
      zh: "击败一名首领。",
    },
    "Caçador de capitães": {
      en: "Captain hunter",
      es: "Cazador de capitanes",
      fr: "Chasseur de capitaines",
      zh: "船长猎人",
    },
    "Derrote 10 chefes.": {
      en: "Defeat 10 bosses.",
      es: "Derrota a 10 jefes.",
      fr: "Bats 10 boss.",
      zh: "击败10名首领。",
    },
    Canhoneiro: { en: "Gunner", es: "Artillero", fr: "Canonnier", zh: "神炮手" },
    "Afunde 100 barcos.": {
      en: "Sink 100 boats.",
      es: "Hunde 100 barcos.",
      fr: "Coule 100 bateaux.",
      zh: "击沉100艘船。",
    },
    "Cofre cheio": { en: "Full treasure chest", es: "Cofre lleno", fr: "Coffre plein", zh: "满满的宝箱" },
    "Junte 5.000 moedas.": {
      en: "Collect 5,000 coins.",
      es: "Reúne 5000 monedas.",
      fr: "Ramasse 5 000 pièces.",
      zh: "收集5000枚金币。",
    },
    Estaleiro: { en: "Shipyard", es: "Astillero", fr: "Chantier naval", zh: "造船厂" },
    "Compre 10 melhorias.": {
      en: "Buy 10 upgrades.",
      es: "Compra 10 mejoras.",
      fr: "Achète 10 améliorations.",
      zh: "购买10次升级。",
    },
    "Não afunda nunca": { en: "Unsinkable", es: "Nunca se hunde", fr: "Insubmersible", zh: "永不沉没" },
    "Volte depois de afundar.": {
      en: "Come back after sinking.",
      es: "Vuelve después de hundirte.",
      fr: "Reviens après avoir coulé.",
      zh: "沉船后重返海面。",
    },
  },
};
