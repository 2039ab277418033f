// What chess says: for each key the source text and its translations. A game's screens may put their own texts in place
// of the source texts.
import type { Strength } from "../../../kit/board/strength";
import type { TextEntries } from "../../../texts/text-table";

/** `pt` stands apart where the source text has another meaning elsewhere. */
type Words = readonly [source: string, en: string, es: string, fr: string, zh: string, pt?: string];

const WORDS = {
  // Before a match
  setupTitle: ["Nova partida", "New game", "Nueva partida", "Nouvelle partie", "新对局"],
  mode: ["Modo", "Mode", "Modo", "Mode", "模式"],
  mode2p: ["2 jogadores", "2 players", "2 jugadores", "2 joueurs", "双人"],
  modeAi: ["Contra a máquina", "Against the computer", "Contra la máquina", "Contre la machine", "人机对战"],
  level: ["Dificuldade", "Difficulty", "Dificultad", "Difficulté", "难度"],
  easy: ["Fácil", "Easy", "Fácil", "Facile", "简单"],
  medium: ["Médio", "Medium", "Medio", "Moyen", "中等"],
  hard: ["Difícil", "Hard", "Difícil", "Difficile", "困难"],
  yourTeam: ["Seu time", "Your team", "Tu equipo", "Ton équipe", "我方队伍"],
  random: ["Sorteio", "Random", "Al azar", "Au hasard", "随机"],
  lightTeam: ["Ratos Brancos", "White Mice", "Ratones Blancos", "Souris Blanches", "白鼠队"],
  darkTeam: ["Ratos Pretos", "Black Mice", "Ratones Negros", "Souris Noires", "黑鼠队"],
  nameLight: ["Nome (brancos)", "Name (white)", "Nombre (blancas)", "Nom (blancs)", "名字（白方）"],
  nameDark: ["Nome (pretos)", "Name (black)", "Nombre (negras)", "Nom (noirs)", "名字（黑方）"],
  yourName: ["Seu nome", "Your name", "Tu nombre", "Ton nom", "你的名字"],
  machine: ["Máquina", "Computer", "Máquina", "Machine", "电脑"],
  clock: ["Relógio", "Clock", "Reloj", "Pendule", "棋钟"],
  noClock: ["Sem relógio", "No clock", "Sin reloj", "Sans pendule", "不计时"],
  minutes: ["{n} min", "{n} min", "{n} min", "{n} min", "{n}\u2060分"],
  increment: [
    "Acréscimo por lance",
    "Added per move",
    "Incremento por jugada",
    "Incrément par coup",
    "每步加时",
  ],
  seconds: ["+{n} s", "+{n} s", "+{n} s", "+{n} s", "+{n}秒"],
  turnCamera: [
    "Girar o tabuleiro para quem joga",
    "Turn the board to face the player to move",
    "Girar el tablero hacia quien juega",
    "Tourner le plateau vers qui joue",
    "棋盘转向走棋一方",
  ],
  start: ["Começar", "Start", "Empezar", "Commencer", "开始"],
  ranking: ["Ranking", "Ranking", "Ranking", "Classement", "排行榜"],
  menu: ["Menu inicial", "Main menu", "Menú principal", "Menu principal", "主菜单"],

  // During play
  turnOf: ["Vez de {nome}", "{nome} to move", "Turno de {nome}", "À {nome} de jouer", "轮到{nome}"],
  thinking: [
    "{nome} está pensando…",
    "{nome} is thinking…",
    "{nome} está pensando…",
    "{nome} réfléchit…",
    "{nome}正在思考……",
  ],
  check: ["Xeque!", "Check!", "¡Jaque!", "Échec !", "将军！"],
  undo: ["Desfazer", "Undo", "Deshacer", "Annuler", "悔棋"],
  resign: ["Desistir (tabuleiro)", "Resign", "Rendirse", "Abandon", "认输", "Desistir"],
  resignConfirm: [
    "Desistir mesmo?",
    "Really resign?",
    "¿Seguro que te rindes?",
    "Vraiment abandonner ?",
    "确定要认输吗？",
  ],
  draw: ["Empate?", "Draw?", "¿Tablas?", "Nulle ?", "和棋？"],
  drawConfirm: [
    "{nome}, aceita o empate?",
    "{nome}, do you accept a draw?",
    "{nome}, ¿aceptas tablas?",
    "{nome}, acceptes-tu la nulle ?",
    "{nome}，接受和棋吗？",
  ],
  yes: ["Sim", "Yes", "Sí", "Oui", "是"],
  no: ["Não", "No", "No", "Non", "否"],
  promote: ["Promover para:", "Promote to:", "Promover a:", "Promouvoir en :", "升变为："],
  timeLeft: [
    "Tempo acabando!",
    "Time is running out!",
    "¡Se acaba el tiempo!",
    "Le temps presse !",
    "时间快到了！",
  ],

  // After it
  wins: ["{nome} venceu!", "{nome} won!", "¡Victoria de {nome}!", "Victoire de {nome} !", "{nome}获胜！"],
  drawTitle: ["Empate!", "Draw!", "¡Tablas!", "Nulle !", "和棋！"],
  byMate: ["por xeque-mate", "by checkmate", "por jaque mate", "par échec et mat", "将杀"],
  byTime: [
    "o tempo do adversário acabou",
    "the opponent ran out of time",
    "al rival se le acabó el tiempo",
    "le temps de l’adversaire est écoulé",
    "对手超时",
  ],
  byResign: [
    "o adversário desistiu",
    "the opponent resigned",
    "el rival se rindió",
    "l’adversaire a abandonné",
    "对手认输",
  ],
  byOwnTime: [
    "seu tempo acabou",
    "you ran out of time",
    "se te acabó el tiempo",
    "ton temps est écoulé",
    "你超时了",
  ],
  byOwnResign: ["você desistiu", "you resigned", "te rendiste", "tu as abandonné", "你认输了"],
  byStalemate: [
    "afogamento: sem lances e sem xeque",
    "stalemate: no moves and no check",
    "ahogado: sin jugadas y sin jaque",
    "pat : ni coup ni échec",
    "逼和：无子可走又未被将军",
  ],
  byRepetition: [
    "a mesma posição se repetiu 3 vezes",
    "the same position came up 3 times",
    "la misma posición se repitió 3 veces",
    "la même position est apparue 3 fois",
    "同一局面出现了3次",
  ],
  byFifty: [
    "50 lances sem captura nem lance de peão",
    "50 moves without a capture or a pawn move",
    "50 jugadas sin captura ni movimiento de peón",
    "50 coups sans prise ni coup de pion",
    "50回合未吃子也未走兵",
  ],
  byMaterial: [
    "ninguém tem peças para dar mate",
    "neither side has enough pieces left for checkmate",
    "nadie tiene piezas para dar mate",
    "personne n’a de quoi mater",
    "双方都无力将杀对方",
  ],
  byTimeDraw: [
    "o tempo acabou, mas o outro lado não tem peças para dar mate",
    "time ran out, but the other side hasn’t enough pieces for checkmate",
    "se acabó el tiempo, pero el otro lado no tiene piezas para dar mate",
    "temps écoulé, mais l’autre camp n’a pas de quoi mater",
    "时间用完，但对方无力将杀",
  ],
  byAgreement: [
    "acordo entre os jogadores",
    "agreed by the players",
    "acuerdo entre los jugadores",
    "accord entre les joueurs",
    "双方同意和棋",
  ],
  matchTime: ["Tempo de partida", "Time played", "Tiempo de partida", "Durée de la partie", "对局时间"],
  moves: ["Lances", "Moves", "Jugadas", "Coups", "回合"],
  vsLabel: ["Partida", "Game", "Partida", "Partie", "对局"],
  newRecord: [
    "Novo recorde: vitória mais rápida!",
    "New record: fastest win!",
    "¡Nuevo récord: la victoria más rápida!",
    "Nouveau record : la victoire la plus rapide !",
    "新纪录：最快获胜！",
  ],
  rankPos: [
    "{n}º lugar no ranking de vitórias rápidas",
    "No. {n} among the fastest wins",
    "Puesto {n} entre las victorias más rápidas",
    "Place {n} parmi les victoires les plus rapides",
    "最快获胜榜第{n}名",
  ],
  rematch: ["Revanche", "Rematch", "Revancha", "Revanche", "再来一局"],
  newGame: ["Nova partida", "New game", "Nueva partida", "Nouvelle partie", "新对局"],

  // Ranking
  rankingTitle: ["Ranking", "Ranking", "Ranking", "Classement", "排行榜"],
  tabFastest: [
    "Vitórias mais rápidas",
    "Fastest wins",
    "Victorias más rápidas",
    "Victoires les plus rapides",
    "最快获胜",
  ],
  tabPlayers: ["Jogadores", "Players", "Jugadores", "Joueurs", "玩家"],
  tabRecent: ["Últimas partidas", "Latest games", "Últimas partidas", "Dernières parties", "最近对局"],
  colPlayer: ["Jogador", "Player", "Jugador", "Joueur", "玩家"],
  colTime: ["Tempo", "Time", "Tiempo", "Temps", "时间"],
  colMoves: ["Lances", "Moves", "Jugadas", "Coups", "回合"],
  colOpponent: ["Contra", "Against", "Contra", "Contre", "对手"],
  colWins: ["Vitórias", "Wins", "Victorias", "Victoires", "胜"],
  colLosses: ["Derrotas", "Losses", "Derrotas", "Défaites", "负"],
  colDraws: ["Empates", "Draws", "Tablas", "Nulles", "和"],
  colResult: ["Resultado", "Result", "Resultado", "Résultat", "结果"],
  empty: [
    "Nenhuma partida terminada ainda. Jogue uma!",
    "No finished games yet. Play one!",
    "Aún no hay partidas terminadas. ¡Juega una!",
    "Aucune partie terminée. Joues-en une !",
    "还没有下完的对局，来一局吧！",
  ],
  clearRanking: [
    "Apagar ranking",
    "Erase the ranking",
    "Borrar el ranking",
    "Effacer le classement",
    "清空排行榜",
  ],
  clearConfirm: [
    "Clique de novo para apagar",
    "Press again to erase",
    "Pulsa otra vez para borrar",
    "Appuie encore pour effacer",
    "再点一次即可删除",
  ],
  back: ["Voltar", "Back", "Volver", "Retour", "返回"],
  // Knight, bishop, rook, queen and king in the list of moves
  letters: ["CBTDR", "NBRQK", "CATDR", "CFTDR", "NBRQK"],
} as const satisfies Record<string, Words> & Record<Strength, Words>;

export type ChessTextKey = keyof typeof WORDS;

/** The source text of each key. */
export const CHESS_TEXTS = Object.fromEntries(
  Object.entries(WORDS).map(([key, [source]]) => [key, source]),
) as Readonly<Record<ChessTextKey, string>>;

export const TEXTS: TextEntries = Object.fromEntries(
  Object.values<Words>(WORDS).map(([source, en, es, fr, zh, pt]) => [
    source,
    { en, es, fr, zh, ...(pt && { pt }) },
  ]),
);
