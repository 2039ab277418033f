// What ludo says beside what the other boards say, too.
import type { TextEntries } from "../../../texts/text-table";

export const TEXTS: TextEntries = {
  Vermelho: { en: "Red", es: "Rojo", fr: "Rouge", zh: "红色" },
  Verde: { en: "Green", es: "Verde", fr: "Vert", zh: "绿色" },
  Amarelo: { en: "Yellow", es: "Amarillo", fr: "Jaune", zh: "黄色" },
  Azul: { en: "Blue", es: "Azul", fr: "Bleu", zh: "蓝色" },
  "Leve seus 4 ratinhos até o centro. Tire {n} para sair; parar em cima de um adversário manda ele de volta, menos em estrela ou cor.":
    {
      en: "Bring your 4 little mice to the centre. Roll a {n} to leave the base; landing on a rival sends it back, except on stars and colours.",
      es: "Lleva tus 4 ratoncitos al centro. Saca un {n} para salir; caer sobre un rival lo devuelve, salvo en estrellas y colores.",
      fr: "Mène tes 4 souris au centre. Fais un {n} pour sortir ; tomber sur un adversaire le renvoie, sauf sur étoile ou couleur.",
      zh: "把自己颜色的4只小老鼠送到中心。掷出{n}才能出发；落在对手身上会把它送回基地（星格和彩格除外）。",
    },
  Pessoa: { en: "Person", es: "Persona", fr: "Humain", zh: "玩家" },
  Fora: { en: "Out", es: "Fuera", fr: "Absent", zh: "不参加" },
  "Dificuldade da máquina": {
    en: "Computer difficulty",
    es: "Dificultad de la máquina",
    fr: "Difficulté de la machine",
    zh: "电脑难度",
  },
  "Precisa de 6 para sair": {
    en: "Only a 6 leaves the base",
    es: "Hace falta un 6 para salir",
    fr: "Il faut un 6 pour sortir",
    zh: "掷出6才能出发",
  },
  "1 ou 6": { en: "1 or 6", es: "1 o 6", fr: "1 ou 6", zh: "1或6" },
  "Três 6 seguidos perde a vez": {
    pt: "Terceiro 6: perde a vez",
    en: "The third 6 loses the turn",
    es: "El tercer 6 pierde el turno",
    fr: "Troisième 6 : tour perdu",
    zh: "第三个6失去回合",
  },
  "Capturar ou chegar: joga de novo": {
    en: "Capture or arrive: roll again",
    es: "Capturar o llegar: tira otra vez",
    fr: "Prendre ou arriver : rejouer",
    zh: "吃子或到达：再掷一次",
  },
  "Escolha pelo menos 2 jogadores.": {
    en: "Choose at least 2 players.",
    es: "Elige al menos 2 jugadores.",
    fr: "Choisis au moins 2 joueurs.",
    zh: "请至少选择2名玩家。",
  },
  "Três 6 seguidos!": {
    pt: "Terceiro 6!",
    en: "The third 6!",
    es: "¡El tercer 6!",
    fr: "Le troisième 6 !",
    zh: "第三个6！",
  },
  "Perdeu a vez": { en: "Turn lost", es: "Pierde el turno", fr: "Tour perdu", zh: "失去本回合" },
  // Said when the next player may be rolling already
  "{nome}: sem lance com {n}": {
    pt: "{nome}: sem lance com\u00a0{n}",
    en: "{nome}: no move with\u00a0{n}",
    es: "{nome}: sin jugada con\u00a0{n}",
    fr: "{nome} : aucun coup avec\u00a0{n}",
    zh: "{nome}：掷出{n}，无子可走",
  },
  "{nome}: um ratinho chegou!": {
    en: "{nome}: a little mouse is home!",
    es: "{nome}: ¡llegó un ratoncito!",
    fr: "{nome} : une souris est arrivée !",
    zh: "{nome}：一只小老鼠到家了！",
  },
  // Said of whoever has the turn, a machine too
  "Joga de novo!": { en: "Another roll!", es: "¡Tira otra vez!", fr: "Rejoue !", zh: "再掷一次！" },
  "{nome}, role o dado!": {
    en: "{nome}, roll the die!",
    es: "{nome}, ¡tira el dado!",
    fr: "{nome}, lance le dé !",
    zh: "{nome}，掷骰子！",
  },
  "{nome} vai rolar…": {
    en: "{nome} is about to roll…",
    es: "{nome} va a tirar…",
    fr: "{nome} va lancer…",
    zh: "{nome}准备掷骰……",
  },
  "Rolando…": { en: "Rolling…", es: "Rodando…", fr: "Le dé roule…", zh: "掷骰中……" },
  "Tirou {n}: escolha um ratinho": {
    pt: "Tirou\u00a0{n}: escolha um ratinho",
    en: "You rolled\u00a0{n}: choose a mouse",
    es: "Sacaste\u00a0{n}: elige un ratoncito",
    fr: "{n} ! Choisis une souris",
    zh: "掷出{n}：选一只小老鼠",
  },
  "{nome} tirou {n}": {
    pt: "{nome} tirou\u00a0{n}",
    en: "{nome} rolled\u00a0{n}",
    es: "{nome} sacó\u00a0{n}",
    fr: "{nome} a fait\u00a0{n}",
    zh: "{nome}掷出\u2060{n}",
  },
  // Places after the match
  "{n}º": { en: "{n}", es: "{n}.º", fr: "{n}{n|er|e}", zh: "第{n}名" },
  "Rolar dado": { en: "Roll", es: "Tirar dado", fr: "Lancer", zh: "掷骰子" },
};
