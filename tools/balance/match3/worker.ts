// The process that plays the games which `Crew` sends it.
import { serve } from "../crew";
import { playLevel } from "./player";

const TASKS = { play: playLevel };
export type Match3Tasks = typeof TASKS;

serve(TASKS);
