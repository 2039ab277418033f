// The texts of the 3D platformer, the rescue game and the shoot-out. The Portuguese text is the key.
import type { TextEntries } from "../../../src/engine/texts/text-table";

export const TEXTS: TextEntries = {
  // Levels
  "Colina do moinho": {
    en: "Mill Hill",
    es: "Colina del molino",
    fr: "Colline du moulin",
    zh: "风车山丘",
  },
  "Fortaleza do relógio": {
    en: "Clockwork Keep",
    es: "Fortaleza del reloj",
    fr: "Fort de l’horloge",
    zh: "钟楼要塞",
  },
  "Despensa à meia-noite": {
    en: "Midnight Pantry",
    es: "Despensa a medianoche",
    fr: "Garde-manger à minuit",
    zh: "午夜储藏室",
  },
  "Jardins no telhado": {
    en: "Roof Gardens",
    es: "Jardines en el tejado",
    fr: "Jardins des toits",
    zh: "屋顶花园",
  },
  "Mercado dos queijos": {
    en: "Cheese Market",
    es: "Mercado de los quesos",
    fr: "Marché aux fromages",
    zh: "奶酪集市",
  },
  "Mercado dos queijos, de cima": {
    en: "Cheese Market, from above",
    es: "Mercado de los quesos, desde arriba",
    fr: "Marché aux fromages, vu d’en haut",
    zh: "奶酪集市（俯视）",
  },
  "Leve os filhotes para a toca: quanto maior a fila, mais pontos!": {
    en: "Lead the pups to their burrow: the longer the line, the more points!",
    es: "Lleva a las crías a su madriguera: ¡cuanto más larga la fila, más puntos!",
    fr: "Ramène les petits au terrier : plus la file est longue, plus tu gagnes de points !",
    zh: "把幼崽们带回洞里：队伍越长，得分越高！",
  },
  "Leve os filhotes para a toca e arremesse xícaras e vasos nos gatos!": {
    en: "Lead the pups to their burrow, and throw cups and vases at cats!",
    es: "¡Lleva a las crías a su madriguera y lanza tazas y jarrones a los gatos!",
    fr: "Ramène les petits au terrier et lance tasses et vases sur les chats !",
    zh: "把幼崽们带回洞里，用杯子和花瓶砸晕猫咪！",
  },
  "Segure o pulo para ir mais alto.": {
    en: "Hold jump to go higher.",
    es: "Mantén pulsado el salto para subir más.",
    fr: "Maintiens le saut pour aller plus haut.",
    zh: "按住跳跃可以跳得更高。",
  },
  "Corra e pule três vezes seguidas: o terceiro salto sobe um paredão!": {
    en: "Run and jump three times in a row: the third jump climbs a wall!",
    es: "Corre y salta tres veces seguidas: ¡el tercer salto sube un muro!",
    fr: "Cours et saute trois fois de suite : le troisième saut franchit un mur !",
    zh: "边跑边连跳三次：第三跳能跃上高墙！",
  },
  "No ar, o pisão abre caixas e espanta gatos.": {
    en: "A stomp from the air opens crates and scares cats.",
    es: "En el aire, el pisotón abre cajas y espanta gatos.",
    fr: "En l’air, écrase : ça ouvre les caisses et ça chasse les chats.",
    zh: "在空中下踩，能打开箱子、吓跑猫咪。",
  },
  "Correndo, agache e pule: salto longo.": {
    en: "Crouch and jump while running: a long jump.",
    es: "Corriendo, agáchate y salta: salto largo.",
    fr: "En courant, baisse-toi et saute : grand saut.",
    zh: "奔跑时蹲下再跳：远跳。",
  },
  "A engrenagem sobe e desce: espere por ela.": {
    en: "The cogwheel goes up and down: wait for it.",
    es: "El engranaje sube y baja: espéralo.",
    fr: "L’engrenage monte et descend : attends-le.",
    zh: "齿轮平台上下移动：等它过来。",
  },
} as const;
