// The process that plays the games which `Crew` sends it.
import { serve } from "../crew";
import { playLevel, triesFor } from "./play";

const TASKS = { level: playLevel, tries: triesFor };
export type BubbleTasks = typeof TASKS;

serve(TASKS);
