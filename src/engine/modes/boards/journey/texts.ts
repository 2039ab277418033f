// What the chess journey itself says; its regions and characters speak from the game's data.
import type { TextEntries } from "../../../texts/text-table";

const PIECES: TextEntries = {
  Peão: { en: "Pawn", es: "Peón", fr: "Pion", zh: "兵" },
  "Anda 1 para a frente (2 na primeira vez) e captura na diagonal. Na última fileira vira dama — e continua dama no exército!":
    {
      en: "Steps 1 forward (2 the first time) and captures diagonally. On the last row it becomes a queen, and stays one in your army!",
      es: "Avanza 1 (2 la primera vez) y captura en diagonal. En la última fila se vuelve dama, ¡y sigue siéndolo en tu ejército!",
      fr: "Avance de 1 (de 2 la première fois) et prend en diagonale. Sur la dernière rangée il devient dame, et le reste dans votre armée !",
      zh: "前进1格（第一次可走2格），斜着吃子。走到底线就升为后，而且在军队里一直是后！",
    },
  "Pula em L, por cima de tudo (até das pedras).": {
    en: "Jumps in an L, over anything (even rocks).",
    es: "Salta en L por encima de todo (hasta de las piedras).",
    fr: "Saute en L par-dessus tout (même les rochers).",
    zh: "走L形，能跳过一切（连石头也行）。",
  },
  "Anda quanto quiser em qualquer direção.": {
    en: "Moves as far as it likes in any direction.",
    es: "Se mueve cuanto quiera en cualquier dirección.",
    fr: "Va aussi loin qu’elle veut dans toutes les directions.",
    zh: "朝任何方向走任意多格。",
  },
  "Anda 1 casa. Se levar xeque-mate, a batalha está perdida.": {
    en: "Moves 1 square. If he is checkmated, the battle is lost.",
    es: "Se mueve 1 casilla. Si recibe jaque mate, la batalla está perdida.",
    fr: "Avance d’une case. S’il est échec et mat, la bataille est perdue.",
    zh: "走1格。被将杀，这场战斗就输了。",
  },
  "Pula em L como o cavalo e também anda 1 casa na diagonal.": {
    en: "Jumps in an L like the knight, and also steps 1 square diagonally.",
    es: "Salta en L como el caballo y también anda 1 casilla en diagonal.",
    fr: "Saute en L comme le cavalier et avance aussi d’une case en diagonale.",
    zh: "像马一样走L形，也能斜走1格。",
  },
  "Anda até 2 casas na diagonal ou TROCA de lugar com uma peça amiga do lado.": {
    en: "Moves up to 2 squares diagonally, or SWAPS places with a friend beside it.",
    es: "Anda hasta 2 casillas en diagonal o CAMBIA de lugar con una pieza amiga de al lado.",
    fr: "Avance jusqu’à 2 cases en diagonale ou ÉCHANGE sa place avec une amie voisine.",
    zh: "斜走最多2格，或与旁边的己方棋子交换位置。",
  },
  "Anda 1 casa para qualquer lado. Peão nenhum consegue capturá-lo.": {
    en: "Moves 1 square any way. No pawn can capture it.",
    es: "Anda 1 casilla hacia cualquier lado. Ningún peón puede capturarlo.",
    fr: "Avance d’une case dans tous les sens. Aucun pion ne peut le prendre.",
    zh: "朝任何方向走1格。兵吃不掉它。",
  },
  "Anda 1 casa em linha reta. Quando é capturado, EXPLODE e leva junto as peças em volta (menos os reis).": {
    en: "Moves 1 square straight. When captured it EXPLODES and takes the pieces around it along (except kings).",
    es: "Anda 1 casilla en línea recta. Al ser capturado, EXPLOTA y se lleva las piezas de alrededor (menos los reyes).",
    fr: "Avance d’une case tout droit. Capturé, il EXPLOSE et emporte les pièces autour (sauf les rois).",
    zh: "直走1格。被吃时会爆炸，连周围的棋子一起带走（王除外）。",
  },
  "Anda até 3 casas em linha reta passando POR BAIXO de tudo (pula peças e pedras).": {
    en: "Moves up to 3 squares straight, UNDER everything (past pieces and rocks).",
    es: "Anda hasta 3 casillas en línea recta POR DEBAJO de todo (piezas y piedras).",
    fr: "Avance jusqu’à 3 cases tout droit SOUS tout (pièces et rochers).",
    zh: "直走最多3格，从一切东西下面钻过去（棋子和石头都行）。",
  },
};

const CHEESES: TextEntries = {
  "Parmesão Antigo": { en: "Old Parmesan", es: "Parmesano añejo", fr: "Vieux parmesan", zh: "陈年帕尔马" },
  "Em cada batalha, um peão seu começa como cavalo.": {
    en: "In each battle one of your pawns starts as a knight.",
    es: "En cada batalla, un peón tuyo empieza como caballo.",
    fr: "À chaque bataille, un de vos pions commence en cavalier.",
    zh: "每场战斗，你的一个兵以马的身份开局。",
  },
  "Queijo Suíço": { en: "Swiss Cheese", es: "Queso suizo", fr: "Gruyère à trous", zh: "瑞士奶酪" },
  "Seus peões também andam 1 casa para o lado (pelos furinhos).": {
    en: "Your pawns also step 1 square sideways (through the holes).",
    es: "Tus peones también andan 1 casilla de lado (por los agujeritos).",
    fr: "Vos pions avancent aussi d’une case de côté (par les trous).",
    zh: "你的兵也能横走1格（钻奶酪洞）。",
  },
  "Seus peões viram dama uma fileira antes.": {
    en: "Your pawns become queens one row early.",
    es: "Tus peones se vuelven dama una fila antes.",
    fr: "Vos pions deviennent dames une rangée plus tôt.",
    zh: "你的兵提前一行升为后。",
  },
  "Mussarela Elástica": {
    en: "Stretchy Mozzarella",
    es: "Mozzarella elástica",
    fr: "Mozzarella élastique",
    zh: "弹力马苏里拉",
  },
  "Seu rei também pula em L para fugir.": {
    en: "Your king also jumps in an L to get away.",
    es: "Tu rey también salta en L para huir.",
    fr: "Votre roi saute aussi en L pour s’enfuir.",
    zh: "你的王也能走L形逃跑。",
  },
  "+50% de migalhas em cada vitória.": {
    en: "+50% crumbs for each victory.",
    es: "+50% de migas en cada victoria.",
    fr: "+50% de miettes à chaque victoire.",
    zh: "每次胜利多得+50%面包屑。",
  },
  "O inimigo começa cada batalha sem 2 peões (fugiram do cheiro).": {
    en: "The enemy starts each battle 2 pawns short (they fled the smell).",
    es: "El enemigo empieza cada batalla sin 2 peones (huyeron del olor).",
    fr: "L’ennemi commence chaque bataille avec 2 pions de moins (ils ont fui l’odeur).",
    zh: "敌人每场战斗少2个兵（被臭味熏跑了）。",
  },
  "+1 coração máximo (e cura 1).": {
    en: "+1 heart at most (and heals 1).",
    es: "+1 corazón máximo (y cura 1).",
    fr: "+1 cœur au maximum (et en soigne 1).",
    zh: "红心上限+1（并恢复1颗）。",
  },
  "Gouda do Caçador": {
    en: "Hunter’s Gouda",
    es: "Gouda del cazador",
    fr: "Gouda du chasseur",
    zh: "猎人高达",
  },
  "Ganha 1 Ratoeira no começo de cada batalha.": {
    en: "Gives 1 Mousetrap at the start of each battle.",
    es: "Da 1 Ratonera al empezar cada batalla.",
    fr: "Donne 1 Tapette au début de chaque bataille.",
    zh: "每场战斗开始时得1个捕鼠夹。",
  },
  "Migalhas em dobro, mas peça capturada MORRE de vez (não fica só ferida).": {
    en: "Twice the crumbs, but a captured piece DIES for good (not just wounded).",
    es: "El doble de migas, pero una pieza capturada MUERE del todo (no queda solo herida).",
    fr: "Deux fois plus de miettes, mais une pièce capturée MEURT pour de bon (pas seulement blessée).",
    zh: "面包屑翻倍，但被吃的棋子会彻底死亡（不只是受伤）。",
  },
};

const TRICKS: TextEntries = {
  "Arma uma ratoeira numa casa vazia: a primeira peça inimiga que pisar nela é pega.": {
    en: "Sets a mousetrap on an empty square: the first enemy piece to step on it is caught.",
    es: "Arma una ratonera en una casilla vacía: atrapa a la primera pieza enemiga que la pise.",
    fr: "Pose une tapette sur une case vide : la première pièce ennemie qui y marche est prise.",
    zh: "在空格上放捕鼠夹：第一个踩上去的敌子会被夹住。",
  },
  "Leva uma peça sua (menos o rei) para qualquer casa vazia da sua metade do tabuleiro.": {
    en: "Takes one of your pieces (not the king) to any empty square of your half of the board.",
    es: "Lleva una pieza tuya (menos el rey) a cualquier casilla vacía de tu mitad del tablero.",
    fr: "Mène une de vos pièces (pas le roi) sur n’importe quelle case vide de votre moitié.",
    zh: "把你的一个棋子（王除外）送到你这半边的任意空格。",
  },
  "Neste turno você joga DUAS vezes seguidas.": {
    en: "This turn you move TWICE in a row.",
    es: "En este turno juegas DOS veces seguidas.",
    fr: "Ce tour-ci, vous jouez DEUX fois de suite.",
    zh: "这一回合你连走两步。",
  },
  "Desfaz o seu último lance (e a resposta do inimigo).": {
    en: "Takes back your last move (and the enemy’s reply).",
    es: "Deshace tu última jugada (y la respuesta del enemigo).",
    fr: "Annule votre dernier coup (et la réponse de l’ennemi).",
    zh: "撤回你上一步（以及敌人的应手）。",
  },
  Truques: { en: "Tricks", es: "Trucos", fr: "Astuces", zh: "妙招" },
  "Usando truque…": {
    en: "Playing a trick…",
    es: "Usando un truco…",
    fr: "Astuce en cours…",
    zh: "正在用妙招…",
  },
  "Você joga duas vezes": {
    en: "You move twice",
    es: "Juegas dos veces",
    fr: "Vous jouez deux fois",
    zh: "你连走两步",
  },
  "Grito de Guerra!": { en: "War Cry!", es: "¡Grito de guerra!", fr: "Cri de guerre !", zh: "战吼！" },
  "Nada para desfazer": {
    en: "Nothing to take back",
    es: "Nada que deshacer",
    fr: "Rien à annuler",
    zh: "没有可撤回的",
  },
  "Ratoeira armada!": {
    en: "Mousetrap set!",
    es: "¡Ratonera armada!",
    fr: "Tapette posée !",
    zh: "捕鼠夹放好了！",
  },
  "Escolha a peça que vai pela toca": {
    en: "Choose the piece that takes the burrow",
    es: "Elige la pieza que va por la madriguera",
    fr: "Choisissez la pièce qui passe par le terrier",
    zh: "选择要钻地洞的棋子",
  },
  "Agora a casa de chegada (na sua metade)": {
    en: "Now the square where it comes out (in your half)",
    es: "Ahora la casilla de llegada (en tu mitad)",
    fr: "Et maintenant la case d’arrivée (dans votre moitié)",
    zh: "再选出口的格子（在你这半边）",
  },
};

const HEROES: TextEntries = {
  "Escolha seu herói:": {
    en: "Choose your hero:",
    es: "Elige tu héroe:",
    fr: "Choisissez votre héros :",
    zh: "选择你的英雄：",
  },
  "Equilibrado: torre, cavalo, bispo e 4 peões.": {
    en: "Balanced: rook, knight, bishop and 4 pawns.",
    es: "Equilibrado: torre, caballo, alfil y 4 peones.",
    fr: "Équilibré : tour, cavalier, fou et 4 pions.",
    zh: "均衡：车、马、象和4个兵。",
  },
  "Exército pequeno e rápido (2 cavalos), mais migalhas e o Brie da Sorte.": {
    en: "A small, quick army (2 knights), more crumbs and the Lucky Brie.",
    es: "Ejército pequeño y rápido (2 caballos), más migas y el Brie de la suerte.",
    fr: "Petite armée rapide (2 cavaliers), plus de miettes et le Brie porte-bonheur.",
    zh: "小而快的军队（2个马），更多面包屑，还有幸运布里。",
  },
  "Duas toupeiras que passam por baixo de tudo, um bispo e 4 peões.": {
    en: "Two moles that pass under everything, a bishop and 4 pawns.",
    es: "Dos topos que pasan por debajo de todo, un alfil y 4 peones.",
    fr: "Deux taupes qui passent sous tout, un fou et 4 pions.",
    zh: "两只能从一切下面钻过的鼹鼠、一个象和4个兵。",
  },
  "Vença {nome} para liberar": {
    en: "Beat {nome} to unlock",
    es: "Vence a {nome} para desbloquear",
    fr: "Battez {nome} pour débloquer",
    zh: "打败{nome}后解锁",
  },
  "Novo herói liberado: {nome}": {
    en: "New hero unlocked: {nome}",
    es: "Nuevo héroe desbloqueado: {nome}",
    fr: "Nouveau héros débloqué : {nome}",
    zh: "解锁新英雄：{nome}",
  },
};

const HOME: TextEntries = {
  "Este jogo não tem journey.json.": {
    en: "This game has no journey.json.",
    es: "Este juego no tiene journey.json.",
    fr: "Ce jeu n’a pas de journey.json.",
    zh: "这个游戏没有 journey.json。",
  },
  "O Gato Rei tomou o Reino de Vellmire. Atravesse o jardim, o porão e o castelo desafiando quem estiver no caminho. Seu exército é para sempre: peça capturada fica ferida, peão promovido vira dama. Perdeu 3 batalhas, a jornada recomeça.":
    {
      en: "The Cat King has taken the Kingdom of Vellmire. Cross the garden, the cellar and the castle, and challenge whoever stands in your way. Your army stays yours: a captured piece is wounded, a promoted pawn remains a queen. Lose 3 battles and the journey starts again.",
      es: "El Gato Rey tomó el Reino de Vellmire. Cruza el jardín, el sótano y el castillo y desafía a quien se ponga en tu camino. Tu ejército es para siempre: la pieza capturada queda herida, el peón promovido es dama. Si pierdes 3 batallas, el viaje vuelve a empezar.",
      fr: "Le Chat Roi a pris le Royaume de Vellmire. Traversez le jardin, la cave et le château en défiant qui barre la route. Votre armée vous reste : une pièce capturée est blessée, un pion promu demeure dame. Trois batailles perdues, et le voyage recommence.",
      zh: "猫国王占领了韦尔米尔王国。穿过花园、地窖和城堡，挑战每个拦路者。军队永远是你的：被吃的棋子只是受伤，升变的兵一直是后。输掉3场战斗，旅程就要重来。",
    },
  Tentativas: { en: "Tries", es: "Intentos", fr: "Essais", zh: "次数" },
  "Mais longe": { en: "Farthest", es: "Más lejos", fr: "Le plus loin", zh: "最远" },
  "Parada {n} de {total}": {
    en: "Stop {n} of {total}",
    es: "Parada {n} de {total}",
    fr: "Étape {n} sur {total}",
    zh: "第{n}站，共{total}站",
  },
  "Começar de novo? A jornada atual será perdida.": {
    en: "Start again? The journey under way will be lost.",
    es: "¿Empezar de nuevo? El viaje actual se perderá.",
    fr: "Recommencer ? Le voyage en cours sera perdu.",
    zh: "重新开始？当前的旅程会丢失。",
  },
};

const ROAD: TextEntries = {
  Corações: { en: "Hearts", es: "Corazones", fr: "Cœurs", zh: "红心" },
  Migalhas: { en: "Crumbs", es: "Migas", fr: "Miettes", zh: "面包屑" },
  "sem queijos": { en: "no cheeses", es: "sin quesos", fr: "pas de fromages", zh: "没有奶酪" },
  "Próxima parada": { en: "Next stop", es: "Próxima parada", fr: "Prochaine étape", zh: "下一站" },
  "Seguir em frente": { en: "Walk on", es: "Seguir adelante", fr: "Avancer", zh: "继续前进" },
  Enigma: { en: "Puzzle", es: "Enigma", fr: "Énigme", zh: "谜题" },
  Exército: { en: "Army", es: "Ejército", fr: "Armée", zh: "军队" },
  "Exército dele": { en: "Their army", es: "Su ejército", fr: "Son armée", zh: "对方军队" },
  "Regra: o rei dele anda 1 casa ou pula em L.": {
    en: "Rule: their king steps 1 square or jumps in an L.",
    es: "Regla: su rey anda 1 casilla o salta en L.",
    fr: "Règle : son roi avance d’une case ou saute en L.",
    zh: "规则：对方的王走1格，或走L形。",
  },
  "Regra: o rei dele anda como uma dama.": {
    en: "Rule: their king moves like a queen.",
    es: "Regla: su rey se mueve como una dama.",
    fr: "Règle : son roi se déplace comme une dame.",
    zh: "规则：对方的王像后一样走。",
  },
  "Regra: a cada {n} turnos nasce um peão inimigo.": {
    en: "Rule: every {n} turns an enemy pawn hatches.",
    es: "Regla: cada {n} turnos nace un peón enemigo.",
    fr: "Règle : tous les {n} tours naît un pion ennemi.",
    zh: "规则：每{n}回合多出一个敌兵。",
  },
  "Regra: névoa — você só vê perto das suas peças.": {
    en: "Rule: fog. You only see near your pieces.",
    es: "Regla: niebla. Solo ves cerca de tus piezas.",
    fr: "Règle : brouillard. Vous ne voyez que près de vos pièces.",
    zh: "规则：迷雾。你只看得到己方棋子附近。",
  },
  "Prêmio: {n} migalhas + 1 recompensa": {
    en: "Prize: {n} crumbs + 1 reward",
    es: "Premio: {n} migas + 1 recompensa",
    fr: "Prix : {n} miettes + 1 récompense",
    zh: "奖励：{n}块面包屑 + 1份奖赏",
  },
  "Você tem {n} migalhas": {
    en: "You have {n} crumbs",
    es: "Tienes {n} migas",
    fr: "Vous avez {n} miettes",
    zh: "你有{n}块面包屑",
  },
  "Migalhas insuficientes": {
    en: "Not enough crumbs",
    es: "Migas insuficientes",
    fr: "Pas assez de miettes",
    zh: "面包屑不够",
  },
  "Não quero nada": { en: "I want nothing", es: "No quiero nada", fr: "Je ne veux rien", zh: "什么都不要" },
  "Você não tem as peças para trocar": {
    en: "You don’t have the pieces to trade",
    es: "No tienes las piezas para cambiar",
    fr: "Vous n’avez pas les pièces à échanger",
    zh: "你没有可以交换的棋子",
  },
  "Todos curados! ❤️ +1": {
    en: "Everybody healed! ❤️ +1",
    es: "¡Todos curados! ❤️ +1",
    fr: "Tous soignés ! ❤️ +1",
    zh: "全员痊愈！❤️ +1",
  },
  "Ganhou! +{n} 🍞": {
    en: "Won! +{n} 🍞",
    es: "¡Ganaste! +{n} 🍞",
    fr: "Gagné ! +{n} 🍞",
    zh: "赢了！+{n} 🍞",
  },
  "Perdeu… −{n} 🍞": {
    en: "Lost… −{n} 🍞",
    es: "Perdiste… −{n} 🍞",
    fr: "Perdu… −{n} 🍞",
    zh: "输了…−{n} 🍞",
  },
  Coração: { en: "Heart", es: "Corazón", fr: "Cœur", zh: "红心" },
  "Recupera 1 coração.": {
    en: "Gives back 1 heart.",
    es: "Recupera 1 corazón.",
    fr: "Rend 1 cœur.",
    zh: "恢复1颗红心。",
  },
  "Cura todas as peças feridas.": {
    en: "Heals all wounded pieces.",
    es: "Cura a todas las piezas heridas.",
    fr: "Soigne toutes les pièces blessées.",
    zh: "治好所有受伤的棋子。",
  },
  "Nenhum ainda.": { en: "None yet.", es: "Ninguno todavía.", fr: "Aucun pour l’instant.", zh: "还没有。" },
  "Peças feridas ficam de fora da próxima batalha. 3 capturas = veterana (não se fere).": {
    en: "Wounded pieces sit out the next battle. 3 captures = veteran (can’t be wounded).",
    es: "Las piezas heridas no juegan la próxima batalla. 3 capturas = veterana (no se hiere).",
    fr: "Les pièces blessées manquent la prochaine bataille. 3 prises = vétérane (ne se blesse plus).",
    zh: "受伤的棋子缺席下一场战斗。吃3子 = 老兵（不会受伤）。",
  },
};

const BATTLE: TextEntries = {
  "Chefe!": { en: "Boss!", es: "¡Jefe!", fr: "Chef !", zh: "首领！" },
  "{nome} virou veterano! ⭐": {
    en: "{nome} is a veteran now! ⭐",
    es: "¡{nome} ya es veterano! ⭐",
    fr: "{nome} devient vétéran ! ⭐",
    zh: "{nome}成了老兵！⭐",
  },
  "Mais um lance!": {
    en: "One more move!",
    es: "¡Una jugada más!",
    fr: "Encore un coup !",
    zh: "再走一步！",
  },
  "Nasceu um filhote de barata!": {
    en: "A baby cockroach has hatched!",
    es: "¡Nació una cucarachita!",
    fr: "Un bébé cafard est né !",
    zh: "一只小蟑螂出生了！",
  },
  "Desistir desta batalha? Você perde 1 coração.": {
    en: "Give up this battle? You lose 1 heart.",
    es: "¿Rendirse en esta batalla? Pierdes 1 corazón.",
    fr: "Abandonner cette bataille ? Vous perdez 1 cœur.",
    zh: "放弃这场战斗？你会失去1颗红心。",
  },
  "Você recuou": { en: "You fell back", es: "Te retiraste", fr: "Vous avez reculé", zh: "你撤退了" },
  "Perdeu 1 coração. Seu exército volta como estava antes da batalha.": {
    en: "You lost 1 heart. Your army is back as it was before the battle.",
    es: "Perdiste 1 corazón. Tu ejército vuelve a como estaba antes de la batalla.",
    fr: "Vous perdez 1 cœur. Votre armée revient à son état d’avant la bataille.",
    zh: "失去1颗红心。你的军队恢复到战斗前的样子。",
  },
  "Ninguém passou. Tente de novo (sem perder coração).": {
    en: "Nobody got through. Try again (no heart lost).",
    es: "Nadie pasó. Inténtalo de nuevo (sin perder corazón).",
    fr: "Personne n’est passé. Réessayez (sans perdre de cœur).",
    zh: "谁也没能通过。再试一次（不扣红心）。",
  },
  "Feridas (ficam de fora da próxima):": {
    en: "Wounded (they sit out the next one):",
    es: "Heridas (no juegan la próxima):",
    fr: "Blessées (elles manquent la prochaine) :",
    zh: "受伤（缺席下一场）：",
  },
  "Veteranos não se ferem:": {
    en: "Veterans aren’t wounded:",
    es: "Los veteranos no se hieren:",
    fr: "Les vétérans ne se blessent pas :",
    zh: "老兵不会受伤：",
  },
  "Tentativas: {n}/3": { en: "Tries: {n}/3", es: "Intentos: {n}/3", fr: "Essais : {n}/3", zh: "次数：{n}/3" },
  "Restam {n} tentativas": {
    pt: "{n|Resta|Restam} {n} {n|tentativa|tentativas}",
    en: "{n} {n|try|tries} left",
    es: "{n|Queda|Quedan} {n} {n|intento|intentos}",
    fr: "Il reste {n} {n|essai|essais}",
    zh: "还剩{n}次",
  },
  "Hu-hu… não foi desta vez. Siga em frente, pequeno.": {
    en: "Hoo-hoo… not this time. Walk on, little one.",
    es: "Uh-uh… esta vez no. Sigue adelante, pequeño.",
    fr: "Hou-hou… pas cette fois. Continue ta route, petit.",
    zh: "咕咕……这次没成。继续走吧，小家伙。",
  },
  "Vellmire está livre!": {
    en: "Vellmire is free!",
    es: "¡Vellmire es libre!",
    fr: "Vellmire est libre !",
    zh: "韦尔米尔自由了！",
  },
  "Você derrotou o Gato Rei. Os ratos fazem festa no castelo!": {
    en: "You have beaten the Cat King. The mice are feasting in the castle!",
    es: "Venciste al Gato Rey. ¡Los ratones hacen fiesta en el castillo!",
    fr: "Vous avez vaincu le Chat Roi. Les souris font la fête au château !",
    zh: "你打败了猫国王。老鼠们正在城堡里庆祝！",
  },
  "Sem corações… mas o próximo herói vai mais longe.": {
    en: "No hearts left… but the next hero will go farther.",
    es: "Sin corazones… pero el próximo héroe llegará más lejos.",
    fr: "Plus de cœurs… mais le prochain héros ira plus loin.",
    zh: "红心没了……但下一位英雄会走得更远。",
  },
};

export const TEXTS: TextEntries = {
  ...PIECES,
  ...CHEESES,
  ...TRICKS,
  ...HEROES,
  ...HOME,
  ...ROAD,
  ...BATTLE,
};
