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
  "Setas/WASD andam · Espaço pula · J ou clique: bater (no ar = cortada) · Shift: mergulho": {
    en: "Arrows/WASD move · Space jumps · J or click: hit (in the air = spike) · Shift: dive",
    es: "Flechas/WASD mueven · Espacio salta · J o clic: golpear (en el aire = remate) · Shift: plancha",
    fr: "Flèches/WASD : bouger · Espace : sauter · J ou clic : frapper (en l’air = smash) · Maj : plongeon",
    zh: "方向键/WASD移动 · 空格跳 · J或点击：击球（空中=扣球）· Shift：扑救",
  },
  "J1: WASD · Espaço pula · F bate · Shift esq. mergulha   |   J2: setas · Enter pula · Shift dir. bate · Ctrl dir. mergulha":
    {
      en: "P1: WASD · Space jumps · F hits · left Shift dives   |   P2: arrows · Enter jumps · right Shift hits · right Ctrl dives",
      es: "J1: WASD · Espacio salta · F golpea · Shift izq. plancha   |   J2: flechas · Enter salta · Shift der. golpea · Ctrl der. plancha",
      fr: "J1 : WASD · Espace saute · F frappe · Maj gauche plonge   |   J2 : flèches · Entrée saute · Maj droite frappe · Ctrl droit plonge",
      zh: "玩家1：WASD · 空格跳 · F击球 · 左Shift扑救   |   玩家2：方向键 · 回车跳 · 右Shift击球 · 右Ctrl扑救",
    },
  "Setas/WASD andam · Espaço, J ou clique: bater (bola alta = cortada) · K: bola cortada": {
    pt: "Setas/WASD andam · Espaço, J ou clique: bater (bola alta = cortada) · K: bola com efeito",
    en: "Arrows/WASD move · Space, J or click: hit (high ball = smash) · K: slice",
    es: "Flechas/WASD mueven · Espacio, J o clic: golpear (bola alta = remate) · K: cortada",
    fr: "Flèches/WASD : bouger · Espace, J ou clic : frapper (balle haute = smash) · K : coupé",
    zh: "方向键/WASD移动 · 空格、J或点击：击球（高球=扣杀）· K：削球",
  },
  "J1: WASD anda · F ou Espaço bate · G cortada   |   J2: setas · Enter ou Shift direito bate · ponto (.) cortada":
    {
      pt: "J1: WASD anda · F ou Espaço bate · G efeito   |   J2: setas · Enter ou Shift direito bate · ponto (.) efeito",
      en: "P1: WASD moves · F or Space hits · G slices   |   P2: arrows · Enter or right Shift hits · full stop (.) slices",
      es: "J1: WASD mueve · F o Espacio golpea · G corta   |   J2: flechas · Enter o Shift derecho golpea · punto (.) corta",
      fr: "J1 : WASD bouge · F ou Espace frappe · G coupe   |   J2 : flèches · Entrée ou Maj droite frappe · point (.) coupe",
      zh: "玩家1：WASD移动 · F或空格击球 · G削球   |   玩家2：方向键 · 回车或右Shift击球 · 句点(.)削球",
    },
  "Setas/WASD andam · J ou clique: chutar (sem a bola: carrinho) · Espaço: passe · Shift: carrinho": {
    en: "Arrows/WASD move · J or click: shoot (without the ball: tackle) · Space: pass · Shift: tackle",
    es: "Flechas/WASD mueven · J o clic: tirar (sin la pelota: barrida) · Espacio: pase · Shift: barrida",
    fr: "Flèches/WASD : bouger · J ou clic : tirer (sans ballon : tacle) · Espace : passe · Maj : tacle",
    zh: "方向键/WASD移动 · J或点击：射门（无球时：铲球）· 空格：传球 · Shift：铲球",
  },
  "J1: WASD · F chuta/arremessa · Espaço passa · Shift esq. carrinho/roubo   |   J2: setas · Shift dir. chuta · Enter passa · Ctrl dir. carrinho":
    {
      // Soccer, hockey and basketball share it, and each steals the ball in its own way.
      pt: "J1: WASD · F chuta/arremessa · Espaço passa · Shift esq. rouba   |   J2: setas · Shift dir. chuta/arremessa · Enter passa · Ctrl dir. rouba",
      en: "P1: WASD · F shoots · Space passes · left Shift steals   |   P2: arrows · right Shift shoots · Enter passes · right Ctrl steals",
      es: "J1: WASD · F tira · Espacio pasa · Shift izq. roba   |   J2: flechas · Shift der. tira · Enter pasa · Ctrl der. roba",
      fr: "J1 : WASD · F tire · Espace passe · Maj gauche chipe   |   J2 : flèches · Maj droite tire · Entrée passe · Ctrl droit chipe",
      zh: "玩家1：WASD · F射门/投篮 · 空格传球 · 左Shift抢球   |   玩家2：方向键 · 右Shift射门/投篮 · 回车传球 · 右Ctrl抢球",
    },
  "Setas/WASD andam · Espaço, J ou clique: bater (bola alta = smash) · K: balão": {
    en: "Arrows/WASD move · Space, J or click: hit (high ball = smash) · K: lob",
    es: "Flechas/WASD mueven · Espacio, J o clic: golpear (bola alta = smash) · K: globo",
    fr: "Flèches/WASD : bouger · Espace, J ou clic : frapper (balle haute = smash) · K : lob",
    zh: "方向键/WASD移动 · 空格、J或点击：击球（高球=扣杀）· K：高吊",
  },
  "J1: WASD anda · F ou Espaço bate · G balão   |   J2: setas · Enter ou Shift direito bate · ponto (.) balão":
    {
      en: "P1: WASD moves · F or Space hits · G lobs   |   P2: arrows · Enter or right Shift hits · full stop (.) lobs",
      es: "J1: WASD mueve · F o Espacio golpea · G globo   |   J2: flechas · Enter o Shift derecho golpea · punto (.) globo",
      fr: "J1 : WASD bouge · F ou Espace frappe · G lobe   |   J2 : flèches · Entrée ou Maj droite frappe · point (.) lobe",
      zh: "玩家1：WASD移动 · F或空格击球 · G高吊   |   玩家2：方向键 · 回车或右Shift击球 · 句点(.)高吊",
    },
  "Setas/WASD andam · J ou clique: arremessar (sem a bola: roubar) · Espaço: passe/pular · Shift: arrancada":
    {
      en: "Arrows/WASD move · J or click: shoot (without the ball: steal) · Space: pass/jump · Shift: sprint",
      es: "Flechas/WASD mueven · J o clic: lanzar (sin la pelota: robar) · Espacio: pase/salto · Shift: arranque",
      fr: "Flèches/WASD : bouger · J ou clic : tirer (sans ballon : chiper) · Espace : passe/saut · Maj : sprint",
      zh: "方向键/WASD移动 · J或点击：投篮（无球时：抢断）· 空格：传球/跳 · Shift：突进",
    },
  "Setas/WASD andam · Espaço, J ou clique: bater (peteca alta = smash) · K: clear (alto e fundo)": {
    en: "Arrows/WASD move · Space, J or click: hit (high shuttle = smash) · K: clear (high and deep)",
    es: "Flechas/WASD mueven · Espacio, J o clic: golpear (volante alto = smash) · K: clear (alto y al fondo)",
    fr: "Flèches/WASD : bouger · Espace, J ou clic : frapper (volant haut = smash) · K : dégagé (haut et loin)",
    zh: "方向键/WASD移动 · 空格、J或点击：击球（高球=扣杀）· K：高远球（又高又深）",
  },
  "J1: WASD anda · F ou Espaço bate · G clear   |   J2: setas · Enter ou Shift direito bate · ponto (.) clear":
    {
      en: "P1: WASD moves · F or Space hits · G clears   |   P2: arrows · Enter or right Shift hits · full stop (.) clears",
      es: "J1: WASD mueve · F o Espacio golpea · G clear   |   J2: flechas · Enter o Shift derecho golpea · punto (.) clear",
      fr: "J1 : WASD bouge · F ou Espace frappe · G dégage   |   J2 : flèches · Entrée ou Maj droite frappe · point (.) dégage",
      zh: "玩家1：WASD移动 · F或空格击球 · G高远球   |   玩家2：方向键 · 回车或右Shift击球 · 句点(.)高远球",
    },
  "Setas/WASD patinam · J ou clique: chutar (sem o disco: tranco) · Espaço: passe · Shift: tranco": {
    en: "Arrows/WASD skate · J or click: shoot (without the puck: check) · Space: pass · Shift: check",
    es: "Flechas/WASD patinan · J o clic: tirar (sin el disco: carga) · Espacio: pase · Shift: carga",
    fr: "Flèches/WASD : patiner · J ou clic : tirer (sans le palet : charge) · Espace : passe · Maj : charge",
    zh: "方向键/WASD滑行 · J或点击：射门（无球时：冲撞）· 空格：传球 · Shift：冲撞",
  },
  "Setas/WASD andam · J ou clique: arremessar (sem a bola: agarrar) · Espaço: passe · Shift: esquivar": {
    en: "Arrows/WASD move · J or click: throw (without the ball: catch) · Space: pass · Shift: dodge",
    es: "Flechas/WASD mueven · J o clic: lanzar (sin la pelota: atrapar) · Espacio: pase · Shift: esquivar",
    fr: "Flèches/WASD : bouger · J ou clic : lancer (sans balle : attraper) · Espace : passe · Maj : esquiver",
    zh: "方向键/WASD移动 · J或点击：扔球（无球时：接球）· 空格：传球 · Shift：闪避",
  },
  "J1: WASD · F arremessa/agarra · Espaço passa · Shift esq. esquiva   |   J2: setas · Shift dir. arremessa · Enter passa · Ctrl dir. esquiva":
    {
      pt: "J1: WASD · F arremessa/agarra · Espaço passa · Shift esq. esquiva   |   J2: setas · Shift dir. arremessa/agarra · Enter passa · Ctrl dir. esquiva",
      en: "P1: WASD · F throws/catches · Space passes · left Shift dodges   |   P2: arrows · right Shift throws/catches · Enter passes · right Ctrl dodges",
      es: "J1: WASD · F lanza/atrapa · Espacio pasa · Shift izq. esquiva   |   J2: flechas · Shift der. lanza/atrapa · Enter pasa · Ctrl der. esquiva",
      fr: "J1 : WASD · F lance/attrape · Espace passe · Maj gauche esquive   |   J2 : flèches · Maj droite lance/attrape · Entrée passe · Ctrl droit esquive",
      zh: "玩家1：WASD · F扔球/接球 · 空格传球 · 左Shift闪避   |   玩家2：方向键 · 右Shift扔球/接球 · 回车传球 · 右Ctrl闪避",
    },
  "Setas/WASD: lugar · Espaço, J ou clique: trava a seta, depois a força · rolando, ←/→ dão efeito": {
    en: "Arrows/WASD: your spot · Space, J or click: stops the arrow, then the power · while it rolls, ←/→ add spin",
    es: "Flechas/WASD: lugar · Espacio, J o clic: fija la flecha, luego la fuerza · rodando, ←/→ dan efecto",
    fr: "Flèches/WASD : place · Espace, J ou clic : bloque la flèche, puis la force · pendant qu’elle roule, ←/→ donnent l’effet",
    zh: "方向键/WASD：站位 · 空格、J或点击：先停箭头，再定力度 · 滚动时，←/→加旋转",
  },
  "J1: A/D lugar e efeito · F ou Espaço joga   |   J2: ←/→ lugar e efeito · Enter ou Shift direito joga": {
    en: "P1: A/D spot and spin · F or Space bowls   |   P2: ←/→ spot and spin · Enter or right Shift bowls",
    es: "J1: A/D lugar y efecto · F o Espacio lanza   |   J2: ←/→ lugar y efecto · Enter o Shift derecho lanza",
    fr: "J1 : A/D place et effet · F ou Espace lance   |   J2 : ←/→ place et effet · Entrée ou Maj droite lance",
    zh: "玩家1：A/D站位和旋转 · F或空格投球   |   玩家2：←/→站位和旋转 · 回车或右Shift投球",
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
