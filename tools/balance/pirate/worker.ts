// A child process that plays what it is sent.
import { serve } from "../crew";
import { playCareer, playOnce } from "./play";

const TASKS = { run: playOnce, career: playCareer };
export type PirateTasks = typeof TASKS;

serve(TASKS);
