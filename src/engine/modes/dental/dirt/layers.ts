// The twelve kinds of dirt of a mouth, in the order in which they are stored on its vertices.
interface LayerLook {
  /** Of particles and rings. */
  readonly color: string;
}

const LAYERS = {
  placa: { color: "#e6d690" },
  tartaro: { color: "#c8ad7a" },
  mancha: { color: "#8a5a2a" },
  saburra: { color: "#f1ede2" },
  carie: { color: "#3b2414" },
  buraco: { color: "#5e4436" },
  comida: { color: "#c99a58" },
  cola: { color: "#f4efd6" },
  aparelho: { color: "#c8d0d8" },
  encaixe: { color: "#5fd4ff" },
  podre: { color: "#3a2a12" },
  sangue: { color: "#8a0f1c" },
} as const satisfies Record<string, LayerLook>;

export type DirtLayer = keyof typeof LAYERS;

export const DIRT_LAYERS = Object.keys(LAYERS) as readonly DirtLayer[];

export const DIRT_LAYER_INDEX = Object.fromEntries(
  DIRT_LAYERS.map((layer, index) => [layer, index]),
) as Readonly<Record<DirtLayer, number>>;

export const DIRT_COLORS = DIRT_LAYERS.map((layer) => LAYERS[layer].color);

export function isDirtLayer(name: string): name is DirtLayer {
  return Object.hasOwn(LAYERS, name);
}
