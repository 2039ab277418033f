// The texts of the playground's screens, levels and data files. The Portuguese text is the key. Each larger group of
// texts has a file of its own in texts/.
import type { TextEntries, TextTable } from "../../src/engine/texts/text-table";

const BY_TOPIC = import.meta.glob<TextEntries>("./texts/*-texts.ts", { eager: true, import: "TEXTS" });

export const GAME_TEXTS: TextTable = {
  languages: { pt: "Português", en: "English", es: "Español", fr: "Français", zh: "中文" },
  default: "en",
  strings: {
    ...Object.assign({}, ...Object.values(BY_TOPIC)),

    "Apagar o progresso de todos os jogos?": {
      en: "Erase your progress in all games?",
      es: "¿Borrar el progreso de todos los juegos?",
      fr: "Effacer la progression de tous les jeux ?",
      zh: "清除所有游戏的进度？",
    },

    // Achievements
    "Primeiro cristal": {
      en: "First crystal",
      es: "Primer cristal",
      fr: "Premier cristal",
      zh: "第一块水晶",
    },
    "Pegue um cristal.": {
      en: "Get a crystal.",
      es: "Consigue un cristal.",
      fr: "Prends un cristal.",
      zh: "获得一块水晶。",
    },
    "Mundo redondo": { en: "Round world", es: "Mundo redondo", fr: "Monde rond", zh: "圆圆的世界" },
    "Gire o mundo 10 vezes.": {
      en: "Turn the world 10 times.",
      es: "Gira el mundo 10 veces.",
      fr: "Fais tourner le monde 10 fois.",
      zh: "旋转世界10次。",
    },
    "Até o fim": { en: "To the end", es: "Hasta el final", fr: "Jusqu’au bout", zh: "坚持到底" },
    "Ganhe o ✓ de uma porta da praça.": {
      en: "Earn the ✓ of a door in the square.",
      es: "Consigue el ✓ de una puerta de la plaza.",
      fr: "Gagne le ✓ d’une porte de la place.",
      zh: "让广场上的一扇门亮出✓。",
    },
    "Caça-estrelas": { en: "Star hunter", es: "Cazaestrellas", fr: "Chasseur d’étoiles", zh: "追星者" },
    "Junte 5 estrelas.": {
      en: "Collect 5 stars.",
      es: "Reúne 5 estrellas.",
      fr: "Ramasse 5 étoiles.",
      zh: "收集5颗星星。",
    },
    "Tudo!": { en: "Everything!", es: "¡Todo!", fr: "Tout !", zh: "大满贯！" },
    "Desbloqueie todas as outras conquistas.": {
      en: "Unlock all other achievements.",
      es: "Desbloquea todos los demás logros.",
      fr: "Débloque tous les autres succès.",
      zh: "解锁其他所有成就。",
    },

    // Levels
    "Rota dos piratas": {
      en: "Pirate route",
      es: "Ruta de los piratas",
      fr: "Route des pirates",
      zh: "海盗航线",
    },
    Mostruário: { en: "Showcase", es: "Muestrario", fr: "Vitrine", zh: "展示厅" },
    Marujo: { en: "Sailor", es: "Marinero", fr: "Matelot", zh: "水手" },
    Toco: { en: "Stump", es: "Tocón", fr: "Souche", zh: "树桩" },
    "Aqui está tudo o que uma fase pode ter.": {
      en: "Here is everything that a level can hold.",
      es: "Aquí está todo lo que puede tener un nivel.",
      fr: "Voici tout ce qu’un niveau peut contenir.",
      zh: "关卡里能有的东西，这里全都有。",
    },
    "Coletar, ler, acionar": {
      en: "Collect, read, switch",
      es: "Recoger, leer, accionar",
      fr: "Ramasser, lire, actionner",
      zh: "收集、阅读、触发",
    },
    "Fundo do mar": { en: "Sea floor", es: "Fondo del mar", fr: "Fond de la mer", zh: "海底" },
    Campina: { en: "Meadow", es: "Pradera", fr: "Prairie", zh: "草地" },
    "Primeiros passos": { en: "First steps", es: "Primeros pasos", fr: "Premiers pas", zh: "第一步" },
    "[@left] [@right] andar · [@jump] pular": {
      en: "[@left] [@right] walk · [@jump] jump",
      es: "[@left] [@right] andar · [@jump] saltar",
      fr: "[@left] [@right] marcher · [@jump] sauter",
      zh: "[@left] [@right] 行走 · [@jump] 跳跃",
    },
    "Longe demais para pular? [@rotateLeft] [@rotateRight] giram o mundo.": {
      en: "Too far to jump? [@rotateLeft] [@rotateRight] turn the world.",
      es: "¿Demasiado lejos para saltar? [@rotateLeft] [@rotateRight] giran el mundo.",
      fr: "Trop loin pour sauter ? [@rotateLeft] [@rotateRight] font tourner le monde.",
      zh: "太远跳不过去？[@rotateLeft] [@rotateRight] 旋转世界。",
    },
    "Encoste na parede vermelha e pule, de novo e de novo.": {
      en: "Lean against the red wall and jump, again and again.",
      es: "Apóyate en la pared roja y salta, una y otra vez.",
      fr: "Appuie-toi contre le mur rouge et saute, encore et encore.",
      zh: "靠着红墙跳，一次又一次。",
    },
    "Ilhas que giram": { en: "Turning isles", es: "Islas que giran", fr: "Îles tournantes", zh: "旋转群岛" },
    "O que está longe pode estar logo ali: [@rotateLeft] [@rotateRight] giram o mundo.": {
      en: "What is far away may be right here: [@rotateLeft] [@rotateRight] turn the world.",
      es: "Lo que está lejos puede estar aquí mismo: [@rotateLeft] [@rotateRight] giran el mundo.",
      fr: "Ce qui est loin est peut-être tout près : [@rotateLeft] [@rotateRight] font tourner le monde.",
      zh: "看似遥远的，也许就在眼前：[@rotateLeft] [@rotateRight] 旋转世界。",
    },
    "Nade para a frente até o livro. [@jump] sobe.": {
      en: "Swim ahead to the book. [@jump] goes up.",
      es: "Nada hacia delante hasta el libro. [@jump] sube.",
      fr: "Nage tout droit jusqu’au livre. [@jump] pour monter.",
      zh: "向前游到书那里。[@jump]上浮。",
    },
    "Passo a passo": { en: "Step by step", es: "Paso a paso", fr: "Pas à pas", zh: "一步一步" },
    "A alavanca mostra o caminho.": {
      en: "The lever shows the way.",
      es: "La palanca muestra el camino.",
      fr: "Le levier montre le chemin.",
      zh: "拉杆会指出道路。",
    },
    "Ilhas em fila": { en: "Islands in a row", es: "Islas en fila", fr: "Îles en file", zh: "一排小岛" },
    "Vila no alto": {
      en: "Village on the hill",
      es: "Aldea en lo alto",
      fr: "Village perché",
      zh: "高处的村庄",
    },
    "Praça das portas": {
      en: "Square of doors",
      es: "Plaza de las puertas",
      fr: "Place des portes",
      zh: "门之广场",
    },
    Praça: { en: "Square", es: "Plaza", fr: "Place", zh: "广场" },
    Mirante: { en: "Lookout", es: "Mirador", fr: "Belvédère", zh: "观景台" },
    "Cada porta leva a uma fase.": {
      en: "Each door leads to a level.",
      es: "Cada puerta lleva a un nivel.",
      fr: "Chaque porte mène à un niveau.",
      zh: "每扇门都通往一个关卡。",
    },
    "Uma noite, o céu abriu uma porta.": {
      en: "One night the sky opened a door.",
      es: "Una noche, el cielo abrió una puerta.",
      fr: "Une nuit, le ciel ouvrit une porte.",
      zh: "一天夜里，天空打开了一扇门。",
    },
    "Por ela caíram cores, e alguém atrás delas.": {
      en: "Colours fell through it, and someone after them.",
      es: "Por ella cayeron colores, y alguien tras ellos.",
      fr: "Des couleurs en tombèrent, et quelqu’un derrière elles.",
      zh: "色彩从门里落下，有人紧随其后。",
    },
    "Agora, cada porta leva a um lugar.": {
      en: "Now every door leads somewhere.",
      es: "Ahora, cada puerta lleva a un lugar.",
      fr: "Désormais, chaque porte mène quelque part.",
      zh: "如今，每扇门都通往某个地方。",
    },
    "A porta no céu": {
      en: "The door in the sky",
      es: "La puerta en el cielo",
      fr: "La porte dans le ciel",
      zh: "天空中的门",
    },
    "Que noite quieta…": {
      en: "What a quiet night…",
      es: "Qué noche tan tranquila…",
      fr: "Quelle nuit calme…",
      zh: "多么宁静的夜晚……",
    },
    "Uma porta? No ar?": {
      en: "A door? In mid-air?",
      es: "¿Una puerta? ¿En el aire?",
      fr: "Une porte ? En l’air ?",
      zh: "一扇门？在半空中？",
    },
    "E tem alguém saindo dela!": {
      en: "And someone is coming out of it!",
      es: "¡Y alguien sale de ella!",
      fr: "Et quelqu’un en sort !",
      zh: "还有人从里面走出来！",
    },
    "Bem-vindo. Venha, eu mostro o caminho.": {
      pt: "Boas-vindas! Venha, eu mostro o caminho.",
      en: "Welcome. Come, I’ll show you the way.",
      es: "Te doy la bienvenida. Ven, te muestro el camino.",
      fr: "Bienvenue. Viens, je te montre le chemin.",
      zh: "欢迎。来吧，我给你带路。",
    },
    "Cartão-postal": { en: "Postcard", es: "Postal", fr: "Carte postale", zh: "明信片" },
    "Bela luz para uma foto.": {
      en: "Lovely light for a photo.",
      es: "Qué buena luz para una foto.",
      fr: "Belle lumière pour une photo.",
      zh: "光线正好，适合拍照。",
    },
    Despedida: { en: "Farewell", es: "Despedida", fr: "Adieux", zh: "告别" },
    "Hora de subir à vila.": {
      en: "Time to climb to the village.",
      es: "Es hora de subir a la aldea.",
      fr: "Il est temps de monter au village.",
      zh: "该上山去村子了。",
    },
    "Bem-vindo à vila!": {
      pt: "Boas-vindas à vila!",
      en: "Welcome to the village!",
      es: "¡Te damos la bienvenida a la aldea!",
      fr: "Bienvenue au village !",
      zh: "欢迎来到村子！",
    },
    "Pegue o cristal e acenda a ponte da sua cor.": {
      en: "Take the crystal and light the bridge of its colour.",
      es: "Toma el cristal y enciende el puente de su color.",
      fr: "Prends le cristal et allume le pont de sa couleur.",
      zh: "拿到水晶，点亮同色的桥。",
    },
  },
};
