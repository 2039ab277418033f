// All beings and things of the book, by name. Those that the little games and the album need become files; the others
// are only drawn into panels.
import { readFileSync } from "node:fs";
import { readPng } from "../figures/read-png";
import { cut, trimmed } from "../pictures/kit/drawing";
import type { Picture } from "../pictures/kit/picture";
import { chick } from "./figures/chick";
import * as props from "./figures/props";
import { bag, boot, bottle, can, fish, tyre } from "./figures/sea-life";
import { worm, wrigglet } from "./figures/worms";

export type Draw = () => Picture;

/** Size of a frame in pixels. A figure's sheet has 29 frames in a row, and a row each for front, back and the two
 * sides. */
const FRAME = 40;
const SIDE = 3;

/** A figure from another game of the engine. */
function guest(mode: "boards" | "sports", name: string, row = 0): Picture {
  const file = new URL(`../../src/engine/modes/${mode}/assets/board-figures/${name}.png`, import.meta.url);
  return trimmed(cut(readPng(readFileSync(file)), 0, row * FRAME, FRAME, FRAME));
}

/** The pictures that become files in the book's folder of sprites. */
export const SPRITES = {
  wrigglet_anzol: () => wrigglet({ pose: "hang", look: "scared", says: "wave" }),
  wrigglet_feliz: () => wrigglet({ pose: "tall", look: "heart", says: "open" }),
  wrigglet_anda: () => wrigglet({ pose: "crawl", look: "scared", says: "open" }),
  wrigglet_frente: () => wrigglet({ pose: "peek" }),
  wrigglet_ola: () => wrigglet({}),
  minhoca_1: () => worm({ coat: "sand", things: ["bow"] }),
  minhoca_2: () => worm({ coat: "violet", things: ["glasses"], says: "flat" }),
  minhoca_3: () => worm({ coat: "red", pose: "tall", things: ["cap"] }),
  minhoca_4: () => worm({ look: "side", things: ["phones"] }),
  minhoca_5: () => worm({ coat: "green", pose: "tall", things: ["flower"], look: "happy" }),
  minhoca_6: () => worm({ coat: "sand", things: ["moustache", "straw"] }),
  minhoca_7: () => worm({ coat: "blue", things: ["scarf"], says: "o" }),
  minhoca_8: () => worm({ coat: "red", pose: "tall", things: ["tuft"], look: "tired", says: "wave" }),
  /** Bruno, the worm. */
  minhoca_9: () =>
    worm({ coat: "violet", pose: "tall", things: ["straw", "scarf"], look: "happy", says: "open" }),
  pinto_idle: () => chick({}),
  pinto_feliz: () => chick({ look: "happy", beak: "smile", wing: "up" }),
  pinto_suado: () => chick({ look: "wide", extra: "sweat" }),
  pinto_canta: () => chick({ look: "shut", beak: "wide", wing: "up" }),
  pinto_bravo: () => chick({ look: "angry", wing: "out" }),
  pinto_come: () => chick({ look: "shut", beak: "bite", wing: "out", legs: "walk" }),
  pinto_paixao: () => chick({ look: "heart", beak: "smile" }),
  pinto_paixao_anda: () => chick({ look: "heart", beak: "smile", legs: "walk", wing: "out", extra: "drool" }),
  pinto_tonto: () => chick({ look: "dizzy", extra: "stars", beak: "smile" }),
  peixe_bravo_1: () => fish(["red0", "red1", "red2", "red3"]),
  peixe_azul_2: () => fish(["coat0", "coat1", "coat2", "sea4"], "spots"),
  peixe_roxo_3: () => fish(["night1", "violet0", "violet1", "violet2"], "plain", 3),
  peixe_verde_4: () => fish(["grass0", "gem1", "grass2", "gem2"], "spots"),
  lixo_2: () => trimmed(bottle()),
  lixo_4: () => trimmed(can()),
  lixo_5: () => trimmed(boot()),
  lixo_6: () => trimmed(tyre()),
  lixo_7: () => trimmed(bag()),
  alface: () => trimmed(props.lettuce()),
  toupeira: () => guest("sports", "toupeira"),
  lontra: () => guest("sports", "lontra"),
} satisfies Record<string, Draw>;

/** The pictures that are only drawn into panels. */
const PROPS = {
  pinto_capa: () => chick({ beak: "smile", wing: "up" }),
  wrigglet_voa: () => wrigglet({ pose: "fly", look: "happy", says: "open" }),
  wrigglet_susto: () => wrigglet({ pose: "tall", look: "scared", says: "open" }),
  coruja: () => guest("boards", "coruja"),
  lontra_pesca: () => guest("sports", "lontra", SIDE),
  flor: props.flower,
  cartao: props.postcard,
  gancho: props.hook,
  pier: props.pier,
  vara: props.fishingRod,
  bolhas: props.bubbles,
  estrela: props.starfish,
  palco: props.stage,
  notas: props.notes,
  macarrao: props.noodles,
  maca: () => trimmed(props.apple()),
  mala: () => trimmed(props.suitcase()),
  buraco: props.hole,
  olho: props.bigEye,
} satisfies Record<string, Draw>;

export type SpriteName = keyof typeof SPRITES | keyof typeof PROPS;

const drawn = new Map<string, Picture>();

export function sprite(name: SpriteName): Picture {
  let picture = drawn.get(name);
  if (!picture) {
    picture = { ...SPRITES, ...PROPS }[name]();
    drawn.set(name, picture);
  }
  return picture;
}
