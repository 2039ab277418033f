// The coats of the voxel figures: which animal a sheet shows, and in which colours.

export type CharKind = "rat" | "cat" | "squirrel" | "beaver" | "monkey" | "lumo";

export interface CharPalette {
  readonly kind: CharKind;
  readonly fur: string;
  readonly shade: string;
  readonly dark: string;
  /** Colour of the muzzle and of the patch on the belly. */
  readonly belly: string;
  /** Colour of that patch, if it isn't the muzzle's. A mouse's long muzzle hangs before the patch, and in one colour
   * nobody would see where the face ends. */
  readonly bellyPatch?: string;
  readonly pink: string;
  readonly eye: string;
  /** Colours of a backpack and of its dark parts. */
  readonly pack?: string;
  readonly packD?: string;
  readonly stripes?: boolean;
  readonly whisker?: string;
  /** Colour of a headband. */
  readonly band?: string;
  readonly crown?: "crown" | "tiara";
}

const BROWN_MOUSE = {
  kind: "rat",
  fur: "#c1a997",
  shade: "#a9917f",
  dark: "#3a2a26",
  belly: "#fbf1df",
  bellyPatch: "#ead3b6",
  pink: "#e9a5aa",
  eye: "#1a1214",
} as const;

const CHAR_PALETTES = {
  rato: { ...BROWN_MOUSE, pack: "#8a5e48", packD: "#5e3e30" },
  rato_preto: {
    kind: "rat",
    fur: "#4a4450",
    shade: "#3a3440",
    dark: "#121016",
    belly: "#8a8494",
    bellyPatch: "#6c6674",
    pink: "#d8949a",
    eye: "#ffd23a",
    pack: "#6a4a3a",
    packD: "#4a3428",
  },
  gato_vira_lata: {
    kind: "cat",
    fur: "#e08a3a",
    shade: "#a4521e",
    dark: "#3a1c10",
    belly: "#f8d4a0",
    pink: "#f29aa0",
    eye: "#9be04a",
    stripes: true,
    whisker: "#e8e4dc",
  },
  gato_preto: {
    kind: "cat",
    fur: "#33303c",
    shade: "#24222c",
    dark: "#0c0a10",
    belly: "#5a5664",
    pink: "#9a5a6a",
    eye: "#ffd23a",
    whisker: "#e8e4dc",
  },
  gato_capataz: {
    kind: "cat",
    fur: "#8a8a96",
    shade: "#6a6e7a",
    dark: "#24222a",
    belly: "#c8c8d0",
    pink: "#c88a96",
    eye: "#ffb02a",
    band: "#c83a3a",
    stripes: true,
    whisker: "#e8e4dc",
  },
  gato_bruxo: {
    kind: "cat",
    fur: "#5a4a7a",
    shade: "#46385e",
    dark: "#1a1424",
    belly: "#9a8ab8",
    pink: "#c88aa8",
    eye: "#7af0ff",
    whisker: "#e8e4dc",
  },
  rato_princesa: { ...BROWN_MOUSE, crown: "tiara" },
  rato_rei: { ...BROWN_MOUSE, fur: "#b0988a", shade: "#98806f", crown: "crown" },
  esquilo: {
    kind: "squirrel",
    fur: "#ec8e57",
    shade: "#cc7043",
    dark: "#6f402d",
    belly: "#fde9b8",
    pink: "#f8c189",
    eye: "#1a1214",
  },
  esquilo_neve: {
    kind: "squirrel",
    fur: "#978f89",
    shade: "#7d7670",
    dark: "#4e4643",
    belly: "#fde9b8",
    pink: "#f8c189",
    eye: "#1a1214",
  },
  castor: {
    kind: "beaver",
    fur: "#64392a",
    shade: "#482619",
    dark: "#28130b",
    belly: "#7a4a34",
    pink: "#615151",
    eye: "#120806",
  },
  macaco: {
    kind: "monkey",
    fur: "#8d4131",
    shade: "#6a3022",
    dark: "#190c12",
    belly: "#efaf79",
    pink: "#cb734d",
    eye: "#190c12",
  },
  lumo: {
    kind: "lumo",
    fur: "#ebebeb",
    shade: "#c7c7c7",
    dark: "#424242",
    belly: "#dcdcdc",
    pink: "#ffc6cc",
    eye: "#1a1a1e",
  },
} as const satisfies Readonly<Record<string, CharPalette>>;

export const CHAR_SHEETS = Object.keys(CHAR_PALETTES) as readonly (keyof typeof CHAR_PALETTES)[];

/** The coat of a sheet name. An unknown cat is a tabby, any other unknown name a brown mouse. */
export function charPalette(sheet: string): CharPalette {
  const known: Readonly<Record<string, CharPalette>> = CHAR_PALETTES;
  if (Object.hasOwn(known, sheet)) return known[sheet];
  return sheet.startsWith("gato") ? CHAR_PALETTES.gato_vira_lata : CHAR_PALETTES.rato;
}
