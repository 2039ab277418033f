// The game modes of this build, in the order of their list.
import type { AnyMode } from "../contracts/mode";
import { MODE_FOLDERS } from "./list";

const FILES = import.meta.glob<AnyMode>("@modes/*-mode.ts", { eager: true, import: "mode" });
const ORDER = Object.keys(MODE_FOLDERS);

export const MODES: readonly AnyMode[] = Object.values(FILES).sort(
  (a, b) => ORDER.indexOf(a.type) - ORDER.indexOf(b.type),
);
