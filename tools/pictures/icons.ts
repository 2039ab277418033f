// The icons of menus, notices and the player's figure. They are 16 pixels wide and have an outline in the dark tone
// of their own colour, three tones inside and a few white pixels.
import { textGrid } from "./kit/text-grid";

const GOLD = { o: "gold0", a: "gold1", b: "gold2", c: "gold3", w: "sea5" } as const;

export const ICONS = {
  icon_bag: () =>
    textGrid(
      {
        o: "wood0",
        a: "wood1",
        b: "wood2",
        c: "wood3",
        d: "wood4",
        g: "gold2",
        G: "gold1",
        y: "gold3",
        r: "red1",
        R: "red2",
      },
      `
      ....oo....oo....
      ...oddo..odco...
      ...occdoodcbo...
      ....ocbccbbo....
      ....oRRRRRro....
      .....orrrro.....
      ....ocbbbbao....
      ...odccbbbbao...
      ..odccbbbbbbao..
      .odccbbyggbbbao.
      .odcbbygggGbbao.
      .occbbygggGbbao.
      .occbbggggGbaao.
      .obcbbbgGGbaaao.
      ..obbbbbbbaaao..
      ...oooooooooo...`,
    ),

  icon_book: () =>
    textGrid(
      {
        o: "red0",
        a: "red1",
        b: "red2",
        c: "red3",
        p: "sail1",
        w: "sail2",
        s: "sail0",
        g: "gold2",
        G: "gold1",
      },
      `
      ................
      ...ooooooooooo..
      ..occbbbbbbbbbo.
      ..ocbbbbbbbbbao.
      ..ocbbbggbbbbao.
      ..ocbbgggGbbbao.
      ..ocbggggGGbbao.
      ..ocbbgggGbbbao.
      ..ocbbbgGbbbbao.
      ..ocbbbbbbbbbao.
      ..ocbbbbbbbbaao.
      ..occaaaaaaaaao.
      ..oswwwwwwwwwpo.
      ..osppppppppppo.
      ...ooooooooooo..
      ................`,
    ),

  icon_burst: () =>
    textGrid(
      { o: "violet0", c: "violet1", w: "sea5" },
      `
      .......cc.......
      ..c....cc....c..
      ...c........c...
      .....oooooo.....
      ....oowwwwoo....
      ...oow....woo...
      ...ow......wo...
      cc.ow..ww..wo.cc
      cc.ow..ww..wo.cc
      ...ow......wo...
      ...oow....woo...
      ....oowwwwoo....
      .....oooooo.....
      ...c........c...
      ..c....cc....c..
      .......cc.......`,
    ),

  icon_chat: () =>
    textGrid(
      { o: "coat0", w: "sea5", c: "sea4", b: "snow0", k: "coat1" },
      `
      ................
      ..oooooooooooo..
      .owwwwwwwwwwwco.
      owwwwwwwwwwwwwco
      owwwwwwwwwwwwwco
      owwkkwwkkwwkkwco
      owwkkwwkkwwkkwco
      owwwwwwwwwwwwwco
      owwwwwwwwwwwwcbo
      owcccccccccccbbo
      .obbbbcbbbbbbbo.
      ..oooocbooooooo.
      .....ocbo.......
      .....obo........
      .....oo.........
      ................`,
    ),

  icon_clock: () =>
    textGrid(
      { o: "wood0", a: "wood2", b: "wood3", c: "wood4", w: "sail2", p: "sail1", s: "sail0", k: "night0" },
      `
      .....oooooo.....
      ...oocccbbboo...
      ..occwwwwwwbbo..
      .ocwwwwkkwwwpbo.
      .ocwwwwwwwwwpao.
      ocwwwwwkwwwwppao
      ocwwwwwkwwwwppao
      ocwkwwwkwwwkppao
      ocwkwwwkkkkkppao
      obwwwwwwwwwpppao
      obwwwwwwwwwppsao
      .obwwwwwwwppsao.
      .obwwwwkkpppsao.
      ..obbppppppsao..
      ...oobaaaaaoo...
      .....oooooo.....`,
    ),

  icon_coin: () =>
    textGrid(
      GOLD,
      `
      .....oooooo.....
      ...oobbbbbaoo...
      ..obccccccbbao..
      .obcbbbbbbbabao.
      .obcbbaccobbabo.
      obcbbaabcoobbaao
      obcbbabbcoobbaao
      obwbbabbcoobbaao
      obwbbabbcoobbaao
      obcbbabbcoobbaao
      obcbbaabcoobbaao
      .obbbbaccobbabo.
      .oabbbbbbbbabao.
      ..oabaaaaaabao..
      ...ooaaaaaaoo...
      .....oooooo.....`,
    ),

  icon_door: () =>
    textGrid(
      {
        o: "wood0",
        a: "wood1",
        b: "wood2",
        c: "wood3",
        d: "wood4",
        s: "stone2",
        S: "stone3",
        k: "stone0",
        g: "gold2",
      },
      `
      ....kkkkkkkk....
      ..kkSSSSSssskk..
      .kSSsoooooosssk.
      .kSsocbcbcbossk.
      kSsodbcbcbcaossk
      kSsodbcbcbcaossk
      kkkodbcbcbcaokkk
      kSsooooooooooSsk
      kSsodbcbcbcaossk
      kSsodbcbcgcaossk
      kkkodbcbcgcaokkk
      kSsodbcbcbcaoSsk
      kSsooooooooooSsk
      kSsodbcbcbcaossk
      kSsodbcbcbcaossk
      kkkkkkkkkkkkkkkk`,
    ),

  icon_enemy: () =>
    textGrid(
      {
        o: "red0",
        a: "red1",
        b: "red2",
        c: "red3",
        g: "skin2",
        w: "sea5",
        k: "night0",
        G: "grass0",
        h: "grass2",
        H: "grass3",
      },
      `
      ....GG...GG.....
      ....GHG.GHG.....
      .....GhGhG......
      ....oooGoooo....
      ..ooccccbbbboo..
      .occggcccbbbbbo.
      .ocggcoobbbooao.
      occccboooboooaao
      occccbwkobokwaao
      occcbbwkkbkkwaao
      obccbbwwwbwwwaao
      obbbbbbbbbbbbaao
      .obbbbooooobaao.
      .oabbbbwbbbaaao.
      ..ooaaaaaaaaoo..
      ....oooooooo....`,
    ),

  icon_flag: () =>
    textGrid(
      { k: "wood0", H: "wood4", o: "red0", a: "red1", b: "red2", c: "red3", g: "gold2" },
      `
      ..kk............
      .kggk...........
      .kggkooo....ooo.
      ..kHkccbooooccbo
      ..kHkcccccccbbbo
      ..kHkccccbbbbbao
      ..kHkbbbbbbbbbao
      ..kHkbbbbbbbbaao
      ..kHkbabbbbaaaao
      ..kHkaaoooooaaoo
      ..kHkoo.....oo..
      ..kHk...........
      ..kHk...........
      ..kHk...........
      ..kHk...........
      ..kkk...........`,
    ),

  icon_gear: () =>
    textGrid(
      { o: "stone0", a: "stone1", b: "stone2", c: "stone3", w: "stone4" },
      `
      ......oooo......
      ......owco......
      ..oo..ocbo..oo..
      .owcoocbbboocbo.
      .occcbbbbbbbbao.
      ..occcoooobbbo..
      ooocco....obbooo
      owccco....obbbao
      ocbbbo....obbaao
      ooobbo....obaooo
      ..obbboooobbao..
      .ocbbbbbbbbbbao.
      .obaoobbbaoobao.
      ..oo..obao..oo..
      ......obao......
      ......oooo......`,
    ),

  icon_gem: () =>
    textGrid(
      { o: "coat0", a: "coat1", b: "coat2", c: "sea4", w: "sea5" },
      `
      ................
      ................
      ...oooooooooo...
      ..owwcoccobbbo..
      .owwcocccobbabo.
      owwcocccccobbabo
      ocooooooooooooao
      obccocbbbboaaaao
      .obccobbbboaaao.
      ..obccobboaaao..
      ...obcobboaao...
      ....obcoboao....
      .....obcoao.....
      ......oboo......
      .......oo.......
      ................`,
    ),

  icon_mana: () =>
    textGrid(
      { o: "night0", a: "violet0", b: "violet1", c: "violet2", w: "sea5" },
      `
      .......oo.......
      ......ocbo......
      ......ocbo......
      .....occbbo.....
      .....owcbbo.....
      ....owccbbbo....
      ....occcbbao....
      ...occccbbaao...
      ...obbbbaaaao...
      ....obbbaaao....
      ....obbbaaao....
      .....obbaao.....
      .....obbaao.....
      ......obao......
      ......obao......
      .......oo.......`,
    ),

  icon_tooth: () =>
    textGrid(
      { o: "night0", a: "stone4", b: "sea5", c: "stone3" },
      `
      ................
      ....ooo..ooo....
      ...obbbooabbo...
      ..obbbbbabbbbo..
      ..obbbbbbbbbao..
      ..obbbbbbbbbao..
      ..obbbbbbbbbao..
      ...obbbbbbbao...
      ...obbbbbbbao...
      ...obbbbbbaco...
      ....obbooabco...
      ....obbooabo....
      ....obao.oabo...
      ....oabo.obao...
      .....oo...oo....
      ................
      `,
    ),

  icon_drop: () =>
    textGrid(
      { o: "night0", a: "sea1", b: "sea2", c: "sea4" },
      `
      ................
      .......oo.......
      .......oo.......
      ......obbo......
      ......obbo......
      .....obbbao.....
      .....obbbao.....
      ....obcbbbao....
      ....obcbbbao....
      ...obccbbbbao...
      ...obcbbbbbao...
      ...obbbbbbbao...
      ...oabbbbbaao...
      ....oabbaaao....
      .....oooooo.....
      ................
      `,
    ),

  icon_hand: () =>
    textGrid(
      { o: "wood1", a: "skin0", b: "skin1", c: "skin2" },
      `
      .......oo.......
      ....oooccooo....
      ...occoccocco...
      ...occoccoccooo.
      ...occoccoccocco
      ...occoccoccocco
      ...occoccoccocco
      .oooccoccoccocco
      occobcccccccccbo
      occcobccccccccbo
      obcccbccccccccbo
      .obccccccccccbo.
      ..obcccccccccbo.
      ...obbccccccbao.
      ....oabbbbbbao..
      .....oooooooo...`,
    ),

  icon_heart: () =>
    textGrid(
      { o: "red0", a: "heart0", b: "heart1", c: "heart2", w: "sea5" },
      `
      ................
      ..oooo....oooo..
      .obbbbo..obbbbo.
      obcccbboobbbbbao
      obcwwcbbbbbbbbao
      obcwwcbbbbbbbbao
      obccccbbbbbbbbao
      obbccbbbbbbbbaao
      .obbbbbbbbbbbao.
      .oabbbbbbbbbaao.
      ..oabbbbbbbaao..
      ...oabbbbbaao...
      ....oabbbaao....
      .....oabaao.....
      ......oaao......
      .......oo.......`,
    ),

  icon_jump: () =>
    textGrid(
      { o: "night0", w: "sail2", s: "sail1" },
      `
      ................
      .......oo.......
      ......owwo......
      .....owwwso.....
      ....owwwwwso....
      ...owwwwwwwso...
      ..owwwwwwwwwso..
      ..oooowwwsoooo..
      .....owwwso.....
      .....owwwso.....
      .....owwwso.....
      .....owwwso.....
      .....owwwso.....
      .....owssso.....
      .....oooooo.....
      ................`,
    ),

  /** An arrow that turns to one side. The game mirrors it for the other side. */
  icon_turn: () =>
    textGrid(
      { o: "night0", w: "sail2", s: "sail1" },
      `
      ................
      ......ooooo.....
      .oo.oowwwwwoo...
      .owoowwwwwwwwo..
      .owwwwwoooowwso.
      .owwwwo....owwso
      .owwwwwo....owso
      .owwwwwwo...owso
      .oooooooo...owso
      ............owso
      ..ooo......owwso
      ..owwoo..oowwso.
      ..owwwwoowwwsso.
      ...ooswwwwssoo..
      .....ooooooo....
      ................`,
    ),

  icon_key: () =>
    textGrid(
      GOLD,
      `
      ....oooooo......
      ...occcbbao.....
      ..occbooobao....
      ..ocbo..obao....
      ..ocbo..obao....
      ..ocbbooobao....
      ...obbbbbao.....
      ....oocbao......
      .....ocbao......
      .....ocbaooo....
      .....ocbbbbao...
      .....ocbaooo....
      .....ocbaooo....
      .....ocbbbbao...
      .....obaaooo....
      ......ooo.......`,
    ),

  icon_light: () =>
    textGrid(
      { o: "gold0", a: "gold1", b: "gold2", c: "gold3", w: "sea5", k: "stone0", s: "stone2", S: "stone3" },
      `
      .....oooooo.....
      ...oobcccbboo...
      ..obcwwccbbbao..
      ..ocwwccbbbbao..
      .obcwccbbbbbbao.
      .obcccbbbbbbbao.
      .obccbbaabbbbao.
      ..obbbabbabbao..
      ..oabbabbabaao..
      ...oabbaabbao...
      ....oabaabao....
      ....kkkkkkkk....
      ....kSSSsssk....
      ....kkkkkkkk....
      .....kSssk......
      ......kkk.......`,
    ),

  icon_play: () =>
    textGrid(
      { o: "grass0", a: "gem0", b: "gem1", c: "gem2", w: "sea5" },
      `
      ................
      ...ooo..........
      ..occboo........
      ..ocwcbboo......
      ..ocwcbbbboo....
      ..ocwcbbbbbboo..
      ..occbbbbbbbbbo.
      ..occbbbbbbbbbao
      ..ocbbbbbbbbbbao
      ..ocbbbbbbbbaao.
      ..obbbbbbbaaoo..
      ..obbbbbaaoo....
      ..obbbaaoo......
      ..oaaaoo........
      ...ooo..........
      ................`,
    ),

  icon_lock: () =>
    textGrid(
      { o: "wood0", s: "stone2", S: "stone4", a: "gold1", b: "gold2", c: "gold3", k: "wood0" },
      `
      ................
      .....oooooo.....
      ....oSSSSsso....
      ...oSSooossso...
      ...oSso..osso...
      ...oSso..osso...
      ..oooooooooooo..
      ..occcbbbbbbao..
      ..ocbbbkkbbbao..
      ..ocbbkkkkbbao..
      ..ocbbbkkbbbao..
      ..ocbbbkkbbbao..
      ..ocbbbbbbbbao..
      ..oaaaaaaaaaao..
      ..oooooooooooo..
      ................`,
    ),

  icon_magnet: () =>
    textGrid(
      { o: "wood0", a: "red1", b: "red2", c: "red3", s: "stone3", S: "stone4" },
      `
      ................
      ...oooooooooo...
      ..occcbbbbbbao..
      .occbbbbbbbbbao.
      .ocbbbaooabbbao.
      .ocbbao..obbbao.
      .ocbbao..obbbao.
      .ocbbao..obbbao.
      .ocbbao..obbbao.
      .ocbbao..obbbao.
      .oooooo..oooooo.
      .oSSSso..oSSSso.
      .oSSSso..oSSSso.
      .oSSSso..oSSSso.
      .oooooo..oooooo.
      ................`,
    ),

  icon_map: () =>
    textGrid(
      { o: "wood0", s: "sail0", p: "sail1", w: "sail2", g: "grass2", r: "red2", b: "sea3" },
      `
      ................
      .oooo......oooo.
      .owwwoo..oowwwo.
      .owwwspoopswwwo.
      .owwwsppppswwwo.
      .owggsppppswrwo.
      .ogggsppppswrwo.
      .owggsprppswrwo.
      .owwwsppppswwwo.
      .owbwsprppsggwo.
      .obbbsppppsgggo.
      .owbbspppppggwo.
      .owwwspoopswwwo.
      .owwwoo..oowwwo.
      .oooo......oooo.
      ................`,
    ),

  icon_player: () =>
    textGrid(
      {
        k: "wood0",
        h: "wood1",
        H: "wood2",
        r: "red1",
        R: "red2",
        q: "red3",
        s: "skin1",
        S: "skin2",
        t: "skin0",
        p: "heart2",
        b: "coat0",
        B: "coat1",
        c: "coat2",
        w: "sail2",
        W: "sail0",
        g: "gold2",
      },
      `
      ...kkkkkkk......
      .kkHHHhhhhkk....
      kHHHhhhhhhhhk...
      kqqRRRRRRRRRrkrk
      kRRRRRRRRRRrrkRk
      khSwkSSSwkSshkrk
      .kSkkSSSkkSskkk.
      .kSkkSSSkkSsk...
      .kppSSSSSppsk...
      ..ksSSrrSSsk....
      ..bkkssssskkb...
      .bcBbwwWwbBBb...
      bcBBBBwWBBBBBb..
      bcbBBBwWBBBbBb..
      bSSbgggwgggbSSb.
      .bbbBBBbBBBbbb..
      ...khHhhhHhk....
      ...khHhkhHhk....
      ..kHhhhkHhhhk...
      ..kkkkkkkkkkk...`,
    ),

  icon_shield: () =>
    textGrid(
      { o: "wood0", a: "coat0", b: "coat1", c: "coat2", w: "sea5" },
      `
      ................
      .oooooo..oooooo.
      .owccccoobbbbao.
      .owccccccbbbbao.
      .owccccccbbbbao.
      .owccccccbbbbao.
      .owccccccbbbbao.
      .obbbbbbbaaaaao.
      .obbbbbbbaaaaao.
      ..obbbbbbaaaao..
      ..obbbbbbaaaao..
      ...obbbbbaaao...
      ....obbbbaao....
      .....obbbao.....
      ......oboo......
      .......o........`,
    ),

  icon_skull: () =>
    textGrid(
      { o: "stone0", b: "sail1", c: "sail2", w: "sea5", k: "night0", d: "sail0" },
      `
      .....oooooo.....
      ...oowwcccboo...
      ..owwccccccbbo..
      .owwccccccccbdo.
      .owcccccccccbdo.
      .occkkkcckkkbdo.
      .ockkkkcckkkkdo.
      .ockkkkcckkkkdo.
      .occkkckkckkbdo.
      ..occcckkccbdo..
      ...oodccccbdo...
      ....ocbcbcbdo...
      ....ocbcbcbdo...
      ....obododddo...
      .....o.o.ooo....
      ................`,
    ),

  icon_spark: () =>
    textGrid(
      { o: "gold1", b: "gold2", c: "gold3", w: "sea5" },
      `
      .......o........
      .......o........
      ......obo.......
      ......obo.......
      ......bcb.......
      .....obwbo......
      ...oobcwcboo....
      oobbccwwwccbboo.
      ...oobcwcboo....
      .....obwbo...o..
      ......bcb....o..
      ......obo...oco.
      ......obo.oocwco
      .......o....oco.
      .......o.....o..
      .............o..`,
    ),

  icon_star: () =>
    textGrid(
      GOLD,
      `
      .......oo.......
      ......owbo......
      ......ocbo......
      .....occbao.....
      oooooocbbaoooooo
      owcccccbbbbbbbao
      .occcbbbbbbbbao.
      ..occbbbbbbbao..
      ...ocbbbbbbao...
      ...ocbbbbbbao...
      ..occbbbbbbaao..
      ..ocbbbaabbbao..
      .ocbbaaooaabbao.
      .obaaoo..ooaaao.
      .oooo......oooo.
      ................`,
    ),

  icon_trophy: () =>
    textGrid(
      { o: "gold0", a: "gold1", b: "gold2", c: "gold3", w: "sea5", k: "wood0", h: "wood2", H: "wood3" },
      `
      ...oooooooooo...
      .ooocccbbbbaooo.
      obooccbbbbaaooao
      obo.ocwbbbao.oao
      oboooccbbbaoooao
      .obbocwbbbaobao.
      ..oooccbbbaooo..
      ....occbbbao....
      .....ocbbao.....
      ......ocao......
      ......ocao......
      .....ocbbao.....
      ....kkkkkkkk....
      ....kHHHHhhk....
      ....khhhhhhk....
      ....kkkkkkkk....`,
    ),

  icon_wave: () =>
    textGrid(
      { o: "coat0", a: "sea1", b: "sea2", c: "sea4", w: "sea5" },
      `
      ................
      .......oooo.....
      .....oowwwwoo...
      ....owwcccccwo..
      ...owcbbbbooowo.
      ..owcbbbbo...oo.
      ..owbbbbo.......
      .owcbbbao.......
      .owbbbbao.....oo
      owcbbbbbao..oowo
      owbbbbbbbaoowwco
      ocbbbbbbbbbccbbo
      obbbaabbbbbbbaao
      oaaaaaaaaaaaaaao
      oooooooooooooooo
      ................`,
    ),
};
