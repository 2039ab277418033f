// What the sports' cards, HUD and settings page say.
import type { TextEntries } from "../../../texts/text-table";

export const TEXTS: TextEntries = {
  Esportes: { en: "Sports", es: "Deportes", fr: "Sports", zh: "运动" },
  "Escolha um esporte. Cada um tem a sua Copa do Queijo, partida rápida e 2 jogadores.": {
    en: "Choose a sport. Each has its own Cheese Cup, quick matches and a 2-player mode.",
    es: "Elige un deporte. Cada uno tiene su Copa del Queso, partido rápido y 2 jugadores.",
    fr: "Choisis un sport. Chacun a sa Coupe du Fromage, un match rapide et 2 joueurs.",
    zh: "选一项运动。每项都有自己的奶酪杯、快速比赛和双人模式。",
  },
  "{n} de {total} rivais vencidos": {
    en: "{n} of {total} rivals beaten",
    es: "{n} de {total} rivales vencidos",
    fr: "Rivaux battus : {n}/{total}",
    zh: "已战胜{total}个对手中的{n}个",
  },
  "Partida rápida": { en: "Quick match", es: "Partido rápido", fr: "Match rapide", zh: "快速比赛" },
  "Contra a máquina, do seu jeito": {
    en: "Against the computer, your way",
    es: "Contra la máquina, a tu manera",
    fr: "Contre la machine, à ta façon",
    zh: "与电脑对战，规则随你定",
  },
  "2 jogadores": { en: "2 players", es: "2 jugadores", fr: "2 joueurs", zh: "双人" },
  "Um contra o outro (mesmo teclado ou 2 controles)": {
    en: "Head to head (same keyboard or 2 gamepads)",
    es: "Uno contra otro (mismo teclado o 2 mandos)",
    fr: "L’un contre l’autre (même clavier ou 2 manettes)",
    zh: "互相对战（同一键盘或两个手柄）",
  },
  "Conecte antes um controle: o jogador 2 joga com ele": {
    en: "Connect a gamepad first: it’s for player 2",
    es: "Conecta antes un mando: es para el jugador 2",
    fr: "Branche d’abord une manette : elle est pour le joueur 2",
    zh: "请先连接手柄，供玩家2使用",
  },
  "Dupla com amigo": {
    en: "Team up with a friend",
    es: "En equipo con un amigo",
    fr: "En équipe avec un ami",
    zh: "与朋友组队",
  },
  "2 jogadores no mesmo time contra a máquina": {
    en: "2 players on one team against the computer",
    es: "2 jugadores en el mismo equipo contra la máquina",
    fr: "2 joueurs dans la même équipe contre la machine",
    zh: "两名玩家同队对战电脑",
  },

  // The cup
  Copa: { en: "Cup", es: "Copa", fr: "Coupe", zh: "杯赛" },
  "A copa é sua! Jogue de novo quando quiser.": {
    en: "The cup is yours! Play it again any time.",
    es: "¡La copa es tuya! Juégala otra vez cuando quieras.",
    fr: "La coupe est à toi ! Rejoue-la quand tu veux.",
    zh: "奖杯归你了！随时可以再来。",
  },
  "Próxima copa: {esporte}": {
    en: "Next cup: {esporte}",
    es: "Siguiente copa: {esporte}",
    fr: "Prochaine coupe : {esporte}",
    zh: "下一项杯赛：{esporte}",
  },
  "Jogar esta copa de novo": {
    en: "Play this cup again",
    es: "Jugar esta copa otra vez",
    fr: "Rejouer cette coupe",
    zh: "再战这项杯赛",
  },
  "Todas as copas são suas!": {
    en: "All the cups are yours!",
    es: "¡Todas las copas son tuyas!",
    fr: "Toutes les coupes sont à toi !",
    zh: "所有奖杯都归你了！",
  },
  Vencido: { en: "Beaten", es: "Vencido", fr: "Battu", zh: "已战胜" },
  "Seu atleta": { en: "Your athlete", es: "Tu atleta", fr: "Ton athlète", zh: "你的选手" },
  "Sua dupla": { en: "Your pair", es: "Tu dupla", fr: "Ton duo", zh: "你的组合" },
  "Seu time": { en: "Your team", es: "Tu equipo", fr: "Ton équipe", zh: "我方队伍" },
  Trocar: { en: "Change", es: "Cambiar", fr: "Changer", zh: "更换" },
  "Jogar contra {nome}": {
    en: "Play against {nome}",
    es: "Jugar contra {nome}",
    fr: "Jouer contre {nome}",
    zh: "挑战{nome}",
  },
  "Campeão da {copa}!": {
    pt: "A {copa} é sua!",
    en: "Champion of the {copa}!",
    es: "¡La {copa} es tuya!",
    fr: "Tu remportes la {copa} !",
    zh: "{copa}冠军！",
  },
  "{nome} agora joga com você!": {
    en: "{nome} now plays with you!",
    es: "¡{nome} ahora juega contigo!",
    fr: "{nome} joue maintenant avec toi !",
    zh: "{nome}现在和你一起玩！",
  },
  "{nome} agora jogam com você!": {
    en: "{nome} now play with you!",
    es: "¡{nome} ahora juegan contigo!",
    fr: "{nome} jouent maintenant avec toi !",
    zh: "{nome}现在都和你一起玩！",
  },

  // Who plays
  "Jogador 1": { en: "Player 1", es: "Jugador 1", fr: "Joueur 1", zh: "玩家1" },
  "Jogador 2": { en: "Player 2", es: "Jugador 2", fr: "Joueur 2", zh: "玩家2" },
  Você: { en: "You", es: "Tú", fr: "Toi", zh: "你" },
  Parceiro: { en: "Partner", es: "Aliado", fr: "Équipier", zh: "队友" },
  "Parceiro (J1)": { en: "Partner (P1)", es: "Aliado (J1)", fr: "Équipier (J1)", zh: "队友（玩家1）" },
  "Parceiro (J2)": { en: "Partner (P2)", es: "Aliado (J2)", fr: "Équipier (J2)", zh: "队友（玩家2）" },
  Rival: { en: "Rival", es: "Rival", fr: "Rival", zh: "对手" },
  "Vença {nome} na Copa para liberar!": {
    en: "Beat {nome} in the Cup to unlock!",
    es: "¡Vence a {nome} en la Copa para desbloquear!",
    fr: "Bats {nome} dans la Coupe pour débloquer !",
    zh: "在杯赛中战胜{nome}即可解锁！",
  },
  Velocidade: { en: "Speed", es: "Velocidad", fr: "Vitesse", zh: "速度" },
  Pulo: { en: "Jump", es: "Salto", fr: "Saut", zh: "跳跃" },
  Força: { en: "Strength", es: "Fuerza", fr: "Force", zh: "力量" },
  "Controle (atleta)": { pt: "Controle", en: "Control", es: "Control", fr: "Contrôle", zh: "控球" },
  Formato: { en: "Format", es: "Formato", fr: "Format", zh: "人数" },
  Sets: { en: "Sets", es: "Sets", fr: "Sets", zh: "局数" },
  "Sets (tênis)": { pt: "Sets", en: "Sets", es: "Sets", fr: "Sets", zh: "盘数" },
  Câmera: { en: "Camera", es: "Cámara", fr: "Caméra", zh: "镜头" },
  "De lado": { en: "From the side", es: "De lado", fr: "De côté", zh: "侧面" },
  "Atrás de você": { en: "Behind you", es: "Detrás de ti", fr: "Derrière toi", zh: "身后" },
  Pronto: { en: "Done", es: "Listo", fr: "Terminé", zh: "完成" },
  Começar: { en: "Start", es: "Empezar", fr: "Commencer", zh: "开始" },
  "Sortear rivais": { en: "Random rivals", es: "Sortear rivales", fr: "Rivaux au hasard", zh: "随机对手" },

  // In play
  "Já!": { en: "Go!", es: "¡Ya!", fr: "Partez !", zh: "开始！" },
  "até {n}": { en: "to {n}", es: "a {n}", fr: "en {n}", zh: "先到{n}" },
  "Set {n}": { en: "Set {n}", es: "Set {n}", fr: "Set {n}", zh: "第{n}局" },
  "Set {n} (tênis)": { pt: "Set {n}", en: "Set {n}", es: "Set {n}", fr: "Set {n}", zh: "第{n}盘" },
  "Frame {n} de {m}": {
    en: "Frame {n} of {m}",
    es: "Frame {n} de {m}",
    fr: "Frame {n} sur {m}",
    zh: "第{n}轮，共{m}轮",
  },

  "Recomeçar partida": {
    en: "Restart match",
    es: "Reiniciar partido",
    fr: "Recommencer le match",
    zh: "重新开始比赛",
  },

  // The result
  "{nome} venceu!": {
    en: "{nome} won!",
    es: "¡Victoria de {nome}!",
    fr: "Victoire de {nome} !",
    zh: "{nome}获胜！",
  },
  "Vitória!": { en: "Victory!", es: "¡Victoria!", fr: "Victoire !", zh: "胜利！" },
  "Derrota…": { en: "Defeat…", es: "Derrota…", fr: "Défaite…", zh: "输了……" },
  Placar: { en: "Score", es: "Marcador", fr: "Score", zh: "比分" },
  "Maior troca de bola": {
    en: "Longest rally",
    es: "Peloteo más largo",
    fr: "Plus long échange",
    zh: "最长回合",
  },
  "Próximo rival": { en: "Next rival", es: "Siguiente rival", fr: "Rival suivant", zh: "下一个对手" },
  "Tentar de novo": { en: "Try again", es: "Intentar de nuevo", fr: "Réessayer", zh: "再试一次" },
  "Mudar a dificuldade": {
    en: "Change difficulty",
    es: "Cambiar la dificultad",
    fr: "Changer la difficulté",
    zh: "调整难度",
  },
  Revanche: { en: "Rematch", es: "Revancha", fr: "Revanche", zh: "再来一局" },
  "Trocar atletas": {
    en: "Change athletes",
    es: "Cambiar atletas",
    fr: "Changer d’athlètes",
    zh: "更换选手",
  },

  // Settings
  "Seu nome": { en: "Your name", es: "Tu nombre", fr: "Ton nom", zh: "你的名字" },
  "Nome do jogador 2": {
    en: "Player 2’s name",
    es: "Nombre del jugador 2",
    fr: "Nom du joueur 2",
    zh: "玩家2的名字",
  },
  "Dificuldade da máquina": {
    en: "Computer difficulty",
    es: "Dificultad de la máquina",
    fr: "Difficulté de la machine",
    zh: "电脑难度",
  },
  // All other settings count at once.
  "Velocidade da bola": {
    pt: "Velocidade da bola (na próxima partida)",
    en: "Speed of the ball (from the next match)",
    es: "Velocidad de la pelota (desde el próximo partido)",
    fr: "Vitesse de la balle (dès le prochain match)",
    zh: "球速（下一场起）",
  },
  Lenta: { en: "Slow", es: "Lenta", fr: "Lente", zh: "慢" },
  Normal: { en: "Normal", es: "Normal", fr: "Normal", zh: "普通" },
  Rápida: { en: "Fast", es: "Rápida", fr: "Rapide", zh: "快" },
  "Raquete (tênis, pingue-pongue, badminton): rebater sozinho": {
    en: "Racket (tennis, table tennis, badminton): hits by itself",
    es: "Raqueta (tenis, ping-pong, bádminton): golpea sola",
    fr: "Frappe automatique avec une raquette",
    zh: "球拍（网球、乒乓球、羽毛球）：自动击球",
  },
  // The other sports have no mark.
  "Mostrar onde a bola vai cair": {
    pt: "Vôlei e raquete: mostrar onde a bola vai cair",
    en: "Volleyball and racket: show where the ball will land",
    es: "Vóley y raqueta: mostrar dónde caerá la pelota",
    fr: "Volley et raquette : montrer où la balle va tomber",
    zh: "排球和球拍：显示球的落点",
  },
  // Goals, blocks and checks shake it, too.
  "Tremer a tela nas cortadas": {
    pt: "Tremer a tela nos lances fortes",
    en: "Shake the screen on powerful plays",
    es: "Temblor de pantalla en las jugadas fuertes",
    fr: "Secouer l’écran aux actions fortes",
    zh: "强力动作时震动画面",
  },
  "Copas ganhas": { en: "Cups won", es: "Copas ganadas", fr: "Coupes gagnées", zh: "赢得的奖杯" },
};
