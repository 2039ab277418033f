// Warns a level's author of tools that can't work.
import { warnOnce } from "../../../core/warn-once";
import { isDirtLayer } from "../dirt/dirt-kinds";
import { isToolModel } from "./tool-models";
import { type Cleaning, TOOL_NUMBERS, type ToolDef, toolField } from "./tools";

/** Tells of unknown models and modes, and of tools whose dirt the level doesn't have. */
export function warnOfTools(
  cleaning: Cleaning,
  tools: readonly ToolDef[],
  blockGroups: ReadonlySet<string>,
  hasMouth: boolean,
  level: string,
): void {
  tools.forEach(({ groups, mode, model }, i) => {
    const field = `tool${i + 1}`;
    if (!isToolModel(model)) warnOnce(`[limpeza] ${level}: ${field}Model desconhecido: ${model}`);
    const asked = toolField(cleaning, TOOL_NUMBERS[i], "Mode");
    if (asked !== mode) warnOnce(`[limpeza] ${level}: ${field}Mode desconhecido: ${asked}`);
    for (const group of groups) {
      if ((hasMouth && isDirtLayer(group)) || blockGroups.has(group)) continue;
      warnOnce(`[limpeza] ${level}: ${field}Group sem sujeira correspondente: ${group}`);
    }
  });
}
