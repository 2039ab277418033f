// Every game mode, in the order in which a level load looks for their components.
import type { AnyMode } from "../contracts/mode";
import { pirateMode } from "./pirate/pirate-mode";

export const MODES: readonly AnyMode[] = [pirateMode];
