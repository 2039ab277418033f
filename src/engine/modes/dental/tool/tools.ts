// The tools that a level offers, as its `cleaning` component describes them.
import type { ComponentOf, ComponentRecord } from "../../../level/components";
import { type DirtLayer, isDirtLayer } from "../dirt/layers";

export type Cleaning = ComponentOf<"cleaning">;

const TOOL_MODES = ["clean", "fill", "paint", "mirror", "suction"] as const;
type ToolMode = (typeof TOOL_MODES)[number];

export interface ToolDef {
  /** A source text. */
  readonly name: string;
  readonly model: string;
  /** Block groups and layers of dirt. */
  readonly groups: readonly string[];
  readonly mode: ToolMode;
  /** Art of a block that it fills or paints. */
  readonly skin: string;
  /** Seconds for one block, or for a full layer. */
  readonly time: number;
  readonly hurts: boolean;
  readonly color: string;
}

const MOST_TOOLS = 8;

const NO_TOOL: Omit<ToolDef, "name"> = {
  model: "brush",
  groups: [],
  mode: "clean",
  skin: "",
  time: 1,
  hurts: false,
  color: "#ffffff",
};

export function splitList(text: unknown): string[] {
  return String(text ?? "")
    .split(",")
    .map((item) => item.trim())
    .filter(Boolean);
}

const numberOr = (value: unknown, otherwise: number) => (Number.isFinite(value) ? Number(value) : otherwise);

export function readTools(cleaning: Cleaning | null): ToolDef[] {
  if (!cleaning) return [{ name: "Ferramenta", ...NO_TOOL }];
  const fields: ComponentRecord = cleaning;
  const count = Math.max(1, Math.min(MOST_TOOLS, Math.floor(numberOr(fields.tools, 1))));
  return Array.from({ length: count }, (_, i) => {
    const field = (name: string) => fields[`tool${i + 1}${name}`];
    return {
      name: String(field("Name") ?? `Ferramenta ${i + 1}`),
      model: String(field("Model") ?? "brush"),
      groups: splitList(field("Group")),
      mode: TOOL_MODES.find((mode) => mode === field("Mode")) ?? "clean",
      skin: String(field("Skin") ?? ""),
      time: Math.max(0.02, numberOr(field("Time"), 0.5)),
      hurts: Boolean(field("Hurts")),
      color: String(field("Color") ?? "#ffffff"),
    };
  });
}

/** What it wears away in a mouth. */
export function toolLayers({ groups, mode }: ToolDef): readonly DirtLayer[] {
  if (mode === "fill") return ["buraco"];
  return mode === "mirror" || mode === "suction" ? [] : groups.filter(isDirtLayer);
}
