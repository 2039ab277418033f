// The process that plays the games which `Workers` sends it.
import { serve } from "../workers";
import { playLevel } from "./player";

const TASKS = { play: playLevel };
export type Match3Tasks = typeof TASKS;

serve(TASKS);
