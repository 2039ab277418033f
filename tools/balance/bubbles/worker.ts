// The process that plays the games which `Workers` sends it.
import { serve } from "../workers";
import { playLevel, triesFor } from "./play";

const TASKS = { level: playLevel, tries: triesFor };
export type BubbleTasks = typeof TASKS;

serve(TASKS);
