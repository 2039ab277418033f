// The numbers that a level shows: while the player works, and on the card at its end.
import type { CompleteStats, HudStat } from "../../ui/screen-data";
import type { HeardTeeth } from "./lesson/heard-teeth";
import { FULL, type Water } from "./mouth/water";
import type { PointerTool } from "./tool/pointer-tool";

export const lessonStats = ({ count }: HeardTeeth): Partial<CompleteStats> => ({
  crystals: count,
  hits: "",
  falls: "",
  percent: "0%",
  labels: { crystals: "Dentes" },
  ending: {
    title: "Aula concluída!",
    text: "Você conhece todos os dentes. Era a última fase: agora só falta escovar os seus!",
  },
});

export const treatmentStats = ({ goal, percent }: PointerTool): Partial<CompleteStats> => ({
  crystals: `${percent}%`,
  falls: "",
  percent: `${goal}%`,
  labels: { crystals: "Limpeza", percent: "Meta" },
});

export function cleanRow({ goal, percent }: PointerTool): HudStat {
  const mark = goal < 100 ? goal / 100 : undefined;
  return { id: "clean", icon: "🦷", value: `${percent}%`, bar: percent / 100, mark, color: "#7fe8ff" };
}

export function waterRow({ blood, fluid }: Water): HudStat {
  const color = fluid > FULL ? "#ff6b6b" : blood > 0.3 ? "#ff8a9a" : "#7fd6ff";
  const bar = Math.round(fluid * 50) / 50;
  return { id: "fluid", icon: "💧", value: "", bar, color, warn: fluid > FULL };
}

/** Answers whether two rows look the same. */
export const isSame = (a: HudStat, b: HudStat | undefined) =>
  a.id === b?.id && a.value === b.value && a.bar === b.bar && a.color === b.color;
