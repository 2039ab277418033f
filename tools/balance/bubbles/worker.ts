// A child process that plays what it is sent.
import { serve } from "../crew";
import { playLevel, triesFor } from "./play";

const TASKS = { level: playLevel, tries: triesFor };
export type BubbleTasks = typeof TASKS;

serve(TASKS);
