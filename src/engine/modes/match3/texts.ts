// What match-3 says. The Portuguese text is the key.
import type { TextEntries } from "../../texts/text-table";

export const TEXTS: TextEntries = {
  // The HUD
  Fase: { en: "Level", es: "Nivel", fr: "Niveau", zh: "关卡" },
  Escolher: { en: "Choose", es: "Elegir", fr: "Choisir", zh: "选择" },
  Pegar: { en: "Pick up", es: "Tomar", fr: "Prendre", zh: "拿起" },
  "Trocar de lugar": { en: "Swap", es: "Intercambiar", fr: "Échanger", zh: "交换" },
  jogada: { en: "move", es: "jugada", fr: "coup", zh: "步" },
  jogadas: { en: "moves", es: "jugadas", fr: "coups", zh: "步" },

  // Before a level
  "Fase {n}": { en: "Level {n}", es: "Nivel {n}", fr: "Niveau {n}", zh: "第{n}关" },
  "{n} jogadas": {
    pt: "{n} {n|jogada|jogadas}",
    en: "{n} {n|move|moves}",
    es: "{n} {n|jugada|jugadas}",
    fr: "{n} {n|coup|coups}",
    zh: "{n}步",
  },
  "Jogar!": { en: "Play!", es: "¡Jugar!", fr: "Jouer !", zh: "开始！" },
  "Começar com 2 especiais": {
    en: "Start with 2 specials",
    es: "Empezar con 2 especiales",
    fr: "Commencer avec 2 bonus",
    zh: "带着2个特殊动物开始",
  },
  "assista a um anúncio": {
    en: "watch an ad",
    es: "mira un anuncio",
    fr: "regarde une pub",
    zh: "看一段广告",
  },

  // Goals
  "Faça {n} pontos": {
    en: "Score {n} points",
    es: "Consigue {n} puntos",
    fr: "Marque {n} points",
    zh: "得到{n}分",
  },
  "Junte {n} {bicho}": {
    en: "Collect {n} {bicho}",
    es: "Junta {n} {bicho}",
    fr: "Réunis {n} {bicho}",
    zh: "收集{n}只{bicho}",
  },
  "Limpe {n} lamas": {
    pt: "Limpe {n} {n|poça|poças} de lama",
    en: "Clean up {n} mud {n|patch|patches}",
    es: "Limpia {n} {n|charco|charcos} de barro",
    fr: "Nettoie {n} {n|flaque|flaques} de boue",
    zh: "清理{n}块泥",
  },
  "Quebre {n} gelos": {
    pt: "Quebre {n} {n|gelo|gelos}",
    en: "Break {n} ice {n|shell|shells}",
    es: "Rompe {n} {n|hielo|hielos}",
    fr: "Brise {n} {n|glaçon|glaçons}",
    zh: "打碎{n}块冰",
  },
  "Quebre {n} caixas": {
    pt: "Quebre {n} {n|caixa|caixas}",
    en: "Break {n} {n|crate|crates}",
    es: "Rompe {n} {n|caja|cajas}",
    fr: "Casse {n} {n|caisse|caisses}",
    zh: "打破{n}个箱子",
  },
  "Limpe {n} {n|camada|camadas} de lama": {
    en: "Clean up {n} {n|layer|layers} of mud",
    es: "Limpia {n} {n|capa|capas} de barro",
    fr: "Nettoie {n} {n|couche|couches} de boue",
    zh: "清理{n}层泥",
  },
  "Quebre {n} {n|camada|camadas} de gelo": {
    en: "Break {n} {n|layer|layers} of ice",
    es: "Rompe {n} {n|capa|capas} de hielo",
    fr: "Brise {n} {n|couche|couches} de glace",
    zh: "打碎{n}层冰",
  },
  "Quebre {n} {n|camada|camadas} das caixas": {
    en: "Break {n} {n|layer|layers} of the crates",
    es: "Rompe {n} {n|capa|capas} de las cajas",
    fr: "Casse {n} {n|couche|couches} des caisses",
    zh: "打破{n}层箱子",
  },
  "Leve {n} queijos até embaixo": {
    pt: "Leve {n} {n|queijo|queijos} até embaixo",
    en: "Cheese to bring down: {n}",
    es: "Quesos por llevar abajo: {n}",
    fr: "Fromages à faire descendre : {n}",
    zh: "把{n}块奶酪送到底部",
  },
  sapos: { en: "frogs", es: "ranas", fr: "grenouilles", zh: "青蛙" },
  pintinhos: { en: "chicks", es: "pollitos", fr: "poussins", zh: "小鸡" },
  porquinhos: { en: "piglets", es: "cerditos", fr: "cochons", zh: "小猪" },
  hipopótamos: { en: "hippos", es: "hipopótamos", fr: "hippopotames", zh: "河马" },
  papagaios: { en: "parrots", es: "loros", fr: "perroquets", zh: "鹦鹉" },
  pandas: { en: "pandas", es: "pandas", fr: "pandas", zh: "熊猫" },
  macacos: { en: "monkeys", es: "monos", fr: "singes", zh: "猴子" },
  coelhos: { en: "rabbits", es: "conejos", fr: "lapins", zh: "兔子" },
  pinguins: { en: "penguins", es: "pingüinos", fr: "manchots", zh: "企鹅" },
  girafas: { en: "giraffes", es: "jirafas", fr: "girafes", zh: "长颈鹿" },
  vaquinhas: { en: "cows", es: "vaquitas", fr: "vaches", zh: "奶牛" },
  corujas: { en: "owls", es: "búhos", fr: "hiboux", zh: "猫头鹰" },
  elefantes: { en: "elephants", es: "elefantes", fr: "éléphants", zh: "大象" },
  ursos: { en: "bears", es: "osos", fr: "ours", zh: "熊" },

  // In play
  "Ótimo!": { en: "Great!", es: "¡Genial!", fr: "Super !", zh: "太棒了！" },
  "Incrível!": { en: "Amazing!", es: "¡Increíble!", fr: "Incroyable !", zh: "厉害！" },
  "Espetacular!": { en: "Spectacular!", es: "¡Espectacular!", fr: "Spectaculaire !", zh: "精彩！" },
  "Bicharada!": {
    en: "Menagerie!",
    es: "¡Todos los animales!",
    fr: "Tous les animaux !",
    zh: "动物大集合！",
  },
  "Embaralhando…": { en: "Shuffling…", es: "Mezclando…", fr: "On mélange…", zh: "重新洗牌……" },
  "Só mais {n} jogadas!": {
    pt: "Só mais {n} {n|jogada|jogadas}!",
    en: "Only {n} {n|move|moves} left!",
    es: "¡Solo {n|queda|quedan} {n} {n|jugada|jugadas}!",
    fr: "Plus que {n} {n|coup|coups} !",
    zh: "只剩{n}步了！",
  },
  "+{n} jogadas!": { en: "+{n} moves!", es: "¡+{n} jugadas!", fr: "+{n} coups !", zh: "+{n}步！" },

  // The end
  "Objetivo cumprido!": {
    en: "Goal reached!",
    es: "¡Objetivo cumplido!",
    fr: "Objectif atteint !",
    zh: "目标达成！",
  },
  "Jogadas que sobraram viram especiais": {
    en: "Leftover moves become specials",
    es: "Las jugadas que sobran se vuelven especiales",
    fr: "Les coups restants deviennent des bonus",
    zh: "剩余步数变成特殊动物",
  },
  "Faltou pouco…": { en: "So close…", es: "Faltó poco…", fr: "C’était presque ça…", zh: "就差一点……" },
  "Nada mais combina!": {
    en: "Nothing matches any more!",
    es: "¡Ya nada combina!",
    fr: "Plus rien ne va ensemble !",
    zh: "没有可以消除的了！",
  },
  "Falta:": { en: "Still to do:", es: "Falta:", fr: "Il reste :", zh: "还差：" },
  "+{n} jogadas": { en: "+{n} moves", es: "+{n} jugadas", fr: "+{n} coups", zh: "+{n}步" },
  Desistir: { en: "Give up", es: "Rendirse", fr: "Abandonner", zh: "放弃" },
};
