// The story, panel by panel: its place, who stands there, and who says what. All places are shares of the panel.
// Texts are in Portuguese; their translations are with the game's other texts.
import type { Point } from "../pictures/kit/shapes";
import type { PLACES, PlaceOptions } from "./places";
import type { SpriteName } from "./sprites";

/** A figure: its sprite, the place of its feet, its size as a factor, and whether it is mirrored. */
type Actor = readonly [sprite: SpriteName, x: number, foot: number, scale?: number, flip?: boolean];

export interface Line {
  readonly text: string;
  readonly x: number;
  readonly top: number;
  /** The place of the speaker's mouth. */
  readonly from?: Point;
  readonly kind?: "caption" | "shout";
}

export interface Panel extends PlaceOptions {
  readonly place: keyof typeof PLACES;
  /** Whether the panel is in deep water. */
  readonly dark?: boolean;
  readonly cast: readonly Actor[];
  readonly say: readonly Line[];
}

export interface StoryPage {
  /** Two wide panels, two rows of two, or a wide one above or below two others. */
  readonly grid: "two" | "four" | "top" | "bottom";
  readonly panels: readonly Panel[];
}

export const PAGES: readonly StoryPage[] = [
  // The garden, then who lives there. Each panel has one balloon, so that none is empty beside the one that
  // is being read.
  {
    grid: "two",
    panels: [
      {
        place: "campo",
        ground: 0.62,
        seed: 2,
        cast: [
          ["coruja", 0.86, 0.66],
          ["buraco", 0.3, 0.9],
          ["flor", 0.12, 0.94, 1],
          ["flor", 0.66, 0.95, 2],
        ],
        say: [{ text: "No quintal mora uma minhoca muito elegante.", x: 0.42, top: 0.05, kind: "caption" }],
      },
      {
        place: "campo",
        ground: 0.6,
        seed: 5,
        clouds: false,
        cast: [
          ["wrigglet_ola", 0.36, 0.96, 3],
          ["flor", 0.84, 0.95, 2],
        ],
        say: [{ text: "Bom dia! Senhor Wrigglet, às suas ordens.", x: 0.72, top: 0.05, from: [0.27, 0.52] }],
      },
    ],
  },
  // A card from the sea.
  {
    grid: "four",
    panels: [
      {
        place: "campo",
        seed: 4,
        cast: [
          ["wrigglet_ola", 0.62, 0.92, 2],
          ["cartao", 0.22, 0.72],
        ],
        say: [{ text: "Um cartão do mar! Como será lá?", x: 0.5, top: 0.05, from: [0.5, 0.4] }],
      },
      {
        place: "campo",
        seed: 7,
        cast: [
          ["toupeira", 0.3, 0.86, 2],
          ["wrigglet_ola", 0.78, 0.95],
        ],
        say: [{ text: "Minhoca não nada, Senhor Wrigglet.", x: 0.5, top: 0.08, from: [0.32, 0.38] }],
      },
      {
        place: "campo",
        seed: 9,
        ground: 0.84,
        cast: [
          ["gancho", 0.34, 0.62, 2],
          ["wrigglet_ola", 0.72, 0.97],
        ],
        say: [{ text: "Oh! Um elevador de ouro!", x: 0.62, top: 0.1, from: [0.68, 0.7] }],
      },
      {
        place: "campo",
        seed: 12,
        ground: 0.95,
        cast: [
          ["gancho", 0.52, 0.72, 2],
          ["wrigglet_anzol", 0.5, 0.86, 2],
        ],
        say: [{ text: "Ao mar, por favor!", x: 0.5, top: 0.05, from: [0.42, 0.4] }],
      },
    ],
  },
  // Fished the wrong way round.
  {
    grid: "top",
    panels: [
      {
        place: "praia",
        ground: 0.78,
        seed: 3,
        cast: [
          ["pier", 0.84, 0.98],
          ["lontra_pesca", 0.8, 0.66],
          ["vara", 0.505, 0.6],
          ["wrigglet_voa", 0.24, 0.62],
        ],
        say: [{ text: "Que viiiista!", x: 0.27, top: 0.08, from: [0.2, 0.34] }],
      },
      {
        place: "mar",
        seed: 2,
        cast: [
          ["gancho", 0.52, 0.58, 2],
          ["wrigglet_anzol", 0.5, 0.72, 2],
          ["bolhas", 0.78, 0.5],
        ],
        say: [{ text: "Glub… refrescante!", x: 0.5, top: 0.06, from: [0.4, 0.28] }],
      },
      {
        place: "mar",
        seed: 5,
        dark: true,
        cast: [
          ["peixe_bravo_1", 0.34, 0.5],
          ["peixe_roxo_3", 0.66, 0.68, 1, true],
          ["peixe_azul_2", 0.36, 0.86],
        ],
        say: [{ text: "Lá embaixo, alguém também estava com fome.", x: 0.5, top: 0.05, kind: "caption" }],
      },
    ],
  },
  // A voice in the bushes.
  {
    grid: "four",
    panels: [
      {
        place: "praia",
        seed: 8,
        ground: 0.6,
        cast: [
          ["wrigglet_ola", 0.56, 0.94, 2],
          ["estrela", 0.2, 0.93],
        ],
        say: [{ text: "O mar é lindo. E cheio de dentes.", x: 0.5, top: 0.06, from: [0.42, 0.4] }],
      },
      {
        place: "mato",
        seed: 3,
        cast: [["wrigglet_anda", 0.7, 0.94]],
        say: [
          { text: "PIIII-Ó-RIII!", x: 0.42, top: 0.12, kind: "shout" },
          { text: "Que voz é essa?", x: 0.58, top: 0.52, from: [0.58, 0.72] },
        ],
      },
      {
        place: "mato",
        seed: 6,
        cast: [
          ["palco", 0.5, 0.96],
          ["pinto_canta", 0.52, 0.88, 2],
          ["notas", 0.16, 0.46],
        ],
        say: [{ text: "Eu sou o Pinto João! Eu canto!", x: 0.62, top: 0.05, from: [0.4, 0.4] }],
      },
      {
        place: "mato",
        seed: 8,
        cast: [["wrigglet_feliz", 0.5, 0.95, 2]],
        say: [{ text: "Que coisa linda! Cante de novo!", x: 0.5, top: 0.05, from: [0.42, 0.36] }],
      },
    ],
  },
  // The audience.
  {
    grid: "top",
    panels: [
      {
        place: "mato",
        seed: 11,
        ground: 0.62,
        cast: [
          ["minhoca_1", 0.1, 0.94],
          ["minhoca_2", 0.26, 0.92],
          ["minhoca_3", 0.42, 0.95],
          ["minhoca_6", 0.58, 0.92],
          ["minhoca_7", 0.74, 0.95],
          ["minhoca_8", 0.9, 0.93],
        ],
        say: [{ text: "Lá vem ele. Tapem os ouvidos!", x: 0.5, top: 0.06, from: [0.42, 0.5] }],
      },
      {
        place: "mato",
        seed: 13,
        cast: [["pinto_feliz", 0.5, 0.92, 2]],
        say: [{ text: "Você é a primeira minhoca que não foge!", x: 0.5, top: 0.05, from: [0.36, 0.42] }],
      },
      {
        place: "mato",
        seed: 15,
        cast: [["wrigglet_ola", 0.5, 0.95, 2]],
        say: [{ text: "Fugir de um artista? Jamais!", x: 0.5, top: 0.06, from: [0.42, 0.4] }],
      },
    ],
  },
  // Noodles.
  {
    grid: "four",
    panels: [
      {
        place: "floresta",
        seed: 2,
        cast: [["pinto_suado", 0.5, 0.92, 2]],
        say: [
          { text: "RONC!", x: 0.74, top: 0.34, kind: "shout" },
          { text: "Cantar dá uma fome…", x: 0.45, top: 0.05, from: [0.3, 0.42] },
        ],
      },
      {
        place: "floresta",
        seed: 5,
        cast: [
          ["pinto_paixao", 0.28, 0.95, 1, true],
          ["wrigglet_ola", 0.76, 0.95],
          ["macarrao", 0.54, 0.47],
        ],
        say: [{ text: "O senhor parece um macarrão.", x: 0.5, top: 0.05, from: [0.3, 0.66] }],
      },
      {
        place: "floresta",
        seed: 7,
        cast: [["wrigglet_susto", 0.5, 0.95, 2]],
        say: [{ text: "Macarrão?! Eu sou seu fã!", x: 0.5, top: 0.06, from: [0.42, 0.36] }],
      },
      {
        place: "floresta",
        seed: 10,
        cast: [
          ["wrigglet_ola", 0.66, 0.95, 2],
          ["alface", 0.24, 0.86, 2],
        ],
        say: [{ text: "João, já provou salada?", x: 0.5, top: 0.05, from: [0.5, 0.4] }],
      },
    ],
  },
  // The deal.
  {
    grid: "bottom",
    panels: [
      {
        place: "floresta",
        seed: 12,
        cast: [
          ["pinto_idle", 0.6, 0.93, 2],
          ["alface", 0.16, 0.93],
        ],
        say: [{ text: "Como salada? Como frutas?", x: 0.5, top: 0.05, from: [0.36, 0.42] }],
      },
      {
        place: "floresta",
        seed: 14,
        cast: [["wrigglet_ola", 0.5, 0.95, 2]],
        say: [{ text: "E minhoca, nunca mais. Combinado?", x: 0.5, top: 0.05, from: [0.42, 0.4] }],
      },
      {
        place: "floresta",
        seed: 17,
        ground: 0.66,
        cast: [
          ["pinto_feliz", 0.68, 0.95],
          ["wrigglet_ola", 0.4, 0.95, 1, true],
          ["alface", 0.12, 0.95],
          ["maca", 0.9, 0.95],
        ],
        say: [{ text: "Combinado! Pode chover comida!", x: 0.46, top: 0.06, from: [0.6, 0.46] }],
      },
    ],
  },
  // The apple.
  {
    grid: "four",
    panels: [
      {
        place: "floresta",
        seed: 19,
        cast: [
          ["pinto_feliz", 0.48, 0.92, 2],
          ["maca", 0.12, 0.93],
        ],
        say: [{ text: "Fruta é música na barriga!", x: 0.5, top: 0.05, from: [0.36, 0.42] }],
      },
      {
        place: "floresta",
        seed: 21,
        cast: [
          ["pinto_idle", 0.5, 0.95, 2],
          ["maca", 0.52, 0.42, 2],
        ],
        say: [{ text: "POF!", x: 0.7, top: 0.12, kind: "shout" }],
      },
      {
        place: "floresta",
        seed: 23,
        cast: [["pinto_tonto", 0.5, 0.93, 2]],
        say: [{ text: "Onde estou? Quem sou eu?", x: 0.5, top: 0.04, from: [0.34, 0.4] }],
      },
      {
        place: "floresta",
        seed: 25,
        cast: [["wrigglet_ola", 0.5, 0.95, 2]],
        say: [{ text: "João? Lembra da salada?", x: 0.5, top: 0.06, from: [0.42, 0.4] }],
      },
    ],
  },
  // Hungry again.
  {
    grid: "bottom",
    panels: [
      {
        place: "floresta",
        seed: 27,
        cast: [["pinto_bravo", 0.5, 0.93, 2]],
        say: [{ text: "Que salada? Eu só vejo… MINHOCA!", x: 0.5, top: 0.04, from: [0.34, 0.42] }],
      },
      {
        place: "floresta",
        seed: 29,
        cast: [["wrigglet_susto", 0.5, 0.95, 2]],
        say: [{ text: "Ai, minha cartola.", x: 0.5, top: 0.08, from: [0.42, 0.36] }],
      },
      {
        place: "floresta",
        seed: 31,
        ground: 0.66,
        cast: [
          ["wrigglet_anda", 0.24, 0.94],
          ["pinto_paixao_anda", 0.74, 0.95],
        ],
        say: [{ text: "Volta aqui, macarrãozinho!", x: 0.62, top: 0.06, from: [0.66, 0.46] }],
      },
    ],
  },
  // The burrow.
  {
    grid: "four",
    panels: [
      {
        place: "campo",
        seed: 14,
        cast: [
          ["buraco", 0.34, 0.92, 2],
          ["toupeira", 0.34, 0.85, 2],
        ],
        say: [{ text: "Depressa, Senhor Wrigglet! Aqui embaixo!", x: 0.5, top: 0.05, from: [0.36, 0.38] }],
      },
      {
        place: "toca",
        seed: 2,
        cast: [
          ["wrigglet_susto", 0.42, 0.78],
          ["minhoca_4", 0.76, 0.78],
        ],
        say: [{ text: "Ele vem atrás de mim!", x: 0.5, top: 0.06, from: [0.38, 0.5] }],
      },
      {
        place: "toca",
        seed: 4,
        cast: [
          ["minhoca_1", 0.18, 0.78],
          ["minhoca_5", 0.42, 0.78],
          ["minhoca_6", 0.64, 0.78],
          ["minhoca_7", 0.86, 0.78],
        ],
        say: [{ text: "De novo?!", x: 0.5, top: 0.08, from: [0.45, 0.48] }],
      },
      {
        place: "toca",
        seed: 6,
        cast: [["olho", 0.5, 0.64, 2]],
        say: [{ text: "Tem alguém em casa?", x: 0.5, top: 0.06, from: [0.5, 0.3] }],
      },
    ],
  },
  // Everyone to a hole.
  {
    grid: "top",
    panels: [
      {
        place: "campo",
        seed: 16,
        ground: 0.42,
        clouds: false,
        cast: [
          ["buraco", 0.16, 0.7],
          ["buraco", 0.5, 0.66],
          ["buraco", 0.84, 0.7],
          ["buraco", 0.32, 0.95],
          ["buraco", 0.68, 0.95],
          ["pinto_idle", 0.5, 0.84],
        ],
        say: [{ text: "Ih… quantos buracos!", x: 0.28, top: 0.07, from: [0.42, 0.42] }],
      },
      {
        place: "toca",
        seed: 8,
        cast: [["wrigglet_ola", 0.5, 0.78, 2]],
        say: [{ text: "Espalhem-se! Cada um num buraco!", x: 0.5, top: 0.05, from: [0.42, 0.3] }],
      },
      {
        place: "campo",
        seed: 18,
        ground: 0.5,
        cast: [
          ["buraco", 0.3, 0.72],
          ["minhoca_3", 0.3, 0.71],
          ["buraco", 0.74, 0.94],
          ["minhoca_8", 0.74, 0.93],
        ],
        say: [{ text: "Toca e some! Toca e some!", x: 0.5, top: 0.06, from: [0.36, 0.46] }],
      },
    ],
  },
  // Bruno.
  {
    grid: "four",
    panels: [
      {
        place: "campo",
        seed: 21,
        cast: [
          ["minhoca_9", 0.42, 0.94, 2],
          ["mala", 0.82, 0.95],
        ],
        say: [{ text: "Oi, família! Cheguei para as férias!", x: 0.5, top: 0.05, from: [0.4, 0.34] }],
      },
      {
        place: "campo",
        seed: 23,
        cast: [["pinto_idle", 0.5, 0.93, 2]],
        say: [{ text: "Mas o que é isso?", x: 0.5, top: 0.08, from: [0.34, 0.42] }],
      },
      {
        place: "campo",
        seed: 25,
        cast: [["minhoca_9", 0.5, 0.95, 2]],
        say: [{ text: "Eu? O Bruno. Irmão do Wrigglet!", x: 0.5, top: 0.05, from: [0.44, 0.36] }],
      },
      {
        place: "campo",
        seed: 27,
        cast: [["pinto_paixao", 0.5, 0.93, 2]],
        say: [{ text: "Eu AMO a sua família!", x: 0.5, top: 0.06, from: [0.34, 0.42] }],
      },
    ],
  },
  // The end.
  {
    grid: "top",
    panels: [
      {
        place: "campo",
        seed: 30,
        ground: 0.62,
        cast: [
          ["minhoca_9", 0.2, 0.95],
          ["pinto_paixao_anda", 0.72, 0.95],
        ],
        say: [{ text: "Socorrooo! Que família é essa?", x: 0.4, top: 0.06, from: [0.22, 0.46] }],
      },
      {
        place: "campo",
        seed: 32,
        cast: [
          ["mala", 0.14, 0.62, 2],
          ["pinto_come", 0.58, 0.93, 2],
        ],
        say: [{ text: "Hum… gosto de meia.", x: 0.55, top: 0.06, from: [0.4, 0.42] }],
      },
      {
        place: "campo",
        seed: 34,
        ground: 0.6,
        cast: [
          ["buraco", 0.5, 0.93, 2],
          ["wrigglet_frente", 0.5, 0.9, 2],
        ],
        say: [{ text: "João! A SALADA!", x: 0.5, top: 0.06, from: [0.46, 0.4] }],
      },
    ],
  },
];
