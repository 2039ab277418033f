// Draws a picture of each sport for the hub, made of the sport's own things.
import { Picture } from "../pictures/kit/picture";
import { BALLS } from "./balls";
import { backboard, doubled } from "./courts";
import { GEAR, pin } from "./gear";

function firstFrame(strip: Picture): Picture {
  return new Picture(strip.height, strip.height).repaint((_, x, y) => strip.get(x, y));
}

const large = (name: keyof typeof BALLS) => doubled(firstFrame(BALLS[name]()));

function icon(): Picture {
  return new Picture(32, 32);
}

function volley(): Picture {
  const picture = icon();
  for (let x = 0; x < 32; x += 4) picture.fill(x, 18, 1, 12, "stone4");
  for (let y = 18; y < 31; y += 4) picture.fill(0, y, 32, 1, "stone4");
  picture.fill(0, 16, 32, 3, "red2");
  return picture.put(large("bola_volei"), 0, -1);
}

function soccer(): Picture {
  const picture = icon();
  picture.fill(1, 28, 30, 3, "grass2");
  picture.fill(1, 28, 30, 1, "grass3");
  return picture.put(large("bola_futebol"), 0, -1);
}

function basket(): Picture {
  const picture = icon().put(backboard(), -2, 0);
  picture.fill(8, 17, 16, 2, "gold1");
  for (let i = 0; i < 4; i++) picture.fill(9 + i * 4, 19, 1, 8, "sea5");
  picture.fill(10, 23, 12, 1, "sea5");
  return picture.put(firstFrame(BALLS.bola_basquete()), 8, 3);
}

function dodgeball(): Picture {
  const picture = icon();
  for (const [y, length] of [
    [8, 9],
    [14, 12],
    [20, 9],
  ] as const) {
    picture.fill(0, y, length, 2, "gold2");
  }
  return picture.put(large("bola_queimada"), 2, 0);
}

export const HUB_ICONS = {
  icone_volei: volley,
  icone_futebol: soccer,
  icone_basquete: basket,
  icone_tenis: () => icon().put(GEAR.raquete_tenis(), 3, 4).put(large("bola_tenis"), 13, 11),
  icone_pingpong: () =>
    icon().put(doubled(GEAR.raquete_vermelha()), 1, -2).put(large("bola_pingpong"), 17, 15),
  icone_badminton: () => icon().put(GEAR.raquete_badminton(), 2, 4).put(large("peteca"), 10, 6),
  icone_hoquei: () =>
    icon()
      .put(GEAR.taco_hoquei(), 10, 2)
      .put(GEAR.taco_hoquei_2().mirrored(), 2, 2)
      .put(doubled(BALLS.disco()), 4, 12),
  icone_queimada: dodgeball,
  icone_boliche: () =>
    icon().put(pin(), 1, 2).put(pin(), 17, 2).put(pin(), 9, 5).put(firstFrame(BALLS.bola_boliche()), 16, 17),
} satisfies Record<string, () => Picture>;
