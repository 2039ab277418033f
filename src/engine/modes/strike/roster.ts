// The characters that can be played, in the order of the lobby, and the colours of the teams.

interface RosterEntry {
  /** The name of the voxel figure's sheet. */
  readonly sheet: string;
  readonly name: string;
  /** The character's home town, whose name is the same in all languages. */
  readonly from: string;
  readonly color: string;
}

export const STRIKE_ROSTER = [
  { sheet: "rato", name: "Rato", from: "Vellmire", color: "#c1a997" },
  { sheet: "rato_preto", name: "Rato Preto", from: "Vellmire", color: "#4a4450" },
  { sheet: "rato_princesa", name: "Princesa Rata", from: "Vellmire", color: "#e9a5aa" },
  { sheet: "rato_rei", name: "Rei Rato", from: "Vellmire", color: "#ffd23a" },
  { sheet: "esquilo", name: "Esquilo", from: "Vellmire", color: "#ec8e57" },
  { sheet: "esquilo_neve", name: "Esquilo da Neve", from: "Vellmire", color: "#978f89" },
  { sheet: "castor", name: "Castor", from: "Vellmire", color: "#64392a" },
  { sheet: "macaco", name: "Macaco", from: "Fizzlewick", color: "#8d4131" },
  { sheet: "lumo", name: "Lumo", from: "Tintmere", color: "#ebebeb" },
] as const satisfies readonly RosterEntry[];

export type StrikeSheet = (typeof STRIKE_ROSTER)[number]["sheet"];

const UNKNOWN_COLOUR = "#888888";

export function rosterColour(sheet: string): string {
  return STRIKE_ROSTER.find((entry) => entry.sheet === sheet)?.color ?? UNKNOWN_COLOUR;
}

/** The teams' colours. The player is always in team 0. */
export const STRIKE_TEAM_COLOURS = ["#ff8a2a", "#3aa0ff"] as const;
