// What the nine sports say of themselves, and what is called out in play.
import type { TextEntries } from "../../texts/text-table";

export const TEXTS: TextEntries = {
  // Names
  "Vôlei de praia": { en: "Beach volleyball", es: "Vóley playa", fr: "Beach-volley", zh: "沙滩排球" },
  "Pingue-pongue": { en: "Table tennis", es: "Ping-pong", fr: "Ping-pong", zh: "乒乓球" },
  Futebol: { en: "Soccer", es: "Fútbol", fr: "Football", zh: "足球" },
  Tênis: { en: "Tennis", es: "Tenis", fr: "Tennis", zh: "网球" },
  Basquete: { en: "Basketball", es: "Baloncesto", fr: "Basket", zh: "篮球" },
  Badminton: { en: "Badminton", es: "Bádminton", fr: "Badminton", zh: "羽毛球" },
  "Hóquei na lagoa": {
    en: "Pond hockey",
    es: "Hockey en la laguna",
    fr: "Hockey sur l’étang",
    zh: "池塘冰球",
  },
  Queimada: { en: "Dodgeball", es: "Balón prisionero", fr: "Balle aux prisonniers", zh: "躲避球" },
  Boliche: { en: "Bowling", es: "Bolos", fr: "Bowling", zh: "保龄球" },

  // Rules
  "Não deixe a bola cair do seu lado! Até 3 toques por time; pule perto da rede para cortar.": {
    pt: "Não deixe a bola cair do seu lado! Até 3 toques por dupla, 1 só no 1\u00a0×\u00a01; pule perto da rede para cortar.",
    en: "Don’t let the ball drop on your side! Up to 3 touches a pair, just one in 1\u00a0×\u00a01; jump near the net to spike.",
    es: "¡No dejes caer la pelota en tu lado! Hasta 3 toques por pareja, uno solo en 1\u00a0×\u00a01; salta cerca de la red para rematar.",
    fr: "Ne laisse pas tomber le ballon de ton côté ! 3 touches au plus par duo, une seule en 1\u00a0×\u00a01 ; saute près du filet pour smasher.",
    zh: "别让球落在自己这边！每队最多触球3次，1\u00a0×\u00a01时只能触球1次；在网前跳起来扣球。",
  },
  "Rebata depois de UM quique do seu lado. {n} pontos, com 2 de diferença.": {
    en: "Return it after ONE bounce on your side. {n} points, two clear.",
    es: "Devuélvela después de UN bote en tu lado. {n} puntos, con 2 de diferencia.",
    fr: "Renvoie après UN rebond de ton côté. {n} points, avec 2 d’écart.",
    zh: "球在自己这边弹一次后打回去。先得{n}分，并领先2分。",
  },
  "Campo cercado, a bola nunca sai! Conduza, passe e chute no gol. Sem a bola, dê o carrinho.": {
    en: "Walls all round, so the ball never goes out! Run, pass and shoot. Without the ball, tackle.",
    es: "¡Campo cercado, la pelota nunca sale! Conduce, pasa y tira a gol. Sin la pelota, haz una barrida.",
    fr: "Terrain clos, le ballon ne sort jamais ! Dribble, passe et tire. Sans ballon, tacle.",
    zh: "四周有围栏，球不会出界！带球、传球、射门。没有球时就铲球。",
  },
  "Saque na diagonal, dentro do quadrado. Rebata no ar ou depois de UM quique. 15, 30, 40, game!": {
    en: "Serve diagonally, into the box. Hit it in the air or after ONE bounce. 15, 30, 40, game!",
    es: "Saca en diagonal, dentro del cuadro. Devuelve en el aire o tras UN bote. ¡15, 30, 40, juego!",
    fr: "Sers en diagonale, dans le carré. Frappe de volée ou après UN rebond. 15, 30, 40, jeu !",
    zh: "斜线发球，落在发球区内。凌空击球或弹一次后回球。15、30、40，拿下一局！",
  },
  "Drible até a cesta e arremesse! De fora do arco vale 3. Pule para dar toco e pegar o rebote.": {
    en: "Dribble to the basket and shoot! From outside the arc it’s 3. Jump to block and to rebound.",
    es: "¡Dribla hasta el aro y lanza! Desde fuera del arco vale 3. Salta para taponar y tomar el rebote.",
    fr: "Dribble jusqu’au panier et tire ! Hors de l’arc, c’est 3. Saute pour contrer et prendre le rebond.",
    zh: "运球到篮下投篮！弧线外投中得3分。跳起来盖帽、抢篮板。",
  },
  "A peteca não pode cair do seu lado! Ela sai rápida e cai devagar. Pontuação corrida: quem ganha o ponto saca.":
    {
      en: "The shuttle mustn’t drop on your side! It leaves fast and falls slowly. Whoever wins the point serves.",
      es: "¡El volante no puede caer en tu lado! Sale rápido y cae despacio. Quien gana el punto saca.",
      fr: "Le volant ne doit pas tomber de ton côté ! Il part vite et retombe lentement. Qui gagne le point sert.",
      zh: "别让羽毛球落在自己这边！它飞得快，落得慢。赢一分的人发球。",
    },
  "Lagoa congelada, sem goleiro! Os patins escorregam: freie antes. Dá para passar por trás do golzinho. Sem o disco, dê o tranco.":
    {
      en: "A frozen pond and no goalie! Skates slide: brake early. You can skate behind the goal. Without the puck, body-check.",
      es: "¡Laguna helada y sin portero! Los patines resbalan: frena antes. Se puede pasar por detrás de la portería. Sin el disco, carga.",
      fr: "Étang gelé, sans gardien ! Les patins glissent : freine tôt. On peut passer derrière le but. Sans le palet, charge.",
      zh: "冰封的池塘，没有守门员！冰鞋会滑，提前刹车。可以从球门后面绕过去。没有冰球时就冲撞。",
    },
  "Acerte os rivais com a bola para queimar! Queimado vai para o cemitério, atrás do outro time, e volta se queimar alguém de lá. Agarre a bola no ar para se defender.":
    {
      en: "Hit your rivals with the ball! Whoever is hit goes behind the other team, and comes back by hitting someone from there. Catch the ball in the air to be safe.",
      es: "¡Dales a los rivales con la pelota para quemarlos! El quemado va detrás del otro equipo y vuelve si quema a alguien desde allí. Atrapa la pelota en el aire para salvarte.",
      fr: "Touche tes rivaux avec la balle ! Qui est touché passe derrière l’autre équipe et revient en touchant quelqu’un. Attrape la balle au vol pour te sauver.",
      zh: "用球砸中对手！被砸中的人到对方身后去，从那里砸中别人就能回来。在空中接住球就安全了。",
    },
  "Derrube os 10 pinos! Escolha o lugar, trave a seta e acerte a força. Strike vale as 2 bolas seguintes, spare a seguinte.":
    {
      en: "Knock down all 10 pins! Pick your spot, stop the arrow and time the power. A strike adds the next 2 balls, a spare the next one.",
      es: "¡Derriba los 10 bolos! Elige el lugar, fija la flecha y acierta la fuerza. Un strike suma las 2 bolas siguientes, un spare la siguiente.",
      fr: "Renverse les 10 quilles ! Choisis ta place, bloque la flèche et dose la force. Un strike ajoute les 2 boules suivantes, un spare la suivante.",
      zh: "击倒10个瓶！选好位置，停住箭头，掌握力度。全中加算后两球，补中加算后一球。",
    },

  // Thumb buttons
  Bater: { en: "Hit", es: "Golpear", fr: "Frapper", zh: "击球" },
  // Not the menus’ "Jogar": elsewhere it bears the word that the prompt uses.
  "Jogar (boliche)": { pt: "Jogar", en: "Bowl", es: "Lanzar", fr: "Lancer", zh: "投球" },
  "Pular (salto)": { pt: "Pular", en: "Jump", es: "Saltar", fr: "Sauter", zh: "跳跃" },
  Mergulho: { en: "Dive", es: "Plancha", fr: "Plongeon", zh: "扑救" },
  Cortada: { pt: "Efeito", en: "Slice", es: "Cortada", fr: "Coupé", zh: "削球" },
  Balão: { en: "Lob", es: "Globo", fr: "Lob", zh: "高吊" },
  Clear: { en: "Clear", es: "Clear", fr: "Dégagé", zh: "高远球" },
  Chutar: { en: "Shoot", es: "Tirar", fr: "Tirer", zh: "射门" },
  Passe: { en: "Pass", es: "Pase", fr: "Passe", zh: "传球" },
  Carrinho: { en: "Tackle", es: "Barrida", fr: "Tacle", zh: "铲球" },
  Arremessar: { en: "Throw", es: "Lanzar", fr: "Lancer", zh: "投掷" },
  Agarrar: { en: "Catch", es: "Atrapar", fr: "Attraper", zh: "接球" },
  "Arremessar / agarrar": {
    en: "Throw / catch",
    es: "Lanzar / atrapar",
    fr: "Lancer / attraper",
    zh: "投掷/接球",
  },
  // One button with the ball / without it
  "Chutar / carrinho": { en: "Shoot / tackle", es: "Tirar / barrida", fr: "Tirer / tacler", zh: "射门/铲球" },
  "Chutar / tranco": { en: "Shoot / check", es: "Tirar / carga", fr: "Tirer / charger", zh: "射门/冲撞" },
  "Arremessar / roubar": { en: "Shoot / steal", es: "Lanzar / robar", fr: "Tirer / chiper", zh: "投篮/抢断" },
  "Passe / pulo": { en: "Pass / jump", es: "Pase / salto", fr: "Passe / saut", zh: "传球/跳跃" },
  "Arrancada / roubo": {
    en: "Sprint / steal",
    es: "Arranque / robo",
    fr: "Sprint / chiper",
    zh: "突进/抢断",
  },
  "Arrancada (basquete)": { pt: "Arrancada", en: "Sprint", es: "Arranque", fr: "Sprint", zh: "突进" },
  "Arremessar (basquete)": { pt: "Arremessar", en: "Shoot", es: "Lanzar", fr: "Tirer", zh: "投篮" },
  Roubar: { en: "Steal", es: "Robar", fr: "Chiper", zh: "抢断" },
  Tranco: { en: "Check", es: "Carga", fr: "Charge", zh: "冲撞" },
  Esquivar: { en: "Dodge", es: "Esquivar", fr: "Esquiver", zh: "闪避" },

  // Keys
  "{ways} andam · {jump} pula · {hit} ou clique: bater (no ar = cortada) · {dive}: mergulho": {
    en: "{ways} move · {jump} jumps · {hit} or click: hit (in the air = spike) · {dive}: dive",
    es: "{ways} mueven · {jump} salta · {hit} o clic: golpear (en el aire = remate) · {dive}: plancha",
    fr: "{ways} : bouger · {jump} : sauter · {hit} ou clic : frapper (en l’air = smash) · {dive} : plongeon",
    zh: "{ways}移动 · {jump}跳 · {hit}或点击：击球（空中=扣球）· {dive}：扑救",
  },
  "J1: {ways1} · {jump1} pula · {hit1} bate · {dive1} mergulha   |   J2: {ways2} · {jump2} pula · {hit2} bate · {dive2} mergulha":
    {
      en: "P1: {ways1} · {jump1} jumps · {hit1} hits · {dive1} dives   |   P2: {ways2} · {jump2} jumps · {hit2} hits · {dive2} dives",
      es: "J1: {ways1} · {jump1} salta · {hit1} golpea · {dive1} plancha   |   J2: {ways2} · {jump2} salta · {hit2} golpea · {dive2} plancha",
      fr: "J1 : {ways1} · {jump1} saute · {hit1} frappe · {dive1} plonge   |   J2 : {ways2} · {jump2} saute · {hit2} frappe · {dive2} plonge",
      zh: "玩家1：{ways1} · {jump1}跳 · {hit1}击球 · {dive1}扑救   |   玩家2：{ways2} · {jump2}跳 · {hit2}击球 · {dive2}扑救",
    },
  "{ways} andam · {hits} ou clique: bater (bola alta = cortada) · {special}: bola cortada": {
    pt: "{ways} andam · {hits} ou clique: bater (bola alta = cortada) · {special}: bola com efeito",
    en: "{ways} move · {hits} or click: hit (high ball = smash) · {special}: slice",
    es: "{ways} mueven · {hits} o clic: golpear (bola alta = remate) · {special}: cortada",
    fr: "{ways} : bouger · {hits} ou clic : frapper (balle haute = smash) · {special} : coupé",
    zh: "{ways}移动 · {hits}或点击：击球（高球=扣杀）· {special}：削球",
  },
  "J1: {ways1} anda · {hits1} bate · {special1} cortada   |   J2: {ways2} · {hits2} bate · {special2} cortada":
    {
      pt: "J1: {ways1} anda · {hits1} bate · {special1} efeito   |   J2: {ways2} · {hits2} bate · {special2} efeito",
      en: "P1: {ways1} moves · {hits1} hits · {special1} slices   |   P2: {ways2} · {hits2} hits · {special2} slices",
      es: "J1: {ways1} mueve · {hits1} golpea · {special1} corta   |   J2: {ways2} · {hits2} golpea · {special2} corta",
      fr: "J1 : {ways1} bouge · {hits1} frappe · {special1} coupe   |   J2 : {ways2} · {hits2} frappe · {special2} coupe",
      zh: "玩家1：{ways1}移动 · {hits1}击球 · {special1}削球   |   玩家2：{ways2} · {hits2}击球 · {special2}削球",
    },
  "{ways} andam · {hit} ou clique: chutar (sem a bola: carrinho) · {jump}: passe · {dive}: carrinho": {
    en: "{ways} move · {hit} or click: shoot (without the ball: tackle) · {jump}: pass · {dive}: tackle",
    es: "{ways} mueven · {hit} o clic: tirar (sin la pelota: barrida) · {jump}: pase · {dive}: barrida",
    fr: "{ways} : bouger · {hit} ou clic : tirer (sans ballon : tacle) · {jump} : passe · {dive} : tacle",
    zh: "{ways}移动 · {hit}或点击：射门（无球时：铲球）· {jump}：传球 · {dive}：铲球",
  },
  "J1: {ways1} · {hit1} chuta/arremessa · {jump1} passa · {dive1} carrinho/roubo   |   J2: {ways2} · {hit2} chuta · {jump2} passa · {dive2} carrinho":
    {
      // Soccer, hockey and basketball share it, and each steals the ball in its own way.
      pt: "J1: {ways1} · {hit1} chuta/arremessa · {jump1} passa · {dive1} rouba   |   J2: {ways2} · {hit2} chuta/arremessa · {jump2} passa · {dive2} rouba",
      en: "P1: {ways1} · {hit1} shoots · {jump1} passes · {dive1} steals   |   P2: {ways2} · {hit2} shoots · {jump2} passes · {dive2} steals",
      es: "J1: {ways1} · {hit1} tira · {jump1} pasa · {dive1} roba   |   J2: {ways2} · {hit2} tira · {jump2} pasa · {dive2} roba",
      fr: "J1 : {ways1} · {hit1} tire · {jump1} passe · {dive1} chipe   |   J2 : {ways2} · {hit2} tire · {jump2} passe · {dive2} chipe",
      zh: "玩家1：{ways1} · {hit1}射门/投篮 · {jump1}传球 · {dive1}抢球   |   玩家2：{ways2} · {hit2}射门/投篮 · {jump2}传球 · {dive2}抢球",
    },
  "{ways} andam · {hits} ou clique: bater (bola alta = smash) · {special}: balão": {
    en: "{ways} move · {hits} or click: hit (high ball = smash) · {special}: lob",
    es: "{ways} mueven · {hits} o clic: golpear (bola alta = smash) · {special}: globo",
    fr: "{ways} : bouger · {hits} ou clic : frapper (balle haute = smash) · {special} : lob",
    zh: "{ways}移动 · {hits}或点击：击球（高球=扣杀）· {special}：高吊",
  },
  "J1: {ways1} anda · {hits1} bate · {special1} balão   |   J2: {ways2} · {hits2} bate · {special2} balão": {
    en: "P1: {ways1} moves · {hits1} hits · {special1} lobs   |   P2: {ways2} · {hits2} hits · {special2} lobs",
    es: "J1: {ways1} mueve · {hits1} golpea · {special1} globo   |   J2: {ways2} · {hits2} golpea · {special2} globo",
    fr: "J1 : {ways1} bouge · {hits1} frappe · {special1} lobe   |   J2 : {ways2} · {hits2} frappe · {special2} lobe",
    zh: "玩家1：{ways1}移动 · {hits1}击球 · {special1}高吊   |   玩家2：{ways2} · {hits2}击球 · {special2}高吊",
  },
  "{ways} andam · {hit} ou clique: arremessar (sem a bola: roubar) · {jump}: passe/pular · {dive}: arrancada":
    {
      en: "{ways} move · {hit} or click: shoot (without the ball: steal) · {jump}: pass/jump · {dive}: sprint",
      es: "{ways} mueven · {hit} o clic: lanzar (sin la pelota: robar) · {jump}: pase/salto · {dive}: arranque",
      fr: "{ways} : bouger · {hit} ou clic : tirer (sans ballon : chiper) · {jump} : passe/saut · {dive} : sprint",
      zh: "{ways}移动 · {hit}或点击：投篮（无球时：抢断）· {jump}：传球/跳 · {dive}：突进",
    },
  "{ways} andam · {hit} ou clique: arremessar (sem a bola: roubar) · {jump}: pular (com a bola: arremessar) · {dive}: arrancada":
    {
      en: "{ways} move · {hit} or click: shoot (without the ball: steal) · {jump}: jump (with the ball: shoot) · {dive}: sprint",
      es: "{ways} mueven · {hit} o clic: lanzar (sin la pelota: robar) · {jump}: saltar (con la pelota: lanzar) · {dive}: arranque",
      fr: "{ways} : bouger · {hit} ou clic : tirer (sans ballon : chiper) · {jump} : sauter (avec le ballon : tirer) · {dive} : sprint",
      zh: "{ways}移动 · {hit}或点击：投篮（无球时：抢断）· {jump}：跳（持球时：投篮）· {dive}：突进",
    },
  "J1: {ways1} · {hit1} arremessa · {jump1} pula · {dive1} rouba   |   J2: {ways2} · {hit2} arremessa · {jump2} pula · {dive2} rouba":
    {
      en: "P1: {ways1} · {hit1} shoots · {jump1} jumps · {dive1} steals   |   P2: {ways2} · {hit2} shoots · {jump2} jumps · {dive2} steals",
      es: "J1: {ways1} · {hit1} lanza · {jump1} salta · {dive1} roba   |   J2: {ways2} · {hit2} lanza · {jump2} salta · {dive2} roba",
      fr: "J1 : {ways1} · {hit1} tire · {jump1} saute · {dive1} chipe   |   J2 : {ways2} · {hit2} tire · {jump2} saute · {dive2} chipe",
      zh: "玩家1：{ways1} · {hit1}投篮 · {jump1}跳 · {dive1}抢球   |   玩家2：{ways2} · {hit2}投篮 · {jump2}跳 · {dive2}抢球",
    },
  "{ways} andam · {hits} ou clique: bater (peteca alta = smash) · {special}: clear (alto e fundo)": {
    en: "{ways} move · {hits} or click: hit (high shuttle = smash) · {special}: clear (high and deep)",
    es: "{ways} mueven · {hits} o clic: golpear (volante alto = smash) · {special}: clear (alto y al fondo)",
    fr: "{ways} : bouger · {hits} ou clic : frapper (volant haut = smash) · {special} : dégagé (haut et loin)",
    zh: "{ways}移动 · {hits}或点击：击球（高球=扣杀）· {special}：高远球（又高又深）",
  },
  "J1: {ways1} anda · {hits1} bate · {special1} clear   |   J2: {ways2} · {hits2} bate · {special2} clear": {
    en: "P1: {ways1} moves · {hits1} hits · {special1} clears   |   P2: {ways2} · {hits2} hits · {special2} clears",
    es: "J1: {ways1} mueve · {hits1} golpea · {special1} clear   |   J2: {ways2} · {hits2} golpea · {special2} clear",
    fr: "J1 : {ways1} bouge · {hits1} frappe · {special1} dégage   |   J2 : {ways2} · {hits2} frappe · {special2} dégage",
    zh: "玩家1：{ways1}移动 · {hits1}击球 · {special1}高远球   |   玩家2：{ways2} · {hits2}击球 · {special2}高远球",
  },
  "{ways} patinam · {hit} ou clique: chutar (sem o disco: tranco) · {jump}: passe · {dive}: tranco": {
    en: "{ways} skate · {hit} or click: shoot (without the puck: check) · {jump}: pass · {dive}: check",
    es: "{ways} patinan · {hit} o clic: tirar (sin el disco: carga) · {jump}: pase · {dive}: carga",
    fr: "{ways} : patiner · {hit} ou clic : tirer (sans le palet : charge) · {jump} : passe · {dive} : charge",
    zh: "{ways}滑行 · {hit}或点击：射门（无球时：冲撞）· {jump}：传球 · {dive}：冲撞",
  },
  "{ways} andam · {hit} ou clique: arremessar (sem a bola: agarrar) · {jump}: passe · {dive}: esquivar": {
    en: "{ways} move · {hit} or click: throw (without the ball: catch) · {jump}: pass · {dive}: dodge",
    es: "{ways} mueven · {hit} o clic: lanzar (sin la pelota: atrapar) · {jump}: pase · {dive}: esquivar",
    fr: "{ways} : bouger · {hit} ou clic : lancer (sans balle : attraper) · {jump} : passe · {dive} : esquiver",
    zh: "{ways}移动 · {hit}或点击：扔球（无球时：接球）· {jump}：传球 · {dive}：闪避",
  },
  "J1: {ways1} · {hit1} arremessa/agarra · {jump1} passa · {dive1} esquiva   |   J2: {ways2} · {hit2} arremessa · {jump2} passa · {dive2} esquiva":
    {
      pt: "J1: {ways1} · {hit1} arremessa/agarra · {jump1} passa · {dive1} esquiva   |   J2: {ways2} · {hit2} arremessa/agarra · {jump2} passa · {dive2} esquiva",
      en: "P1: {ways1} · {hit1} throws/catches · {jump1} passes · {dive1} dodges   |   P2: {ways2} · {hit2} throws/catches · {jump2} passes · {dive2} dodges",
      es: "J1: {ways1} · {hit1} lanza/atrapa · {jump1} pasa · {dive1} esquiva   |   J2: {ways2} · {hit2} lanza/atrapa · {jump2} pasa · {dive2} esquiva",
      fr: "J1 : {ways1} · {hit1} lance/attrape · {jump1} passe · {dive1} esquive   |   J2 : {ways2} · {hit2} lance/attrape · {jump2} passe · {dive2} esquive",
      zh: "玩家1：{ways1} · {hit1}扔球/接球 · {jump1}传球 · {dive1}闪避   |   玩家2：{ways2} · {hit2}扔球/接球 · {jump2}传球 · {dive2}闪避",
    },
  "{ways}: lugar · {hits} ou clique: trava a seta, depois a força · rolando, {sides} dão efeito": {
    en: "{ways}: your spot · {hits} or click: stops the arrow, then the power · while it rolls, {sides} add spin",
    es: "{ways}: lugar · {hits} o clic: fija la flecha, luego la fuerza · rodando, {sides} dan efecto",
    fr: "{ways} : place · {hits} ou clic : bloque la flèche, puis la force · pendant qu’elle roule, {sides} donnent l’effet",
    zh: "{ways}：站位 · {hits}或点击：先停箭头，再定力度 · 滚动时，{sides}加旋转",
  },
  "J1: {sides1} lugar e efeito · {hits1} joga   |   J2: {sides2} lugar e efeito · {hits2} joga": {
    en: "P1: {sides1} spot and spin · {hits1} bowls   |   P2: {sides2} spot and spin · {hits2} bowls",
    es: "J1: {sides1} lugar y efecto · {hits1} lanza   |   J2: {sides2} lugar y efecto · {hits2} lanza",
    fr: "J1 : {sides1} place et effet · {hits1} lance   |   J2 : {sides2} place et effet · {hits2} lance",
    zh: "玩家1：{sides1}站位和旋转 · {hits1}投球   |   玩家2：{sides2}站位和旋转 · {hits2}投球",
  },

  // Before a serve
  "aperte BATER para sacar": {
    en: "press HIT to serve",
    es: "pulsa GOLPEAR para sacar",
    fr: "appuie sur FRAPPER pour servir",
    zh: "按“击球”发球",
  },
  "aperte BATER para sacar (pulando = saque viagem)": {
    en: "press HIT to serve (while jumping = jump serve)",
    es: "pulsa GOLPEAR para sacar (saltando = saque en salto)",
    fr: "appuie sur FRAPPER pour servir (en sautant = service smashé)",
    zh: "按“击球”发球（跳起=跳发球）",
  },
  "aperte BATER para sacar (na diagonal)": {
    en: "press HIT to serve (diagonally)",
    es: "pulsa GOLPEAR para sacar (en diagonal)",
    fr: "appuie sur FRAPPER pour servir (en diagonale)",
    zh: "按“击球”发球（斜线）",
  },
  "BATER trava a seta, BATER de novo joga (rolando, o direcional dá efeito)": {
    pt: "JOGAR trava a seta, JOGAR de novo lança a bola (rolando, o direcional dá efeito)",
    en: "BOWL stops the arrow, BOWL again rolls the ball (steer while it rolls to add spin)",
    es: "LANZAR fija la flecha, LANZAR otra vez suelta la bola (luego dirección = efecto)",
    fr: "LANCER bloque la flèche, LANCER encore envoie la boule (puis direction = effet)",
    zh: "按“投球”停住箭头，再按一次投出（滚动时用方向键加旋转）",
  },

  // What a match counts
  "Cortadas (vôlei)": { pt: "Cortadas", en: "Spikes", es: "Remates", fr: "Smashs", zh: "扣球" },
  Cortadas: { en: "Smashes", es: "Remates", fr: "Smashs", zh: "扣杀" },
  Bloqueios: { en: "Blocks", es: "Bloqueos", fr: "Contres", zh: "拦网" },
  Aces: { en: "Aces", es: "Aces", fr: "Aces", zh: "发球得分" },
  Mergulhos: { en: "Dives", es: "Planchas", fr: "Plongeons", zh: "扑救次数" },
  Gols: { en: "Goals", es: "Goles", fr: "Buts", zh: "进球" },
  Chutes: { en: "Shots", es: "Tiros", fr: "Tirs", zh: "射门次数" },
  Passes: { en: "Passes", es: "Pases", fr: "Passes", zh: "传球次数" },
  Desarmes: { en: "Tackles", es: "Entradas", fr: "Tacles", zh: "铲断" },
  Smashes: { en: "Smashes", es: "Smashes", fr: "Smashs", zh: "扣杀" },
  Cestas: { en: "Baskets", es: "Canastas", fr: "Paniers", zh: "进篮" },
  "Cestas de 3": { en: "Three-pointers", es: "Triples", fr: "Paniers à 3", zh: "三分球" },
  Enterradas: { en: "Dunks", es: "Mates", fr: "Dunks", zh: "扣篮" },
  Tocos: { en: "Blocks", es: "Tapones", fr: "Contres", zh: "盖帽" },
  Roubos: { en: "Steals", es: "Robos", fr: "Interceptions", zh: "抢断次数" },
  Trancos: { en: "Checks", es: "Cargas", fr: "Charges", zh: "冲撞次数" },
  Queimados: { en: "Hits", es: "Quemados", fr: "Touchés", zh: "砸中" },
  Defesas: { en: "Catches", es: "Atrapadas", fr: "Balles attrapées", zh: "接住" },
  Esquivas: { en: "Dodges", es: "Esquivas", fr: "Esquives", zh: "闪避次数" },
  "Voltas do cemitério": { en: "Comebacks", es: "Regresos", fr: "Retours", zh: "重返场上" },
  Strikes: { en: "Strikes", es: "Strikes", fr: "Strikes", zh: "全中" },
  Spares: { en: "Spares", es: "Spares", fr: "Spares", zh: "补中" },
  Canaletas: { en: "Gutter balls", es: "Canaletas", fr: "Gouttières", zh: "落沟" },

  // Length of a match
  "Pontos por set": { en: "Points per set", es: "Puntos por set", fr: "Points par set", zh: "每局分数" },
  "Gols para vencer": {
    en: "Goals to win",
    es: "Goles para ganar",
    fr: "Buts pour gagner",
    zh: "获胜进球数",
  },
  "Games por set": { en: "Games per set", es: "Juegos por set", fr: "Jeux par set", zh: "每盘局数" },
  "Pontos para vencer": {
    en: "Points to win",
    es: "Puntos para ganar",
    fr: "Points pour gagner",
    zh: "获胜分数",
  },
  "Rodadas para vencer": {
    en: "Rounds to win",
    es: "Rondas para ganar",
    fr: "Manches pour gagner",
    zh: "获胜回合数",
  },
  Frames: { en: "Frames", es: "Frames", fr: "Frames", zh: "轮数" },

  // Calls
  "Ponto!": { en: "Point!", es: "¡Punto!", fr: "Point !", zh: "得分！" },
  "Ace!": { en: "Ace!", es: "¡Ace!", fr: "Ace !", zh: "发球得分！" },
  "Cortada! (vôlei)": { pt: "Cortada!", en: "Spike!", es: "¡Remate!", fr: "Smash !", zh: "扣球！" },
  "Cortada!": { en: "Smash!", es: "¡Remate!", fr: "Smash !", zh: "扣杀！" },
  "Smash!": { en: "Smash!", es: "¡Smash!", fr: "Smash !", zh: "扣杀！" },
  "Fora!": { en: "Out!", es: "¡Fuera!", fr: "Dehors !", zh: "出界！" },
  "Erro!": { en: "Not over the net!", es: "¡Error!", fr: "Faute !", zh: "失误！" },
  "Erro no saque!": {
    en: "Service fault!",
    es: "¡Error de saque!",
    fr: "Faute de service !",
    zh: "发球失误！",
  },
  "Quicou do seu lado!": {
    // Both sides read it.
    pt: "Quicou do lado errado!",
    en: "Bounced on the wrong side!",
    es: "¡Botó en el lado equivocado!",
    fr: "Rebond du mauvais côté !",
    zh: "弹错边了！",
  },
  "Falta!": { en: "Fault!", es: "¡Falta!", fr: "Faute !", zh: "发球失误！" },
  "Dupla falta!": { en: "Double fault!", es: "¡Doble falta!", fr: "Double faute !", zh: "双误！" },
  "Gol!": { en: "Goal!", es: "¡Gol!", fr: "But !", zh: "进球！" },
  "Cesta!": { en: "Basket!", es: "¡Canasta!", fr: "Panier !", zh: "进了！" },
  "3 pontos!": { en: "3 points!", es: "¡3 puntos!", fr: "3 points !", zh: "三分！" },
  "Enterrada!": { en: "Dunk!", es: "¡Mate!", fr: "Dunk !", zh: "扣篮！" },
  "Toco!": { en: "Blocked!", es: "¡Tapón!", fr: "Contre !", zh: "盖帽！" },
  "Bloqueio!": { en: "Block!", es: "¡Bloqueo!", fr: "Contre !", zh: "拦网！" },
  "Queimado!": { en: "Hit!", es: "¡Quemado!", fr: "Touché !", zh: "砸中！" },
  "Defendeu!": { en: "Caught it!", es: "¡Atrapada!", fr: "Attrapée !", zh: "接住了！" },
  "Voltou do cemitério!": {
    en: "Back in the game!",
    es: "¡De vuelta al juego!",
    fr: "De retour en jeu !",
    zh: "重返赛场！",
  },
  "Queimou todo mundo!": {
    en: "Everybody is out!",
    es: "¡Quemó a todos!",
    fr: "Tout le monde est touché !",
    zh: "全部砸中！",
  },
  "Strike!": { en: "Strike!", es: "¡Strike!", fr: "Strike !", zh: "全中！" },
  "Spare!": { en: "Spare!", es: "¡Spare!", fr: "Spare !", zh: "补中！" },
  "Canaleta!": { en: "Gutter ball!", es: "¡Canaleta!", fr: "Gouttière !", zh: "落沟！" },
  "{n} pinos": { en: "{n} pins", es: "{n} bolos", fr: "{n} quilles", zh: "{n}个瓶" },
  "1 pino": { en: "1 pin", es: "1 bolo", fr: "1 quille", zh: "1个瓶" },
  "Empate! Desempate": {
    en: "A tie! Roll-off",
    es: "¡Empate! Desempate",
    fr: "Égalité ! Barrage",
    zh: "平局！加赛",
  },
  "Peru! 3 strikes seguidos!": {
    en: "Turkey! 3 strikes in a row!",
    es: "¡Pavo! ¡3 strikes seguidos!",
    fr: "Dindon ! 3 strikes d’affilée !",
    zh: "火鸡！连续三次全中！",
  },
  "Fim de jogo!": {
    en: "That’s the game!",
    es: "¡Fin del juego!",
    fr: "Fin de la partie !",
    zh: "比赛结束！",
  },
  "Game!": { en: "Game!", es: "¡Juego!", fr: "Jeu !", zh: "拿下一局！" },
  "Fim do set {n}": { en: "End of set {n}", es: "Fin del set {n}", fr: "Fin du set {n}", zh: "第{n}局结束" },
  "Fim do set {n} (tênis)": {
    pt: "Fim do set {n}",
    en: "End of set {n}",
    es: "Fin del set {n}",
    fr: "Fin du set {n}",
    zh: "第{n}盘结束",
  },
  "Set point!": { en: "Set point!", es: "¡Punto de set!", fr: "Balle de set !", zh: "局点！" },
  "Set point! (tênis)": {
    pt: "Set point!",
    en: "Set point!",
    es: "¡Punto de set!",
    fr: "Balle de set !",
    zh: "盘点！",
  },
  "Match point!": { en: "Match point!", es: "¡Punto de partido!", fr: "Balle de match !", zh: "赛点！" },
  "Falta um gol!": {
    en: "One goal to go!",
    es: "¡Falta un gol!",
    fr: "Plus qu’un but !",
    zh: "只差一球！",
  },
  "Falta uma rodada!": {
    en: "One round to go!",
    es: "¡Falta una ronda!",
    fr: "Plus qu’une manche !",
    zh: "只差一回合！",
  },
  "Gol de ouro!": { en: "Golden goal!", es: "¡Gol de oro!", fr: "But en or !", zh: "金球！" },
  "Rodada decisiva!": {
    en: "Deciding round!",
    es: "¡Ronda decisiva!",
    fr: "Manche décisive !",
    zh: "决胜回合！",
  },
  Iguais: { en: "Deuce", es: "Iguales", fr: "Égalité", zh: "平分" },
  "Vantagem {nome}": {
    en: "Advantage {nome}",
    es: "Ventaja {nome}",
    fr: "Avantage {nome}",
    zh: "{nome}占先",
  },
};
