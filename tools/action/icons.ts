// The mouse's face and the wedge of cheese, which the action games show in their HUDs and on their crates.
import { Picture } from "../pictures/kit/picture";
import { type Legend, textGrid } from "../pictures/kit/text-grid";

export const GOLD: Legend = { o: "gold0", a: "gold1", b: "gold2", c: "gold3", w: "sea5" };

export function cheeseWedge(): Picture {
  return textGrid(
    GOLD,
    `
    ..........oo....
    .......ooocco...
    ....ooocccccbo..
    ..occcccccccbbo.
    .occcccccccccbbo
    ooooooooooooooao
    obbbbaabbbbbbbao
    obbbaaaabbbbbbao
    obbbbaabbbaabbao
    oabbbbbbbaaaabao
    oaabbaabbbaabaao
    oooooooooooooooo`,
  );
}

export function cheeseIcon(): Picture {
  return new Picture(16, 16).put(cheeseWedge(), 0, 2);
}

const PALE: Legend = { w: "sea5" };

/** The arrow to the left on a thumb button. */
export function arrowIcon(): Picture {
  return textGrid(
    PALE,
    `
    ............
    ........ww..
    ......wwww..
    ....wwwwww..
    ..wwwwwwww..
    .wwwwwwwww..
    .wwwwwwwww..
    ..wwwwwwww..
    ....wwwwww..
    ......wwww..
    ........ww..
    ............`,
  );
}

/** The arrow to the right and round on a thumb button. */
export function turnIcon(): Picture {
  return textGrid(
    PALE,
    `
    .....wwwww......
    ...wwwwwwwww..w.
    ..www.....wwwww.
    .www.......wwww.
    .ww.......wwwww.
    ww..............
    ww..............
    ww..............
    ww............ww
    ww............ww
    .ww..........ww.
    .www........www.
    ..www......www..
    ...wwwwwwwwww...
    .....wwwwww.....
    ................`,
  );
}

export function mouseIcon(): Picture {
  return textGrid(
    { o: "wood0", s: "rock2", f: "rock3", l: "rock4", p: "heart2", e: "night0", w: "sea5", n: "heart1" },
    `
    .oooo......oooo.
    ollppo....oppfso
    olpppo....opppso
    olppppoooopppso.
    .oppfflllfffpo..
    ..offllllffffo..
    ..olflllfffffo..
    .olwefffffwefso.
    .oleefffffeefso.
    .olffffffffffso.
    .opplffnnfflppo.
    .osflffnnffffso.
    ..osfwwffwwfso..
    ...osfffffsso...
    ....oooooooo....
    ................`,
  );
}
