// The process that plays the games which `Workers` sends it.
import { serve } from "../workers";
import { playCareer, playOnce } from "./play";

const TASKS = { run: playOnce, career: playCareer };
export type PirateTasks = typeof TASKS;

serve(TASKS);
