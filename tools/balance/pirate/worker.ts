// The process that plays the games which `Crew` sends it.
import { serve } from "../crew";
import { playCareer, playOnce } from "./play";

const TASKS = { run: playOnce, career: playCareer };
export type PirateTasks = typeof TASKS;

serve(TASKS);
