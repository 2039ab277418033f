// The tools that a level offers, as its `cleaning` component describes them.
import type { ComponentOf } from "../../../level/components";
import { type DirtLayer, isDirtLayer } from "../dirt/dirt-kinds";

export type Cleaning = ComponentOf<"cleaning">;

const TOOL_MODES = ["clean", "fill", "paint", "mirror", "suction"] as const;
type ToolMode = (typeof TOOL_MODES)[number];

export interface ToolDef {
  /** The name in Portuguese, which is the key of its translations. */
  readonly name: string;
  readonly model: string;
  /** The groups of blocks and the layers of dirt that the tool works on. */
  readonly groups: readonly string[];
  readonly mode: ToolMode;
  /** The picture that a block takes when the tool fills or paints it. */
  readonly skin: string;
  /** Seconds that one block takes, or a full layer. */
  readonly time: number;
  readonly hurts: boolean;
  readonly color: string;
}

/** The numbers of the tools that a level can describe. */
export const TOOL_NUMBERS = [1, 2, 3, 4, 5, 6, 7, 8] as const;
type ToolNumber = (typeof TOOL_NUMBERS)[number];
type ToolField = "Name" | "Model" | "Mode" | "Group" | "Time" | "Hurts" | "Color" | "Skin";

const NO_TOOL: Omit<ToolDef, "name"> = {
  model: "brush",
  groups: [],
  mode: "clean",
  skin: "",
  time: 1,
  hurts: false,
  color: "#ffffff",
};

export function splitList(text: string): string[] {
  return text
    .split(",")
    .map((item) => item.trim())
    .filter(Boolean);
}

/** Gives what the level says about one of its tools. */
export function toolField<F extends ToolField>(cleaning: Cleaning, number: ToolNumber, field: F) {
  return cleaning[`tool${number}${field}` as const];
}

export function readTools(cleaning: Cleaning | null): ToolDef[] {
  if (!cleaning) return [{ name: "Ferramenta", ...NO_TOOL }];
  const count = Number.isFinite(cleaning.tools) ? Math.max(1, Math.floor(cleaning.tools)) : 1;
  return TOOL_NUMBERS.slice(0, count).map((number) => readTool(cleaning, number));
}

function readTool(cleaning: Cleaning, number: ToolNumber): ToolDef {
  const time = toolField(cleaning, number, "Time");
  return {
    name: toolField(cleaning, number, "Name"),
    model: toolField(cleaning, number, "Model"),
    groups: splitList(toolField(cleaning, number, "Group")),
    mode: TOOL_MODES.find((mode) => mode === toolField(cleaning, number, "Mode")) ?? "clean",
    skin: toolField(cleaning, number, "Skin"),
    time: Math.max(0.02, Number.isFinite(time) ? time : 0.5),
    hurts: toolField(cleaning, number, "Hurts"),
    color: toolField(cleaning, number, "Color"),
  };
}

/** Gives the layers that a tool wears away in a mouth. */
export function toolLayers({ groups, mode }: ToolDef): readonly DirtLayer[] {
  if (mode === "fill") return ["buraco"];
  return mode === "mirror" || mode === "suction" ? [] : groups.filter(isDirtLayer);
}
