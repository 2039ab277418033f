// The twelve kinds of dirt of a mouth, in the order in which they are stored on its vertices.
interface LayerLook {
  /** The colour of its particles, and of the ring round the tool. */
  readonly color: string;
  /** Less dirt than this is hardly drawn, so it counts as gone. */
  readonly faintest?: number;
}

const FAINTEST = 0.05;
const FAINTEST_FILM = 0.2;

const LAYERS = {
  placa: { color: "#e6d690", faintest: FAINTEST_FILM },
  tartaro: { color: "#c8ad7a", faintest: FAINTEST_FILM },
  mancha: { color: "#8a5a2a", faintest: FAINTEST_FILM },
  saburra: { color: "#f1ede2", faintest: FAINTEST_FILM },
  carie: { color: "#3b2414" },
  buraco: { color: "#5e4436" },
  comida: { color: "#c99a58" },
  cola: { color: "#f4efd6", faintest: FAINTEST_FILM },
  aparelho: { color: "#c8d0d8" },
  encaixe: { color: "#5fd4ff" },
  podre: { color: "#3a2a12" },
  sangue: { color: "#8a0f1c", faintest: FAINTEST_FILM },
} as const satisfies Record<string, LayerLook>;

export type DirtLayer = keyof typeof LAYERS;

export const DIRT_LAYERS = Object.keys(LAYERS) as readonly DirtLayer[];

export const DIRT_LAYER_INDEX = Object.fromEntries(
  DIRT_LAYERS.map((layer, index) => [layer, index]),
) as Readonly<Record<DirtLayer, number>>;

/** The layers in the order in which tools must remove them. */
export const DIRT_FROM_ABOVE: readonly DirtLayer[] = [
  "sangue",
  "podre",
  "encaixe",
  "aparelho",
  "cola",
  "comida",
  "carie",
  "buraco",
  "tartaro",
  "saburra",
  "mancha",
  "placa",
];

const LOOKS: readonly LayerLook[] = Object.values(LAYERS);

export const DIRT_COLORS = LOOKS.map(({ color }) => color);

export const DIRT_FAINTEST = LOOKS.map(({ faintest = FAINTEST }) => faintest);

export function isDirtLayer(name: string): name is DirtLayer {
  return Object.hasOwn(LAYERS, name);
}
