// A child process that plays what it is sent.
import { serve } from "../crew";
import { playLevel } from "./player";

const TASKS = { play: playLevel };
export type Match3Tasks = typeof TASKS;

serve(TASKS);
