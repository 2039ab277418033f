// What the playable comic itself says. The Portuguese text is the key.
import type { TextEntries } from "../../texts/text-table";

export const TEXTS: TextEntries = {
  Livro: { en: "Book", es: "Libro", fr: "Livre", zh: "书" },
  "É lindo, né?": {
    en: "Lovely, isn’t it?",
    es: "Qué bonito, ¿no?",
    fr: "C’est beau, hein ?",
    zh: "很美，对吧？",
  },
  "Senhor Wrigglet": {
    en: "Mister Wrigglet",
    es: "Señor Wrigglet",
    fr: "Monsieur Wrigglet",
    zh: "里格莱特先生",
  },
  // The book's menu and lists
  "Uma história de {a}": {
    en: "A story by {a}",
    es: "Una historia de {a}",
    fr: "Une histoire de {a}",
    zh: "作者：{a}",
  },
  "Abrir o livro": { en: "Open the book", es: "Abrir el libro", fr: "Ouvrir le livre", zh: "打开书" },
  "Continuar lendo": { en: "Keep reading", es: "Seguir leyendo", fr: "Continuer la lecture", zh: "继续阅读" },
  "Ler do começo": {
    en: "Read from the start",
    es: "Leer desde el principio",
    fr: "Lire depuis le début",
    zh: "从头开始读",
  },
  Capítulos: { en: "Chapters", es: "Capítulos", fr: "Chapitres", zh: "章节" },
  Minijogos: { en: "Mini-games", es: "Minijuegos", fr: "Mini-jeux", zh: "小游戏" },
  "Álbum de personagens": {
    en: "Character album",
    es: "Álbum de personajes",
    fr: "Album des personnages",
    zh: "角色图鉴",
  },
  "Leitura: quadro a quadro": {
    en: "Reading: panel by panel",
    es: "Lectura: viñeta a viñeta",
    fr: "Lecture : case par case",
    zh: "阅读：逐格",
  },
  "Leitura: página inteira": {
    en: "Reading: whole page",
    es: "Lectura: página entera",
    fr: "Lecture : page entière",
    zh: "阅读：整页",
  },
  Letra: { en: "Text size", es: "Letra", fr: "Texte", zh: "字号" },
  "Escolha o final": { en: "Choose the ending", es: "Elige el final", fr: "Choisis la fin", zh: "选择结局" },
  Recorde: { en: "Best", es: "Récord", fr: "Record", zh: "纪录" },
  'Leia até o capítulo "{c}"': {
    pt: 'Leia o capítulo "{c}" até o fim',
    en: "Read the chapter “{c}” to its end",
    es: "Lee el capítulo «{c}» hasta el final",
    fr: "Lis le chapitre « {c} » jusqu’au bout",
    zh: "读完“{c}”这一章",
  },
  "Apagar o progresso do livro?": {
    en: "Erase your progress in this book?",
    es: "¿Borrar el progreso de este libro?",
    fr: "Effacer la progression dans ce livre ?",
    zh: "要清除这本书的进度吗？",
  },

  // Reading
  "Menu do livro": { en: "Book menu", es: "Menú del libro", fr: "Menu du livre", zh: "书的菜单" },
  Avançar: { en: "Next", es: "Avanzar", fr: "Suivant", zh: "下一步" },
  Quadro: { en: "Panel", es: "Viñeta", fr: "Case", zh: "逐格" },
  Página: { en: "Page", es: "Página", fr: "Page", zh: "整页" },

  // The two endings
  "O João esqueceu de tudo...": {
    en: "João has forgotten everything…",
    es: "João se olvidó de todo…",
    fr: "João a tout oublié…",
    zh: "若昂什么都忘了……",
  },
  '"Mas o que é isso?" — o Bruno está bem na frente dele. E agora?': {
    en: "“What on earth is this?” Bruno is right in front of him. What now?",
    es: "«¿Pero qué es esto?» Bruno está justo delante de él. ¿Y ahora?",
    fr: "« Mais qu’est-ce que c’est ? » Bruno est juste devant lui. Et maintenant ?",
    zh: "“可这是什么？”布鲁诺就在他面前。怎么办？",
  },
  "Seguir o livro": { en: "Follow the book", es: "Seguir el libro", fr: "Suivre le livre", zh: "跟着书走" },
  "O final original da história": {
    en: "The story’s own ending",
    es: "El final original de la historia",
    fr: "La vraie fin de l’histoire",
    zh: "故事原来的结局",
  },
  "Lembrar da lição": {
    en: "Remember the lesson",
    es: "Recordar la lección",
    fr: "Se rappeler la leçon",
    zh: "想起教训",
  },
  "Um final diferente, só no jogo": {
    en: "Another ending, only in the game",
    es: "Un final distinto, solo en el juego",
    fr: "Une autre fin, seulement dans le jeu",
    zh: "另一个结局，只在游戏里有",
  },
  "Final alternativo": { en: "Other ending", es: "Final alternativo", fr: "Autre fin", zh: "另一个结局" },
  FIM: { en: "THE END", es: "FIN", fr: "FIN", zh: "全书完" },
  "Parece que o Bruno se deu mal, e o João esqueceu de tudo... Até a próxima!": {
    en: "Looks like Bruno is in trouble, and João has forgotten everything… See you next time!",
    es: "Parece que a Bruno le fue mal, y João se olvidó de todo… ¡Hasta la próxima!",
    fr: "On dirait que Bruno a des ennuis, et João a tout oublié… À la prochaine !",
    zh: "看来布鲁诺要倒霉了，若昂又什么都忘了……下次见！",
  },
  "E o Pinto João virou o cantor da turma: desafinado, mas de barriga cheia de salada. Até a próxima!": {
    en: "And João the chick became the gang’s singer: out of tune, but full of salad. See you next time!",
    es: "Y el pollito João se volvió el cantante del grupo: desafinado, pero con la barriga llena de ensalada. ¡Hasta la próxima!",
    fr: "Et João le poussin devint le chanteur de la bande : il chante faux, mais le ventre plein de salade. À la prochaine !",
    zh: "小鸡若昂成了大家的歌手：虽然跑调，但肚子里装满了沙拉。下次见！",
  },
  "Finais vistos: {n} de 2": {
    en: "Endings seen: {n} of 2",
    es: "Finales vistos: {n} de 2",
    fr: "Fins vues : {n} sur 2",
    zh: "看过的结局：{n}/2",
  },
  "Ver o final alternativo": {
    en: "See the other ending",
    es: "Ver el final alternativo",
    fr: "Voir l’autre fin",
    zh: "看另一个结局",
  },
  "Ver o final do livro": {
    en: "See the book’s ending",
    es: "Ver el final del libro",
    fr: "Voir la fin du livre",
    zh: "看书里的结局",
  },

  // Before and after a little game
  Minijogo: { en: "Mini-game", es: "Minijuego", fr: "Mini-jeu", zh: "小游戏" },
  "Pular e continuar a história": {
    en: "Skip and go on with the story",
    es: "Saltar y seguir la historia",
    fr: "Passer et continuer l’histoire",
    zh: "跳过，继续故事",
  },
  "Ah, não!": { en: "Oh no!", es: "¡Ay, no!", fr: "Oh non !", zh: "哎呀！" },
  "Muito bem!": { en: "Well done!", es: "¡Muy bien!", fr: "Bravo !", zh: "真棒！" },
  "Recorde!": { en: "New best!", es: "¡Récord!", fr: "Record !", zh: "新纪录！" },
  "Continuar a história": {
    en: "Go on with the story",
    es: "Seguir la historia",
    fr: "Continuer l’histoire",
    zh: "继续故事",
  },

  // Faxina no mar
  "O que é isso?": {
    en: "What is this?",
    es: "¿Qué es esto?",
    fr: "Qu’est-ce que c’est ?",
    zh: "这是什么？",
  },
  "Os peixes te morderam!": {
    en: "The fish bit you!",
    es: "¡Los peces te mordieron!",
    fr: "Les poissons t’ont mordu !",
    zh: "鱼咬到你了！",
  },
  "Só pode ser armadilha!": {
    en: "It must be a trap!",
    es: "¡Tiene que ser una trampa!",
    fr: "C’est sûrement un piège !",
    zh: "肯定是陷阱！",
  },
  "Mar limpo!": { en: "Clean sea!", es: "¡Mar limpio!", fr: "Mer propre !", zh: "大海干净了！" },

  // O show do João
  "Que alegria! Sempre quis compartilhar esse dom!": {
    en: "What joy! I’ve always wanted to share this gift!",
    es: "¡Qué alegría! ¡Siempre quise compartir este don!",
    fr: "Quelle joie ! J’ai toujours voulu partager ce don !",
    zh: "太开心了！我一直想分享这份天赋！",
  },
  "Perfeito!": { en: "Perfect!", es: "¡Perfecto!", fr: "Parfait !", zh: "完美！" },
  "Bom!": { en: "Good!", es: "¡Bien!", fr: "Bien !", zh: "不错！" },
  "Desafinou!": { en: "Out of tune!", es: "¡Desafinaste!", fr: "Fausse note !", zh: "跑调了！" },
  "AMEI!": { en: "LOVED IT!", es: "¡ME ENCANTÓ!", fr: "J’ADORE !", zh: "太喜欢了！" },
  "AI MEUS OUVIDOS!": {
    en: "OH, MY EARS!",
    es: "¡AY, MIS OÍDOS!",
    fr: "AÏE, MES OREILLES !",
    zh: "哎哟，我的耳朵！",
  },

  // Chuva de almoço
  Suculência: { en: "Juiciness", es: "Jugosidad", fr: "Succulence", zh: "多汁程度" },
  "Ei! Sou irmão do Wrigglet!": {
    en: "Hey! I’m Wrigglet’s brother!",
    es: "¡Oye! ¡Soy hermano de Wrigglet!",
    fr: "Hé ! Je suis le frère de Wrigglet !",
    zh: "喂！我是里格莱特的兄弟！",
  },
  "Estou suculento?": { en: "Am I juicy?", es: "¿Estoy jugoso?", fr: "Suis-je juteux ?", zh: "我多汁吗？" },
  "Virou frango frito!": {
    en: "Fried chicken!",
    es: "¡Pollo frito!",
    fr: "Poulet frit !",
    zh: "变成炸鸡了！",
  },

  // Pega-minhoca
  "Ahhh, que fome!!! VEM VEM VEM!": {
    en: "Ahhh, so hungry!!! COME HERE, COME HERE!",
    es: "¡Ahhh, qué hambre! ¡VEN VEN VEN!",
    fr: "Ahhh, que j’ai faim !!! VIENS VIENS VIENS !",
    zh: "啊啊，好饿！！！来来来！",
  },
  "O João te pegou!": {
    en: "João got you!",
    es: "¡João te atrapó!",
    fr: "João t’a attrapé !",
    zh: "若昂抓到你了！",
  },
  "Nhac!": { en: "Chomp!", es: "¡Ñam!", fr: "Miam !", zh: "啊呜！" },
  "Ué? Cadê?": { en: "Huh? Where?", es: "¿Eh? ¿Dónde está?", fr: "Hein ? Où est-il ?", zh: "咦？哪儿去了？" },
  "Volta aqui!": { en: "Come back!", es: "¡Vuelve aquí!", fr: "Reviens !", zh: "回来！" },
  "Tô nem aí pra vocês!": {
    en: "I couldn’t care less!",
    es: "¡Me da igual!",
    fr: "Je m’en fiche !",
    zh: "我才不在乎呢！",
  },
  Fôlego: { en: "Breath", es: "Aliento", fr: "Souffle", zh: "憋气" },

  // Toca e some
  "Toque nas minhocas · não no João!": {
    en: "Hit the worms · not João!",
    es: "Golpea las lombrices · ¡no a João!",
    fr: "Tape sur les vers · pas João !",
    zh: "点蚯蚓 · 别点若昂！",
  },
  "Eu amo minhocas!": {
    en: "I love worms!",
    es: "¡Me encantan las lombrices!",
    fr: "J’adore les vers !",
    zh: "我爱蚯蚓！",
  },
  "Ei! Sou eu, o Senhor Wrigglet!": {
    en: "Hey! It’s me, Mister Wrigglet!",
    es: "¡Oye! ¡Soy yo, el señor Wrigglet!",
    fr: "Hé ! C’est moi, Monsieur Wrigglet !",
    zh: "喂！是我，里格莱特先生！",
  },
  "Vamos embora!": { en: "Let’s go!", es: "¡Vámonos!", fr: "On s’en va !", zh: "快走！" },
  "Lá vem o Wrigglet!": {
    en: "Here comes Wrigglet!",
    es: "¡Ahí viene Wrigglet!",
    fr: "Voilà Wrigglet !",
    zh: "里格莱特来了！",
  },
  "Socorro!": { en: "Help!", es: "¡Socorro!", fr: "Au secours !", zh: "救命！" },
  "Ahhh não!": { en: "Oh nooo!", es: "¡Ay, no!", fr: "Oh non !", zh: "啊，不要！" },
  "Que esquisito!": { en: "How odd!", es: "¡Qué raro!", fr: "Bizarre !", zh: "好奇怪！" },
  "Vamos saindo devagar...": {
    en: "Let’s sneak away…",
    es: "Vámonos despacito…",
    fr: "Filons en douce…",
    zh: "我们悄悄溜走……",
  },
};
