// What the bubble shooter says. The Portuguese text is the key.
import type { TextEntries } from "../../texts/text-table";

export const TEXTS: TextEntries = {
  JOGAR: { en: "PLAY", es: "JUGAR", fr: "JOUER", zh: "开始" },

  // The map
  Mundo: { en: "World", es: "Mundo", fr: "Monde", zh: "世界" },
  INFINITO: { en: "ENDLESS", es: "INFINITO", fr: "SANS FIN", zh: "无尽" },

  // The HUD and what is written on the field
  Fase: { en: "Level", es: "Nivel", fr: "Niveau", zh: "关卡" },
  tiro: { en: "shot", es: "tiro", fr: "tir", zh: "发" },
  tiros: { en: "shots", es: "tiros", fr: "tirs", zh: "发" },
  Mirar: { en: "Aim", es: "Apuntar", fr: "Viser", zh: "瞄准" },
  Atirar: { en: "Shoot", es: "Disparar", fr: "Tirer", zh: "发射" },
  "Trocar de lugar": { en: "Swap", es: "Intercambiar", fr: "Échanger", zh: "交换" },
  TROCAR: { en: "SWAP", es: "CAMBIAR", fr: "CHANGER", zh: "交换" },
  TETO: { en: "CEILING", es: "TECHO", fr: "PLAFOND", zh: "天花板" },
  Queda: { en: "Drop", es: "Caída", fr: "Chute", zh: "掉落" },
  "Só mais {n} tiros!": {
    pt: "Só mais {n} {n|tiro|tiros}!",
    en: "Only {n} {n|shot|shots} left!",
    es: "¡Solo {n|queda|quedan} {n} {n|tiro|tiros}!",
    fr: "Plus que {n} {n|tir|tirs} !",
    zh: "只剩{n}发了！",
  },
  "+{n} tiros!": { en: "+{n} shots!", es: "¡+{n} tiros!", fr: "+{n} tirs !", zh: "+{n}发！" },

  // Before a level
  "Fase {n}": { en: "Level {n}", es: "Nivel {n}", fr: "Niveau {n}", zh: "第{n}关" },
  CHEFE: { en: "BOSS", es: "JEFE", fr: "BOSS", zh: "首领" },
  Desafio: { en: "Challenge", es: "Desafío", fr: "Défi", zh: "挑战" },
  "Faça {n} pontos": {
    en: "Score {n} points",
    es: "Consigue {n} puntos",
    fr: "Marque {n} points",
    zh: "得到{n}分",
  },
  "Estoure {n} {bicho}": {
    en: "Pop {n} {bicho}",
    es: "Revienta {n} {bicho}",
    fr: "Éclate {n} {bicho}",
    zh: "消除{n}只{bicho}",
  },
  sapos: { en: "frogs", es: "ranas", fr: "grenouilles", zh: "青蛙" },
  pintinhos: { en: "chicks", es: "pollitos", fr: "poussins", zh: "小鸡" },
  porquinhos: { en: "piglets", es: "cerditos", fr: "cochons", zh: "小猪" },
  pinguins: { en: "penguins", es: "pingüinos", fr: "manchots", zh: "企鹅" },
  corujas: { en: "owls", es: "búhos", fr: "hiboux", zh: "猫头鹰" },
  ursos: { en: "bears", es: "osos", fr: "ours", zh: "熊" },
  "Liberte {n} ratinhos": {
    pt: "Liberte {n} {n|ratinho|ratinhos}",
    en: "Free {n} {n|mouse|mice}",
    es: "Libera {n} {n|ratoncito|ratoncitos}",
    fr: "Libère {n} souris",
    zh: "救出{n}只小老鼠",
  },
  "Quebre {n} pedras": {
    pt: "Quebre {n} {n|pedra|pedras}",
    en: "Break {n} {n|stone|stones}",
    es: "Rompe {n} {n|piedra|piedras}",
    fr: "Casse {n} {n|pierre|pierres}",
    zh: "打碎{n}块石头",
  },
  "Quebre {n} gelos": {
    pt: "Quebre {n} {n|gelo|gelos}",
    en: "Break {n} ice {n|shell|shells}",
    es: "Rompe {n} {n|hielo|hielos}",
    fr: "Brise {n} {n|glaçon|glaçons}",
    zh: "打碎{n}块冰",
  },
  "Limpe todas as bolhas": {
    en: "Clear all bubbles",
    es: "Elimina todas las burbujas",
    fr: "Enlève toutes les bulles",
    zh: "清除所有泡泡",
  },
  "{n} tiros": { en: "{n} shots", es: "{n} tiros", fr: "{n} tirs", zh: "{n}发" },
  "o teto desce a cada {n} erros": {
    en: "the ceiling drops after {n} misses",
    es: "el techo baja cada {n} fallos",
    fr: "le plafond descend tous les {n} tirs ratés",
    zh: "每失误{n}次天花板下降",
  },
  "Começar com bomba e arco-íris": {
    en: "Start with a bomb and a rainbow",
    es: "Empezar con bomba y arcoíris",
    fr: "Commencer avec une bombe et un arc-en-ciel",
    zh: "带着炸弹和彩虹开始",
  },
  "assista a um anúncio": {
    en: "watch an ad",
    es: "mira un anuncio",
    fr: "regarde une pub",
    zh: "看一段广告",
  },

  // Tips
  "Arraste para mirar e solte: o macaco vai no canhão! Junte 3 bichos da mesma cor.": {
    en: "Drag to aim and let go: the monkey flies from the cannon! Match 3 animals of one colour.",
    es: "Arrastra para apuntar y suelta: ¡el mono sale del cañón! Junta 3 animales del mismo color.",
    fr: "Glisse pour viser et relâche : le singe part du canon ! Réunis 3 animaux de la même couleur.",
    zh: "拖动瞄准，松手发射：猴子从大炮里飞出去！把三只同色的动物连在一起。",
  },
  "Bichos soltos no ar caem sozinhos: derrube cachos inteiros!": {
    en: "Animals that hang from nothing fall by themselves: bring down whole bunches!",
    es: "Los animales que quedan sueltos caen solos: ¡derriba racimos enteros!",
    fr: "Les animaux qui ne tiennent plus à rien tombent tout seuls : décroche des grappes entières !",
    zh: "悬空的动物会自己掉下来：打落一整串吧！",
  },
  "Estoure ou derrube a bolha para libertar o ratinho preso.": {
    en: "Pop the bubble or make it fall to free the trapped mouse.",
    es: "Revienta o derriba la burbuja para liberar al ratoncito atrapado.",
    fr: "Éclate la bulle ou fais-la tomber pour libérer la souris prisonnière.",
    zh: "打破或打落泡泡，就能救出被困的小老鼠。",
  },
  "Pedras quebram quando uma bolha estoura ao lado delas.": {
    en: "Stones break when a bubble pops beside them.",
    es: "Las piedras se rompen cuando revienta una burbuja a su lado.",
    fr: "Les pierres se cassent quand une bulle éclate à côté.",
    zh: "旁边有泡泡破掉时，石头就会碎。",
  },
  "A bomba de queijo explode quando uma bolha vizinha estoura.": {
    en: "The cheese bomb explodes when a bubble beside it pops.",
    es: "La bomba de queso explota cuando revienta una burbuja vecina.",
    fr: "La bombe au fromage explose quand une bulle voisine éclate.",
    zh: "旁边的泡泡破掉时，奶酪炸弹会爆炸。",
  },
  "Gelo protege a bolha: acerte o grupo dela para quebrar o gelo.": {
    en: "Ice protects a bubble: hit its group to break the ice.",
    es: "El hielo protege la burbuja: acierta a su grupo para romperlo.",
    fr: "La glace protège la bulle : touche son groupe pour la briser.",
    zh: "冰保护着泡泡：打中它所在的一组，冰就会碎。",
  },
  "CHEFE! Liberte todos os ratinhos antes que acabem os tiros.": {
    en: "BOSS! Free all the mice before the shots run out.",
    es: "¡JEFE! Libera a todos los ratoncitos antes de que se acaben los tiros.",
    fr: "BOSS ! Libère toutes les souris avant de manquer de tirs.",
    zh: "首领关！在弹药打光之前救出所有小老鼠。",
  },

  // After it
  "Mundo {n} completo!": {
    en: "World {n} complete!",
    es: "¡Mundo {n} completado!",
    fr: "Monde {n} terminé !",
    zh: "世界{n}完成！",
  },
  "Estrelas neste mundo": {
    en: "Stars in this world",
    es: "Estrellas en este mundo",
    fr: "Étoiles dans ce monde",
    zh: "本世界的星星",
  },
  "Quase!": { en: "So close!", es: "¡Casi!", fr: "Presque !", zh: "就差一点！" },
  "Falta:": { en: "Still to do:", es: "Falta:", fr: "Il reste :", zh: "还差：" },
  "+{n} tiros": { en: "+{n} shots", es: "+{n} tiros", fr: "+{n} tirs", zh: "+{n}发" },
  Desistir: { en: "Give up", es: "Rendirse", fr: "Abandonner", zh: "放弃" },
  "Ratinhos libertados": {
    en: "Mice freed",
    es: "Ratoncitos liberados",
    fr: "Souris libérées",
    zh: "救出的小老鼠",
  },
  "Acabaram os tiros!": {
    en: "Out of shots!",
    es: "¡Sin tiros!",
    fr: "Plus aucun tir !",
    zh: "弹药打光了！",
  },
  "As bolhas chegaram!": {
    en: "The bubbles got through!",
    es: "¡Llegaron las burbujas!",
    fr: "Les bulles sont arrivées !",
    zh: "泡泡压下来了！",
  },
};
